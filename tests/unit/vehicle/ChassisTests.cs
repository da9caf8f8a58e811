/*
 * Simulates a Buggy and compares its motion with simple mechanics: 700 kg, a grip of 1.5 and 60
 * frames per second. MakeAwake puts an active car above flat ground, and most driving tests
 * advance it with StepFrames; the thread test uses the ground from MakeHills and calls the
 * simulation itself. Two tests break a wheel, which then moves as a separate body,
 * BrokenWheelDynamics. The storage test writes a chassis to bytes, reads them into a second one
 * and compares what both write.
 */
using Zorvik.Serialization;
using Zorvik.Tests.EnginePhysics;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>A car on its wheels: how it stands, rolls, turns, brakes and loses a wheel.</summary>
public sealed class ChassisTests : EngineTest
{
    private const float Gravity = 9.81f;

    private static Buggy MakeAwake(float speed = 0f, bool areDamagesEnabled = false)
    {
        PhysicsScene.Ground(half: 500f, cells: 50);
        Buggy buggy = Buggy.Make(new Vector3(0f, 0.2f, 0f), areDamagesEnabled);
        // The locked state keeps the car simulated even when it comes to rest.
        buggy.ForceState(DynamicsState.Activated, isStateLocked: true);
        buggy.LongitudinalVelocity = speed;
        return buggy;
    }

    [Fact]
    public void DroppedCarSettlesOnItsSprings()
    {
        Buggy buggy = MakeAwake();
        StepFrames(120);
        Assert.Equal(0f, buggy.Position.Y, 0.01f);
        Assert.True(buggy.Velocity.Length < 0.02f && buggy.UpVector.Y > 0.9999f, $"{buggy.Velocity} {buggy.UpVector}");
        Assert.Equal(4, buggy.Chassis.GetWheelOnGroundCount());
        // The front axle carries 45% of the weight: 700 × 9.81 × 0.45 = 3090 N.
        Assert.Equal(700f * Gravity * 0.45f, buggy.Chassis.FrontAxle.SpringForceAtRest, 1f);
        // At rest, the springs give back in each step what gravity adds in 1/60 s: 114.5 N·s.
        Assert.Equal(700f * Gravity / 60f, buggy.Chassis.SuspensionImpulse.Y, 1f);
    }

    [Fact]
    public void CarRollsWithoutLosingSpeedAndBrakesWithFullGrip()
    {
        Buggy buggy = MakeAwake(speed: 30f);
        StepFrames(60);
        Assert.Equal(30f, buggy.LongitudinalVelocity, 0.05f);
        Assert.Equal(30f / Buggy.WheelRadius, buggy.Chassis.RearLeftWheel.AngularVelocity, 0.2f);
        buggy.BrakePosition = 1f;
        StepFrames(60);
        // A grip of 1.5 slows the car by 14.7 m/s in one second, so 30 m/s become 15.3.
        Assert.Equal(30f - 1.5f * Gravity, buggy.LongitudinalVelocity, 0.3f);
        Assert.Equal(-0.2f, buggy.Chassis.FrontAxle.SlipRatio, 0.01f);
        // The remaining 15.3 m/s take about 1.04 s. The rest of the two seconds shows that the
        // brake holds the car instead of driving it backwards.
        StepFrames(120);
        Assert.InRange(buggy.Velocity.Length, 0f, 0.2f);
    }

    // At low speed, the steering angle determines how fast the car turns. At high speed, the grip does.
    [Theory]
    [InlineData(8f, 0.1f)]
    [InlineData(8f, -0.1f)]
    [InlineData(35f, 0.1f)]
    public void TurnRateIsLimitedBySteeringAngleAndGrip(float speed, float angle)
    {
        Buggy buggy = MakeAwake(speed);
        buggy.SteeringAngle = angle;
        StepFrames(90);
        // At 8 m/s, the wheels ask for 8 × tan(0.1) / 3 = 0.27 rad/s and the grip allows 14.7 / 8
        // = 1.84, so the wheels decide. At 35 m/s it is 1.17 against 0.42, so the grip does. The
        // case is chosen here because it depends on the speed after the 90 frames.
        float byWheels = buggy.LongitudinalVelocity * MathF.Tan(angle) / 3f;
        float byGrip = 1.5f * Gravity / buggy.Velocity.Length;
        Assert.Equal(MathF.Sign(angle), MathF.Sign(buggy.YawVelocity));
        float acceleration = MathF.Abs(buggy.YawVelocity) * buggy.Velocity.Length;
        if (MathF.Abs(byWheels) < byGrip)
            Assert.Equal(byWheels, buggy.YawVelocity, 0.03f);
        else
            Assert.InRange(acceleration, 0.75f * 1.5f * Gravity, 1.1f * 1.5f * Gravity);
        Assert.True(buggy.UpVector.Y > 0.99f);
    }

    [Fact]
    public void BrokenWheelCarriesNoLoadUntilRestart()
    {
        Buggy buggy = MakeAwake(speed: 20f, areDamagesEnabled: true);
        int brokenWheelEvents = 0;
        buggy.EventHandler += (_, eventType) => brokenWheelEvents += eventType == EventType.BrokenWheel ? 1 : 0;
        Wheel wheel = buggy.Chassis.FrontLeftWheel;
        Assert.True(wheel.TryBreakJoint());
        // A second attempt finds the joint already broken, returns false and must not raise
        // another event.
        Assert.False(wheel.TryBreakJoint());
        StepFrames(30);
        Assert.Equal((1, 1), (brokenWheelEvents, buggy.Chassis.GetWheelJointBrokenCount()));
        Assert.Equal((0f, Vector3.Zero), (wheel.LoadImpulse, wheel.SuspensionImpulse));
        Assert.True(wheel.Transform!.Position.IsEqualTo(wheel.BrokenWheelDynamics!.TransformPosition, 0.01f));
        Assert.True(buggy.Velocity.IsFinite() && buggy.Chassis.FrontRightWheel.LoadImpulse > 0f);
        buggy.Restart();
        StepFrames(2);
        Assert.Equal(0, buggy.Chassis.GetWheelJointBrokenCount());
        Assert.True(wheel.Transform.LocalPosition.Length < 0.1f);
    }

    /// <summary>
    /// A broken wheel that still hangs on the car must move along when the car is placed elsewhere. Otherwise the wheel throws the car through the
    /// air.
    /// </summary>
    [Fact]
    public void HangingBrokenWheelMovesWithTeleportedCar()
    {
        Buggy buggy = MakeAwake(speed: 5f, areDamagesEnabled: true);
        Wheel wheel = buggy.Chassis.FrontLeftWheel;
        LiteDynamics broken = wheel.BrokenWheelDynamics!;
        // This joint still ties the wheel to the car after the wheel's own joint has broken. If
        // the wheel stayed 200 m behind, a stiffness of 1000 would pull with 200000 N and speed up
        // a 700 kg car by nearly 5 m/s in one frame.
        broken.AddJoint(
            new SpringJoint(broken, buggy)
            {
                SecondLocalAnchor = wheel.HotSpotLocalPosition,
                BumpDamping = 100f,
                ReboundDamping = 100f,
                Stiffness = 1000f,
            }
        );
        Assert.True(wheel.TryBreakJoint());
        StepFrames(10);
        buggy.SetMotion(
            buggy.Position + new Vector3(0f, 0f, 200f),
            buggy.Rotation,
            initializeTransform: true,
            isRestartTransform: false,
            Vector3.Zero,
            forceRigidBodyTransform: true,
            0f,
            simulationIterationCount: 0,
            raceLapIndexBegin: -1
        );
        for (int i = 0; i < 60; i++)
        {
            StepFrames(1);
            // Checked after each frame, because a short jerk could have died down by the end.
            Assert.InRange(buggy.Velocity.Length, 0f, 6f);
        }
    }

    // Simulates the same drive on the main thread and on worker threads. The ground is uneven, so that outdated raycasts of the wheels would change
    // the drive.
    [Fact]
    public void ChassisMovesIdenticallyOnWorkersAndMainThread()
    {
        (Vector3, Vector3, Quaternion) onMain = Drive(step => step());
        (Vector3, Vector3, Quaternion) onWorkers = Drive(step => Task.Run(step).Wait());
        // The comparison has no tolerance, so the results must not depend on the thread in any
        // digit.
        Assert.True(onMain.Equals(onWorkers), $"{onMain} {onWorkers}");
        // Two cars that stand still would also be equal, so the car must have crossed some of the
        // hills.
        Assert.True(onMain.Item1.Z > 50f);

        static (Vector3, Vector3, Quaternion) Drive(Action<Action> run)
        {
            MeshCollider hills = MakeHills();
            Buggy buggy = Buggy.Make(new Vector3(0f, 1f, 0f));
            buggy.Push = 6000f;
            buggy.SteeringAngle = 0.02f;
            buggy.ForceState(DynamicsState.Activated, isStateLocked: true);
            for (int i = 0; i < 300; i++)
            {
                // PreSimulationUpdate stays on the calling thread in both drives; only
                // UpdateSimulation moves to a worker. Wait ends each step before the next begins,
                // so the steps never overlap.
                buggy.PreSimulationUpdate();
                run(buggy.UpdateSimulation);
            }
            var end = (buggy.Position, buggy.Velocity, buggy.Rotation);
            // Car and hills are removed at once, or the second drive would meet those of the
            // first.
            EngineObject.DestroyNow(buggy.SceneObject);
            EngineObject.DestroyNow(hills.SceneObject);
            return end;
        }
    }

    [Fact]
    public void ChassisWithoutWheelNodeIsNotInitialized()
    {
        Buggy buggy = Buggy.MakeUnplaced();
        // The search asks for the exact name, because the parent node "H_WheelRL" ends in the same
        // letters.
        buggy.Transform.FindChildRecursively("WheelRL", allowIncompleteName: false)!.SceneObject.Name = "Wheel";
        Assert.False(buggy.Chassis.Initialize(null, null));
        ExpectError("Buggy has no node \"WheelRL\" below \"H_WheelRL\"");
    }

    [Theory]
    [InlineData(0.2f, 0.2104f, 0.1906f)]
    [InlineData(-0.2f, -0.1906f, -0.2104f)]
    [InlineData(float.MaxValue, float.MaxValue, float.MaxValue)]
    public void FrontWheelsSteerAtDifferentAngles(float angle, float left, float right)
    {
        FourWheelElement chassis = Buggy.MakeUnplaced().Chassis;
        chassis._wheelBase = 1f;
        chassis.FrontAxle.Width = 0.5f;
        // With a wheel base of 1, the turning centre lies 1 / tan(0.2) = 4.933 to the side. Half
        // the width makes this 4.683 for the left wheel and 5.183 for the right one, so the angles
        // are atan(1 / 4.683) = 0.2104 and atan(1 / 5.183) = 0.1906. For float.MaxValue, the
        // method returns false and passes the value on to both wheels.
        Assert.Equal(angle != float.MaxValue, chassis.TryComputeSteeringAngles(angle, out float frontLeft, out float frontRight));
        Assert.Equal(left, frontLeft, 0.0001f);
        Assert.Equal(right, frontRight, 0.0001f);
    }

    [Fact]
    public void StoredChassisDescriptionAndStateAreLoadedUnchanged()
    {
        Buggy driven = MakeAwake(speed: 15f);
        Buggy other = Buggy.MakeUnplaced();
        driven.SteeringAngle = 0.05f;
        // Chassis, wheel and axle each get a changed value, so that loading has to restore all
        // three levels.
        driven.Chassis._aeroLoadInKgCurve = AnimationCurve.Linear((0f, 0f), (300f, 900f));
        driven.Chassis.RearAxle.RightWheel.LowerStop = -0.2f;
        driven.Chassis.FrontAxle._brakingSlipRatioCurve = AnimationCurve.Constant(-0.3f);
        StepFrames(30);

        byte[] description = Write(driven, WriteDescription);
        byte[] state = Write(driven, (chassis, writer) => chassis.SerializeVariables(writer));
        Assert.NotEqual(description, Write(other, WriteDescription));
        ReadDescription(other, description);
        Assert.Equal(description, Write(other, WriteDescription));
        Assert.Equal(Describe(driven), Describe(other));
        other.Chassis.DeserializeVariables(new SerializationReader(state));
        Assert.Equal(state, Write(other, (chassis, writer) => chassis.SerializeVariables(writer)));

        // The first float after the two axles is the wheel base. NaN makes the description invalid.
        int wheelBase = Write(driven, (chassis, writer) => WriteAxles(chassis, writer)).Length;
        // Here wheelBase is an offset in bytes, found by writing the two axles alone. The array is
        // changed in place, so this must come after the comparisons with it.
        BitConverter.TryWriteBytes(description.AsSpan(wheelBase), float.NaN);
        Assert.Throws<InvalidDataException>(() => ReadDescription(other, description));

        static byte[] Write(Buggy buggy, Action<FourWheelElement, SerializationWriter> write)
        {
            using var stream = new MemoryStream();
            write(buggy.Chassis, new SerializationWriter(stream, false, 0));
            return stream.ToArray();
        }

        static void WriteAxles(FourWheelElement chassis, SerializationWriter writer)
        {
            chassis.FrontAxle.SerializeDescriptionRec(writer);
            chassis.RearAxle.SerializeDescriptionRec(writer);
        }

        static void WriteDescription(FourWheelElement chassis, SerializationWriter writer)
        {
            WriteAxles(chassis, writer);
            chassis.SerializeDescription(writer);
        }

        // Must read in the order in which WriteDescription writes: front axle, rear axle, chassis.
        // The axles are completed after the whole description has been read.
        static void ReadDescription(Buggy buggy, byte[] description)
        {
            var reader = new SerializationReader(description);
            buggy.Chassis.FrontAxle.DeserializeDescriptionRec(reader);
            buggy.Chassis.RearAxle.DeserializeDescriptionRec(reader);
            buggy.Chassis.DeserializeDescription(reader);
            buggy.Chassis.FrontAxle.PostDeserializeDescriptionRec();
            buggy.Chassis.RearAxle.PostDeserializeDescriptionRec();
        }

        static string Describe(Buggy buggy)
        {
            var text = new StringWriter();
            buggy.Chassis.RearAxle.WriteDescriptionFileRec(text);
            buggy.Chassis.WriteDescriptionFile(text);
            return text.ToString();
        }
    }

    private static MeshCollider MakeHills()
    {
        const int cells = 120;
        var corners = new Vector3[(cells + 1) * (cells + 1)];
        var triangles = new List<int>();
        for (int z = 0; z <= cells; z++)
        {
            for (int x = 0; x <= cells; x++)
            {
                int corner = z * (cells + 1) + x;
                int beyond = corner + cells + 1;
                // The grid spans x from -180 to 180 m and z from -30 to 330 m, so a car at the
                // origin has ground behind it and room for 5 s of driving ahead.
                corners[corner] = new Vector3(3f * (x - cells / 2), 0.3f * MathF.Sin(x * 0.7f) * MathF.Sin(z * 0.5f), 3f * (z - 10));
                // The last row and column have no cell beyond them, so their corners start no
                // triangles.
                if (x < cells && z < cells)
                    triangles.AddRange([corner, beyond, corner + 1, corner + 1, beyond, beyond + 1]);
            }
        }
        return PhysicsScene.Mesh("hills", corners, [.. triangles]);
    }
}
