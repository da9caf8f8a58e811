/// <summary>What screens need to know of daily events.</summary>
public static class FlashEventTools
{
    private static FlashEventRarityColors? _colors;

    /// <summary>Opens a coloured part of a text.</summary>
    public static string GetRarityColor(DailyEventRarity rarity)
    {
        if (_colors == null) _colors = DatabaseManager.Instance.GetDataAsset<FlashEventRarityColors>();
        return $"<color=#{_colors!.GetRarityColorHex(rarity)}>";
    }
}
