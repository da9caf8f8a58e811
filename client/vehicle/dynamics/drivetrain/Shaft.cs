using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Joins two mechanisms and hands every operation on the drivetrain to the lower one.</summary>
public sealed class Shaft
{
    public Shaft(BaseMechanism mechanism) => InputShaftAnchor = new ShaftAnchor(mechanism, this);

    public ShaftAnchor InputShaftAnchor { get; }
    public ShaftAnchor? OutputShaftAnchor { get; set; }
    public bool HasOutputShaftAnchor => OutputShaftAnchor is not null;
    public BaseMechanism? OutputMechanism => OutputShaftAnchor?.Mechanism;
    public float Inertia { get; set; }
    public float InvInertia => 1f / Inertia;
    public float InputInertia => InputShaftAnchor.Inertia;
    public float OutputInertia => OutputShaftAnchor!.Inertia;
    public float Ratio { get; set; }
    public float InputRatio => InputShaftAnchor.Ratio;
    public float OutputRatio => OutputShaftAnchor!.Ratio;
    public bool IsOutputVelocityControlled => OutputShaftAnchor is { IsOutputVelocityControlled: true };
    public float Velocity { get; set; }
    public float InputVelocity => InputShaftAnchor.Velocity;
    public float OutputVelocity => OutputShaftAnchor!.Velocity;
    public float Rpm => Velocity * Constants.RpsToRpm;

    public ShaftAnchor? GetShaftAnchor(ShaftAnchorType type) => type == ShaftAnchorType.Input ? InputShaftAnchor : OutputShaftAnchor;
    public BaseMechanism? GetMechanism(ShaftAnchorType type) => GetShaftAnchor(type)?.Mechanism;
    public void AddVelocityOffset(float velocityOffset) { }
    public void UpdateInputVelocity() { }
    public void UpdateOutputVelocity() { }
    public void _UpdateData() { }

    public void SerializeDescriptionRec(SerializationWriter writer) { }
    public void DeserializeDescriptionRec(SerializationReader reader) { }
    public void DeserializeOutdatedDescriptionRec(SerializationReader reader) { }
    public void PostDeserializeDescriptionRec() { }
    public void WriteDescriptionFileRec(TextWriter fileWriter) { }
    public void DestroyRec() { }
    public bool IsValidRec() => HasOutputShaftAnchor;
    public void StartRec() { }
    public void UpdateRec(float deltaTime) { }
    public void SerializeVariablesRec(SerializationWriter writer) { }
    public void DeserializeVariablesRec(SerializationReader reader) { }
    public void PostDeserializeVariablesRec() { }
    public float GetHubRadiusRec() => 0f;
    public void ClearVelocityRec() { }
    public void UpdateInputVelocityRec() { }
    public void UpdateOutputVelocityRec() { }
    public void PostSetMotionRec() { }
    public void PostSetLiteMotionRec(float deltaTime) { }
}
