/*
 * Builds small state graphs, plays them on one object and advances time by hand, then reads the
 * pose from the object's position and the state from the Animator. Clips are straight lines from
 * one value to another, so elapsed time and blend weights can be checked as numbers. Behaviours
 * and clip events write to a shared list of calls. The first step after a controller is assigned
 * only enters the first state, at time 0, which many of the step counts rely on.
 */
namespace Zorvik.Tests.Animation;

public sealed class AnimatorTests : EngineTest
{
    /// <summary>
    /// Static because an animator calls its own copies of the behaviours, not the instances given
    /// to the builder, so a test couldn't collect calls from those. xUnit runs the tests of one
    /// class one after another, so they don't mix their entries.
    /// </summary>
    private static readonly List<string> _calls = [];

    private sealed class Witness : StateBehaviour
    {
        /// <summary>
        /// The name has to reach the animator's copies, and also survive storage in a bundle, or
        /// the recorded calls couldn't be told apart.
        /// </summary>
        [Authored]
        internal string Who = "";
        internal int Updates;

        public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) => _calls.Add($"{Who} enter");

        /// <summary>
        /// Counts instead of adding to the list, so that the expected lists hold entries and exits
        /// without a line per frame.
        /// </summary>
        public override void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer) => Updates++;

        public override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) => _calls.Add($"{Who} exit");

        public override void OnStateMachineEnter(Animator animator, int machinePathHash) => _calls.Add($"{Who} group enter");

        public override void OnStateMachineExit(Animator animator, int machinePathHash) => _calls.Add($"{Who} group exit");
    }

    private sealed class Receiver : Component
    {
        /// <summary>
        /// Called through the name given to ClipEvent, so renaming it breaks the events; the number
        /// is the event's argument.
        /// </summary>
        private void Arrived(int number) => _calls.Add($"arrived {number}");
    }

    private readonly SceneObject _target = new("thing");

    /// <summary>
    /// A new instance is created for each test, but the list outlives it and has to be emptied.
    /// </summary>
    public AnimatorTests() => _calls.Clear();

    private float X => _target.Transform.LocalPosition.X;
    private float Y => _target.Transform.LocalPosition.Y;

    /// <summary>
    /// The empty path means the animated object itself. The value after t seconds is from + (to -
    /// from) * t / seconds: Move(0f, 10f) gives 3 after 0.3 s.
    /// </summary>
    private AnimationClip Move(float from, float to, string property = "localPosition.x", float seconds = 1f)
    {
        var clip = new AnimationClip($"{from} to {to}");
        clip.SetCurve("", typeof(Transform), property, AnimationCurve.Linear((0f, from), (seconds, to)));
        return clip;
    }

    private Animator Play(AnimatorController controller)
    {
        var animator = _target.AddComponent<Animator>();
        animator.Controller = controller;
        return animator;
    }

    private static Witness See(string who) => new() { Who = who };

    private static void Run(float seconds) => GameLoop.Step(seconds);

    [Fact]
    public void TriggerStartsABlendToTheNextState()
    {
        AnimationClip on = Move(20f, 30f);
        // The events sit at the very start and end of the clip. Each must arrive exactly once,
        // even though the state goes on after the clip's end.
        on.AddEvent(new ClipEvent(0f, "Arrived", 1));
        on.AddEvent(new ClipEvent(1f, "Arrived", 2));
        _target.AddComponent<Receiver>();
        Animator animator = Play(
            new AnimatorBuilder("door").Trigger("On").State("Off", Move(0f, 10f), tag: "closed").To("On", 0.2f).When("On").State("On", on)
        );
        // The length of this step isn't counted, because it only enters the state. The next one
        // brings the clip to 0.3 s, hence 3.
        Run(0.3f);
        Assert.Equal(0f, X);
        Run(0.3f);
        Assert.Equal(3f, X, 1e-4f);
        AnimatorStateInfo off = animator.GetCurrentState(0);
        Assert.True(off.IsName("Off"));
        Assert.True(off.IsName("Base.Off"));
        Assert.True(off.IsTag("closed"));
        Assert.False(off.IsName("On"));
        Assert.Equal(0.3f, off.NormalizedTime, 1e-5f);

        animator.SetTrigger("On");
        Run(0.1f); // The transition starts: the new state is present, but has no weight yet.
        Assert.True(animator.IsInTransition(0) && animator.GetNextState(0).IsName("On") && animator.GetCurrentState(0).IsName("Off"));
        // A quarter of the 0.2 s blend has passed, so the new state weighs 0.25. The old clip is
        // at 0.45 s (4.5) and the new one at 0.05 s (20.5), which blends to 8.5.
        Run(0.05f);
        Assert.Equal(0.25f, animator.GetNextClip(0).Weight, 1e-4f);
        Assert.Equal((0.75f * 4.5f) + (0.25f * 20.5f), X, 1e-3f);
        // The new state is now 0.25 s old, longer than the blend, so its value of 22.5 counts
        // alone.
        Run(0.2f);
        Assert.True(!animator.IsInTransition(0) && animator.GetCurrentState(0).IsName("On"));
        Assert.Equal(22.5f, X, 1e-3f);
        Assert.Equal(1f, animator.GetCurrentClip(0).Weight);
        // Brings the state to 1.45 s. The one-second clip holds its last value of 30, while the
        // normalized time runs on past 1.
        for (int i = 0; i < 4; i++)
            Run(0.3f);
        Assert.Equal(30f, X);
        Assert.True(animator.GetCurrentState(0).NormalizedTime > 1f);
        Assert.Equal(["arrived 1", "arrived 2"], _calls);
    }

    [Fact]
    public void AnimatorParametersDecideWhichTransitionIsTaken()
    {
        // The transition named before the first state belongs to no single state: Reset leads to
        // Start from anywhere. Several conditions after one To must all hold, so Fast needs both a
        // Speed above 3 and IsOpen.
        Animator animator = Play(
            new AnimatorBuilder("graph")
                .Bool("IsOpen")
                .Int("Gear", 1)
                .Float("Speed", 0.5f)
                .Trigger("Reset")
                .To("Start", restarts: true)
                .When("Reset")
                .State("Start")
                .To("Fast")
                .WhenAbove("Speed", 3f)
                .When("IsOpen")
                .To("Third")
                .WhenEqual("Gear", 3)
                .State("Fast")
                .To("Start")
                .When("IsOpen", false)
                .State("Third")
                .To("Start")
                .WhenNotEqual("Gear", 3)
        );
        Assert.False(animator.GetBool("IsOpen"));
        Assert.Equal(1, animator.GetInt("Gear"));
        Assert.Equal(0.5f, animator.GetFloat("Speed"));
        Assert.Equal(
            [AnimatorParameterKind.Bool, AnimatorParameterKind.Int, AnimatorParameterKind.Float, AnimatorParameterKind.Trigger],
            animator.Parameters.Select(static parameter => parameter.Kind)
        );

        // Transitions without a duration finish within one step, and a step takes one at most, so
        // each call sees one change of state.
        void Expect(string state)
        {
            Run(0.1f);
            Assert.True(animator.GetCurrentState(0).IsName(state), $"not in {state}");
        }
        Expect("Start");
        // Speed alone meets only one of the two conditions, so the graph must stay in Start.
        animator.SetFloat(Animator.HashOf("Speed"), 3.5f);
        Expect("Start");
        animator.SetBool("IsOpen", true);
        Expect("Fast");
        animator.SetBool("IsOpen", false);
        Expect("Start");
        animator.SetInt("Gear", 3);
        Expect("Third");
        animator.SetTrigger("Reset");
        Expect("Start");
        Expect("Third"); // The trigger was consumed, so the next transition is possible again.

        // Setting a float parameter as an int leaves it at 3.5, and reading an unknown one gives
        // 0.
        animator.SetInt("Speed", 4);
        Assert.Equal((3.5f, 0), (animator.GetFloat("Speed"), animator.GetInt("Nothing")));
    }

    [Fact]
    public void BehavioursAreCalledOnEntryAndExitOfStatesAndGroups()
    {
        // With attaches a behaviour to the state or group named just before it. Entering the group
        // Inner leads to its first state, First.
        AnimatorController graph = new AnimatorBuilder("graph")
            .Bool("In")
            .Bool("Next")
            .Bool("Mixed")
            .State("Out")
            .With(See("out"))
            .To("Inner")
            .When("In")
            .To("Third", 0.2f)
            .When("Mixed")
            .Group("Inner")
            .With(See("inner"))
            .To("Out")
            .When("In", false)
            .State("First")
            .With(See("first"))
            .To("Second")
            .When("Next")
            .State("Second")
            .With(See("second"))
            .EndGroup()
            .State("Third")
            .With(See("third"))
            .To("Out")
            .When("Mixed", false);
        Animator animator = Play(graph);

        // Compares the complete list in order and then empties it, so each call sees only what its
        // own step caused.
        void Expect(params string[] calls)
        {
            Run(0.1f);
            Assert.Equal(calls, _calls);
            _calls.Clear();
        }
        Expect("out enter");
        animator.SetBool("In", true);
        Expect("out exit", "inner group enter", "inner enter", "first enter");
        // A change within the group calls exit and enter on the group's behaviour too, but not its
        // group calls, as the group itself isn't left.
        animator.SetBool("Next", true);
        Expect("first exit", "inner exit", "inner enter", "second enter");
        // Two more steps give Second and the group two updates each. First was left in the step
        // right after its entry, so it was never updated.
        Run(0.1f);
        Run(0.1f);
        Witness[] own = animator.GetBehaviours<Witness>();
        // A behaviour is updated for the first time in the frame after its state was entered.
        Assert.Equal(2, own.First(static w => w.Who == "second").Updates);
        Assert.Equal(0, own.First(static w => w.Who == "first").Updates);
        Assert.Equal(2, own.First(static w => w.Who == "inner").Updates);
        // Leaving goes from the inside out: the state, the group's behaviour, the group, and only
        // then the entry to Out.
        animator.SetBool("In", false);
        Expect("second exit", "inner exit", "inner group exit", "out enter");
        // With a blend of 0.2 s, Third is entered when the blend starts, but Out is exited when it
        // ends, two steps later. The step between brings no calls.
        animator.SetBool("Mixed", true);
        Expect("third enter");
        Expect();
        Expect("out exit");

        // Another animator with the same graph has its own behaviours.
        var other = new SceneObject("other").AddComponent<Animator>();
        other.Controller = graph;
        Assert.Equal(own.Length, other.GetBehaviours<Witness>().Length);
        Assert.Empty(own.Intersect(other.GetBehaviours<Witness>()));
    }

    [Fact]
    public void AnimatorWithZeroSpeedShowsThePoseOfTheRequestedTime()
    {
        Animator animator = Play(
            new AnimatorBuilder("driver").State("rest").Layer("Hands").State("still").State("wheelRotation", Move(-90f, 90f))
        );
        // At zero speed steps don't move the clip, so the pose depends only on the time given to
        // Play: 0.25 gives -90 + 180 * 0.25 = -45. Layer -1 finds the state on whichever layer has
        // it, here the second, and leaves the first in rest.
        animator.Speed = 0f;
        foreach (float place in new[] { 0f, 0.5f, 1f, 0.25f })
        {
            animator.Play("wheelRotation", -1, place);
            Run(0.1f);
            Assert.Equal(-90f + 180f * place, X, 1e-3f);
        }
        Run(0.1f);
        Assert.Equal(-45f, X, 1e-3f);
        Assert.True(animator.GetCurrentState(1).IsName("Hands.wheelRotation") && animator.GetCurrentState(0).IsName("rest"));
        animator.Speed = 1f;
        // Without a time, playing the state that is already current doesn't restart it: 0.25 from
        // before plus 0.25 s makes 0.5, the middle of the clip, hence 0.
        animator.Play("wheelRotation");
        Run(0.25f);
        Assert.Equal(0f, X, 1e-3f);
        Assert.True(animator.HasState(1, Animator.HashOf("still")) && !animator.HasState(0, Animator.HashOf("still")));
    }

    [Fact]
    public void LaterLayersBlendOverEarlierOnes()
    {
        // The second layer has a weight of 0.25, so X is 10 + 0.25 * (30 - 10) = 15. The third
        // animates only Y and must leave X alone.
        Animator animator = Play(
            new AnimatorBuilder("layers")
                .State("a", Move(10f, 10f))
                .Layer("Over", 0.25f)
                .State("b", Move(30f, 30f))
                .Layer("Aside")
                .State("c", Move(7f, 7f, "localPosition.y"))
        );
        Run(0.1f);
        Assert.Equal((15f, 7f), (X, Y));
    }

    [Fact]
    public void DisablingPausesAndDeactivatingResetsTheAnimator()
    {
        Animator animator = Play(
            new AnimatorBuilder("graph").Bool("Go").State("a", Move(0f, 10f)).To("b").When("Go").State("b", Move(50f, 60f))
        );
        // The next three steps enter a, switch to b at its time 0, and play 0.2 s of b, which
        // gives 52.
        animator.SetBool("Go", true);
        Run(0.1f);
        Run(0.1f);
        Run(0.2f);
        Assert.Equal(52f, X, 1e-3f);
        // The 0.2 s while disabled don't count: the 0.1 s afterwards continues from 52 to 53.
        animator.Enabled = false;
        Run(0.2f);
        animator.Enabled = true;
        Run(0.1f);
        Assert.Equal(53f, X, 1e-3f);
        // Deactivating the object, unlike disabling the component, discards state and parameters,
        // so the graph starts again in a with Go false.
        _target.SetActive(false);
        Assert.False(animator.IsInitialized);
        _target.SetActive(true);
        Run(0.1f);
        Assert.True(animator.IsInitialized && animator.GetCurrentState(0).IsName("a") && !animator.GetBool("Go"));
        Assert.Equal(0f, X);
    }

    [Fact]
    public void AnimatorGraphLoadedFromABundleLeavesStatesAtTheirExitTime()
    {
        // A transition with neither condition nor exit time waits for the clip's end, here 0.2 s.
        // Idle runs at double speed, so its exit time of 0.5 comes after 0.25 s: the step of 0.2 s
        // reaches 0.4 and stays, the next 0.1 s leaves.
        AnimatorController controller = new AnimatorBuilder("graph")
            .Float("f", 2f)
            .State("intro", Move(0f, 10f, seconds: 0.2f))
            .To("idle")
            .State("idle", Move(5f, 5f), speed: 2f)
            .To("end")
            .WithExitTime(0.5f)
            .State("end")
            .With(See("end"));
        controller.Name = "stored";
        // The state end has no clip and is filtered out. The others are stored as entries of their
        // own beside the graph that uses them.
        AnimationClip[] clips =
        [
            .. controller._layers[0].Machine.States.Where(static state => state.Clip != null).Select(static state => state.Clip!),
        ];
        var writer = new BundleWriter("graphs");
        foreach (AnimationClip clip in clips)
            writer.Add(clip.Name, clip);
        writer.Add("graph", controller);
        Animator animator = Play(ContentBundle.Open(writer.Write())!.Load<AnimatorController>("graph")!);
        Assert.Equal(2f, animator.GetFloat("f"));
        Run(0.1f);
        Run(0.1f);
        Assert.True(animator.GetCurrentState(0).IsName("intro"));
        Run(0.11f);
        Assert.True(animator.GetCurrentState(0).IsName("idle"));
        Run(0.2f);
        Assert.True(animator.GetCurrentState(0).IsName("idle"));
        Run(0.1f);
        // Also shows that the behaviour and its name came through the bundle.
        Assert.Equal(["end enter"], _calls);

        // To may name a state that is defined later, as intro does with idle, so a missing target
        // is noticed only by Build.
        Assert.Throws<InvalidOperationException>(() => new AnimatorBuilder("wrong").State("a").To("nowhere").Build());
        ExpectError("nowhere");
    }
}
