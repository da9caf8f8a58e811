using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Which side of its mechanism an anchor is on.</summary>
public enum ShaftAnchorType
{
    /// <summary>The lower end of the shaft above the mechanism.</summary>
    Input = 0,

    /// <summary>The upper end of a shaft that the mechanism owns.</summary>
    Output = 1,
    Count = 2,
}

/// <summary>Where a mechanism and a shaft meet: one end of the shaft, with the inertia and ratio behind it.</summary>
public sealed class ShaftAnchor
{
    public ShaftAnchor(BaseMechanism mechanism) => Mechanism = mechanism;

    public ShaftAnchor(BaseMechanism mechanism, Shaft shaft)
    {
        Mechanism = mechanism;
        Shaft = shaft;
    }

    public bool IsValid => Shaft is not null;
    public bool HasShaft => Shaft is not null;
    public bool HasSettingsUpdated { get; set; }
    public bool IsOutputVelocityControlled { get; set; }
    public BaseMechanism Mechanism { get; private set; }
    public BaseMechanism? OtherMechanism => null;
    public Shaft? Shaft { get; set; }
    public float Inertia { get; set; }
    public float InvInertia => 1f / Inertia;
    public float Ratio { get; set; }
    public float Velocity { get; private set; }

    public void SetVelocity(float velocity, bool isOutputVelocityControlled) { }
    public void AddVelocityOffset(float velocityOffset) { }
    public void ClearVelocity() { }
    public void UpdateRec(float inertia, float ratio) { }
    public void UpdateDataRec() { }

    public void SerializeDescription(SerializationWriter writer) { }
    public void DeserializeDescription(SerializationReader reader) { }
    public void DeserializeOutdatedDescription(SerializationReader reader) { }
    public void PostDeserializeDescription() { }
    public void WriteDescriptionFile(TextWriter fileWriter) { }
    public void SerializeVariables(SerializationWriter writer) { }
    public void DeserializeVariables(SerializationReader reader) { }
    public void PostDeserializeVariables() { }
    public void Destroy() { }
}
