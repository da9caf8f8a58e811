namespace Zorvik.Kivo.Customization.UI;

/// <summary>Where the player is in the paint shop.</summary>
public enum CustomizationPanelType
{
    /// <summary>He still walks through the cars.</summary>
    None = 0,
    MainLivery = 1,
    Stickers = 2,
}
