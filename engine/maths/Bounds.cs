/*
 * Grows, tests and transforms an axis-aligned box. Min, Max and Size are computed from the two
 * fields on each read, so there is no second copy to keep in step. Growing goes through the
 * corners: Encapsulate picks the outer corners and SetMinMax rebuilds both fields from them. The
 * tests count touching faces as inside and expect extents of zero or more; with a negative extent,
 * Min exceeds Max on that axis and Contains is false for every point.
 */
namespace Engine;

/// <summary>An axis-aligned box, stored as its centre and half its size.</summary>
public struct Bounds : IEquatable<Bounds>
{
    public Vector3 Center;
    public Vector3 Extents;

    public Bounds(Vector3 center, Vector3 size)
    {
        Center = center;
        Extents = size * 0.5f;
    }

    public Vector3 Size
    {
        readonly get => Extents * 2f;
        set => Extents = value * 0.5f;
    }

    public readonly Vector3 Min => Center - Extents;
    public readonly Vector3 Max => Center + Extents;

    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new() { Center = (min + max) * 0.5f, Extents = (max - min) * 0.5f };

    public void SetMinMax(Vector3 min, Vector3 max) => this = FromMinMax(min, max);

    /// <summary>
    /// The default box is a point at the origin, not an empty box, so growing it keeps the origin
    /// inside. Start from the first point instead.
    /// </summary>
    public void Encapsulate(Vector3 point) => SetMinMax(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public void Encapsulate(Bounds other) => SetMinMax(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>
    /// The size is the total growth per axis, so each face moves by half of it: Expand(2) moves
    /// each face by 1.
    /// </summary>
    public void Expand(float size) => Extents += new Vector3(size, size, size) * 0.5f;

    public readonly bool Contains(Vector3 point)
    {
        Vector3 min = Min;
        Vector3 max = Max;
        return point.X >= min.X && point.X <= max.X && point.Y >= min.Y && point.Y <= max.Y && point.Z >= min.Z && point.Z <= max.Z;
    }

    public readonly bool Intersects(Bounds other)
    {
        Vector3 min = Min;
        Vector3 max = Max;
        Vector3 otherMin = other.Min;
        Vector3 otherMax = other.Max;
        return min.X <= otherMax.X
            && max.X >= otherMin.X
            && min.Y <= otherMax.Y
            && max.Y >= otherMin.Y
            && min.Z <= otherMax.Z
            && max.Z >= otherMin.Z;
    }

    /// <summary>
    /// Clamps each axis on its own, so a point inside the box comes back unchanged.
    /// </summary>
    public readonly Vector3 ClosestPoint(Vector3 point) => Vector3.Min(Vector3.Max(point, Min), Max);

    /// <summary>Returns the axis-aligned box around this box after a transform.</summary>
    public readonly Bounds Transformed(in Matrix4x4 m) =>
        new()
        {
            Center = m.MultiplyPoint3x4(Center),
            Extents = new Vector3(
                MathF.Abs(m.M00) * Extents.X + MathF.Abs(m.M01) * Extents.Y + MathF.Abs(m.M02) * Extents.Z,
                MathF.Abs(m.M10) * Extents.X + MathF.Abs(m.M11) * Extents.Y + MathF.Abs(m.M12) * Extents.Z,
                MathF.Abs(m.M20) * Extents.X + MathF.Abs(m.M21) * Extents.Y + MathF.Abs(m.M22) * Extents.Z
            ),
        };

    public static bool operator ==(Bounds a, Bounds b) => a.Center == b.Center && a.Extents == b.Extents;

    public static bool operator !=(Bounds a, Bounds b) => !(a == b);

    public readonly bool Equals(Bounds other) => Center.Equals(other.Center) && Extents.Equals(other.Extents);

    public override readonly bool Equals(object? obj) => obj is Bounds other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(Center, Extents);

    public override readonly string ToString() => $"Center: {Center}, Extents: {Extents}";
}
