namespace Zorvik.Kivo.Customization;

/// <summary>The type of change that a player made to their car's appearance.</summary>
public enum CustomizationChangeType
{
    /// <summary>Not a change. CustomizationChangedEvent passes this value if the services haven't stored the player's changes.</summary>
    None = 0,
    Livery = 1,
    LiveryColor = 2,
    Sticker = 3,
    StickerColor = 4,
}
