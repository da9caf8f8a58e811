namespace Zorvik.Vehicle;

/// <summary>
/// A light body: a part or a wheel that broke off and flies on its own. The engine's physics knows nothing of it. Until it breaks off
/// it does nothing; when it has come to rest it stays there.
/// </summary>
public sealed partial class LiteDynamics : IDynamics
{
    /// <summary>Bodies slower than this rest, in (m/s)².</summary>
    private const float MinSquareVelocity = 0.005f;

    private readonly List<IJoint> _joints = [];

    // The way from the node's origin to the middle of its mesh, which is where the body is.
    private readonly Vector3 _transformLocalOffset;
    private readonly Vector3 _transformLocalPosition;

    private SolidBody _body = new(mass: 10f);
    private Vector3 _weightImpulse;

    public LiteDynamics(string name, Dynamics dynamics, Transform transform, Vector3 transformLocalOffset)
    {
        Name = name;
        Dynamics = dynamics;
        Transform = transform;
        _transformLocalOffset = transformLocalOffset;
        _transformLocalPosition = transform.LocalPosition;
        dynamics.EventHandler += HandleDynamicsEvent;
    }

    public string Name { get; }
    public Dynamics Dynamics { get; private set; }
    public Transform Transform { get; private set; }

    /// <summary>Sets itself when it is made.</summary>
    public BaseGeometry? Geometry { get; set; }

    public float TimeStep => Dynamics.TimeStep;
    public bool IsInitialized { get; private set; }

    /// <summary>The edges of the road don't stop the body.</summary>
    public bool NoWallCollision { get; set; }

    /// <summary>In kg.</summary>
    public float Mass
    {
        get => _body.Mass;
        set
        {
            _body.Mass = value;
            UpdateWeightImpulse();
            UpdateInertiaTensor();
        }
    }

    public Vector3 InertiaTensor { get => _body.InertiaTensor; set => _body.InertiaTensor = value; }
    public Vector3 Weight => _body.Mass * Physics.Gravity;

    /// <summary>Where the middle of the body is.</summary>
    public Vector3 Position { get => _body.Position; set => _body.Position = value; }
    public Quaternion Rotation { get => _body.Rotation; set => _body.Rotation = value; }

    /// <summary>The place where the node belongs. It depends on the rotation.</summary>
    public Vector3 TransformPosition
    {
        get => _body.Position - GetVector(_transformLocalOffset);
        set => Position = value + GetVector(_transformLocalOffset);
    }

    /// <summary>When the body came off, by the vehicle's own time, in seconds.</summary>
    internal double ReleaseTime { get; set; }

    public void AddJoint(IJoint joint) => _joints.Add(joint);

    public void RemoveJoints()
    {
        foreach (IJoint joint in _joints) joint.Destroy();
        _joints.Clear();
    }

    /// <summary>Lets the body go. The node's place is where it was on the vehicle.</summary>
    public void Initialize(Vector3 velocity, Vector3 angularVelocity, Vector3 transformPosition, Quaternion transformRotation)
    {
        Velocity = velocity;
        AngularVelocity = angularVelocity;
        Rotation = transformRotation;
        TransformPosition = transformPosition;
        _racingLineAnalyzer = Dynamics.RacingLineAnalyzer;
        foreach (IJoint joint in _joints) joint.Initialize();
        IsInitialized = true;
    }

    /// <summary>Moves a body that hangs on the vehicle to where it hangs.</summary>
    internal void FollowVehicle()
    {
        foreach (IJoint joint in _joints)
        {
            if (joint.SecondDynamics is not { } vehicle) continue;
            Vector3 anchor = vehicle.GetVector(joint.SecondLocalAnchor);
            (Position, Velocity, AngularVelocity) = (vehicle.Position + anchor, vehicle.GetVelocityAtAnchor(anchor), Vector3.Zero);
        }
    }

    /// <summary>Puts the node back on the vehicle.</summary>
    public void Clear()
    {
        if (Transform == null) return;
        ResetTransform();
        foreach (IJoint joint in _joints) joint.Clear();
        IsInitialized = false;
    }

    /// <summary>Moves the node to its body, once a frame.</summary>
    /// <param name="isStillOnVehicle">Shows it there: time has been taken back to before it came off.</param>
    public void UpdateTransformComponent(bool isStillOnVehicle = false)
    {
        if (Transform == null) return;
        if (isStillOnVehicle) ResetTransform();
        else Transform.SetPositionAndRotation(TransformPosition, _body.Rotation);
    }

    private void ResetTransform()
    {
        Transform.LocalPosition = _transformLocalPosition;
        Transform.LocalRotation = Quaternion.Identity;
    }

    public void Destroy()
    {
        if (Dynamics is not null) Dynamics.EventHandler -= HandleDynamicsEvent;
        Dynamics = null!;
        Transform = null!;
        Geometry?.Destroy();
        Geometry = null;
        _racingLineAnalyzer = null;
        RemoveJoints();
    }

    public void UpdateInertiaTensor()
    {
        if (Geometry is not null) InertiaTensor = Geometry.ComputeInertiaTensor(_body.Mass);
    }

    public void UpdateWeightImpulse() => _weightImpulse = Weight * TimeStep;

    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.FrequencyUpdated) UpdateWeightImpulse();
    }

    public Vector3 GetVector(Vector3 localVector) => _body.LocalToWorld.PostMultiplyVector(localVector);
    public Vector3 GetLocalVector(Vector3 vector) => _body.LocalToWorld.PreMultiplyVector(vector);
    public Vector3 GetPoint(Vector3 localVector) => _body.LocalToWorld.PostMultiplyPoint3x4(localVector);
}
