/*
 * Drives a simulated motorcycle and checks its balance, its lean in bends and in the air, its lean
 * rate and that a step allocates no memory. Make builds the bike from a few boxes and numbers,
 * starts it at the origin facing along z, and connects it to a Driver whose pedals and steering a
 * test changes between calls of StepFrames. Lean and Heading turn the bike's axes into degrees,
 * and Describe puts its state into the failure messages.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>A motorcycle on a level road. It weighs 250 kg, including its rider.</summary>
public sealed class MotorCycleTests : EngineTest
{
    [Fact]
    public void MotorCycleStaysUprightExceptWhenItLeansIntoBends()
    {
        var driver = new Driver();
        MotorCycleDynamics bike = Make(driver);
        // Gives the suspension time to settle before the balance is checked.
        StepFrames(60);
        Assert.True(bike.GetWheelOnGroundCount() == 2 && Lean(bike) is > -1f and < 1f, Describe(bike));

        driver.Throttle = 1f;
        StepFrames(240);
        Assert.True(bike.LongitudinalVelocity > 12f && Lean(bike) is > -1f and < 1f, Describe(bike));

        driver.Throttle = 0.2f;
        // Multiplying by the side lets one set of limits serve both directions. The left bend
        // begins with the bike still leaning right, so it must swing through upright within these
        // 60 frames.
        foreach (float side in new[] { 1f, -1f })
        {
            float heading = Heading(bike);
            driver.Steering = 0.5f * side;
            StepFrames(60);
            // Headings jump from 180 to -180 degrees, so a plain subtraction could be wrong by a
            // full turn.
            float turned = Maths.DeltaAngle(heading, Heading(bike));
            Assert.True(
                Lean(bike) * side is > 10f and < 60f && turned * side is > 5f and < 120f && bike.IsOnGround,
                $"{side}: turned {turned}; {Describe(bike)}"
            );
        }

        driver.Steering = 0f;
        driver.Throttle = 0f;
        driver.Brake = 1f;
        StepFrames(150);
        Assert.True(MathF.Abs(bike.LongitudinalVelocity) < 1f && Lean(bike) is > -3f and < 3f, Describe(bike));
    }

    // On the road, the motorcycle would straighten up immediately.
    [Fact]
    public void MotorCycleKeepsItsLeanInAir()
    {
        MotorCycleDynamics bike = Make(new Driver());
        // A roll of -30 degrees lowers the right side, which Lean reports as +30.
        bike.SetMotion(Vector3.Up * 30f, Quaternion.Euler(0f, 0f, -30f), false, false, Vector3.Zero, true, 0f, 0, -1);
        bike.ForceState(DynamicsState.Activated, isStateLocked: false);
        StepFrames(60);
        // A free fall of about one second covers roughly 5 m, so a height below 28 m shows that
        // the bike really fell and wasn't just held in place.
        Assert.True(bike.IsOnAir && bike.Position.Y < 28f && Lean(bike) is > 29f and < 31f, Describe(bike));
    }

    [Fact]
    public void MotorCycleStepAllocatesNothing()
    {
        MotorCycleDynamics bike = Make(new Driver { Throttle = 1f, Steering = 0.3f });
        // Whatever the first frames allocate while the bike gets going falls outside the
        // measurement.
        StepFrames(120);
        Assert.Equal(
            0,
            Allocations.Of(() =>
            {
                for (int i = 0; i < 100; i++)
                    bike.SimulateStep();
            })
        );
    }

    [Fact]
    public void MotorCycleLeansFasterIfFartherFromItsTargetAngle()
    {
        MotorCycleDynamics bike = Make(new Driver());
        bike.MaxLateralLeanAngle = MathF.PI / 4f;
        bike.MaxLateralLeanVelocity = 2f;
        // The first angle is above the second, so the rate is negative. Equal angles give 0.
        Assert.Equal(-1.273f, bike.GetLeanRate(MathF.PI / 4f, 0f), 0.001f);
        Assert.Equal(0f, bike.GetLeanRate(0.3f, 0.3f), 0.001f);
        bike.MaxLateralLeanAngle = 0f;
        // With a largest lean angle of 0 the rate must be exactly 0, not NaN or infinity.
        Assert.Equal(0f, bike.GetLeanRate(1f, 0f));
    }

    /// <summary>
    /// Positive when the bike leans right: its right vector then points down. A Y of -0.5 gives 30
    /// degrees.
    /// </summary>
    private static float Lean(Dynamics bike) => -MathF.Asin(bike.RightVector.Y) * 57.29578f;

    /// <summary>
    /// Zero along z, and growing to the right.
    /// </summary>
    private static float Heading(Dynamics bike) => MathF.Atan2(bike.ForwardVector.X, bike.ForwardVector.Z) * 57.29578f;

    private static string Describe(Dynamics bike) =>
        $"lean {Lean(bike)}, at {bike.Position}, velocity {bike.Velocity}, "
        + $"turning {bike.AngularVelocity}, {bike.GetWheelOnGroundCount()} wheels on the ground, {bike.State}";

    /// <summary>
    /// The order matters: first the nodes of the model, then the components that use them, then the
    /// numbers, then Initialize, and at last starting and placing the bike.
    /// </summary>
    private static MotorCycleDynamics Make(Driver driver)
    {
        // The ground is needed, but not the returned object.
        RoadCar.MakePlain();
        var model = new SceneObject("Bike");
        foreach (string place in new[] { "F", "R" })
        {
            // The wheel boxes are 0.6 m high and centred at 0.3 m, so they just touch the ground
            // at height 0.
            var center = new Vector3(0f, 0.3f, place == "F" ? 0.7f : -0.7f);
            AddNode(model.Transform, $"H_Wheel{place}", center);
            Transform stator = AddNode(AddNode(model.Transform, $"Wheel{place}", center), "Stator", Vector3.Zero);
            AddBox(stator, "Rotor_RES", new Vector3(0.15f, 0.6f, 0.6f));
        }
        AddBox(AddNode(model.Transform, "Bundle", new Vector3(0f, 0.8f, 0f)), "Body", new Vector3(0.4f, 0.6f, 1.6f));
        model.AddComponent<RigidBody>();
        var bike = model.AddComponent<MotorCycleDynamics>();
        bike.InstantiateComponents(isHero: false);
        bike.StartMaxVelocityInKmph = 300f;
        bike.MinVelocityInKmph = -10f;
        bike.LocalCenterOfMass = new Vector3(0f, 0.5f, 0f);
        bike.SteeringControl._maxVelocityCurve = AnimationCurve.Constant(4f);
        // The largest steering angle shrinks from 30 degrees at 0 to 0.1 at 300.
        bike.SteeringControl._maxAngleInDegCurve = AnimationCurve.Linear(
            (0f, 30f),
            (20f, 14f),
            (50f, 3.5f),
            (75f, 1.8f),
            (150f, 0.45f),
            (300f, 0.1f)
        );
        foreach (Wheel wheel in new[] { bike.TwoWheelElement.FrontWheel, bike.TwoWheelElement.RearWheel })
        {
            wheel.Mass = 12f;
            wheel.SpringStiffnessAtRest = 25000f;
            wheel.BumpDamping = 1500f;
            wheel.ReboundDamping = 2000f;
            wheel.LowerStop = -0.1f;
            wheel.UpperStop = 0.1f;
            wheel.MaxNormalVelocity = 10f;
        }
        // Start and end values are equal, so the mass and inertia are the same anywhere between
        // them.
        bike.StartMass = 250f;
        bike.EndMass = 250f;
        bike.StartInertiaTensorSize = new Vector3(0.6f, 1.2f, 1.8f);
        bike.EndInertiaTensorSize = new Vector3(0.6f, 1.2f, 1.8f);
        DriveTrain.Describe(bike, GearBoxType.Automatic);
        bike.Engine.IsValid = true;
        bike.Clutch.IsValid = true;
        bike.GearBox.IsValid = true;
        bike.TwoWheelElement.RearWheel.IsValid = true;
        bike.Engine.PostDeserializeDescriptionRec();
        bike.Initialize(isColliderSimplified: false, damageablePartNames: null);
        // Stops here if the bike couldn't be built, instead of letting a test fail later with a
        // misleading message about its lean.
        Assert.True(bike.IsInitialized);
        bike.Inputs = driver;
        bike.DisableGroundCollision();
        bike.TryStart();
        bike.SetMotion(Vector3.Zero, Quaternion.Identity, true, true, Vector3.Zero, true, 0f, 50, -1);
        bike.TryLockMotion(false);
        return bike;
    }

    private static Transform AddNode(Transform parent, string name, Vector3 localPosition)
    {
        var node = new SceneObject(name);
        node.Transform.SetParent(parent, false);
        // Set after the parent, so that the position is measured from the parent and not from the
        // scene's origin.
        node.Transform.LocalPosition = localPosition;
        return node.Transform;
    }

    private static void AddBox(Transform parent, string name, Vector3 size)
    {
        SceneObject part = AddNode(parent, name, Vector3.Zero).SceneObject;
        // A single triangle is enough to span the box: its corners include the lowest and the
        // highest one, so the mesh's bounds have the full size.
        part.AddComponent<MeshFilter>().SharedMesh = new Mesh
        {
            Vertices = [size * -0.5f, new Vector3(size.X, -size.Y, size.Z) * 0.5f, size * 0.5f],
            Triangles = [0, 1, 2],
        };
        part.AddComponent<MeshRenderer>();
    }
}
