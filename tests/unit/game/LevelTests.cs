namespace Zorvik.Tests.Game;

public sealed class LevelTests : GameFlowTest
{
    [Fact]
    public void LevelsLoadedTogetherAreActivatedTogether()
    {
        var awake = new List<(string Level, bool OtherIsAwake)>();
        LevelManager.Instance.LevelStatusChanged += level =>
        {
            if (level.Status == LevelStatus.Loaded)
                awake.Add((level.Name, level.RootSceneObject!.ActiveSelf));
        };
        int batches = 0;
        SceneManager.Instance.LevelsLoaded += Count;
        SceneManager.Instance.LevelsLoaded += Count;
        Load([Race, Menu], []);
        Assert.Equal([(Race, false), (Menu, false)], awake);
        Assert.True(Root(Race).ActiveSelf && Root(Menu).ActiveSelf);
        Assert.Equal(2, batches);

        IAsyncOperation next = SceneManager.Instance.LoadLevelWithDependencies(Start, [Menu]);
        Await(() => next.IsDone);
        Assert.Equal([Start, Menu, "StartLevel"], LevelManager.Instance.GetLoadedLevels().Select(static level => level.Name).Order());

        void Count() => batches++;
    }

    private sealed class Listener : Component
    {
        public int Received { get; private set; }

        public void Hear() => Received++;
    }

    [Fact]
    public void BroadcastReachesAllLoadedLevels()
    {
        Load([Race, Menu], []);
        Listener[] listeners = [.. new[] { Race, Menu }.Select(static level => new SceneObject("below").AddComponent<Listener>())];
        listeners[0].Transform.SetParent(Root(Race).Transform);
        listeners[1].Transform.SetParent(Root(Menu).Transform);
        listeners[1].SceneObject.SetActive(false);
        SceneManager.Instance.BroadcastWholeScene(nameof(Listener.Hear), includeInactive: false);
        SceneManager.Instance.BroadcastWholeScene(nameof(Listener.Hear), includeInactive: true);
        Assert.Equal([2, 1], listeners.Select(static listener => listener.Received));
    }

    [Fact]
    public void LevelThatFailsToLoadDoesNotBlockOthers()
    {
        Load([TwoRoots, Missing, Race], []);
        ExpectError("more than one root");
        ClearErrors();
        Assert.Equal(LevelStatus.LoadingFailed, LevelManager.Instance.GetLevel(TwoRoots)!.Status);
        Assert.Equal(LevelStatus.LoadingFailed, LevelManager.Instance.GetLevel(Missing)!.Status);
        Assert.True(Root(Race).ActiveSelf);
        Assert.False(SceneManager.Instance.IsLoadingLevels);

        // The level still has two roots, so loading it again fails with the same error.
        ILevelAsyncOperation again = LevelManager.Instance.LoadLevelAsync(TwoRoots, null);
        Await(() => again.IsDone);
        ExpectError("more than one root");
        ClearErrors();
    }

    [Fact]
    public void LevelToolButtonLoadsItsLevel()
    {
        var holder = new SceneObject("tools");
        holder.SetActive(false);
        holder.AddComponent<LevelUI>()._loadableLevels = [Race, Menu];
        holder.SetActive(true);
        holder.GetComponentsInChildren<Button>()[1].Clicked.Invoke();
        Await(() => LevelManager.Instance.IsLevelLoaded(Menu) && !SceneManager.Instance.IsLoadingLevels);
        Assert.False(LevelManager.Instance.IsLevelLoaded(Race));

        holder = new SceneObject("tool");
        holder.SetActive(false);
        holder.AddComponent<LoadLevelUi>().level = Race;
        holder.SetActive(true);
        holder.GetComponentInChildren<Button>()!.Clicked.Invoke();
        Await(() => LevelManager.Instance.IsLevelLoaded(Race) && !SceneManager.Instance.IsLoadingLevels);
        Assert.Null(holder.GetComponentInChildren<Button>());
    }

    private static SceneObject Root(string level) => LevelManager.Instance.GetLevelRootSceneObject(level)!;

    private static void Load(List<string> levels, List<string> unneeded)
    {
        IAsyncOperation loading = SceneManager.Instance.LoadLevelsAdditive(levels, unneeded);
        Await(() => loading.IsDone);
    }
}
