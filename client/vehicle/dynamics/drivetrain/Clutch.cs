/*
 * Holds the clutch of a drivetrain: its type, its state, its position and the shaft that feeds it,
 * with flags that turn type and state into yes or no answers. The flags are computed on each read,
 * so they follow a change of Type or State at once. State can be set from inside the class alone,
 * while type, position and input shaft are open to callers.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

public enum ClutchGear
{
    Input = 0,
    Output = 1,
    Count = 2,
}

public enum ClutchState
{
    /// <summary>
    /// The two passing states stand beside the two settled ones, so a clutch on its way is neither
    /// engaged nor disengaged.
    /// </summary>
    Engaging = 0,
    Engaged = 1,
    Disengaging = 2,
    Disengaged = 3,

    /// <summary>Before the first start.</summary>
    Count = 4,
}

public enum ClutchType
{
    Automatic = 0,
    Manual = 1,
}

/// <summary>Joins engine and gearbox. Position 0 is engaged, 1 disengaged.</summary>
public sealed class Clutch(Dynamics dynamics) : BaseMechanism(dynamics)
{
    public ClutchType Type { get; set; }
    /// <summary>
    /// Starting at Count makes IsEngaged and IsDisengaged both false, and both of their negations
    /// true.
    /// </summary>
    public ClutchState State { get; private set; } = ClutchState.Count;
    public bool IsAutomatic
    {
        get => Type == ClutchType.Automatic;
        // Writes through to Type, so this property and IsManual cannot contradict each other.
        set => Type = value ? ClutchType.Automatic : ClutchType.Manual;
    }

    public bool IsManual => Type == ClutchType.Manual;
    public bool IsEngaged => State == ClutchState.Engaged;
    /// <summary>
    /// Wider than IsDisengaged: it also holds while engaging, while disengaging and before the
    /// first start. Use IsDisengaged where the clutch must be fully open.
    /// </summary>
    public bool IsNotEngaged => State != ClutchState.Engaged;
    public bool IsDisengaged => State == ClutchState.Disengaged;
    public bool IsNotDisengaged => State != ClutchState.Disengaged;
    public Shaft? InputShaft { get; set; }
    public float Position { get; set; }

    public void SetPosition(float position) { }
    public void UpdateState(float deltaTime) { }
    public bool TrySetState(ClutchState state) => false;
    public float GetInertia(ClutchGear gear) => 0f;

    public override void SerializeDescriptionRec(SerializationWriter writer) { }
    public override void DeserializeDescriptionRec(SerializationReader reader) { }
    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader) { }
    public override void PostDeserializeDescriptionRec() { }
    public override void WriteDescriptionFileRec(TextWriter fileWriter) { }
    public override void Connect() { }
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
