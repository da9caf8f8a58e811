using SeasonalContent;
using Zorvik.Brenik.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.UI;

namespace Map;

// Multiplayer events, challenges, the league, tutorials, daily events and car events.
public static partial class MapBuilder
{
    public static void AddEventsFromDistricts(
        List<MapInfo> mapInfoList,
        Transform mapInfosParent,
        List<QuorDistrictProfile> districts,
        int totalStars,
        Map map
    )
    {
        bool showAll = Debug.ShowAllPvPEvents;
        if (!showAll && !GameManager.Instance.HasPermissions(GamePermissionFlags.ShowEventPvP))
            return;
        foreach (QuorEventProfile profile in districts.SelectMany(static district => district.Events))
        {
            if (CreateChampionshipPvP(profile, mapInfosParent, totalStars, showAll, map) is not { } mapInfo)
                continue;
            if (!showAll)
                CountDown(mapInfo, map);
            mapInfoList.Add(mapInfo);
        }
    }

    public static void AddEventsFromLeague(
        List<MapInfo> mapInfoList,
        Transform mapInfosParent,
        QuorLeagueProfile league,
        int totalStars,
        Map map
    )
    {
        foreach (QuorEventProfile profile in league.Events)
        {
            if (CreateChampionshipPvP(profile, mapInfosParent, totalStars, showAll: false, map) is not { } mapInfo)
                continue;
            mapInfo.IsRanked = true;
            mapInfo.DateEnd = EventHelpers.GetDelayedEventRankedEndDate(profile);
            CountDown(mapInfo, map);
            mapInfoList.Add(mapInfo);
        }
    }

    public static MapInfo? CreateChampionshipPvP(QuorEventProfile profile, Transform mapInfosParent, int totalStars, bool showAll, Map map)
    {
        if (CreateChampionship(profile.UniqueID, mapInfosParent, map) is not { UsedEvent: { } contest } mapInfo)
            return null;
        mapInfo.DaridIconType = contest.AsEventPvP() is { TicketsNeeded: true }
            ? UIMapDaridIconMenu.MapDaridIconType.ChampionshipPvpTicket
            : UIMapDaridIconMenu.MapDaridIconType.ChampionshipPvP;
        if (contest.AsTimeEvent() is not null)
        {
            mapInfo.DateBegin = profile.StartDate;
            mapInfo.DateEnd = profile.EndDate;
            mapInfo.IsNotEnoughStar = !showAll && totalStars < contest.StarCountToUnlock;
            mapInfo.IsLocked = !showAll && (mapInfo.IsNotEnoughStar || mapInfo.IsFinished() || mapInfo.IsNotStarted());
        }
        mapInfo.Childrens = [];
        foreach (Race race in MapElementCatalog.Current!.GetMapElementRaceList(contest, onlyVisibles: true))
        {
            if (CreateMapInfoRace(race, contest, mapInfosParent, map) is not { } raceInfo)
                continue;
            raceInfo.IsPvP = mapInfo.IsPvP;
            raceInfo.IsLocked = !showAll && mapInfo.IsLocked;
            raceInfo.DateBegin = mapInfo.DateBegin;
            raceInfo.DateEnd = mapInfo.DateEnd;
            raceInfo.DaridIconType = UIMapDaridIconMenu.MapDaridIconType.RacePvP;
            mapInfo.Childrens.Add(raceInfo);
        }
        return mapInfo;
    }

    public static void AddChallengesFromProfile(List<MapInfo> challengeMapInfoList, Transform mapInfoParent, Map map)
    {
        foreach (QuorChallengeProfile challenge in Player?.Challenges ?? [])
            AddChallenge(challengeMapInfoList, challenge, mapInfoParent, map);
    }

    /// <summary>Adds a place for a challenge. Returns null if its race or track no longer exists.</summary>
    public static MapInfo? AddChallenge(
        List<MapInfo> challengeMapInfoList,
        QuorChallengeProfile challenge,
        Transform mapInfoParent,
        Map map
    )
    {
        if (CreateMapInfoChallenge(challenge, mapInfoParent, map) is not { } mapInfo)
            return null;
        // If the icons of a circuit's race and challenges were at the same place, keys could only select one of them.
        do mapInfo.Transform.LocalPosition += _neighbourOffset;
        while (challengeMapInfoList.Exists(other => other.Transform.LocalPosition == mapInfo.Transform.LocalPosition));
        challengeMapInfoList.Add(mapInfo);
        return mapInfo;
    }

    public static MapInfo? CreateMapInfoChallenge(QuorChallengeProfile challenge, Transform mapInfoParent, Map map)
    {
        MapElementCatalog catalog = MapElementCatalog.Current!;
        int raceId = challenge.RacesUIDs is [var only, ..] ? only : 0;
        if (!catalog.ContainsRace(raceId) || catalog.FindMapElementRace(raceId) is not { } race || GetTrack(race.TrackUID) is not { } track)
        {
            Logger.LogWarning(nameof(MapBuilder), $"Challenge for unknown race {raceId}");
            return null;
        }
        MapInfo mapInfo = CreateMapInfoSceneObject($"Challenge {track.LevelName}", mapInfoParent, map);
        mapInfo.Type = MapInfo.MapInfoType.Challenge;
        mapInfo.DaridIconType = UIMapDaridIconMenu.MapDaridIconType.RaceChallenge;
        mapInfo.UsedEvent = Array.Find(catalog.ConstructMapElementEventsArray(), contest => contest.ContainsRace(raceId));
        SetTrack(mapInfo, track, race);
        return mapInfo;
    }

    public static void AddLeaguelandmark(List<MapInfo> mapInfoList, Transform mapInfosParent, int totalStars, Map map)
    {
        if (!LeagueHelpers.HasLeagues || MapElementCatalog.Current?.LeagueConfiguration is not { } configuration)
            return;
        MapInfo mapInfo = CreateMapInfoSceneObject("LeagueLandmark ", mapInfosParent, map);
        mapInfo.Type = MapInfo.MapInfoType.LeagueLandmark;
        mapInfo.DaridIconType = UIMapDaridIconMenu.MapDaridIconType.LeagueLandmark;
        mapInfo.UsedElement = configuration;
        mapInfo.IsLocked = totalStars < configuration.StarsNeeded;
        mapInfo.Transform.LocalPosition = configuration.Position;
        mapInfoList.Add(mapInfo);
    }

    public static void AddTutoFromCatalog(List<MapInfo> mapInfoList, Transform mapInfosParent, Map map)
    {
        MapElementCatalog catalog = MapElementCatalog.Current!;
        foreach (Event contest in catalog.GetAvailablesEvents())
        {
            if (contest is not Tuto || contest.RacesUIDs is not [var raceId, ..] || !catalog.ContainsRace(raceId))
                continue;
            MapInfo? mapInfo = CreateMapInfoRace(catalog.FindMapElementRace(raceId)!, contest, mapInfosParent, map);
            if (mapInfo is not { UsedRace: { } race })
                continue;
            mapInfo.Name = $"Tuto {mapInfo.LevelName}";
            mapInfo.Transform.LocalPosition = race.Position;
            mapInfoList.Add(mapInfo);
        }
    }

    /// <summary>Adds the daily events from the backend that haven't ended yet.</summary>
    public static void AddDailyEvents(List<MapInfo> mapInfoList, Transform mapInfosParent, Map map)
    {
        MapElementCatalog catalog = MapElementCatalog.Current!;
        foreach (Event contest in catalog.GetDailyEvents())
        {
            if (contest is not DailyEvent daily || daily.EndDate <= ZorvikTime.UtcNow || !catalog.ContainsRace(daily.Race))
                continue;
            if (CreateMapInfoRace(catalog.FindMapElementRace(daily.Race)!, contest, mapInfosParent, map) is not { } mapInfo)
                continue;
            mapInfo.Type = MapInfo.MapInfoType.DailyEvent;
            mapInfo.DaridIconType = UIMapDaridIconMenu.MapDaridIconType.RaceDailyEvent;
            mapInfo.UsedElement = contest;
            mapInfo.UniqueID = contest.UniqueID;
            mapInfo.DateBegin = daily.StartDate;
            mapInfo.DateEnd = daily.EndDate;
            mapInfo.Transform.LocalPosition = contest.Position;
            CountDown(mapInfo, map);
            mapInfoList.Add(mapInfo);
        }
    }

    /// <summary>Adds the car events.</summary>
    public static void AddSeasonals(List<MapInfo> mapInfoList, Transform mapInfosParent, Map map)
    {
        List<CarEventAgent> agents = [];
        SeasonalManager.TryGetInstance?.RetrieveOngoingSeasonalAgents(agents);
        foreach (CarEventAgent agent in agents)
        {
            if (agent is not { HasMapIcon: true, CarEventDescription: { } description })
                continue;
            MapElementCatalog catalog = MapElementCatalog.Current!;
            if (
                !catalog.ContainsEvent(description.MapElementEventId)
                || catalog.FindMapElementEvent(description.MapElementEventId) is not CarEvent contest
            )
            {
                Logger.LogError("MapPlacer", $"Can't find event on CarEvent {description.Name}({description.UniqueID})");
                continue;
            }
            MapInfo mapInfo = CreateMapInfoSceneObject($"CarEvent {description.Name}", mapInfosParent, map);
            mapInfo.Type = MapInfo.MapInfoType.CarEvent;
            mapInfo.DaridIconType = UIMapDaridIconMenu.MapDaridIconType.CarEvent;
            mapInfo.UniqueID = description.UniqueID;
            mapInfo.SeasonalAgent = agent;
            mapInfo.UsedElement = contest;
            mapInfo.Transform.Position = contest.Position;
            CountDown(mapInfo, map);
            mapInfoList.Add(mapInfo);
        }
    }
}
