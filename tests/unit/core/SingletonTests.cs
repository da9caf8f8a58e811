/*
 * Checks how the different singleton base classes create, find, replace and drop their one
 * instance. Small nested classes derive from each base and count or record what happens to them.
 * Slow is a plain object shared between threads, Sheet is a data asset that can come from content,
 * and the others are components tied to a scene, a level or the whole game. Reading Instance may
 * create or look up an object, whereas HasInstance only reports, so the order of the assertions
 * matters.
 */
namespace Zorvik.Tests.Core;

public sealed class SingletonTests : EngineTest
{
    private sealed class Slow : TrueSingleton<Slow>
    {
        public static int Made;
        public static bool Fails;
        public static bool SawItself;

        public bool IsReady;

        protected override void OnEnable()
        {
            Made++;
            // The instance must already be reachable from its own OnEnable, on the thread that
            // creates it, without a deadlock or a second creation.
            SawItself = HasInstance && ReferenceEquals(Instance, this);
            if (Fails)
                throw new InvalidOperationException("not today");
            // The pause keeps creation open long enough for other threads to ask for the instance.
            // IsReady is set last, so a thread that receives the object too early would see false.
            Thread.Sleep(20);
            IsReady = true;
        }

        protected override void OnNullify() => IsReady = false;
    }

    private sealed class Sheet : SingletonDataAsset<Sheet>
    {
        [Authored]
        internal string Title = "";
    }

    /// <summary>
    /// Asks for the singleton while waking, which can happen before the singleton itself has woken.
    /// </summary>
    private sealed class Seeker : Component
    {
        public Global? Found;

        protected override void OnWake() => Found = Global.Instance;
    }

    private sealed class Global : Singleton<Global>
    {
        public int Initialized;

        protected override void OnWake()
        {
            // Runs while waking, so a component that was disabled beforehand logs an error.
            ReportIfDisabled();
            base.OnWake();
        }

        protected override void Initialize() => Initialized++;
    }

    private abstract class ForLevel : SingletonForLevel<ForLevel>;

    private sealed class RealForLevel : ForLevel
    {
        public int Initialized;

        protected override void Initialize() => Initialized++;
    }

    private sealed class OnDemand : SingletonAutoCreatable<OnDemand>;

    private sealed class OnDemandForLevel : SingletonAutoCreatableForLevel<OnDemandForLevel>;

    [Fact]
    public void TrueSingletonIsInitializedBeforeOtherThreadsGetIt()
    {
        Slow.Made = 0;
        Assert.False(Slow.HasInstance);
        Slow[] seen = new Slow[8];
        bool[] wasReady = new bool[seen.Length];
        Thread[] threads =
        [
            .. Enumerable
                .Range(0, seen.Length)
                .Select(i => new Thread(() =>
                {
                    // The threads ask 2 ms apart, from 0 to about 14 ms, so most requests should
                    // fall within the 20 ms that OnEnable takes.
                    Thread.Sleep(i * 2);
                    seen[i] = Slow.Instance;
                    wasReady[i] = seen[i].IsReady;
                })),
        ];
        foreach (Thread thread in threads)
            thread.Start();
        foreach (Thread thread in threads)
            thread.Join();
        Assert.Equal(1, Slow.Made);
        Assert.True(Slow.SawItself);
        Assert.All(seen, one => Assert.Same(seen[0], one));
        Assert.All(wasReady, Assert.True);

        // Nullify calls OnNullify on the old object, which clears IsReady, and the next access
        // makes a new one. A second call without an instance does nothing.
        Slow.Nullify();
        Assert.False(Slow.HasInstance);
        Assert.False(seen[0].IsReady);
        Slow.Nullify();
        Assert.NotSame(seen[0], Slow.Instance);
    }

    [Fact]
    public void TrueSingletonIsCreatedAgainAfterAFailure()
    {
        Slow.Fails = true;
        Assert.Throws<InvalidOperationException>(() => Slow.Instance);
        // An instance whose OnEnable throws is not kept, so the next access tries again from the
        // start.
        Assert.False(Slow.HasInstance);
        Slow.Fails = false;
        Assert.True(Slow.Instance.IsReady);
    }

    [Fact]
    public void SingletonDataAssetStaysWhenAnOlderOneIsDestroyed()
    {
        Assert.False(Sheet.HasInstance);
        Sheet first = Sheet.Instance;
        Sheet second = DataAsset.Create<Sheet>();
        // The asset created last becomes the instance. Destroying the older one must not clear it,
        // but destroying the current one does, and the next access then makes another.
        Assert.Same(second, Sheet.Instance);
        EngineObject.DestroyNow(first);
        Assert.Same(second, Sheet.Instance);
        EngineObject.DestroyNow(second);
        Assert.False(Sheet.HasInstance);
        Assert.NotSame(second, Sheet.Instance);
    }

    [Fact]
    public void SingletonDataAssetIsLoadedFromContent()
    {
        Sheet shipped = DataAsset.Create<Sheet>();
        shipped.Title = "shipped";
        var writer = new BundleWriter("resources/base");
        // The entry name is built from the full type name, with a plus sign before the nested
        // class. Renaming or moving Sheet requires the same change here, or the asset is no longer
        // found.
        writer.Add("Singletons/Singleton_Zorvik.Tests.Core.SingletonTests+Sheet", shipped);
        string content = Path.Combine(DataFolder, "content");
        SafeFile.Write(Path.Combine(content, "resources", "base.bundle"), writer.Write());
        // The restart points the engine to the new content folder and drops the instance left from
        // creating shipped.
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = content });
        Assert.False(Sheet.HasInstance);
        Assert.Equal("shipped", Sheet.Instance.Title);
    }

    [Fact]
    public void SingletonIsFoundBeforeItWakes()
    {
        Scene scene = Scenes.Create("game");
        // Components added to a scene that is not loaded do not wake yet. Wake then runs them in
        // order, with the seeker ahead of the manager.
        scene.IsLoaded = false;
        Scenes.Active = scene;
        Seeker seeker = new SceneObject("first").AddComponent<Seeker>();
        Global manager = new SceneObject("second").AddComponent<Global>();
        scene.Wake();
        Assert.Same(manager, seeker.Found);
        // Being found early and waking afterwards must not initialize the manager twice.
        Assert.Equal(1, manager.Initialized);
    }

    [Fact]
    public void FirstSingletonStaysWhenAnotherIsCreated()
    {
        Assert.Null(Global.Instance);
        ExpectError("is needed in the scene, but there is none.");

        Global first = new SceneObject("first").AddComponent<Global>();
        var other = new SceneObject("second");
        Global second = other.AddComponent<Global>();
        // Only the surplus component is destroyed, and its object stays. The component equals null
        // for the engine, but its C# fields can still be read, and they show that it was
        // initialized before its removal.
        Assert.True(second == null && other != null);
        Assert.Equal((1, 1), (first.Initialized, second!.Initialized));
        Assert.Same(first, Global.Instance);

        EngineObject.DestroyNow(first);
        Assert.False(Global.HasInstance);
        // While the object is inactive the new component does not wake, which leaves time to
        // disable it first.
        other.SetActive(false);
        other.AddComponent<Global>().Enabled = false;
        other.SetActive(true);
        ExpectError("[Global] Singleton is disabled : this shouldn't happen !");
        // A disabled singleton can be instanced but does not count as an instance, and asking
        // CanInstance does not change that.
        Assert.True(Global.CanInstance);
        Assert.False(Global.HasInstance);
    }

    [Fact]
    public void LevelSingletonReplacesTheOneOfAnOlderLevel()
    {
        var older = new SceneObject("older");
        older.AddComponent<RealForLevel>();

        var level = new SceneObject("level");
        level.SetActive(false);
        RealForLevel newer = level.AddComponent<RealForLevel>();
        // The message reaches the inactive level and makes its singleton current before it wakes.
        // The older level loses its component in the same call.
        level.SendMessageRecursive("OnLevelPreLoad", bIncludeInactive: true);
        Assert.Same(newer, ForLevel.Instance);
        Assert.Null(older.GetComponent<ForLevel>());
        level.SetActive(true);
        Assert.Equal(1, newer.Initialized);
    }

    [Fact]
    public void AutoCreatedSingletonLivesAsLongAsItsGameOrLevel()
    {
        // TryGetInstance does not create anything, unlike Instance on the next line.
        Assert.Null(OnDemand.TryGetInstance);
        OnDemand forGame = OnDemand.Instance;
        Assert.Equal(("OnDemand", "DontSave"), (forGame.Name, forGame.Tag));

        var level = new SceneObject("level");
        SingletonAutoCreatableForLevel.CurrentLevel = level;
        OnDemandForLevel forLevel = OnDemandForLevel.Instance;
        Assert.Same(level.Transform, forLevel.Transform.Parent);

        Scenes.Unload(Scenes.Active);
        // Unloading the scene destroys the level with its child, while the game-wide singleton
        // survives. With the level gone, a new level singleton has no parent.
        Assert.True(OnDemand.HasInstance);
        Assert.False(OnDemandForLevel.HasInstance);
        Assert.Null(OnDemandForLevel.Instance.Transform.Parent);
    }
}
