/*
 * Starts the game once and runs seven groups of measurements on its main menu, returned as one
 * sequence. The groups are iterators: creating the array runs none of them, and each starts when
 * the one before it is used up. They share the running game and its menu, so the friends, parts
 * and open pages that one group leaves behind are the starting state of the next. Moving a group
 * can therefore change the figures of others.
 */
using System.Diagnostics;
using Social;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.UI.Credits;
using Zorvik.Visual.World;

namespace Zorvik.Benchmarks;

/// <summary>Measures the main menu at rest, while pages open, and after many cars were shown.</summary>
public sealed class MainMenuFigures : ILongMeasurement
{
    private const int Looks = 50;
    private const int Friends = 500;
    private const double BytesPerMegabyte = 1024.0 * 1024.0;

    /// <summary>
    /// Measure sets this before the first group runs, and the groups and Turn rely on it.
    /// </summary>
    private UIMainMenu _menu = null!;

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        // The car in the garage marks the end of loading. The 300 frames after it, five seconds at
        // 60 frames a second, keep late work out of the figures at rest.
        ShippedGame.Await(static () => Scenes.FindComponent<MainMenuPlayerGarage>() is { CurrentActor: not null });
        Step(300);
        WebTransfers.StepsWait = false;
        _menu = Scenes.FindComponent<UIMainMenu>()!;
        // The attract mode would soon hide this menu, because it gets no input.
        _menu.CarCamera!._config.enableAttractMode = false;
        IEnumerable<Figure>[] parts =
        [
            MeasureRest(),
            MeasurePages(),
            MeasureLeagues(),
            MeasureShop(),
            MeasureResearch(),
            MeasureWindows(),
            MeasureCars(),
        ];
        foreach (Figure figure in parts.SelectMany(static part => part))
            yield return figure;
    }

    private static IEnumerable<Figure> MeasureRest()
    {
        yield return new Figure("Main menu: a frame at rest", MeasureFrame(), "ms");
        yield return new Figure("Main menu: allocated by it", MeasureAllocation(), "bytes");
        // These friends stay for the later groups too, so the figures without them must be taken
        // first. The frames after this call let the menu take them in before allocation is counted
        // again.
        SocialManager.FriendsManager.Integrate([
            .. Enumerable.Range(0, Friends).Select(static i => new Friend(SocialType.Facebook, "", $"{i}", $"Friend {i}")),
        ]);
        Step(60);
        yield return new Figure($"Main menu: allocated by it with {Friends} friends", MeasureAllocation(), "bytes");
    }

    private IEnumerable<Figure> MeasurePages()
    {
        MainMenuPage[] pages =
        [
            MainMenuPage.Single,
            MainMenuPage.Event,
            MainMenuPage.RnD,
            MainMenuPage.Custo,
            MainMenuPage.Challenges,
            MainMenuPage.Duel,
        ];
        foreach (MainMenuPage page in pages)
            yield return new Figure($"Main menu: open {page}", Measuring.Milliseconds(() => Turn(page), 15), "ms");
    }

    private IEnumerable<Figure> MeasureLeagues()
    {
        LeagueInfosWidget leagues = _menu.LeagueInfosPanel!;
        // The first opening can be measured only once in a game, so it comes before the repeated
        // one. The memory is read before the clock starts, because reading it forces a slow
        // garbage collection.
        double unopened = GetMemory();
        long start = Stopwatch.GetTimestamp();
        leagues.UpdateEliteAndShow();
        GameLoop.Step();
        yield return new Figure("Main menu: open the leagues for the first time", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms");
        // Gives the widget time to finish loading, so that the memory growth includes what arrives
        // after the first frame.
        Step(300);
        yield return new Figure("Main menu: memory growth by it", (GetMemory() - unopened) / BytesPerMegabyte, "MB");
        yield return new Figure("Main menu: a frame with the leagues", MeasureFrame(), "ms");
        yield return new Figure("Main menu: allocated by it", MeasureAllocation(), "bytes");
        yield return new Figure("Main menu: open the leagues", Measuring.Milliseconds(OpenLeagues, 15), "ms");
        // The last timed run leaves the widget open, so it is hidden before the next group starts.
        leagues.Hide();

        void OpenLeagues()
        {
            // Hides the widget first, so that each run really opens it. The figure therefore
            // includes the hiding.
            leagues.Hide();
            leagues.UpdateEliteAndShow();
            GameLoop.Step();
        }
    }

    private IEnumerable<Figure> MeasureShop()
    {
        _menu.OpenPage(MainMenuPage.Shop);
        // Waits for all tabs, because a shop that is still loading would not be at rest.
        ShippedGame.Await(() => Array.TrueForAll(_menu.ShopPanel!.Tabs, static tab => tab.IsReady));
        // Let the countdowns show all digits first, because each digit is rasterised when it first appears.
        for (int i = 0; i < 100; i++)
            GameLoop.Step(1.0);
        yield return new Figure("Main menu: the shop at rest", MeasureFrame(), "ms");
        yield return new Figure("Main menu: allocated by it", MeasureAllocation(), "bytes");
        yield return new Figure("Main menu: open the shop", Measuring.Milliseconds(() => Turn(MainMenuPage.Shop), 15), "ms");
        // Read after the timed openings, so what the shop builds once and keeps doesn't count as
        // growth.
        double built = GetMemory();
        for (int i = 0; i < 10; i++)
            Turn(MainMenuPage.Shop);
        yield return new Figure("Main menu: memory growth after 10 openings of the shop", (GetMemory() - built) / BytesPerMegabyte, "MB");
    }

    private IEnumerable<Figure> MeasureResearch()
    {
        ShippedGame.Change(SomeParts.AddParts);
        // Leaves the shop for another page than RnD, so this frame shows the cost of running
        // research without its own page.
        _menu.OpenPage(MainMenuPage.Duel);
        Step(300);
        yield return new Figure("Main menu: a frame while research runs", MeasureFrame(), "ms");
        yield return new Figure("Main menu: open RnD with a full deck", Measuring.Milliseconds(() => Turn(MainMenuPage.RnD), 15), "ms");
        // The last Turn left RnD open, so the current panel has this type. Before that figure it
        // would be the panel of Duel, and the cast would fail.
        var research = (RnDMenu)_menu.CurrentPanel!;
        yield return new Figure("Main menu: open all parts", Measuring.Milliseconds(OpenParts, 15), "ms");
        // None is only the starting value: the first run applies Power, and the following ones
        // alternate between Aero and Power. No run applies the filter that is already set.
        var order = RnDInventoryFilter.None;
        yield return new Figure("Main menu: sort all parts", Measuring.Milliseconds(SortParts, 15), "ms");
        research.CloseInventory();

        void OpenParts()
        {
            // Closing first makes each run a real opening. The last run leaves the inventory open
            // for the sorting that follows.
            research.CloseInventory();
            research.OpenNoFilterInventory();
            GameLoop.Step();
        }

        void SortParts()
        {
            order = order == RnDInventoryFilter.Power ? RnDInventoryFilter.Aero : RnDInventoryFilter.Power;
            research.InventoryPanel.ApplyFilter(order);
            GameLoop.Step();
        }
    }

    private IEnumerable<Figure> MeasureWindows()
    {
        EliteLeaguePopups elite = EliteLeaguePopups.Instance;
        KivoCreditsHolder credits = Scenes.FindComponent<KivoCreditsHolder>(includeInactive: true)!;
        // Building this array opens nothing, but it already reads the popups whose Close methods
        // it names. Each window is opened when its own sequence is read.
        IEnumerable<Figure>[] windows =
        [
            MeasureScreen(
                "an elite season's end",
                () => elite.RewardPopup.OpenSeasonEnd("2026-5", new(2, 7310, 14)),
                elite.RewardPopup.Close
            ),
            MeasureScreen("the elite standings", () => elite.LeaderboardPopup.OpenLeaderboard(), elite.LeaderboardPopup.Close),
            MeasureScreen("the credits", credits.Show, credits.Hide),
        ];
        foreach (Figure figure in windows.SelectMany(static window => window))
            yield return figure;
        _menu.MenuOptionPanel!.SettingsMenuPanel!.Hide();
    }

    private static IEnumerable<Figure> MeasureScreen(string name, Action open, Action close)
    {
        yield return new Figure(
            $"Main menu: open {name}",
            Measuring.Milliseconds(
                () =>
                {
                    // Runs before the first opening as well, so the closing action must accept a
                    // window that isn't open. Its time is part of the figure.
                    close();
                    open();
                    GameLoop.Step();
                },
                15
            ),
            "ms"
        );
        // Lets the window settle, so that the work of opening it isn't counted as its allocation
        // per frame.
        Step(120);
        yield return new Figure(
            "Main menu: allocated per frame with it, 90th percentile",
            Measuring.TypicalAllocatedBytes(static () => GameLoop.Step()),
            "bytes"
        );
        // The window stays open while the allocation is measured and is closed only here. This
        // runs when the caller asks for the next figure.
        close();
    }

    private IEnumerable<Figure> MeasureCars()
    {
        _menu.OpenPage(MainMenuPage.Custo);
        // No frame runs in between, so this relies on OpenPage setting the current panel before it
        // returns.
        var cars = (CustoPanelPreviewer)_menu.CurrentPanel!;
        // Show all cars first, to fill the caches.
        for (int i = 0; i < Looks; i++)
            Look();
        // The second round has as many looks as the first, so growth that remains is memory taken
        // by cars that were already shown.
        double before = GetMemory();
        for (int i = 0; i < Looks; i++)
            Look();
        yield return new Figure($"Main menu: memory growth after showing {Looks} cars", (GetMemory() - before) / BytesPerMegabyte, "MB");

        void Look()
        {
            // Moves on by one car and gives it 20 frames to appear, so a round of 50 looks runs
            // 1000 frames.
            cars.OnRightScrollingClick();
            Step(20);
        }
    }

    /// <summary>Opens a page. Opens another one first, because the page may already be open.</summary>
    private void Turn(MainMenuPage page)
    {
        // Goes through Duel, or through Single if Duel itself is wanted, so the second call has a
        // page to change. No frame runs between the two, and callers time both openings together
        // with the frame after them.
        _menu.OpenPage(page == MainMenuPage.Duel ? MainMenuPage.Single : MainMenuPage.Duel);
        _menu.OpenPage(page);
        GameLoop.Step();
    }

    /// <summary>
    /// Measures whatever the menu shows at the moment, so callers must first open the page they
    /// mean and let it settle.
    /// </summary>
    private static double MeasureFrame() => Measuring.ProcessorMilliseconds(static () => GameLoop.Step(), times: 600);

    private static double MeasureAllocation() => Measuring.AllocatedBytes(static () => GameLoop.Step(), times: 600);

    /// <summary>
    /// Collects garbage first, so that only objects still in use are counted. The result is in
    /// bytes; callers divide it for megabytes.
    /// </summary>
    private static double GetMemory() => GC.GetTotalMemory(forceFullCollection: true);

    private static void Step(int frames)
    {
        for (int i = 0; i < frames; i++)
            GameLoop.Step();
    }
}
