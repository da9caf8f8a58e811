/*
 * Checks loose parts from their shape up to their motion. MakeBody hangs a node on a Cart and
 * wraps it in a LiteDynamics, a geometry then gives the body its shape and inertia, and Initialize
 * releases it with a speed and a place. After that the tests step it with Simulate, or through Fly
 * with TrySimulate, which returns false once the body is at rest. The last tests leave the parts
 * aside and solve JointConstraint impulses directly on a cart, where the results can be worked out
 * by hand.
 */
using Zorvik.Tests.EnginePhysics;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Parts that broke off: their shapes, their joints, and how they fly and come to rest.</summary>
public sealed class LightBodyTests : EngineTest
{
    private const float Step = 1f / 60f;

    private static LiteDynamics MakeBody(Cart cart, Vector3 offset = default)
    {
        var node = new SceneObject("part");
        node.Transform.SetParent(cart.Transform, false);
        node.Transform.LocalPosition = new Vector3(0f, 0.3f, 2f);
        return new LiteDynamics("part", cart, node.Transform, offset);
    }

    /// <summary>
    /// The result of TrySimulate is ignored, so a body that comes to rest early simply stays there
    /// for the remaining steps.
    /// </summary>
    private static void Fly(LiteDynamics body, float seconds)
    {
        for (int i = 0; i < seconds / Step; i++)
            body.TrySimulate(Step);
    }

    /// <summary>
    /// The box measures 2 x 1 x 4, so its corners are at 1, 0.5 and 2. The farthest point is a
    /// corner, and a direction component of 0 counts as positive. The second point is centred along
    /// axes that the direction hardly uses: straight down gives the middle of the bottom face, and
    /// down and forward the middle of an edge. Even a component of 0.05 is treated like 0.
    /// </summary>
    public static TheoryData<Vector3, Vector3, Vector3> BoxPoints =>
        new()
        {
            { Vector3.Down, new(1f, -0.5f, 2f), new(0f, -0.5f, 0f) },
            { new(0f, -0.7f, 0.7f), new(1f, -0.5f, 2f), new(0f, -0.5f, 2f) },
            { new(-0.7f, 0f, 0.7f), new(-1f, 0.5f, 2f), new(-1f, 0f, 2f) },
            { new(0.7f, 0.7f, 0.05f), new(1f, 0.5f, 2f), new(1f, 0.5f, 0f) },
            { new(0.5f, -0.5f, 0.5f), new(1f, -0.5f, 2f), new(0.5f, -0.5f, 0.5f) },
        };

    [Theory]
    [MemberData(nameof(BoxPoints))]
    public void BoxGeometryFindsFarthestPoints(Vector3 direction, Vector3 farthest, Vector3 second)
    {
        var box = new BoxGeometry(MakeBody(Cart.Make()), new Vector3(2f, 1f, 4f));
        Assert.Equal(farthest, box.GetLocalFarthestPoint(direction));
        Assert.True(second.IsEqualTo(box.GetLocalSecondFarthestPoint(direction), 1e-5f), $"{box.GetLocalSecondFarthestPoint(direction)}");
    }

    [Theory]
    [InlineData(Axis.Lateral, 0.25f, -0.3f, 0f)]
    [InlineData(Axis.Vertical, 0f, -0.25f, 0f)]
    [InlineData(Axis.Longitudinal, 0f, -0.3f, 0.25f)]
    public void CylinderGeometryFindsFarthestPointAndInertia(Axis axis, float x, float y, float z)
    {
        LiteDynamics body = MakeBody(Cart.Make());
        var wheel = new CylinderGeometry(body, axis, radius: 0.3f, extent: 0.25f);
        Assert.Equal(new Vector3(x, y, z), wheel.GetLocalFarthestPoint(Vector3.Down));
        body.Mass = 12f;
        // Solid cylinder: m r²/2 around its axis and m (r²/4 + h²/3) across it, with h as half the
        // length. Here this gives 0.54 and 0.52. The extent is therefore measured from the centre
        // to one end, as the farthest points also show.
        float along = 12f * 0.09f / 2f;
        float across = 12f * (0.09f / 4f + 0.0625f / 3f);
        for (int i = 0; i < 3; i++)
            Assert.Equal(i == (int)axis ? along : across, body.InertiaTensor[i], 1e-5f);
    }

    // The part's mesh has an offset from its node. This offset must turn with the part.
    [Fact]
    public void BrokenPartStartsAtItsNodeAndComesToRest()
    {
        PhysicsScene.Ground();
        Cart cart = Cart.Make();
        cart.SetTransform(new Vector3(4f, 1f, -3f), Quaternion.AngleAxis(90f, Vector3.Up), Vector3.Zero);
        LiteDynamics body = MakeBody(cart, offset: new Vector3(0f, 0f, 1.5f));
        _ = new BoxGeometry(body, new Vector3(1f, 0.2f, 0.6f));
        body.Mass = 8f;
        body.Initialize(new Vector3(6f, 2f, 0f), new Vector3(1f, 3f, 2f), cart.Position, cart.Rotation);
        // The quarter turn moves the offset of 1.5 m from z to x, so the body's centre is at 4 +
        // 1.5 = 5.5. Updating the transform takes the turned offset off again, which puts the node
        // back at the cart's position.
        Assert.True(body.Position.IsEqualTo(new Vector3(5.5f, 1f, -3f), 1e-4f), $"{body.Position}");
        body.UpdateTransformComponent();
        Assert.True(body.Transform.Position.IsEqualTo(cart.Position, 1e-4f));

        Fly(body, 10f);
        Assert.False(body.TrySimulate(Step));
        Assert.InRange(body.Position.Y, 0.05f, 0.7f);
        Assert.InRange(body.Position.X, 6f, 15f);
        body.Clear();
        // Clear returns the node to the local place that MakeBody gave it, ready for the part to
        // be attached again.
        Assert.Equal(new Vector3(0f, 0.3f, 2f), body.Transform.LocalPosition);
    }

    [Theory]
    [InlineData(false, 5f)]
    [InlineData(true, 12f)]
    public void RoadEdgesStopLooseWheelUnlessWallsAreIgnored(bool isFree, float most)
    {
        Cart cart = Cart.Make();
        cart.Analyzer.RacingLineAnalyzer = new FakeRacingLine(cart);
        LiteDynamics wheel = MakeBody(cart);
        _ = new CylinderGeometry(wheel, Axis.Lateral, radius: 0.3f, extent: 0.15f) { FrictionCoefficient = 0f };
        wheel.Mass = 12f;
        wheel.NoWallCollision = isFree;
        wheel.Initialize(new Vector3(8f, 0f, 10f), Vector3.Zero, new Vector3(0f, 0.3f, 0f), Quaternion.Identity);
        float farthest = 0f;
        for (int i = 0; i < 90; i++)
        {
            wheel.Simulate(Step);
            farthest = MathF.Max(farthest, wheel.Position.X);
        }
        // The road is 10 m wide, so its edge is 5 m from the middle. Without walls, 90 steps at 8
        // m/s make 12 m.
        Assert.InRange(farthest, most - 1f, most + 0.1f);
        // The wheel has no friction, so it keeps its speed along the road.
        Assert.Equal(10f, wheel.Velocity.Z, 0.1f);
    }

    [Fact]
    public void WheelOnSpringStaysOnItsSideOfCar()
    {
        Cart cart = Cart.Make();
        cart.Mass = 700f;
        // The road lies 50 m lower, so the spring alone has to carry the wheel.
        cart.Analyzer.RacingLineAnalyzer = new FakeRacingLine(cart) { Height = -50f };
        LiteDynamics wheel = MakeBody(cart);
        _ = new CylinderGeometry(wheel, Axis.Lateral, radius: 0.3f, extent: 0.15f);
        wheel.Mass = 12f;
        wheel.NoWallCollision = true;
        var spring = new SpringJoint(wheel, cart) { SecondLocalAnchor = new Vector3(0.8f, 0f, 1.5f), Stiffness = 8000f };
        spring.BumpDamping = 300f;
        spring.ReboundDamping = 300f;
        wheel.AddJoint(spring);
        wheel.Initialize(new Vector3(-3f, 2f, 0f), Vector3.Zero, new Vector3(1.1f, 0f, 1.5f), Quaternion.Identity);
        // The empty length is the distance at the start, from the wheel at x = 1.1 to the anchor
        // at 0.8.
        Assert.Equal(0.3f, spring.EmptyLength, 1e-5f);
        for (int i = 0; i < 300; i++)
        {
            // The cart's speed is cleared before each step, so it keeps its place and its speed
            // afterwards shows the spring impulse of a single step.
            cart.ClearVelocity();
            wheel.Simulate(Step);
            Assert.InRange(wheel.Position.X, 0.4f, 1.5f);
        }
        Assert.Equal(0.3f, Vector3.Distance(wheel.Position, cart.GetPoint(spring.SecondLocalAnchor)), 0.05f);
        // In balance the spring passes on the wheel's weight for one step, 12 x 9.81 / 60, or
        // about 1.96 N s. It pulls the cart down, hence the minus sign.
        Assert.Equal(12f * 9.81f * Step, -cart.Velocity.Y * cart.Mass, 0.2f);

        // A wheel at rest still has to follow its car.
        wheel.Velocity = Vector3.Zero;
        cart.SetTransform(new Vector3(0f, 0f, 3f), Quaternion.Identity, Vector3.Zero);
        Fly(wheel, 3f);
        Assert.InRange(wheel.Position.Z, 4f, 5f);
    }

    [Fact]
    public void ConstraintReachesTargetVelocityWithinMaxImpulse()
    {
        Cart cart = Cart.Make();
        cart.Mass = 500f;
        var constraint = new JointConstraint(cart, null)
        {
            Vector = Vector3.Right,
            VelocityOffset = 2f,
            MaxImpulse = 1e6f,
        };
        constraint.BouncinessCoefficient = 0.5f;
        Assert.True(constraint.TryApplyImpulse(Step));
        // The bounce raises the target from 2 to 2 x (1 + 0.5) = 3 m/s, which takes 500 x 3 = 1500
        // N s.
        Assert.Equal(1500f, constraint.ImpulseNorm, 0.01f);
        Assert.Equal(3f, cart.Velocity.X, 1e-5f);
        // A negative maximum gives no impulse instead of a reversed one, and the calculation still
        // counts as successful. A vector of length 0 has no direction to push in and is reported
        // as invalid.
        constraint.MaxImpulse = -1f;
        Assert.True(constraint.TryCompute());
        Assert.Equal(0f, constraint.ImpulseNorm);
        constraint.Vector = Vector3.Zero;
        Assert.False(constraint.TryCompute() || constraint.IsValid);
    }

    // At opposite ends of the body, each constraint applies an impulse. At the same point, only the second one does.
    [Fact]
    public void ConstraintsOnSameBodyAreSolvedTogether()
    {
        Cart cart = Cart.Make();
        cart.Mass = 1000f;
        cart.InertiaTensor = new Vector3(1000f, 1000f, 1000f);
        JointConstraint front = Make(Vector3.Forward);
        JointConstraint rear = Make(Vector3.Back);
        Assert.True(front.TryCompute(rear) && rear.IsValid);
        // Equal impulses at both ends cancel their rotation, so together they need 1000 N s to
        // bring 1000 kg to 1 m/s.
        Assert.Equal(500f, front.ImpulseNorm, 0.01f);
        Assert.Equal(500f, rear.ImpulseNorm, 0.01f);
        rear.FirstAnchor = Vector3.Forward;
        front.BouncinessCoefficient = 1f;
        Assert.True(front.TryCompute(rear));
        Assert.Equal(0f, front.ImpulseNorm, 0.01f);
        // At 1 m from the centre the body also turns and resists like 500 kg. The front's bounce
        // raises its target to 2 m/s, so 1000 N s are needed, and the rear constraint supplies
        // them for both.
        Assert.Equal(1000f, rear.ImpulseNorm, 0.01f);

        // This mass is too large to calculate with floats. The constraints must report that they have no solution.
        cart.Mass = 1e21f;
        cart.InertiaTensor = new Vector3(1e21f, 1e21f, 1e21f);
        rear.DistanceOffset = 0.1f;
        Assert.False(front.TryCompute(rear) || rear.IsValid);
        // Products of two such masses are near 1e42, beyond the range of a float. Even then, no
        // infinity or NaN may remain in the results.
        Assert.True(float.IsFinite(front.ImpulseNorm) && float.IsFinite(rear.ImpulseErrorNorm));

        JointConstraint Make(Vector3 anchor) =>
            new(cart, null)
            {
                Vector = Vector3.Right,
                FirstAnchor = anchor,
                VelocityOffset = 1f,
                MaxImpulse = 1e6f,
            };
    }
}
