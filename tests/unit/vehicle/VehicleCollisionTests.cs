/*
 * Tests what happens when carts touch walls, the ground and each other: the shape of their
 * colliders, the events raised for a contact, parts that break off, and the rules by which
 * collisions are ignored. Typically a test places carts with VehicleModel, makes a wall known to
 * them with AddWall, sets a velocity or a push, and steps frames. Two tests skip the physics and
 * pass contacts built by Touch straight to a CollisionContext. The last test requires that worker
 * threads don't change the outcome.
 */
using Zorvik.Tests.EnginePhysics;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class VehicleCollisionTests : EngineTest
{
    /// <summary>
    /// The forward direction of a cart that is turned by 90 degrees around the vertical axis.
    /// </summary>
    private static readonly Vector3 East = new(1f, 0f, 0f);

    [Theory]
    [InlineData(0f)]
    [InlineData(130f)]
    public void ColliderFitsModelAtAnyRotation(float degrees)
    {
        Cart cart = VehicleModel.MakeCart(new Vector3(3f, 2f, 1f), Quaternion.AngleAxis(degrees, Vector3.Up));
        // The bounds are in the cart's own space, so position and rotation must not change them.
        Bounds bounds = cart.Collider.LocalBounds;
        Assert.True(
            bounds.Size.IsEqualTo(new Vector3(2f, 1f, 4.6f), 0.001f) && bounds.Center.IsEqualTo(new Vector3(0f, 0.6f, 0f), 0.001f),
            $"{bounds}"
        );
        BoxCollider[] boxes = cart.GetComponents<BoxCollider>();
        Assert.Equal((2, 4), (boxes.Length, cart.GetComponents<CapsuleCollider>().Length));
        Assert.True(boxes[0].Size.IsEqualTo(new Vector3(1.8f, 0.2f, 0.4f), 0.001f), $"{boxes[0].Size}");
        Assert.True(boxes[1].Size.IsEqualTo(new Vector3(1.15f, 0.85f, 3.75f), 0.001f), $"{boxes[1].Size}");
        // The top of the body matches the top of the bounds: 0.6 + 1 / 2 = 1.1.
        Assert.Equal(1.1f, boxes[1].Center.Y + boxes[1].Size.Y / 2f, 0.001f);
        // The ray runs straight down through the cart and still finds nothing, so ray casts must
        // leave out the cart's own colliders.
        Assert.False(Physics.RayCast(cart.Position + Vector3.Up * 5f, Vector3.Down, 10f, out _));
    }

    [Fact]
    public void WallContactRaisesImpactFrictionAndExit()
    {
        Cart cart = VehicleModel.MakeCart(new Vector3(0f, 0f, 0f));
        AddWall(cart, PhysicsScene.Wall(z: 6f, half: 40f));
        var collisions = new List<CollisionEventArgs>();
        var types = new List<CollisionType>();
        // Stays true only if each impact is frontal. The check of the event order below proves
        // that there was an impact at all.
        bool isFrontal = true;
        cart.AreFxEventsRaised = true;
        cart.FxEventHandler += (_, data) =>
        {
            if (data is not CollisionEventArgs collision)
                return;
            types.Add(collision.CollisionType);
            if (collision.CollisionType == CollisionType.Impact)
                isFrontal &= collision.IsCollidingWall && collision.IsFrontCollision && collision.NormalVelocityInKmph > 1f;
        };
        cart.Velocity = new Vector3(5f, 0f, 10f);
        // The push holds the cart against the wall after the impact, so that the contact lasts and
        // friction is reported again and again.
        cart.Push = new Vector3(0f, 0f, 10f);
        StepFrames(40);
        Assert.True(cart.Collider.IsCollidingWall);
        // The cart's front is 2.3 m ahead of its centre, so it should come to rest at about 6 -
        // 2.3 = 3.7.
        Assert.InRange(cart.Position.Z, 3f, 4.2f);
        cart.Push = Vector3.Zero;
        cart.Velocity = new Vector3(0f, 0f, -10f);
        StepFrames(30);
        Assert.False(cart.Collider.IsCollidingWall);
        // Friction is left out because its count depends on the timing. More than 10 events in
        // total mean at least nine of friction.
        Assert.Equal([CollisionType.Impact, CollisionType.Exit], types.Where(type => type != CollisionType.Friction));
        Assert.True(types.Count > 10 && types[^1] == CollisionType.Exit);
        Assert.True(isFrontal);
    }

    // Speeds into the wall and along it, in km/h.
    [Theory]
    [InlineData(90f, 0f, 1f)]
    [InlineData(30f, 90f, 0.316f)]
    [InlineData(3f, 90f, 0.033f)]
    public void ImpactEventContainsVelocitiesAndSlowdown(float into, float along, float slowdown)
    {
        Cart cart = VehicleModel.MakeCart(Vector3.Zero);
        // The gap to the cart's front is 0.9 m. Even at 3 km/h, or 0.83 m/s, it is crossed in
        // about 65 frames, well within the limit of 120 below.
        AddWall(cart, PhysicsScene.Wall(z: 3.2f, half: 90f));
        cart.AreFxEventsRaised = true;
        (float Into, float Along, float Slowdown, bool IsFront)? impact = null;
        cart.FxEventHandler += (_, data) =>
        {
            if (data is CollisionEventArgs { CollisionType: CollisionType.Impact } hit)
                impact = (hit.NormalVelocityInKmph, hit.TangentialVelocityInKmph, hit.SlowdownCoefficient, hit.IsFrontCollision);
        };
        cart.Push = new Vector3(0f, 0f, 1f);
        cart.Velocity = new Vector3(along, 0f, into) / 3.6f;
        for (int i = 0; i < 120 && impact is null; i++)
            StepFrames(1);
        Assert.Equal(into, impact!.Value.Into, 3f);
        Assert.Equal(along, impact.Value.Along, 3f);
        // The slowdown is the share of the speed that points into the wall: 30 / sqrt(30² + 90²) =
        // 0.316. A head-on impact gives 1.
        Assert.Equal(slowdown, impact.Value.Slowdown, 0.04f);
        Assert.True(impact.Value.IsFront);
    }

    // Contacts that are less than 0.2 s apart count as one collision.
    [Theory]
    [InlineData(11, "Impact Friction")]
    [InlineData(17, "Impact Exit Impact")]
    public void BrieflyInterruptedContactIsOneImpact(int stepsApart, string expected)
    {
        Cart cart = VehicleModel.MakeCart(Vector3.Zero);
        var context = new CollisionContext(cart);
        context.PostDeserializeDescription();
        context.Start();
        var types = new List<CollisionType>();
        for (int step = 0; step <= stepsApart; step++)
        {
            // Contact exists only in the first and the last step. At 60 steps per second, 11 steps
            // are 0.18 s and count as the same collision, whereas 17 steps are 0.28 s, so an exit
            // is raised in between and the second contact is a new impact.
            if (step == 0 || step == stepsApart)
                context.TryAddCollision(Touch(cart, Vector3.Forward * 3f), null, null);
            if (context.TryUpdateEventArgsToRaise(out CollisionEventArgs? data))
                types.Add(data!.CollisionType);
            if (context.HasToBeSimulated())
                context.Simulate(1f / 60f);
        }
        Assert.Equal(expected, string.Join(' ', types));
    }

    [Theory]
    [InlineData(0.9f, 0f)]
    [InlineData(1.1f, 0.55f)]
    public void NearbyContactPointsAreMerged(float apart, float middle)
    {
        Cart cart = VehicleModel.MakeCart(Vector3.Zero);
        var context = new CollisionContext(cart);
        context.Start();
        Vector3 point = new(0f, 0.5f, 5f);
        // At 0.9 m the second point is merged into the first, so X stays 0. At 1.1 m both points
        // count, and their middle is at 0.55. Moving it back to the front scales it to 0.55 * 2.3
        // / 5 = 0.253.
        context.TryAddCollision(Touch(cart, point, point + Vector3.Right * apart), null, null);
        Assert.True(context.TryUpdateEventArgsToRaise(out CollisionEventArgs? data));
        // The contact is 5 m ahead, outside the cart. The reported position is moved back to the cart's front at 2.3 m.
        Assert.Equal(middle * 2.3f / 5f, data!.LocalPosition.X, 0.01f);
        Assert.Equal(Vector3.Back, data.Normal);
    }

    /// <summary>
    /// Builds a contact by hand, without a wall in the scene. The cart's own box is used for both
    /// sides, and the normal points backwards, as it would from a wall ahead.
    /// </summary>
    private static ContactReport Touch(Cart cart, params Vector3[] points)
    {
        var report = new ContactReport();
        Collider own = cart.GetComponent<BoxCollider>()!;
        report.Begin(own, step: 0);
        foreach (Vector3 point in points)
            report.Add(new ContactPoint(point, Vector3.Back, 0f, own, own));
        return report;
    }

    [Fact]
    public void DamageablePartsHitWallsDespiteDisabledWallCollision()
    {
        Cart cart = VehicleModel.MakeCart(Vector3.Zero);
        AddWall(cart, PhysicsScene.Wall(z: 6f, half: 40f));
        cart.DisableWallCollision();
        // The first box belongs to the breakable parts and keeps hitting walls. The second one is
        // the body.
        Assert.Equal([false, true], cart.GetComponents<BoxCollider>().Select(box => box.IgnoresWalls));
        Assert.True(cart.TryBreakDamageablePart("Wing", out LiteDynamics? wing));
        // A part that is already broken off can't break a second time.
        Assert.False(cart.TryBreakDamageablePart(wing!));
        cart.Velocity = new Vector3(0f, 0f, 10f);
        StepFrames(90);
        // In 90 frames at 10 m/s the cart covers about 15 m, so it must have passed the wall at 6
        // m.
        Assert.True(cart.Position.Z > 10f, $"{cart.Position}");

        // Parts that can break off still collide with the first wall. They only ignore walls that are added from now on.
        MeshCollider late = PhysicsScene.Wall(z: 40f, half: 40f);
        cart.MeshColliderToMaterial!.AddMeshCollider(late, new TrackMaterialData { PhysicMaterial = DataAsset.Create<PhysicsMaterial>() });
        // The first box ignores just the new wall, by a separate entry, while the body ignores
        // walls in general. Enabling the collision again must undo both.
        Assert.Equal([(false, true), (true, true)], cart.GetComponents<BoxCollider>().Select(box => (box.IgnoresWalls, box.Ignores(late))));
        cart.EnableWallCollision();
        Assert.DoesNotContain(cart.GetComponents<BoxCollider>(), box => box.IgnoresWalls || box.Ignores(late));
    }

    // The track may turn a wall into ground at any time. A car's body only collides with the ground while the car is flying.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WallTurnedIntoGroundCollidesOnlyWithFlyingCar(bool isFlying)
    {
        Cart cart = VehicleModel.MakeCart(Vector3.Zero);
        MeshCollider wall = PhysicsScene.Wall(z: 6f, half: 40f);
        AddWall(cart, wall);
        cart.IsFlying = isFlying;
        cart.DisableWallCollision();
        // The wall is registered a second time, now as ground, after wall collisions were
        // disabled. The flying car must hit it nevertheless, so the earlier state of ignoring
        // walls must not carry over to ground.
        cart.MeshColliderToMaterial!.AddMeshCollider(
            wall,
            new TrackMaterialData { IsGround = true, PhysicMaterial = DataAsset.Create<PhysicsMaterial>() }
        );
        cart.Velocity = new Vector3(0f, 0f, 10f);
        StepFrames(90);
        Assert.True((cart.Position.Z > 10f) == !isFlying, $"{cart.Position}");
    }

    [Theory]
    [InlineData(1f)]
    [InlineData(0.5f)]
    public void BrokenPartFallsCorrectlyAtAnyTimeScale(float timeScale)
    {
        // There is no ground in this scene, so nothing stops the wing while it falls.
        Cart cart = VehicleModel.MakeCart(new Vector3(0f, 50f, 0f));
        DynamicsManager.Instance.TimeScale = timeScale;
        cart.Velocity = new Vector3(0f, 0f, 10f);
        StepFrames(1);
        Assert.True(cart.TryBreakDamageablePart("Wing", out LiteDynamics? wing));
        StepFrames(60);
        // The manager is shared, so the time scale is reset before the assertion, which might
        // otherwise leave it changed for other tests.
        DynamicsManager.Instance.TimeScale = 1f;
        // The 60 frames last one second, or half a second of simulated time at a scale of 0.5. The
        // wing then reaches half the falling speed.
        Assert.Equal(Physics.Gravity.Y * timeScale, wing!.Velocity.Y, 0.3f);
    }

    [Fact]
    public void BrokenPartHasNoColliderUntilRestart()
    {
        Cart cart = VehicleModel.MakeCart(Vector3.Zero);
        BoxCollider box = cart.GetComponents<BoxCollider>()[0];
        cart.IsPartBreakingDisabled = true;
        Assert.False(cart.TryBreakDamageablePart("Front", out _));
        cart.IsPartBreakingDisabled = false;
        Assert.True(cart.TryBreakDamageablePart("Front", out _));
        // Switching the collision off and on enables the colliders again, but must leave out the
        // box of the broken part. That box returns with Restart.
        cart.HasCollision = false;
        cart.HasCollision = true;
        Assert.True(cart.HasBrokenPart && !box.Enabled && cart.HasRigidBodyCollision);
        cart.Restart();
        Assert.True(!cart.HasBrokenPart && box.Enabled);
    }

    [Fact]
    public void CarWithoutDamageablePartsCanLoseWheel()
    {
        Cart cart = VehicleModel.MakeCart(Vector3.Zero, hasParts: false);
        var wheel = new LiteDynamics("Wheel", cart, new SceneObject("Wheel").Transform, Vector3.Zero);
        // The geometry attaches itself to the wheel in its constructor, so the object isn't needed
        // any further.
        _ = new CylinderGeometry(wheel, Axis.Lateral, 0.3f, 0.2f);
        Assert.True(cart.TryBreakDamageablePart(wheel));
        // Switching the collision must also work when the broken part has no box among the cart's
        // damageable parts.
        cart.HasCollision = false;
        cart.HasCollision = true;
        Assert.True(cart.HasRigidBodyCollision);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CarsCollideUnlessOneIsGhost(bool isGhost)
    {
        Cart a = VehicleModel.MakeCart(Vector3.Zero);
        // With a length of 4.6 m each, the carts are 3.4 m apart and touch after about 20 of the
        // 60 frames.
        Cart b = VehicleModel.MakeCart(new Vector3(0f, 0f, 8f));
        if (isGhost)
            b.DisableOpponentCollision();
        a.Velocity = new Vector3(0f, 0f, 10f);
        bool isTouching = false;
        for (int i = 0; i < 60; i++)
        {
            StepFrames(1);
            // The contact may be short, so it is collected over all frames instead of being read
            // at the end.
            isTouching |= a.Collider.IsCollidingOpponent && ReferenceEquals(a.Collider.OpponentDynamics, b);
        }
        Assert.Equal(!isGhost, isTouching);
        // A cart that is held up by the other one can't get past 9 m, while a free one covers 10
        // m.
        Assert.Equal(isGhost, a.Position.Z > 9f);
    }

    // The cars only collide again a short time after both have enabled the collision.
    [Fact]
    public void CollisionStaysDisabledUntilBothCarsEnableIt()
    {
        Cart a = VehicleModel.MakeCart(Vector3.Zero);
        Cart b = VehicleModel.MakeCart(new Vector3(30f, 0f, 0f));
        bool areGhosts = false;
        foreach (Cart cart in new[] { a, b })
            cart.Collider.CollisionIgnoreStateEventHandler += (isIgnored, _, _) => areGhosts = isIgnored;
        // Requests are kept by cart and by requester, here null and this test. The collision
        // returns when all of them have been withdrawn.
        a.DisableCollisionWith(b, null);
        b.DisableCollisionWith(a, this);
        a.DisableCollisionWith(b, this);
        StepFrames(1);
        Assert.True(a.Rigidbody!.IsIgnoring(b.Rigidbody!));
        a.EnableCollisionWith(b, null);
        a.EnableCollisionWith(b, this);
        // 90 frames are longer than the delay, as the last wait below shows. The collision is
        // therefore still off because of b's request and not because of the delay.
        StepFrames(90);
        Assert.True(areGhosts && a.Rigidbody.IsIgnoring(b.Rigidbody!));
        b.EnableCollisionWith(a, this);
        // After 0.5 s the delay is still running. After 1.5 s it has passed.
        StepFrames(30);
        Assert.True(areGhosts && a.Rigidbody.IsIgnoring(b.Rigidbody!));
        StepFrames(60);
        Assert.False(areGhosts || a.Rigidbody.IsIgnoring(b.Rigidbody!) || a.Collider.IsIgnoringDynamicsCollider(b, null));

        a.DisableCollisionWith(b, this);
        StepFrames(1);
        // Destroying a cart must remove the requests that concern it, even though nobody withdraws
        // them.
        EngineObject.DestroyNow(b.SceneObject);
        StepFrames(2);
        Assert.False(a.Collider.IsIgnoringDynamicsCollider(b, null));
    }

    [Theory]
    [InlineData(10f, 0f, 5.4f, 0f)]
    [InlineData(-10f, 0f, -5.4f, 0f)]
    [InlineData(2.3f, 0f, 0f, 0.5f)]
    [InlineData(-2.3f, 0f, 0f, -0.5f)]
    [InlineData(0f, 0f, 0f, -1f)]
    public void OverlapIsMeasuredAlongCarAxes(float ahead, float aside, float gap, float overlap)
    {
        Cart car = VehicleModel.MakeCart(Vector3.Zero, Quaternion.AngleAxis(90f, Vector3.Up));
        Cart other = VehicleModel.MakeCart(East * ahead + Vector3.Back * aside, Quaternion.AngleAxis(90f, Vector3.Up));
        bool isOverlapping = car.Collider.IsOverlapping(other, out Vector3 offset, out Vector3 coefficient);
        Assert.Equal(gap, offset.Z, 0.001f);
        // The sign tells on which side the other car is, and the size how much of the length
        // overlaps: 1 - 2.3 / 4.6 = 0.5. With 10 m between the centres, nothing overlaps and the
        // gap is 10 - 4.6 = 5.4. Cars at the same place give -1.
        Assert.Equal(overlap, coefficient.Z, 0.001f);
        Assert.Equal(overlap != 0f, isOverlapping);
    }

    [Theory]
    [InlineData(10f, 7.7f, 12.3f)]
    [InlineData(-10f, -7.7f, -7.7f)]
    [InlineData(2f, 0f, 4.3f)]
    [InlineData(0f, 0f, 2.3f)]
    public void DistanceToPlaneIsMeasuredFromCarEnds(float z, float distance, float frontDistance)
    {
        Cart car = VehicleModel.MakeCart(new Vector3(0f, 0f, z));
        // The ends are 2.3 m from the centre. At 10 m, the rear is nearest with 7.7 and the front
        // is at 12.3. At -10 m, the front is nearest, so both values are -7.7. If the plane cuts
        // through the car, the distance is 0.
        Assert.Equal(distance, car.Collider.GetSignedMinDistance(new Plane(Vector3.Forward, 0f), 1f, out float front), 0.001f);
        Assert.Equal(frontDistance, front, 0.001f);
    }

    [Fact]
    public void GroundIsFoundByRayCastOrRacingLine()
    {
        PhysicsScene.Ground(height: -1f);
        Cart cart = Cart.Make();
        StepFrames(1);
        cart.SetPosition(new Vector3(0f, 3f, 0f));
        cart.ForceGround(Vector3.Up, 5f);
        // The ground must also be found from a worker thread. Join waits for it before the result
        // is read.
        var worker = new Thread(() => cart.UpdateGround(0f));
        worker.Start();
        worker.Join();
        Assert.Equal(1f, cart.Ground.Distance, 0.01f);
        cart.SetPosition(new Vector3(0f, 6.5f, 0f));
        cart.ForceGround(Vector3.Up, 5f);
        cart.UpdateGround(0f);
        // The ray cast finds nothing from this height, so exactly the forced distance remains.
        // Once there is a racing line, the distance comes from it instead.
        Assert.Equal(5f, cart.Ground.Distance);

        cart.Analyzer.RacingLineAnalyzer = new FakeRacingLine(cart) { Height = -4f };
        cart.UpdateGround(0f);
        Assert.Equal(4f, cart.Ground.Distance, 0.01f);
        cart.SetPosition(new Vector3(0f, -20f, 0f));
        cart.UpdateGround(0f);
        Assert.Equal(1f, cart.Ground.Distance, 0.01f);
    }

    // Three cars bump along a wall, simulated on the main thread or on worker threads.
    [Fact]
    public void CollisionsAreIdenticalOnWorkersAndMainThread()
    {
        // The run on the main thread is the reference. Positions are compared without tolerance,
        // so a different order of calculations would already show.
        Vector3[] expected = Run(onWorkers: false);
        // Carts that hardly moved would agree trivially, so the first one must have travelled some
        // way.
        Assert.True(expected[0].X > 10f, $"{expected[0]}");
        for (int i = 0; i < 5; i++)
            Assert.Equal(expected, Run(onWorkers: true));
    }

    /// <summary>
    /// Builds the same scene anew, simulates it, and returns the final positions. It removes its
    /// carts and its wall at the end, because the next run places new ones at the same spots.
    /// </summary>
    private static Vector3[] Run(bool onWorkers)
    {
        DynamicsManager.Instance.IsMultiThreaded = onWorkers;
        MeshCollider wall = PhysicsScene.Wall(z: 6f, half: 90f);
        var carts = new Cart[3];
        for (int i = 0; i < carts.Length; i++)
        {
            carts[i] = VehicleModel.MakeCart(new Vector3(i * 5f, 0f, 0f));
            AddWall(carts[i], wall);
            // The hindmost cart is pushed hardest along the wall, with 6 against 5 and 4, so it
            // catches up with those ahead while all of them are pressed against the wall.
            carts[i].Push = new Vector3(6f - i, 9.81f, 4f);
        }
        // Uneven frames: some without a step, some with two.
        for (int i = 0; i < 150; i++)
            GameLoop.Step((i % 3 == 0 ? 2.5 : 0.25) / Clock.StepsPerSecond);
        // Positions are read before the carts are destroyed. The 150 frames make 50 * (2.5 + 0.25
        // + 0.25) = 150 steps in total.
        Vector3[] positions = [.. carts.Select(cart => cart.Position)];
        foreach (Cart cart in carts)
            EngineObject.DestroyNow(cart.SceneObject);
        EngineObject.DestroyNow(wall.SceneObject);
        // This frame lasts exactly one step, so that the next run starts with the same timing.
        GameLoop.Step();
        return positions;
    }

    /// <summary>
    /// Gives the cart its own map from walls to materials and enters the wall there. A second call
    /// for the same cart replaces the map, so further walls are added to the existing map instead.
    /// </summary>
    private static void AddWall(Cart cart, MeshCollider wall)
    {
        TrackMeshColliderToMaterial map = new SceneObject("Track").AddComponent<TrackMeshColliderToMaterial>();
        map.AddMeshCollider(
            wall,
            new TrackMaterialData { MaterialName = "Wall_Metal", PhysicMaterial = DataAsset.Create<PhysicsMaterial>() }
        );
        cart.MeshColliderToMaterial = map;
        // Accepts all contacts of this cart, whatever was decided before, so that the tests depend
        // on the collision itself and not on its validation.
        cart.Collider.CollisionValidationEventHandler += (object _, TrackMaterialData _, ContactReport _, ref bool isValid) =>
            isValid = true;
    }
}
