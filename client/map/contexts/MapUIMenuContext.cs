using DeduzazovudIrad;
using Map;
using Zorvik.Common;
using Zorvik.Inputs;
using Zorvik.UI;
using Zorvik.UI.EventSystems;

/// <summary>The map without an open menu: the player can move it and press its icons.</summary>
public sealed class MapUIMenuContext : MenuContextMap
{
    /// <summary>ID of the zone whose cloud the cursor highlights, or 0.</summary>
    private int _highlightedZone;

    public MapUIMenuContext(UIMapDaridIconMenu? handler, MenuContext? ownerContext)
        : base(null, handler, ownerContext)
    {
        IsUsingSwipeNavigation = false;
        IsUsingTouchNavigation = false;
        IsBackable = false;
        IsUsingCursorNavigation = true;
        IsUsingTabAxis = true;
        IsUsingZoomAxis = true;
        IsUsingSecondaryStick = true;
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuHasFocus(focusInfos);
        AllowCameraMotion(true);
        if (Map?.CursorNavigator is { } sight)
            sight.MustUpdateSelection += OnCursorMoved;
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        if (Map?.CursorNavigator is { } sight)
            sight.MustUpdateSelection -= OnCursorMoved;
        HighlightZone(0);
        AllowCameraMotion(false);
        base.OnMenuLostFocus(focusInfos);
    }

    /// <summary>Shows for a moment what lies below a cloud that was pressed.</summary>
    public override void OnTap(Vector2 position)
    {
        if (Map is { MapClouds: { } clouds } map && FindZone(map, position) is > 0 and var zone)
            clouds.HighlightCloud(zone, map, forceAutoHide: true);
    }

    /// <summary>Selects the most central icon if nothing is selected, for example after a menu has closed.</summary>
    public override void SetupSelectionState() => (Handler as UIMapDaridIconMenu)?.SelectIfNone(null);

    public override bool AllowExitToHome() => true;

    /// <summary>Closes the map and returns to the main menu.</summary>
    public static void LeaveMap() => GameManager.Instance.PopToSpecificMode(SceneNames.MainMenu, GameManager.DunvikGameModes.MainMenu);

    /// <summary>Hides the help bar during the tutorial until the map's camera is active.</summary>
    public override void SetupHelpBar()
    {
        if (
            QuorPlayerHelper.IsInTutorial()
            && CameraManager.TryGetInstance is { } cameras
            && cameras.TopCamera != Map?.CameraFreeRoam?.Camera
        )
        {
            GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.None);
            cameras.MainCameraChanged += OnMainCameraChanged;
        }
        else
            GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.Map);
    }

    public override void Destroy()
    {
        if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged -= OnMainCameraChanged;
        if (MenuContextContainer.HasInstance && Map?.CursorNavigator is { } sight)
            sight.MustUpdateSelection -= OnCursorMoved;
        base.Destroy();
    }

    protected override void _OnAlternativeMenu(EventData? data) => Map?.TryOpenPerformanceShop();

    protected override void _OnAlternativeMenu2(EventData? data) => Map?.TryOpenLeagueMenu();

    /// <summary>Acts like the menu button, because there is no open menu to close.</summary>
    protected override void _OnEscape(EventData? data) => _OnMenu(data);

    protected override void _OnZoom(AxisEventData data) =>
        CameraFreeRoamHelpers.GetCurrentGameModeCameraFreeRoam()?.OnGamepadRequestZoom(data);

    protected override void _OnSecondaryMove(AxisEventData data)
    {
        if (data.Direction is MoveDirection.Up or MoveDirection.Down)
            _OnZoom(data);
    }

    /// <summary>Highlights the cloud under the cursor until the cursor moves on.</summary>
    private void OnCursorMoved()
    {
        if (Map is { CursorNavigator: { } sight } map)
            HighlightZone(sight.IsInteractable() ? FindZone(map, sight.GetCursorScreenPosition()) : 0);
    }

    private static int FindZone(global::Map.Map map, Vector2 position) =>
        map is { MapClouds: { } clouds, DaridIconMenu.WorldCamera: { } camera }
            ? clouds.FindZone(camera.ScreenPointToRay((Vector3)position))
            : 0;

    private void HighlightZone(int zone)
    {
        if (zone == _highlightedZone || Map is not { MapClouds: { } clouds } map)
            return;
        if (_highlightedZone > 0)
            clouds.StopHighlightCloud(_highlightedZone);
        _highlightedZone = zone;
        if (zone > 0)
            clouds.HighlightCloud(zone, map, forceAutoHide: false);
    }

    private void OnMainCameraChanged(Camera topCamera)
    {
        if (Map is not { } map)
            Logger.LogError(nameof(MapUIMenuContext), "map null");
        else if (map.CameraFreeRoam is not { } roaming)
            Logger.LogError(nameof(MapUIMenuContext), "CameraFreeRoam null");
        else if (roaming.Camera == topCamera)
        {
            GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.Map);
            if (CameraManager.TryGetInstance is { } cameras)
                cameras.MainCameraChanged -= OnMainCameraChanged;
        }
    }
}
