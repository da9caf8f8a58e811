using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

/// <summary>Helpers for screens that show daily events.</summary>
public static partial class FlashEventTools
{
    private static FlashEventRarityColors? _colors;

    /// <summary>Returns the daily events in the player's profile.</summary>
    public static List<DailyEvent> GetCurrentFlashEvents()
    {
        var events = new List<DailyEvent>();
        if (MapElementCatalog.Current is not { } map || QuorPlayerProgressionHelper.GetProfile() is not { } player)
            return events;
        foreach (QuorEventProfile profile in player.MapProfile.GetAllEvents())
            if (map.ContainsEvent(profile.UniqueID) && map.FindEvent(profile.UniqueID) is DailyEvent daily)
                events.Add(daily);
        return events;
    }

    /// <summary>
    /// Returns whether the reward is for completing a daily event. Any event that isn't a championship counts as one, because the catalog doesn't
    /// contain past daily events.
    /// </summary>
    public static bool IsDailyPrize(RewardList prize) =>
        prize is RewardListEvent { DeliveryType: RewardDeliveryType.Complete, Event: var id }
        && MapElementCatalog.Current?.IsChampionshipSolo(id) != true;

    /// <summary>Returns the opening tag for the colour of the rarity.</summary>
    public static string GetRarityColor(DailyEventRarity rarity)
    {
        if (_colors == null)
            _colors = DatabaseManager.Instance.GetDataAsset<FlashEventRarityColors>();
        return $"<color=#{_colors!.GetRarityColorHex(rarity)}>";
    }
}
