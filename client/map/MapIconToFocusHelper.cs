using Zorvik.Common;
using Zorvik.Common.Player;

namespace Map;

/// <summary>Selects the place that the camera shows when the map opens, and where it moves next.</summary>
public static class MapIconToFocusHelper
{
    public enum IconToFocus
    {
        None = 0,
        Default = 1,
        LastChampionship = 2,
        LastChampionshipSolo = 3,
        LastChampionshipPvP = 4,
        NextChampionshipSolo = 5,
        NextChampionshipSoloReverse = 6,
        NextRaceSolo = 7,
        DeduzazovudIrad = 8,
        DailyEvent = 9,
        NextDailyEvent = 10,
        LastUnfinishedChampionshipSolo = 11,
        LastUnfinishedChampionship = 12,
        LastCarEvent = 13,
    }

    public enum ComeFrom
    {
        None = 0,
        DeduzazovudIrad = 1,
        CarDealer = 2,
        RaceSolo = 3,
        RacePvP = 4,
        DailyEvent = 5,
        Challenge = 6,
        GameStart = 7,
        CarEvent = 8,
    }

    public static (MapInfo? Event, MapInfo? Target) GetIconToFocusForDezoom(Map map) =>
        GetIconToFocus(map, map.MapParameters.DezoomIconList);

    public static (MapInfo? Event, MapInfo? Target) GetIconToFocusForTravel(Map map)
    {
        ComeFrom from = GetComeFrom();
        return GetIconToFocus(
            map,
            map.MapParameters.LateTravelSpecificList.Find(entry => entry.ComeFrom == from)?.IconToFocusList
                ?? map.MapParameters.LateTravelDefaultListDefaultList
        );
    }

    public static (MapInfo? Event, MapInfo? Target) GetIconToFocus(Map map, List<IconToFocus> rules)
    {
        foreach (IconToFocus rule in rules)
            if (GetIconToFocus(map, rule) is (_, { }) found)
                return found;
        return default;
    }

    public static (MapInfo? Event, MapInfo? Target) GetIconToFocus(Map map, IconToFocus rule) =>
        rule switch
        {
            IconToFocus.LastChampionship => (null, FindStored(map, Map.LastChampionshipKey)),
            IconToFocus.LastChampionshipSolo => (null, FindStored(map, Map.LastChampionshipSoloKey)),
            IconToFocus.LastChampionshipPvP => (null, FindStored(map, Map.LastChampionshipPvPKey)),
            IconToFocus.NextChampionshipSolo => (null, FindNextChampionship(map, reverse: false)),
            IconToFocus.NextChampionshipSoloReverse => (null, FindNextChampionship(map, reverse: true)),
            IconToFocus.NextRaceSolo => FindNextRace(map),
            IconToFocus.DeduzazovudIrad => (null, map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.DeduzazovudIrad)),
            IconToFocus.NextDailyEvent => (null, map.FindNextDailyEvent()),
            IconToFocus.LastUnfinishedChampionshipSolo => (null, NullIfFinished(FindStored(map, Map.LastChampionshipSoloKey))),
            IconToFocus.LastUnfinishedChampionship => (null, FindLastUnfinishedChampionship(map)),
            IconToFocus.LastCarEvent => (null, FindStored(map, Map.LastCarEventKey)),
            _ => default,
        };

    public static ComeFrom GetComeFrom() =>
        MapCamTravelAtInit.GameStart
            ? ComeFrom.GameStart
            : MapCamTravelAtInit.IconType switch
            {
                MapInfo.MapInfoType.DeduzazovudIrad => ComeFrom.DeduzazovudIrad,
                MapInfo.MapInfoType.CarDealer => ComeFrom.CarDealer,
                MapInfo.MapInfoType.Race => MapCamTravelAtInit.IsPvP ? ComeFrom.RacePvP : ComeFrom.RaceSolo,
                MapInfo.MapInfoType.DailyEvent => ComeFrom.DailyEvent,
                MapInfo.MapInfoType.CarEvent => ComeFrom.CarEvent,
                _ => ComeFrom.None,
            };

    private static MapInfo? FindStored(Map map, string key) => StoredPrefsHelper.TryGetInt(key, out int id) ? Find(map, id) : null;

    private static MapInfo? Find(Map map, int id) => map.MapInfoList.Find(place => place.UniqueID == id);

    private static MapInfo? FindLastUnfinishedChampionship(Map map)
    {
        MapInfo? last = FindStored(map, Map.LastChampionshipKey);
        return last is { IsPvP: true } ? last : NullIfFinished(last);
    }

    private static MapInfo? NullIfFinished(MapInfo? championship) =>
        championship is not null && !QuorPlayerProgressionHelper.IsChampionshipSoloFinished(championship.UniqueID) ? championship : null;

    private static MapInfo? FindNextChampionship(Map map, bool reverse)
    {
        StoredPrefsHelper.TryGetInt(Map.LastChampionshipSoloKey, out int last);
        int next = QuorPlayerProgressionHelper.GetNextUnfinishedChampionshipSoloId(last, zoneDiscovered: true, mustHaveCar: true, reverse);
        if (next < 1)
            next = QuorPlayerProgressionHelper.GetNextUnfinishedChampionshipSoloId(last, zoneDiscovered: true, mustHaveCar: false, reverse);
        return next < 1 ? null : Find(map, next);
    }

    /// <summary>Finds the next race of the championship, if the race that the player comes from had no stars before and has some now.</summary>
    private static (MapInfo? Event, MapInfo? Target) FindNextRace(Map map)
    {
        int championship = MapCamTravelAtInit.EventId;
        int race = MapCamTravelAtInit.TargetID;
        if (MapCamTravelAtInit.IconType != MapInfo.MapInfoType.Race || MapCamTravelAtInit.IsPvP || championship <= 0 || race <= 0)
            return default;
        if (MapCamTravelAtInit.RacePreviousStars != 0 || QuorPlayerProgressionHelper.GetRaceStars(championship, race) <= 0)
            return default;
        if (MenuContext.MenuContextManager.FindContext(typeof(MenuContextChampionship)) is null || Find(map, championship) is not { } place)
            return default;
        return MapUtils.GetNextRaceSolo(place, map, allowRaceWithStars: false, returnFirstRaceIfNotFound: false) is { } next
            ? (place, next)
            : default;
    }
}
