namespace Zorvik.Common;

/// <summary>An ellipse along the axes of a plane.</summary>
public sealed class Ellipse
{
    private readonly float _radiusX;
    private readonly float _radiusY;
    private Vector2 _position;
    private float _focus;

    public Ellipse() : this(1f, 1f)
    {
    }

    public Ellipse(float radiusX, float radiusY) : this(radiusX, radiusY, Vector2.Zero)
    {
    }

    public Ellipse(float radiusX, float radiusY, Vector2 position)
    {
        (_radiusX, _radiusY, _position) = (radiusX, radiusY, position);
        ComputeFocus();
    }

    /// <summary>The centre.</summary>
    public Vector2 Position
    {
        get => _position;
        set => _position = value;
    }

    public float RadiusX => _radiusX;
    public float RadiusY => _radiusY;

    /// <summary>How far each focus lies from the centre.</summary>
    public float Focus => _focus;

    public void ComputeFocus()
    {
        float large = MathF.Max(_radiusX, _radiusY), small = MathF.Min(_radiusX, _radiusY);
        _focus = MathF.Sqrt(large * large - small * small);
    }

    /// <summary>The distance from the centre to the edge, at an angle in radians from the x axis.</summary>
    public float GetRadiusFromAngle(float angle)
    {
        double cos = Math.Cos(angle), sin = Math.Sin(angle);
        return (float)(_radiusX * _radiusY / Math.Sqrt(sin * sin * (_radiusX * _radiusX) + cos * cos * (_radiusY * _radiusY)));
    }

    /// <summary>The distance from the centre to the edge on the way to a point; -1 when the point is the centre.</summary>
    public float GetRadiusFromPoint(Vector2 point)
    {
        Vector2 direction = (point - _position).Normalized;
        return direction is { X: 0f, Y: 0f } ? -1f : GetRadiusFromAngle(MathF.Acos(direction.X));
    }
}
