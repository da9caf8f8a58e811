/*
 * Decides which races, events and zones the player may enter, and counts stars and races over the
 * career. Most answers combine two sources that may each be null: Map, the catalog with star
 * thresholds, visibility and previews, and GetProfile(), with the player's stars, zones and event
 * dates. A zone is recorded twice in the profile: its entry in MapProfile.Zones makes it open,
 * while the Discovered flag in Progression says whether the player has found it. Open() creates
 * both records for the methods that unlock zones, and the queries on zones, dealers and races read
 * them afterwards.
 */
using QuorProfile;
using SeasonalContent;
using Zorvik.Brenik.Catalogs.MapElement;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Common.Player;

// Races, events and zones that stars and dates unlock.
public static partial class QuorPlayerProgressionHelper
{
    /// <summary>
    /// The result of GetTotalGameStars. -1 marks it as not yet computed, because 0 is a total that
    /// can be kept.
    /// </summary>
    private static int _totalGameStars = -1;

    /// <summary>
    /// A class can have only one static constructor, so the other parts of this partial class can't
    /// declare their own.
    /// </summary>
    static QuorPlayerProgressionHelper() => GameLoop.Ended += static () => _totalGameStars = -1;

    /// <summary>
    /// An unknown event gives an empty set, and so does an event that isn't a solo championship,
    /// because the next method takes null for it.
    /// </summary>
    public static HashSet<int> GetUnlockedRaceIdListForChampionship(int championshipUniqueID, int totalStars) =>
        Map is { } map && map.ContainsEvent(championshipUniqueID)
            ? GetUnlockedRaceIdForChampionship(
                championshipUniqueID,
                map.FindMapElementEvent(championshipUniqueID)!.AsChampionshipSolo(),
                totalStars
            )
            : [];

    /// <summary>
    /// Returns the unlocked races of a championship. If the player has too few stars for the championship, all its races are locked.
    /// </summary>
    public static HashSet<int> GetUnlockedRaceIdForChampionship(int championshipUniqueID, ChampionshipSolo? meChamp, int totalStars) =>
        meChamp is null || totalStars < meChamp.StarCountToUnlock
            ? []
            : [.. meChamp.ConstructVisibleRacesList().Where(race => IsRaceUnlocked(race, meChamp)).Select(static race => race.UniqueID)];

    /// <summary>Returns whether a race is unlocked. If other races precede the race, the player needs a star in one of them.</summary>
    public static bool IsRaceUnlocked(MapRace meRace, ChampionshipSolo meChamp)
    {
        // A race with a star stays open whatever the races before it say.
        if (GetRaceStars(meChamp.UniqueID, meRace.UniqueID) > 0)
            return true;
        // Hidden races are left out, so they can't block this one. If A and B are needed, a star
        // in A is enough; if the only needed race is hidden, the list is empty and the race is
        // open.
        List<MapRace> needed = meRace.GetVisibleNeededRacesToUnlock();
        return needed.Count == 0 || needed.Exists(race => GetRaceStars(meChamp.UniqueID, race.UniqueID) > 0);
    }

    public static bool IsRaceSoloUnlocked(int championshipUniqueID, int raceUniqueID) =>
        Map is { } map
        && map.IsChampionshipSolo(championshipUniqueID)
        && GetProfile() is { } player
        && GetUnlockedRaceIdListForChampionship(championshipUniqueID, player.Stars).Contains(raceUniqueID);

    /// <summary>
    /// The kind of event decides the rule. Solo championships go by stars; other kinds go by the
    /// dates in the player's profile, whichever race is asked for. Both bounds are exclusive, so an
    /// event that starts at 12:00 is still closed at exactly 12:00. An event that the profile
    /// doesn't hold is closed.
    /// </summary>
    public static bool IsRaceUnlocked(int championshipUniqueID, int raceUniqueID) =>
        Map?.FindMapElementEvent(championshipUniqueID) switch
        {
            null or ESportsEvent => false,
            ChampionshipSolo => IsRaceSoloUnlocked(championshipUniqueID, raceUniqueID),
            _ => GetProfile()?.MapProfile.GetEvent(championshipUniqueID) is { } dates
                && dates.StartDate < ZorvikTime.UtcNow
                && dates.EndDate > ZorvikTime.UtcNow,
        };

    public static bool IsESportsRaceUnlocked(int eventId, int raceUniqueID) => false;

    /// <summary>Gets the start and the end of an event in UTC. An event without dates is always open.</summary>
    public static void GetEventDates(int championshipUniqueID, out DateTime startDate, out DateTime endDate)
    {
        // These stay in place for an event that neither the map nor the profile knows, and for a
        // contest without a description.
        startDate = DateTime.MinValue;
        endDate = DateTime.MaxValue;
        if (Map?.FindMapElementEvent(championshipUniqueID) is not { } found)
            return;
        if (found is ESportsEvent)
        {
            // The dates of these events come from the seasonal catalog, not from the player's
            // profile.
            SeasonalContentCatalog? catalog = DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>();
            foreach (ESportsEventDescription contest in catalog?.GetContentDescriptions<ESportsEventDescription>() ?? [])
                if (contest.MapElementEventId == championshipUniqueID)
                {
                    // The loop goes on after a match, so the last description for the event
                    // decides.
                    startDate = contest.AgentOngoing.UtcStart;
                    endDate = contest.AgentOngoing.UtcEnd;
                }
        }
        else if (GetProfile()?.MapProfile.GetEvent(championshipUniqueID) is { } dates)
        {
            startDate = dates.StartDate;
            endDate = dates.EndDate;
        }
    }

    public static void GetRaceDates(int championshipUniqueID, int raceUniqueID, out DateTime startDate, out DateTime endDate) =>
        GetEventDates(championshipUniqueID, out startDate, out endDate);

    /// <summary>
    /// An event that the profile doesn't hold counts as started, whereas IsEventStarted of the map
    /// profile answers false for it.
    /// </summary>
    public static bool HasEventStarted(int championshipUniqueID) =>
        GetProfile()?.MapProfile.GetEvent(championshipUniqueID) is not { } dates || dates.StartDate <= ZorvikTime.UtcNow;

    // Zones.

    public static bool IsZoneDiscovered(int zoneId) => GetProfile()?.Progression.Find(zone => zone.UID == zoneId) is { Discovered: true };

    /// <summary>Returns whether a zone is open. Without a career, all zones are.</summary>
    public static bool IsZoneUnlockedInProfile(int zoneId)
    {
        if (GetProfile() is not { } player)
            return true;
        // The zone must be in both the player's profile and the catalog.
        if (!player.MapProfile.Zones.Exists(zone => zone.UID == zoneId) || Map?.FindZone(zoneId) is not { } place)
            return false;
        // AddEmptyZoneIfNeeded doesn't check for previews, so the profile can hold such a zone. It
        // stays closed all the same.
        if (place.Preview)
            Logger.LogWarning(nameof(IsZoneUnlockedInProfile), "Zone unlocked in profile, but is preview !");
        return !place.Preview;
    }

    public static bool IsZoneAtLeastOnStar(int zoneId) =>
        GetProfile()?.Progression.Find(zone => zone.UID == zoneId) is { } found
        && found.EventProfiles.Exists(static championship => IsChampionshipAtLeastOneStar(championship.UID));

    /// <summary>
    /// Opens the zone whatever its star threshold, and saves at once. The two methods that open
    /// zones in bulk leave saving to their caller.
    /// </summary>
    public static void AddEmptyZoneIfNeeded(int zoneUniqueID)
    {
        if (GetProfile() is not { } player)
            return;
        Open(player, zoneUniqueID);
        SaveProfile();
    }

    public static void UnlockAndDiscoverZonesWithNoStarNeeded(QuorPlayerProfile profile)
    {
        foreach (Zone zone in Map?.ConstructZonesList() ?? [])
        {
            if (!IsOpen(zone) || zone.StarCountToUnlock >= 1)
                continue;
            // SetZoneDiscovered alone would create only the record in Progression, and the zone
            // would be missing from MapProfile.Zones.
            Open(profile, zone.UniqueID);
            profile.SetZoneDiscovered(zone.UniqueID, discovered: true);
        }
    }

    /// <summary>Opens the zones for which the player has enough stars. The map shows them to the player when it next opens.</summary>
    public static void UnlockZonesByStars(QuorPlayerProfile profile)
    {
        // The threshold itself is enough: 30 stars open a zone that needs 30. Zones that need none
        // are left to the method above. Nothing is closed here if the player has lost stars.
        foreach (Zone zone in Map?.ConstructZonesList() ?? [])
            if (IsOpen(zone) && !zone.Preview && zone.StarCountToUnlock >= 1 && profile.Stars >= zone.StarCountToUnlock)
                Open(profile, zone.UniqueID);
    }

    private static void Open(QuorPlayerProfile player, int zoneUniqueID)
    {
        GetOrCreateQuorZone(zoneUniqueID, player.Progression);
        // The check keeps a repeated call from adding the zone twice. A zone that the catalog
        // lacks gets no entry here.
        if (player.MapProfile.GetZone(zoneUniqueID) is null && Map?.FindZone(zoneUniqueID) is { } place)
            player.MapProfile.AddZone(new QuorZoneProfile(zoneUniqueID, place.ZoneId));
    }

    public static QuorZoneProfile? GetEventQuorZoneIfAvailable(int eventId) =>
        GetProfile() is { } player && Map?.FindZoneFromEvent(eventId) is { } place
            ? player.MapProfile.Zones.Find(zone => zone.UID == place.UniqueID)
            : null;

    public static bool IsEventZoneDiscovered(int eventId) => GetEventQuorZoneIfAvailable(eventId) is { } zone && IsZoneDiscovered(zone.UID);

    /// <summary>
    /// Without a career this is false, although IsZoneUnlockedInProfile alone would be true,
    /// because no zone is found for the event.
    /// </summary>
    public static bool IsEventZoneUnlockedInProfile(int eventId) =>
        GetEventQuorZoneIfAvailable(eventId) is { } zone && IsZoneUnlockedInProfile(zone.UID);

    /// <summary>
    /// Zones that are open from the start need 0 stars and don't count.
    /// </summary>
    public static bool HaveADiscoveredZoneThatNeedStars() =>
        GetProfile()?.Progression.Exists(static zone => zone.Discovered && Map?.FindZone(zone.UID) is { StarCountToUnlock: > 0 }) == true;

    public static bool IsLevelAvailable(int levelId) =>
        Map?.ConstructZonesList().Find(zone => zone._levelList.Contains(levelId)) is { } found && IsZoneDiscovered(found.UniqueID);

    /// <summary>
    /// Each flag narrows the choice, and false switches its filter off. With both false, dealers in
    /// locked and undiscovered zones are listed too.
    /// </summary>
    public static List<CarDealer> GetCarDealers(bool unlocked, bool discovered)
    {
        IEnumerable<int> levels = (Map?.ConstructZonesList() ?? [])
            .Where(zone => !unlocked || IsZoneUnlockedInProfile(zone.UniqueID))
            .Where(zone => !discovered || IsZoneDiscovered(zone.UniqueID))
            .SelectMany(static zone => zone.LevelList);
        // Map can't be null inside these lambdas, since without it there are no levels to go
        // through. OfType drops the levels that aren't dealers.
        IEnumerable<CarDealer> dealers = levels
            .Where(static level => Map!.ContainsLevel(level))
            .Select(static level => Map!.FindLevel(level)!.AsCarDealer())
            .OfType<CarDealer>();
        return [.. dealers.Where(static dealer => dealer.IsVisible)];
    }

    // The whole career.

    public static int GetTotalUnlockedRaceCount() =>
        GetProfile() is { } player
            ? ListUnlockedChampionships(player).Sum(id => GetUnlockedRaceIdListForChampionship(id, player.Stars).Count)
            : 0;

    /// <summary>
    /// Stops at the first championship that still has stars to win.
    /// </summary>
    public static bool HaveAvailableRaceWithNoFullStar() =>
        GetProfile() is { } player && ListUnlockedChampionships(player).Any(static id => !AreChampionshipRacesFullStarred(id));

    /// <summary>Returns the number of stars in the whole game, which is computed only once.</summary>
    public static int GetTotalGameStars() =>
        _totalGameStars >= 0
            ? _totalGameStars
            : _totalGameStars = ListChampionships()
                .Sum(static championship => MAX_STARS_PER_RACE * championship.ConstructVisibleRacesList().Count);

    public static int GetFullRaceStarCount() => ListRaces().Count(static race => race.Stars == MAX_STARS_PER_RACE);

    /// <summary>
    /// One star is enough for a race to count as finished.
    /// </summary>
    public static List<QuorRaceProgressionProfile> GetFinishedRaces() => [.. ListRaces().Where(static race => race.Stars > 0)];

    /// <summary>Gives the player all stars, for developers.</summary>
    public static void GiveAllStars()
    {
        // Goes by the catalog, so championships in zones that the player hasn't opened yet get
        // their stars too.
        foreach (ChampionshipSolo championship in ListChampionships())
        {
            foreach (MapRace race in championship.ConstructVisibleRacesList())
                SetRaceStars(championship.UniqueID, race.UniqueID, MAX_STARS_PER_RACE);
        }
    }

    /// <summary>Removes all of the player's stars, for developers.</summary>
    public static void RemoveAllStars()
    {
        // Goes by the player's own progression instead of the catalog, without the visibility
        // filters of ListChampionships.
        if (GetProfile() is { } player)
            GetChampionshipSoloList(player.Progression).ForEach(Reset);
    }

    private static bool IsOpen(Zone zone) => zone.IsVisible && !zone.Preview;

    /// <summary>
    /// OfType drops other kinds of events as well as IDs that the catalog doesn't find.
    /// </summary>
    private static IEnumerable<ChampionshipSolo> ListChampionships() =>
        (Map?.ConstructZonesList() ?? [])
            .Where(IsOpen)
            .SelectMany(static zone => zone.EventList)
            .Select(static id => Map!.FindMapElementEvent(id))
            .OfType<ChampionshipSolo>()
            .Where(static each => each.IsVisible);

    /// <summary>
    /// Unlocked means here that the zone is in the player's profile; the championship's own
    /// threshold isn't checked. With 10 stars, a championship that needs 12 is listed, but
    /// GetTotalUnlockedRaceCount adds 0 races for it.
    /// </summary>
    private static IEnumerable<int> ListUnlockedChampionships(QuorPlayerProfile player) =>
        player
            .MapProfile.Zones.Select(static zone => Map?.FindZone(zone.UID))
            .OfType<Zone>()
            .SelectMany(static zone => zone.EventList)
            .Where(static id => id > 0 && Map!.IsChampionshipSolo(id) && Map.FindChampionshipSolo(id)!.IsVisible);

    /// <summary>
    /// The progression may hold championships that the catalog lacks or hides, and their races are
    /// left out. ContainsEvent has to come first, because the result of the lookup is used without
    /// a null check.
    /// </summary>
    private static IEnumerable<QuorRaceProgressionProfile> ListRaces() =>
        GetProfile() is { } player
            ? GetChampionshipSoloList(player.Progression)
                .Where(static championship =>
                    Map is { } map && map.ContainsEvent(championship.UID) && map.FindMapElementEvent(championship.UID)!.IsVisible
                )
                .SelectMany(ListVisible)
            : [];
}
