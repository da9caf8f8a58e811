using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

/// <summary>What screens need to know of daily events.</summary>
public static partial class FlashEventTools
{
    private static FlashEventRarityColors? _colors;

    /// <summary>Events that the player may enter now: other ones take their place at midnight.</summary>
    public static List<DailyEvent> GetCurrentFlashEvents()
    {
        var events = new List<DailyEvent>();
        if (MapElementCatalog.Current is not { } map || QuorPlayerProgressionHelper.GetProfile() is not { } player) return events;
        foreach (QuorEventProfile known in player.MapProfile.GetAllEvents())
            if (map.ContainsEvent(known.UniqueID) && map.FindEvent(known.UniqueID) is DailyEvent daily) events.Add(daily);
        return events;
    }

    /// <summary>Whoever has all stars of a championship gets a prize of the same kind. Once its day is over, an event isn't on the map any more.</summary>
    public static bool IsDailyPrize(RewardList prize) =>
        prize is RewardListEvent { DeliveryType: RewardDeliveryType.Complete, Event: var id } && MapElementCatalog.Current?.IsChampionshipSolo(id) != true;

    /// <summary>Opens a coloured part of a text.</summary>
    public static string GetRarityColor(DailyEventRarity rarity)
    {
        if (_colors == null) _colors = DatabaseManager.Instance.GetDataAsset<FlashEventRarityColors>();
        return $"<color=#{_colors!.GetRarityColorHex(rarity)}>";
    }
}
