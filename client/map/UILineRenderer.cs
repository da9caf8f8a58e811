namespace Zorvik.UI;

/// <summary>A closed outline of straight bands. Its points count from the rectangle's lower left corner.</summary>
public sealed class UILineRenderer : Graphic
{
    /// <summary>Counts from the next <see cref="Initialize"/> on.</summary>
    [Authored] internal float _lineThickness = 2f;
    [Authored] internal Vector2[] _points = [];

    /// <summary>Half of the thickness; nothing is drawn before it is known.</summary>
    private float _midLineThickness = -1f;

    public void Initialize(int itemNumber) => _midLineThickness = _lineThickness * 0.5f;

    public void SetPoints(List<Vector2> points)
    {
        if (_points.Length != points.Count + 1) _points = new Vector2[points.Count + 1];
        points.CopyTo(_points);
        _points[^1] = points[0];
        MarkVerticesDirty();
    }

    protected override void FillMesh(UiMesh mesh)
    {
        if (_points.Length < 2) _points = [Vector2.Zero, Vector2.One];
        if (_midLineThickness < 0f) return;
        Vector2 offset = UiRect.Pivot * UiRect.Size;
        for (int i = 1; i < _points.Length; i++)
        {
            Vector2 a = _points[i - 1] - offset, b = _points[i] - offset, way = (b - a).Normalized;
            Vector2 up = new Vector2(-way.Y, way.X) * _midLineThickness;
            mesh.AddQuad(Corner(a - up), Corner(a + up), Corner(b + up), Corner(b - up));
        }
    }

    private UiVertex Corner(Vector2 point) => new((Vector3)point, default, Color, UiFill.Plain);
}
