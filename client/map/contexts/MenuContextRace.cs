using DeduzazovudIrad;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Inputs;
using Zorvik.UI;
using MapEvent = Zorvik.Brenik.Catalogs.MapElement.Event;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Map;

/// <summary>The context of a race's menu. The camera can first move to the race's icon. Then the menu replaces the icon.</summary>
public class MenuContextRace : MenuContextMap, IVehicleSelectorContext
{
    private readonly bool _travelCam = true;
    private MenuContext? _previousDaridIconMenuContext;
    private bool _iconCouldBeVisible = true;
    private bool _isMenuShown;

    public MenuContextRace(MapInfo mapInfo, BaseUIHandler? handler, bool travelCam, bool openLeagueAtRemove, MenuContext? ownerContext)
        : this(mapInfo, mapInfo.UsedEvent, mapInfo.UsedRace, handler, travelCam, openLeagueAtRemove, ownerContext) { }

    /// <summary>Creates a context for a race that may not be on the map.</summary>
    public MenuContextRace(
        MapEvent currentEvent,
        MapRace currentRace,
        BaseUIHandler? handler,
        bool travelCam,
        bool openLeagueAtRemove,
        MenuContext? ownerContext
    )
        : this(
            global::Map.Map.Current is { } map ? MapUtils.GetMapInfoRaceById(map, currentRace.UniqueID) : null,
            currentEvent,
            currentRace,
            handler,
            travelCam,
            openLeagueAtRemove,
            ownerContext
        ) { }

    private MenuContextRace(
        MapInfo? mapInfo,
        MapEvent? currentEvent,
        MapRace? currentRace,
        BaseUIHandler? handler,
        bool travelCam,
        bool openLeagueAtRemove,
        MenuContext? ownerContext
    )
        : base(mapInfo, handler, ownerContext)
    {
        CurrentEvent = currentEvent;
        CurrentRace = currentRace;
        OpenLeagueAtRemove = openLeagueAtRemove;
        _travelCam = travelCam;
        if (Icons is { } icons)
        {
            _previousDaridIconMenuContext = icons.MenuContext;
            icons.MenuContext = this;
        }
        if (mapInfo is not null)
            Map?.SetLastSelectedMapInfo(mapInfo);
        IsUsingPrimaryStick = true;
    }

    public MapEvent? CurrentEvent { get; private set; }
    public MapRace? CurrentRace { get; private set; }
    public bool OpenLeagueAtRemove { get; }

    private UIMapDaridIconMenu? Icons => Map?.DaridIconMenu is { } icons && icons != null ? icons : null;
    private UIChooseRaceMenu? Menu => Handler as UIChooseRaceMenu;

    public override void OnContextPushed()
    {
        if (MapInfo is { } place)
        {
            _iconCouldBeVisible = place.CanBeVisible;
            place.CanBeVisible = true;
        }
        LockInteractions();
        bool hasRightVehicles = CurrentEvent is EventPvP && QuorPlayerHelper.HaveRightVehiclesForEvent(CurrentEvent);
        if (MapInfo is not null)
            Menu?.Init(MapInfo, hasRightVehicles);
        else if (CurrentEvent is { } contest && CurrentRace is { } race)
            Menu?.Init(contest, race, hasRightVehicles);

        if (MapInfo is not null && Map?.IconVisibility is { } icons)
        {
            icons.ShowOnlyIcon(MapInfo);
            icons.ApplyVisibility(force: false);
        }
        Map?.EnableChampionshipPaths(false);
        Map?.PlaySound(Menu?.SoundZoom);
        ShowInfos(false);
        base.OnContextPushed();
        TakeInputs();
        // Must be last, because the camera may arrive immediately.
        if (!_travelCam || MapInfo is null || !MoveCameraToIcon(null))
            ShowMenu();
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuHasFocus(focusInfos);
        TakeInputs();
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        AllowIcons(false);
        UINavigationUtils.UnregisterGameContextFailedMoveCallback();
        EndFreeRoam();
        base.OnMenuLostFocus(focusInfos);
    }

    public override void OnRemove()
    {
        Map?.IconVisibility?.ShowFirstIcons(true);
        Map?.IconVisibility?.ApplyVisibility(force: false);
        Menu?.FadeOut(destroyAfterFade: false);
        UnlockInteractions();
        ShowInfos(true);
        if (MapInfo?.DaridIcon is { } icon && icon != null)
            icon.ExpandAnimator?.ForceAnimExpandIfPossible();
        AllowIcons(false);
        UINavigationUtils.UnregisterGameContextFailedMoveCallback();
        RestoreIconContext();
        EndFreeRoam();
        if (!_iconCouldBeVisible && MapInfo is { } place)
        {
            place.VisibilityMarker = false;
            place.CanBeVisible = false;
        }
        if (MenuContextManager.FindContext(typeof(MenuContextChampionship)) is null && Map is { } map)
        {
            map.IconVisibility?.ShowOnlyFirstIconsAndTrack();
            map.IconVisibility?.ApplyVisibility(force: false);
            map.EnableChampionshipPaths(true);
        }
        base.OnRemove();
        if (OpenLeagueAtRemove)
            LeagueManager.TryGetInstance?.DisplayLeagueMenu();
    }

    public override void OnClear() => OnRemove();

    public override void Destroy()
    {
        UINavigationUtils.UnregisterGameContextFailedMoveCallback();
        RestoreIconContext();
        CurrentEvent = null;
        CurrentRace = null;
        base.Destroy();
    }

    public override void OnTravelEnded()
    {
        if (!_isMenuShown && !IsRemoved)
            ShowMenu();
    }

    public override void LateUpdate() => Menu?.UpdateAll();

    public override void OnSlide() => CheckAndPop();

    public override void OnTap(Vector2 position) => CheckAndPop();

    public override void OnPinchOut() => CheckAndPop();

    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    /// <summary>Replaces the icon with the menu.</summary>
    public virtual void ShowMenu()
    {
        _isMenuShown = true;
        if (Menu is { } menu)
        {
            menu.FadeIn();
            menu.AllowFillLeaderboard = true;
            UnlockInteractions();
            menu.InitAtMenuShow();
        }
        else
            UnlockInteractions();
        if (MapInfo is { } place)
        {
            place.Visible = false;
            place.VisibilityMarker = false;
        }
    }

    /// <summary>Allows moving the map with the mouse or a finger, which closes the menu.</summary>
    public virtual void SetupFreeRoam()
    {
        if (!InputManager.UsesSelection)
            AllowCameraMotion(true);
    }

    public virtual void EndFreeRoam()
    {
        if (Map?.CameraFreeRoam is { CanMove: true })
            AllowCameraMotion(false);
    }

    /// <summary>Presses the first button that is available for the selected car.</summary>
    public virtual void OnSubmitFromSelector(EventData data)
    {
        if (Menu is not { } menu)
            return;
        Button? fastTrackButton = menu.VehicleSelectorMenu?.WearBar?.FastTrackButton;
        ReadOnlySpan<Button?> buttons = [fastTrackButton, menu.ButtonGo, menu.ButtonCompete, menu.ButtonInscription];
        foreach (Button? button in buttons)
        {
            if (button == null || !button.IsInteractable() || !button.SceneObject.ActiveInHierarchy)
                continue;
            button.OnSubmit(data);
            return;
        }
    }

    protected override void _OnCancel(EventData? data)
    {
        if (Menu is { } menu && menu.IsPanelRewardVisible())
            menu.HideRewardList();
        else if (!PlayerInfoManager.TryHideWithin(Menu))
            base._OnCancel(data);
    }

    protected override void _OnAlternativeAxisRight(EventData? data)
    {
        if (Menu?.VehicleSelectorMenu?.ScrollRectCar is { } cars && !cars.IsOnLastItem())
            cars.ScrollToNext();
    }

    protected override void _OnAlternativeAxisLeft(EventData? data)
    {
        if (Menu?.VehicleSelectorMenu?.ScrollRectCar is { } cars && !cars.IsOnFirstItem())
            cars.ScrollToPrevious();
    }

    /// <summary>Scrolls a long leaderboard.</summary>
    protected override void _OnPrimaryMove(AxisEventData data)
    {
        if (
            DeviceHelper.IsCyclicMenuNavigation()
            || Menu is not { PanelLeaderBoard: { IsActiveAndEnabled: true, Content.ScrollRect: { } rows } } menu
        )
            return;
        if (rows.GetPrincipalScrollAxis() == UiAxis.Horizontal)
        {
            rows.HorizontalNormalizedPosition = Maths.Clamp01(
                rows.HorizontalNormalizedPosition + data.Vector.X * menu.ScrollGamePadSensitivity
            );
        }
        else
        {
            rows.VerticalNormalizedPosition = Maths.Clamp01(
                rows.VerticalNormalizedPosition + data.Vector.Y * menu.ScrollGamePadSensitivity
            );
        }
    }

    private void TakeInputs()
    {
        AllowIcons(false);
        UINavigationUtils.RegisterGameContextFailedMoveCallback();
        SetupFreeRoam();
    }

    private void CheckAndPop()
    {
        if (Map?.CameraFreeRoam is { CanMove: true } && IsLastContext())
            MenuContextManager.Back();
    }

    private void RestoreIconContext()
    {
        if (_previousDaridIconMenuContext is { } previous && Icons is { } icons && ReferenceEquals(icons.MenuContext, this))
            icons.MenuContext = previous;
        _previousDaridIconMenuContext = null;
    }

    private void ShowInfos(bool isShown)
    {
        if (MapInfo?.DaridIcon is UIMapDaridIconRace icon && icon != null)
            icon.PanelInfos?.SetActive(isShown);
    }
}

/// <summary>The context of a daily event's menu.</summary>
public sealed class MenuContextDailyEvent(MapInfo mapInfo, BaseUIHandler? handler, MenuContext? ownerContext)
    : MenuContextRace(mapInfo, handler, travelCam: true, openLeagueAtRemove: false, ownerContext)
{
    public bool IsReavealedAndUnlocked() => true;
}
