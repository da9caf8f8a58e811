namespace NewContent;

public enum SpotType
{
    /// <summary>Shows a number.</summary>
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

/// <summary>The mark on a button. The game makes none, and one that content has placed stays as it is.</summary>
public sealed class UINewContentSpot : Component
{
    [Authored(Optional = true)] internal Image? _spot;
    [Authored(Optional = true)] internal Label? _countText;

    // By the sizes and the types.
    [Authored] internal List<Vector2> _sizeBySpotSize = [];
    [Authored] internal List<Sprite> _spriteBySpotType = [];
}
