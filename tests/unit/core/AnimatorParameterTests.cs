using Zorvik.Animation;

namespace Zorvik.Tests.Core;

public sealed class AnimatorParameterTests : EngineTest
{
    private static Animator Play(AnimatorBuilder graph)
    {
        Animator animator = new SceneObject("figure").AddComponent<Animator>();
        animator.Controller = graph;
        GameLoop.Step();
        return animator;
    }

    private static void Go(Animator animator, bool on)
    {
        animator.SetBool("Go", on);
        StepFrames(2);
    }

    [Fact]
    public void ParameterSettersActOnEntryAndExitOfAStateOrGroup()
    {
        Animator animator = Play(
            new AnimatorBuilder("graph")
                .Bool("Go")
                .Bool("Next")
                .Bool("Lit")
                .Int("Gear", 3)
                .Float("Speed", 1f)
                .Int("Groups")
                .State("rest")
                .To("work")
                .When("Go")
                .Group("work")
                .To("rest")
                .When("Go", false)
                .With(
                    new AnimatorIntegerSetter
                    {
                        _paramName = "Groups",
                        _enterValue = 1,
                        _exitValue = 2,
                        _modifyOnExit = ModifierOnExit.Modify,
                    }
                )
                .State("first")
                .To("second")
                .When("Next")
                .With(new AnimatorBooleanSetter { _paramName = "Lit" })
                .With(
                    new AnimatorIntegerSetter
                    {
                        _paramName = "Gear",
                        _exitValue = 7,
                        _modifyOnEnter = ModifierOnEnter.Preserve,
                        _modifyOnExit = ModifierOnExit.Modify,
                    }
                )
                .With(
                    new AnimatorFloatSetter
                    {
                        _paramName = "Speed",
                        _enterValue = 5f,
                        _modifyOnExit = ModifierOnExit.Preserve,
                    }
                )
                .State("second")
                .EndGroup()
        );
        Check(isLit: false, gear: 3, speed: 1f, groups: 0);
        Go(animator, true);
        Check(isLit: true, gear: 3, speed: 5f, groups: 1);
        AnimatorStateInfo[] states = AnimatorHelper.GetCurrentLayersStateInfo(animator);
        AnimatorHelper.RuntimeParameter[] parameters = AnimatorHelper.GetCurrentParameters(animator);

        animator.SetBool("Next", true);
        StepFrames(2);
        Check(isLit: false, gear: 7, speed: 5f, groups: 1);
        Go(animator, false);
        Check(isLit: false, gear: 7, speed: 5f, groups: 2);

        AnimatorHelper.SetCurrentLayersStateInfo(animator, states);
        GameLoop.Step();
        AnimatorHelper.SetCurrentParameters(animator, parameters);
        Check(isLit: true, gear: 3, speed: 5f, groups: 1);
        Assert.True(animator.GetCurrentState(0).IsName("first"));

        void Check(bool isLit, int gear, float speed, int groups)
        {
            Assert.Equal(isLit, animator.GetBool("Lit"));
            Assert.Equal(gear, animator.GetInt("Gear"));
            Assert.Equal(speed, animator.GetFloat("Speed"));
            Assert.Equal(groups, animator.GetInt("Groups"));
        }
    }

    [Theory]
    [InlineData(0, 1, 0, true, new[] { 1 })]
    [InlineData(2, 4, 3, true, new[] { 2, 4 })]
    [InlineData(2, 4, 0, true, new[] { 2, 3, 4 })]
    [InlineData(2, 2, 2, true, new[] { 2 })]
    [InlineData(2, 4, 3, false, new[] { 2, 3, 4 })]
    public void IntegerRandomizerReachesEachAllowedValue(int min, int max, int current, bool excludesCurrent, int[] expected)
    {
        Animator animator = Play(
            new AnimatorBuilder("graph")
                .Bool("Go")
                .Int("Pose")
                .State("rest")
                .To("idle")
                .When("Go")
                .State("idle")
                .To("rest")
                .When("Go", false)
                .With(
                    new AnimatorIntegerRandomizer
                    {
                        _integerName = "Pose",
                        _integerMinValue = min,
                        _integerMaxValue = max,
                        _excludeCurrentValueOnRandom = excludesCurrent,
                    }
                )
        );
        var seen = new SortedSet<int>();
        for (int i = 0; i < 60; i++)
        {
            animator.SetInt("Pose", current);
            Go(animator, true);
            seen.Add(animator.GetInt("Pose"));
            Go(animator, false);
        }
        Assert.Equal(expected, seen);
    }

    [Fact]
    public void AnimatorRandomizersChangeTheirParametersAfterTheirLapse()
    {
        Animator animator = Play(
            new AnimatorBuilder("graph")
                .Int("Pose")
                .Int("Later", -1)
                .Trigger("Blink")
                .State("idle")
                .To("blinking")
                .When("Blink")
                .With(
                    new AnimatorIntegerRandomizer
                    {
                        _integerName = "Pose",
                        _randomMinLapse = 1f,
                        _randomMaxLapse = 1f,
                    }
                )
                .With(
                    new AnimatorIntegerRandomizer
                    {
                        _integerName = "Later",
                        _randomizeAtStart = false,
                        _repeat = false,
                        _randomMinLapse = 2f,
                        _randomMaxLapse = 2f,
                    }
                )
                .With(
                    new AnimatorRandomTrigger
                    {
                        _triggerName = "Blink",
                        _triggerMinLapse = 3f,
                        _triggerMaxLapse = 3f,
                    }
                )
                .State("blinking")
        );
        Assert.Equal((1, -1), (animator.GetInt("Pose"), animator.GetInt("Later")));
        StepFrames(65);
        Assert.Equal((0, -1), (animator.GetInt("Pose"), animator.GetInt("Later")));
        StepFrames(60);
        Assert.Equal(1, animator.GetInt("Pose"));
        Assert.InRange(animator.GetInt("Later"), 0, 1);
        Assert.True(animator.GetCurrentState(0).IsName("idle"));
        StepFrames(60);
        Assert.True(animator.GetCurrentState(0).IsName("blinking"));
    }
}
