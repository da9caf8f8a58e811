using DeduzazovudIrad;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Map;

/// <summary>An open championship: its menu is shown beside the map, and other championships are hidden.</summary>
public sealed partial class MenuContextChampionship : MenuContextMap
{
    /// <summary>Frames until the icons are in position.</summary>
    private const int FramesUntilIconsPlaced = 2;

    private readonly bool _moveCamera;
    private int _noHideFrameCounter;
    private bool _travelEnded;
    private bool _iconCouldBeVisible = true;

    /// <summary>The icons' former context, restored when the championship closes.</summary>
    private MenuContext? _previousDaridIconMenuContext;
    private MapInfo? _selectedInfo;
    private MapInfo? _nextRace;
    private UIDaridIconOrderer? _daridIconOrderer;

    /// <param name="moveCamera">Whether to move the camera to the championship. Pass false if the caller moves the camera.</param>
    public MenuContextChampionship(MapInfo mapInfo, bool moveCamera, UIChampionshipMenu? handler, MenuContext? ownerContext)
        : base(mapInfo, handler, ownerContext)
    {
        _moveCamera = moveCamera;
        if (Icons is { } icons)
        {
            _previousDaridIconMenuContext = icons.MenuContext;
            icons.MenuContext = this;
        }
        IsUsingSwipeNavigation = false;
        IsUsingTouchNavigation = false;
        IsUsingCursorNavigation = true;
        IsUsingTabAxis = true;
        IsUsingZoomAxis = true;
        IsUsingMenu = true;
        IsBackable = true;
    }

    private UIMapDaridIconMenu? Icons => Map?.DaridIconMenu is { } icons && icons != null ? icons : null;
    private UIChampionshipMenu? Menu => Handler as UIChampionshipMenu;
    private bool IsRegistrationPanelOpen =>
        Menu?.BottomPanelCurrentMode is UIChampionshipMenu.BottomPanelMode.Inscription or UIChampionshipMenu.BottomPanelMode.CantRegister;
    private UIMapDaridIcon? Icon => MapInfo?.DaridIcon is { } icon && icon != null ? icon : null;

    public static bool IsAllChampionshipRaceNotOnScreen(MapInfo info) =>
        (info.Childrens ?? []).TrueForAll(static race => race.DaridIcon is { } icon && icon != null && !icon.IsOnScreen());

    public override void OnContextPushed()
    {
        FollowTexts(true);
        OnInitContext(other: false);
        base.OnContextPushed();
        SetupNavigation();
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        FollowTexts(true);
        if (focusInfos.FocusType != MenuContextFocusType.PopModal)
            OnInitContext(other: true);
        base.OnMenuHasFocus(focusInfos);
        SetupNavigation();
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        FollowTexts(false);
        if (focusInfos.FocusType != MenuContextFocusType.ModalSet)
            OnUninitContext(other: true);
        HideRewards();
        AllowCameraMotion(false);
        AllowIcons(false);
        base.OnMenuLostFocus(focusInfos);
    }

    public override void OnRemove()
    {
        FollowTexts(false);
        _daridIconOrderer = null;
        OnUninitContext(other: false);
        UnlockInteractions();
        HideRewards();
        AllowCameraMotion(false);
        if (_previousDaridIconMenuContext is { } previous)
        {
            previous.LastSelectable =
                _selectedInfo is { } selected && MapInfo?.Childrens?.Contains(selected) != true && selected.DaridIcon is { } chosen
                    ? chosen.SceneObject
                    : Icon?.SceneObject;
        }
        AllowIcons(false);
        RestoreIconContext();
        EventHelpers.EventRegisteredSuccess -= OnEventRegistered;
        base.OnRemove();
    }

    public override void OnClear()
    {
        FollowTexts(false);
        _daridIconOrderer = null;
        EventHelpers.EventRegisteredSuccess -= OnEventRegistered;
    }

    public override void Destroy()
    {
        OnClear();
        RestoreIconContext();
        base.Destroy();
    }

    public override void OnTravelEnded()
    {
        if (_travelEnded)
            return;
        _travelEnded = true;
        UnlockInteractions();
        if (Menu is { } menu && menu.IsEnabled())
            menu.AllowFillLeaderboard = true;
        // The next race may have been off the screen until now.
        if (_nextRace is { } race && InputManager.UsesSelection && IsLastContext())
            Icons?.ForceSelection(race);
    }

    /// <summary>Allows the player to move the camera and press icons, unless the registration is open.</summary>
    public void SetupGamepadNavigation()
    {
        if (!IsRegistrationPanelOpen)
        {
            AllowCameraMotion(true);
            AllowIcons(true);
            if (_travelEnded)
                Icons?.SelectIfNone(FindLastOnMenu() ?? Menu?.GetFirstSelectable());
            return;
        }
        EventHelpers.EventRegisteredSuccess += OnEventRegistered;
        AllowCameraMotion(false);
        AllowIcons(false);
        Menu!.RefreshSelection();
    }

    public void SetupTouchNavigation()
    {
        AllowCameraMotion(true);
        AllowIcons(true);
        if (Menu is { } menu)
            menu.IsInteractable = true;
    }

    public void OnEventRegistered(EventPvP eventPvP)
    {
        AllowCameraMotion(true);
        AllowIcons(true);
    }

    public bool MoveCameraToChampionship(CameraFreeRoam cam, MapInfo mapInfo) =>
        Map is { } map && map.MoveCameraToMapInfoAutoOffset(null, MapInfo, map.MapParameters.TravelCamRaceEndDistance);

    /// <summary>
    /// Moves the camera to the first unlocked race that still lacks stars, or else to the first race. Returns false if there are no races.
    /// </summary>
    public bool MoveCameraToNextRace()
    {
        if (Map is not { } map || MapInfo is not { } place)
            return false;
        _nextRace = MapUtils.GetNextRaceSolo(place, map, allowRaceWithStars: true, returnFirstRaceIfNotFound: true);
        return _nextRace is not null
            && map.MoveCameraToMapInfoAutoOffset(place, _nextRace, map.MapParameters.TravelCamChampionshipEndDistance);
    }

    /// <summary>
    /// Moves the camera to the first unlocked race if the player uses keys or a gamepad. Otherwise returns false, and the caller closes the
    /// championship.
    /// </summary>
    public bool TryContinue() =>
        InputManager.UsesSelection
        && !IsRegistrationPanelOpen
        && Map is { } map
        && MapInfo is { } place
        && place.Childrens?.Find(static race => !race.IsLocked) is { } race
        && map.MoveCameraToMapInfoAutoOffset(place, race, map.MapParameters.TravelCamChampionshipEndDistance);

    /// <summary>
    /// Shows the championship's races and menu, then moves the camera. The races must be visible first, because one of them is selected when the
    /// camera arrives.
    /// </summary>
    /// <param name="other">Whether the championship was already open below another context.</param>
    private void OnInitContext(bool other)
    {
        if (Map is not { IconVisibility: { } icons } map || MapInfo is not { } place)
            return;
        map.CurrentEventBoard = null;
        if (other)
            _noHideFrameCounter = 0;
        else
        {
            _iconCouldBeVisible = place.CanBeVisible;
            _travelEnded = !_moveCamera;
            _noHideFrameCounter = FramesUntilIconsPlaced;
            place.CanBeVisible = true;
            if (_moveCamera)
                LockInteractions();
            else
                UnlockInteractions();
        }
        if (!place.IsDiscovered || place.IsZoneDiscovered)
            place.SetLinesVisible(true);
        icons.HideAllIcons();
        if (!place.IsDiscovered || place.IsZoneDiscovered)
            icons.ShowChampRaces(place, enable: true);
        icons.ShowShop();
        if (place.IsPvP)
            icons.ShowIcon(place, enable: true);
        icons.ApplyVisibility(force: false);
        map.EnableChampionshipPaths(false);

        Menu?.Init(place, place.UsedEvent?.AsEventPvP() is { } pvp && QuorPlayerHelper.HaveRightVehiclesForEvent(pvp));
        if (!other && _moveCamera)
        {
            AllowIcons(true);
            map.PlaySound(Menu?.SoundZoom);
            bool isTravelling = place.IsPvP ? MoveCameraToChampionship(map.CameraFreeRoam!, place) : MoveCameraToNextRace();
            if (!isTravelling)
                OnTravelEnded();
        }
        if (Menu is not { } menu)
            return;
        bool isMenuHidden = !menu.IsEnabled() || menu.IsFading();
        if (!other || (isMenuHidden && IsAnythingOnScreen(place)))
            menu.FadeIn();
        if (place.UsedEvent?.AsTimeEvent() is not { } timed)
            return;
        MapUtils.GetTimeEventAvailableInfos(ZorvikTime.UtcNow, place, timed, out string text, out _, out _, out _);
        menu.UpdateComment(text);
    }

    /// <param name="other">Whether the championship stays open below another context. Otherwise all places are shown again.</param>
    private void OnUninitContext(bool other)
    {
        if (!other && Map is { } map && MapInfo is { } place)
        {
            if (!_iconCouldBeVisible)
            {
                place.VisibilityMarker = false;
                place.CanBeVisible = false;
            }
            if (Icon?.IconOrderer is { } orderer && orderer.IsFadeOut())
                map.HideAllTextFadeGroups();
            map.IconVisibility?.ShowOnlyFirstIconsAndTrack();
            map.IconVisibility?.ApplyVisibility(force: false);
            map.EnableChampionshipPaths(true);
            map.CurrentEventBoard = null;
            map.SelectedMapInfo = null;
            if (Icon is UIMapDaridIconChampionship icon)
            {
                icon.SetOpenMenuMode(false);
                icon.ExpandAnimator?.ForceAnimExpandIfPossible();
                icon.ShowCloseFadeGroupIfCollapsedOrCollapsing();
            }
        }
        MapInfo?.SetLinesVisible(false);
        Menu?.FadeOut(destroyAfterFade: false);
    }

    private void RestoreIconContext()
    {
        if (_previousDaridIconMenuContext is { } previous && Icons is { } icons && ReferenceEquals(icons.MenuContext, this))
            icons.MenuContext = previous;
        _previousDaridIconMenuContext = null;
    }

    /// <summary>Returns the last selected control, or null if it isn't on the championship's menu.</summary>
    private SceneObject? FindLastOnMenu()
    {
        if (LastSelectable is not { } last || last == null)
            return null;
        if (Menu is not { } menu || !last.Transform.IsChildOf(menu.Transform))
            return null;
        return UINavigationUtils.CanBeSelected(last.GetComponent<Selectable>()) ? last : null;
    }

    private void SetupNavigation()
    {
        if (InputManager.UsesSelection)
            SetupGamepadNavigation();
        else
            SetupTouchNavigation();
    }

    private void HideRewards()
    {
        if (Menu is { IsRewardListShown: true } menu)
            menu.HideRewardList();
    }

    private void FollowTexts(bool follows)
    {
        if (follows && Icon?.IconOrderer is { } orderer)
            _daridIconOrderer = orderer;
        if (_daridIconOrderer is not { } followed || followed == null)
            return;
        followed.TextFadeChange -= OnTextFadeChange;
        if (follows)
            followed.TextFadeChange += OnTextFadeChange;
    }

    private static bool IsAnythingOnScreen(MapInfo place)
    {
        if (place.UsedEvent is ChampionshipSolo)
            return !IsAllChampionshipRaceNotOnScreen(place);
        if (place.DaridIcon is not { } icon || icon == null)
            return false;
        return icon.IsOnScreen() || !IsAllChampionshipRaceNotOnScreen(place);
    }
}
