namespace Zorvik.Vehicle;

/// <summary>
/// Joins two mechanisms and hands every operation on the drivetrain to the lower one. Its input end is the upper one, towards the engine.
/// A shaft that nothing hangs on does nothing.
/// </summary>
public sealed partial class Shaft
{
    private readonly ShaftAnchor _inputShaftAnchor;
    private ShaftAnchor? _outputShaftAnchor;
    private float _inertia, _invInertia;
    private float _ratio;

    public Shaft(BaseMechanism mechanism) => _inputShaftAnchor = new ShaftAnchor(mechanism, this);

    public ShaftAnchor InputShaftAnchor => _inputShaftAnchor;
    public ShaftAnchor? OutputShaftAnchor { get => _outputShaftAnchor; set => _outputShaftAnchor = value; }
    public bool HasOutputShaftAnchor => _outputShaftAnchor is not null;
    public BaseMechanism? OutputMechanism => _outputShaftAnchor?.Mechanism;

    /// <summary>The whole drivetrain's, as felt here; in kg m².</summary>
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

    /// <summary>For a hub's shaft, the overall ratio from the engine to that hub.</summary>
    public float Ratio { get => _ratio; set => _ratio = value; }
    public float InputRatio => _inputShaftAnchor.Ratio;
    public float OutputRatio => _outputShaftAnchor is { } output ? output.Ratio : 0f;

    /// <summary>The mechanism below the shaft imposes its velocity.</summary>
    public bool IsOutputVelocityControlled => _outputShaftAnchor is { IsOutputVelocityControlled: true };

    /// <summary>How fast the shaft turns, in radians per second. Two ends that have drifted apart meet where their angular momentum is kept.</summary>
    public float Velocity
    {
        get
        {
            if (_outputShaftAnchor is not { } output) return _inputShaftAnchor.Velocity;
            if (output.IsOutputVelocityControlled) return output.Velocity;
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

    /// <summary>The type names the shaft's end, not the anchor's own type.</summary>
    public ShaftAnchor? GetShaftAnchor(ShaftAnchorType type) => type == ShaftAnchorType.Input ? _inputShaftAnchor : _outputShaftAnchor;
    public BaseMechanism? GetMechanism(ShaftAnchorType type) => GetShaftAnchor(type)?.Mechanism;

    /// <summary>Turns the upper end only: an engine that revs up.</summary>
    public void AddVelocityOffset(float velocityOffset) => _inputShaftAnchor.AddVelocityOffset(velocityOffset);

    /// <summary>The upper end follows the lower one.</summary>
    public void UpdateInputVelocity()
    {
        if (_outputShaftAnchor is { } output) _inputShaftAnchor.SetVelocity(output.Velocity, output.IsOutputVelocityControlled);
    }

    /// <summary>The lower end follows the upper one, and is free again.</summary>
    public void UpdateOutputVelocity() => _outputShaftAnchor?.SetVelocity(_inputShaftAnchor.Velocity, false);

    public void _UpdateData()
    {
        Inertia = InputInertia + OutputInertia;
        _ratio = InputRatio * OutputRatio;
    }
}
