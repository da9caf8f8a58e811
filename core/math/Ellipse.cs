namespace Zorvik.Common;

/// <summary>An axis-aligned ellipse in a plane.</summary>
public sealed class Ellipse
{
    private readonly float _radiusX;
    private readonly float _radiusY;
    private Vector2 _position;
    private float _focus;

    public Ellipse()
        : this(1f, 1f) { }

    public Ellipse(float radiusX, float radiusY)
        : this(radiusX, radiusY, Vector2.Zero) { }

    public Ellipse(float radiusX, float radiusY, Vector2 position)
    {
        _radiusX = radiusX;
        _radiusY = radiusY;
        _position = position;
        ComputeFocus();
    }

    public Vector2 Position
    {
        get => _position;
        set => _position = value;
    }

    public float RadiusX => _radiusX;
    public float RadiusY => _radiusY;

    /// <summary>The distance from the centre to each focus.</summary>
    public float Focus => _focus;

    public void ComputeFocus()
    {
        float large = MathF.Max(_radiusX, _radiusY);
        float small = MathF.Min(_radiusX, _radiusY);
        _focus = MathF.Sqrt(large * large - small * small);
    }

    /// <summary>Returns the distance from the centre to the edge at an angle from the x axis, in radians.</summary>
    public float GetRadiusFromAngle(float angle)
    {
        double cos = Math.Cos(angle);
        double sin = Math.Sin(angle);
        return (float)(_radiusX * _radiusY / Math.Sqrt(sin * sin * (_radiusX * _radiusX) + cos * cos * (_radiusY * _radiusY)));
    }

    /// <summary>Returns the distance from the centre to the edge in the direction of a point, or -1 if the point is the centre.</summary>
    public float GetRadiusFromPoint(Vector2 point)
    {
        Vector2 direction = (point - _position).Normalized;
        return direction is { X: 0f, Y: 0f } ? -1f : GetRadiusFromAngle(MathF.Acos(direction.X));
    }
}
