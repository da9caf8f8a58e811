namespace NewContent;

public enum SpotType
{
    /// <summary>Displays a number.</summary>
    Count = 0,
    New = 1,
    Reward = 2,
}

public enum SpotSize
{
    Small = 0,
    Medium = 1,
    Big = 2,
}

/// <summary>
/// A badge on a button, for example to mark something new. The game doesn't create badges, and doesn't change those that a menu already contains.
/// </summary>
public sealed class UINewContentSpot : Component
{
    [Authored]
    internal Image? _spot; // Stored; nothing reads it.

    [Authored]
    internal Label? _countText; // Stored; nothing reads it.

    [Authored]
    internal List<Vector2> _sizeBySpotSize = []; // Stored; nothing reads it.

    [Authored]
    internal List<Sprite> _spriteBySpotType = []; // Stored; nothing reads it.
}
