namespace Zorvik.Assets.Series;

/// <summary>A compound: from 0, the softest, to 1.</summary>
internal sealed record TyrePlan(string Name, Color Color, float Hardness);

internal static class SeriesTyres
{
    public static readonly TyrePlan[] All =
    [
        new("TYRE_SOFT", new Color(0.9f, 0.1f, 0.15f), 0.1f),
        new("TYRE_MEDIUM", new Color(1f, 0.8f, 0.1f), 0.5f),
        new("TYRE_HARD", new Color(0.95f, 0.95f, 0.95f), 0.9f),
        new("TYRE_INTERMEDIATE", new Color(0.2f, 0.75f, 0.3f), 0.4f),
        new("TYRE_WET", new Color(0.1f, 0.4f, 0.9f), 0.3f),
    ];
}
