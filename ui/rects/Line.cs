/*
 * Lays a rectangle along the segment between two points by setting its rotation, position and
 * size. The property setters only store values, so the rectangle keeps its old shape until
 * UpdateShape is called.
 */
namespace Zorvik.UI;

/// <summary>Stretches a rectangle between two points.</summary>
public sealed class Line : Component
{
    [Authored]
    internal UiRect _rect = null!;

    // In the coordinates of the rectangle's parent.
    [Authored]
    internal Vector2 _pointBegin;

    [Authored]
    internal Vector2 _pointEnd;

    [Authored]
    internal float _width = 10f;

    public UiRect Rect
    {
        get => _rect;
        set => _rect = value;
    }

    public Vector2 PointBegin
    {
        get => _pointBegin;
        set => _pointBegin = value;
    }

    public Vector2 PointEnd
    {
        get => _pointEnd;
        set => _pointEnd = value;
    }

    public float Width
    {
        get => _width;
        set => _width = value;
    }

    /// <summary>Applies changes to the points and the width.</summary>
    public void UpdateShape()
    {
        // From (0, 0) to (30, 40) the centre is (15, 20), the length 50 and the angle about 53
        // degrees. Equal points give length and angle 0.
        Vector2 way = _pointEnd - _pointBegin;
        Vector2 centre = (_pointBegin + _pointEnd) * 0.5f;
        _rect.LocalEulerAngles = new Vector3(0f, 0f, MathF.Atan2(way.Y, way.X) / Maths.ToRadians);
        _rect.LocalPosition = new Vector3(centre.X, centre.Y, _rect.LocalPosition.Z);
        _rect.SizeDelta = new Vector2(way.Length, _width);
    }
}
