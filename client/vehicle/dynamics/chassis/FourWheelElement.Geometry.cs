namespace Zorvik.Vehicle;

/// <summary>How a car is built: where its wheels are, where its weight is, and how its front wheels steer.</summary>
public sealed partial class FourWheelElement
{
    private float[] _frontWheelSteeringAngleArray = new float[2];

    // Sums over the four wheels, for displays.
    private float _bumpDamping, _reboundDamping, _springStiffnessAtRest, _springEmptyLength;
    internal float _wheelBase;

    /// <summary>The distance between the axles, in metres.</summary>
    public float WheelBase => _wheelBase;

    /// <summary>The share of the weight on the front axle.</summary>
    internal float _loadDistribution;
    internal float _centerOfMassLocalOffsetY;
    public float FrontAxleLocalPosition => FrontAxle.LocalPosition;
    public float RearAxleLocalPosition => RearAxle.LocalPosition;
    public float FrontTrackWidth => FrontAxle.Width;
    public float RearTrackWidth => RearAxle.Width;
    public float FrontAxleSpringForceAtRest { set => SetSpringForceAtRest(FrontAxle, value); }
    public float RearAxleSpringForceAtRest { set => SetSpringForceAtRest(RearAxle, value); }
    public float BumpDamping => _bumpDamping;
    public float ReboundDamping => _reboundDamping;
    public float SpringStiffnessAtRest => _springStiffnessAtRest;
    public float SpringEmptyLength => _springEmptyLength;

    /// <summary>How far each front wheel steers now, in radians.</summary>
    public float FrontLeftWheelSteeringAngle => _frontWheelSteeringAngleArray[0];
    public float FrontRightWheelSteeringAngle => _frontWheelSteeringAngleArray[1];

    /// <summary>
    /// Takes the geometry from the model: a hot spot for each wheel, with the wheel below it. It replaces what the description said.
    /// False, with the missing node named in the log, for a model that is no car.
    /// </summary>
    public bool Initialize(string[]? damageablePartNames, Dictionary<Collider, LiteDynamics>? damageablePartDynamicsByColliders)
    {
        bool areDamagesEnabled = damageablePartNames is not null;
        if (!TryInitializeWheel(FrontLeftWheel, "FL", areDamagesEnabled, out Vector3 frontLeft)
            || !TryInitializeWheel(FrontRightWheel, "FR", areDamagesEnabled, out Vector3 frontRight)
            || !TryInitializeWheel(RearLeftWheel, "RL", areDamagesEnabled, out Vector3 rearLeft)
            || !TryInitializeWheel(RearRightWheel, "RR", areDamagesEnabled, out Vector3 rearRight)) return false;

        _wheelBase = frontLeft.Z - rearLeft.Z;
        FrontAxle.LocalPosition = frontLeft.Z;
        RearAxle.LocalPosition = frontLeft.Z - _wheelBase;
        FrontAxle.Radius = FrontLeftWheel.Radius;
        RearAxle.Radius = RearLeftWheel.Radius;
        FrontAxle.Width = frontRight.X - frontLeft.X;
        RearAxle.Width = rearRight.X - rearLeft.X;
        FrontAxle.GroundClearance = FrontAxle.Radius - frontLeft.Y;
        RearAxle.GroundClearance = RearAxle.Radius - rearRight.Y;
        PlaceWheels(FrontAxle);
        PlaceWheels(RearAxle);

        // Both follow from the wheel base.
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

    /// <summary>The springs carry the weight, so they change with it.</summary>
    public void UpdateSpringForcesAtRest()
    {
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
        TryComputeSteeringAngles(steering.VisualAngle, out left, out right);
        FrontLeftWheel.SetVisualSteeringAngle(left);
        FrontRightWheel.SetVisualSteeringAngle(right);
    }

    /// <summary>
    /// The largest number stands for no angle, for both wheels too; the answer is then false. Steering to the right turns the left wheel,
    /// which is the outer one, further; the handling of all cars is tuned with it.
    /// </summary>
    public bool TryComputeSteeringAngles(float steeringAngle, out float frontLeftWheelSteeringAngle, out float frontRightWheelSteeringAngle)
    {
        frontLeftWheelSteeringAngle = frontRightWheelSteeringAngle = steeringAngle;
        if (steeringAngle == float.MaxValue) return false;
        float halfTrack = FrontTrackWidth * 0.5f;
        if (halfTrack == 0f || _wheelBase == 0f) return true;
        float slope = MathF.Tan(steeringAngle), difference = halfTrack / _wheelBase * slope;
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
        localPosition = hotSpot.LocalPosition;
        wheel.HotSpot = hotSpot;
        wheel.Transform = node;
        return wheel.TryInitialize(areDamagesEnabled) || Fail($"no mesh named \"Rotor\" and \"RES\" below \"{node.Name}\"");

        bool Fail(string reason)
        {
            Logger.LogError(nameof(FourWheelElement), $"{_dynamics.Name} has {reason}");
            return false;
        }
    }

    private static void PlaceWheels(Axle axle)
    {
        axle.InitializeTransform();
        float side = axle.Width * 0.5f;
        axle.LeftWheel.HotSpotLocalPosition = new Vector3(-side, axle.LeftWheel.Radius - axle.GroundClearance, axle.LocalPosition);
        axle.RightWheel.HotSpotLocalPosition = new Vector3(side, axle.RightWheel.Radius - axle.GroundClearance, axle.LocalPosition);
    }

    private void UpdateCenterOfMass() => _dynamics.LocalCenterOfMass = new Vector3(
        _dynamics.LocalCenterOfMass.X, _centerOfMassLocalOffsetY, FrontAxle.LocalPosition - _wheelBase * (1f - _loadDistribution));

    private void SetSpringForceAtRest(Axle axle, float force)
    {
        axle.SpringForceAtRest = force;
        UpdateSuspensionData();
    }

    private void UpdateSuspensionData()
    {
        _bumpDamping = 2f * (FrontAxle.BumpDamping + RearAxle.BumpDamping);
        _reboundDamping = 2f * (FrontAxle.ReboundDamping + RearAxle.ReboundDamping);
        _springStiffnessAtRest = 2f * (FrontAxle.SpringStiffnessAtRest + RearAxle.SpringStiffnessAtRest);
        _springEmptyLength = (FrontAxle.SpringEmptyLength + RearAxle.SpringEmptyLength) * 0.5f;
    }
}
