using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Common.Player;

// The order in which championships open, and the races within them.
public static partial class QuorPlayerProgressionHelper
{
    /// <summary>A championship, and the stars required for it and for everything before it.</summary>
    public sealed class ChampionshipPrerequisiteData(ChampionshipSolo championship, Zone zone)
    {
        public ChampionshipSolo Championship => championship;

        /// <summary>Warnings that were already logged. Each one is logged only once.</summary>
        private static readonly HashSet<(int Championship, int Needed)> _reported = [];

        static ChampionshipPrerequisiteData() => GameLoop.Ended += _reported.Clear;

        public List<ChampionshipPrerequisiteData> PrerequiredChampionships { get; } = [];
        public int ActualRequiredStarCount { get; private set; } = Math.Max(zone.StarCountToUnlock, championship.StarCountToUnlock);
        public bool Computed { get; private set; }

        /// <summary>Computes the required stars, but only once. This also ends cycles of championships that require each other.</summary>
        public void TryCompute(IReadOnlyDictionary<int, ChampionshipPrerequisiteData> champsDatas)
        {
            if (Computed)
                return;
            Computed = true;
            foreach (int id in championship.NeededValidatedChampionshipToUnlock)
            {
                if (!champsDatas.TryGetValue(id, out ChampionshipPrerequisiteData? needed))
                {
                    if (_reported.Add((championship.UniqueID, id)))
                    {
                        Logger.LogWarning(
                            nameof(ChampionshipPrerequisiteData),
                            "ChampionshipPrerequisiteData::TryCompute has been called, but that "
                                + $"championship has a needed championship that is not listed as it should. Champ : {championship.Name}"
                        );
                    }
                    continue;
                }
                PrerequiredChampionships.Add(needed);
                needed.TryCompute(champsDatas);
                ActualRequiredStarCount = Math.Max(ActualRequiredStarCount, needed.ActualRequiredStarCount);
            }
        }
    }

    /// <summary>Returns the championships in the open zones; null without a career.</summary>
    public static HashSet<int>? GetAvailableChampionshipSoloFromMapProfile()
    {
        if (GetProfile() is not { } player)
            return null;
        IEnumerable<Zone> zones = player.MapProfile.Zones.Select(static zone => Map?.FindZone(zone.UID)).OfType<Zone>();
        return [.. zones.SelectMany(static zone => zone.EventList).Where(static id => Map!.IsChampionshipSolo(id))];
    }

    /// <summary>Returns the championships by ascending required stars. A championship always follows the championships that it requires.</summary>
    /// <param name="allowedChamps">Null for all.</param>
    public static List<(ChampionshipSolo Championship, int NeededStars)> GetChampionshipSoloUnlockOrderAndNeededStars(
        HashSet<int>? allowedChamps
    )
    {
        var all = new Dictionary<int, ChampionshipPrerequisiteData>();
        foreach (Zone zone in Map?.ConstructZonesList() ?? [])
        {
            foreach (int id in zone.EventList)
                if (Map!.IsChampionshipSolo(id) && Map.FindChampionshipSolo(id) is { IsVisible: true } championship)
                    all.TryAdd(id, new ChampionshipPrerequisiteData(championship, zone));
        }
        foreach (ChampionshipPrerequisiteData each in all.Values)
            each.TryCompute(all);

        var order = new List<ChampionshipPrerequisiteData>();
        var seen = new HashSet<ChampionshipPrerequisiteData>();
        foreach (ChampionshipPrerequisiteData each in all.Values.OrderBy(static each => each.ActualRequiredStarCount))
            Add(each);
        return
        [
            .. order
                .Where(each => allowedChamps?.Contains(each.Championship.UniqueID) != false)
                .Select(static each => (each.Championship, each.ActualRequiredStarCount)),
        ];

        void Add(ChampionshipPrerequisiteData each)
        {
            if (!seen.Add(each))
                return;
            each.PrerequiredChampionships.ForEach(Add);
            order.Add(each);
        }
    }

    /// <summary>
    /// Returns the ID of the next unfinished championship, or -1 if there is none. The search ends at the first championship that requires more stars
    /// than the player has.
    /// </summary>
    /// <param name="currentChampionship">The search starts after this championship. 0 starts at the beginning.</param>
    /// <param name="mustHaveCar">Whether the player must have a car that may enter.</param>
    /// <param name="reverse">Whether to search backwards, from the championship that requires the most stars.</param>
    public static int GetNextUnfinishedChampionshipSoloId(int currentChampionship, bool zoneDiscovered, bool mustHaveCar, bool reverse)
    {
        if (GetProfile() is not { } player)
            return -1;
        List<(ChampionshipSolo Championship, int NeededStars)> order = GetChampionshipSoloUnlockOrderAndNeededStars(
            GetAvailableChampionshipSoloFromMapProfile()
        );
        if (reverse)
            order.Reverse();
        int start = currentChampionship < 1 ? 0 : order.FindIndex(each => each.Championship.UniqueID == currentChampionship) + 1;
        foreach ((ChampionshipSolo championship, int neededStars) in order.Skip(start))
        {
            if (neededStars > player.Stars)
                return -1;
            int id = championship.UniqueID;
            if (IsChampionshipSoloFinished(id))
                continue;
            if (mustHaveCar && !QuorPlayerHelper.HaveRightVehiclesForEvent(championship))
                continue;
            if (zoneDiscovered && !IsEventZoneDiscovered(id))
                continue;
            return id;
        }
        return -1;
    }

    // Return 0 if there is none.

    public static int GetFirstChampionshipId() =>
        GetChampionshipSoloUnlockOrderAndNeededStars(null) is [var first, ..] ? first.Championship.UniqueID : 0;

    public static int GetRaceIdInChampionship(int championshipId, int raceIndex) =>
        championshipId <= 0 ? 0 : GetSortedRaces(championshipId).ElementAtOrDefault(raceIndex)?.UniqueID ?? 0;

    public static void GetFirstChampionshipRaceIds(int raceIndex, out int championshipId, out int raceId)
    {
        championshipId = GetFirstChampionshipId();
        raceId = GetRaceIdInChampionship(championshipId, raceIndex);
    }

    // Races that another race unlocks.

    public static List<MapRace> GetNextRaces(MapRace race, ChampionshipSolo championshipSolo) =>
        GetNextRaces(race, championshipSolo.ConstructVisibleRacesList());

    public static List<MapRace> GetNextRaces(MapRace race, List<MapRace> races)
    {
        if (races.Exists(each => each.UniqueID == race.UniqueID))
            return races.FindAll(each => each.UniqueID != race.UniqueID && each.NeededRacesToUnlock.Contains(race.UniqueID));
        LogError($"GetNextRacesForUnlock : race {race.UniqueID} not in raceList");
        return [];
    }

    public static int GetNextRacesMaxLength(MapRace race, ChampionshipSolo championshipSolo) =>
        GetNextRacesMaxLength(race, championshipSolo.ConstructVisibleRacesList());

    /// <summary>Returns the number of races in the longest path that continues after this race.</summary>
    public static int GetNextRacesMaxLength(MapRace race, List<MapRace> races) =>
        GetNextRaces(race, races).Select(next => GetNextRacesMaxLength(next, races) + 1).DefaultIfEmpty().Max();

    /// <summary>Returns the races of a championship in their order. Where races branch, the longest path comes first.</summary>
    public static List<MapRace> GetSortedRaces(int championshipId)
    {
        var sorted = new List<MapRace>();
        if (Map?.FindChampionshipSolo(championshipId) is not { } championship)
            return sorted;
        List<MapRace> races = championship.ConstructVisibleRacesList();
        foreach (MapRace root in races.FindAll(static race => race.GetVisibleNeededRacesToUnlock().Count == 0))
            Aux_GetSortedRaces(root, races, sorted);
        return sorted;
    }

    public static void Aux_GetSortedRaces(MapRace race, List<MapRace> totalRaceList, List<MapRace> resultList)
    {
        // A race that follows several others is reached several times.
        if (resultList.Contains(race))
            return;
        resultList.Add(race);
        foreach (MapRace next in GetNextRaces(race, totalRaceList).OrderByDescending(next => GetNextRacesMaxLength(next, totalRaceList)))
            Aux_GetSortedRaces(next, totalRaceList, resultList);
    }

    /// <summary>Returns the next unlocked race with missing stars. After the last race, the search continues with the first.</summary>
    public static MapRace? GetIdealUnfinishedNextRace(int championshipId, IUnique? currentRace)
    {
        if (currentRace is null)
        {
            LogError("GetIdealUnfinishedNextRace : currentRace is null ");
            return null;
        }
        List<MapRace> sorted = GetSortedRaces(championshipId);
        int current = sorted.FindIndex(race => race.UniqueID == currentRace.UniqueID);
        if (current >= 0)
        {
            return sorted
                .Skip(current + 1)
                .Concat(sorted.Take(current))
                .FirstOrDefault(race =>
                    GetRaceStars(championshipId, race.UniqueID) < MAX_STARS_PER_RACE && IsRaceSoloUnlocked(championshipId, race.UniqueID)
                );
        }
        LogError($"GetIdealUnfinishedNextRace : race {currentRace.UniqueID} not in championship {championshipId}");
        return null;
    }

    public static bool IsRaceHaveNeededRaceInList(MapRace race, List<MapRace> list) =>
        race.GetVisibleNeededRacesToUnlock().Exists(needed => list.Exists(each => each.UniqueID == needed.UniqueID));

    /// <summary>Returns the minimum number of races before this one.</summary>
    public static int GetRaceOrderNumberInChampionship(MapRace wantedRace) =>
        wantedRace.GetVisibleNeededRacesToUnlock() is { Count: > 0 } needed ? 1 + needed.Min(GetRaceOrderNumberInChampionship) : 0;

    /// <summary>Returns the minimum number of races that the player has to drive before this race. -1 for a race outside the championships.</summary>
    public static int GetRaceOrderNumberInProgression(int raceId)
    {
        if (
            Map?.FindEventFromRace(raceId, excludeDailyEvent: true)?.AsChampionshipSolo() is not { } championship
            || Map.FindZoneFromEvent(championship.UniqueID) is not { } zone
            || Map.FindMapElementRace(raceId) is not { } race
        )
            return -1;
        int needed = Math.Max(zone.StarCountToUnlock, championship.StarCountToUnlock);
        return GetRaceOrderNumberInChampionship(race) + (int)MathF.Ceiling(needed / (float)MAX_STARS_PER_RACE);
    }
}
