using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The side of a mechanism on which an anchor is.</summary>
public enum ShaftAnchorType
{
    /// <summary>The upper side, towards the engine. The shaft of the mechanism above ends here.</summary>
    Input = 0,

    /// <summary>The lower side, towards the wheels. A shaft that belongs to the mechanism begins here.</summary>
    Output = 1,
    Count = 2,
}

/// <summary>
/// Connects a mechanism to one end of a shaft. The inertia and ratio include the mechanism and everything behind it, up to the engine or down to the
/// wheels.
/// </summary>
public sealed class ShaftAnchor
{
    private const int SettingsUpdated = 1;
    private const int OutputVelocityControlled = 2;

    private readonly ShaftAnchorType _type;
    private readonly BaseMechanism _mechanism;
    private Shaft? _shaft;
    private float _inertia;
    private float _invInertia;

    // 1 until a description was read.
    private float _ratio = 1f;

    private float _velocity;

    /// <summary>Creates the anchor on the upper side of a mechanism. It has no shaft yet.</summary>
    public ShaftAnchor(BaseMechanism mechanism) => _mechanism = mechanism;

    /// <summary>Creates the anchor at the upper end of a shaft that belongs to the mechanism.</summary>
    public ShaftAnchor(BaseMechanism mechanism, Shaft shaft)
    {
        _type = ShaftAnchorType.Output;
        _mechanism = mechanism;
        _shaft = shaft;
    }

    public bool IsValid => _shaft is not null;
    public bool HasShaft => _shaft is not null;

    /// <summary>Whether the inertia or ratio has changed, so that the mechanism at the other end of the shaft must be updated.</summary>
    public bool HasSettingsUpdated { get; set; }

    /// <summary>Whether the mechanism below determines the velocity.</summary>
    public bool IsOutputVelocityControlled { get; set; }

    public BaseMechanism Mechanism => _mechanism;

    /// <summary>The mechanism at the other end of the shaft.</summary>
    public BaseMechanism? OtherMechanism => _shaft?.GetMechanism(_type);

    /// <summary>The connected shaft. When it is replaced, the previous shaft still refers to this anchor.</summary>
    public Shaft? Shaft
    {
        get => _shaft;
        set
        {
            _shaft = value;
            if (value is not null)
                value.OutputShaftAnchor = this;
        }
    }

    /// <summary>Inertia of everything on the mechanism's side, relative to the shaft, in kg m².</summary>
    public float Inertia
    {
        get => _inertia;
        set
        {
            _inertia = value;
            _invInertia = value.GetFiniteInverse();
            HasSettingsUpdated = true;
        }
    }

    public float InvInertia => _invInertia;

    public float Ratio
    {
        get => _ratio;
        set
        {
            _ratio = value;
            HasSettingsUpdated = true;
        }
    }

    /// <summary>In radians per second.</summary>
    public float Velocity => _velocity;

    public void SetVelocity(float velocity, bool isOutputVelocityControlled)
    {
        _velocity = velocity;
        IsOutputVelocityControlled = isOutputVelocityControlled;
    }

    public void AddVelocityOffset(float velocityOffset) => _velocity += velocityOffset;

    public void ClearVelocity() => SetVelocity(0f, false);

    /// <summary>Sets inertia and ratio. Unchanged values don't update the shaft.</summary>
    public void UpdateRec(float inertia, float ratio)
    {
        if (inertia == _inertia && ratio == _ratio)
            return;
        Inertia = inertia;
        Ratio = ratio;
        UpdateDataRec();
    }

    public void UpdateDataRec()
    {
        if (_shaft is null)
            return;
        _shaft._UpdateData();
        _shaft.GetMechanism(_type)?.UpdateDataRec();
    }

    public void Destroy() => _shaft = null;

    public void SerializeDescription(SerializationWriter writer)
    {
        writer.Write((byte)_type);
        writer.Write(_inertia);
        writer.Write(_ratio);
    }

    public void DeserializeDescription(SerializationReader reader)
    {
        // The side depends on the vehicle's structure, not on its description.
        reader.ReadByte();
        Inertia = reader.ReadInRange(0f, 1e6f);
        Ratio = reader.ReadFinite();
    }

    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    public void WriteDescriptionFile(TextWriter fileWriter)
    {
        Utils.Write(fileWriter, "Type", _type);
        Utils.Write(fileWriter, "Inertia", _inertia);
        Utils.Write(fileWriter, "Ratio", _ratio);
    }

    public void SerializeVariables(SerializationWriter writer)
    {
        writer.Write((HasSettingsUpdated ? SettingsUpdated : 0) | (IsOutputVelocityControlled ? OutputVelocityControlled : 0));
        writer.Write(_inertia);
        writer.Write(_invInertia);
        writer.Write(_ratio);
        writer.Write(_velocity);
    }

    public void DeserializeVariables(SerializationReader reader)
    {
        int flags = reader.ReadInt32();
        HasSettingsUpdated = (flags & SettingsUpdated) != 0;
        IsOutputVelocityControlled = (flags & OutputVelocityControlled) != 0;
        _inertia = reader.ReadSingle();
        _invInertia = reader.ReadSingle();
        _ratio = reader.ReadSingle();
        _velocity = reader.ReadSingle();
    }
}
