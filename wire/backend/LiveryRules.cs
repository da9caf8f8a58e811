namespace Zorvik.Network;

/// <summary>Defines the car that all players may drive, and the look of a car until its driver changes it.</summary>
public static class DefaultCustomization
{
    public const int Car = 23522;
    public const int Livery = 31000;
    public const int NumberSticker = 31200;

    // Colours of the livery's three areas, and of the number.
    public static readonly int[] Colors = [1, 2, 3];
    public static readonly int[] NumberColors = [3];

    /// <summary>Positions of the number.</summary>
    public static readonly int[] NumberPlaces = [1, 2, 3];
}

/// <summary>The liveries and stickers that players may use.</summary>
public sealed record LiveryRules
{
    public Dictionary<int, LiveryRule> Liveries { get; init; } = [];
    public Dictionary<int, StickerRule> Stickers { get; init; } = [];
    public HashSet<int> StickerColors { get; init; } = [];
}

/// <summary>Describes how a player unlocks an item.</summary>
public record UnlockRule
{
    /// <summary>The league that unlocks the item, or null if no league does. League 0 is the best one.</summary>
    public int? League { get; init; }

    /// <summary>Whether all players have it.</summary>
    public bool IsFree { get; init; }
}

public sealed record LiveryRule : UnlockRule
{
    /// <summary>Allowed colours for each area of the livery that can be painted.</summary>
    public List<HashSet<int>> Colors { get; init; } = [];
}

public sealed record StickerRule : UnlockRule
{
    /// <summary>Positions at which the sticker is allowed.</summary>
    public HashSet<int> Places { get; init; } = [];
}
