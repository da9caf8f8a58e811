namespace Zorvik.Vehicle;

/// <summary>A part or wheel that can break off a vehicle. Broken-off parts move without the physics engine.</summary>
public sealed partial class LiteDynamics : IDynamics
{
    /// <summary>Squared speed below which a body is at rest, in (m/s)².</summary>
    private const float MinSquareVelocity = 0.005f;

    private readonly List<IJoint> _joints = [];

    // Centre of the part, in the coordinates of its node in the vehicle's model.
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

    /// <summary>Shape of the body. Set by the constructor of the geometry.</summary>
    public BaseGeometry? Geometry { get; set; }

    public float TimeStep => Dynamics.TimeStep;
    public bool IsInitialized { get; private set; }

    /// <summary>Whether the body ignores the edges of the road.</summary>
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

    public Vector3 InertiaTensor
    {
        get => _body.InertiaTensor;
        set => _body.InertiaTensor = value;
    }

    public Vector3 Weight => _body.Mass * Physics.Gravity;

    /// <summary>Position of the body's centre.</summary>
    public Vector3 Position
    {
        get => _body.Position;
        set => _body.Position = value;
    }

    public Quaternion Rotation
    {
        get => _body.Rotation;
        set => _body.Rotation = value;
    }

    /// <summary>Position of the body's node. Depends on the rotation.</summary>
    public Vector3 TransformPosition
    {
        get => _body.Position - GetVector(_transformLocalOffset);
        set => Position = value + GetVector(_transformLocalOffset);
    }

    /// <summary>When the body broke off, in seconds of the vehicle's own time.</summary>
    internal double ReleaseTime { get; set; }

    public void AddJoint(IJoint joint) => _joints.Add(joint);

    public void RemoveJoints()
    {
        foreach (IJoint joint in _joints)
            joint.Destroy();
        _joints.Clear();
    }

    /// <summary>Releases the body, at the position that its node had on the vehicle.</summary>
    public void Initialize(Vector3 velocity, Vector3 angularVelocity, Vector3 transformPosition, Quaternion transformRotation)
    {
        Velocity = velocity;
        AngularVelocity = angularVelocity;
        Rotation = transformRotation;
        TransformPosition = transformPosition;
        _racingLineAnalyzer = Dynamics.RacingLineAnalyzer;
        foreach (IJoint joint in _joints)
            joint.Initialize();
        IsInitialized = true;
    }

    /// <summary>Moves the body to the point where it is attached to the vehicle. Does nothing if it isn't attached.</summary>
    internal void FollowVehicle()
    {
        foreach (IJoint joint in _joints)
        {
            if (joint.SecondDynamics is not { } vehicle)
                continue;
            Vector3 anchor = vehicle.GetVector(joint.SecondLocalAnchor);
            Position = vehicle.Position + anchor;
            Velocity = vehicle.GetVelocityAtAnchor(anchor);
            AngularVelocity = Vector3.Zero;
        }
    }

    /// <summary>Moves the node back to its place on the vehicle.</summary>
    public void Clear()
    {
        if (Transform == null)
            return;
        ResetTransform();
        foreach (IJoint joint in _joints)
            joint.Clear();
        IsInitialized = false;
    }

    /// <summary>Moves the node to the body. Called once per frame.</summary>
    /// <param name="isStillOnVehicle">Whether a rewind has gone back to a time when the part was still on the vehicle.</param>
    public void UpdateTransformComponent(bool isStillOnVehicle = false)
    {
        if (Transform == null)
            return;
        if (isStillOnVehicle)
            ResetTransform();
        else
            Transform.SetPositionAndRotation(TransformPosition, _body.Rotation);
    }

    private void ResetTransform()
    {
        Transform.LocalPosition = _transformLocalPosition;
        Transform.LocalRotation = Quaternion.Identity;
    }

    public void Destroy()
    {
        if (Dynamics is not null)
            Dynamics.EventHandler -= HandleDynamicsEvent;
        Dynamics = null!;
        Transform = null!;
        Geometry?.Destroy();
        Geometry = null;
        _racingLineAnalyzer = null;
        RemoveJoints();
    }

    public void UpdateInertiaTensor()
    {
        if (Geometry is not null)
            InertiaTensor = Geometry.ComputeInertiaTensor(_body.Mass);
    }

    public void UpdateWeightImpulse() => _weightImpulse = Weight * TimeStep;

    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.FrequencyUpdated)
            UpdateWeightImpulse();
    }

    public Vector3 GetVector(Vector3 localVector) => _body.LocalToWorld.PostMultiplyVector(localVector);

    public Vector3 GetLocalVector(Vector3 vector) => _body.LocalToWorld.PreMultiplyVector(vector);

    public Vector3 GetPoint(Vector3 localVector) => _body.LocalToWorld.PostMultiplyPoint3x4(localVector);
}
