/*
 * Stands in the drivetrain as a mechanism with one input shaft and two output shafts, and plugs
 * into the same set of recursive calls that BaseMechanism declares for clutch, gearbox and engine.
 * The shafts are exposed read-only and typed as nullable.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Splits one shaft into two: the middle of a car whose four wheels are driven.</summary>
public sealed class Differential(Dynamics dynamics) : BaseMechanism(dynamics)
{
    /// <summary>
    /// Reads as null, as do both outputs, so code that walks the drivetrain through these
    /// properties has to test for null before it goes on.
    /// </summary>
    public Shaft? InputShaft => null;
    public Shaft? FirstOutputShaft => null;
    public Shaft? SecondOutputShaft => null;

    public override void SerializeDescriptionRec(SerializationWriter writer) { }
    public override void DeserializeDescriptionRec(SerializationReader reader) { }
    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader) { }
    public override void PostDeserializeDescriptionRec() { }
    public override void WriteDescriptionFileRec(TextWriter fileWriter) { }
    public override void Connect() { }
    /// <summary>
    /// Answers with this mechanism's own flag and does not ask the shafts.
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
