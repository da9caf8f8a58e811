namespace Zorvik.Assets.Series;

/// <summary>A tyre compound, with a hardness from 0 to 1.</summary>
/// <param name="Id">See <see cref="SeriesIds"/>.</param>
internal sealed record TyrePlan(int Id, string Name, Color Color, float Hardness);

internal static class SeriesTyres
{
    public static readonly TyrePlan[] All =
    [
        new(0, "TYRE_SOFT", new Color(0.9f, 0.1f, 0.15f), 0.1f),
        new(1, "TYRE_MEDIUM", new Color(1f, 0.8f, 0.1f), 0.5f),
        new(2, "TYRE_HARD", new Color(0.95f, 0.95f, 0.95f), 0.9f),
        new(3, "TYRE_INTERMEDIATE", new Color(0.2f, 0.75f, 0.3f), 0.4f),
        new(4, "TYRE_WET", new Color(0.1f, 0.4f, 0.9f), 0.3f),
    ];
}
