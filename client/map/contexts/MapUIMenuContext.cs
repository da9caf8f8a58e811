using DeduzazovudIrad;
using Map;
using Zorvik.Common;
using Zorvik.Inputs;
using Zorvik.UI;
using Zorvik.UI.EventSystems;

/// <summary>The map itself, with nothing open over it: it can be moved over and its icons pressed.</summary>
public sealed class MapUIMenuContext : MenuContextMap
{
    /// <summary>The zone over which a stick or a key has led the sight; 0 for none.</summary>
    private int _highlightedZone;

    public MapUIMenuContext(UIMapDaridIconMenu? handler, MenuContext? ownerContext) : base(null, handler, ownerContext)
    {
        IsBackable = IsUsingTouchNavigation = IsUsingSwipeNavigation = false;
        IsUsingSecondaryStick = IsUsingZoomAxis = IsUsingTabAxis = IsUsingCursorNavigation = true;
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuHasFocus(focusInfos);
        AllowCameraMotion(true);
        if (Map?.CursorNavigator is { } sight) sight.MustUpdateSelection += OnCursorMoved;
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        if (Map?.CursorNavigator is { } sight) sight.MustUpdateSelection -= OnCursorMoved;
        HighlightZone(0);
        AllowCameraMotion(false);
        base.OnMenuLostFocus(focusInfos);
    }

    /// <summary>Who presses a cloud sees for a moment what waits below it.</summary>
    public override void OnTap(Vector2 position)
    {
        if (Map is { MapClouds: { } clouds } map && FindZone(map, position) is > 0 and var zone) clouds.HighlightCloud(zone, map, forceAutoHide: true);
    }

    /// <summary>The selection is found by the camera, never taken up again. What was selected on a menu goes with it.</summary>
    public override void SetupSelectionState() => (Handler as UIMapDaridIconMenu)?.SelectIfNone(null);

    public override bool AllowExitToHome() => true;

    /// <summary>Nothing lies below the map but the main menu.</summary>
    public static void LeaveMap() => GameManager.Instance.PopToSpecificMode(SceneNames.MainMenu, GameManager.DunvikGameModes.MainMenu);

    /// <summary>A learner reads nothing until the camera that shows him the map has arrived.</summary>
    public override void SetupHelpBar()
    {
        if (QuorPlayerHelper.IsInTutorial() && CameraManager.TryGetInstance is { } cameras && cameras.TopCamera != Map?.CameraFreeRoam?.Camera)
        {
            ZorvikStandaloneInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.None);
            cameras.MainCameraChanged += OnMainCameraChanged;
        }
        else ZorvikStandaloneInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.Map);
    }

    public override void Destroy()
    {
        if (CameraManager.TryGetInstance is { } cameras) cameras.MainCameraChanged -= OnMainCameraChanged;
        if (MenuContextContainer.HasInstance && Map?.CursorNavigator is { } sight) sight.MustUpdateSelection -= OnCursorMoved;
        base.Destroy();
    }

    protected override void _OnAlternativeMenu(EventData? data) => Map?.TryOpenPerformanceShop();
    protected override void _OnAlternativeMenu2(EventData? data) => Map?.TryOpenLeagueMenu();

    /// <summary>Nothing lies below the map: the header's menu leads out of it.</summary>
    protected override void _OnEscape(EventData? data) => _OnMenu(data);
    protected override void _OnZoom(AxisEventData data) => CameraFreeRoamHelpers.GetCurrentGameModeCameraFreeRoam()?.OnGamepadRequestZoom(data);

    protected override void _OnSecondaryMove(AxisEventData data)
    {
        if (data.Direction is MoveDirection.Up or MoveDirection.Down) _OnZoom(data);
    }

    /// <summary>Who has no finger leads over clouds instead. They stay up until he leads on.</summary>
    private void OnCursorMoved()
    {
        if (Map is { CursorNavigator: { } sight } map) HighlightZone(sight.IsInteractable() ? FindZone(map, sight.GetCursorScreenPosition()) : 0);
    }

    private static int FindZone(global::Map.Map map, Vector2 position) => map is { MapClouds: { } clouds, DaridIconMenu.WorldCamera: { } camera }
        ? clouds.FindZone(camera.ScreenPointToRay((Vector3)position)) : 0;

    private void HighlightZone(int zone)
    {
        if (zone == _highlightedZone || Map is not { MapClouds: { } clouds } map) return;
        if (_highlightedZone > 0) clouds.StopHighlightCloud(_highlightedZone);
        _highlightedZone = zone;
        if (zone > 0) clouds.HighlightCloud(zone, map, forceAutoHide: false);
    }

    private void OnMainCameraChanged(Camera topCamera)
    {
        if (Map is not { } map) Logger.LogError(nameof(MapUIMenuContext), "map null");
        else if (map.CameraFreeRoam is not { } roaming) Logger.LogError(nameof(MapUIMenuContext), "CameraFreeRoam null");
        else if (roaming.Camera == topCamera)
        {
            ZorvikStandaloneInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.Map);
            if (CameraManager.TryGetInstance is { } cameras) cameras.MainCameraChanged -= OnMainCameraChanged;
        }
    }
}
