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

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        ShippedGame.Await(static () => Scenes.FindComponent<MainMenuPlayerGarage>() is { CurrentActor: not null });
        for (int i = 0; i < 300; i++)
            GameLoop.Step();
        WebTransfers.StepsWait = false;
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        // The attract mode would soon hide this menu, because it gets no input.
        menu.CarCamera!._config.enableAttractMode = false;
        yield return new Figure(
            "Main menu: a frame at rest",
            Measuring.ProcessorMilliseconds(static () => GameLoop.Step(), times: 600),
            "ms"
        );
        yield return new Figure("Main menu: allocated by it", Measuring.AllocatedBytes(static () => GameLoop.Step(), times: 600), "bytes");
        SocialManager.FriendsManager.Integrate([
            .. Enumerable.Range(0, Friends).Select(static i => new Friend(SocialType.Facebook, "", $"{i}", $"Friend {i}")),
        ]);
        for (int i = 0; i < 60; i++)
            GameLoop.Step();
        yield return new Figure(
            $"Main menu: allocated by it with {Friends} friends",
            Measuring.AllocatedBytes(static () => GameLoop.Step(), times: 600),
            "bytes"
        );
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

        LeagueInfosWidget leagues = menu.LeagueInfosPanel!;
        double unopened = GC.GetTotalMemory(forceFullCollection: true);
        long start = Stopwatch.GetTimestamp();
        leagues.UpdateEliteAndShow();
        GameLoop.Step();
        yield return new Figure("Main menu: open the leagues for the first time", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms");
        for (int i = 0; i < 300; i++)
            GameLoop.Step();
        yield return new Figure(
            "Main menu: memory growth by it",
            (GC.GetTotalMemory(forceFullCollection: true) - unopened) / BytesPerMegabyte,
            "MB"
        );
        yield return new Figure(
            "Main menu: a frame with the leagues",
            Measuring.ProcessorMilliseconds(static () => GameLoop.Step(), times: 600),
            "ms"
        );
        yield return new Figure("Main menu: allocated by it", Measuring.AllocatedBytes(static () => GameLoop.Step(), times: 600), "bytes");
        yield return new Figure("Main menu: open the leagues", Measuring.Milliseconds(OpenLeagues, 15), "ms");
        leagues.Hide();

        menu.OpenPage(MainMenuPage.Shop);
        ShippedGame.Await(() => Array.TrueForAll(menu.ShopPanel!.Tabs, static tab => tab.IsReady));
        // Let the countdowns show all digits first, because each digit is rasterised when it first appears.
        for (int i = 0; i < 100; i++)
            GameLoop.Step(1.0);
        yield return new Figure(
            "Main menu: the shop at rest",
            Measuring.ProcessorMilliseconds(static () => GameLoop.Step(), times: 600),
            "ms"
        );
        yield return new Figure("Main menu: allocated by it", Measuring.AllocatedBytes(static () => GameLoop.Step(), times: 600), "bytes");
        yield return new Figure("Main menu: open the shop", Measuring.Milliseconds(() => Turn(MainMenuPage.Shop), 15), "ms");
        double built = GC.GetTotalMemory(forceFullCollection: true);
        for (int i = 0; i < 10; i++)
            Turn(MainMenuPage.Shop);
        yield return new Figure(
            "Main menu: memory growth after 10 openings of the shop",
            (GC.GetTotalMemory(forceFullCollection: true) - built) / BytesPerMegabyte,
            "MB"
        );

        ShippedGame.Change(SomeParts.AddParts);
        menu.OpenPage(MainMenuPage.Duel);
        for (int i = 0; i < 300; i++)
            GameLoop.Step();
        yield return new Figure(
            "Main menu: a frame while research runs",
            Measuring.ProcessorMilliseconds(static () => GameLoop.Step(), times: 600),
            "ms"
        );
        yield return new Figure("Main menu: open RnD with a full deck", Measuring.Milliseconds(() => Turn(MainMenuPage.RnD), 15), "ms");
        var research = (RnDMenu)menu.CurrentPanel!;
        yield return new Figure("Main menu: open all parts", Measuring.Milliseconds(OpenParts, 15), "ms");
        var order = RnDInventoryFilter.None;
        yield return new Figure(
            "Main menu: sort all parts",
            Measuring.Milliseconds(
                () =>
                {
                    research.InventoryPanel.ApplyFilter(
                        order = order == RnDInventoryFilter.Power ? RnDInventoryFilter.Aero : RnDInventoryFilter.Power
                    );
                    GameLoop.Step();
                },
                15
            ),
            "ms"
        );
        research.CloseInventory();

        EliteLeaguePopups elite = EliteLeaguePopups.Instance;
        foreach (
            Figure figure in MeasureScreen(
                "an elite season's end",
                () => elite.RewardPopup.OpenSeasonEnd("2026-5", new(2, 7310, 14)),
                elite.RewardPopup.Close
            )
        )
            yield return figure;
        foreach (
            Figure figure in MeasureScreen(
                "the elite standings",
                () => elite.LeaderboardPopup.OpenLeaderboard(),
                elite.LeaderboardPopup.Close
            )
        )
            yield return figure;
        KivoCreditsHolder credits = Scenes.FindComponent<KivoCreditsHolder>(includeInactive: true)!;
        foreach (Figure figure in MeasureScreen("the credits", credits.Show, credits.Hide))
            yield return figure;
        menu.MenuOptionPanel!.SettingsMenuPanel!.Hide();

        menu.OpenPage(MainMenuPage.Custo);
        var cars = (CustoPanelPreviewer)menu.CurrentPanel!;
        // Show all cars first, to fill the caches.
        for (int i = 0; i < Looks; i++)
            Look();
        double before = GC.GetTotalMemory(forceFullCollection: true);
        for (int i = 0; i < Looks; i++)
            Look();
        yield return new Figure(
            $"Main menu: memory growth after showing {Looks} cars",
            (GC.GetTotalMemory(forceFullCollection: true) - before) / BytesPerMegabyte,
            "MB"
        );

        // Opens a page. Opens another one first, because the page may already be open.
        void Turn(MainMenuPage page)
        {
            menu.OpenPage(page == MainMenuPage.Duel ? MainMenuPage.Single : MainMenuPage.Duel);
            menu.OpenPage(page);
            GameLoop.Step();
        }

        static IEnumerable<Figure> MeasureScreen(string name, Action open, Action close)
        {
            yield return new Figure(
                $"Main menu: open {name}",
                Measuring.Milliseconds(
                    () =>
                    {
                        close();
                        open();
                        GameLoop.Step();
                    },
                    15
                ),
                "ms"
            );
            for (int i = 0; i < 120; i++)
                GameLoop.Step();
            yield return new Figure(
                "Main menu: allocated per frame with it, 90th percentile",
                Measuring.TypicalAllocatedBytes(static () => GameLoop.Step()),
                "bytes"
            );
            close();
        }

        void OpenLeagues()
        {
            leagues.Hide();
            leagues.UpdateEliteAndShow();
            GameLoop.Step();
        }

        void OpenParts()
        {
            research.CloseInventory();
            research.OpenNoFilterInventory();
            GameLoop.Step();
        }

        void Look()
        {
            cars.OnRightScrollingClick();
            for (int i = 0; i < 20; i++)
                GameLoop.Step();
        }
    }
}
