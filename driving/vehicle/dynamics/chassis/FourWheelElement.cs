/*
 * Builds the wheels and axles of a car, links them, and passes each phase of the simulation on to
 * the front and then the rear axle. For each step, PreSimulationUpdate prepares the ground search,
 * and Simulate then applies aerodynamics, axle forces and lateral friction. Start and
 * ClearVelocity handle only free axles, whereas the simulation phases and Destroy include both.
 * The summed lateral impulses are kept until the next step for the properties that report them.
 */
namespace Zorvik.Vehicle;

/// <summary>
/// The values are indices into the wheel array. A wheel's index is twice its axle's index, plus 1
/// on the right side, so the rear right wheel is 2 * 1 + 1 = 3. The constructor and the wheel
/// properties rely on this order.
/// </summary>
public enum FourWheel
{
    FrontLeft = 0,
    FrontRight = 1,
    RearLeft = 2,
    RearRight = 3,
    /// <summary>
    /// Not a wheel, but the length of the wheel array.
    /// </summary>
    Count = 4,
}

/// <summary>
/// The values are indices into the axle array, and Count is its length.
/// </summary>
public enum FourWheelAxle
{
    Front = 0,
    Rear = 1,
    Count = 2,
}

/// <summary>
/// The chassis of a car: two axles, four wheels, aerodynamics and ground. It resets and saves the axles that the engine doesn't drive. The drivetrain
/// does the same for driven axles.
/// </summary>
public sealed partial class FourWheelElement
{
    /// <summary>
    /// Not readonly, because Destroy clears it.
    /// </summary>
    private Dynamics _dynamics;
    private readonly Wheel[] _wheelArray = new Wheel[(int)FourWheel.Count];
    private readonly Axle[] _axleArray = new Axle[(int)FourWheelAxle.Count];

    // Combined impulses of the two axles in the last step.
    private Vector3 _lateralFrictionImpulse;
    private Vector3 _lateralFrictionAngularImpulse;

    /// <summary>
    /// Creates all wheels before the axles, because each axle takes two finished wheels. The
    /// oscillators are created last, when wheels and axles are complete.
    /// </summary>
    public FourWheelElement(Dynamics dynamics)
    {
        _dynamics = dynamics;
        for (int i = 0; i < _wheelArray.Length; i++)
            _wheelArray[i] = new Wheel(dynamics);
        for (int i = 0; i < _axleArray.Length; i++)
        {
            // Axle 0 gets wheels 0 and 1, axle 1 gets wheels 2 and 3.
            Wheel left = _wheelArray[2 * i];
            Wheel right = _wheelArray[2 * i + 1];
            _axleArray[i] = new Axle(dynamics) { LeftWheel = left, RightWheel = right };
            // The wheels of an axle know each other, so that one without ground in reach can take
            // over the ground of the other.
            left.OppositeSideWheel = right;
            right.OppositeSideWheel = left;
        }
        FrontLeftWheel.IsFrontLeft = true;
        FrontRightWheel.IsFrontRight = true;
        RearLeftWheel.IsRearLeft = true;
        RearRightWheel.IsRearRight = true;
        InstantiateOscillators();
    }

    public Axle FrontAxle => _axleArray[0];
    public Axle RearAxle => _axleArray[1];
    public Wheel FrontLeftWheel => _wheelArray[0];
    public Wheel FrontRightWheel => _wheelArray[1];
    public Wheel RearLeftWheel => _wheelArray[2];
    public Wheel RearRightWheel => _wheelArray[3];

    public Axle GetAxle(FourWheelAxle axle) => _axleArray[(int)axle];

    public Wheel GetWheel(FourWheel wheel) => _wheelArray[(int)wheel];

    public int GetWheelCount() => _wheelArray.Length;

    /// <summary>
    /// Returns the internal array, not a copy. Replacing an entry would separate it from the axle
    /// and from the opposite wheel, which keep their own references.
    /// </summary>
    public Wheel[] GetWheels() => _wheelArray;

    /// <summary>
    /// Both axles have to be on the ground. If just one is, as in a wheelie, this is false and
    /// IsOnAir can be false too, so one is not the negation of the other.
    /// </summary>
    public bool IsOnGround => FrontAxle.IsOnGround && RearAxle.IsOnGround;
    public bool IsFrontAxleOnGround => FrontAxle.IsOnGround;
    public bool IsRearAxleOnGround => RearAxle.IsOnGround;
    public bool IsOnAir => FrontAxle.IsOnAir && RearAxle.IsOnAir;
    public bool IsFrontAxleOnAir => FrontAxle.IsOnAir;
    public bool IsRearAxleOnAir => RearAxle.IsOnAir;
    public bool IsFarFromGround => FrontAxle.IsFarFromGround && RearAxle.IsFarFromGround;
    public bool IsFrontAxleFarFromGround => FrontAxle.IsFarFromGround;
    public bool IsRearAxleFarFromGround => RearAxle.IsFarFromGround;
    public bool IsGroundForced
    {
        // Reads the front axle only, because the setter and ForceGround treat both axles alike.
        get => FrontAxle.IsGroundForced;
        set => FrontAxle.IsGroundForced = RearAxle.IsGroundForced = value;
    }

    /// <summary>Lateral speed of the rear axle, in m/s.</summary>
    public float Oversteering => MathF.Abs(RearAxle.LateralVelocity);
    public float DriftCoefficient => RearAxle.DriftCoefficient;
    public Vector3 LateralFrictionImpulse => _lateralFrictionImpulse;
    public Vector3 LateralFrictionAngularImpulse => _lateralFrictionAngularImpulse;
    /// <summary>
    /// Added up from the axles on each access, unlike the lateral impulses, which are stored by
    /// SimulateLateralFriction.
    /// </summary>
    public Vector3 SuspensionImpulse => FrontAxle.SuspensionImpulse + RearAxle.SuspensionImpulse;
    public Vector3 SuspensionAngularImpulse => FrontAxle.SuspensionAngularImpulse + RearAxle.SuspensionAngularImpulse;

    public int GetWheelOnGroundCount() => FrontAxle.GetWheelOnGroundCount() + RearAxle.GetWheelOnGroundCount();

    public int GetWheelFarFromGroundCount() => FrontAxle.GetWheelFarFromGroundCount() + RearAxle.GetWheelFarFromGroundCount();

    public int GetWheelJointBrokenCount() => FrontAxle.GetWheelJointBrokenCount() + RearAxle.GetWheelJointBrokenCount();

    public bool AllWheelsFarFromGround() => FrontAxle.AllWheelsFarFromGround() && RearAxle.AllWheelsFarFromGround();

    public bool NoWheelFarFromGround() => FrontAxle.NoWheelFarFromGround() && RearAxle.NoWheelFarFromGround();

    public bool AllDrivenWheelsOnGround() => AreDrivenWheelsOnGround(FrontAxle) && AreDrivenWheelsOnGround(RearAxle);

    /// <summary>Returns how much the car drives on the wheels of one side, from 0 (even load) to 1 (only these wheels).</summary>
    public float ComputeSkiingCoefficient() =>
        Maths.Clamp01(
            (FrontLeftWheel.ClampedLoadCoefficient - FrontRightWheel.ClampedLoadCoefficient)
                * (RearLeftWheel.ClampedLoadCoefficient - RearRightWheel.ClampedLoadCoefficient)
        );

    /// <summary>
    /// Averages the planes below the two axles. Distances of 2 and 4 give 3, for instance.
    /// </summary>
    public Plane GetAverageGround()
    {
        Plane front = FrontAxle.GetAverageGround();
        Plane rear = RearAxle.GetAverageGround();
        // The distances are halved before they are added. The sum of two distances of
        // float.MaxValue, which a wheel uses for unreachable ground, would otherwise overflow to
        // infinity.
        return new Plane((front.Normal + rear.Normal).Normalized, front.Distance * 0.5f + rear.Distance * 0.5f);
    }

    /// <summary>
    /// Resets the free axles and removes the extra aerodynamic effects. A driven axle is left to
    /// the drivetrain.
    /// </summary>
    public void Start()
    {
        if (FrontAxle.IsFree)
            FrontAxle.StartRec();
        if (RearAxle.IsFree)
            RearAxle.StartRec();
        ExtraAeroDampingScale = 0f;
        ExtraAeroLoadScale = 0f;
    }

    public void PreSimulationUpdate()
    {
        // The probe has to cover the car's surroundings before the wheels cast their rays through
        // it, so this comes before the axles. Wheels skip the ray under the same two conditions,
        // so the probe isn't needed then.
        if (_dynamics.IsSimulationModeNormal && !IsGroundForced)
            _dynamics.GroundProbe.UpdateArea(_dynamics.Position, _dynamics.Velocity);
        FrontAxle.PreSimulationUpdate();
        RearAxle.PreSimulationUpdate();
    }

    public void UpdateGround(float deltaTime, DynamicsSimulationMode mode)
    {
        FrontAxle.UpdateGround(deltaTime, mode);
        RearAxle.UpdateGround(deltaTime, mode);
    }

    /// <summary>
    /// Gives both axles the same plane. The wheels then stop searching for ground themselves until
    /// IsGroundForced is set to false.
    /// </summary>
    public void ForceGround(Vector3 normal, float distance)
    {
        FrontAxle.ForceGround(normal, distance);
        RearAxle.ForceGround(normal, distance);
    }

    public void PreSimulate(float deltaTime)
    {
        FrontAxle.PreSimulate(deltaTime);
        RearAxle.PreSimulate(deltaTime);
    }

    /// <summary>Runs one step of the chassis. The order matters, because each impulse depends on those before it.</summary>
    public void Simulate(float timeStep)
    {
        TryApplyGroundMaterialData(out TrackNetwork.TrackMaterialData? material, out float extraDamping, out float extraLateralDamping);
        float velocity = _dynamics.LongitudinalVelocity;
        // The curves are read by absolute speed, so driving backwards gives the same values as
        // driving forwards. The signed velocity is still passed to the damping below.
        float velocityInKmph = MathF.Abs(velocity) * Constants.MpsToKmph;
        SetAeroFromCurves(velocityInKmph);
        // Converts a force given in kg into an impulse for this step. With a gravity of 9.81 and a
        // step of 0.01 s, the factor is 0.0981, so a load of 100 kg becomes 9.81 Ns.
        float massToImpulse = MathF.Abs(Physics.Gravity.Y) * timeStep;
        TryApplyAeroDampingImpulse(timeStep, velocity, massToImpulse, extraDamping, extraLateralDamping);
        // The other simulation modes skip the resistance and the pitch and roll angles, but still
        // run the aerodynamics, axles and lateral friction.
        if (_dynamics.IsSimulationModeNormal)
        {
            UpdateResistantTorqueCoefficient(FrontAxle);
            UpdateResistantTorqueCoefficient(RearAxle);
            UpdatePitchAndRollAngles(timeStep, material, velocityInKmph);
        }
        ApplyAeroLoad(timeStep, massToImpulse);
        BrakingControl brakes = _dynamics.BrakingControl;
        // Both flags are cleared before the axles run, so that they don't carry over from the
        // previous step.
        brakes.IsTractionControlApplied = false;
        brakes.IsAbsControlApplied = false;
        FrontAxle.Simulate(timeStep);
        RearAxle.Simulate(timeStep);
        // Comes after both axles have been simulated, because it solves them as a pair.
        SimulateLateralFriction();
    }

    public void PostSimulate(float deltaTime) { }

    /// <summary>Raises the event for driving beside the road. Called once per frame.</summary>
    public void Update()
    {
        // The event is raised again on each call for as long as the car stays there, with the same
        // arguments object.
        if (IsOnRoadSide)
            _dynamics.TryRaiseFxEvent(_onRoadSideEventArgs, true);
    }

    public void UpdatePosition()
    {
        FrontAxle.TryUpdatePosition();
        RearAxle.TryUpdatePosition();
    }

    public void UpdateRotation()
    {
        FrontAxle.TryUpdateRotation();
        RearAxle.TryUpdateRotation();
    }

    public void UpdateTransform()
    {
        FrontAxle.TryUpdateTransform();
        RearAxle.TryUpdateTransform();
    }

    /// <summary>Moves the models of the rear wheels, and of the front wheels on the visible side.</summary>
    public void UpdateSceneObjectsTransform(AxleSide visibleSide)
    {
        FrontAxle.UpdateSceneObjectsTransform(visibleSide);
        // Count stands for no particular side here, so the visible side only restricts the front
        // axle.
        RearAxle.UpdateSceneObjectsTransform(AxleSide.Count);
    }

    /// <summary>
    /// Stops the free axles, and then sets the aerodynamic values to those for a standing car.
    /// Otherwise they would still belong to the old speed until the next step.
    /// </summary>
    public void ClearVelocity()
    {
        if (FrontAxle.IsFree)
            FrontAxle.ClearVelocityRec();
        if (RearAxle.IsFree)
            RearAxle.ClearVelocityRec();
        SetAeroFromCurves(0f);
    }

    /// <summary>
    /// Destroys both axles, even a driven one. The chassis can't be simulated afterwards, because
    /// Simulate and PreSimulationUpdate need the dynamics.
    /// </summary>
    public void Destroy()
    {
        FrontAxle.DestroyRec();
        RearAxle.DestroyRec();
        _onRoadSideEventArgs.Destroy();
        _dynamics = null!;
    }

    /// <summary>
    /// Applies the lateral impulses by which the tyres resist sliding. Computes both axles together, because they affect each other.
    /// </summary>
    private void SimulateLateralFriction()
    {
        // Cleared first, so that the properties report zero and not the last step's impulses if
        // the method returns early.
        _lateralFrictionImpulse = Vector3.Zero;
        _lateralFrictionAngularImpulse = Vector3.Zero;
        // The checks stop at the first failure. If either axle has no constraint, or the pair
        // can't be solved, neither axle gets an impulse.
        if (
            FrontAxle.ComputeLateralFrictionConstraint() is not { } front
            || RearAxle.ComputeLateralFrictionConstraint() is not { } rear
            || !front.TryCompute(rear)
        )
            return;
        // The roll coefficient is 1 for the front and -1 for the rear axle, while the pitch
        // coefficient is -1 for both. Keep the signs when changing one of the calls.
        FrontAxle.ApplyLateralFrictionContraint(front, false, out Vector3 frontTurn, antiPitchCoefficient: -1f, antiRollCoefficient: 1f);
        RearAxle.ApplyLateralFrictionContraint(rear, false, out Vector3 rearTurn, antiPitchCoefficient: -1f, antiRollCoefficient: -1f);
        _lateralFrictionImpulse = front.Impulse + rear.Impulse;
        _lateralFrictionAngularImpulse = frontTurn + rearTurn;
    }

    private static bool AreDrivenWheelsOnGround(Axle axle) => axle.IsDriven ? axle.IsOnGround : axle.AllDrivenWheelsOnGround();
}
