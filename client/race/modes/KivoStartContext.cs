/*
 * Puts the player's car under manual clutch and forced engine control when the state becomes
 * Activation, then scores the moment of release from -1 to 1 and derives extra torque and friction
 * from it. Start must run first, because it loads the settings and computes the rev zone. The
 * three Simulate methods all lead to SimulateStart, which holds the revs until the release or
 * until it is too late. EvaluateStart then hands the controls back, gets the score from
 * FindSuccess and passes it to SetResult. _isActivatable is cleared with the result, so that one
 * attempt isn't scored twice.
 */
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>The start of the player's car. The moment at which the player releases the clutch decides how well the car starts.</summary>
public sealed class KivoStartContext(Dynamics dynamics) : CarStartContext(dynamics)
{
    private const float Failed = -1f;
    private const float Perfect = 1f;

    private readonly ThreadSafeRandom _random = new(Environment.TickCount);
    private IKivoRaceMode? _raceMode;
    private float _minZoneEngineRedLineCoefficient = 0.8f;
    private float _maxZoneEngineRedLineCoefficient = 1.2f;

    /// <summary>Whether the player has pressed the clutch and released it again.</summary>
    public bool HasClutchBeenDisengaged { get; set; }
    public bool HasPerformedPerfectStart { get; private set; }

    /// <summary>
    /// Stores the fraction clamped to 0..1 and computes the velocity from the red line at that
    /// moment. A red line that changes later has no effect until the coefficient is set again. With
    /// 0.8 and a red line of 900, the velocity is 720.
    /// </summary>
    public float MinZoneEngineRedLineCoefficient
    {
        get => _minZoneEngineRedLineCoefficient;
        set
        {
            _minZoneEngineRedLineCoefficient = Maths.Clamp01(value);
            MinZoneEngineVelocity = _minZoneEngineRedLineCoefficient * _dynamics.Engine.RedLine;
        }
    }

    /// <summary>The engine's highest revs while the car waits for the start, as a fraction of the red line. Values above 1 count as 1.</summary>
    public float MaxZoneEngineRedLineCoefficient
    {
        get => _maxZoneEngineRedLineCoefficient;
        set
        {
            _maxZoneEngineRedLineCoefficient = Maths.Clamp01(value);
            MaxZoneEngineVelocity = _maxZoneEngineRedLineCoefficient * _dynamics.Engine.RedLine;
        }
    }

    /// <summary>
    /// Stays at -1 until the coefficient is first set, which Start does.
    /// </summary>
    public float MinZoneEngineVelocity { get; private set; } = -1f;
    public float MaxZoneEngineVelocity { get; private set; } = -1f;
    public float MinZoneEngineRpm => MinZoneEngineVelocity * Constants.RpsToRpm;
    public float MaxZoneEngineRpm => MaxZoneEngineVelocity * Constants.RpsToRpm;

    public override void Start()
    {
        base.Start();
        _raceMode = GameManager.TryGetInstance?.CurrentGameMode as IKivoRaceMode;
        StartContextSettings settings = StartContextSettings.Instance;
        TimeBeforeDeactivation = settings.TimeBeforeDeactivation;
        VelocityDeactivationInKmph = settings.VelocityDeactivationInKmph;
        HasPerformedPerfectStart = false;
        HasClutchBeenDisengaged = false;
        // Set through the properties, because the setters also compute the engine velocities of
        // the zone.
        MinZoneEngineRedLineCoefficient = settings.MinZoneEngineRedLineCoefficient;
        MaxZoneEngineRedLineCoefficient = settings.MaxZoneEngineRedLineCoefficient;
    }

    /// <summary>
    /// Outside of an IKivoRaceMode, _raceMode is null and the pattern yields false.
    /// </summary>
    public override bool IsActivatable() => base.IsActivatable() && _raceMode is { StartMiniGameEnabled: true } && _dynamics.IsHero;

    public override bool TrySetState(ContextState state)
    {
        // A start that was never evaluated is reported once, as a failed one.
        bool wasMissed = state == ContextState.Disabled && State != state && _isActivatable && IsEvaluatingSuccessCoefficient;
        if (wasMissed)
        {
            ReleaseControls();
            SetResult(Failed, engineExtraTorqueScale: 0f, extraFrictionScale: 0f);
            // Makes wasMissed false for the next request, so the failure isn't reported again.
            _isActivatable = false;
        }
        if (!base.TrySetState(state))
            return false;
        if (state != ContextState.Activation)
            return true;
        _dynamics.Clutch.Type = ClutchType.Manual;
        _dynamics.Clutch.Position = 0f;
        _dynamics.IsEngineControlForced = true;
        _dynamics.Engine.PedalPosition = 0f;
        // Forgets an earlier release, which SimulateStart could otherwise score at once.
        HasClutchBeenDisengaged = false;
        return true;
    }

    public override void ClearVelocity() { }

    public override void SerializeVariables(SerializationWriter writer)
    {
        base.SerializeVariables(writer);
        writer.Write(HasClutchBeenDisengaged);
    }

    public override void DeserializeVariables(SerializationReader reader)
    {
        // Must read in the order in which SerializeVariables writes: the base data, then the flag.
        base.DeserializeVariables(reader);
        HasClutchBeenDisengaged = reader.ReadBoolean();
    }

    protected override void SimulateActivationState(float deltaTime) => SimulateStart(deltaTime);

    protected override void SimulateActivatedState(float deltaTime) => SimulateStart(deltaTime);

    protected override void SimulateDeactivationState(float deltaTime) => SimulateStart(deltaTime);

    private void SimulateStart(float deltaTime)
    {
        if (!IsEvaluatingSuccessCoefficient)
        {
            // Once there is a result, each step only applies the extra scales and advances the
            // timer.
            ApplyExtraScaleValues();
            _timer += deltaTime;
            return;
        }
        // A player who never presses the clutch, or never releases it, starts late.
        if (_isActivatable && _dynamics.Time > StartContextSettings.Instance.TooLateZoneStartTime)
        {
            EvaluateStart();
            return;
        }
        // While the clutch is engaged, the method ends here with the pedal at 0, so a release
        // isn't scored in such a step.
        if (_dynamics.Clutch.IsEngaged)
        {
            _dynamics.Engine.PedalPosition = 0f;
            return;
        }
        // Each step draws a new random target within the rev zone, and the pedal goes only halfway
        // towards the position for it, which softens the changes. From 0.2 with a wanted 0.8, the
        // pedal moves to 0.5.
        float rpm = Utils.Lerp(MinZoneEngineRpm, MaxZoneEngineRpm, _random.NextSingle());
        _dynamics.Engine.PedalPosition = Utils.Lerp(
            _dynamics.Engine.PedalPosition,
            _dynamics.Engine.GetPedalPosition(rpm, deltaTime),
            0.5f
        );
        if (_isActivatable && HasClutchBeenDisengaged)
            EvaluateStart();
    }

    private void EvaluateStart()
    {
        ReleaseControls();
        // A time of exactly 0 is taken as the countdown still running, so CountDownTime tells how
        // early the release was.
        float time = _dynamics.Time == 0f ? CountDownTime : _dynamics.Time;
        (float success, float torque, float friction) = IsFailureForced
            ? (Failed, 0f, 0f)
            : FindSuccess(StartContextSettings.Instance, time);
        // The exact comparison works because FindSuccess returns the constant itself from 0 up to
        // LateZoneStartTime.
        HasPerformedPerfectStart = success == Perfect;
        SetResult(success, torque, friction);
        _isActivatable = false;
    }

    private void ReleaseControls()
    {
        _dynamics.Clutch.Type = ClutchType.Automatic;
        _dynamics.IsEngineControlForced = false;
    }

    /// <param name="time">Seconds after the start; negative during the countdown.</param>
    internal static (float Success, float TorqueScale, float FrictionScale) FindSuccess(StartContextSettings settings, float time)
    {
        float torque = settings.SuccessEngineExtraTorqueScale;
        float friction = settings.SuccessExtraFrictionScale;
        float failedTorque = settings.FailureEngineExtraTorqueScale;
        float failedFriction = settings.FailureExtraFrictionScale;
        if (time > settings.TooLateZoneStartTime)
            return (Failed, 0f, 0f);
        if (time > settings.LateZoneStartTime)
        {
            // Success falls from 1 to -1 across the late zone, and both scales fade to 0 with it.
            // With a zone from 0.5 to 1.5, a time of 1 gives success 0 and half of each scale.
            float late = Utils.ClampedIntervalLerp(time, settings.LateZoneStartTime, settings.TooLateZoneStartTime, Perfect, Failed);
            return (
                late,
                Utils.ClampedIntervalLerp(late, Perfect, Failed, torque, 0f),
                Utils.ClampedIntervalLerp(late, Perfect, Failed, friction, 0f)
            );
        }
        if (time >= 0f)
            return (Perfect, torque, friction);
        // A start that is too early gets the failure scales, whereas one that is too late gets 0
        // for both.
        if (time <= settings.TooEarlyZoneStartTime)
            return (Failed, failedTorque, failedFriction);
        // With a too early zone at -1 and a perfect zone at -0.2, a time of -0.6 gives success 0
        // and scales midway between failure and success. From -0.2 on, clamping keeps the success
        // at 1.
        float early = Utils.ClampedIntervalLerp(time, settings.TooEarlyZoneStartTime, settings.PerfectZoneStartTime, Failed, Perfect);
        return (
            early,
            Utils.ClampedIntervalLerp(early, Failed, Perfect, failedTorque, torque),
            Utils.ClampedIntervalLerp(early, Failed, Perfect, failedFriction, friction)
        );
    }
}
