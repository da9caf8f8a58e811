using Zorvik.UI;
using MapEvent = Zorvik.Brenik.Catalogs.MapElement.Event;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Map;

/// <summary>A race of the map is open.</summary>
public class MenuContextRace : MenuContextMap
{
    public MenuContextRace(MapInfo mapInfo, BaseUIHandler? handler, bool travelCam, bool openLeagueAtRemove, MenuContext? ownerContext)
        : base(mapInfo, handler, ownerContext) =>
        (CurrentEvent, CurrentRace, OpenLeagueAtRemove) = (mapInfo.UsedEvent, mapInfo.UsedRace, openLeagueAtRemove);

    public MapEvent? CurrentEvent { get; private set; }
    public MapRace? CurrentRace { get; private set; }
    public bool OpenLeagueAtRemove { get; }
}

/// <summary>An event of the day is open.</summary>
public sealed class MenuContextDailyEvent(MapInfo mapInfo, BaseUIHandler? handler, MenuContext? ownerContext)
    : MenuContextRace(mapInfo, handler, travelCam: true, openLeagueAtRemove: false, ownerContext);
