namespace Zorvik.Network;

/// <summary>
/// The academy's car, which everybody may drive, and how a car looks until its driver paints it: in the academy's livery, with his number on the
/// nose and on both sides.
/// </summary>
public static class DefaultCustomization
{
    public const int Car = 23522, Livery = 31000, NumberSticker = 31200;

    /// <summary>Colours of the livery's three places, and of the number.</summary>
    public static readonly int[] Colors = [1, 2, 3], NumberColors = [3];

    /// <summary>Where the number is.</summary>
    public static readonly int[] NumberPlaces = [1, 2, 3];
}

/// <summary>What players may put on their cars.</summary>
public sealed record LiveryRules
{
    public Dictionary<int, LiveryRule> Liveries { get; init; } = [];
    public Dictionary<int, StickerRule> Stickers { get; init; } = [];
    public HashSet<int> StickerColors { get; init; } = [];
}

/// <summary>What a player needs for a thing.</summary>
public record UnlockRule
{
    /// <summary>Whoever has reached this league or a better one has it. Leagues are counted from the top; null when none brings it.</summary>
    public int? League { get; init; }

    /// <summary>Everybody has it.</summary>
    public bool IsFree { get; init; }
}

public sealed record LiveryRule : UnlockRule
{
    /// <summary>Colours for each place of the livery that takes one.</summary>
    public List<HashSet<int>> Colors { get; init; } = [];
}

public sealed record StickerRule : UnlockRule
{
    /// <summary>Places where the sticker may be.</summary>
    public HashSet<int> Places { get; init; } = [];
}
