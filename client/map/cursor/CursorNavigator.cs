/*
 * Shows, hides and places a sight on screen and tells listeners when to look again for what lies
 * under it. InitAtGameModeStart and UnInitAtGameModeStop bracket its use; between them,
 * CheckInitialization attaches it to the current map and cameras, or detaches it, as activation
 * preventers come and go. While it is attached, CheckVisibility combines input mode, menu context,
 * touch lock, map state and camera interpolation into _interactable, which gates the movement in
 * OnFrame. Events of the map, the menus and the cameras lead back to that method.
 */
using DeduzazovudIrad;
using Zorvik.Common;
using Zorvik.Inputs;
using Zorvik.UI;

/// <summary>A cursor over a world seen from above, for gamepads and keyboards. Positions are in canvas units from the centre of the screen.</summary>
public sealed partial class CursorNavigator : Component
{
    [Authored]
    internal UiRect? _sigthParent;

    [Authored]
    internal Canvas? _sigthCanvas;

    /// <summary>Parent of the cursor while it isn't used.</summary>
    [Authored]
    internal UiRect _cursorBaseRoot = null!;

    [Authored]
    internal CanvasGroupFader _sightFader = null!;

    [Authored]
    internal UiRect _sightRoot = null!;

    /// <summary>Maximum seconds for which the cursor stays hidden after the player has moved the world by touch.</summary>
    [Authored]
    internal float _lockedByTouchDuration = 5f;

    private readonly Preventer<object> _moveCameraPreventer = new();
    /// <summary>
    /// While this holds anything, CheckInitialization keeps the cursor detached, even during a game
    /// mode.
    /// </summary>
    private readonly Preventer<object> _activationPreventer = new();
    private CameraFreeRoam? _currentCameraFreeRoam;
    /// <summary>
    /// Kept from Initialize to Uninitialize, so that handlers are removed from the same map to
    /// which they were added, even if Map.Current has changed since.
    /// </summary>
    private Map.Map? _map;
    private bool _interactable;
    private bool _initialized;
    private bool _canUpdate;
    private bool _havePriority;
    /// <summary>
    /// The value that CheckVisibility saw last. OnFrame compares it with InputManager.UsesSelection
    /// to notice a change.
    /// </summary>
    private bool _usedSelection;
    /// <summary>
    /// Seconds left of the touch lock. Above zero, CheckVisibility keeps the cursor hidden.
    /// </summary>
    private float _touchedGripTimer;
    private Listeners<Action> _userMovedCursor;
    private Listeners<Action> _mustUpdateSelection;
    private Listeners<Action<bool>> _activationChange;
    private Listeners<Action<bool>> _interactableChange;

    public event Action UserMovedCursor
    {
        add => _userMovedCursor.Add(value);
        remove => _userMovedCursor.Remove(value);
    }

    /// <summary>Raised when there may be something else under the cursor.</summary>
    public event Action MustUpdateSelection
    {
        add => _mustUpdateSelection.Add(value);
        remove => _mustUpdateSelection.Remove(value);
    }

    public event Action<bool> ActivationChange
    {
        add => _activationChange.Add(value);
        remove => _activationChange.Remove(value);
    }

    public event Action<bool> InteractableChange
    {
        add => _interactableChange.Add(value);
        remove => _interactableChange.Remove(value);
    }

    /// <summary>Objects that prevent the world from scrolling.</summary>
    public Preventer<object> MoveCameraPreventer => _moveCameraPreventer;
    public UiRect SightRoot => _sightRoot;

    /// <summary>Whether the cursor's margins are read again in each frame, for tuning them.</summary>
    public bool DebugUpdate { get; set; }

    /// <summary>
    /// The authored parent wins; otherwise the map's menu supplies one, so _map has to be set
    /// before this is read. Null if there is neither.
    /// </summary>
    private UiRect? SightParent => _sigthParent.Alive ?? _map?.DaridIconMenu.CursorParent;

    public bool IsInteractable() => _interactable;

    /// <summary>
    /// Without any context this is false, because the pattern doesn't match null.
    /// </summary>
    public static bool IsInCorrectContextOrFocus() =>
        InputManager.HasMainDevice() && MenuContext.MenuContextManager.GetLastContext() is { IsUsingCursorNavigation: true };

    public void InitAtGameModeStart()
    {
        // Has to be set before CheckInitialization, which attaches nothing without it.
        _havePriority = true;
        CheckInitialization();
        _mustUpdateSelection.Alive?.Invoke();
    }

    public void UnInitAtGameModeStop()
    {
        _havePriority = false;
        _moveCameraPreventer.Delete();
        _activationPreventer.Delete();
        // Subscribers are dropped before Uninitialize runs, so they don't hear its closing
        // InteractableChange and ActivationChange. They have to subscribe again for the next game
        // mode.
        _userMovedCursor = default;
        _mustUpdateSelection = default;
        _activationChange = default;
        _interactableChange = default;
        if (!_initialized)
            return;
        Uninitialize();
        AllowHighlighter();
    }

    public void AddActivationPreventer(object preventer)
    {
        _activationPreventer.Add(preventer);
        CheckInitialization();
    }

    public void RemoveActivationPreventer(object preventer)
    {
        _activationPreventer.Remove(preventer);
        CheckInitialization();
    }

    public void ForceSightPosition(Vector3 position)
    {
        // The transform and _sightPosition have to agree, so both are set here. Something else may
        // now be under the cursor, hence the event.
        _sightRoot.LocalPosition = position;
        _sightPosition = position;
        _mustUpdateSelection.Alive?.Invoke();
    }

    protected override void OnWake()
    {
        _sightFader.ForceFadeOut();
        _sightRoot.SceneObject.SetActive(true);
    }

    protected override void OnFrame()
    {
        if (!_canUpdate || !_initialized)
            return;
        if (_usedSelection != InputManager.UsesSelection)
            CheckVisibility();
        // Runs before the test of _interactable, because the lock counts down just while the
        // cursor is hidden.
        UpdateTouchLock();
        if (!_interactable)
            return;
        // The clamp values go stale when the canvas changes its size, so the size is compared in
        // each frame of use.
        if (DebugUpdate || MeasureCanvas() != _canvasSize)
            ComputeClampValues();
        UpdateCursorAndCamera();
    }

    protected override void OnDestroy() => UnInitAtGameModeStop();

    private void CheckInitialization()
    {
        bool isUsable = _activationPreventer.IsEmpty() && InputManager.HasMainDevice() && _havePriority;
        if (isUsable && !_initialized)
            Initialize();
        else if (!isUsable && _initialized)
            Uninitialize();
        AllowHighlighter();
    }

    private void Initialize()
    {
        MenuContext.MenuContextManager.ContextChange += OnContextChange;
        _map = Map.Map.Current;
        if (_map is { } map)
        {
            map.PreventerChanged += Refresh;
            map.DaridIconMenu.InteractableChanged += OnInteractableChanged;
            map.CameraTravelManager!.TravelStarted += OnTravelStarted;
            map.CameraTravelManager.TravelEnded += OnTravelEnded;
        }
        if (CameraManager.TryGetInstance is { } cameras)
        {
            cameras.Interpolation += OnInterpolation;
            cameras.MainCameraChanged += OnMainCameraChanged;
        }
        if (SightParent is { } parent)
            _sightRoot.SetParent(parent, keepWorldPlace: false);
        else
            Logger.LogError(nameof(CursorNavigator), "no sigth parent", this);
        ResetSight();
        _currentCameraFreeRoam = CameraFreeRoamHelpers.GetCurrentGameModeCameraFreeRoam();
        if (_currentCameraFreeRoam is { } roaming)
            roaming.AllowRemoteMoveControl = false;
        ComputeClampValues();
        _canUpdate = true;
        _initialized = true;
        // Listeners hear of the activation before CheckVisibility can report the cursor as
        // interactable; Uninitialize reports the two in reverse order. _initialized has to be true
        // by now, since AllowHighlighter reads it.
        _activationChange.Alive?.Invoke(true);
        CheckVisibility();
    }

    private void Uninitialize()
    {
        // OnDestroy also leads here, when the map's menu, the sight or the managers may already be
        // gone, so each is tested before it is used.
        _initialized = false;
        _canUpdate = false;
        SetInteractable(false);
        if (MenuContextContainer.HasInstance)
            MenuContext.MenuContextManager.ContextChange -= OnContextChange;
        if (_map is { } map)
        {
            map.PreventerChanged -= Refresh;
            if (map.DaridIconMenu != null)
                map.DaridIconMenu.InteractableChanged -= OnInteractableChanged;
            if (map.CameraTravelManager is { } travels)
            {
                travels.TravelStarted -= OnTravelStarted;
                travels.TravelEnded -= OnTravelEnded;
            }
        }
        if (CameraManager.TryGetInstance is { } cameras)
        {
            cameras.Interpolation -= OnInterpolation;
            cameras.MainCameraChanged -= OnMainCameraChanged;
        }
        _map = null;
        _currentCameraFreeRoam = null;
        if (_sightRoot != null)
        {
            if (_cursorBaseRoot != null)
                _sightRoot.SetParent(_cursorBaseRoot, keepWorldPlace: false);
            ResetSight();
        }
        _activationChange.Alive?.Invoke(false);
    }

    private void ResetSight()
    {
        _sightRoot.LocalPosition = Vector3.Zero;
        _sightRoot.LocalScale = Vector3.One;
        _sightPosition = Vector3.Zero;
        if (_sightFader != null)
            _sightFader.ForceFadeOut();
        _sightRoot.SceneObject.SetActive(true);
    }

    private void CheckVisibility()
    {
        _usedSelection = InputManager.UsesSelection;
        // All conditions have to hold. If there is no map, camera manager or interpolator, the
        // test that concerns it passes and doesn't hide the cursor.
        bool isVisible =
            _usedSelection
            && IsInCorrectContextOrFocus()
            && _touchedGripTimer <= 0f
            && CanSelectPlaces()
            && CameraManager.TryGetInstance?.MainFrame?.Interpolator is not { Interpolating: true };
        SetInteractable(isVisible);
        if (isVisible)
        {
            _touchedGripTimer = 0f;
            _sightFader.FadeIn();
            ComputeClampValues();
        }
        else
            _sightFader.FadeOut();
        // Raised even if the visibility stays the same, unlike InteractableChange, which
        // SetInteractable raises only on a real change.
        _mustUpdateSelection.Alive?.Invoke();
        // The highlighter depends on initialization and context, not on _interactable. While the
        // cursor is merely hidden by touch, the highlighter therefore stays off too.
        AllowHighlighter();
    }

    /// <summary>Returns whether places can be selected. On the map, they can't be selected while the camera travels.</summary>
    private bool CanSelectPlaces() => _map is not { } map || (map.CanClickOnMapInfo() && map.CameraTravelManager?.IsTravelling() != true);

    private void SetInteractable(bool isInteractable)
    {
        if (_interactable == isInteractable)
            return;
        _interactable = isInteractable;
        _interactableChange.Alive?.Invoke(isInteractable);
    }

    /// <summary>Hides the menus' own highlighter while the cursor is used.</summary>
    private void AllowHighlighter() =>
        SelectableUIHighlighterManager.TryGetInstance?.AllowHighlighterActivation(!(_initialized && IsInCorrectContextOrFocus()));

    private void UpdateTouchLock()
    {
        if (_currentCameraFreeRoam is null)
            return;
        if (_currentCameraFreeRoam.CurrentControl == CameraFreeRoam.ControlType.TouchGrip)
        {
            // Refilled in each frame of the grip, so the countdown starts only when the player
            // lets go. CheckVisibility then hides the cursor because the timer is above zero.
            _touchedGripTimer = _lockedByTouchDuration;
            if (_interactable)
                CheckVisibility();
        }
        else if (!_interactable && _touchedGripTimer > 0f)
        {
            // With 5 seconds and frames of 0.02 seconds, the lock lasts about 250 frames after the
            // grip. Input on the main device can end it sooner, in the first frame that reports
            // it.
            _touchedGripTimer -= Clock.FrameTime;
            if (_touchedGripTimer > 0f && InputManager.MainDevice is not EngineInputDevice { OneInputUsed: true })
                return;
            _touchedGripTimer = 0f;
            // A cursor that has vanished comes back in the centre; one that is still fading out
            // keeps its place.
            if (!_sightFader.IsActiveAndEnabled || _sightFader.IsFadedOut())
                ForceSightPosition(Vector3.Zero);
            CheckVisibility();
        }
    }

    private void Refresh()
    {
        CheckVisibility();
        _mustUpdateSelection.Alive?.Invoke();
    }

    private void OnContextChange(MenuContext? context) => Refresh();

    private void OnInteractableChanged(bool isInteractable) => Refresh();

    private void OnMainCameraChanged(Camera camera) => Refresh();

    private void OnTravelStarted() => CheckVisibility();

    private void OnTravelEnded()
    {
        // The camera has arrived at another place, so the old position means nothing there and the
        // cursor starts again from the centre.
        ForceSightPosition(Vector3.Zero);
        CheckVisibility();
    }

    private void OnInterpolation(CameraManagerFrame frame, CameraInterpolationEventType type)
    {
        // Only the start and end for the main frame matter, since CheckVisibility looks at that
        // frame's interpolator alone.
        if (
            type is CameraInterpolationEventType.Interpolate_Started or CameraInterpolationEventType.Interpolate_Ended
            && frame == CameraManager.Instance.MainFrame
        )
            Refresh();
    }
}
