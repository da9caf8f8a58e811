using Zorvik.Brenik.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.Rendering;
using Zorvik.UI;

namespace Map;

/// <summary>Creates the places of the world map from the catalog and the player's career.</summary>
public static partial class MapBuilder
{
    private static DunvikDebugSettings Debug => DunvikDebugManager.Instance.DebugSettings;
    private static QuorPlayerProfile? Player => QuorPlayerProgressionHelper.GetProfile();

    /// <param name="mapInfoList">Receives all places except challenges, the races of championships, and the championships of locked zones.</param>
    /// <param name="allChampSoloList">Receives all single-player championships, including those of locked zones.</param>
    public static void BuildMap(
        List<MapInfo> mapInfoList,
        List<MapInfo> allChampSoloList,
        List<MapInfo> champSoloList,
        List<MapInfo> challengeList,
        Transform transform,
        Map map
    )
    {
        if (Player is not { } player || MapElementCatalog.Current is null)
            return;
        int totalStars = (int)player.GetTotalStars();
        List<QuorZoneProfile> zones;
        if (Debug.ShowAllZones)
        {
            zones = GetFullEmptyQuorZoneList(allowPreview: true);
            player.MapProfile.Zones = AddExtraQuorZones(player.MapProfile.Zones, zones);
        }
        else
        {
            zones = GetQuorZoneListWithoutPreview(player.MapProfile.Zones);
            CreateZoneMapInfos(mapInfoList, transform, map);
            AddNotDiscoveredChampionshipSolo(
                mapInfoList,
                allChampSoloList,
                transform,
                GetFullEmptyQuorZoneList(allowPreview: false),
                totalStars,
                map
            );
        }
        AddChampionshipSoloFromZones(mapInfoList, champSoloList, transform, zones, totalStars, map);
        allChampSoloList.AddRange(champSoloList);
        if (!Debug.DisableChampionshipSoloLock)
            AddChampionshipSoloPathLock(allChampSoloList);
        AddLevelsFromZones(mapInfoList, transform, zones, map);
        AddChallengesFromProfile(challengeList, transform, map);
        AddEventsFromDistricts(mapInfoList, transform, player.MapProfile.Districts, totalStars, map);
        if (!QuorPlayerHelper.IsInTutorial())
            AddLeaguelandmark(mapInfoList, transform, totalStars, map);
        if (Debug.ShowTutoRaceOnMap)
            AddTutoFromCatalog(mapInfoList, transform, map);
        AddDailyEvents(mapInfoList, transform, map);
        AddSeasonals(mapInfoList, transform, map);
        AddCompleteRewards(mapInfoList, transform, map);
    }

    /// <summary>Creates an invisible target for cameras.</summary>
    public static MapInfo CreateHotSpot(Transform mapInfosParent, Map map, string name, Vector3 position)
    {
        MapInfo spot = CreateMapInfoSceneObject($"HotSpot {name}", mapInfosParent, map);
        spot.Type = MapInfo.MapInfoType.HotSpot;
        spot.CanBeVisible = false;
        spot.Transform.Position = position;
        map.MapInfoList.Add(spot);
        return spot;
    }

    public static void CreateChampionshipAllNeededPaths(List<MapInfo> mapInfoList, List<Trail> trailList, Trail trailTemplate) =>
        Log.Info("this option is disabled");

    public static Trail CreateChampionshipPath(MapInfo source, MapInfo target, Trail trailTemplate)
    {
        Trail trail = EngineObject.Clone(trailTemplate);
        trail.Transform.SetParent(source.Transform, keepWorldPlace: false);
        trail.Transform.LocalPosition = Vector3.Zero;
        trail.PositionEnd = target.Transform.LocalPosition - source.Transform.LocalPosition;
        trail.Create();
        return trail;
    }

    public static MapInfo CreateMapInfoSceneObject(string name, Transform mapInfosParent, Map map)
    {
        var holder = new SceneObject(name);
        holder.Transform.SetParent(mapInfosParent, keepWorldPlace: false);
        var mapInfo = holder.AddComponent<MapInfo>();
        mapInfo.Map = map;
        return mapInfo;
    }

    public static TrackElement? GetTrack(int id) =>
        MapElementCatalog.Current is { } catalog && catalog.ContainsTrack(id) ? catalog.FindTrack(id) as TrackElement : null;

    public static MapInfo? GetMapInfoTrackById(List<MapInfo> trackList, int UniqueID) =>
        trackList.Find(track => track.UniqueID == UniqueID);

    public static string GetMapInfoIconName(MapInfo mapInfop) =>
        mapInfop.Type switch
        {
            MapInfo.MapInfoType.DeduzazovudIrad => nameof(MapInfo.MapInfoType.DeduzazovudIrad),
            MapInfo.MapInfoType.CarDealer => nameof(MapInfo.MapInfoType.CarDealer),
            _ => "",
        };

    /// <summary>Attaches a place to its zone if the zone is unlocked but not discovered yet.</summary>
    public static void AttachToZoneIfNeeded(MapInfo mapInfo, List<MapInfo> list, int zoneUniqueId)
    {
        if (
            mapInfo.IsVisibleOverClouds
            || !QuorPlayerProgressionHelper.IsZoneUnlockedInProfile(zoneUniqueId)
            || QuorPlayerProgressionHelper.IsZoneDiscovered(zoneUniqueId)
        )
            return;
        AttachToZone(mapInfo, list.Find(zone => zone.UniqueID == zoneUniqueId));
    }

    public static void AttachToZone(MapInfo? mapInfo, MapInfo? zoneMapInfo)
    {
        if (mapInfo is null || zoneMapInfo is null)
            return;
        zoneMapInfo.Childrens ??= [];
        zoneMapInfo.Childrens.Add(mapInfo);
        mapInfo.IsDiscovered = false;
        mapInfo.NoInteraction = true;
        mapInfo.IsZoneDiscovered = zoneMapInfo.IsDiscovered;
    }

    /// <summary>Updates the icon of a timed place every second.</summary>
    private static void CountDown(MapInfo mapInfo, Map map) => map.UpdateEverySecondEvent += mapInfo.OnUpdateEverySecond;

    private static void SetTrack(MapInfo mapInfo, TrackElement track, Race race)
    {
        AddTrackInfosToMapInfo(mapInfo, track, race);
        mapInfo.Transform.LocalPosition = race.OverridePosition ? race.Position : track.Position;
    }

    public static void AddTrackInfosToMapInfo(MapInfo raceInfo, TrackElement track, Race meRace)
    {
        raceInfo.IconName = track.Name;
        raceInfo.LevelName = track.LevelName;
        raceInfo.UniqueID = meRace.UniqueID;
        raceInfo.UsedRace = meRace;
    }
}
