/*
 * Holds the two wheels of a motorcycle, passes each simulation phase on to them, and derives what
 * they share: ground state, wheel base, loads at rest and an average contact. Initialize finds the
 * wheel nodes in the model and sets the wheel base, whose setter places the vehicle's centre of
 * mass. Start resets the contact. From then on, PreSimulate refreshes it after both wheels, and
 * Simulate steers the front wheel before simulating the two. Weight, steering and transform come
 * from the Dynamics passed to the constructor, until Destroy drops it.
 */
namespace Zorvik.Vehicle;

/// <summary>
/// Front and Rear are indexes into the wheel array and Count is its length, so they must stay
/// consecutive from 0 and agree with FrontWheel and RearWheel. Passing Count to GetWheel throws.
/// </summary>
public enum TwoWheel
{
    Front = 0,
    Rear = 1,
    Count = 2,
}

/// <summary>The chassis of a motorcycle: two wheels in line, and their common contact with the ground.</summary>
public sealed class TwoWheelElement
{
    /// <summary>Longitudinal friction of the tyres on a dry road.</summary>
    private const float LongitudinalFriction = 1f;

    /// <summary>Slip ratio of the wheels at full braking.</summary>
    private const float BrakingSlipRatio = -0.2f;

    private Dynamics _dynamics;
    private readonly Wheel[] _wheelArray = new Wheel[(int)TwoWheel.Count];
    /// <summary>
    /// Holds only until Initialize measures the distance in the model.
    /// </summary>
    private float _wheelBase = 2.77f;
    private Vector3 _contactLateral;
    private Vector3 _contactLocalLateral;
    private Vector3 _contactNormal;
    private Vector3 _contactLocalNormal;
    private Vector3 _contactLongitudinal;
    private Vector3 _contactLocalLongitudinal;
    private Vector3 _contactPosition;
    private Vector3 _contactLocalAnchor;

    public TwoWheelElement(Dynamics dynamics)
    {
        _dynamics = dynamics;
        for (int i = 0; i < _wheelArray.Length; i++)
        {
            _wheelArray[i] = new Wheel(dynamics) { IsBrakingControlEnabled = true, BrakingSlipRatio = BrakingSlipRatio };
            _wheelArray[i].SetDirection(true);
        }
        FrontWheel.IsFront = true;
        RearWheel.IsRear = true;
        // Gives the contact axes unit length, so they can be read before the first PreSimulate.
        ClearContact();
    }

    public Wheel FrontWheel => _wheelArray[0];
    public Wheel RearWheel => _wheelArray[1];

    public Wheel GetWheel(TwoWheel wheel) => _wheelArray[(int)wheel];

    public int GetWheelCount() => _wheelArray.Length;

    public bool IsFrontWheelOnGround => FrontWheel.IsOnGround;
    public bool IsRearWheelOnGround => RearWheel.IsOnGround;
    public bool IsOnGround => IsFrontWheelOnGround && IsRearWheelOnGround;
    public bool IsOnAir => !IsFrontWheelOnGround && !IsRearWheelOnGround;
    public bool IsGroundForced
    {
        // The setter writes to both wheels, so reading the front one is enough.
        get => FrontWheel.IsGroundForced;
        set => FrontWheel.IsGroundForced = RearWheel.IsGroundForced = value;
    }

    public int GetWheelOnGroundCount() => (IsFrontWheelOnGround ? 1 : 0) + (IsRearWheelOnGround ? 1 : 0);

    public int GetWheelFarFromGroundCount() => (FrontWheel.IsFarFromGround ? 1 : 0) + (RearWheel.IsFarFromGround ? 1 : 0);

    public bool AllWheelsFarFromGround() => FrontWheel.IsFarFromGround && RearWheel.IsFarFromGround;

    public bool NoWheelFarFromGround() => !FrontWheel.IsFarFromGround && !RearWheel.IsFarFromGround;

    /// <summary>
    /// A free wheel counts as satisfied wherever it is, so only the other wheels have to touch the
    /// ground.
    /// </summary>
    public bool AllDrivenWheelsOnGround() => (FrontWheel.IsFree || IsFrontWheelOnGround) && (RearWheel.IsFree || IsRearWheelOnGround);

    /// <summary>Distance between the wheels, in metres.</summary>
    public float WheelBase
    {
        get => _wheelBase;
        set
        {
            // A negative distance, as when the rear wheel lies ahead of the front wheel, becomes
            // 0.
            value = MathF.Max(0f, value);
            if (_wheelBase == value)
                return;
            _wheelBase = value;
            UpdateLocalCenterOfMass();
        }
    }

    /// <summary>Fraction of the weight on the front wheel.</summary>
    internal float _loadDistribution = 0.5f;

    /// <summary>Distance of the front wheel from the vehicle's origin, in metres.</summary>
    public float FrontWheelLocalPosition =>
        FrontWheel.Transform is { } wheel ? _dynamics.Transform.InverseTransformPoint(wheel.Position).Z : 0f;

    public float FrontWheelSpringForceAtRest
    {
        set => FrontWheel.SpringForceAtRest = MathF.Max(0f, value);
    }

    public float RearWheelSpringForceAtRest
    {
        set => RearWheel.SpringForceAtRest = MathF.Max(0f, value);
    }

    public float SteeringAngle => _dynamics.SteeringControl.Angle;

    // Average contact of the wheels that touch the ground.

    public Vector3 ContactLateral => _contactLateral;
    public Vector3 ContactLocalLateral => _contactLocalLateral;
    public Vector3 ContactNormal => _contactNormal;
    public Vector3 ContactLocalNormal => _contactLocalNormal;
    public Vector3 ContactLongitudinal => _contactLongitudinal;
    public Vector3 ContactLocalLongitudinal => _contactLocalLongitudinal;
    public Vector3 ContactPosition => _contactPosition;
    public Vector3 ContactLocalAnchor => _contactLocalAnchor;

    /// <summary>Reads the geometry from the model. Returns false if the model isn't a motorcycle.</summary>
    public bool Initialize()
    {
        // A failure at the front wheel skips the rear one. The wheel base and spring forces are
        // set only after both have succeeded.
        if (!TryInitializeWheel(FrontWheel, "F", out float front) || !TryInitializeWheel(RearWheel, "R", out float rear))
            return false;
        // Difference along the local Z axis, for example 0.7 - (-0.7) = 1.4. FrontWheel.Transform
        // must be set by now, because the setter uses its position to place the centre of mass.
        WheelBase = front - rear;
        UpdateSpringForceAtRest();
        FrontWheel.InitializeTransform();
        RearWheel.InitializeTransform();
        return true;
    }

    public void Start()
    {
        // Start also serves a restart, so the contact of the previous run has to go.
        ClearContact();
        foreach (Wheel wheel in _wheelArray)
        {
            if (wheel.IsFree)
                wheel.StartRec();
            wheel.LongitudinalFriction = LongitudinalFriction;
        }
    }

    /// <summary>Adapts the springs to the weight that they carry at rest.</summary>
    public void UpdateSpringForceAtRest()
    {
        // The absolute value makes the load positive although the weight points down. With Y =
        // -2500 and a distribution of 0.6, the front wheel carries 1500 and the rear wheel 1000.
        float weight = MathF.Abs(_dynamics.Weight.Y);
        FrontWheelSpringForceAtRest = weight * _loadDistribution;
        RearWheelSpringForceAtRest = weight * (1f - _loadDistribution);
    }

    public void PreSimulationUpdate()
    {
        // The probe's area is refreshed before the wheels update. In other simulation modes, or
        // while the ground is forced, it stays as it was.
        if (_dynamics.IsSimulationModeNormal && !IsGroundForced)
            _dynamics.GroundProbe.UpdateArea(_dynamics.Position, _dynamics.Velocity);
        FrontWheel.PreSimulationUpdate();
        RearWheel.PreSimulationUpdate();
    }

    public void UpdateGround(float deltaTime, DynamicsSimulationMode mode)
    {
        FrontWheel.UpdateGround(deltaTime, mode);
        RearWheel.UpdateGround(deltaTime, mode);
    }

    public void ForceGround(Vector3 normal, float distance)
    {
        FrontWheel.ForceGround(normal, distance);
        RearWheel.ForceGround(normal, distance);
    }

    public void PreSimulate(float deltaTime)
    {
        FrontWheel.PreSimulate(deltaTime);
        RearWheel.PreSimulate(deltaTime);
        // Must come after both wheels, so that the average uses their contacts of this update.
        UpdateContactPose();
    }

    public void Simulate(float deltaTime)
    {
        // Comes first, so that the front wheel is simulated with the current steering angle and
        // not with the last one.
        UpdateSteeringAngle();
        FrontWheel.Simulate(deltaTime);
        RearWheel.Simulate(deltaTime);
    }

    public void UpdateSteeringAngle() => FrontWheel.SetSteeringAngle(SteeringAngle);

    public void UpdateTransform()
    {
        FrontWheel.TryUpdateTransform();
        RearWheel.TryUpdateTransform();
    }

    public void Destroy()
    {
        FrontWheel.DestroyRec();
        RearWheel.DestroyRec();
        // Members that read _dynamics, such as SteeringAngle, throw from here on, so the element
        // can't be used again.
        _dynamics = null!;
    }

    private bool TryInitializeWheel(Wheel wheel, string place, out float localPosition)
    {
        localPosition = 0f;
        Transform model = _dynamics.Transform;
        // The front wheel needs the nodes H_WheelF and WheelF, the rear wheel H_WheelR and WheelR.
        // If both nodes of a wheel are missing, the log names only the first.
        Transform? hotSpot = model.Find($"H_Wheel{place}");
        Transform? node = model.Find($"Wheel{place}");
        if (hotSpot == null || node == null)
        {
            Log.Error($"{nameof(TwoWheelElement)} - {_dynamics.Name} has no {(hotSpot == null ? "H_Wheel" : "Wheel")}{place}");
            return false;
        }
        wheel.Transform = node;
        if (!wheel.TryInitialize(areDamagesEnabled: false))
        {
            Log.Error($"{nameof(TwoWheelElement)} - {_dynamics.Name} has no rotor in Wheel{place}");
            return false;
        }
        // Leave `HotSpot` null. The wheel isn't a child of the `H_Wheel` node here, so moving that node wouldn't move the wheel.
        wheel.HotSpotLocalPosition = hotSpot.LocalPosition;
        // Measured at the H_Wheel node, not at the wheel itself. On failure the result stays 0.
        localPosition = hotSpot.LocalPosition.Z;
        return true;
    }

    private void UpdateLocalCenterOfMass()
    {
        Vector3 center = _dynamics.LocalCenterOfMass;
        // Puts the centre nearer to the wheel with the larger load. With the front wheel at 0.7
        // and a wheel base of 1.4, a distribution of 0.5 gives 0.7 - 0.7 = 0, and 0.6 gives 0.7 -
        // 0.56 = 0.14. X and Y are kept. Assigning _loadDistribution doesn't run this by itself.
        center.Z = FrontWheelLocalPosition - _wheelBase * (1f - _loadDistribution);
        _dynamics.LocalCenterOfMass = center;
    }

    private void ClearContact()
    {
        _contactLateral = _contactLocalLateral = Vector3.Right;
        _contactNormal = _contactLocalNormal = Vector3.Up;
        _contactLongitudinal = _contactLocalLongitudinal = Vector3.Forward;
        _contactPosition = Vector3.Zero;
        _contactLocalAnchor = Vector3.Zero;
    }

    private void UpdateContactPose()
    {
        // True if both wheels touch the ground or neither does; then both are averaged. Otherwise
        // first and second are the same wheel, the one on the ground. With only the rear wheel
        // down, both are RearWheel, and the averages below return its own contact.
        bool areAlike = IsFrontWheelOnGround == IsRearWheelOnGround;
        Wheel first = areAlike || IsFrontWheelOnGround ? FrontWheel : RearWheel;
        Wheel second = areAlike ? RearWheel : first;
        // Normalising the sum gives the mean direction without dividing by two. Normals (0, 1, 0)
        // and (0, 0.8, 0.6) add up to (0, 1.8, 0.6), which becomes about (0, 0.95, 0.32).
        // Positions aren't directions, so they are halved instead.
        _contactLateral = (first.ContactLateral + second.ContactLateral).Normalized;
        _contactLocalLateral = (first.ContactLocalLateral + second.ContactLocalLateral).Normalized;
        _contactNormal = (first.ContactNormal + second.ContactNormal).Normalized;
        _contactLocalNormal = (first.ContactLocalNormal + second.ContactLocalNormal).Normalized;
        _contactLongitudinal = (first.ContactLongitudinal + second.ContactLongitudinal).Normalized;
        _contactLocalLongitudinal = (first.ContactLocalLongitudinal + second.ContactLocalLongitudinal).Normalized;
        _contactPosition = (first.ContactPosition + second.ContactPosition) * 0.5f;
        _contactLocalAnchor = (first.ContactLocalAnchor + second.ContactLocalAnchor) * 0.5f;
    }
}
