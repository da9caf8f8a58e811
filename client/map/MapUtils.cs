using Zorvik.Brenik.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

namespace Map;

/// <summary>Finds places on the world map.</summary>
public static partial class MapUtils
{
    private static QuorPlayerProfile? Player => QuorPlayerProgressionHelper.GetProfile();

    public static MapInfo? GetMapInfoShop(List<MapInfo> list) =>
        list.Find(static place => place.Type == MapInfo.MapInfoType.DeduzazovudIrad);

    public static MapInfo? GetMapCarDealer(List<MapInfo> mapInfolist) =>
        mapInfolist.Find(static place => place.Type == MapInfo.MapInfoType.CarDealer);

    public static MapInfo? GetMapInfoByUniqueId(List<MapInfo> list, MapInfo.MapInfoType type, int uniqueId) =>
        list.Find(place => place.Type == type && place.UniqueID == uniqueId);

    public static MapInfo? GetMapInfoByLevelName(List<MapInfo> list, string levelName) => list.Find(place => place.LevelName == levelName);

    public static MapInfo? GetMapInfoChampionshipById(Map map, int id) =>
        GetMapInfoByUniqueId(map.MapInfoList, MapInfo.MapInfoType.Championship, id);

    public static MapInfo? GetMapInfoRaceById(Map map, int id)
    {
        foreach (MapInfo place in map.MapInfoList)
            if (place.Childrens?.Find(child => child.Type == MapInfo.MapInfoType.Race && child.UniqueID == id) is { } race)
                return race;
        return null;
    }

    public static MapInfo? GetChampionshipSoloMapInfo(List<MapInfo> list, int uniqueId, bool searchInLockedZones)
    {
        if (list.Find(IsWanted) is { } found)
            return found;
        if (!searchInLockedZones)
            return null;
        foreach (MapInfo place in list)
            if (place.Type == MapInfo.MapInfoType.LockedZone && place.Childrens?.Find(IsWanted) is { } hidden)
                return hidden;
        return null;

        bool IsWanted(MapInfo place) => place is { Type: MapInfo.MapInfoType.Championship, IsPvP: false } && place.UniqueID == uniqueId;
    }

    public static void GetChampionshipAndRaceMapInfoFromRaceID(
        List<MapInfo> list,
        int raceId,
        out MapInfo? champInfo,
        out MapInfo? raceInfo
    )
    {
        foreach (MapInfo place in list)
        {
            champInfo = place;
            raceInfo = place.Childrens?.Find(child => child.UniqueID == raceId);
            if (raceInfo is not null)
                return;
        }
        champInfo = null;
        raceInfo = null;
    }

    public static MapInfo? GetRaceChampionshipMapInfo(Map map, MapInfo raceInfo) =>
        FindParent(map, MapInfo.MapInfoType.Championship, raceInfo.UniqueID);

    public static MapInfo? GetNewZoneContainingChampionship(Map map, int champId) => FindParent(map, MapInfo.MapInfoType.NewZone, champId);

    public static MapInfo? GetFirstCarDealerMapInfoWithModel(int modelId, Map map) =>
        VehicleHelpers.GetCarDealerListWithVehicleModel(modelId, unlocked: true, discovered: true) is [var dealer, ..]
            ? map.MapInfoList.Find(place => place.UniqueID == dealer.UniqueID)
            : null;

    public static List<MapInfo> GetSortedMapInfosByDistanceToPoint(Vector3 pointPosition, List<MapInfo> mapInfoList)
    {
        List<MapInfo> sorted = [.. mapInfoList];
        sorted.Sort(new MapInfoDistanceToPointComparer(pointPosition));
        return sorted;
    }

    /// <summary>Returns the championship whose menu is open.</summary>
    public static ChampionshipSolo? GetChooseRaceChampionshipSolo() =>
        (MenuContext.MenuContextManager as MenuContextManagerMap)?.GetMapInfoFromContextType(typeof(MenuContextChampionship))?.UsedEvent
        as ChampionshipSolo;

    /// <summary>Returns the race whose menu is open.</summary>
    public static Race? GetChooseRaceRace() =>
        (MenuContext.MenuContextManager as MenuContextManagerMap)?.GetMapInfoFromContextType(typeof(MenuContextRace))?.UsedRace;

    public static void SetLastClickedRaceSolo(int eventId, int raceId) =>
        MapCamTravelAtInit.Set(MapInfo.MapInfoType.Race, raceId, eventId, isPvP: false);

    private static MapInfo? FindParent(Map map, MapInfo.MapInfoType type, int childId) =>
        map.MapInfoList.Find(place => place.Type == type && place.Childrens?.Exists(child => child.UniqueID == childId) == true);

    /// <summary>Sorts by distance, nearest first.</summary>
    public sealed class MapInfoDistanceToPointComparer(Vector3 point) : IComparer<MapInfo>
    {
        public int Compare(MapInfo? x, MapInfo? y) =>
            Vector3.Distance(x!.Transform.Position, point).CompareTo(Vector3.Distance(y!.Transform.Position, point));
    }

    public sealed class FloatMapInfoComparer : IComparer<(float Value, MapInfo Place)>
    {
        public int Compare((float Value, MapInfo Place) x, (float Value, MapInfo Place) y) => x.Value.CompareTo(y.Value);
    }

    /// <summary>Sorts by the cars that championships allow: sub-classes before classes.</summary>
    public sealed class MapInfoClassComparer : IComparer<MapInfo>
    {
        public int Compare(MapInfo? x, MapInfo? y)
        {
            Event first = x!.UsedEvent!;
            Event second = y!.UsedEvent!;
            bool hasFirstClass = first.VehicleClasses.Count > 0;
            bool hasSecondClass = second.VehicleClasses.Count > 0;
            if (hasFirstClass && hasSecondClass)
                return first.VehicleClasses.GetByte(0).CompareTo(second.VehicleClasses.GetByte(0));
            if (hasFirstClass && second.VehicleSubClasses.Count > 0)
                return 1;
            if (hasSecondClass && first.VehicleSubClasses.Count > 0)
                return -1;
            return first.VehicleSubClasses.Count == 0 || second.VehicleSubClasses.Count == 0
                ? 0
                : first.VehicleSubClasses.GetByte(0).CompareTo(second.VehicleSubClasses.GetByte(0));
        }
    }
}
