using System.Collections;

namespace Zorvik.Tests.Animation;

public sealed class TweenTests : EngineTest
{
    private sealed class Actor : Component
    {
        public readonly List<string> Received = [];

        public IEnumerator Wait(IWaitable what)
        {
            yield return what;
            Received.Add("done");
        }
    }

    private readonly List<string> _calls = [];
    private float _value;

    private ValueTween Count(float to = 10f, float seconds = 1f) => Tween.Value(() => _value, value => _value = value, to, seconds);

    /// <summary>Steps this many frames of 0.1 s. The first frame of a tween shows its start value.</summary>
    private static void Run(int tenths)
    {
        for (int i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    private void Expect(float value) => Assert.Equal(value, _value, 1e-3f);

    [Fact]
    public void EachKindOfTweenReachesItsTarget()
    {
        UiRect rect = new SceneObject("rect").AddComponent<UiRect>();
        UiRect other = new SceneObject("other").AddComponent<UiRect>();
        var group = rect.SceneObject.AddComponent<CanvasGroup>();
        var label = rect.SceneObject.AddComponent<Label>();
        var image = other.SceneObject.AddComponent<Image>();
        image.Color = new Color(0.2f, 0.4f, 0.6f, 1f);
        rect.AnchoredPosition = new Vector2(10f, 20f);
        Transform place = new SceneObject("place").Transform;
        Tween.Move(rect, new Vector2(5f, 5f), 0.5f).Relative();
        Tween.Size(rect, new Vector2(300f, 200f), 0.5f);
        Tween.Scale(rect, 2f, 0.5f);
        Tween.Alpha(group, 0.25f, 0.5f);
        Tween.FontSize(label, 60f, 0.5f);
        Tween.Color(label, Color.Red, 0.5f);
        Tween.Alpha(image, 0f, 0.5f).With(Ease.Linear);
        Tween.Move(place, new Vector3(1f, 2f, 3f), 0.5f);
        Tween.Rotate(place, new Vector3(0f, 90f, 0f), 0.5f);
        Run(1);
        Assert.Equal(new Vector2(10f, 20f), rect.AnchoredPosition);
        Run(2);
        image.Color = image.Color with { R = 0.9f };
        Run(5);
        Assert.Equal(new Vector2(15f, 25f), rect.AnchoredPosition);
        Assert.Equal(new Vector2(300f, 200f), rect.Size);
        Assert.Equal(Vector3.One * 2f, rect.LocalScale);
        Assert.Equal(0.25f, group.Alpha);
        Assert.Equal(60f, label.FontSize);
        Assert.Equal(Color.Red, label.Color);
        Assert.Equal(new Color(0.9f, 0.4f, 0.6f, 0f), image.Color);
        Assert.Equal(new Vector3(1f, 2f, 3f), place.Position);
        Assert.Equal(90f, place.EulerAngles.Y, 1e-2f);
    }

    [Fact]
    public void TweenSupportsEasesDelaysLoopsAndPauses()
    {
        Tween tween = Count().With(Ease.InQuad).WithDelay(0.2f).Loop(2, backAndForth: true).OnComplete(() => _calls.Add("end"));
        Run(3);
        Expect(0f);
        Run(5);
        Expect(2.5f);
        Run(5);
        Expect(10f);
        Run(5);
        Expect(2.5f);
        Assert.False(tween.IsDone);
        Run(6);
        Expect(0f);
        Assert.True(tween.IsDone);
        Assert.Equal(["end"], _calls);

        Tween forEver = Count().With(AnimationCurve.Linear((0f, 0f), (1f, 0.5f))).Loop();
        Run(16);
        Expect(2.5f);
        forEver.Pause();
        Run(3);
        Expect(2.5f);
        forEver.Play();
        Run(1);
        Expect(3f);
        forEver.Kill();
        Run(2);
        Expect(3f);
    }

    [Fact]
    public void TweenPlaysBackwardsRestartsAndRewinds()
    {
        Tween tween = Count().With(Ease.Linear).KeepAfterEnd().WithId("slide").OnComplete(() => _calls.Add("end"));
        Run(12);
        Expect(10f);
        Assert.Same(tween, Assert.Single(Tween.FindAll("slide")));
        tween.PlayBackwards();
        Run(4);
        Expect(6f);
        tween.Play();
        Run(2);
        Expect(8f);
        tween.PlayBackwards();
        Run(9);
        Expect(0f);
        Assert.True(tween.IsDone);
        Assert.Equal(["end"], _calls);
        tween.Restart();
        Run(4);
        Expect(3f);
        tween.Rewind();
        Run(2);
        Expect(0f);
        tween.Play();
        Run(3);
        Tween.KillAll("slide", complete: true);
        Expect(10f);
        Assert.Equal(["end", "end"], _calls);
        Assert.Empty(Tween.FindAll("slide"));
        tween.Play();
        Run(2);
        Expect(10f);
    }

    [Fact]
    public void TweenSequencePlaysItsPartsInOrderAndBackwards()
    {
        UiRect rect = new SceneObject("rect").AddComponent<UiRect>();
        Tween sequence = new TweenSequence()
            .Call(() => _calls.Add("start"))
            .Append(Tween.Scale(rect, 2f, 0.2f).With(Ease.Linear))
            .Join(Count(4f, 0.4f).With(Ease.Linear))
            .Wait(0.1f)
            .Call(() => _calls.Add("middle"))
            .Append(Tween.Scale(rect, 1f, 0.2f).With(Ease.Linear))
            .OnComplete(() => _calls.Add("end"));
        Assert.Equal(0.7f, sequence.Length, 1e-5f);
        Run(2);
        Assert.Equal((1.5f, 1f), (rect.LocalScale.X, _value));
        Run(3);
        Assert.Equal(2f, rect.LocalScale.X);
        Expect(4f);
        Assert.Equal(["start"], _calls);
        Run(2);
        Assert.Equal(1.5f, rect.LocalScale.X, 1e-3f);
        Run(2);
        Assert.Equal(["start", "middle", "end"], _calls);
        Assert.Equal(1f, rect.LocalScale.X, 1e-3f);
        sequence.PlayBackwards();
        Run(5);
        Assert.Equal(2f, rect.LocalScale.X, 1e-3f);
        Expect(2f);
        Run(3);
        Assert.Equal((1f, 0f), (rect.LocalScale.X, _value));
        Assert.Equal(3, _calls.Count);
    }

    [Fact]
    public void TweenEndsWhenItsTargetIsDestroyed()
    {
        var actor = new SceneObject("actor").AddComponent<Actor>();
        Tween mine = Count().BoundTo(actor);
        Tween other = Count(20f, 2f);
        Run(3);
        Tween.KillAll(actor);
        Assert.True(mine.IsDone && !other.IsDone);
        Tween scale = Tween.Scale(actor.Transform, 3f, 1f);
        Tween paused = Tween.Scale(actor.Transform, 3f, 1f);
        Tween pulse = new TweenSequence().Append(Tween.Scale(actor.Transform, 2f, 0.1f)).Loop();
        paused.Pause();
        Run(2);
        EngineObject.DestroyNow(actor.SceneObject);
        Run(1);
        Assert.True(scale.IsDone && pulse.IsDone && paused.IsDone);
        Tween.Value(() => 0f, static _ => throw new InvalidOperationException("broken setter"), 1f, 1f);
        Run(2);
        ExpectError("broken setter");
    }

    [Fact]
    public void RoutineCanWaitForATweenInRealTime()
    {
        var actor = new SceneObject("actor").AddComponent<Actor>();
        Clock.TimeScale = 0f;
        Tween real = Count(10f, 0.3f).InRealTime();
        float slow = 0f;
        Tween.Value(() => slow, value => slow = value, 1f, 0.3f);
        actor.StartRoutine(actor.Wait(real));
        Run(3);
        Assert.Empty(actor.Received);
        Run(2);
        Assert.Equal(["done"], actor.Received);
        Assert.Equal((10f, 0f), (_value, slow));
    }

    [Fact]
    public void RunningTweensAllocateNothing()
    {
        Transform place = new SceneObject("place").Transform;
        Tween.Move(place, Vector3.One, 1f).Loop(-1, backAndForth: true);
        Tween.Value(() => _value, value => _value = value, 1f, 1f).With(Ease.OutElastic).Loop();
        StepFrames(100);
        Thread.Sleep(100);
        StepFrames(20);
        Assert.Equal(0, Allocations.Of(() => StepFrames(50)));
    }
}
