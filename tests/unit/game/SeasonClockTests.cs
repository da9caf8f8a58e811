using System.Text.Json.Nodes;
using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.UI;
using Zorvik.Missions;
using Zorvik.Network;
using Zorvik.Servers;
using static GameManager;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Game;

/// <summary>Tests that seasons and daily missions begin and end on time.</summary>
public sealed class SeasonClockTests : ShippedGameTest
{
    protected override bool IsForDevelopers => true;

    [Fact]
    public void EndedSeasonPaysItsPrizeOnceAndTheNextOneOpens()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        List<GPEventSeasonDescription> seasons =
        [
            .. GPEventManager
                .Instance.SeasonalContentCatalog.ContentsDescriptions.OfType<GPEventSeasonDescription>()
                .Where(static season => season.UseSeasonPass && season.AgentsOngoing.UtcStart > DateTime.UtcNow)
                .OrderBy(static season => season.AgentsOngoing.UtcStart),
        ];
        // The season of every third month isn't open to all players.
        int open = seasons.FindIndex(static season => season.Restriction is not { ApplyMinimumLeagueId: true });
        GPEventSeasonDescription first = seasons[open];
        GPEventSeasonDescription next = seasons[open + 1];
        MoveClock(first.AgentsOngoing.UtcStart.AddDays(1), tickets: 100);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal(["OPEN", "SOON"], [ShowState(first), ShowState(next)]);

        EarnPointsIn(first);

        // The player returns after a month. The prize is still offered, and is paid once.
        MoveClock(next.AgentsOngoing.UtcStart.AddDays(2), points: 200_000);
        float before = 0f;
        for (int i = 0; i < 2; i++)
        {
            Launch(termsAreAccepted: true);
            AwaitMode(DunvikGameModes.MainMenu);
            Assert.Equal(["OVER", "OPEN"], [ShowState(first), ShowState(next)]);
            if (i == 0)
                before = Wallet.KivoTickets;
            Assert.Equal(1 - i, CountShownPrizes());
            Assert.Equal(before + 50f, Wallet.KivoTickets);
            Assert.True(GPEventHelper.GetEventSeasonProfile(first.UniqueID)!.Closed);
        }
    }

    /// <summary>Joins the season's first grand prix, which costs tickets. Its first session brings points.</summary>
    private void EarnPointsIn(GPEventSeasonDescription season)
    {
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        menu.OpenPage(MainMenuPage.Event);
        var grandPrix = GPEventHelper.GetEventDescription<GPEventDescription>(season.GPEventDescriptionUIDs[0])!;
        menu.GPEventPanel!.OpenGrandPrix(grandPrix);
        int price = GPEventHelper.GetEntryCost(season);
        Assert.True(price > 0);
        Scenes.FindComponent<GPEventUISeriesSubPanel>()!._qualifSerie.OnPlaySerieButtonClicked();
        GPEventJoinPopup.Instance.ConfirmButton();
        Await(() => GPEventManager.Instance.GetCurrentGPEventProfile(grandPrix.UniqueID) is not null, "a place in the grand prix");
        Assert.Equal(100f - price, Wallet.KivoTickets);
        StartSession();
        AwaitMode(DunvikGameModes.GrandPrix);
        var session = (GrandPrixRaceMode)Manager.CurrentGameMode!;
        Await(() => session.IsRaceStarted, "the start");
        session.HasCrossedEndLine = true;
        session.SendScoreRequest(session.GetObjectiveValue() - 1f, 0f);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.True(GPEventManager.Instance.GetCurrentGPEventProfile(grandPrix.UniqueID) is { Points: > 0 });
    }

    /// <summary>Closes all windows with rewards, and returns how often the season's prize was shown.</summary>
    private static int CountShownPrizes()
    {
        var popup = Scenes.FindComponent<GPEventRewardPopup>()!;
        int shown = 0;
        popup.HidePopupEvent += () => shown += popup.IsOpen ? 0 : 1;
        StepFrames(120);
        for (int taps = 0; taps < 100 && IsRewardShown(); taps++)
        {
            InputDriver.Tap(Key.Return);
            StepFrames(20);
        }
        StepFrames(60);
        return shown;

        bool IsRewardShown() =>
            popup.IsOpen || KivoRewardFeedbackManager.Instance.IsShowing || KivoXpLevelUpRewardsWidget.Instance.IsDisplaying;
    }

    /// <summary>The game's clock stands still while the computer sleeps. The clock of the services doesn't.</summary>
    [Fact]
    public void CurrentSeasonIsOpenAfterTheComputerSlept()
    {
        SetDate(2027, 4, 30);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        ZorvikTime.Instance.SystemTime = Time;
        StepFrames(120);
        int[] former = FindOpen();
        SetDate(2027, 5, 4);
        StepFrames(240);
        Assert.Equal(new DateTime(2027, 5, 4), ZorvikTime.UtcNow.Date);
        Assert.NotEqual(former, FindOpen());

        static int[] FindOpen()
        {
            var agents = new List<GPEventSeasonAgent>();
            SeasonalManager.Instance.RetrieveOngoingSeasonalAgents(agents);
            return [.. agents.Select(static agent => agent.ContentDescription!.UniqueID).Order()];
        }
    }

    /// <summary>The race may still complete the mission.</summary>
    [Fact]
    public void DailyMissionDoesNotExpireDuringARace()
    {
        SingleRaceMode race = StartRaceOn("Valdoro");
        KivoPlayerProfile.Current!.Ranking.SetLeague(5);
        KivoMissionsManager missions = KivoMissionsManager.Instance!;
        missions.CreateMissingDailyMissions();
        IMission mission = missions.DailyMissions[0];
        missions.GetMissionCooldown(mission)!._lastDate -= TimeSpan.FromHours(25);
        StepFrames(60 * 11);
        Assert.Contains(mission, missions.DailyMissions);
        race.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(() => !missions.DailyMissions.Contains(mission), "another mission");
    }

    private static WalletProfile Wallet => KivoPlayerProfile.Current!.WalletProfile;

    private static string ShowState(GPEventSeasonDescription season)
    {
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        if (season.IsOpen(now))
            return "OPEN";
        return now < season.AgentsOngoing.UtcStart ? "SOON" : "OVER";
    }

    /// <summary>Changes the date of the services. The game only notices the change at the next start.</summary>
    /// <param name="tickets">The player's new number of tickets. 0 changes nothing.</param>
    /// <param name="points">The best points to store for each grand prix that was driven.</param>
    private void MoveClock(DateTime date, int tickets = 0, int points = 0) =>
        ChangePlayer(player =>
        {
            player[Keys.Offset.Value] = (long)(date - DateTime.UtcNow).TotalMilliseconds;
            if (tickets > 0)
                player[Keys.Player.Wallet.Value]![Keys.Wallet.KivoTickets.Value] = tickets;
            foreach (JsonNode? profile in player[Keys.Player.SeasonalContentProfiles.Value] as JsonArray ?? [])
                if (profile![Keys.GPEvents.BestPoints.Value] is not null)
                    profile[Keys.GPEvents.BestPoints.Value] = points;
        });
}
