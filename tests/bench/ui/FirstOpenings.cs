/*
 * Measures the longest frame while the game loads and while the menu rests, then opens twelve
 * pages one after another. An opening is timed up to the end of its first frame; further frames
 * then run before the page is closed and the next one opens. Only one opening of each page is
 * timed, and what it loads may serve later pages, so changing the order of the list can change the
 * figures.
 */
using System.Diagnostics;
using Transitions;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Benchmarks;

/// <summary>
/// Measures opening each page of the main menu for the first time. Frames run at the rate of a display, which leaves time for background work.
/// </summary>
public sealed class FirstOpenings : ILongMeasurement
{
    private const double FrameMilliseconds = 1000.0 / 60.0;

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        WebTransfers.StepsWait = false;
        UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
        // The attract mode would soon hide this menu, because it gets no input.
        menu.CarCamera!._config.enableAttractMode = false;
        double longest = 0.0;
        // The argument is the length of one frame, so each call runs a single frame and the
        // transition is checked again after it.
        while (TransitionManager.Instance.IsInTransition)
            longest = Math.Max(longest, MeasureMaxFrame(FrameMilliseconds / 1000.0));
        yield return new Figure("First openings: longest frame behind the loading screen", longest, "ms");
        // The garbage from loading is collected in the first two seconds.
        MeasureMaxFrame(2.0);
        yield return new Figure("First openings: longest frame of the menu at rest", MeasureMaxFrame(4.0), "ms");

        // The page may still be inactive before its first opening, and a search among active
        // objects would miss it.
        UIAchievementMenu achievements = Scenes.FindComponent<UIAchievementMenu>(includeInactive: true)!;
        LeagueInfosWidget leagues = menu.LeagueInfosPanel!;
        EliteLeaguePopups elite = EliteLeaguePopups.Instance;
        // The panels whose methods the list below names directly are read while the list is built,
        // so they must exist by now. The lambdas look up their targets only when they run.
        RnDMenu research = menu.RndPanel!;
        (string Name, Action Open, Action? Close)[] pages =
        [
            ("the leagues", leagues.UpdateEliteAndShow, leagues.Hide),
            ("Single", () => menu.OpenPage(MainMenuPage.Single), null),
            ("Event", () => menu.OpenPage(MainMenuPage.Event), null),
            ("RnD", () => menu.OpenPage(MainMenuPage.RnD), null),
            ("all parts", research.OpenNoFilterInventory, research.CloseInventory),
            ("Custo", () => menu.OpenPage(MainMenuPage.Custo), null),
            ("Challenges", () => menu.OpenPage(MainMenuPage.Challenges), null),
            ("the achievements", achievements.Open, achievements.Close),
            ("Shop", () => menu.OpenPage(MainMenuPage.Shop), null),
            ("Duel", () => menu.OpenPage(MainMenuPage.Duel), null),
            ("the settings", menu.MenuOptionPanel!.ShowSettingsPanel, menu.MenuOptionPanel.SettingsMenuPanel!.Hide),
            ("the elite standings", () => elite.LeaderboardPopup.OpenLeaderboard(), elite.LeaderboardPopup.Close),
        ];
        // Pages opened with OpenPage have no closing action, because the next page takes their
        // place. The others are closed explicitly.
        foreach ((string name, Action open, Action? close) in pages)
        {
            long start = Stopwatch.GetTimestamp();
            // The frame is part of the figure, because much of a page's work can happen in the
            // first frame after the call.
            open();
            GameLoop.Step();
            yield return new Figure($"First openings: {name}", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms");
            // These frames let work started by the page finish, so that it doesn't fall into the
            // next figure. Their durations are not reported.
            MeasureMaxFrame(1.0);
            close?.Invoke();
            MeasureMaxFrame(0.3);
        }
    }

    /// <summary>Runs frames for this many seconds. Returns the duration of the longest one in milliseconds.</summary>
    private static double MeasureMaxFrame(double seconds)
    {
        double longest = 0.0;
        // Counts nominal frames rather than real time: 2.0 seconds are about 120 frames, and slow
        // frames make the call last longer.
        for (double left = seconds; left > 0.0; left -= FrameMilliseconds / 1000.0)
        {
            long start = Stopwatch.GetTimestamp();
            GameLoop.Step();
            double taken = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            longest = Math.Max(longest, taken);
            // Sleeps for the rest of the frame: after 5 ms of work, about 11.7 ms. A longer frame
            // gets no pause, and the check keeps negative times from Sleep.
            if (taken < FrameMilliseconds)
                Thread.Sleep(TimeSpan.FromMilliseconds(FrameMilliseconds - taken));
        }
        return longest;
    }
}
