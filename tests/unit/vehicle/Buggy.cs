using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>A test vehicle without an engine. It weighs 700 kg, its axles are 3 m apart, and its tyres have a friction of 1.5.</summary>
internal sealed class Buggy : Dynamics
{
    public const float WheelRadius = 0.33f * 0.99f;

    public FourWheelElement Chassis { get; private set; } = null!;
    public float BrakePosition;
    public float SteeringAngle;

    /// <summary>The forward force in newtons.</summary>
    public float Push;

    private readonly CarMotion _motion = new();

    public override BaseMotion Motion => _motion;

    public override BaseMotion CreateMotionInstance() => new CarMotion();

    public override bool IsOnGround => Chassis.IsOnGround;
    public override bool IsOnAir => Chassis.IsOnAir;
    public override bool IsFarFromGround => Chassis.IsFarFromGround;
    public override Vector3 SuspensionAngularImpulse => Chassis.SuspensionAngularImpulse;

    /// <summary>Makes a buggy that stands on its wheels at the position, ready to drive.</summary>
    public static Buggy Make(Vector3 position, bool areDamagesEnabled = false)
    {
        Buggy buggy = MakeUnplaced(areDamagesEnabled);
        buggy.TryStart();
        buggy.SetMotion(position, Quaternion.Identity, true, true, Vector3.Zero, true, 0f, 50, -1);
        buggy.TryLockMotion(false);
        return buggy;
    }

    public static Buggy MakeUnplaced(bool areDamagesEnabled = false)
    {
        var sceneObject = new SceneObject("Buggy");
        sceneObject.AddComponent<RigidBody>();
        foreach (string place in new[] { "FL", "FR", "RL", "RR" })
        {
            float x = place[1] == 'L' ? -0.8f : 0.8f;
            float z = place[0] == 'F' ? 1.5f : -1.5f;
            Transform hotSpot = AddNode(sceneObject.Transform, $"H_Wheel{place}", new Vector3(x, 0.33f, z));
            Transform stator = AddNode(AddNode(hotSpot, $"Wheel{place}", Vector3.Zero), "Stator", Vector3.Zero);
            SceneObject rotor = AddNode(stator, "Rotor_RES", Vector3.Zero).SceneObject;
            rotor.AddComponent<MeshFilter>().SharedMesh = new Mesh
            {
                Vertices = [new(-0.15f, -0.33f, -0.33f), new(0.15f, -0.33f, 0.33f), new(0.15f, 0.33f, 0.33f)],
                Triangles = [0, 1, 2],
            };
            rotor.AddComponent<MeshRenderer>();
        }
        var buggy = sceneObject.AddComponent<Buggy>();
        buggy.InstantiateComponents(isHero: false);
        buggy.Describe();
        Assert.True(buggy.Chassis.Initialize(areDamagesEnabled ? [] : null, null));
        return buggy;
    }

    public override void InstantiateComponents(bool isHero)
    {
        base.InstantiateComponents(isHero);
        Chassis = new FourWheelElement(this);
    }

    public void Describe()
    {
        Mass = 700f;
        InertiaTensorSize = new Vector3(1.8f, 1f, 4f);
        MaxVelocityInKmph = 350f;
        MinVelocityInKmph = -50f;
        FourWheelElement chassis = Chassis;
        chassis._loadDistribution = 0.45f;
        chassis._centerOfMassLocalOffsetY = 0.25f;
        chassis._resistantTorqueCoefficientAgainstAbsSlipRatioCurve = AnimationCurve.Constant(1f);
        chassis._resistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve = AnimationCurve.Constant(1f);
        foreach (Axle axle in new[] { chassis.FrontAxle, chassis.RearAxle })
        {
            Describe(axle);
            axle._lateralFrictionCurve = AnimationCurve.Linear((0f, 1.5f), (90f, 1.5f));
            axle._longitudinalFrictionCurve = AnimationCurve.Constant(1.5f);
            axle._frictionScaleAgainstVelocityInKmphCurve = AnimationCurve.Constant(1f);
            axle._brakingSlipRatioCurve = AnimationCurve.Constant(-0.2f);
            Describe(axle.LeftWheel);
            Describe(axle.RightWheel);
            axle.PostDeserializeDescriptionRec();
        }
        chassis.PostDeserializeDescription();
    }

    public override void ClearVelocity()
    {
        base.ClearVelocity();
        Chassis.ClearVelocity();
    }

    public override BaseMotion SaveMotion(ref BaseMotion motion)
    {
        base.SaveMotion(ref motion);
        return Chassis.SaveMotion((CarMotion)motion);
    }

    public override void SetMotion(BaseMotion motion)
    {
        base.SetMotion(motion);
        Chassis.SetMotion((CarMotion)motion);
    }

    public override void PostSetMotion()
    {
        base.PostSetMotion();
        Chassis.PostSetMotion();
        CheckMotion();
    }

    public override void UpdateWeightImpulse()
    {
        base.UpdateWeightImpulse();
        Chassis?.UpdateSpringForcesAtRest();
    }

    public override void UpdateGround(float deltaTime) => Chassis.UpdateGround(deltaTime, SimulationMode);

    protected override void _Start()
    {
        base._Start();
        Chassis.Start();
    }

    protected override void _Restart()
    {
        base._Restart();
        Chassis.Start();
    }

    protected override void _PreSimulationUpdate()
    {
        base._PreSimulationUpdate();
        Chassis.PreSimulationUpdate();
    }

    protected override void PreSimulate(float deltaTime)
    {
        base.PreSimulate(deltaTime);
        Chassis.PreSimulate(deltaTime);
    }

    protected override void PreSimulateStep(float timeStep)
    {
        base.PreSimulateStep(timeStep);
        BrakingControl.Position = BrakePosition;
        SteeringControl.Angle = SteeringAngle;
        Chassis.UpdateSteeringAngles();
    }

    protected override void SimulateStep(float timeStep)
    {
        base.SimulateStep(timeStep);
        if (!IsActive)
        {
            Chassis.ClearVelocity();
            return;
        }
        Chassis.Simulate(timeStep);
        AddImpulse(ForwardVector * Push * timeStep);
    }

    protected override void PostSimulate(float deltaTime)
    {
        base.PostSimulate(deltaTime);
        BaseMotion motion = _motion;
        SaveMotion(ref motion);
        CheckMotion();
    }

    protected override void UpdateTransform()
    {
        base.UpdateTransform();
        Chassis.UpdateTransform();
    }

    protected override void OnTransformComponentUpdated()
    {
        base.OnTransformComponentUpdated();
        Chassis.UpdateSceneObjectsTransform(AxleSide.Count);
    }

    private static void Describe(Hub hub)
    {
        hub.SetDirection(true);
        hub.Mass = 15f;
        hub.IsBrakingControlEnabled = true;
        if (hub is not Wheel wheel)
            return;
        wheel.SpringStiffnessAtRest = 80000f;
        wheel.BumpDamping = 4000f;
        wheel.ReboundDamping = 6000f;
        wheel.LowerStop = -0.1f;
        wheel.UpperStop = 0.06f;
        wheel.MaxNormalVelocity = 10f;
    }

    private static Transform AddNode(Transform parent, string name, Vector3 localPosition)
    {
        var node = new SceneObject(name);
        node.Transform.SetParent(parent, false);
        node.Transform.LocalPosition = localPosition;
        return node.Transform;
    }
}
