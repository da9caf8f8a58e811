namespace Zorvik.Vehicle;

/// <summary>
/// The simulation of one vehicle, beside its rigid body. It owns everything that is simulated and steps it at a fixed rate,
/// on the main thread or on a worker. Who drives it calls <see cref="InstantiateComponents"/>, reads its description,
/// then <see cref="Initialize"/>, <see cref="TryStart"/>, and at the end <see cref="Destroy()"/>.
/// </summary>
public abstract partial class Dynamics : Component, IDynamics, IPausable, IRewinderUserData
{
    /// <summary>Folder of the text descriptions.</summary>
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

    /// <summary>The body in the physics; none for a vehicle that only computes.</summary>
    public RigidBody? Rigidbody => _rigidbody;

    public DynamicsAnalyzer Analyzer => _analyzer;
    public AeroEventArgs AeroEventArgs => _aeroEventArgs;

    /// <summary>How far the camera is away, in metres, as the vehicle's picture tells every frame.</summary>
    public float DistanceFromCamera { get; set; }

    /// <summary>The side that the camera sees; <see cref="AxleSide.Count"/> for neither.</summary>
    public AxleSide VisibleSide { get; set; } = AxleSide.Count;

    public bool IsDriveTrainValidRec() => _engine.IsValidRec();
}
