namespace Zorvik.UI;

/// <summary>Draws a closed outline of straight segments. Its points are relative to the rectangle's lower left corner.</summary>
public sealed class UILineRenderer : Graphic
{
    /// <summary>Takes effect with the next call of <see cref="Initialize"/>.</summary>
    [Authored]
    internal float _lineThickness = 2f;

    [Authored]
    internal Vector2[] _points = [];

    /// <summary>Half of the thickness. Nothing is drawn while it is negative.</summary>
    private float _midLineThickness = -1f;

    // Offsets from a point to both edges of its segment.
    private Vector3 _tmpVup;
    private Vector3 _tmpVdown;

    public void Initialize(int itemNumber)
    {
        _midLineThickness = _lineThickness * 0.5f;
        _tmpVup = new Vector3(0f, -_midLineThickness, 0f);
        _tmpVdown = new Vector3(0f, _midLineThickness, 0f);
    }

    public void SetPoints(List<Vector2> points)
    {
        if (_points.Length != points.Count + 1)
            _points = new Vector2[points.Count + 1];
        points.CopyTo(_points);
        _points[^1] = points[0];
        MarkVerticesDirty();
    }

    public static Vector3 RotatePointAroundPivot(Vector3 point, Vector3 pivot, Quaternion transformAngles) =>
        transformAngles * (point - pivot) + pivot;

    protected override void FillMesh(UiMesh mesh)
    {
        if (_points.Length < 2)
            _points = [Vector2.Zero, Vector2.One];
        if (_midLineThickness < 0f)
            return;
        Vector2 offset = UiRect.Pivot * UiRect.Size;
        for (int i = 1; i < _points.Length; i++)
        {
            Vector3 a = (Vector3)(_points[i - 1] - offset);
            Vector3 b = (Vector3)(_points[i] - offset);
            Quaternion turned = Quaternion.Euler(0f, 0f, MathF.Atan2(b.Y - a.Y, b.X - a.X) * Maths.ToDegrees);
            mesh.AddQuad(Corner(a, _tmpVup), Corner(a, _tmpVdown), Corner(b, _tmpVdown), Corner(b, _tmpVup));

            UiVertex Corner(Vector3 end, Vector3 side) =>
                new(RotatePointAroundPivot(end + side, end, turned), default, Color, UiFill.Plain);
        }
    }
}
