/// <summary>What screens need to know of daily events.</summary>
public static class FlashEventTools
{
    private static FlashEventRarityColors? _colors;

    /// <summary>Looked up once.</summary>
    private static List<int>? _currentFlashEvents;

    static FlashEventTools() => GameLoop.Ended += static () => _currentFlashEvents = null;

    /// <summary>Numbers of the daily events that the player has met. Only the framework's earlier profile knows them.</summary>
    public static List<int> GetCurrentFlashEvents()
    {
        if (_currentFlashEvents is not null) return _currentFlashEvents;
        if (GameManager.TryGetInstance?.PlayerProfile is QuorPlayerProfile { MapProfile: { } map })
            return _currentFlashEvents = map.DailyEventIds;
        Logger.LogError(nameof(FlashEventTools), "Player profile cast failed");
        return _currentFlashEvents = [];
    }

    /// <summary>Opens a coloured part of a text.</summary>
    public static string GetRarityColor(DailyEventRarity rarity)
    {
        if (_colors == null) _colors = DatabaseManager.Instance.GetDataAsset<FlashEventRarityColors>();
        return $"<color=#{_colors!.GetRarityColorHex(rarity)}>";
    }
}
