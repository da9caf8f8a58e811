/*
 * Sets up the map's menus once the map mode is running and takes them down when the component is
 * destroyed. OnFirstFrame subscribes to the game's loop state, and OnMapModeChanged waits there
 * until state and mode fit. It then calls PushFirstLevelContexts, which builds the context manager
 * and hands it to the shared container, and LoadAdditionalMenus, which may open the league menu.
 * PushFirstLevelContexts also ends the subscription, so later state changes don't repeat the
 * setup.
 */
using Map;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>Opens the map's screens when the map starts. Restores the default context manager when the map closes.</summary>
public sealed class MapUIFlowManager : BaseUIFlowManager<MenuContextManagerMap>
{
    [Authored]
    internal UIHeaderMenu _headerHandler = null!;

    [Authored]
    internal MapUIHandler? _mapHandler; // Stored; nothing reads it.

    [Authored]
    internal UIMapDaridIconMenu _mapMenuHandler = null!;

    public UIHeaderMenu HeaderHandler
    {
        get => _headerHandler;
        set => _headerHandler = value;
    }

    public MapUIHandler? MapHandler
    {
        get => _mapHandler;
        set => _mapHandler = value;
    }

    public UIMapDaridIconMenu MapMenuHandler
    {
        get => _mapMenuHandler;
        set => _mapMenuHandler = value;
    }

    /// <summary>
    /// oldState isn't read, which is why OnFirstFrame can pass the current state twice.
    /// </summary>
    public void OnMapModeChanged(GameManager.GameLoopState oldState, GameManager.GameLoopState currentState)
    {
        if (GameManager.Instance.CurrentGameMode is not { } mode)
        {
            Logger.LogError(nameof(MapUIFlowManager), "Cannot find current game mode.");
            return;
        }
        // A call that stops here leaves the subscription in place, so a later change to Running
        // tries again.
        if (currentState != GameManager.GameLoopState.Running || EventSystem.Current is null || mode is not global::Map.Map)
            return;
        PushFirstLevelContexts();
        LoadAdditionalMenus();
    }

    public override void PushFirstLevelContexts()
    {
        GameManager.Instance.LoopStateChangedEvent -= OnMapModeChanged;
        var map = GameManager.Instance.CurrentGameMode as global::Map.Map;
        // The field keeps this manager so that OnDestroy can tell whether the container still
        // holds it.
        _menuContextManager = new MenuContextManagerMap(map);
        MenuContextContainer.Instance.SetNewManager(_menuContextManager);
        _menuContextManager.PushFirstLevelContext(new HeaderUIMenuContext(_headerHandler, null), null);
        // The cast above yields null instead of throwing if another mode is current; the shortcuts
        // are then left out.
        if (DeviceHelper.IsTouchMainController() && map?.ShortcutsMenu is { } shortcuts)
            _menuContextManager.PushFirstLevelContext(new MenuContextShortcuts(shortcuts, null), null);
        _menuContextManager.PushFirstLevelContext(new MapUIMenuContext(_mapMenuHandler, null), null);
        base.PushFirstLevelContexts();
    }

    /// <summary>Reopens the league's menu if the player left the map from there.</summary>
    public void LoadAdditionalMenus()
    {
        bool canComeFromLeague =
            GameManager.Instance.OldGameModeType
            is GameManager.DunvikGameModes.DeduzazovudIrad
                or GameManager.DunvikGameModes.TimeAttack
                or GameManager.DunvikGameModes.RaceDebug
                or GameManager.DunvikGameModes.Checkpoint
                or GameManager.DunvikGameModes.Derby;
        if (!canComeFromLeague)
            return;
        // An id above 0 asks for that event's league menu. If the id is set but there is no
        // catalog, the MenuLeague branch still gets its turn.
        if (MapCamTravelAtInit.EventId > 0 && MapElementCatalog.Current is { } catalog)
        {
            if (
                !catalog.ContainsEvent(MapCamTravelAtInit.EventId)
                || catalog.FindEvent(MapCamTravelAtInit.EventId) is not EventRanked
                || LeagueManager.TryGetInstance is not { } league
            )
                return;
            // The request lives in static fields, so it is cleared once used. Otherwise the next
            // map start could open the menu again.
            league.DisplayLeagueMenuAtStart(MapCamTravelAtInit.EventId);
            MapCamTravelAtInit.MenuLeague = false;
            MapCamTravelAtInit.EventId = 0;
        }
        else if (MapCamTravelAtInit.MenuLeague)
        {
            LeagueManager.TryGetInstance?.DisplayLeagueMenuAtStart(-1);
            // Cleared even if there was no LeagueManager, so the request is dropped, not kept.
            MapCamTravelAtInit.MenuLeague = false;
        }
    }

    protected override void OnFirstFrame()
    {
        if (Initialized || GameManager.TryGetInstance is not { } game)
            return;
        // Subscribe before the direct call below: that call can remove the handler, and
        // subscribing afterwards would leave it attached.
        game.LoopStateChangedEvent += OnMapModeChanged;
        // The scene may have loaded after the mode started.
        if (game.CurrentGameLoopState == GameManager.GameLoopState.Running)
            OnMapModeChanged(game.CurrentGameLoopState, game.CurrentGameLoopState);
    }

    protected override void OnDestroy()
    {
        // Removing a handler that is already gone does nothing, so this also works after the setup
        // has run.
        if (GameManager.TryGetInstance is { } game)
            game.LoopStateChangedEvent -= OnMapModeChanged;
        // If another manager has been installed since, it stays in place.
        if (
            _menuContextManager is { } own
            && MenuContextContainer.HasInstance
            && ReferenceEquals(MenuContextContainer.Instance.MenuContextManager, own)
        )
            MenuContextContainer.Instance.SetNewManager(new MenuContextManager());
        _menuContextManager = null;
        base.OnDestroy();
    }
}

/// <summary>Stands for the map where a <see cref="BaseUIHandler"/> is required.</summary>
public sealed class MapUIHandler : BaseUIHandler;
