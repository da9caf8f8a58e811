/*
 * Adds DRS, extra drag and extra grip to a driver that is run by a state machine. BuildFSM
 * prepares the DRS helper and remembers the driving settings. From then on, each successful
 * TryUpdateControls lets the base class work the controls first and then derives drag and grip
 * from the result. Without driving settings only the base step takes effect.
 */
using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Kivo.Ai;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>An AI driver that can also use DRS.</summary>
public sealed class KivoAiBehaviour(Dynamics dynamics) : IStatesAiBehaviour(dynamics)
{
    private DrivingSettings? _drivingSettings;
    private KivoAiDRS? _aiDRS;
    /// <summary>
    /// Whether the AI had control at the last drag update, so that a handover to the player is
    /// handled once.
    /// </summary>
    private bool _wasDriving;

    public KivoAiDRS? AiDRS => _aiDRS;

    public void OnDRSAvailable() => _aiDRS?.OnDRSAvailable();

    public void OnDRSZoneEnd() => _aiDRS?.OnDRSZoneEnd();

    public bool IsInRollingStartState() => CurrentFsmState is KivoRollingStartState;

    public override bool TryGetStandingStartStateId(out int stateId) => TryGetStateId<KivoStandingStartState>(out stateId);

    public override bool TryGetRollingStartStateId(out int stateId) => TryGetStateId<KivoRollingStartState>(out stateId);

    public override bool TryUpdateControls(float lateralDeviationPreservationCoefficient, bool hasRandomLateralDeviation, float deltaTime)
    {
        if (!base.TryUpdateControls(lateralDeviationPreservationCoefficient, hasRandomLateralDeviation, deltaTime))
            return false;
        // Still true, because the base class has already updated the controls.
        if (Dynamics is not CarDynamics car || _drivingSettings is not { } settings)
            return true;
        UpdateDrag(car, settings);
        UpdateGrip(car, settings);
        return true;
    }

    public override void Destroy()
    {
        base.Destroy();
        _aiDRS = null;
    }

    protected override void OnDynamicsRestart()
    {
        if (Dynamics.HasDataExtracted)
            return;
        base.OnDynamicsRestart();
        // Stops DRS and clears its availability, so nothing carries over from before the restart.
        _aiDRS?.Initialize();
    }

    protected override AiBehaviourData CreateAiBehaviourData(AiBehaviourDescription description) =>
        new KivoAiBehaviourData(Dynamics.MaxVelocity);

    protected override FiniteStateMachine? BuildFSM(AiBehaviourDescription description)
    {
        // A rebuild keeps the helper, and Initialize brings it back to its starting state.
        _aiDRS ??= new KivoAiDRS(this);
        _aiDRS.Initialize();
        if (description.StateMachineDescription is not { } states)
            return null;
        FiniteStateMachine? machine = GetAiFSMBuilder()?.BuildFSM(states, this);
        // Taken from the first driving state and used whichever state is active.
        _drivingSettings = states.GetFirstStateSettingsOfType<DrivingStateSettings>()?.DrivingSettings;
        machine?.Init();
        return machine;
    }

    protected override IAiSettingsProvider? GetAiSettingsContainer() => KivoAiManager.FindSettings(typeof(KivoAiBehaviour));

    protected override IAiFSMBuilder? GetAiFSMBuilder() => KivoAiManager.FindSettings(typeof(KivoAiBehaviour));

    protected override void CheckRollingStartState() =>
        IsInRollingStart = IsRollingStartRace = GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { RollingStartEnabled: true };

    private bool TryGetStateId<T>(out int stateId)
        where T : FSMState
    {
        // Needed because the search is skipped without a machine. The 0 means nothing when the
        // result is false.
        stateId = 0;
        return FSM is { } machine && machine.TryGetFirstStateId<T>(out stateId);
    }

    /// <summary>Sets the air drag while the AI drives, and resets it when the player takes over.</summary>
    private void UpdateDrag(CarDynamics car, DrivingSettings settings)
    {
        bool isDriving = IsControlledByAi;
        if (isDriving)
            car.FourWheelElement.ExtraAeroDampingScale = GetExtraAeroDampingScale(settings);
        else if (_wasDriving)
        {
            // Runs only in the first update after the AI loses control. Later updates leave the
            // car's drag scale alone.
            _aiDRS?.StopDRS();
            car.FourWheelElement.ExtraAeroDampingScale = 0f;
        }
        _wasDriving = isDriving;
    }

    private float GetExtraAeroDampingScale(DrivingSettings settings)
    {
        Vector2 pedal = settings.SimplifiedExtraDampingBrakingRange;
        Vector2 scale = settings.SimplifiedBrakingExtraAeroDampingScaleRange;
        // Braking goes before DRS here. With a pedal range of 0.2 to 1 and a scale range of 0 to
        // 2, a pedal at 0.6 gives 1.
        if (Dynamics.IsSimulationModeSimplified && BrakingControlPedalPosition > pedal.X)
            return Utils.ClampedIntervalLerp(BrakingControlPedalPosition, pedal.X, pedal.Y, scale.X, scale.Y);
        return _aiDRS is { IsDRSEngaged: true } drs ? drs.ExtraAeroDampingScale : 0f;
    }

    /// <summary>Gives AI cars in the simplified simulation more grip the more they oversteer.</summary>
    private void UpdateGrip(CarDynamics car, DrivingSettings settings)
    {
        // The player's car, cars without automatic control and the full simulation keep their
        // friction untouched.
        if (car.IsHero || !car.IsAutomatic || !car.IsSimulationModeSimplified)
            return;
        Vector2 range = settings.OversteeringRange;
        car.ExtraLateralFriction = Utils.ClampedIntervalLerp(
            car.FourWheelElement.Oversteering,
            range.X,
            range.Y,
            0f,
            settings.ExtraLateralFriction
        );
    }
}
