/*
 * Checks the physics engine's contact reports and collision rules by building small scenes,
 * stepping frames and reading back what happened. A Listener on a body logs its contact callbacks
 * in order, and the tests judge those entries or the final positions and speeds. Listeners must be
 * attached before the frames that bring the collision, because the first entry is the one
 * examined. Sixty frames come to about one second of motion.
 */
using static Zorvik.Tests.EnginePhysics.PhysicsScene;

namespace Zorvik.Tests.EnginePhysics;

public sealed class ContactTests : EngineTest
{
    private sealed class Listener : Component
    {
        /// <summary>
        /// Both callbacks add to this one list, so its order is the order of the calls. Start is
        /// true for OnContactStart and false for OnContactStay. The report itself is kept, so reuse
        /// of one report object shows up as equal references.
        /// </summary>
        public readonly List<(bool Start, ContactReport Report)> Received = [];

        protected override void OnContactStart(ContactReport contact) => Received.Add((true, contact));

        protected override void OnContactStay(ContactReport contact) => Received.Add((false, contact));
    }

    [Fact]
    public void ContactStartsOnceAndReusesItsReport()
    {
        MeshCollider ground = Ground();
        // The box is 1 high and centred at 0.7, so it starts 0.2 above the ground and has to fall
        // into contact.
        RigidBody box = Box(new Vector3(0f, 0.7f, 0f));
        box.MaySleep = false;
        Listener listener = box.SceneObject.AddComponent<Listener>();
        StepFrames(60);
        Assert.True(listener.Received[0].Start);
        Assert.Single(listener.Received, heard => heard.Start);
        Assert.Single(listener.Received.Select(heard => heard.Report).Distinct());
        ContactReport report = listener.Received[0].Report;
        Assert.Same(ground, report.Collider);
        // The ground has a collider but no RigidBody, so there is no other body to name.
        Assert.Null(report.Body);
        Assert.True(report.Points.Length >= 3);
        foreach (ContactPoint point in report.Points)
        {
            Assert.True(Vector3.Angle(point.Normal, Vector3.Up) < 1f);
            Assert.Equal(0f, point.Position.Y, 0.02f);
            Assert.Same(box.GetComponent<BoxCollider>(), point.OwnCollider);
        }

        listener.Received.Clear();
        // Lifting the box ends the contact. The landing must therefore log a new start first, and
        // again with the old report object.
        box.Position = new Vector3(0f, 0.7f, 0f);
        StepFrames(60);
        Assert.True(listener.Received[0].Start);
        Assert.Same(report, listener.Received[0].Report);
    }

    [Fact]
    public void BothBodiesReceiveContactNormalsTowardsThemselves()
    {
        RigidBody left = Box(new Vector3(-1f, 0f, 0f));
        RigidBody right = Box(new Vector3(1f, 0f, 0f));
        Listener hearsLeft = left.SceneObject.AddComponent<Listener>();
        Listener hearsRight = right.SceneObject.AddComponent<Listener>();
        CapsuleCollider bumper = left.SceneObject.AddComponent<CapsuleCollider>();
        bumper.Radius = 0.4f;
        bumper.Height = 1.4f;
        bumper.Axis = 2;
        // The capsule reaches x = -1 + 0.3 + 0.4 = -0.3, which is 0.2 beyond the box face at -0.5,
        // so it touches the right body first and both reports must name it. The gap to the face at
        // 0.5 is 0.8, closed in about 0.27 s at speed 3, well within 30 frames.
        bumper.Center = new Vector3(0.3f, 0f, 0f);
        left.UsesGravity = false;
        right.UsesGravity = false;
        left.Velocity = new Vector3(3f, 0f, 0f);
        StepFrames(30);
        ContactPoint onLeft = hearsLeft.Received[0].Report.Points[0];
        ContactPoint onRight = hearsRight.Received[0].Report.Points[0];
        Assert.Same(right, hearsLeft.Received[0].Report.Body);
        Assert.Same(left, hearsRight.Received[0].Report.Body);
        Assert.True(onLeft.Normal.X < -0.9f && onRight.Normal.X > 0.9f);
        Assert.Same(bumper, onLeft.OwnCollider);
        Assert.Same(bumper, onRight.OtherCollider);
    }

    [Fact]
    public void ImpactOfAVeryFastBodyIsReportedAtTheWall()
    {
        Wall(20f);
        RigidBody bullet = Box(Vector3.Zero, 0.2f);
        bullet.UsesGravity = false;
        // At speed 500 the body covers about 8.3 units in a sixtieth of a second, far more than
        // its size of 0.2, and the wall has no thickness. Checks at the end positions alone could
        // miss it.
        bullet.Detection = CollisionDetection.Continuous;
        bullet.Velocity = new Vector3(0f, 0f, 500f);
        Listener listener = bullet.SceneObject.AddComponent<Listener>();
        StepFrames(10);
        Assert.Equal(20f, listener.Received[0].Report.Points[0].Position.Z, 0.01f);
        Assert.True(listener.Received[0].Report.Points[0].Normal == Vector3.Back);
    }

    /// <summary>
    /// The flags are the expected results, first for the upper box and then for the lower one. In
    /// the layer row the assignments put both boxes on layer 5 and pass 5 twice, so the boxes
    /// ignore each other while the ground still holds the lower one.
    /// </summary>
    public static TheoryData<string, Action<RigidBody, RigidBody, MeshCollider>, bool, bool> Rules =>
        new()
        {
            { "no rule", (_, _, _) => { }, true, true },
            { "no ground", (body, _, _) => body.GetComponent<BoxCollider>()!.IgnoresGround = true, false, false },
            { "no walls", (body, _, _) => body.GetComponent<BoxCollider>()!.IgnoresWalls = true, true, true },
            { "ignored body", (body, other, _) => body.IgnoreCollisionsWith(other), false, true },
            { "layer", (body, other, _) => Physics.IgnoreLayers(body.SceneObject.Layer = 5, other.SceneObject.Layer = 5), false, true },
            { "no detection", (body, _, _) => body.DetectsCollisions = false, false, false },
            { "collider off", (body, _, _) => body.GetComponent<BoxCollider>()!.Enabled = false, false, false },
            { "road away", (_, _, ground) => ground.Enabled = false, false, false },
        };

    /// <summary>Checks which of two stacked boxes fall when a collision rule changes for the lower box or for the ground.</summary>
    [Theory]
    [MemberData(nameof(Rules))]
    public void ChangedCollisionRulesApplyToBodiesAlreadyInContact(
        string rule,
        Action<RigidBody, RigidBody, MeshCollider> apply,
        bool holdsOther,
        bool staysUp
    )
    {
        MeshCollider ground = Ground();
        // The surface kind decides which switch applies: IgnoresGround drops this mesh, while
        // IgnoresWalls must leave it solid.
        ground.Surface = SurfaceKind.Ground;
        RigidBody lower = Box(new Vector3(0f, 0.5f, 0f));
        RigidBody upper = Box(new Vector3(0f, 1.5f, 0f));
        StepFrames(120);
        apply(lower, upper, ground);
        StepFrames(120);
        // Resting boxes are centred at 0.5 and 1.5, so the limits leave 0.1 for settling. With an
        // ignored body, the upper box sinks to the ground at about 0.5 and counts as not held.
        Assert.True((lower.Position.Y > 0.4f) == staysUp, $"{rule}: lower at {lower.Position}");
        Assert.True((upper.Position.Y > 1.4f) == holdsOther, $"{rule}: upper at {upper.Position}");
    }

    [Fact]
    public void FrictionlessBodyKeepsItsSpeed()
    {
        Ground().SharedMaterial = DataAsset.Create<PhysicsMaterial>();
        RigidBody smooth = Box(new Vector3(0f, 0.5f, 0f));
        RigidBody rough = Box(new Vector3(5f, 0.5f, 0f));
        // Only the smooth box's material changes here. The rough box is the control: it must slow
        // down on the same ground, which shows that the ground does have friction.
        PhysicsMaterial ice = smooth.GetComponent<BoxCollider>()!.Material;
        ice.DynamicFriction = 0f;
        ice.StaticFriction = 0f;
        smooth.Velocity = new Vector3(0f, 0f, 10f);
        rough.Velocity = new Vector3(0f, 0f, 10f);
        StepFrames(120);
        Assert.Equal(10f, smooth.Velocity.Z, 0.05f);
        Assert.True(rough.Velocity.Z < 1f);
    }
}
