/*
 * Checks that start-up methods, update handlers and pausable objects keep working when one of them
 * throws or when the set changes during a call. Everything reports to the static list _calls,
 * whose order the assertions compare. It is static because the nested static classes write to it,
 * so the constructor empties it before each test. Exceptions are expected in the log and must not
 * reach the caller.
 */
namespace Zorvik.Tests.Core;

public sealed class StartUpTests : GameTest
{
    private static readonly List<string> _calls = [];

    [StaticConstructor]
    private static class Marked
    {
        static Marked() => _calls.Add("class");

        private static void StaticConstructor() => _calls.Add("method");
    }

    private static class Broken
    {
        internal static bool Fails;

        private static void StaticConstructor()
        {
            if (Fails)
                throw new InvalidOperationException("broken start");
        }
    }

    private class Parent
    {
        protected static void StaticConstructor() => _calls.Add("inherited");
    }

    /// <summary>
    /// Inherits the method from Parent. Passing both types must still give a single "inherited"
    /// entry.
    /// </summary>
    private sealed class Child : Parent;

    private sealed class Pausable(string name, Action? onPause = null) : IPausable
    {
        public void OnGamePaused()
        {
            _calls.Add(name);
            onPause?.Invoke();
        }

        public void OnGameResumed() => _calls.Add($"{name} resumed");
    }

    public StartUpTests() => _calls.Clear();

    [Fact]
    public void FailingStaticConstructorDoesNotStopTheOthers()
    {
        Broken.Fails = true;
        StaticConstructorAttribute.Start([typeof(Broken), typeof(Marked), typeof(Parent), typeof(Child)]);
        // The flag is static and would otherwise make later starts fail as well.
        Broken.Fails = false;
        ExpectError("broken start");
        // The static constructor may already have run in an earlier test.
        _calls.Remove("class");
        Assert.Equal(["method", "inherited"], _calls);
    }

    [Fact]
    public void FailingUpdateHandlerDoesNotStopTheOthers()
    {
        Action first = () => _calls.Add("first");
        Action failing = () => throw new InvalidOperationException("bad frame");
        SceneUpdateManager.UpdateEvent += first;
        SceneUpdateManager.UpdateEvent += failing;
        SceneUpdateManager.UpdateEvent += Static;
        SceneUpdateManager.UpdateEvent += Static;
        // Adding a handler again does not make it run twice but moves it to the end. That is why
        // "static" comes before "first" and each appears once.
        SceneUpdateManager.UpdateEvent += first;
        GameLoop.Step();
        SceneUpdateManager.UpdateEvent -= first;
        SceneUpdateManager.UpdateEvent -= failing;
        SceneUpdateManager.UpdateEvent -= Static;
        // This pass adds no entries, so a single removal is enough even for a handler that was
        // added twice.
        GameLoop.Step();
        ExpectError("bad frame");
        Assert.Equal(["static", "first"], _calls);

        static void Static() => _calls.Add("static");
    }

    [Fact]
    public void NewSceneUpdateManagerReplacesTheOldOne()
    {
        Action count = () => _calls.Add("frame");
        SceneUpdateManager.UpdateEvent += count;
        new SceneObject("another").AddComponent<SceneUpdateManager>();
        StepFrames(2);
        SceneUpdateManager.UpdateEvent -= count;
        // Two passes give two calls: the handlers outlive the old manager, and the two managers
        // never both raise the event.
        Assert.Equal(2, _calls.Count);
        Assert.Single(Scenes.FindComponents<SceneUpdateManager>());
    }

    [Fact]
    public void PausablesCanBeAddedOrRemovedWhileTheGameIsPausing()
    {
        PauseManager manager = PauseManager.Instance;
        var late = new Pausable("late");
        Pausable leaving = null!;
        leaving = new Pausable("leaving", () =>
        {
            // The object removes itself, adds another and then throws, all in the middle of
            // PauseGame. The ones after it must still be paused, including the one just added.
            manager.UnregisterPausable(leaving);
            manager.RegisterPausable(late);
            throw new InvalidOperationException("bad pause");
        });
        var last = new Pausable("last");
        manager.RegisterPausable(leaving);
        manager.RegisterPausable(last);
        // The second registration has no effect, so "last" is paused only once.
        manager.RegisterPausable(last);
        manager.PauseGame();
        ExpectError("bad pause");
        manager.UnregisterPausable(last);
        manager.ResumeGame();
        // Only "late" is resumed, because the other two are no longer registered by then.
        Assert.Equal(["leaving", "last", "late", "late resumed"], _calls);
    }
}
