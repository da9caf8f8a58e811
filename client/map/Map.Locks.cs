using DeduzazovudIrad;
using Zorvik.Common;
using Zorvik.Inputs;
using Zorvik.UI;
using Zorvik.UI.EventSystems;

namespace Map;

// Locks by which menus, camera travels and tutorials restrict input on the map.
public sealed partial class Map
{
    private readonly Preventer<object> _lockTouchPreventer = new();
    private readonly Preventer<object> _lockPinchPreventer = new();
    private readonly Preventer<object> _lockClickMapInfoPreventer = new();
    private readonly Preventer<MapInfo> _onlyAllowedMapInfo = new();
    private readonly List<Func<MapInfo, bool>> _customBehaviorClickIconFunctions = [];
    private bool _tmpPaused;

    /// <summary>The icon whose label was touched, and the touch position.</summary>
    private UIMapDaridIcon? _touchedIcon;
    private Vector2 _touchPosition;
    private Listeners<Action> _preventerChanged;

    /// <summary>Raised when a lock is added or removed.</summary>
    public event Action PreventerChanged
    {
        add => _preventerChanged.Add(value);
        remove => _preventerChanged.Remove(value);
    }

    /// <summary>Blocks taps and clicks on the map.</summary>
    public Preventer<object> LockTouchPreventer => _lockTouchPreventer;
    public Preventer<object> LockPinchPreventer => _lockPinchPreventer;

    /// <summary>Blocks clicks on places.</summary>
    public Preventer<object> LockClickMapInfoPreventer => _lockClickMapInfoPreventer;

    public void AddAllInteractionPreventers(object preventer)
    {
        _lockTouchPreventer.Add(preventer);
        _lockClickMapInfoPreventer.Add(preventer);
        _lockPinchPreventer.Add(preventer);
        HeaderMenu?.AddButtonPreventer(preventer);
        CameraFreeRoam?.AddMotionPreventer(preventer, CameraFreeRoam.PreventedMotion.Any);
    }

    public void RemoveAllInteractionPreventers(object preventer)
    {
        _lockTouchPreventer.Remove(preventer);
        _lockClickMapInfoPreventer.Remove(preventer);
        _lockPinchPreventer.Remove(preventer);
        HeaderMenu?.RemoveButtonPreventer(preventer);
        CameraFreeRoam?.RemoveMotionPreventer(preventer, CameraFreeRoam.PreventedMotion.Any);
    }

    /// <summary>Adds a place to the allowed places. Clicks on all other places are blocked.</summary>
    public void AddOnlyAllowedMapInfo(MapInfo mapInfo) => _onlyAllowedMapInfo.Add(mapInfo);

    public void RemoveOnlyAllowedMapInfo(MapInfo mapInfo) => _onlyAllowedMapInfo.Remove(mapInfo);

    public bool IsMapInfoAllowed(MapInfo mapInfo) => _onlyAllowedMapInfo.IsEmpty() || _onlyAllowedMapInfo.Contains(mapInfo);

    public bool CanClickOnMapInfo() => _lockTouchPreventer.IsEmpty() && _lockClickMapInfoPreventer.IsEmpty();

    public bool CanClickOnMapInfo(MapInfo mapInfo) => CanClickOnMapInfo() && IsMapInfoAllowed(mapInfo);

    public void AddCustomBehaviorClickIconFunctions(Func<MapInfo, bool> function)
    {
        if (!_customBehaviorClickIconFunctions.Contains(function))
            _customBehaviorClickIconFunctions.Add(function);
    }

    public void RemoveCustomBehaviorClickIconFunctions(Func<MapInfo, bool> function) => _customBehaviorClickIconFunctions.Remove(function);

    /// <summary>Passes a click to all custom functions. Returns whether any function has handled the click.</summary>
    public bool _CallCustomBehaviorClickIconFunctions(MapInfo mapInfo)
    {
        bool isTaken = false;
        foreach (Func<MapInfo, bool> function in _customBehaviorClickIconFunctions.ToArray())
            isTaken |= function(mapInfo);
        return isTaken;
    }

    public void OnTouch(Vector2 position, Vector2 motion, TouchPhase phase)
    {
        if (phase == TouchPhase.Moved && _lockTouchPreventer.IsEmpty())
            MenuContext.MenuContextManager.OnSlide();
        if (phase == TouchPhase.Began)
        {
            _touchedIcon = DaridIconMenu?.FindNameUnder(position);
            _touchPosition = position;
        }
        // Dragging a label moves the map and doesn't press the label.
        else if (
            phase == TouchPhase.Ended
            && EventSystem.Current is { } events
            && Vector2.Distance(position, _touchPosition) <= events.DragThreshold
            && _touchedIcon is { ButtonNormal: { } button }
            && _touchedIcon != null
        )
            button.OnSubmit(new EventData(events));
    }

    public void OnPinch(TouchDeviceInput.Pinch pinch)
    {
        if (_lockPinchPreventer.IsEmpty())
            MenuContext.MenuContextManager.OnPinchOut();
    }

    public void OnTap(Vector2 position)
    {
        if (_lockTouchPreventer.IsEmpty() && _touchedIcon is null)
            MenuContext.MenuContextManager.OnTap(position);
    }

    public override void OnGamePaused()
    {
        if (!_tmpPaused)
        {
            _tmpPaused = true;
            SetTouchInput(false);
        }
        base.OnGamePaused();
    }

    public override void OnGameResumed()
    {
        base.OnGameResumed();
        if (!_tmpPaused)
            return;
        _tmpPaused = false;
        SetTouchInput(true);
    }

    private void StartInputs()
    {
        _lockTouchPreventer.Changed += OnPreventerChanged;
        _lockPinchPreventer.Changed += OnPreventerChanged;
        _lockClickMapInfoPreventer.Changed += OnPreventerChanged;
        _onlyAllowedMapInfo.Changed += OnPreventerChanged;
        SetTouchInput(true);
        _tmpPaused = false;
        if (DeviceHelper.IsTouchMainController())
            InitShortcutMenuEvents();
    }

    private void StopInputs()
    {
        SetTouchInput(false);
        StopHoldRoutine();
        if (ShortcutsMenu is not { } shortcuts)
            return;
        shortcuts.ButtonShopPressed -= OnButtonShopShortcutPressed;
        shortcuts.ButtonLeaguePressed -= OnButtonLeagueShortcutPressed;
        shortcuts.ButtonDailyEventPressed -= OnButtonDailyEventShortcutPressed;
    }

    private void DeletePreventers()
    {
        _lockTouchPreventer.Delete();
        _lockPinchPreventer.Delete();
        _lockClickMapInfoPreventer.Delete();
        _onlyAllowedMapInfo.Delete();
    }

    private void SetTouchInput(bool hears)
    {
        TouchDeviceInputManager.Pinched -= OnPinch;
        TouchDeviceInputManager.Touch -= OnTouch;
        TouchDeviceInputManager.Tap -= OnTap;
        if (!hears)
            return;
        TouchDeviceInputManager.Pinched += OnPinch;
        TouchDeviceInputManager.Touch += OnTouch;
        TouchDeviceInputManager.Tap += OnTap;
    }

    private void OnPreventerChanged(bool value) => _preventerChanged.Alive?.Invoke();
}
