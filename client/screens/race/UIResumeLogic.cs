using System.Globalization;

namespace Zorvik.UI;

/// <summary>
/// Counts down after a pause or a rewind, so that the player can return to the controls. Raises an event at the end, but doesn't resume the race.
/// </summary>
public sealed class UIResumeLogic : IMenu
{
    public delegate void ResumeLogicStartedDelegate(bool started);

    /// <summary>The state of the touch controls when the race was paused, or at the point to which it was rewound. The countdown shows it.</summary>
    /// <param name="neededAngle">Tilt of the device in degrees.</param>
    public sealed class InputState(bool isAccelerationManual, bool isBrakeNeeded, bool isAcceleratorNeeded, float neededAngle)
    {
        public bool IsAccelerationManual { get; } = isAccelerationManual;
        public bool IsBrakeNeeded { get; } = isBrakeNeeded;
        public bool IsAcceleratorNeeded { get; } = isAcceleratorNeeded;
        public float NeededAngle { get; } = neededAngle;
    }

    private static Listeners<ResumeLogicStartedDelegate> _resumeLogicStarted;

    /// <summary>Duration of the whole countdown in seconds.</summary>
    [Authored]
    internal float _countDownDuration = 1f;

    /// <summary>The first number of the countdown.</summary>
    [Authored]
    internal int _countDown = 3;

    // Brake icons for controls with automatic acceleration (centre) and for controls with both pedals (left).
    [Authored]
    internal Image? _centerBrakeIcon;

    [Authored]
    internal Image? _leftBrakeIcon;

    [Authored]
    internal Image? _acceleratorIcon;

    [Authored]
    internal Label? _counter;

    [Authored]
    internal Color _validColor = new(161f / 255f, 235f / 255f, 71f / 255f);

    [Authored]
    internal UISteeringPositionHelper? _steeringHelper;

    private IRaceMode? _raceMode;
    private Image? _brakeIcon;
    private InputState? _state;
    private float _elapsed;
    private int _shown;
    private bool _isCounting;
    private bool _isPaused;

    /// <summary>Raised with true when a countdown starts and with false when it ends.</summary>
    public static event ResumeLogicStartedDelegate ResumeLogicStartedEvent
    {
        add => _resumeLogicStarted.Add(value);
        remove => _resumeLogicStarted.Remove(value);
    }

    static UIResumeLogic() => GameLoop.Ended += static () => _resumeLogicStarted = default;

    /// <summary>Sets the controls that the player held. Called before each countdown.</summary>
    public void SetInputState(InputState state) => _state = state;

    public void StartCountdown(bool showSteeringHelper)
    {
        StartLogic(showSteeringHelper);
        _elapsed = 0f;
        _shown = 0;
        _isCounting = true;
        ShowNumber();
    }

    /// <summary>Ends the countdown as soon as it has started.</summary>
    public void SkipCountdown(bool showSteeringHelper)
    {
        StartLogic(showSteeringHelper);
        EndLogic();
    }

    /// <summary>Raises the events of a countdown without showing one.</summary>
    public static void SkipCountdown()
    {
        RaiseResumeLogic(started: true);
        RaiseResumeLogic(started: false);
    }

    public void Pause() => _isPaused = true;

    public void Resume() => _isPaused = false;

    public bool IsPaused() => _isPaused;

    protected override void OnWake()
    {
        base.OnWake();
        _raceMode = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
    }

    protected override void OnFrame()
    {
        if (!_isCounting || _isPaused)
            return;
        _elapsed += Clock.FrameTime;
        if (_elapsed < _countDownDuration)
            ShowNumber();
        else
            EndLogic();
    }

    protected override void OnDestroy()
    {
        if (_raceMode?.MainRacer is { } racer)
        {
            racer.RemovePreventerInputCamera(this);
            if (racer.TouchController is { } controller)
                controller.ShowControlEvent -= OnControlPressed;
        }
        _raceMode = null;
        _brakeIcon = null;
        _state = null;
        base.OnDestroy();
    }

    private void StartLogic(bool showSteeringHelper)
    {
        if (_raceMode is { IsLocalMultiplayer: false, MainRacer.TouchController: { } controller })
            controller.ShowControlEvent += OnControlPressed;
        Show();
        if (_steeringHelper != null)
        {
            _steeringHelper.SceneObject.SetActive(showSteeringHelper);
            if (showSteeringHelper)
            {
                _steeringHelper.RequestedRollAngle = _state?.NeededAngle ?? 0f;
                _steeringHelper.RotateFrameToInitialPosition();
            }
        }
        ShowPedals();
        _raceMode?.MainRacer?.AddPreventerInputCamera(this);
        RaiseResumeLogic(started: true);
    }

    private void ShowPedals()
    {
        bool isBrakeNeeded = _state?.IsBrakeNeeded == true;
        bool isManual = _state?.IsAccelerationManual == true;
        ShowPedal(_centerBrakeIcon, isBrakeNeeded && !isManual);
        ShowPedal(_leftBrakeIcon, isBrakeNeeded && isManual);
        ShowPedal(_acceleratorIcon, _state?.IsAcceleratorNeeded == true);
        _brakeIcon = isManual ? _leftBrakeIcon : _centerBrakeIcon;
    }

    private void EndLogic()
    {
        _isCounting = false;
        _raceMode?.MainRacer?.RemovePreventerInputCamera(this);
        RaiseResumeLogic(started: false);
        Hide();
        if (_raceMode?.MainRacer?.TouchController is { } controller)
            controller.ShowControlEvent -= OnControlPressed;
    }

    private void OnControlPressed(ITouchController.Control control, bool pressed)
    {
        if (_state is not { } state)
        {
            Logger.Log(
                nameof(UIResumeLogic),
                "The input state is missing. DEBUGTRACKER GameManager "
                    + (GameManager.TryGetInstance?.IsPaused() == true ? " paused" : "not paused")
            );
            return;
        }
        Image? icon =
            control == ITouchController.Control.Accelerator && state.IsAcceleratorNeeded ? _acceleratorIcon
            : control == ITouchController.Control.Brake && state.IsBrakeNeeded ? _brakeIcon
            : null;
        if (icon != null)
            icon.Color = pressed ? _validColor : Color.White;
    }

    private void ShowNumber()
    {
        int number = (int)MathF.Ceiling((_countDownDuration - _elapsed) * (_countDown / _countDownDuration));
        if (number == _shown || _counter == null)
            return;
        _shown = number;
        _counter.Text = number.ToString(CultureInfo.InvariantCulture);
    }

    private static void ShowPedal(Image? icon, bool isShown)
    {
        if (icon != null)
        {
            icon.Enabled = isShown;
            icon.Color = Color.White;
        }
    }

    private static void RaiseResumeLogic(bool started) => _resumeLogicStarted.Alive?.Invoke(started);
}
