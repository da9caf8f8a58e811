using Map;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>Provides the images of the world map's icons while the map is open.</summary>
public sealed class UIMapHelper : Singleton<UIMapHelper>
{
    [Authored]
    internal DaridIconParameters.MapDaridIconParameters _daridIconParameters = null!;

    public DaridIconParameters.MapDaridIconParameters DaridIconParameters => _daridIconParameters;

    /// <summary>Opens the menu of a race without moving the map's camera. Does nothing if a race's menu is already open.</summary>
    public static UIChooseRaceMenu? ShowChooseRaceMenu(int eventId, int raceId, MenuContext? ownerContext)
    {
        if (GameManager.TryGetInstance is not { } game)
        {
            Logger.LogError(nameof(UIMapHelper), "No Game Manager found");
            return null;
        }
        if (game.CurrentGameMode is not global::Map.Map map)
        {
            Logger.LogError(nameof(UIMapHelper), "Can't show choose race menu when not in Map");
            return null;
        }
        if (map.ChooseRaceMenu is not { MenuContext: null } menu)
            return map.ChooseRaceMenu;
        if (MapUtils.GetMapInfoRaceById(map, raceId) is { } place)
            Open(new MenuContextRace(place, menu, travelCam: false, openLeagueAtRemove: false, ownerContext));
        else if (
            MapElementCatalog.Current is { } catalog
            && catalog.FindMapElementEvent(eventId) is { } contest
            && catalog.FindMapElementRace(raceId) is { } race
        )
            Open(new MenuContextRace(contest, race, menu, travelCam: false, openLeagueAtRemove: false, ownerContext));
        return menu;

        static void Open(MenuContextRace context) => MenuContext.MenuContextManager.PushContext(context);
    }
}
