namespace Zorvik.Vehicle;

/// <summary>
/// Simulates a vehicle at a fixed rate, on the main thread or a worker thread. To set up a vehicle, call these methods in
/// this order: <see cref="InstantiateComponents"/>, <see cref="TryDeserializeDescription(string, byte[], out bool)"/>, <see cref="Initialize"/>,
/// <see cref="TryStart"/>.
/// </summary>
public abstract partial class Dynamics : Component, IDynamics, IPausable, IRewinderUserData
{
    /// <summary>Default folder for the descriptions of vehicles in text form.</summary>
    public const string TextDefaultFolder = "Description";

    private Transform? _transform;
    private RigidBody? _rigidbody;
    private BaseCollider _collider = null!;
    private Engine _engine = null!;
    private Clutch _clutch = null!;
    private GearBox _gearBox = null!;
    private BrakingControl _brakingControl = null!;
    private SteeringControl _steeringControl = null!;
    private DynamicsAnalyzer _analyzer = null!;
    private readonly AeroEventArgs _aeroEventArgs = new();

    public Engine Engine => _engine;
    public Clutch Clutch => _clutch;
    public GearBox GearBox => _gearBox;
    public BrakingControl BrakingControl => _brakingControl;
    public SteeringControl SteeringControl => _steeringControl;
    public BaseCollider Collider => _collider;

    /// <summary>The vehicle's rigid body. Null for a vehicle that is only used for calculations.</summary>
    public RigidBody? Rigidbody => _rigidbody;

    public DynamicsAnalyzer Analyzer => _analyzer;
    public AeroEventArgs AeroEventArgs => _aeroEventArgs;

    /// <summary>
    /// Distance in front of the camera, in metres. Negative behind the camera, and <see cref="float.MinValue"/> while the vehicle isn't in view.
    /// Always 1 on a shared screen.
    /// </summary>
    public float DistanceFromCamera { get; set; }

    /// <summary>The side whose wheels the camera sees. <see cref="AxleSide.Count"/> if both sides may be visible.</summary>
    public AxleSide VisibleSide { get; set; } = AxleSide.Count;

    public bool IsDriveTrainValidRec() => _engine.IsValidRec();
}
