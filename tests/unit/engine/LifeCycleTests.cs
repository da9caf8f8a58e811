using System.Collections;

namespace Zorvik.Tests.EngineCore;

public sealed class LifeCycleTests : EngineTest
{
    private static readonly List<string> _calls = [];

    private class Reporter : Component
    {
        protected override void OnWake() => _calls.Add($"{Name} wake");

        protected override void OnEnable() => _calls.Add($"{Name} enable");

        protected override void OnFirstFrame() => _calls.Add($"{Name} first");

        protected override void OnPhysicsStep() => _calls.Add($"{Name} step");

        protected override void OnFrame() => _calls.Add($"{Name} frame");

        protected override void OnLateFrame() => _calls.Add($"{Name} late");

        protected override void OnDisable() => _calls.Add($"{Name} disable");

        protected override void OnDestroy() => _calls.Add($"{Name} destroy");
    }

    [FrameOrder(-5)]
    private sealed class EarlyReporter : Reporter;

    private sealed class Quitter : Component
    {
        protected override void OnWake() => SceneObject.SetActive(false);
    }

    private sealed class Closer : Component
    {
        protected override void OnDisable() => SceneObject.EnableChildren(false);
    }

    private sealed class Searcher : Component
    {
        public Reporter? Found;

        protected override void OnWake() => Found = GetComponentInChildren<Reporter>();
    }

    private sealed class SelfDestroyer : Component
    {
        public bool RanOn;

        protected override void OnWake()
        {
            DestroyNow(this);
            RanOn = true;
        }
    }

    private sealed class BadLayout : UiBehaviour, ILayoutArranger
    {
        public bool ArrangesChildren => true;

        public void Arrange(UiAxis axis) => throw new InvalidOperationException("bad layout");
    }

    public LifeCycleTests() => _calls.Clear();

    [Fact]
    public void FailingListenerOrLayoutIsLoggedAndSkipped()
    {
        var clicked = new EngineEvent<int>();
        clicked.AddListener(static _ => throw new InvalidOperationException("bad listener"));
        clicked.AddListener(static number => _calls.Add($"{number}"));
        clicked.Invoke(7);
        Assert.Equal(["7"], Take());
        ExpectError("bad listener");

        UiLayout.MarkDirty(new SceneObject("bad").AddComponent<BadLayout>().UiRect);
        GameLoop.Step();
        ExpectError("bad layout");
    }

    [Fact]
    public void ComponentHooksRunInOrder()
    {
        var late = new SceneObject("b");
        late.AddComponent<Reporter>();
        new SceneObject("a").AddComponent<EarlyReporter>();
        Assert.Equal(["b wake", "b enable", "a wake", "a enable"], Take());

        GameLoop.Step();
        Assert.Equal(["b first", "a first", "a step", "b step", "a frame", "b frame", "a late", "b late"], Take());

        late.GetComponent<Reporter>()!.Enabled = false;
        EngineObject.Destroy(late);
        Assert.Equal(["b disable"], Take());
        Assert.True(late != null);
        GameLoop.Step();
        Assert.Contains("b destroy", Take());
        Assert.True(late == null && late!.Equals(null));
    }

    [Fact]
    public void ComponentsWakeWhenTheirRootIsActivated()
    {
        var root = new SceneObject("root");
        root.SetActive(false);
        var child = new SceneObject("child");
        child.Transform.SetParent(root.Transform);
        child.AddComponent<Reporter>().Enabled = false;
        Assert.Empty(_calls);
        Searcher searcher = root.AddComponent<Searcher>();
        root.SetActive(true);
        Assert.Equal(["child wake"], Take());
        Assert.NotNull(searcher.Found);

        root.SetActive(false);
        root.AddComponent<Quitter>();
        new SceneObject("late").Transform.SetParent(root.Transform);
        root.Transform.GetChild(1).SceneObject.AddComponent<Reporter>();
        root.SetActive(true);
        Assert.False(root.ActiveInHierarchy);
        Assert.Empty(_calls);
    }

    [Fact]
    public void ChildDisabledWithItsParentIsNotifiedOnce()
    {
        var root = new SceneObject("root");
        root.AddComponent<Closer>();
        var child = new SceneObject("child");
        child.Transform.SetParent(root.Transform);
        child.AddComponent<Reporter>();
        Assert.Equal(["child wake", "child enable"], Take());
        root.SetActive(false);
        Assert.Equal(["child disable"], Take());
        root.SetActive(true);
        child.SetActive(true);
        Assert.Equal(["child enable"], Take());
    }

    [Fact]
    public void ComponentCanDestroyItselfInOnWake()
    {
        var sceneObject = new SceneObject();
        SelfDestroyer destroyer = sceneObject.AddComponent<SelfDestroyer>();
        Assert.True(destroyer.RanOn);
        Assert.True(destroyer == null);
        Assert.Null(sceneObject.GetComponent<SelfDestroyer>());
    }

    [Fact]
    public void PhysicsStepsFollowRealTimeAtAnyTimeScale()
    {
        new SceneObject("a").AddComponent<Reporter>();
        Clock.TimeScale = 0.25f;
        for (int i = 0; i < 144; i++)
            GameLoop.Step(1.0 / 144);
        Assert.Equal(60, _calls.Count(call => call == "a step"));
        Assert.Equal(0.25f, Clock.FixedTime, 1e-4f);
        Clock.TimeScale = 0f;
        _calls.Clear();
        StepFrames(3);
        Assert.DoesNotContain("a step", _calls);
        Assert.Equal(3, _calls.Count(call => call == "a frame"));
    }

    [Fact]
    public void RoutinesNestWaitAndEndWithTheirOwner()
    {
        Reporter owner = new SceneObject("a").AddComponent<Reporter>();
        _calls.Clear();
        owner.StartRoutine(Outer());
        Assert.Equal(["outer", "inner"], Take());
        owner.Enabled = false;
        owner.Enabled = true;
        StepFrames(10);
        Assert.DoesNotContain("inner ends", Take());

        owner.StartRoutine(Outer());
        StepFrames(10);
        Assert.Equal(["outer", "inner", "inner ends", "outer ends"], Take().Where(call => !call.StartsWith("a ")));

        static IEnumerator Outer()
        {
            _calls.Add("outer");
            yield return Inner();
            _calls.Add("outer ends");
        }

        static IEnumerator Inner()
        {
            _calls.Add("inner");
            yield return new WaitSeconds(0.1f);
            _calls.Add("inner ends");
        }
    }

    [Fact]
    public void SetParentKeepsOrDropsTheWorldPosition()
    {
        Transform parent = new SceneObject("parent").Transform;
        Transform child = new SceneObject("child").Transform;
        parent.Position = new Vector3(1f, 2f, 3f);
        parent.EulerAngles = new Vector3(0f, 90f, 0f);
        parent.LocalScale = new Vector3(2f, 2f, 2f);
        child.Position = new Vector3(5f, 0f, 0f);
        child.SetParent(parent);
        Assert.True(child.Position == new Vector3(5f, 0f, 0f));
        parent.Position += Vector3.Up;
        Assert.True(child.Position == new Vector3(5f, 1f, 0f));
        Assert.Same(child, parent.Find("child"));
        child.SetParent(null);
        child.LocalPosition = Vector3.Forward;
        child.SetParent(parent, keepWorldPlace: false);
        Assert.True(child.Position == parent.Position + new Vector3(2f, 0f, 0f));
        Assert.Throws<InvalidOperationException>(() => parent.SetParent(child));
    }

    private static string[] Take()
    {
        string[] calls = [.. _calls];
        _calls.Clear();
        return calls;
    }
}
