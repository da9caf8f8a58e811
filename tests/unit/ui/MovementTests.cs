/*
 * Plays UI animations frame by frame and compares alpha, size, position or event order with values
 * worked out from their curves. Each test builds its own objects, sets their fields and then steps
 * a fixed number of frames. About 60 frames make one second, so durations and frame counts have to
 * change together. The animation blocks write to a shared log, and their test calls the
 * sequencer's Update itself after each frame.
 */
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Tests.Ui;

/// <summary>Fading, blinking and flashing graphics, and animation blocks that are played one after the other.</summary>
public sealed class MovementTests : UiTest
{
    public MovementTests() => StaticConstructorAttribute.Initialize();

    /// <summary>
    /// Logs its name and _sequence at each change. Sequence 0 starts a timer of 0.1 s that leads to
    /// sequence 1, where the bloc ends itself, so a bloc that plays through logs, for example, d0
    /// and d1.
    /// </summary>
    private sealed class Step(AnimBlocSequencer sequencer, string name, bool isSkipable, List<string> log) : AnimBloc(sequencer)
    {
        public Step Prepare()
        {
            _isSkipable = isSkipable;
            return this;
        }

        public override void OnSequenceChanged()
        {
            log.Add($"{name}{_sequence}");
            if (_sequence == 0)
                AddTimer(0.1f);
            else
                EndBloc();
        }
    }

    /// <summary>
    /// 0.84375 is 1 - (3 * 0.25² - 2 * 0.25³), a smoothed fade from 1 to 0 after a quarter of a
    /// second, so the start value of 1.5 counts as 1. After 122 frames the way back is over too,
    /// and a repeating animator has begun its next round without raising AnimationEnded.
    /// </summary>
    [Theory]
    [InlineData(true, true, 0.84375f, 0.5f, 1f, 0)]
    [InlineData(false, true, 0.84375f, 0.5f, 1f, 1)]
    [InlineData(false, false, 0.84375f, 0.5f, 0f, 1)]
    public void AlphaAnimatorFadesBackOnlyWithPingPong(bool repeats, bool comesBack, float quarter, float half, float end, int ended)
    {
        var animator = Child(Canvas.Transform, 10f, 10f).SceneObject.AddComponent<AlphaAnimator>();
        animator.Repeat = repeats;
        animator.PingPong = comesBack;
        animator.BeginAlphaValue = 1.5f;
        int endCount = 0;
        animator.AnimationEnded += () => endCount++;
        StepFrames(15);
        CanvasGroup group = animator.GetComponent<CanvasGroup>()!;
        Assert.Equal(quarter, group.Alpha, 0.03f);
        StepFrames(15);
        Assert.Equal(half, group.Alpha, 0.03f);
        StepFrames(92);
        Assert.Equal((end, ended), (MathF.Round(group.Alpha, 1), endCount));
    }

    [Fact]
    public void FusionAnimationEndsHiddenAndCanBeReplayed()
    {
        UiRect rect = Child(Canvas.Transform, 200f, 40f);
        var group = rect.SceneObject.AddComponent<CanvasGroup>();
        var flash = rect.SceneObject.AddComponent<FusionAnimation>();
        flash.Rect = rect;
        flash.CanvasGroup = group;
        flash.Step1Curve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        flash.Step2ScaleCurve = flash.Step1Curve;
        flash.Step2FadeCurve = flash.Step1Curve;
        StepFrames(31);
        Assert.Equal(60f, rect.SizeDelta.Y, 5f);
        Assert.Equal(0.8f, group.Alpha, 0.1f);
        StepFrames(40);
        Assert.Equal((false, 0f), (rect.SceneObject.ActiveSelf, group.Alpha));
        // Play has to activate the object again, because the finished animation has deactivated
        // it.
        flash.Play();
        StepFrames(10);
        Assert.True(rect.SceneObject.ActiveSelf && group.Alpha > 0f);
    }

    [Fact]
    public void StoppedBlinkingLeavesTheElementVisible()
    {
        var group = Child(Canvas.Transform, 10f, 10f).SceneObject.AddComponent<CanvasGroup>();
        var blinking = group.SceneObject.AddComponent<UIBlinking>();
        blinking._blinkingUIElement = group;
        blinking._blinkPeriod = 1f;
        blinking._fadeCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        // 16 frames are about 0.27 of the period, so with a linear curve alpha is near 1 - 0.27 =
        // 0.73.
        StepFrames(16);
        Assert.Equal(0.75f, group.Alpha, 0.05f);
        blinking.StopBlinking();
        StepFrames(5);
        Assert.Equal(1f, group.Alpha);
    }

    [Fact]
    public void AnimationBlocksPlayInOrderAndCanBeSkipped()
    {
        List<string> log = [];
        var show = new AnimBlocSequencer();
        show.Finished += () => log.Add("end");
        foreach ((string name, bool isSkipable) in new[] { ("a", false), ("b", true), ("c", true), ("d", false) })
            show.AddBloc(new Step(show, name, isSkipable, log).Prepare());
        show.Play();
        // Leaves a before its timer is up, so a1 is never logged, and passes over b and c, which
        // are skipable. d isn't, so it starts at once.
        show.GoToNextBlocWithSkip();
        Assert.Equal(["a0", "d0"], log);
        for (int i = 0; i < 10; i++)
        {
            StepFrames(1);
            show.Update();
        }
        Assert.Equal(["a0", "d0", "d1", "end"], log);
        show.GoToNextBlocWithSkip();
        Assert.Equal(4, log.Count);
    }

    [Fact]
    public void ResetMoveAnimRestoresPositionAndScale()
    {
        UiRect rect = Child(Canvas.Transform, 100f, 50f);
        UiRect target = Child(Canvas.Transform, 200f, 50f);
        target.LocalPosition = new Vector3(300f, 0f, 0f);
        Vector3 first = TweenAnimUtils.ResetMoveAnim(rect, Vector3.Zero);
        first = new Vector3(10f, 0f, 0f);
        rect.LocalPosition = first;
        // The scale becomes the ratio of the widths, 200 / 100 = 2.
        TweenAnimUtils.LocalMove(rect, target, 0.5f, doScale: true, null);
        StepFrames(40);
        Assert.Equal((300f, 2f), (rect.LocalPosition.X, rect.LocalScale.X));
        TweenAnimUtils.LocalMove(rect, target, 0.5f, doScale: true, null);
        StepFrames(5);
        // Has to stop the running tween as well as set the values, or the next 40 frames would
        // bring the rect back to the target.
        TweenAnimUtils.ResetMoveAnim(rect, first);
        StepFrames(40);
        Assert.Equal((first, Vector3.One), (rect.LocalPosition, rect.LocalScale));
        TweenAnimUtils.PlayTweensWithId("nobody", backwards: false);
        ExpectError("cant find id nobody");
    }
}
