using Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.UI;

/// <summary>A button with two functions: the clutch before the start, and DRS during the race.</summary>
public sealed class UIKivoSpecialCommand : Component
{
    private const float Closed = -1f;
    private const float InitialDistance = 1000f;

    [Authored]
    internal SceneObject? _clutchSceneObject;

    [Authored]
    internal SceneObject? _clutchPressedState;

    [Authored]
    internal SceneObject? _clutchIdleState;

    [Authored]
    internal SceneObject? _clutchWarningText;

    [Authored]
    internal SceneObject? _drsGo; // Stored; nothing reads it.

    [Authored]
    internal SceneObject? _drsWaitingGo;

    [Authored]
    internal SceneObject? _drsUsingGo;

    [Authored]
    internal SceneObject? _drsAvailableGo;

    [Authored]
    internal Image? _drsWaitingGoFill;

    /// <summary>Distance to the DRS zone in metres at which the gauge starts to fill.</summary>
    [Authored]
    internal float _drsStartFillDistance = 200f;

    [Authored]
    internal SoundClip? _audioDisengageDRS;

    /// <summary>Seconds after the activation of DRS in which braking doesn't close the wing.</summary>
    [Authored]
    internal float _drsLockDuration = 1.5f;

    private TouchController? _controller;
    private Dynamics? _dynamics;
    private Actor? _actor;
    private TrackDRSDetectionMarker? _drsDetectionMarker;
    private int _nextZone;
    private float _drsActivationTime = Closed;
    private float _drsDistance;
    private bool _isDRSLoading;
    private bool _wasPressed;
    private bool _hasLoggedMissingController;
    private Listeners<Action> _clutchEnabled;
    private Listeners<Action> _disengageClutch;
    private Listeners<Action> _engageClutch;
    private Listeners<Action> _drsReady;
    private Listeners<Action> _engageDRS;
    private Listeners<Action> _disengageDRS;
    private Listeners<Action> _drsAvailable;

    public event Action ClutchEnabledEvent
    {
        add => _clutchEnabled.Add(value);
        remove => _clutchEnabled.Remove(value);
    }

    public event Action DisengageClutchEvent
    {
        add => _disengageClutch.Add(value);
        remove => _disengageClutch.Remove(value);
    }

    public event Action EngageClutchEvent
    {
        add => _engageClutch.Add(value);
        remove => _engageClutch.Remove(value);
    }

    public event Action DRSReadyEvent
    {
        add => _drsReady.Add(value);
        remove => _drsReady.Remove(value);
    }

    public event Action EngageDRSEvent
    {
        add => _engageDRS.Add(value);
        remove => _engageDRS.Remove(value);
    }

    public event Action DisengageDRSEvent
    {
        add => _disengageDRS.Add(value);
        remove => _disengageDRS.Remove(value);
    }

    public event Action DrsAvailableEvent
    {
        add => _drsAvailable.Add(value);
        remove => _drsAvailable.Remove(value);
    }

    public bool IsDRSAvailable { get; private set; }
    public bool IsDRSEngaged { get; private set; }

    /// <summary>Whether the clutch is released, so that the engine drives the wheels.</summary>
    public bool IsClutchEngaged { get; private set; } = true;

    /// <summary>The last DRS detection marker that the player has passed.</summary>
    public TrackDRSDetectionMarker? DrsDetectionMarker
    {
        get => _drsDetectionMarker.Alive;
        set
        {
            _drsDetectionMarker = value;
            _nextZone = 0;
        }
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void DisengageClutch()
    {
        if (!IsClutchEngaged)
            return;
        IsClutchEngaged = false;
        ShowClutchState(isHeld: true, isHinted: false);
        _disengageClutch.Alive?.Invoke();
    }

    public void EngageClutch()
    {
        if (IsClutchEngaged)
            return;
        IsClutchEngaged = true;
        ShowClutchState(isHeld: false, isHinted: false);
        _engageClutch.Alive?.Invoke();
    }

    /// <summary>Asks the player to hold the clutch again, because they released it too early.</summary>
    public void CancelEngage()
    {
        IsClutchEngaged = true;
        ShowClutchState(isHeld: false, isHinted: true);
    }

    public void ShowClutch()
    {
        if (_clutchSceneObject == null)
            return;
        Set(_clutchSceneObject, true);
        Set(_clutchWarningText, true);
        _clutchEnabled.Alive?.Invoke();
    }

    public void HideClutch() => Set(_clutchSceneObject, false);

    // Bound to the buttons on the screen.
    public void ClutchButtonPressed() => DisengageClutch();

    public void ClutchButtonReleased() => EngageClutch();

    public void DRSButtonPressed() => EngageDRS();

    public void ShowWaitingDRS(Actor actor)
    {
        _drsReady.Alive?.Invoke();
        HideAvailableDRS();
        Set(_drsUsingGo, false);
        _actor = actor;
        _drsDistance = InitialDistance;
        _isDRSLoading = true;
        _nextZone++;
        TryShow(_drsWaitingGo, nameof(_drsWaitingGo));
    }

    public void ShowAvailableDRS()
    {
        HideWaitingDRS();
        Set(_drsUsingGo, false);
        if (!TryShow(_drsAvailableGo, nameof(_drsAvailableGo)))
            return;
        IsDRSAvailable = true;
        _drsAvailable.Alive?.Invoke();
    }

    public void EngageDRS()
    {
        HideWaitingDRS();
        HideAvailableDRS();
        TryShow(_drsUsingGo, nameof(_drsUsingGo));
        IsDRSEngaged = true;
        _drsActivationTime = Clock.RealTime;
        _engageDRS.Alive?.Invoke();
    }

    public bool TryDisengageDRS()
    {
        if (!IsDRSEngaged)
            return false;
        _disengageDRS.Alive?.Invoke();
        if (_audioDisengageDRS is not null)
            Zorvik.UI.UISoundManager.TryGetInstance?.PlayUISound(_audioDisengageDRS);
        IsDRSEngaged = false;
        _drsActivationTime = Closed;
        return true;
    }

    /// <summary>Hides all states of the DRS button, and closes the wing if it's open.</summary>
    public void HideDRS()
    {
        Set(_drsUsingGo, false);
        HideAvailableDRS();
        HideWaitingDRS();
        TryDisengageDRS();
    }

    public void Reset()
    {
        _controller = FindController();
        Set(_clutchIdleState, true);
        Set(_clutchPressedState, false);
        // A key that is still held counts as a new press.
        IsClutchEngaged = true;
        _wasPressed = false;
        HideDRS();
        _dynamics = VehicleManager.Instance.PlayerVehicles.FirstOrDefault()?.Dynamics;
    }

    protected override void OnFirstFrame() => Reset();

    /// <summary>Called when a menu hides the button. If the race continues, the clutch is released and the wing is closed.</summary>
    protected override void OnDisable()
    {
        if (!IRaceMode.RunsBehindMenu)
            return;
        EngageClutch();
        TryDisengageDRS();
    }

    protected override void OnFrame()
    {
        if (GameManager.TryGetInstance?.IsPaused() != false)
            return;
        if (IsDRSEngaged)
        {
            bool brakes = _dynamics is CarDynamics { BrakingControl.PedalPosition: > 0f };
            if (brakes && Clock.RealTime - _drsActivationTime > _drsLockDuration)
                HideDRS();
        }
        else if (_isDRSLoading)
            FillGauge();
        ReadController();
    }

    private static TouchController? FindController() =>
        (GameManager.TryGetInstance?.CurrentGameMode as IRaceMode)?.MainRacer?.TouchController;

    private static void Set(SceneObject? part, bool isShown)
    {
        if (part != null)
            part.SetActive(isShown);
    }

    private static bool TryShow(SceneObject? look, string name)
    {
        Set(look, true);
        if (look == null)
            Log.Warning($"[Special Command] {name} is null");
        return look != null;
    }

    private void FillGauge()
    {
        if (_actor is not { } car || DrsDetectionMarker?.LinkedTrackDRSZones is not { } zones || _nextZone >= zones.Length)
            return;
        if (zones[_nextZone].activationMarker is not { } begin)
            return;
        _drsDistance = MathF.Min(_drsDistance, Vector3.Distance(begin.Transform.Position, car.Transform.Position));
        if (_drsWaitingGoFill is not null)
            _drsWaitingGoFill.FillAmount = Maths.Clamp01((_drsStartFillDistance - _drsDistance) / _drsStartFillDistance);
    }

    /// <summary>
    /// Reads the clutch and DRS button of the keyboard or gamepad. The clutch only moves when this button changes. Otherwise, the unpressed button
    /// would release the clutch while the player holds the button on the screen.
    /// </summary>
    private void ReadController()
    {
        if ((_controller ??= FindController()) is not { } controller)
        {
            // The controller may be created later, so log this only once.
            if (!_hasLoggedMissingController)
                Logger.LogWarning(nameof(UIKivoSpecialCommand), "_controller is null.");
            _hasLoggedMissingController = true;
            return;
        }
        bool isPressed = controller.IsClutchDRSButtonPressed();
        if (isPressed != _wasPressed)
        {
            _wasPressed = isPressed;
            if (isPressed)
                DisengageClutch();
            else
                EngageClutch();
        }
        if (isPressed && IsDRSAvailable)
            EngageDRS();
    }

    private void ShowClutchState(bool isHeld, bool isHinted)
    {
        Set(_clutchPressedState, isHeld);
        Set(_clutchIdleState, !isHeld);
        Set(_clutchWarningText, isHinted);
    }

    private void HideWaitingDRS()
    {
        Set(_drsWaitingGo, false);
        _isDRSLoading = false;
        if (_drsWaitingGoFill is not null)
            _drsWaitingGoFill.FillAmount = 0f;
    }

    private void HideAvailableDRS()
    {
        Set(_drsAvailableGo, false);
        IsDRSAvailable = false;
    }
}
