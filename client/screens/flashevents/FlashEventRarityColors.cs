/// <summary>A colour for each rarity of event.</summary>
public sealed class FlashEventRarityColors : DataAsset
{
    [Authored]
    internal Color[] _rarityColors = new Color[(int)DailyEventRarity._Count];

    /// <summary>Returns the colour of a rarity as six hexadecimal digits: red, green, blue.</summary>
    public string GetRarityColorHex(DailyEventRarity rarity) => ColorHelper.ColorToHexCode(_rarityColors[(int)rarity]);
}
