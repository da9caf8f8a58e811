/*
 * Turns the player's clutch presses and releases into clutch and throttle positions around the
 * start of a race. Initialize subscribes to the clutch command, the sequencer and the vehicle's
 * start context. An intro or reset sequence then prepares a new attempt, OnFrame passes the
 * countdown to the start context, and OnEngageClutch judges a release by the sequence that is
 * running. The start context reports the quality of the start through its event. OnDestroy
 * detaches the handlers before it clears the references they hang on.
 */
using Zorvik.Vehicle;
using static Sequencer;

namespace Zorvik.Kivo.Race.UI;

/// <summary>A minigame before the start: the player holds the clutch and releases it at the right moment.</summary>
public sealed class UIKivoStartMiniGame : Component
{
    /// <summary>Seconds before the start. If the clutch is released earlier, it has to be pressed again.</summary>
    private const float FalseStartTime = 1f;

    private bool _enabled;
    private UIKivoSpecialCommand? _specialCommand;
    private Sequencer? _sequencer;
    private IIntroSequence? _introSequence;
    private IKivoRaceMode? _raceMode;
    private Racer? _racer;

    public Dynamics? VehicleDynamics { get; private set; }

    /// <summary>Quality of the start, from -1 (failed) to 1 (perfect).</summary>
    public float SuccessCoefficient { get; private set; }

    public void Initialize(IKivoRaceMode raceMode, UIKivoSpecialCommand specialCommand, bool enable)
    {
        _raceMode = raceMode;
        _racer = raceMode.MainRacer;
        _specialCommand = specialCommand;
        VehicleDynamics = _racer?.Actor is { HasDynamics: true } car ? car.Dynamics : null;
        if (enable)
        {
            if (VehicleDynamics?.StartContext is { } start)
                start.EventHandler += OnStartContextEvent;
            _sequencer = raceMode.Sequencer;
            if (_sequencer is not null)
                _sequencer.SequenceChanged += OnSequenceChanged;
            specialCommand.DisengageClutchEvent += OnDisengageClutch;
            specialCommand.EngageClutchEvent += OnEngageClutch;
        }
        else
        {
            // A disabled minigame subscribes to nothing here and gets no frame updates, but Reset
            // can still be called and then only hides the clutch.
            specialCommand.HideClutch();
            Enabled = false;
        }
        _enabled = enable;
    }

    public void Reset()
    {
        SuccessCoefficient = 0f;
        if (!_enabled)
        {
            _specialCommand?.HideClutch();
            return;
        }
        SetClutch(0f);
        _specialCommand?.ShowClutch();
    }

    protected override void OnEnable()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnFrame()
    {
        // Time runs from negative to zero: two seconds before the start give -2. Without an intro
        // the start counts as infinitely far away, at -float.MaxValue.
        if (_enabled && VehicleDynamics?.StartContext is { } start)
            start.CountDownTime = -(_introSequence?.CurrentCountDownValue ?? float.MaxValue);
    }

    protected override void OnDestroy()
    {
        if (VehicleDynamics?.StartContext is { } start)
            start.EventHandler -= OnStartContextEvent;
        if (_sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped -= OnGameModeStopped;
        if (_specialCommand != null)
        {
            _specialCommand.DisengageClutchEvent -= OnDisengageClutch;
            _specialCommand.EngageClutchEvent -= OnEngageClutch;
        }
        VehicleDynamics = null;
        _sequencer = null;
        _introSequence = null;
        _raceMode = null;
        _racer = null;
        _specialCommand = null;
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        if (_enabled && mode is IRaceMode && _sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
    }

    private void OnSequenceChanged(ISequence sequence, SequenceEventType type)
    {
        if (type != SequenceEventType.Started)
            return;
        if (sequence is IIntroSequence intro)
        {
            // The intro is stored in a replay too, so the countdown keeps working, but the clutch
            // is neither moved nor shown.
            _introSequence = intro;
            if (!intro.IsInReplay)
                Reset();
        }
        else if (sequence is IResetSequence)
            Reset();
        else if (sequence is IRunSequence && _specialCommand?.IsClutchEngaged == true)
            SetClutch(0f);
    }

    /// <summary>
    /// Position 1 is a pressed clutch and 0 a released one.
    /// </summary>
    private void OnDisengageClutch() => SetClutch(1f);

    private void OnEngageClutch()
    {
        // Without a sequencer this is null, which ends in the plain return below.
        object? current = _sequencer.Alive?.PeekSequence;
        if (current is IRunSequence)
            SetClutch(0f);
        else if (current is not IIntroSequence intro)
            return;
        else if (intro.CurrentCountDownValue > FalseStartTime)
        {
            // Too early, for example with 1.5 seconds left: clutch and throttle go to 0 and the
            // command is cancelled, so the player can press again. The return keeps the clutch on
            // screen.
            SetControls(0f);
            _specialCommand!.CancelEngage();
            return;
        }
        else
            SetControls(1f);
        // Reached by a release during the run or in the last second of the countdown. In that last
        // second the clutch stays at 1 with full throttle, and OnSequenceChanged lets it go when
        // the run starts, if the command reports it as engaged.
        if (VehicleDynamics?.StartContext is KivoStartContext start)
            start.HasClutchBeenDisengaged = true;
        _specialCommand!.HideClutch();
    }

    private void OnStartContextEvent(object? sender, StartContextEventArgs start)
    {
        // The result is stored first, then the clutch is handled as if the player had released it.
        SuccessCoefficient = start.SuccessCoefficient;
        OnEngageClutch();
    }

    private void SetClutch(float position)
    {
        if (_racer?.CurrentGameController is { } controller)
            controller.ClutchPosition = position;
    }

    /// <summary>
    /// Besides the controller, this sets the vehicle's own clutch and its throttle pedal to the
    /// same value.
    /// </summary>
    private void SetControls(float position)
    {
        SetClutch(position);
        if (VehicleDynamics is null)
            return;
        VehicleDynamics.Clutch.Position = position;
        VehicleDynamics.Engine.PedalPosition = position;
    }
}
