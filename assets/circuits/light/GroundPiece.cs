namespace Zorvik.Assets.Circuits;

/// <summary>
/// One of four consecutive pieces of ground in a trunk, which is a stretch of the circuit. The piece's light is stored in one colour channel of the
/// trunk's texture. There, x leads along the road, and y across the road from left to right.
/// </summary>
/// <param name="From">The number of the first road point.</param>
/// <param name="Half">How far the piece reaches from the middle of the road to each side, in metres.</param>
internal sealed record GroundPiece(Road Road, int Quarter, int From, int To, float Half)
{
    public const int Count = 4;

    // The size of the trunk's texture, in texels.
    public const int Width = 32;
    public const int Height = 64;

    /// <summary>Width of a texture's unused border, in texels. Texture filtering mixes the border with the opposite edge of the texture.</summary>
    private const float Margin = 1.5f;

    public static GroundPiece[] Cut(Road road, Roadside sides, int from, int to)
    {
        float half = Enumerable
            .Range(from, to - from + 1)
            .Max(i => road[i].HalfWidth + MathF.Max(sides.Barrier(i, -1), sides.Barrier(i, 1)) + Roadside.BehindBarrier);
        return Enumerable
            .Range(0, Count)
            .Select(quarter => new GroundPiece(
                road,
                quarter,
                from + (to - from) * quarter / Count,
                from + (to - from) * (quarter + 1) / Count,
                half
            ))
            .ToArray();
    }

    /// <summary>Returns the coordinates of a point in the trunk's light texture. Their whole parts, 0 or 1, select the colour channel.</summary>
    /// <param name="number">Number of the road point at the same place along the road.</param>
    public Vector2 GetLightCoordinates(int number, Vector3 at)
    {
        RoadPoint point = Road[number];
        float aside = Vector3.Dot(at - point.Position, new Vector3(point.Right.X, 0f, point.Right.Z).Normalized);
        return new Vector2(
            Quarter % 2 + Inset((number - From) / (float)(To - From), Width),
            Quarter / 2 + Inset(aside / Half * 0.5f + 0.5f, Height)
        );
    }

    /// <summary>
    /// Returns the place whose light a texel stores: the position along the road in road points, and the offset to the right in metres.
    /// </summary>
    public (float Number, float Aside) At(int x, int y)
    {
        float along = Outset(x, Width);
        float across = Outset(y, Height);
        return (From + along * (To - From), (across * 2f - 1f) * Half);
    }

    private static float Inset(float share, int size) => Maths.Lerp(Margin, size - Margin, Maths.Clamp01(share)) / size;

    private static float Outset(int texel, int size) => Maths.Clamp01((texel + 0.5f - Margin) / (size - 2f * Margin));
}
