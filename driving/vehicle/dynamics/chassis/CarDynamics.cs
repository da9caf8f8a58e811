/*
 * Builds a car's chassis from a FourWheelElement and a Differential, forwards ground, wheel and
 * suspension queries to the former, and routes the gearbox's output to the axles.
 * InstantiateComponents must run first, because nearly everything here reads the two objects that
 * it creates. Initialize then measures the model, and _Start, _Restart and _LateUpdate pass the
 * vehicle's life cycle on. The overrides of the life cycle call the base class first and raise
 * their events last, so handlers see an updated chassis. A change of drive mode reconnects the
 * shafts through SetDriveMode and Connect.
 */
namespace Zorvik.Vehicle;

/// <summary>The axles that the engine drives.</summary>
public enum DriveMode
{
    FrontWheels = 0,
    RearWheels = 1,
    FourWheels = 2,

    /// <summary>Initial value: the engine isn't connected to an axle yet.</summary>
    Count = 3,
}

/// <summary>A car with four wheels. Adds the chassis to the vehicle, and connects the engine to the driven axles.</summary>
public partial class CarDynamics : Dynamics
{
    private DriveMode _driveMode = DriveMode.Count;

    /// <summary>
    /// Setting it reconnects the shafts at once, even if the mode stays the same.
    /// </summary>
    public DriveMode DriveMode
    {
        get => _driveMode;
        set => SetDriveMode(value);
    }

    /// <summary>
    /// Null before InstantiateComponents and again after Destroy. The forwarding members don't
    /// check for this, so they throw outside this period.
    /// </summary>
    public FourWheelElement FourWheelElement { get; private set; } = null!;

    /// <summary>The centre differential of a car with four-wheel drive.</summary>
    public Differential Differential { get; private set; } = null!;

    /// <summary>
    /// This flag and the next two keep the result of the last TryApplyGroundMaterialData call,
    /// which clears them before it counts the wheels.
    /// </summary>
    public override bool IsOnRoadSide => FourWheelElement.IsOnRoadSide;
    public override bool IsOnOffRoad => FourWheelElement.IsOnOffRoad;
    public override bool IsOnPenaltyMaterial => FourWheelElement.IsOnPenaltyMaterial;
    public override bool IsOnGround => FourWheelElement.IsOnGround;
    public override bool IsOnAir => FourWheelElement.IsOnAir;
    public override bool IsFarFromGround => FourWheelElement.IsFarFromGround;
    public override bool IsGroundForced
    {
        get => FourWheelElement.IsGroundForced;
        set => FourWheelElement.IsGroundForced = value;
    }

    /// <summary>Lateral speed of the rear axle, in m/s. 0 for distant cars, which follow the racing line without the full simulation.</summary>
    public override float Oversteering => FakeSimulationContext.IsActivated ? 0f : FourWheelElement.Oversteering;
    public override float DriftCoefficient => FourWheelElement.DriftCoefficient;
    public override Vector3 LateralFrictionImpulse => FourWheelElement.LateralFrictionImpulse;
    public override Vector3 LateralFrictionAngularImpulse => FourWheelElement.LateralFrictionAngularImpulse;
    public override Vector3 SuspensionImpulse => FourWheelElement.SuspensionImpulse;
    public override Vector3 SuspensionAngularImpulse => FourWheelElement.SuspensionAngularImpulse;
    /// <summary>
    /// UpdatePitchAndRollAngles overwrites the pitch and roll angles on each call, so a value set
    /// here lasts only until then.
    /// </summary>
    public override float PitchAngleInDeg
    {
        get => FourWheelElement.PitchAngleInDeg;
        set => FourWheelElement.PitchAngleInDeg = value;
    }

    public override float RollAngleInDeg
    {
        get => FourWheelElement.RollAngleInDeg;
        set => FourWheelElement.RollAngleInDeg = value;
    }

    public override int GetWheelCount() => FourWheelElement.GetWheelCount();

    public override Wheel[] GetWheels() => FourWheelElement.GetWheels();

    public override int GetWheelOnGroundCount() => FourWheelElement.GetWheelOnGroundCount();

    public override bool AllDrivenWheelsOnGround() => FourWheelElement.AllDrivenWheelsOnGround();

    public override int GetWheelFarFromGroundCount() => FourWheelElement.GetWheelFarFromGroundCount();

    public override bool AllWheelsFarFromGround() => FourWheelElement.AllWheelsFarFromGround();

    public override bool NoWheelFarFromGround() => FourWheelElement.NoWheelFarFromGround();

    public override int GetWheelJointBrokenCount() => FourWheelElement.GetWheelJointBrokenCount();

    public override float ComputeSkiingCoefficient() => FourWheelElement.ComputeSkiingCoefficient();

    /// <summary>
    /// Adds the ground effect's downforce without checking whether the axles touch the ground, and
    /// leaves out ExtraAeroLoadScale. ApplyAeroLoad considers both.
    /// </summary>
    public override float ComputeAeroLoadInKg(float velocityInKmph) => FourWheelElement.ComputeAeroLoadInKg(velocityInKmph);

    protected override void RestoreWheels()
    {
        // Both axles are restored before the broken joints are counted. If a joint is still
        // broken, the setting for the body's ground collision stays as it is.
        FourWheelElement.FrontAxle.RestoreJoints();
        FourWheelElement.RearAxle.RestoreJoints();
        // With all four wheels, the body doesn't touch the ground.
        if (GetWheelJointBrokenCount() == 0)
            DisableGroundCollision(true);
    }

    public override void InstantiateComponents(bool isHero)
    {
        base.InstantiateComponents(isHero);
        FourWheelElement = new FourWheelElement(this);
        Differential = new Differential(this);
        GearBox.Connect();
        Clutch.Connect();
        Engine.Connect();
        // Needs both new objects: even rear-wheel drive accesses the differential, to detach its
        // input shaft.
        SetDriveMode(DriveMode.RearWheels);
        TryRaiseEvent(EventType.ComponentsInstantiated, true);
    }

    /// <summary>
    /// Reads the car's geometry from its model. If the model lacks a node, the car stays uninitialised and the node's name is logged.
    /// </summary>
    public override Dictionary<Collider, LiteDynamics>? Initialize(bool isColliderSimplified, string[]? damageablePartNames)
    {
        Dictionary<Collider, LiteDynamics>? parts = base.Initialize(isColliderSimplified, damageablePartNames);
        // Only ever clears the flag, so a failure in the base class isn't hidden by a successful
        // measurement here. The parts are returned in either case, so the caller has to check
        // IsInitialized.
        if (!FourWheelElement.Initialize(damageablePartNames, parts))
            IsInitialized = false;
        return parts;
    }

    public override void Destroy()
    {
        base.Destroy();
        // Covers a car that never got its components or was already destroyed. The base class has
        // done its own cleanup by then.
        if (FourWheelElement is null)
            return;
        FourWheelElement.Destroy();
        FourWheelElement = null!;
        Differential = null!;
        _motion = null!;
    }

    public void SetDriveMode(DriveMode driveMode)
    {
        Connect(driveMode);
        // Only four-wheel drive passes through the differential. Its data is updated after
        // Connect, because its input shaft must be in place first.
        if (driveMode == DriveMode.FourWheels && IsDriveTrainValidRec())
            Differential.UpdateDataRec();
    }

    public override void ApplyDynamicSettings(DynamicSettings settings)
    {
        base.ApplyDynamicSettings(settings);
        FourWheelElement.SetDynamicSettings(settings);
    }

    public override void UpdateLevelingDataRange(LevelingDataRange levelingDataRange)
    {
        base.UpdateLevelingDataRange(levelingDataRange);
        FourWheelElement.UpdateLevelingDataRange(levelingDataRange);
    }

    protected override void _Start()
    {
        base._Start();
        FourWheelElement.Start();
        TryRaiseEvent(EventType.Start, true);
    }

    protected override void _Restart()
    {
        base._Restart();
        // The chassis has no separate restart; it goes through the same Start as at the beginning.
        FourWheelElement.Start();
        TryRaiseEvent(EventType.Restart, true);
    }

    protected override void _LateUpdate()
    {
        base._LateUpdate();
        FourWheelElement.Update();
        // ValidUpdate comes before Update and is left out while the motion isn't initialised, data
        // is extracted or the car rewinds. Update is raised regardless.
        if (IsMotionInitialized && !HasDataExtracted && !IsRewinding)
            TryRaiseEvent(EventType.ValidUpdate, true);
        TryRaiseEvent(EventType.Update, true);
    }

    /// <summary>Connects the shafts, but doesn't adapt their velocities to each other yet.</summary>
    private void Connect(DriveMode driveMode)
    {
        Shaft output = GearBox.OutputShaft;
        // Each case sets both axles and the differential, so nothing of the previous mode stays
        // connected. The two driven coefficients add up to 1: 1 and 0 with one driven axle, 0.5
        // and 0.5 with two.
        switch (driveMode)
        {
            case DriveMode.FrontWheels:
                // The gearbox drives the axle directly in this mode, so the differential must not
                // stay attached to the same output shaft.
                Differential.SetInputShaft(null);
                Drive(FourWheelElement.FrontAxle, 1f, output);
                Drive(FourWheelElement.RearAxle, 0f, null);
                break;
            case DriveMode.RearWheels:
                Differential.SetInputShaft(null);
                Drive(FourWheelElement.FrontAxle, 0f, null);
                Drive(FourWheelElement.RearAxle, 1f, output);
                break;
            case DriveMode.FourWheels:
                Differential.SetInputShaft(output);
                Drive(FourWheelElement.FrontAxle, 0.5f, Differential.FirstOutputShaft);
                Drive(FourWheelElement.RearAxle, 0.5f, Differential.SecondOutputShaft);
                break;
        }
        _driveMode = driveMode;
    }

    /// <summary>
    /// A null shaft marks an axle that isn't driven. It belongs with a coefficient of 0, and it
    /// also clears IsSimulated.
    /// </summary>
    private static void Drive(Axle axle, float drivenCoefficient, Shaft? shaft)
    {
        axle.IsSimulated = shaft is not null;
        axle.DrivenCoefficient = drivenCoefficient;
        axle.SetInputShaft(shaft);
    }
}
