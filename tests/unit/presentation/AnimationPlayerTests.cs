/*
 * Runs animation components on a small object tree and checks what they cause: sounds, particle
 * effects, animator states, rotations and changed vertices. The shared _target carries the
 * component under test, and xUnit makes a new instance of the class for each test, so nothing is
 * left over from another test. Components act as frames pass, so the tests step before they look,
 * and the frame counts are chosen to fall between the timed events.
 */
namespace Zorvik.Tests.Presentation;

/// <summary>Tests the sounds and effects of animations, and components that start animations or rotate objects.</summary>
public sealed class AnimationPlayerTests : GameTest
{
    private readonly SceneObject _target = new("Thing");

    [Fact]
    public void AnimationSoundsPlayAtTheirEventsAndStopWithTheirState()
    {
        SoundSource horn = Template("Horn");
        SoundSource bell = Template("Bell");
        var clip = new AnimationClip("Call");
        // The curve makes the clip two seconds long, so the 69 frames before the trigger, about
        // 1.15 s, never reach its end and no event can fire twice.
        clip.SetCurve("", typeof(Transform), "localPosition.x", AnimationCurve.Linear((0f, 0f), (2f, 2f)));
        clip.AddEvent(new ClipEvent(0.1f, "Aser", horn.SceneObject));
        clip.AddEvent(new ClipEvent(0.2f, "Aser", horn.SceneObject));
        clip.AddEvent(new ClipEvent(0.5f, "Aser", bell.SceneObject));
        _target.AddComponent<Animator>().Controller = new AnimatorBuilder("Caller")
            .Trigger("leave")
            .Layer("Base")
            .State("Calling", clip)
            .With(new AnimationSoundEventStateMachine())
            .To("Silent")
            .When("leave")
            .State("Silent");
        _target.AddComponent<AnimationSoundEventPlayer>();

        // Twenty frames are about 0.33 s, past the horn events at 0.1 and 0.2 but before the bell
        // at 0.5. The next 14 frames lead to about 0.57 s and add the bell.
        StepFrames(20);
        Assert.Equal([("Horn(Clone)", 0.8f), ("Horn(Clone)", 0.8f)], GetPlayedSounds());
        StepFrames(14);
        Assert.Equal(3, GetPlayedSounds().Length);
        StepFrames(35);
        // The horns are silent by now although their clips last far longer, so they have been
        // stopped and did not simply run out.
        Assert.Equal([("Bell(Clone)", 0.8f)], GetPlayedSounds());
        _target.GetComponent<Animator>()!.SetTrigger("leave");
        StepFrames(35);
        Assert.Empty(GetPlayedSounds());

        // The event handler gets an AnimationClip here where the clip's events pass the
        // SceneObject of a sound, and this must be reported as an error.
        _target.GetComponent<AnimationSoundEventSlave>()!.Aser(clip);
        ExpectError("[AnimationSoundEvent]");
    }

    [Fact]
    public void AnimationEventStartsAndStopsTheParticleEffectOnItsParent()
    {
        var sparks = new SceneObject("Sparks").AddComponent<ParticleSystem>();
        // Without this, the effect could play on its own and the check after PlayFx would prove
        // nothing.
        sparks.PlaysOnActivation = false;
        Transform arm = Child(_target.Transform, "Arm");
        Transform hand = Child(arm, "Left hand");
        arm.SceneObject.AddComponent<Animator>();
        var player = _target.AddComponent<AnimationFxEventPlayer>();
        player.FxTemplate = sparks;
        // The name matches only part of "Left hand", and the object sits two levels below the
        // player, so the search must go deep and accept a partial name.
        player.FxParentTransformName = "hand";
        player.OverrideLocalPosition = true;
        player.FxLocalPosition = Vector3.Up;
        StepFrames(1);
        Assert.Same(hand, player.InstantiatedFx!.Transform.Parent);
        Assert.Equal(Vector3.Up, player.InstantiatedFx.Transform.LocalPosition);
        // The calls go to the arm because the Animator is there, not on the object with the
        // player. The test itself never adds the receiver of these calls.
        arm.SceneObject.Call("PlayFx", required: true);
        Assert.True(player.InstantiatedFx.IsPlaying);
        arm.SceneObject.Call("StopFx", required: true);
        Assert.False(player.InstantiatedFx.IsPlaying);

        // Destroying the player must also clear away what it placed on other objects: the receiver
        // on the arm and the effect under the hand.
        EngineObject.DestroyNow(player);
        StepFrames(1);
        Assert.Null(arm.GetComponent<AnimationFxEventSlave>());
        Assert.Equal(0, hand.ChildCount);
    }

    [Fact]
    public void CameraEnteringTheTriggerStartsTheAnimator()
    {
        // Neither of the components under test is handed this animator, so they have to find it
        // themselves.
        var animator = new SceneObject("AnimInstanceAtRuntime").AddComponent<Animator>();
        animator.Controller = new AnimatorBuilder("Gate")
            .Trigger("Trigger")
            .Layer("Base")
            .State("Shut")
            .To("Open")
            .When("Trigger")
            .State("Open")
            .State("State");
        var driver = _target.AddComponent<AnimatorTriggerTransmitter>();
        driver.TransmitOnTriggerEnter = true;
        // Both bodies are built alike and at the same default place; only the name differs. The
        // car must leave the animator shut, which shows that the later change is due to the
        // camera.
        Body("Car");
        StepFrames(3);
        Assert.True(animator.GetCurrentState(0).IsName("Shut"));
        Body("Film Camera");
        StepFrames(3);
        Assert.True(animator.GetCurrentState(0).IsName("Open"));
        _target.AddComponent<AnimatorStatePlayer>().Play();
        StepFrames(1);
        Assert.True(animator.GetCurrentState(0).IsName("State"));
    }

    [Fact]
    public void RotatorsTurnOnlyTheirOwnAxis()
    {
        _target.Transform.LocalRotation = Quaternion.Euler(0f, 90f, 0f);
        var simple = _target.AddComponent<AnimationSimpleRotator>();
        simple.StartingMinAngle = 30f;
        simple.StartingMaxAngle = 10f;
        // Setting the maximum below the minimum pulls the minimum down to 10 as well. With equal
        // limits, the starting angle is fixed.
        Assert.Equal((10f, 10f), (simple.StartingMinAngle, simple.StartingMaxAngle));
        StepFrames(1);
        float before = _target.Transform.EulerAngles.Z;
        GameLoop.Step(0.2);
        // A turn of -90 degrees in 0.2 s is 450 degrees per second. DeltaAngle gives the shortest
        // signed difference, so a wrap past 0 or 360 does no harm.
        Assert.Equal(-90f, Maths.DeltaAngle(before, _target.Transform.EulerAngles.Z), 0.5f);
        Assert.Equal(90f, _target.Transform.EulerAngles.Y, 0.01f);

        var euler = new SceneObject("Globe").AddComponent<AnimationEulerRotator>();
        euler._rotationSpeed = new Vector3(0f, 100f, 0f);
        euler._isAffectedByPause = true;
        StepFrames(31);
        float angle = euler.Transform.EulerAngles.Y;
        // Half a second at 100 degrees per second gives 50. The tolerance allows for one frame
        // more or less, about 1.7 degrees.
        Assert.Equal(50f, angle, 2.5f);
        Common.PauseManager.Instance.PauseGame();
        StepFrames(10);
        Assert.Equal(angle, euler.Transform.EulerAngles.Y);
    }

    [Fact]
    public void TransformFreezerBakesPositionAndScaleIntoTheVertices()
    {
        var mesh = new Mesh("Triangle") { Vertices = [Vector3.Zero, Vector3.Right, Vector3.Up], Triangles = [0, 1, 2] };
        _target.AddComponent<MeshFilter>().SharedMesh = mesh;
        _target.Transform.Position = new Vector3(5f, 0f, 0f);
        _target.Transform.LocalScale = new Vector3(2f, 2f, 2f);
        _target.AddComponent<TransformFreezer>().Freeze();
        Assert.Equal(Vector3.Zero, _target.Transform.Position);
        // The vertex at x = 1 becomes 1 * 2 + 5 = 7, so it stays where it was in the world after
        // the transform is reset. The last check demands that the source mesh is untouched, since
        // others may share it.
        Assert.Equal(new Vector3(7f, 0f, 0f), _target.GetComponent<MeshFilter>()!.SharedMesh!.Vertices[1]);
        Assert.Equal(Vector3.Right, mesh.Vertices[1]);
    }

    /// <summary>
    /// Only sources at or below _target count. The templates stand outside it, so the result shows
    /// the clones that the events started.
    /// </summary>
    private (string, float)[] GetPlayedSounds() =>
        [
            .. _target
                .GetComponentsInChildren<SoundSource>()
                .Where(static source => source.IsPlaying)
                .Select(static source => (source.Name, source.Volume)),
        ];

    private static SoundSource Template(string name)
    {
        var source = new SceneObject(name).AddComponent<SoundSource>();
        // 10,000 samples at a rate of 1000 last ten seconds, longer than the whole test, so a
        // sound that falls silent has been stopped.
        source.Clip = new SoundClip(name, new float[10_000], rate: 1000);
        source.PlaysOnWake = false;
        source.Volume = 0.8f;
        return source;
    }

    private static Transform Child(Transform parent, string name)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent, keepWorldPlace: false);
        return child.Transform;
    }

    private static void Body(string name)
    {
        var body = new SceneObject(name);
        body.AddComponent<BoxCollider>();
        body.AddComponent<RigidBody>();
    }
}
