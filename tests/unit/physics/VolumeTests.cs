/*
 * Drives boxes through a Gate, a volume that writes down who enters and leaves, and compares its
 * notes with the path of the box. MakeGate builds the gate as a cube of side 4 at the origin, and
 * the box moves along z or starts inside it. Gravity is switched off so that the box keeps to that
 * path.
 */
namespace Zorvik.Tests.EnginePhysics;

/// <summary>Boxes that detect bodies which drive through them.</summary>
public sealed class VolumeTests : EngineTest
{
    [Theory]
    [InlineData(0f, 0f, "in out")]
    [InlineData(2.4f, 0f, "in out")]
    [InlineData(2.6f, 0f, "")]
    [InlineData(2.6f, 45f, "in out")]
    public void TriggerVolumeReportsABodyOnEntryAndCompleteExit(float aside, float turn, string expected)
    {
        // The gate reaches x = 2 and the box adds 0.5, so a box 2.4 aside touches and one at 2.6
        // does not. Turned by 45 degrees, the gate's corner reaches about 2.83 and catches the box
        // at 2.6.
        Gate gate = MakeGate(turn);
        RigidBody box = PhysicsScene.Box(new Vector3(aside, 0f, -5f));
        box._usesGravity = false;
        box.Velocity = Vector3.Forward * 10f;
        StepFrames(60);
        Assert.Equal(expected, string.Join(" ", gate.Received));
        // The gate didn't stop it.
        Assert.Equal(5f, box.Position.Z, 0.5f);
        if (expected.Length > 0 && turn == 0f)
        {
            // The centre is 2.5 from the gate's middle when the box first touches it and when it
            // has fully left. Rounding to halves absorbs the distance covered in one step, about
            // 0.17.
            Assert.Equal(-2.5f, MathF.Round(gate.At[0] * 2f) / 2f);
            Assert.Equal(2.5f, MathF.Round(gate.At[1] * 2f) / 2f);
        }
    }

    [Fact]
    public void DestroyedBodyIsRemovedFromItsTriggerVolumeWithoutAnEvent()
    {
        Gate gate = MakeGate(turn: 0f);
        RigidBody box = PhysicsScene.Box(Vector3.Zero);
        box._usesGravity = false;
        StepFrames(3);
        Assert.Single(gate.Inside);
        EngineObject.DestroyNow(box.SceneObject);
        PhysicsScene.Box(Vector3.Forward * 20f);
        StepFrames(3);
        // The new box is 20 units away, so nothing may remain inside, and the missing "out" shows
        // that destruction is silent.
        Assert.Empty(gate.Inside);
        Assert.Equal(["in"], gate.Received);
    }

    private static Gate MakeGate(float turn)
    {
        Gate gate = new SceneObject("gate").AddComponent<Gate>();
        gate.Size = Vector3.One * 4f;
        gate.Transform.Rotation = Quaternion.AngleAxis(turn, Vector3.Up);
        return gate;
    }

    private sealed class Gate : Volume
    {
        public readonly List<string> Received = [];
        /// <summary>
        /// Filled together with Received, so equal indices describe the same event.
        /// </summary>
        public readonly List<float> At = [];

        protected override void OnBodyEnter(RigidBody body) => Note("in", body);

        protected override void OnBodyLeave(RigidBody body) => Note("out", body);

        private void Note(string what, RigidBody body)
        {
            Received.Add(what);
            At.Add(body.Position.Z);
        }
    }
}
