/// <summary>
/// A corner of a shape that limits a camera. With `AutoBezierTangents`, the shape calculates all tangents, otherwise only those of zero.
/// </summary>
[Storable]
public sealed class OrbitalCamLimitsVertex
{
    [Authored]
    internal Vector3 _pos;

    // Tangents at the corner: `First` of the curve that starts there, `Second` of the curve that ends there. `Int` is for inner limits, `Ext` for
    // outer limits.
    [Authored]
    internal Vector3 _tangentIntFirst;

    [Authored]
    internal Vector3 _tangentExtFirst;

    [Authored]
    internal Vector3 _tangentIntSecond;

    [Authored]
    internal Vector3 _tangentExtSecond;

    public Vector3 Pos
    {
        get => _pos;
        set => _pos = value;
    }

    public Vector3 TangentIntFirst
    {
        get => _tangentIntFirst;
        set => _tangentIntFirst = value;
    }

    public Vector3 TangentExtFirst
    {
        get => _tangentExtFirst;
        set => _tangentExtFirst = value;
    }

    public Vector3 TangentIntSecond
    {
        get => _tangentIntSecond;
        set => _tangentIntSecond = value;
    }

    public Vector3 TangentExtSecond
    {
        get => _tangentExtSecond;
        set => _tangentExtSecond = value;
    }
}
