using Zorvik.Brenik.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.UI;

namespace Map;

// Single-player championships: their requirements and the order in which they unlock.
public static partial class MapBuilder
{
    /// <summary>Offset of a reward from its championship, and of a challenge from its race, in metres.</summary>
    private static readonly Vector3 _neighbourOffset = new(9f, 0f, 4f);

    /// <summary>Adds the championships of locked zones. They are visible while the cloud over their zone is highlighted.</summary>
    public static void AddNotDiscoveredChampionshipSolo(
        List<MapInfo> mapInfoList,
        List<MapInfo> allChampSoloList,
        Transform mapInfosParent,
        List<QuorZoneProfile> zoneList,
        int totalStars,
        Map map
    )
    {
        foreach ((Zone zone, int eventId) in ListChampionships(zoneList))
        {
            if (
                QuorPlayerProgressionHelper.IsZoneUnlockedInProfile(zone.UniqueID)
                || CreateChampionshipSolo(eventId, mapInfosParent, showAll: false, addRaces: false, totalStars, map) is not { } mapInfo
            )
                continue;
            mapInfo.IsPreview = true;
            mapInfo.IsLocked = false;
            AttachToZone(mapInfo, mapInfoList.Find(place => place.UniqueID == zone.UniqueID));
            allChampSoloList.Add(mapInfo);
        }
    }

    public static void AddChampionshipSoloFromZones(
        List<MapInfo> mapInfoList,
        List<MapInfo> champSoloList,
        Transform mapInfosParent,
        List<QuorZoneProfile> zoneList,
        int totalStars,
        Map map
    )
    {
        foreach ((Zone zone, int eventId) in ListChampionships(zoneList))
        {
            if (CreateChampionshipSolo(eventId, mapInfosParent, Debug.ShowAllZones, addRaces: true, totalStars, map) is not { } mapInfo)
                continue;
            AttachToZoneIfNeeded(mapInfo, mapInfoList, zone.UniqueID);
            mapInfoList.Add(mapInfo);
            champSoloList.Add(mapInfo);
        }
    }

    public static MapInfo? CreateChampionshipSolo(
        int eventId,
        Transform mapInfosParent,
        bool showAll,
        bool addRaces,
        int totalStars,
        Map map
    )
    {
        if (CreateChampionship(eventId, mapInfosParent, map) is not { UsedEvent: { } contest } mapInfo)
            return null;
        mapInfo.DaridIconType = UIMapDaridIconMenu.MapDaridIconType.ChampionshipSolo;
        if (Debug.DisableChampionshipSoloLock || totalStars >= contest.StarCountToUnlock)
        {
            QuorPlayerProgressionHelper.GetChampionshipStars(eventId, out int current, out int total);
            bool isFull = current >= total;
            mapInfo.IsComplete = isFull;
            mapInfo.IsValidated = isFull || QuorPlayerProgressionHelper.IsChampionshipAtLeastOneStarPerRace(eventId);
            mapInfo.IconComment = isFull ? "" : $"{current}/{total}";
        }
        else
        {
            mapInfo.IsLocked = true;
            mapInfo.IsNotEnoughStar = true;
            mapInfo.IconComment = $"{TextIcon.LOCK} {contest.StarCountToUnlock}";
        }
        if (contest.VehicleDescriptions is [var car, ..])
            mapInfo.CarDesc = VehicleHelpers.Find(car);
        if (addRaces)
            CreateChampionshipSoloRaces(mapInfo, mapInfosParent, map, MapElementCatalog.Current!, showAll, totalStars);
        return mapInfo;
    }

    public static MapInfo? CreateChampionship(int eventId, Transform mapInfosParent, Map map)
    {
        if (eventId == 0)
            return null;
        if (MapElementCatalog.Current is not { } catalog || !catalog.ContainsEvent(eventId))
        {
            Log.Error($"cant find event {eventId}");
            return null;
        }
        Event contest = catalog.FindMapElementEvent(eventId)!;
        if (!contest.IsVisible)
            return null;
        if (contest is Tuto)
        {
            Logger.LogWarning(nameof(MapBuilder), "profile contain tuto event");
            return null;
        }
        MapInfo mapInfo = CreateMapInfoSceneObject($"{contest.Type}{contest.Name}", mapInfosParent, map);
        mapInfo.UsedEvent = contest;
        mapInfo.UsedElement = contest;
        mapInfo.UniqueID = contest.UniqueID;
        mapInfo.IconName = contest.Name;
        mapInfo.IsPvP = contest.AsEventPvP() is not null;
        mapInfo.Transform.LocalPosition = contest.Position;
        return mapInfo;
    }

    public static void CreateChampionshipSoloRaces(MapInfo champInfo, Map map)
    {
        if (champInfo.UsedEvent is null || Player is not { } player)
            return;
        CreateChampionshipSoloRaces(
            champInfo,
            map.MapInfoTransform,
            map,
            MapElementCatalog.Current!,
            Debug.ShowAllZones,
            (int)player.GetTotalStars()
        );
    }

    public static void CreateChampionshipSoloRaces(
        MapInfo champInfo,
        Transform mapInfosParent,
        Map map,
        MapElementCatalog catalog,
        bool showAll,
        int totalStars
    )
    {
        Event contest = champInfo.UsedEvent!;
        HashSet<int> open = QuorPlayerProgressionHelper.GetUnlockedRaceIdForChampionship(
            contest.UniqueID,
            contest.AsChampionshipSolo(),
            totalStars
        );
        champInfo.Childrens = [];
        foreach (Race race in catalog.GetMapElementRaceList(contest, onlyVisibles: true))
        {
            if (CreateMapInfoRace(race, contest, mapInfosParent, map) is not { } raceInfo)
                continue;
            raceInfo.IsPvP = champInfo.IsPvP;
            raceInfo.IsLocked = !showAll && (champInfo.IsLocked || !open.Contains(race.UniqueID));
            if (!raceInfo.IsLocked)
                raceInfo.Stars = QuorPlayerProgressionHelper.GetRaceStars(champInfo.UniqueID, race.UniqueID);
            champInfo.Childrens.Add(raceInfo);
        }
    }

    public static MapInfo? CreateMapInfoRace(Race race, Event contest, Transform mapInfosParent, Map map)
    {
        if (GetTrack(race.TrackUID) is not { } track)
        {
            Logger.LogError(
                nameof(MapBuilder),
                $"track for race {race.UniqueID} in event {contest.Name}({contest.UniqueID}) does not exists"
            );
            return null;
        }
        MapInfo mapInfo = CreateMapInfoSceneObject($"Race {track.LevelName}", mapInfosParent, map);
        mapInfo.Type = MapInfo.MapInfoType.Race;
        mapInfo.UsedEvent = contest;
        mapInfo.UsedElement = race;
        mapInfo.DaridIconType = UIMapDaridIconMenu.MapDaridIconType.RaceSolo;
        SetTrack(mapInfo, track, race);
        return mapInfo;
    }

    /// <summary>
    /// Locks championships until the player reaches them on one of the progression paths. To unlock the next one, the player needs a star in each
    /// race of the current one.
    /// </summary>
    public static void AddChampionshipSoloPathLock(List<MapInfo> allChampSoloList)
    {
        if (MapElementCatalog.Current?.ProgressionPathsConfiguration is not { } configuration)
            return;
        List<List<int>> paths = configuration
            .ConstructProgressionList()
            .Select(static path => path.ConstructChampionshipList())
            .Where(static path => path.Count > 0)
            .ToList();
        HashSet<int> first = [.. paths.Select(static path => path[0])];
        HashSet<int> lockedByPath = [];
        foreach (List<int> path in paths)
        {
            MapInfo? before = Find(path[0]);
            foreach (int id in path.Skip(1))
            {
                if (Find(id) is not { } mapInfo)
                    continue;
                if (!mapInfo.IsLocked && !first.Contains(id))
                {
                    mapInfo.SetLocked(true, LockChildrens: true);
                    lockedByPath.Add(id);
                }
                if (before is not null && !before.NextInfos.Contains(mapInfo))
                    before.NextInfos.Add(mapInfo);
                before = mapInfo;
            }
        }
        foreach (List<int> path in paths)
        {
            MapInfo? begin = null;
            foreach (int id in path)
            {
                if (Find(id) is not { } mapInfo)
                    continue;
                if (begin is not null)
                {
                    if (!mapInfo.NeededInfos.Contains(begin))
                        mapInfo.NeededInfos.Add(begin);
                    continue;
                }
                if (!mapInfo.IsValidated)
                {
                    begin = mapInfo;
                    mapInfo.IsCurrentPathBegin = true;
                    mapInfo.HaveGlow = !mapInfo.IsPreview;
                }
                if (lockedByPath.Remove(id))
                    Unlock(mapInfo);
            }
        }

        MapInfo? Find(int id) => allChampSoloList.Find(mapInfo => mapInfo.UniqueID == id);
    }

    /// <summary>Places uncollected rewards beside the championships that the player has completed.</summary>
    public static void AddCompleteRewards(List<MapInfo> mapInfoList, Transform mapInfosParent, Map map)
    {
        foreach (RewardListEvent won in Player?.Rewards.OfType<RewardListEvent>() ?? [])
        {
            if (won.DeliveryType != RewardDeliveryType.Complete)
                continue;
            MapInfo? championship = mapInfoList.Find(place =>
                place.Type == MapInfo.MapInfoType.Championship && place.UniqueID == won.Event
            );
            if (championship is null)
                continue;
            MapInfo mapInfo = CreateMapInfoSceneObject($"Reward {championship.IconName}", mapInfosParent, map);
            mapInfo.Type = MapInfo.MapInfoType.Reward;
            mapInfo.DaridIconType = UIMapDaridIconMenu.MapDaridIconType.Reward;
            mapInfo.CustomData = won;
            mapInfo.Transform.LocalPosition = championship.Transform.LocalPosition + _neighbourOffset;
            championship.RewardIcon = mapInfo;
            mapInfoList.Add(mapInfo);
        }
    }

    private static void Unlock(MapInfo championship)
    {
        championship.IsLocked = false;
        if (championship.Map is { } map)
            MapUtils.UpdateChampionshipSoloLock(map, championship);
    }

    private static IEnumerable<(Zone Zone, int EventId)> ListChampionships(List<QuorZoneProfile> zoneList)
    {
        MapElementCatalog catalog = MapElementCatalog.Current!;
        foreach (QuorZoneProfile profile in zoneList)
        {
            if (!catalog.ContainsZone(profile.UID))
                continue;
            Zone zone = catalog.FindZone(profile.UID)!;
            foreach (int id in zone.EventList)
                if (catalog.IsChampionshipSolo(id))
                    yield return (zone, id);
        }
    }
}
