namespace Zorvik.Vehicle;

/// <summary>How awake a vehicle is.</summary>
public enum DynamicsState
{
    /// <summary>Waking up.</summary>
    Activation = 0,
    Activated = 1,

    /// <summary>Going to sleep.</summary>
    Deactivation = 2,

    /// <summary>Asleep: held at rest.</summary>
    Deactivated = 3,

    /// <summary>Never started.</summary>
    Count = 4,
}

public enum DynamicsSimulationMode
{
    Normal = 0,

    /// <summary>For vehicles that no longer race.</summary>
    Simplified = 1,
    Count = 2,
}

/// <summary>The simulation of one vehicle, beside its rigid body. It owns everything that is simulated and steps it at a fixed rate.</summary>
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

    public Engine Engine => _engine;
    public Clutch Clutch => _clutch;
    public GearBox GearBox => _gearBox;
    public BrakingControl BrakingControl => _brakingControl;
    public SteeringControl SteeringControl => _steeringControl;
    public BaseCollider Collider => _collider;

    /// <summary>None for a vehicle that only computes.</summary>
    public RigidBody? Rigidbody => _rigidbody;

    public DynamicsAnalyzer Analyzer => _analyzer;

    /// <summary>In metres.</summary>
    public float DistanceFromCamera { get; set; }

    /// <summary>The side that the camera sees; <see cref="AxleSide.Count"/> for both or neither.</summary>
    public AxleSide VisibleSide { get; set; } = AxleSide.Count;

    public bool IsDriveTrainValidRec() => _engine.IsValidRec();
}
