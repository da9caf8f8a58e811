using Zorvik.Assets;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>Tests menus in bundles, which are built and loaded as in the shipped game.</summary>
public sealed class ContainerTests : EngineTest
{
    private sealed class Board : IMenu;

    private sealed class Page : OptionPanel;

    private sealed class Menus : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            var root = new SceneObject("board", typeof(UiRect), typeof(CanvasGroup));
            Board board = root.AddComponent<Board>();
            board._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
            board._fadeDuration = 0.1f;
            content.Bundle("menus/board", root);
            content.Bundle("menus/plain", new SceneObject("plain"));
            UIOptionMenu options = new SceneObject("options", typeof(UiRect), typeof(CanvasGroup)).AddComponent<UIOptionMenu>();
            OptionPanel page = new SceneObject("page", typeof(UiRect), typeof(Button)).AddComponent<Page>();
            page.Transform.SetParent(options.Transform);
            page._category = UIOptionMenu.OptionCategory.Audio;
            page._tab = page.GetComponent<Button>();
            options._panels.Add(page);
            content.Bundle(UIHeaderMenu.OptionMenuPath, options.SceneObject);
        }
    }

    private static readonly string _made = Path.Combine(AppContext.BaseDirectory, "containers-test");

    /// <summary>The number of bytes that the test and the runtime themselves may allocate between two measurements.</summary>
    private const long MemoryNoise = 200_000;

    private readonly List<string> _events = [];

    public ContainerTests()
    {
        Assert.Empty(AssetsBuilder.Build(_made, [typeof(CoreSettings), typeof(Menus)]).Failed);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _made });
        StaticConstructorAttribute.Initialize();
    }

    private static bool IsHeld => Scenes.FindComponent<AsyncRefContainer>(includeInactive: true) != null;

    private BundledMenuContainer<Board> Make(string path)
    {
        var container = new BundledMenuContainer<Board>(null, path, _ => _events.Add("loaded"));
        container.InternalStateChanged += (old, now) => _events.Add($"{old}-{now}");
        Action shown = () => _events.Add("shown");
        container.ContainedMenuShown += shown;
        container.ContainedMenuShown += shown;
        container.ContainedMenuHidden += () => _events.Add("hidden");
        return container;
    }

    private string TakeEvents()
    {
        string events = string.Join(' ', _events);
        _events.Clear();
        return events;
    }

    [Fact]
    public void MenuLoadsAndUnloadsInTheRequestedOrder()
    {
        MenuContextManager contexts = MenuContextContainer.Instance.MenuContextManager;
        BundledMenuContainer<Board> container = Make("menus/board");
        container.UnloadMenu(fade: false);
        ExpectError("Menu loader is not loaded right now ! You cannot unload it !");
        container.LoadMenu();
        container.LoadMenu();
        ExpectError("Menu loader already loaded or loading !");
        Assert.True(container.IsLoading && container.NeedUnload());

        // The menu is cancelled and requested again during one load.
        container.UnloadMenu(fade: true);
        container.LoadMenu();
        StepFrames(20);
        Assert.Equal(
            "Unloaded-AsyncLoading AsyncLoading-WaitingLoadToReset WaitingLoadToReset-AsyncLoading loaded AsyncLoading-Loaded shown",
            TakeEvents()
        );
        Assert.Same(container.ContainedMenu!.MenuContext, contexts.GetLastContext());

        // The menu is requested again while it fades out.
        Board menu = container.ContainedMenu;
        container.UnloadMenu(fade: true);
        GameLoop.Step();
        container.LoadMenu();
        StepFrames(30);
        Assert.Equal("Loaded-Unloading loaded Unloading-Loaded", TakeEvents());
        Assert.True(menu.IsEnabled() && ReferenceEquals(menu, container.ContainedMenu));

        container.UnloadMenu(fade: true);
        StepFrames(30);
        Assert.Equal("Loaded-Unloading hidden Unloading-Unloaded", TakeEvents());
        Assert.True(menu == null && container.ContainedMenu is null && contexts.GetLastContext() is null);
        Assert.False(IsHeld);

        container.LoadMenu();
        StepFrames(20);
        container.UnloadMenu(fade: false);
        StepFrames(20);
        Assert.True(contexts.GetLastContext() is null && !IsHeld);
        TakeEvents();

        // A deleted container raises no further events.
        container.LoadMenu();
        container.Delete();
        StepFrames(20);
        Assert.Equal("Unloaded-AsyncLoading", TakeEvents());
        Assert.False(IsHeld);
    }

    [Fact]
    public void MenuCanBeLoadedAgainWhenItReportsThatItIsUnloaded()
    {
        BundledMenuContainer<Board> container = Make("menus/board");
        container.LoadMenu();
        StepFrames(20);
        Board first = container.ContainedMenu!;
        container.InternalStateChanged += (_, now) =>
        {
            if (now == BundledMenuContainerInternalState.Unloaded && first != null)
                container.LoadMenu();
        };
        container.UnloadMenu(fade: true);
        StepFrames(60);
        Assert.Single(Scenes.FindComponents<Board>());
        Assert.True(first == null && container.ContainedMenu is { } second && second.IsEnabled());
    }

    [Fact]
    public void RepeatedMenuLoadingLeaksNoObjectsOrMemory()
    {
        var waits = new SceneObject("waits").AddComponent<AsyncOperationWaitingManager>();
        waits._canvas = new SceneObject("canvas").AddComponent<Canvas>();
        waits._background = new SceneObject("shade", typeof(UiRect)).AddComponent<Image>();
        waits._loadingImageTemplate = waits._background;
        MenuContextManager contexts = MenuContextContainer.Instance.MenuContextManager;
        BundledMenuContainer<Board> container = Make("menus/board");
        var chance = new Random(5);
        int thingsBefore = 0;
        long bytesBefore = 0;
        for (int i = 0; i < 110; i++)
        {
            if (i == 10)
                (thingsBefore, bytesBefore) = Measure();
            container.LoadMenu();
            Assert.True(container.ContainedMenu is not null || contexts.HasModalMenuContextSet);
            StepFrames(chance.Next(12));
            container.UnloadMenu(fade: chance.Next(2) == 0);
            StepFrames(chance.Next(12));
        }
        (int things, long bytes) = Measure();
        Assert.Equal(thingsBefore, things);
        Assert.InRange(bytes - bytesBefore, -MemoryNoise, MemoryNoise);
        Assert.False(IsHeld || contexts.HasModalMenuContextSet || IAsyncResourceManager.Instance.HasResource("menus/board"));
        Assert.Null(contexts.GetLastContext());
        Assert.Empty(Scenes.FindComponents<Board>(includeInactive: true));

        static (int Things, long Bytes) Measure()
        {
            StepFrames(60);
            return (Scenes.FindComponents<Transform>(includeInactive: true).Count, GC.GetTotalMemory(forceFullCollection: true));
        }
    }

    /// <summary>The options show the wallet, even over a scene that hides it.</summary>
    [Fact]
    public void OptionsMenuShowsTheWallet()
    {
        UIHeaderMenu header = new SceneObject("header", typeof(UiRect), typeof(CanvasGroup)).AddComponent<UIHeaderMenu>();
        SceneObject wallet = header._walletPanel = new SceneObject("wallet");
        header.Display(null, UIHeaderMenu.DisplayFlags.SeeOnly);
        List<bool> seen = [wallet.ActiveSelf];
        for (int i = 0; i < 2; i++)
        {
            header.OnParametersButtonPressed();
            StepFrames(20);
            seen.Add(wallet.ActiveSelf);
        }
        Assert.Equal([false, true, false], seen);
    }

    /// <summary>A damaged or missing menu doesn't block the game, and is loaded once its content has been restored.</summary>
    [Fact]
    public void DamagedMenuBundleDoesntBlockTheGame()
    {
        MenuContextManager contexts = MenuContextContainer.Instance.MenuContextManager;
        string file = Path.Combine(_made, ContentPaths.Bundles, "menus", "board");
        byte[] whole = File.ReadAllBytes(file);
        BundledMenuContainer<Board> container = Make("menus/board");
        try
        {
            File.WriteAllBytes(file, whole[..(whole.Length / 2)]);
            container.LoadMenu();
            StepFrames(20);
            ExpectError("menus/board");
            ClearErrors();
            File.Delete(file);
            container.LoadMenu();
            StepFrames(20);
            ExpectError("menus/board");
            ClearErrors();
            Assert.True(container.ContainedMenu is null && !contexts.HasModalMenuContextSet);
        }
        finally
        {
            File.WriteAllBytes(file, whole);
        }
        container.LoadMenu();
        StepFrames(20);
        Assert.True(container.ContainedMenu!.IsEnabled());
    }

    [Fact]
    public void FailedOrCancelledMenuLoadsCanBeRepeated()
    {
        BundledMenuContainer<Board> menu = Make("menus/board");
        menu.LoadMenu();
        menu.UnloadMenu(fade: false);
        StepFrames(20);
        Assert.Equal("Unloaded-AsyncLoading AsyncLoading-WaitingLoadToReset WaitingLoadToReset-Unloading", TakeEvents());
        menu.LoadMenu();
        StepFrames(20);
        Assert.NotNull(menu.ContainedMenu);

        BundledMenuContainer<Board> wrong = Make("menus/plain");
        wrong.LoadMenu();
        StepFrames(20);
        ExpectError("Bundle used for loading this menu does not contain appropriate menu ! Bundle path : menus/plain");
        Assert.True(wrong.IsLoading);
        wrong.Delete();
        StepFrames(20);

        var pictures = new List<SceneObject>();
        var asset = new BundledRessourceContainer<SceneObject>("menus/plain", pictures.Add);
        asset.LoadRessource();
        asset.UnloadResource();
        StepFrames(20);
        Assert.Empty(pictures);
        for (int i = 1; i <= 2; i++)
        {
            asset.LoadRessource();
            StepFrames(20);
            Assert.Equal((i, "plain"), (pictures.Count, asset.ContainedRessource!.Name));
            asset.UnloadResource();
            Assert.Null(asset.ContainedRessource);
        }
        asset.UnloadResource();
        ExpectError("Ressource loader is not loaded right now ! You cannot unload it !");

        var texture = new BundledResourceContainer<Texture>("menus/plain");
        texture.LoadResource();
        StepFrames(20);
        ExpectError("Bundle used for loading this resource havent correct Type ! Bundle path : menus/plain");

        SceneObject? taken = null;
        var loader = new AssetBundleLoader<SceneObject>("menus/plain", "plain", found => taken = found);
        loader.LoadBundle();
        StepFrames(20);
        Assert.Equal("plain", taken!.Name);
    }
}
