/*
 * Shows, places and fades one on-screen control according to the racer's touch controller. There
 * are two ways to appear: the controller's own show event, or a timed display that starts when
 * touch becomes active or the race enables its UI. The timed display is requested in
 * DisplayHideControls and carried out by the next OnFrame, which asks FindPlace whether the
 * current mode uses this control. OnFrame also sets the opacity, from the pressure while visible
 * and by fading afterwards. Event handlers follow the controller whenever the racer gets another
 * one.
 */
using Zorvik.Inputs;
using Control = ITouchController.Control;

namespace Zorvik.UI.RaceHUD;

/// <summary>A touch control: a pedal, an arrow or the steering wheel. It appears when the player starts to use touch.</summary>
public sealed class UIRacePedal : Component, IRacerViewUI
{
    /// <summary>In seconds.</summary>
    private const float SHOW_CONTROLS_TIME = 5f;

    // Distances from the centre of the screen.
    private const float LEFT_X_VALUE = -630f;
    private const float RIGHT_X_VALUE = 630f;
    private const float TOP_Y_VALUE = 100f;
    private const float LOWER_Y_VALUE = -330f;

    private const float MIN_ASPECT_RATIO = 4f / 3f;
    private const float MAX_ASPECT_RATIO = 16f / 9f;

    [Authored]
    internal CanvasGroup _canvasGroup = null!;

    /// <summary>
    /// An opacity, despite the name. A control with at least this opacity takes one second to fade out. A fainter control disappears sooner.
    /// </summary>
    [Authored]
    internal float _fadeDuration = 0.3f;

    [Authored]
    internal Control _controlType = Control.Brake;

    /// <summary>In degrees.</summary>
    [Authored]
    internal float _virtualWheelMaxRotation = 180f;

    /// <summary>Scale on a 4:3 screen.</summary>
    [Authored]
    internal float _scaleByAspectRatio = 1f;

    private Racer? _racer;
    private IRaceMode? _raceMode;
    private ITouchController? _gameController;
    private bool _isVisible;
    /// <summary>
    /// Set during cinematics. It only blocks the controller's show and hide events, not the timed
    /// display.
    /// </summary>
    private bool _disabled;
    private bool _virtualWheelPositionSet;
    private bool _isDisplayPending;
    private float _showControlsTimer;
    /// <summary>
    /// Opacity lost per second, set by Hide.
    /// </summary>
    private float _fadeSpeed;

    private UiRect Rect => (UiRect)Transform;

    public void Init(RacerView view)
    {
        // In local multiplayer there is no space for touch controls.
        if (view.Racer is not { RaceMode: { IsLocalMultiplayer: false } race } racer)
            return;
        _racer = racer;
        _raceMode = race;
        _disabled = race.IsInCinematic;
        race.CinematicStartedEvent += OnCinematicStarted;
        race.EnableUI += DisplayHideControls;
        racer.ControllerChanged += OnControllerChanged;
        racer.GameControllerCreated += OnGameControllerCreated;
        InputManager.OnTouchIsActive += DisplayHideControls;
        // Attaches to the controller the racer may already have, since the event reports only
        // later ones.
        OnGameControllerCreated();
    }

    protected override void OnFirstFrame()
    {
        // 0 on a 4:3 screen and 1 on a 16:9 screen. At 3:2 it is 0.375, so a scale of 0.8 becomes
        // 0.875. The result multiplies the scale from the content.
        float wide = Maths.InverseLerp(MIN_ASPECT_RATIO, MAX_ASPECT_RATIO, (float)Screen.Width / Screen.Height);
        Transform.LocalScale *= Maths.Lerp(_scaleByAspectRatio, 1f, wide);
        _canvasGroup.Alpha = 0f;
    }

    protected override void OnFrame()
    {
        // Read the mode here, not in `DisplayHideControls`. The controller may not have switched to touch at that time.
        if (_isDisplayPending && _gameController is TouchController controls)
            DisplayIfCorrectControl(controls.Mode);
        // A request lasts for one frame. If the controller isn't a touch controller by then, it is
        // dropped.
        _isDisplayPending = false;
        // While the timer runs, Show is repeated each frame, so the control stays opaque and a
        // hide event in that time has no lasting effect. Afterwards the opacity follows the
        // pressure, or is 1 without a controller.
        if (_showControlsTimer > 0f)
        {
            _showControlsTimer -= Clock.FrameTime;
            if (_showControlsTimer > 0f)
                Show();
            else
                Hide();
        }
        else if (_isVisible)
            _canvasGroup.Alpha = _gameController?.GetPressure(_controlType) ?? 1f;
        if (!_isVisible && _canvasGroup.Alpha > 0f)
            _canvasGroup.Alpha -= _fadeSpeed * Clock.FrameTime;
    }

    protected override void OnDestroy()
    {
        // Detaches the three controller handlers and clears the reference.
        OnControllerChanged(_gameController, null);
        InputManager.OnTouchIsActive -= DisplayHideControls;
        if (_racer is not null)
        {
            _racer.ControllerChanged -= OnControllerChanged;
            _racer.GameControllerCreated -= OnGameControllerCreated;
        }
        if (_raceMode is null)
            return;
        _raceMode.CinematicStartedEvent -= OnCinematicStarted;
        _raceMode.EnableUI -= DisplayHideControls;
    }

    private void OnGameControllerCreated() => OnControllerChanged(_gameController, _racer!.CurrentGameController);

    /// <summary>
    /// The old controller is released before the new one is attached, so passing the same one twice
    /// doesn't double the handlers.
    /// </summary>
    private void OnControllerChanged(ITouchController? old, ITouchController? now)
    {
        if (old is not null)
        {
            old.ShowControlEvent -= OnShow;
            old.UpdateControlPositionEvent -= UpdatePosition;
            old.UpdateSteeringEvent -= UpdateSteering;
        }
        _gameController = now;
        if (now is null)
            return;
        now.ShowControlEvent += OnShow;
        now.UpdateControlPositionEvent += UpdatePosition;
        now.UpdateSteeringEvent += UpdateSteering;
    }

    private void OnCinematicStarted(bool started) => _disabled = started;

    private void OnShow(Control control, bool show)
    {
        if (_disabled || control != _controlType)
            return;
        // Hides only a visible control. A second Hide during a fade would compute a new, slower
        // speed from the lower opacity and prolong it.
        if (show)
            Show();
        else if (_isVisible)
            Hide();
    }

    /// <summary>Moves the control to the position of a touch. The steering wheel stays where it was first touched.</summary>
    private void UpdatePosition(Control control, Vector2 position)
    {
        if (control != _controlType || (control == Control.VirtualWheel && _virtualWheelPositionSet))
            return;
        // Set for other controls too, but only the wheel checks it. Show clears it when the
        // control reappears, so the wheel can be placed by a new touch.
        _virtualWheelPositionSet = true;
        Transform.Position = new Vector3(position.X, position.Y, 0f);
    }

    private void UpdateSteering(float deflection)
    {
        // With a maximum of 180 degrees, a deflection of 0.5 turns the wheel to -90 degrees.
        if (_controlType == Control.VirtualWheel)
            Transform.LocalEulerAngles = new Vector3(0f, 0f, -_virtualWheelMaxRotation * deflection);
    }

    private void Show()
    {
        if (!_isVisible)
            _virtualWheelPositionSet = false;
        _isVisible = true;
        _canvasGroup.Alpha = 1f;
    }

    private void Hide()
    {
        _isVisible = false;
        // With 0.3, an opacity of 1 fades at 1 per second and takes one second. An opacity of 0.15
        // fades at 0.3 per second and takes half a second. The lower limit of 0.01 prevents a
        // division by zero for a control that is already transparent.
        _fadeSpeed = _canvasGroup.Alpha / MathF.Max(Maths.Clamp01(_canvasGroup.Alpha / _fadeDuration), 0.01f);
    }

    /// <summary>
    /// Handles both the touch and the UI event. Either way a running timed display ends, and a new
    /// one needs the event's consent as well as active touch.
    /// </summary>
    private void DisplayHideControls(bool shouldDisplay)
    {
        _showControlsTimer = 0f;
        _isDisplayPending = shouldDisplay && InputManager.IsTouchActive;
        if (!_isDisplayPending && _isVisible)
            Hide();
    }

    private void DisplayIfCorrectControl(ControllerMode mode)
    {
        // No place means that this mode doesn't use the control. The timer then stays at 0 and
        // nothing appears.
        if (FindPlace(mode) is not { } place)
            return;
        // The positions of the arrows are defined in the content.
        if (_controlType is not (Control.SteerLeft or Control.SteerRight))
            Rect.AnchoredPosition = place;
        _showControlsTimer = SHOW_CONTROLS_TIME;
    }

    private Vector2? FindPlace(ControllerMode mode)
    {
        bool isWheelOnRight = mode is ControllerMode.VirtualSteeringWheelAutoL or ControllerMode.VirtualSteeringWheelManualL;
        bool isWheelOnLeft = mode is ControllerMode.VirtualSteeringWheelAutoR or ControllerMode.VirtualSteeringWheelManualR;
        bool isManualWheel = mode is ControllerMode.VirtualSteeringWheelManualL or ControllerMode.VirtualSteeringWheelManualR;
        // The pedals go on the side opposite the wheel. Modes ending in L have the pedals on the
        // left and the wheel on the right.
        float pedals = isWheelOnRight ? LEFT_X_VALUE : RIGHT_X_VALUE;
        // The order matters, as the special modes come before the general cases for the brake.
        // VirtualSteeringWheelManualL puts the accelerator at (-630, -330), the brake at (-630,
        // 100) and the wheel at (630, 0). For the arrows, zero only says that they are shown,
        // since the caller doesn't move them.
        return _controlType switch
        {
            Control.Accelerator when mode == ControllerMode.TiltB => new(RIGHT_X_VALUE, 0f),
            Control.Accelerator when isManualWheel => new(pedals, LOWER_Y_VALUE),
            Control.Brake when mode == ControllerMode.TiltB => new(LEFT_X_VALUE, 0f),
            Control.Brake when isManualWheel => new(pedals, TOP_Y_VALUE),
            Control.Brake when isWheelOnLeft || isWheelOnRight => new(pedals, 0f),
            Control.Brake => new(0f, LOWER_Y_VALUE),
            Control.SteerLeft or Control.SteerRight when mode == ControllerMode.Buttons => Vector2.Zero,
            Control.VirtualWheel when isWheelOnLeft || isWheelOnRight => new(-pedals, 0f),
            _ => null,
        };
    }
}
