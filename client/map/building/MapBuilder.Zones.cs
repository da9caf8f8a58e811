using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.UI;
using MapLevel = Zorvik.Brenik.Catalogs.MapElement.Level;
using Shop = Zorvik.Brenik.Catalogs.MapElement.DeduzazovudIrad;

namespace Map;

// Zones, and their elements other than championships.
public static partial class MapBuilder
{
    public static List<QuorZoneProfile> GetFullEmptyQuorZoneList(bool allowPreview) =>
        (MapElementCatalog.Current?.ConstructZonesArray() ?? [])
            .Where(zone => allowPreview || !zone.Preview)
            .Select(static zone => new QuorZoneProfile(zone.UniqueID, zone.ZoneId))
            .ToList();

    public static List<QuorZoneProfile> AddExtraQuorZones(List<QuorZoneProfile> sourceList, List<QuorZoneProfile> extraList) =>
        [.. sourceList, .. extraList.Where(extra => !sourceList.Exists(zone => zone.UID == extra.UID))];

    public static List<QuorZoneProfile> GetQuorZoneListWithoutPreview(List<QuorZoneProfile> sourceList) =>
        sourceList.FindAll(static profile =>
        {
            if (MapElementCatalog.Current is not { } catalog || !catalog.ContainsZone(profile.UID))
                return false;
            if (!catalog.FindZone(profile.UID)!.Preview)
                return true;
            Logger.LogWarning(nameof(MapBuilder), "preview zone in map profile (ignore it)");
            return false;
        });

    public static void CreateZoneMapInfos(List<MapInfo> mapInfoList, Transform transform, Map map)
    {
        foreach (Zone zone in MapElementCatalog.Current?.ConstructZonesArray() ?? [])
            if (CreateNewZoneMapInfo(zone, transform, map) is { } mapInfo)
                mapInfoList.Add(mapInfo);
    }

    /// <summary>Creates the place of an undiscovered zone. Returns null for a zone that is hidden, unavailable or already discovered.</summary>
    public static MapInfo? CreateNewZoneMapInfo(Zone meZone, Transform transform, Map map)
    {
        bool isUnlocked = QuorPlayerProgressionHelper.IsZoneUnlockedInProfile(meZone.UniqueID);
        if (!meZone.IsVisible || !meZone.IsAvailable)
            return null;
        if (isUnlocked && QuorPlayerProgressionHelper.IsZoneDiscovered(meZone.UniqueID))
            return null;
        MapInfo mapInfo = CreateMapInfoSceneObject($"zone{meZone.ZoneId}", transform, map);
        mapInfo.UniqueID = meZone.UniqueID;
        mapInfo.UsedElement = meZone;
        mapInfo.Stars = meZone.StarCountToUnlock;
        mapInfo.Childrens = [];
        mapInfo.Type = isUnlocked ? MapInfo.MapInfoType.NewZone : MapInfo.MapInfoType.LockedZone;
        mapInfo.DaridIconType = UIMapDaridIconMenu.MapDaridIconType.NewZone;
        mapInfo.IsDiscovered = !isUnlocked;
        mapInfo.IsPreview = !isUnlocked && meZone.Preview;
        mapInfo.Transform.LocalPosition = meZone.Position;
        return mapInfo;
    }

    /// <summary>Adds the car dealers and shops of all zones. Car dealers in undiscovered zones are visible above the clouds.</summary>
    public static void AddLevelsFromZones(List<MapInfo> mapInfoList, Transform mapInfosParent, List<QuorZoneProfile>? zoneList, Map map)
    {
        MapElementCatalog catalog = MapElementCatalog.Current!;
        foreach (Zone zone in catalog.ConstructZonesArray())
        {
            foreach (int id in zone.LevelList)
                AddLevel(zone, id);
        }

        void AddLevel(Zone zone, int id)
        {
            if (!catalog.ContainsLevel(id))
            {
                Log.Error($"cant find level {id}");
                return;
            }
            MapLevel level = catalog.FindLevel(id)!;
            if (!IsShown(level, zoneList))
                return;
            MapInfo mapInfo = CreateMapInfoSceneObject($"{level.Type}{level.LevelName}", mapInfosParent, map);
            mapInfo.UsedElement = level;
            mapInfo.UniqueID = level.UniqueID;
            mapInfo.Transform.LocalPosition = level.Position;
            if (level is CarDealer)
            {
                mapInfo.Type = MapInfo.MapInfoType.CarDealer;
                mapInfo.LevelName = level.LevelName;
                mapInfo.DaridIconType = UIMapDaridIconMenu.MapDaridIconType.CarDealer;
                mapInfo.IsVisibleOverClouds =
                    zoneList?.Exists(profile => profile.UID == zone.UniqueID) != true
                    || !QuorPlayerProgressionHelper.IsZoneDiscovered(zone.UniqueID);
            }
            else if (level is Shop)
                mapInfo.Type = MapInfo.MapInfoType.DeduzazovudIrad;
            mapInfo.IconName = GetMapInfoIconName(mapInfo);
            AttachToZoneIfNeeded(mapInfo, mapInfoList, zone.UniqueID);
            mapInfoList.Add(mapInfo);
        }
    }

    /// <summary>Recreates the place of a zone that was unlocked while the map was open.</summary>
    public static MapInfo? RefreshUnlockedZoneIfNeeded(Map map)
    {
        MapInfo? old = map.MapInfoList.Find(static mapInfo =>
            mapInfo.Type == MapInfo.MapInfoType.LockedZone && QuorPlayerProgressionHelper.IsZoneUnlockedInProfile(mapInfo.UniqueID)
        );
        if (old is null)
        {
            Logger.Log(nameof(MapBuilder), "RefreshUnlockedZoneIfNeeded : no zone to unlock");
            return null;
        }
        if (CreateNewZoneMapInfo((Zone)old.UsedElement!, map.MapInfoTransform, map) is not { } opened)
            return null;
        map.MapInfoList.Add(opened);
        opened.Childrens!.AddRange(old.Childrens ?? []);
        if (old.DaridIcon is { } icon)
            map.DaridIconMenu.RemoveIcon(icon);
        map.MapInfoList.Remove(old);
        old.Childrens?.Clear();
        EngineObject.Destroy(old.SceneObject);
        foreach (MapInfo child in opened.Childrens)
        {
            child.CanBeVisible = true;
            child.NoInteraction = false;
            child.IsDiscovered = false;
            child.IsZoneDiscovered = false;
            child.Visible = false;
            // The place is no longer a preview, so it is locked if the player has too few stars.
            child.IsPreview = false;
            child.IsLocked = child.IsLocked || child.IsNotEnoughStar;
            map.MapInfoList.Add(child);
            CreateChampionshipSoloRaces(child, map);
        }
        return opened;
    }

    private static bool IsShown(MapLevel level, List<QuorZoneProfile>? zoneList)
    {
        GameManager game = GameManager.Instance;
        return level switch
        {
            CarDealer => game.HasPermissions(GamePermissionFlags.MapCarDealerIcon) && (Debug.ShowAllVehicleDealers || level.IsVisible),
            Shop => zoneList is not null && game.HasPermissions(GamePermissionFlags.MapPerformanceShopIcon),
            _ => zoneList is not null,
        };
    }
}
