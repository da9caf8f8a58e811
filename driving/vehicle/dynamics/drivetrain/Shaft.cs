using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Connects two mechanisms. The input end is the upper one, towards the engine.</summary>
public sealed class Shaft
{
    private readonly ShaftAnchor _inputShaftAnchor;
    private ShaftAnchor? _outputShaftAnchor;
    private float _inertia;
    private float _invInertia;
    private float _ratio;

    public Shaft(BaseMechanism mechanism) => _inputShaftAnchor = new ShaftAnchor(mechanism, this);

    public ShaftAnchor InputShaftAnchor => _inputShaftAnchor;
    public ShaftAnchor? OutputShaftAnchor
    {
        get => _outputShaftAnchor;
        set => _outputShaftAnchor = value;
    }

    public bool HasOutputShaftAnchor => _outputShaftAnchor is not null;
    public BaseMechanism? OutputMechanism => _outputShaftAnchor?.Mechanism;

    /// <summary>Inertia of the whole drivetrain relative to this shaft, in kg m².</summary>
    public float Inertia
    {
        get => _inertia;
        set
        {
            _inertia = MathF.Max(Constants.Epsilon, value);
            _invInertia = _inertia.GetFiniteInverse();
        }
    }

    public float InvInertia => _invInertia;
    public float InputInertia => _inputShaftAnchor.Inertia;
    public float OutputInertia => _outputShaftAnchor is { } output ? output.Inertia : 0f;

    /// <summary>The product of the ratios at both ends. For a hub's shaft, this is the overall ratio from the engine to the hub.</summary>
    public float Ratio
    {
        get => _ratio;
        set => _ratio = value;
    }

    public float InputRatio => _inputShaftAnchor.Ratio;
    public float OutputRatio => _outputShaftAnchor is { } output ? output.Ratio : 0f;

    /// <summary>Whether the mechanism below determines the shaft's velocity.</summary>
    public bool IsOutputVelocityControlled => _outputShaftAnchor is { IsOutputVelocityControlled: true };

    /// <summary>
    /// In radians per second. If the lower end is controlled, its velocity counts. Otherwise, this is the average of both ends, weighted by inertia.
    /// </summary>
    public float Velocity
    {
        get
        {
            if (_outputShaftAnchor is not { } output)
                return _inputShaftAnchor.Velocity;
            if (output.IsOutputVelocityControlled)
                return output.Velocity;
            return _invInertia * (_inputShaftAnchor.Inertia * _inputShaftAnchor.Velocity + output.Inertia * output.Velocity);
        }
        set
        {
            _inputShaftAnchor.SetVelocity(value, false);
            _outputShaftAnchor?.SetVelocity(value, false);
        }
    }

    public float InputVelocity => _inputShaftAnchor.Velocity;
    public float OutputVelocity => _outputShaftAnchor is { } output ? output.Velocity : 0f;
    public float Rpm => Velocity * Constants.RpsToRpm;

    /// <summary>
    /// Returns the anchor at the shaft's upper end for `Input`, and at its lower end for `Output`. An anchor's own type is the opposite, because it
    /// names the side of the mechanism. So an anchor can pass its own type to find the other end.
    /// </summary>
    public ShaftAnchor? GetShaftAnchor(ShaftAnchorType type) => type == ShaftAnchorType.Input ? _inputShaftAnchor : _outputShaftAnchor;

    public BaseMechanism? GetMechanism(ShaftAnchorType type) => GetShaftAnchor(type)?.Mechanism;

    /// <summary>Adds to the velocity of the upper end only, for example when the engine revs up.</summary>
    public void AddVelocityOffset(float velocityOffset) => _inputShaftAnchor.AddVelocityOffset(velocityOffset);

    /// <summary>Sets the velocity of the upper end to that of the lower one.</summary>
    public void UpdateInputVelocity()
    {
        if (_outputShaftAnchor is { } output)
            _inputShaftAnchor.SetVelocity(output.Velocity, output.IsOutputVelocityControlled);
    }

    /// <summary>Copies the velocity of the upper end to the lower one. Afterwards, the lower end no longer counts as controlled.</summary>
    public void UpdateOutputVelocity() => _outputShaftAnchor?.SetVelocity(_inputShaftAnchor.Velocity, false);

    public void _UpdateData()
    {
        Inertia = InputInertia + OutputInertia;
        _ratio = InputRatio * OutputRatio;
    }

    // The methods that end in `Rec` pass an operation on to the mechanism at the shaft's output.

    public bool IsValidRec() => OutputMechanism is { } mechanism && mechanism.IsValidRec();

    public void UpdateRec(float deltaTime) => OutputMechanism?.UpdateRec(deltaTime);

    public float GetHubRadiusRec() => OutputMechanism?.GetHubRadiusRec() ?? 0f;

    public void StartRec()
    {
        ClearVelocity();
        OutputMechanism?.StartRec();
    }

    public void ClearVelocityRec()
    {
        ClearVelocity();
        OutputMechanism?.ClearVelocityRec();
    }

    public void UpdateInputVelocityRec()
    {
        OutputMechanism?.UpdateInputVelocityRec();
        UpdateInputVelocity();
    }

    public void UpdateOutputVelocityRec()
    {
        UpdateOutputVelocity();
        OutputMechanism?.UpdateOutputVelocityRec();
    }

    public void PostSetMotionRec()
    {
        UpdateOutputVelocity();
        OutputMechanism?.PostSetMotionRec();
        UpdateInputVelocity();
    }

    public void PostSetLiteMotionRec(float deltaTime)
    {
        UpdateOutputVelocity();
        OutputMechanism?.PostSetLiteMotionRec(deltaTime);
        UpdateInputVelocity();
    }

    public void DestroyRec()
    {
        _inputShaftAnchor.Destroy();
        if (_outputShaftAnchor is not { } output)
            return;
        _outputShaftAnchor = null;
        output.Mechanism.DestroyRec();
        output.Destroy();
    }

    public void SerializeDescriptionRec(SerializationWriter writer)
    {
        writer.Write(_inertia);
        writer.Write(_ratio);
        _inputShaftAnchor.SerializeDescription(writer);
        _outputShaftAnchor?.SerializeDescription(writer);
        OutputMechanism?.SerializeDescriptionRec(writer);
    }

    public void DeserializeDescriptionRec(SerializationReader reader)
    {
        DeserializeDescription(reader);
        OutputMechanism?.DeserializeDescriptionRec(reader);
    }

    public void DeserializeOutdatedDescriptionRec(SerializationReader reader)
    {
        DeserializeDescription(reader);
        OutputMechanism?.DeserializeOutdatedDescriptionRec(reader);
    }

    public void PostDeserializeDescriptionRec() => OutputMechanism?.PostDeserializeDescriptionRec();

    public void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start InputShaftAnchor -----");
        _inputShaftAnchor.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End InputShaftAnchor ------");
        fileWriter.WriteLine("----- Start OutputShaftAnchor -----");
        _outputShaftAnchor?.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End OutputShaftAnchor ------");
        OutputMechanism?.WriteDescriptionFileRec(fileWriter);
    }

    public void SerializeVariablesRec(SerializationWriter writer)
    {
        _inputShaftAnchor.SerializeVariables(writer);
        _outputShaftAnchor?.SerializeVariables(writer);
        writer.Write(_inertia);
        writer.Write(_invInertia);
        writer.Write(_ratio);
        OutputMechanism?.SerializeVariablesRec(writer);
    }

    public void DeserializeVariablesRec(SerializationReader reader)
    {
        _inputShaftAnchor.DeserializeVariables(reader);
        _outputShaftAnchor?.DeserializeVariables(reader);
        _inertia = reader.ReadSingle();
        _invInertia = reader.ReadSingle();
        _ratio = reader.ReadSingle();
        OutputMechanism?.DeserializeVariablesRec(reader);
    }

    public void PostDeserializeVariablesRec() => OutputMechanism?.PostDeserializeVariablesRec();

    private void ClearVelocity()
    {
        _inputShaftAnchor.ClearVelocity();
        _outputShaftAnchor?.ClearVelocity();
    }

    private void DeserializeDescription(SerializationReader reader)
    {
        Inertia = reader.ReadInRange(0f, 1e6f);
        _ratio = reader.ReadFinite();
        _inputShaftAnchor.DeserializeDescription(reader);
        _outputShaftAnchor?.DeserializeDescription(reader);
    }
}
