/*
 * Looks up, creates and changes the player's records of zones, championships and races, and counts
 * the stars in them. GetProfile supplies the career and Map the world map; both are fetched anew
 * on each use, so no reference is kept here. The records are nested: a zone holds championships
 * and a championship holds races, so asking for a missing race first creates the levels above it.
 * Star counts combine both sources: the map decides which races count, and the record tells how
 * many stars each has.
 */
using QuorProfile;
using RaceData;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.GameManagement;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Common.Player;

/// <summary>
/// The rules of the career on the world map: stars for races, and what they unlock. The career is loaded when the player first opens the map.
/// </summary>
public static partial class QuorPlayerProgressionHelper
{
    public static readonly int MAX_STARS_PER_RACE = 3;

    private static MapElementCatalog? Map => MapElementCatalog.Current;

    /// <summary>Returns the player's career, and logs an error if there is none.</summary>
    public static QuorPlayerProfile? GetProfile()
    {
        if (FindProfile() is { } player)
            return player;
        LogError("Player profile cast failed");
        return null;
    }

    /// <summary>Returns the player's career, or null without logging an error.</summary>
    public static QuorPlayerProfile? FindProfile() => Players?.Career;

    /// <summary>Saves the career if it has changed.</summary>
    public static void SaveProfile() => Players?.SaveCareer();

    private static IPlayerProfileGameContext? Players => GameManager.TryGetInstance?.GetGameContext<IPlayerProfileGameContext>();

    /// <summary>Returns the mode of a race. Races that aren't on the map are driven against the clock.</summary>
    public static GameManager.DunvikGameModes GetRaceGameMode(int raceId, RaceModeModifier modifier) =>
        Map is { } map && map.ContainsRace(raceId)
            ? map.FindMapElementRace(raceId)!.GetGameMode(modifier)
            : GameManager.DunvikGameModes.TimeAttack;

    // The player's progress in championships and races.

    public static QuorEventProgressionProfile? GetQuorChampionshipIfExist(int championshipUniqueID) =>
        GetProfile()?.GetProgressionFromEvent(championshipUniqueID);

    /// <summary>
    /// Searches the career first, so the map is needed only when a record has to be made. An event
    /// without a zone on the map gives null and an error in the log.
    /// </summary>
    public static QuorEventProgressionProfile? GetOrCreateQuorChampionship(int championshipUniqueID) =>
        GetProfile() is { } player
            ? player.GetProgressionFromEvent(championshipUniqueID) ?? CreateChampionship(championshipUniqueID, player.Progression)
            : null;

    public static QuorEventProgressionProfile? CreateChampionshipInProfile(int championshipUniqueID) =>
        GetProfile() is { } player ? CreateChampionship(championshipUniqueID, player.Progression) : null;

    /// <summary>Creates the player's record of a championship, with a record for each of its races.</summary>
    public static QuorEventProgressionProfile? CreateChampionship(int eventID, List<QuorZoneProgressionProfile> zoneList)
    {
        // The zone is taken from the map because the career may have no record of it yet.
        if (Map?.FindZoneFromEvent(eventID) is not { } place)
        {
            LogError($"Cannot find the zone of the event {eventID}");
            return null;
        }
        QuorZoneProgressionProfile zone = GetOrCreateQuorZone(place.UniqueID, zoneList);
        if (zone.GetEvent(eventID) is not { } championship)
        {
            championship = new QuorEventProgressionProfile(eventID);
            zone.EventProfiles._CleanAdd(championship);
        }
        if (Map.FindMapElementEvent(eventID) is not { } found)
            return null;
        // Only a ChampionshipSolo gets its races here; for other kinds of event AddRace isn't
        // called. This also runs for a record that already existed, so races that became visible
        // since then are passed on too.
        if (found is ChampionshipSolo)
            found.ConstructVisibleRacesList().ForEach(championship.AddRace);
        return championship;
    }

    /// <summary>
    /// Goes from the map to the zone's record and then to the championship. The zone is marked
    /// dirty only if something was removed; a zone without this championship is left as it is,
    /// without an error.
    /// </summary>
    public static void RemoveChampionship(int eventID, List<QuorZoneProgressionProfile> zoneList)
    {
        if (Map?.FindZoneFromEvent(eventID) is not { } place)
            Logger.LogError(nameof(RemoveChampionship), $"Cannot find the zone of the event {eventID}");
        else if (zoneList.Find(each => each.UID == place.UniqueID) is not { } zone)
            Logger.LogError(nameof(RemoveChampionship), $"Cannot find progression zone {place.UniqueID}");
        else if (zone.GetEvent(eventID) is { } championship && zone.EventProfiles._CleanRemove(championship))
            zone._SetDirty();
    }

    /// <summary>
    /// Takes the records of all events in the zones, without checking their kind. The result is a
    /// new list, so adding or removing entries there doesn't change the zones.
    /// </summary>
    public static List<QuorEventProgressionProfile> GetChampionshipSoloList(List<QuorZoneProgressionProfile> zoneList) =>
        [.. zoneList.SelectMany(static zone => zone.EventProfiles.ToArray())];

    /// <summary>
    /// Changes the caller's list: a new zone is appended and marked dirty, so a second call with
    /// the same id finds it instead of adding another.
    /// </summary>
    public static QuorZoneProgressionProfile GetOrCreateQuorZone(int zoneId, List<QuorZoneProgressionProfile> zoneList)
    {
        if (zoneList.Find(zone => zone.UID == zoneId) is { } existing)
            return existing;
        var made = new QuorZoneProgressionProfile(zoneId);
        made._SetDirty();
        zoneList.Add(made);
        return made;
    }

    public static QuorRaceProgressionProfile? GetQuorRaceIfExist(int championshipUniqueID, int raceUniqueID) =>
        GetQuorChampionshipIfExist(championshipUniqueID)?.GetRace(raceUniqueID);

    public static QuorRaceProgressionProfile? GetOrCreateQuorRace(int championshipUniqueID, int raceUniqueID)
    {
        if (GetOrCreateQuorChampionship(championshipUniqueID) is not { } championship)
            return null;
        // AddRace is called without checking whether the race is listed. AddRaceStars builds on
        // the record returned below, so it depends on AddRace keeping the stars of a race that is
        // already there.
        championship.AddRace(new QuorRaceProgressionProfile(raceUniqueID, 0));
        return championship.GetRace(raceUniqueID);
    }

    // Stars.

    public static int GetRaceStars(int championshipUniqueID, int raceUniqueID) =>
        (int)(GetQuorRaceIfExist(championshipUniqueID, raceUniqueID)?.Stars ?? 0);

    public static int GetRaceStars(QuorEventProgressionProfile championship, int raceUniqueID) =>
        (int)(championship.GetRace(raceUniqueID)?.Stars ?? 0);

    /// <summary>
    /// Replaces the stored count, so a lower number takes stars away. A caller that wants to keep
    /// the best result must compare first.
    /// </summary>
    public static void SetRaceStars(int championshipUniqueID, int raceUniqueID, int stars)
    {
        if (GetOrCreateQuorRace(championshipUniqueID, raceUniqueID) is not { } race)
            return;
        race.Stars = (uint)stars;
        SaveProfile();
    }

    /// <summary>Adds stars, up to the maximum for a race.</summary>
    public static void AddRaceStars(int championshipUniqueID, int raceUniqueID, int stars)
    {
        if (GetOrCreateQuorRace(championshipUniqueID, raceUniqueID) is not { } race)
            return;
        // With 2 stars stored and 2 added, the sum of 4 is cut to 3. Adding a uint and an int
        // gives a long, so the sum can't overflow before it is limited.
        race.Stars = (uint)Math.Min(race.Stars + stars, MAX_STARS_PER_RACE);
        SaveProfile();
    }

    /// <summary>
    /// Covers each race in the record, even those hidden on the map. It changes only the record and
    /// doesn't call SaveProfile, so saving is left to the caller.
    /// </summary>
    public static void ResetStarsForChampionship(int championshipUniqueID)
    {
        if (GetQuorChampionshipIfExist(championshipUniqueID) is { } championship)
            Reset(championship);
    }

    public static void GetChampionshipStars(int championshipUniqueID, out int currentStars, out int totalStars)
    {
        currentStars = 0;
        totalStars = 0;
        if (Map?.FindChampionshipSolo(championshipUniqueID) is not { } championship)
        {
            LogError($"Cannot find event {championshipUniqueID} to compute stars.");
            return;
        }
        // The total comes from the map alone, so a championship that was never started still has
        // one. With 5 visible races it is 15, and a record with 3, 3 and 2 stars gives 8 of 15.
        totalStars = MAX_STARS_PER_RACE * championship.ConstructVisibleRacesList().Count;
        if (GetQuorChampionshipIfExist(championshipUniqueID) is { } record)
            currentStars = ListVisible(record).Sum(static race => (int)race.Stars);
    }

    public static bool IsChampionshipAtLeastOneStar(int championshipUniqueID)
    {
        GetChampionshipStars(championshipUniqueID, out int stars, out _);
        return stars > 0;
    }

    /// <summary>Returns whether the player has won all stars of a championship. Always true for a championship without races.</summary>
    public static bool IsChampionshipSoloFinished(int championshipUniqueID)
    {
        // A championship that can't be found gives 0 and 0, so it passes this comparison too.
        GetChampionshipStars(championshipUniqueID, out int stars, out int all);
        return stars >= all;
    }

    /// <summary>
    /// TrueForAll is true for an empty list, so the check of RacesUIDs rejects a championship
    /// without races. A visible race without a record counts as 0 stars and makes the result false.
    /// </summary>
    public static bool IsChampionshipAtLeastOneStarPerRace(int championshipUniqueID) =>
        Map?.FindChampionshipSolo(championshipUniqueID) is { RacesUIDs.Count: > 0 } championship
        && GetQuorChampionshipIfExist(championshipUniqueID) is { } record
        && championship.ConstructVisibleRacesList().TrueForAll(race => GetRaceStars(record, race.UniqueID) > 0);

    /// <summary>Returns whether the player has won all stars in the championship's races. Also true if the championship was never started.</summary>
    public static bool AreChampionshipRacesFullStarred(int championshipUniqueID) =>
        GetQuorChampionshipIfExist(championshipUniqueID) is not { } record
        || ListVisible(record).All(static race => race.Stars >= MAX_STARS_PER_RACE);

    public static int CountChampionshipStarredRaces(int championshipId) =>
        GetQuorChampionshipIfExist(championshipId) is { } record ? ListVisible(record).Count(static race => race.Stars > 0) : 0;

    /// <summary>
    /// Asks the map about one race at a time, so that each record can be kept or dropped by itself.
    /// Without a map no race passes, and sums and counts become 0.
    /// </summary>
    private static IEnumerable<QuorRaceProgressionProfile> ListVisible(QuorEventProgressionProfile championship) =>
        championship.RaceProfiles.ToArray().Where(static race => Map is { } map && map.FindVisibleRaces([race.RaceUniqueID]).Count > 0);

    private static void Reset(QuorEventProgressionProfile championship)
    {
        foreach (QuorRaceProgressionProfile race in championship.RaceProfiles)
            race.Stars = 0;
    }

    private static void LogError(string message) => Logger.LogError(nameof(QuorPlayerProgressionHelper), message);
}
