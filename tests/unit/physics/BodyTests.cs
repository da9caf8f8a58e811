/*
 * Tests rigid bodies by building small scenes from the helpers of PhysicsScene, stepping the game
 * loop and comparing positions and velocities with values worked out by hand. At normal speed one
 * frame is one physics step of 1/60 s, so StepFrames(60) simulates one second. Tests that run
 * several cases in one scene destroy their bodies in between, because leftover ones could collide
 * with the next.
 */
using static Zorvik.Tests.EnginePhysics.PhysicsScene;

namespace Zorvik.Tests.EnginePhysics;

public sealed class BodyTests : EngineTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void BoxFallsAndComesToRest(bool onMesh)
    {
        if (onMesh)
            Ground();
        else
        {
            BoxCollider floor = new SceneObject("floor").AddComponent<BoxCollider>();
            floor.Size = new Vector3(100f, 2f, 100f);
            floor.Center = new Vector3(0f, -1f, 0f);
        }
        RigidBody box = Box(new Vector3(0.3f, 3f, 0.2f));
        box.Transform.EulerAngles = new Vector3(10f, 20f, 30f);
        // After 0.5 s of free fall the box is near 3 - 0.5 × 9.81 × 0.25 ≈ 1.77. At rest, the
        // centre of a box of 1 m is at 0.5.
        StepFrames(30);
        Assert.InRange(box.Position.Y, 1.7f, 1.9f);
        StepFrames(300);
        Assert.Equal(0.5f, box.Position.Y, 0.03f);
        Assert.Equal(0.5f, box.Transform.Position.Y, 0.03f);
        Assert.True(box.IsSleeping && box.Velocity == Vector3.Zero, $"{box.Velocity} {box.AngularVelocity}");
    }

    [Fact]
    public void PileOfBoxesComesToRest()
    {
        Ground();
        var boxes = new List<RigidBody>();
        for (int layer = 0; layer < 6; layer++)
        {
            // Each layer has one box less and is shifted by half the spacing, so a box rests on
            // two others. The last of the 21 boxes is the top one, at 5 + 0.5 = 5.5.
            for (int i = 0; i < 6 - layer; i++)
                boxes.Add(Box(new Vector3(i * 1.02f + layer * 0.51f, 0.6f + layer * 1.05f, 0f)));
        }
        StepFrames(600);
        Assert.All(boxes, box => Assert.True(box.IsSleeping, $"{box.Position} {box.Velocity}"));
        Assert.Equal(5.5f, boxes[^1].Position.Y, 0.15f);
    }

    [Theory]
    [InlineData(CollisionDetection.Continuous, 900f, 0.1f)]
    [InlineData(CollisionDetection.Discrete, 50f, 1.6f)]
    public void FastBodyStopsAtThinWall(CollisionDetection detection, float speed, float size)
    {
        // At 900 m/s the box moves 15 m per step and could jump over the wall without continuous
        // detection. At 50 m/s it moves 0.83 m, less than its size of 1.6 m, so discrete steps
        // still find an overlap.
        Wall(20f);
        RigidBody box = Box(Vector3.Zero, size);
        box.UsesGravity = false;
        box.Detection = detection;
        box.Velocity = new Vector3(0f, 0f, speed);
        StepFrames(60);
        Assert.InRange(box.Position.Z, 19f - size, 20f);

        // The body passes through the wall from behind.
        box.Position = new Vector3(0f, 0f, 30f);
        box.Velocity = new Vector3(0f, 0f, -speed);
        StepFrames(60);
        Assert.True(box.Position.Z < 0f);
    }

    [Fact]
    public void SlidingBoxDoesNotCatchOnMeshSeams()
    {
        // Two meshes side by side, each with seams of its own.
        Ground(half: 20f, cells: 40);
        MeshCollider second = Ground(half: 20f, cells: 40);
        second.Transform.Position = new Vector3(0f, 0f, 40f);
        foreach (CollisionDetection detection in Enum.GetValues<CollisionDetection>())
        {
            RigidBody box = Box(new Vector3(0f, 0.5f, -15f));
            box.GetComponent<BoxCollider>()!.Material.DynamicFriction = 0f;
            box.GetComponent<BoxCollider>()!.Material.StaticFriction = 0f;
            box.Detection = detection;
            box.Velocity = new Vector3(0f, 0f, 60f);
            // 45 frames at 60 m/s are 45 m, from -15 to 30, across the seam between the meshes at
            // z = 20. A box that catches on an edge falls short, hops or tilts.
            StepFrames(45);
            Assert.Equal(30f, box.Position.Z, 0.5f);
            Assert.Equal(0.5f, box.Position.Y, 0.05f);
            Assert.True(Vector3.Angle(box.Transform.Up, Vector3.Up) < 2f);
            EngineObject.DestroyNow(box.SceneObject);
        }
    }

    // If one front corner hits a wall, the car turns its whole front towards the wall. A straight hit doesn't turn the car.
    [Theory]
    [InlineData(0f, 0f, 0f)]
    [InlineData(10f, -3f, -0.5f)]
    [InlineData(-10f, 0.5f, 3f)]
    public void CornerImpactTurnsFrontTowardsWall(float degrees, float leastTurn, float mostTurn)
    {
        Wall(20f);
        RigidBody car = Box(new Vector3(0f, 0.5f, 12f));
        car.GetComponent<BoxCollider>()!.Size = new Vector3(2f, 1f, 4f);
        car.UsesGravity = false;
        car.Detection = CollisionDetection.Continuous;
        car.Rotation = Quaternion.Euler(0f, degrees, 0f);
        car.Velocity = new Vector3(0f, 0f, 40f);
        // Stops at the first step in which the wall slows the car, so the turn is measured right
        // after the impact. The wall is about 6 m ahead of the front, or 9 frames.
        for (int i = 0; i < 60 && car.Velocity.Z > 39f; i++)
            GameLoop.Step();
        Assert.InRange(car.AngularVelocity.Y, leastTurn - 0.1f, mostTurn + 0.1f);
    }

    /// <summary>A car scrapes along a curved wall of many pieces. The car must keep its speed along the wall.</summary>
    [Theory]
    [InlineData(CollisionDetection.Continuous, 2f)]
    [InlineData(CollisionDetection.Continuous, 30f)]
    [InlineData(CollisionDetection.Discrete, 10f)]
    public void CarKeepsSpeedAlongCurvedWall(CollisionDetection detection, float degrees)
    {
        for (int piece = 0; piece < 30; piece++)
        {
            float near = WallAt(piece * 10f);
            float far = WallAt(piece * 10f + 10f);
            float z = piece * 10f;
            // The index order turns the face towards -x, where the car is. That matters because a
            // wall mesh stops bodies from one side only.
            Mesh(
                "wall",
                [new Vector3(near, -1f, z), new Vector3(near, 2f, z), new Vector3(far, 2f, z + 10f), new Vector3(far, -1f, z + 10f)],
                [0, 2, 1, 0, 3, 2]
            );
        }
        RigidBody car = Box(new Vector3(2f, 0.5f, 5f));
        car.GetComponent<BoxCollider>()!.Size = new Vector3(0.8f, 1.1f, 3.4f);
        for (int side = -1; side <= 1; side += 2)
        {
            CapsuleCollider edge = car.SceneObject.AddComponent<CapsuleCollider>();
            edge.Radius = 0.55f;
            edge.Height = 4.5f;
            edge.Axis = 2;
            edge.Center = new Vector3(side * 0.4f, 0f, 0f);
        }
        foreach (SolidCollider part in car.GetComponents<SolidCollider>())
        {
            part.Material.DynamicFriction = 0f;
            part.Material.StaticFriction = 0f;
        }
        car.UsesGravity = false;
        car.Mass = 1200f;
        car.MaxPushOutSpeed = 20f;
        car.Detection = detection;
        // The mass is set first because the tensor depends on it. A hundredfold inertia keeps the
        // car from turning much, so the contact mainly redirects its velocity.
        car.InertiaTensor *= 100f;
        car.Rotation = Quaternion.Euler(0f, degrees, 0f);
        car.Velocity = car.Rotation * Vector3.Forward * 70f;
        for (int i = 0; i < 200; i++)
        {
            GameLoop.Step();
            // The capsules reach 0.4 + 0.55 = 0.95 m to the side, so a limit of 0.8 m allows about
            // 0.15 m of overlap.
            Assert.True(car.Position.X < WallAt(car.Position.Z) - 0.8f, $"{car.Position}");
            // Only the part of the speed that points into the wall may be lost. At 30 degrees, 70
            // × cos 30° ≈ 60.6 m/s must remain, less the tolerance of 0.5.
            Assert.True(car.Velocity.Length > 70f * MathF.Cos(degrees * Maths.ToRadians) - 0.5f, $"{car.Velocity} at {car.Position}");
        }

        static float WallAt(float z) => 5f - z * z * 1e-4f;
    }

    [Fact]
    public void KinematicBodyKeepsPositionAndVelocity()
    {
        RigidBody body = Box(new Vector3(0f, 10f, 0f));
        body.UsesGravity = false;
        body.Velocity = new Vector3(3f, 0f, 0f);
        StepFrames(10);
        Vector3 stopped = body.Position;
        Assert.Equal(0.5f, stopped.X, 1e-3f);
        // A kinematic body keeps its velocities without moving by them. Once released, it covers 3
        // × 10 / 60 = 0.5 m again and turns with the angular velocity that was set meanwhile.
        body.IsKinematic = true;
        body.AngularVelocity = Vector3.Up;
        StepFrames(10);
        Assert.True(body.Position == stopped);
        Assert.True(body.Velocity == new Vector3(3f, 0f, 0f));

        body.Position = new Vector3(0f, 5f, 0f);
        GameLoop.Step();
        Assert.True(body.Position == new Vector3(0f, 5f, 0f));
        body.IsKinematic = false;
        StepFrames(10);
        Assert.Equal(0.5f, body.Position.X, 1e-3f);
        Assert.True(body.Rotation != Quaternion.Identity);
    }

    [Fact]
    public void ChangedMassAndInertiaAffectCollisions()
    {
        RigidBody light = Box(new Vector3(-3f, 0f, 0f));
        RigidBody heavy = Box(new Vector3(3f, 0f, 0f));
        foreach (RigidBody body in new[] { light, heavy })
        {
            body.UsesGravity = false;
            body.AngularDamping = 0f;
        }
        // A cube has the inertia m × a² / 6: 1/6 for 1 kg and 1 m, and 9/6 = 1.5 after the mass
        // changes.
        Assert.Equal(1f / 6f, light.InertiaTensor.X, 1e-4f);
        heavy.Mass = 9f;
        Assert.Equal(1.5f, heavy.InertiaTensor.X, 1e-3f);
        light.Velocity = new Vector3(6f, 0f, 0f);
        StepFrames(120);
        // The momentum of 1 × 6 stays the same. The heavy box gets 0.6 m/s if both stick together
        // and 1.2 m/s in a fully elastic hit, so the range below covers both.
        Assert.Equal(6f, light.Velocity.X + 9f * heavy.Velocity.X, 0.01f);
        Assert.True(heavy.Velocity.X is > 0.5f and < 1.3f);

        // With a hundred times the inertia, a body turns about a hundred times more slowly after the same hit.
        float turn = SpinFromHit(1f);
        float slowTurn = SpinFromHit(100f);
        Assert.InRange(turn / slowTurn, 50f, 200f);

        static float SpinFromHit(float factor)
        {
            RigidBody target = Box(new Vector3(0f, 20f, 0f), 2f);
            // The ball hits 0.9 m beside the centre, close to the target's edge at 1 m, so the hit
            // turns the target.
            RigidBody ball = Box(new Vector3(0.9f, 20f, -2f), 0.2f);
            target.UsesGravity = false;
            ball.UsesGravity = false;
            target.Mass = 100f;
            target.InertiaTensor *= factor;
            ball.Velocity = new Vector3(0f, 0f, 5f);
            StepFrames(30);
            float spin = target.AngularVelocity.Length;
            EngineObject.DestroyNow(target.SceneObject);
            EngineObject.DestroyNow(ball.SceneObject);
            return spin;
        }
    }

    /// <summary>The fence continues below the road. The fence must push the car aside, not down into the road.</summary>
    [Fact]
    public void FenceDoesNotPushCarIntoGround()
    {
        PhysicsScene.Ground();
        PhysicsScene.Mesh("fence", [new(-10f, -1f, 2f), new(-10f, 6f, 2f), new(10f, 6f, 2f), new(10f, -1f, 2f)], [0, 1, 2, 0, 2, 3]);
        // The front is at 1.4 + 2.5 = 3.9, so the car starts 1.9 m deep in the fence. To get free
        // it must move back to -0.5; the last check allows 0.1 m of overlap.
        RigidBody car = Box(new Vector3(0f, 0.25f, 1.4f));
        car.GetComponent<BoxCollider>()!.Size = new Vector3(1.9f, 0.4f, 5f);
        for (int i = 0; i < 120; i++)
        {
            StepFrames(1);
            Assert.InRange(car.Position.Y, 0.1f, 0.5f);
        }
        Assert.InRange(car.Position.Z, -20f, -0.4f);
    }

    [Theory]
    [InlineData(1f)]
    [InlineData(0.1f)]
    public void OverlapsSeparateNoFasterThanMaxPushOutSpeed(float timeScale)
    {
        Clock.TimeScale = timeScale;
        RigidBody a = Box(Vector3.Zero, 4f);
        RigidBody b = Box(new Vector3(0f, 0f, 0.5f), 4f);
        foreach (RigidBody body in new[] { a, b })
        {
            body.UsesGravity = false;
            body.MaxPushOutSpeed = 2f;
        }
        Vector3 before = b.Position - a.Position;
        StepFrames(10);
        // The limit counts for the pair: if each body moved away at 2 m/s, this would be 4.
        float speed = ((b.Position - a.Position).Length - before.Length) / (10f * Clock.FixedStep);
        Assert.InRange(speed, 1f, 2.05f);
    }

    [Fact]
    public void ExtrapolatedTransformIsAheadOfItsBodyBetweenPhysicsSteps()
    {
        RigidBody body = Box(Vector3.Zero);
        body.UsesGravity = false;
        body.Velocity = new Vector3(6f, 0f, 0f);
        body.Interpolation = BodyInterpolation.Extrapolate;
        // The body makes one whole step of 6 / 60 = 0.1 m, and the transform is placed half a step
        // further, at 0.15. The next half completes the second step, so nothing is left to
        // extrapolate.
        GameLoop.Step(1.5 / 60);
        Assert.Equal(0.1f, body.Position.X, 1e-4f);
        Assert.Equal(0.15f, body.Transform.Position.X, 1e-4f);
        GameLoop.Step(0.5 / 60);
        Assert.Equal(0.2f, body.Position.X, 1e-4f);
        Assert.Equal(0.2f, body.Transform.Position.X, 1e-4f);

        body.Transform.Position = new Vector3(0f, 7f, 0f);
        Assert.True(body.Position == new Vector3(0f, 7f, 0f));
        GameLoop.Step();
        Assert.True(body.Position == new Vector3(0.1f, 7f, 0f));
    }

    [Fact]
    public void ChildColliderFollowsBodyUntilDisabled()
    {
        Ground();
        RigidBody body = Box(new Vector3(0f, 0.6f, 0f));
        var part = new SceneObject("part");
        part.Transform.SetParent(body.Transform, keepWorldPlace: false);
        part.Transform.LocalPosition = new Vector3(0f, -2f, 0f);
        SphereCollider foot = part.AddComponent<SphereCollider>();
        Assert.Same(body, foot.Body);
        body.CenterOfMass = Vector3.Zero;
        body.AngularVelocity = Vector3.Zero;
        // The foot reaches 2.5 m below the body, so the body is lifted before the first step. The
        // huge inertia keeps it upright on the round foot.
        body.Position = new Vector3(0f, 4f, 0f);
        body.InertiaTensor = new Vector3(1e6f, 1e6f, 1e6f);
        StepFrames(120);
        Assert.Equal(2.5f, body.Position.Y, 0.05f);
        foot.Enabled = false;
        StepFrames(120);
        Assert.Equal(0.5f, body.Position.Y, 0.05f);
        Assert.Null(foot.Body);
    }
}
