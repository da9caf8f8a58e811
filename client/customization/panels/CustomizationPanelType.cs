namespace Zorvik.Kivo.Customization.UI;

/// <summary>The open panel of the customization menu.</summary>
public enum CustomizationPanelType
{
    /// <summary>The player is still selecting a car.</summary>
    None = 0,
    MainLivery = 1,
    Stickers = 2,
}
