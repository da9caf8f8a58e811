using QuorProfile;
using Zorvik.Catalogs;
using Zorvik.Common.Player;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Queries about events of the world map, and the registration for multiplayer events.</summary>
public static partial class EventHelpers
{
    private const int None = -1;

    /// <summary>Returns whether the player is registered. Returns false for single-player championships, which have no registration.</summary>
    public static bool IsRegisteredToEvent(int eventPvpId) =>
        MapElementCatalog.Current is { } catalog
        && catalog.ContainsEvent(eventPvpId)
        && catalog.FindMapElementEvent(eventPvpId) is EventPvP eventPvP
        && IsRegisteredToEvent(eventPvP);

    public static bool IsRegisteredToEvent(EventPvP eventPvP) =>
        eventPvP is ESportsEvent contest
            ? ESportsEventHelpers.IsRegisteredToEvent(contest)
            : QuorPlayerProgressionHelper.GetProfile()?.MapProfile.IsRegisteredToEvent(eventPvP.UniqueID) == true;

    // In the game, leagues and their events end some minutes earlier than on the servers. This leaves time for computing the ranks.

    public static DateTime GetDelayedLeagueEndDate(QuorLeagueProfile leagueProfile) => leagueProfile.EndDate - EndDelay;

    public static DateTime GetDelayedEventRankedEndDate(QuorEventProfile quorEvent) => quorEvent.EndDate - EndDelay;

    public static DateTime GetDelayedEventRankedEndDate(int rankedEventUniqueId)
    {
        if (QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile.GetEvent(rankedEventUniqueId) is { } found)
            return GetDelayedEventRankedEndDate(found);
        Logger.LogError("GetDelayedEventRankedStartDate", $"can't find event {rankedEventUniqueId}");
        return DateTime.MinValue;
    }

    /// <summary>Returns the recommended performance index of the car. Uses the championship's value if the race has none.</summary>
    public static int GetSuggestedIP(IRace race)
    {
        if (race.SuggestedIPOverride is not None and var own)
            return own;
        if (
            race is MapRace placed
            && MapElementCatalog.Current?.FindEventFromRace(placed.UniqueID, excludeDailyEvent: false) is ChampionshipSolo championship
        )
            return championship.SuggestedIP;
        Logger.LogError(nameof(EventHelpers), "The given race is not in a solo championship.");
        return 0;
    }

    public static bool IsMultiRace(int eventId) =>
        MapElementCatalog.Current is { } catalog
        && catalog.ContainsEvent(eventId)
        && catalog.FindMapElementEvent(eventId)!.ConstructVisibleRacesList().Count > 1;

    public static DateTime GetCurrentDay() => DateTime.Today;

    private static TimeSpan EndDelay => TimeSpan.FromMinutes(MapElementCatalog.Current?.LeagueConfiguration?.MinuteEndDelay ?? 0);
}
