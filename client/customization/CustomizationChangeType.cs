namespace Zorvik.Kivo.Customization;

/// <summary>What the player has changed about the look of his car.</summary>
public enum CustomizationChangeType
{
    /// <summary>Nothing: the services didn't store it.</summary>
    None = 0,
    Livery = 1,
    LiveryColor = 2,
    Sticker = 3,
    StickerColor = 4,
}
