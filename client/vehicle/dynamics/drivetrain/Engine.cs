/*
 * Represents the engine at the head of the drivetrain: its running state, its throttle and pedal,
 * its velocity and the extra torque asked of it. Yes or no questions about state and pedal are
 * answered from State, PedalPosition, Position and IdlePosition on each read. State is changed
 * from inside the class alone, while pedal, throttle and velocity have public setters. The
 * overrides at the end are the engine's side of the recursive calls that BaseMechanism sets out
 * for the drivetrain.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

public enum EngineState
{
    /// <summary>
    /// These numbers are written as bytes when the engine's variables are saved, so existing values
    /// must keep their numbers.
    /// </summary>
    Starting = 0,
    Started = 1,

    /// <summary>Cut by the rev limiter.</summary>
    Limited = 2,
    Stalling = 3,
    Stopped = 4,
    /// <summary>
    /// Serves as the number of states, as the bound when an id is read, and as the value of State
    /// before any real state is set.
    /// </summary>
    Count = 5,
}

public enum EngineStarterState
{
    On = 0,
    Idle = 1,
    Off = 2,
    Count = 3,
}

/// <summary>The head of the drivetrain. Velocities are its drive shaft's, in radians per second.</summary>
public sealed class Engine(Dynamics dynamics) : BaseMechanism(dynamics)
{
    /// <summary>
    /// At Count each of the five state flags below is false, so IsRunning is false as well.
    /// </summary>
    public EngineState State { get; private set; } = EngineState.Count;
    public bool IsStarting => State == EngineState.Starting;
    public bool IsStarted => State == EngineState.Started;
    public bool IsLimited => State == EngineState.Limited;
    public bool IsStalling => State == EngineState.Stalling;
    public bool IsStopped => State == EngineState.Stopped;
    /// <summary>
    /// Starting does not count as running, as the starter still turns the engine. Limited does: the
    /// cut of the rev limiter is part of normal running.
    /// </summary>
    public bool IsRunning => IsStarted || IsLimited || IsStalling;
    public bool IsStallingStateEnabled { get; set; }
    public bool HasTurboCompressor { get; set; }
    public float Velocity { get; set; }
    public bool IsOutputVelocityControlled => false;
    public Shaft? DriveShaft => null;
    public ShaftAnchor? DriveShaftAnchor => null;
    public ShaftAnchor? OtherDriveShaftAnchor => null;
    public float RpmScale => 1f;
    public float IdleVelocity => 0f;
    public float IdleRpm => 0f;
    public float Rpm => 0f;
    public float RpmFiltered => 0f;
    public float LoadFiltered => 0f;
    public float RedLine => 0f;
    public float RedLineInRpm => 0f;
    public float MaxVelocity => 0f;
    public float MaxRpm => 0f;
    public bool IsAtIdleVelocity => false;
    public bool IsAtRedLine => false;
    public bool IsAtMaxVelocity => false;
    public float LimiterTime => 0f;
    public float IdlePosition => 0f;
    /// <summary>
    /// Starts at 1, full travel, so the pedal is not held back until someone lowers it.
    /// </summary>
    public float MaxPedalPosition { get; set; } = 1f;
    public float PedalPosition { get; set; }
    /// <summary>
    /// Measured against the idle throttle, not zero, and strictly: a pedal exactly at IdlePosition
    /// counts as released.
    /// </summary>
    public bool IsPedalPressed => PedalPosition > IdlePosition;
    public bool IsPedalReleased => !IsPedalPressed;
    public float Position { get; set; }
    /// <summary>
    /// The same test for the throttle itself. Pedal and throttle are separate values, so one may be
    /// above idle while the other is not.
    /// </summary>
    public bool IsActive => Position > IdlePosition;
    public float OneStepExtraTorqueScale { get; set; }
    public float ExtraTorqueScale { get; set; }

    /// <summary>Once per simulation step.</summary>
    public void Update(float deltaTime) { }
    public bool TrySetState(EngineState state) => false;
    public void SetStarterState(EngineStarterState starterState) { }
    public float GetTorque() => 0f;
    public float GetPowerInHp() => 0f;
    public float GetPosition(float rpm) => 0f;
    /// <summary>
    /// Hands the given pedal position straight back, whatever the time step.
    /// </summary>
    public float GetDampedPedalPosition(float pedalPosition, float deltaTime) => pedalPosition;
    public float GetPedalPosition(float engineRpmCommand, float anticipationTime) => 0f;
    public void SetDynamicSettings(DynamicSettings settings) { }
    public void UpdateLevelingDataRange(LevelingDataRange levelingDataRange) { }
    public void RaiseEvent() { }

    public override void SerializeDescriptionRec(SerializationWriter writer) { }
    public override void DeserializeDescriptionRec(SerializationReader reader) { }
    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader) { }
    public override void PostDeserializeDescriptionRec() { }
    public override void WriteDescriptionFileRec(TextWriter fileWriter) { }
    public override void Connect() { }
    /// <summary>
    /// Reports the engine's own flag without asking the mechanisms behind it.
    /// </summary>
    public override bool IsValidRec() => IsValid;
    public override void StartRec() { }
    public override void UpdateDataRec() { }
    public override void UpdateRec(float deltaTime) { }
    public override void PreSimulate(float deltaTime) { }
    public override void Simulate(float deltaTime) { }
    public override void PreReadKeyframeReplay(float deltaTime) { }
    public override void PostDeserializeVariablesRec() { }
    public override void SetInputShaft(Shaft? shaft) { }
    public override void ClearVelocityRec() { }
    public override float GetHubRadiusRec() => 0f;
    public override void UpdateInputVelocityRec() { }
    public override void UpdateOutputVelocityRec() { }
    public override void PostSetMotionRec() { }
    public override void PostSetLiteMotionRec(float deltaTime) { }
}
