/*
 * Measures the car from the wheel nodes of its model and derives from this the placement of the
 * wheels, the centre of mass and the angles of the front wheels. Initialize does the measuring;
 * PostDeserializeDescription repeats only the derived steps, with the wheelbase and track already
 * stored. UpdateSteeringAngles has to run again after each change of the steering control, as
 * CarDynamics does when it follows the racing line. Local X points to the right, Y up and Z
 * forward.
 */
namespace Zorvik.Vehicle;

/// <summary>Geometry of a car: positions of the wheels, centre of mass, and steering angles of the front wheels.</summary>
public sealed partial class FourWheelElement
{
    /// <summary>
    /// Index 0 is the left wheel, 1 the right. Holds the simulated angles, not the visual ones.
    /// </summary>
    private float[] _frontWheelSteeringAngleArray = new float[2];

    // Damping and stiffness are sums over the four wheels, the spring length is an average. Nothing uses these four values.
    private float _bumpDamping;
    private float _reboundDamping;
    private float _springStiffnessAtRest;
    private float _springEmptyLength;

    /// <summary>
    /// Set by Initialize. While it is 0, both front wheels get the same steering angle.
    /// </summary>
    internal float _wheelBase;

    /// <summary>Distance between the axles, in metres.</summary>
    public float WheelBase => _wheelBase;

    /// <summary>Fraction of the weight on the front axle.</summary>
    internal float _loadDistribution;
    internal float _centerOfMassLocalOffsetY;
    public float FrontAxleLocalPosition => FrontAxle.LocalPosition;
    public float RearAxleLocalPosition => RearAxle.LocalPosition;
    public float FrontTrackWidth => FrontAxle.Width;
    public float RearTrackWidth => RearAxle.Width;
    public float FrontAxleSpringForceAtRest
    {
        set => SetSpringForceAtRest(FrontAxle, value);
    }

    public float RearAxleSpringForceAtRest
    {
        set => SetSpringForceAtRest(RearAxle, value);
    }

    public float BumpDamping => _bumpDamping;
    public float ReboundDamping => _reboundDamping;
    public float SpringStiffnessAtRest => _springStiffnessAtRest;
    public float SpringEmptyLength => _springEmptyLength;

    /// <summary>Current steering angle of each front wheel, in radians.</summary>
    public float FrontLeftWheelSteeringAngle => _frontWheelSteeringAngleArray[0];
    public float FrontRightWheelSteeringAngle => _frontWheelSteeringAngleArray[1];

    /// <summary>Reads the car's geometry from its model. Returns false if the model lacks a node.</summary>
    public bool Initialize(string[]? damageablePartNames, Dictionary<Collider, LiteDynamics>? damageablePartDynamicsByColliders)
    {
        // An empty array enables damage too; only null disables it.
        bool areDamagesEnabled = damageablePartNames is not null;
        // Stops at the first wheel that fails, so one error is logged. The axles keep their
        // previous geometry, but wheels handled earlier already have their nodes.
        if (
            !TryInitializeWheel(FrontLeftWheel, "FL", areDamagesEnabled, out Vector3 frontLeft)
            || !TryInitializeWheel(FrontRightWheel, "FR", areDamagesEnabled, out Vector3 frontRight)
            || !TryInitializeWheel(RearLeftWheel, "RL", areDamagesEnabled, out Vector3 rearLeft)
            || !TryInitializeWheel(RearRightWheel, "RR", areDamagesEnabled, out Vector3 rearRight)
        )
            return false;

        // The left wheels define the length: with the front at Z = 1.5 and the rear at -1.1, the
        // wheelbase is 2.6 and the rear axle lies at 1.5 - 2.6 = -1.1.
        _wheelBase = frontLeft.Z - rearLeft.Z;
        FrontAxle.LocalPosition = frontLeft.Z;
        RearAxle.LocalPosition = frontLeft.Z - _wheelBase;
        FrontAxle.Radius = FrontLeftWheel.Radius;
        RearAxle.Radius = RearLeftWheel.Radius;
        FrontAxle.Width = frontRight.X - frontLeft.X;
        RearAxle.Width = rearRight.X - rearLeft.X;
        // Height of the car's local origin above the ground: a radius of 0.33 and a hub at Y =
        // 0.30 give 0.03. PlaceWheels reverses this to get the hub's height back, so radius and
        // clearance must be set before it runs.
        FrontAxle.GroundClearance = FrontAxle.Radius - frontLeft.Y;
        RearAxle.GroundClearance = RearAxle.Radius - rearRight.Y;
        PlaceWheels(FrontAxle);
        PlaceWheels(RearAxle);

        // The centre of mass and the steering angles depend on the wheelbase.
        UpdateCenterOfMass();
        UpdateSteeringAngles();
        return true;
    }

    public void PostDeserializeDescription()
    {
        UpdateSpringForcesAtRest();
        UpdateCenterOfMass();
        UpdateSteeringAngles();
        UpdateSuspensionData();
    }

    /// <summary>Adapts the springs to the weight that they carry.</summary>
    public void UpdateSpringForcesAtRest()
    {
        // The weight points down, so its Y is negative. Each force is for a whole axle: 12000 N
        // with a distribution of 0.45 gives 5400 N in front and 6600 N at the rear.
        float weight = MathF.Abs(_dynamics.Weight.Y);
        FrontAxleSpringForceAtRest = weight * _loadDistribution;
        RearAxleSpringForceAtRest = weight * (1f - _loadDistribution);
    }

    public void UpdateSteeringAngles()
    {
        SteeringControl steering = _dynamics.SteeringControl;
        TryComputeSteeringAngles(steering.Angle, out float left, out float right);
        FrontLeftWheel.SetSteeringAngle(_frontWheelSteeringAngleArray[0] = left);
        FrontRightWheel.SetSteeringAngle(_frontWheelSteeringAngleArray[1] = right);
        // Computed separately, so that the visible wheels can turn differently from the simulated
        // ones. These angles go only to the wheels.
        TryComputeSteeringAngles(steering.VisualAngle, out left, out right);
        FrontLeftWheel.SetVisualSteeringAngle(left);
        FrontRightWheel.SetVisualSteeringAngle(right);
    }

    /// <summary>
    /// Computes the angles of the front wheels. Unlike in a real car, the outer wheel turns further. All cars are tuned for this. `float.MaxValue`
    /// stands for no angle.
    /// </summary>
    public bool TryComputeSteeringAngles(float steeringAngle, out float frontLeftWheelSteeringAngle, out float frontRightWheelSteeringAngle)
    {
        frontLeftWheelSteeringAngle = steeringAngle;
        frontRightWheelSteeringAngle = steeringAngle;
        if (steeringAngle == float.MaxValue)
            return false;
        float halfTrack = FrontTrackWidth * 0.5f;
        // Without a track width or wheelbase there is no geometry to correct for, and a zero
        // wheelbase would be a divisor below. Both wheels keep the common angle.
        if (halfTrack == 0f || _wheelBase == 0f)
            return true;
        float slope = MathF.Tan(steeringAngle);
        // Half the track divided by the curve radius. With a track of 1.6, a wheelbase of 2.5 and
        // a slope of 0.2, it is 0.064: the left wheel gets atan(0.2 / 0.936) = 0.211 and the right
        // one atan(0.2 / 1.064) = 0.186. To the left, slope and difference are negative, so the
        // right wheel turns further.
        float difference = halfTrack / _wheelBase * slope;
        frontLeftWheelSteeringAngle = MathF.Atan(slope / (1f - difference));
        frontRightWheelSteeringAngle = MathF.Atan(slope / (1f + difference));
        return true;
    }

    private bool TryInitializeWheel(Wheel wheel, string place, bool areDamagesEnabled, out Vector3 localPosition)
    {
        localPosition = Vector3.Zero;
        if (_dynamics.Transform.FindChildRecursively($"H_Wheel{place}", allowIncompleteName: false) is not { } hotSpot)
            return Fail($"no node \"H_Wheel{place}\"");
        if (hotSpot.FindChildRecursively($"Wheel{place}", allowIncompleteName: false) is not { } node)
            return Fail($"no node \"Wheel{place}\" below \"{hotSpot.Name}\"");
        // The position comes from the hot spot, not from the wheel node below it, and is relative
        // to the hot spot's parent.
        localPosition = hotSpot.LocalPosition;
        wheel.HotSpot = hotSpot;
        wheel.Transform = node;
        return wheel.TryInitialize(areDamagesEnabled) || Fail($"no mesh named \"Rotor\" and \"RES\" below \"{node.Name}\"");

        // Returns false so that a failed check can log and leave in one expression.
        bool Fail(string reason)
        {
            Logger.LogError(nameof(FourWheelElement), $"{_dynamics.Name} has {reason}");
            return false;
        }
    }

    /// <summary>
    /// Centres the wheels on the car: hubs at X = -0.78 and 0.82 in the model give a width of 1.6
    /// and end up at -0.8 and 0.8.
    /// </summary>
    private static void PlaceWheels(Axle axle)
    {
        axle.InitializeTransform();
        float side = axle.Width * 0.5f;
        axle.LeftWheel.HotSpotLocalPosition = new Vector3(-side, axle.LeftWheel.Radius - axle.GroundClearance, axle.LocalPosition);
        axle.RightWheel.HotSpotLocalPosition = new Vector3(side, axle.RightWheel.Radius - axle.GroundClearance, axle.LocalPosition);
    }

    /// <summary>
    /// Places the centre of mass between the axles by the lever rule: with the front axle at 1.5, a
    /// wheelbase of 2.6 and 0.45 of the weight in front, Z is 1.5 - 2.6 * 0.55 = 0.07. X is kept.
    /// </summary>
    private void UpdateCenterOfMass() =>
        _dynamics.LocalCenterOfMass = new Vector3(
            _dynamics.LocalCenterOfMass.X,
            _centerOfMassLocalOffsetY,
            FrontAxle.LocalPosition - _wheelBase * (1f - _loadDistribution)
        );

    private void SetSpringForceAtRest(Axle axle, float force)
    {
        axle.SpringForceAtRest = force;
        UpdateSuspensionData();
    }

    private void UpdateSuspensionData()
    {
        // An axle's value counts for one wheel, hence the factor 2: 3000 in front and 3500 at the
        // rear give 13000.
        _bumpDamping = 2f * (FrontAxle.BumpDamping + RearAxle.BumpDamping);
        _reboundDamping = 2f * (FrontAxle.ReboundDamping + RearAxle.ReboundDamping);
        _springStiffnessAtRest = 2f * (FrontAxle.SpringStiffnessAtRest + RearAxle.SpringStiffnessAtRest);
        _springEmptyLength = (FrontAxle.SpringEmptyLength + RearAxle.SpringEmptyLength) * 0.5f;
    }
}
