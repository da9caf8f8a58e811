using Analytics;
using Database;
using Zorvik.Assets.Screens;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Tests.Localization;
using Zorvik.UI;

namespace Zorvik.Tests.Screens;

/// <summary>Tests the shipped result screen of a duel with different results from the services.</summary>
public sealed class DuelEndTests : GameTest
{
    private readonly KivoPlayerProfile _player = new();
    private readonly DuelRewardsHolder _rewards = new();
    private readonly DuelRaceMode _duel;
    private readonly SceneObject _screen;
    private readonly DuelEndRacePanel _panel;

    public DuelEndTests()
    {
        TestTexts.Load(
            ("DUEL_END_WON", "won"),
            ("DUEL_END_LOST", "lost"),
            ("DUEL_END_NO_WINNER", "nobody"),
            ("DUEL_END_OUT", "out"),
            ("DUEL_END_RACING", "racing"),
            ("DUEL_END_FAIR", "fair"),
            ("DUEL_END_ROUGH", "rough"),
            ("DUEL_END_UNFAIR", "unfair"),
            ("RACE_END_DID_NOT_FINISH", "out"),
            ("DUEL_END_LOST_WHEEL", "wheel")
        );
        var leagues = DataAsset.Create<KivoLeagueCatalog>();
        leagues.SetDescription(
            new KivoLeagueDescription(1) { _leagues = [League(1000, 1999, 1.5f), League(500, 999, 1.25f), League(0, 499, 1f)] }
        );
        leagues.SetConfiguration(new KivoLeagueConfiguration(1) { _maxCupsPointsAllowed = 5000, _eliteLeagueIndex = 7 });
        var levels = DataAsset.Create<KivoExperienceCatalog>();
        levels.SetDescription(new KivoExperienceDescription(1));
        levels.Description!.Levels.AddRange(
            new[] { 0, 100, 300 }.Select(static points => new KivoExperienceLevel { _experiencePoints = points })
        );
        var settings = DataAsset.Create<KivoGameSettingsCatalog>();
        settings.SetDescription(new KivoGameSettingsDescription(1));
        settings.Description!._kivoDuelSettings._resourcePointsPerSector = 10;
        DatabaseManager.Instance.Catalogs.AddRange([leagues, levels, settings]);
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player;
        _player.Ranking.CupsPoints = 490;
        _player.WalletProfile.ApplyCurrency(Consumable.XP, 90f, silent: true, raiseEvent: false);

        _duel = new SceneObject("duel").AddComponent<DuelRaceMode>();
        var asleep = new SceneObject("templates");
        asleep.SetActive(false);
        _screen = EngineObject.Clone(DuelResultScreen.Make(asleep));
        _panel = (DuelEndRacePanel)_screen.GetComponent<KivoRaceModeUI>()!.EndRacePanel;
        _panel.Initialize(_duel);
        _duel.IsFinished = true;

        static KivoLeagueElement League(int first, int last, float rewards) =>
            new()
            {
                _minCupsPoints = first,
                _maxCupsPoints = last,
                _rewardMultiplier = rewards,
            };
    }

    /// <summary>If no result arrives, an exit button appears. The button isn't selected, so that players don't leave by accident.</summary>
    [Fact]
    public void PlayerCanLeaveOrStillSeeTheDuelResultIfItArrivesLate()
    {
        EventSystem events = new SceneObject("events").AddComponent<EventSystem>();
        _panel.Show(FinishState.RaceComplete);
        Assert.False(_panel._waitingPanel.ActiveInHierarchy);
        StepSeconds(3f);
        Assert.True(_panel._waitingPanel.ActiveInHierarchy && !_panel._exitButton.ActiveInHierarchy);
        StepSeconds(4f);
        Assert.True(_panel._exitButton.ActiveInHierarchy && !ReferenceEquals(_panel._exitButton, events.Selected));
        Assert.Same(_panel._exitButton, events.Selected!.GetComponent<Selectable>()!.FindSelectableOnRight()?.SceneObject);
        ReportResult(80f, 81f);
        Assert.True(_panel._rewardPanel.SceneObject.ActiveInHierarchy && !_panel._waitingPanel.ActiveSelf);
        // After the player has left, new results are ignored.
        EngineObject.DestroyNow(_screen);
        ReportResult(80f, 79f);
    }

    [Fact]
    public void RepeatedDuelResultIsCreditedAndShownOnce()
    {
        ReportResult(80f, 81f, cups: 20, tickets: 2);
        for (int i = 0; i < 4; i++)
            _panel._rewardPanel.SkipStep();
        ReportResult(80f, 81f, cups: 20, tickets: 2);
        StepFrames(5);
        Assert.Equal(510, _player.Ranking.CupsPoints);
        Assert.Equal(120f, _player.WalletProfile.XP);
        Assert.Equal(2f, _player.WalletProfile.GetCurrency(Consumable.KivoTicket));
        Assert.False(_panel._rewardPanel.SceneObject.ActiveSelf);
    }

    /// <summary>The result arrives while the player still sees the wreck. The panel only shows the result at the end of the race.</summary>
    [Fact]
    public void ResultAfterALostWheelIsShownOnlyAtTheEndOfTheRace()
    {
        _duel.IsFinished = false;
        ReportResult(-1f, 79f);
        Assert.False(_panel._rewardPanel.SceneObject.ActiveInHierarchy);
        _duel.IsFinished = true;
        _duel.FinishState = FinishState.CarBroken;
        _panel.Show(FinishState.CarBroken);
        Assert.True(_panel._rewardPanel.SceneObject.ActiveInHierarchy);
        Assert.Equal("wheel", _panel._recapPanel._reasonText.Text);
    }

    [Fact]
    public void ShownWinnerIsUpdatedWithEachDuelResult()
    {
        ReportResult(80f, 0f);
        Assert.Equal(("won", true, false, "-"), ReadWinner());
        ReportResult(80f, 79f);
        Assert.Equal(("lost", false, true, "1"), ReadWinner());
        // A faster player still loses if their car breaks down.
        ReportResult(80f, 90f);
        Assert.Equal(("won", true, false, "2"), ReadWinner());
        _duel.FinishState = FinishState.CarBroken;
        ReportResult(80f, 90f);
        Assert.Equal(("lost", false, true, "1"), ReadWinner());
        // Both are out. The player only loses if they were out first, which costs cups.
        ReportResult(-1f, -1f, cups: -20);
        Assert.Equal(("lost", false, false, "out"), ReadWinner());
        ReportResult(-1f, -1f, cups: 0);
        Assert.Equal(("nobody", false, false, "out"), ReadWinner());

        (string, bool, bool, string) ReadWinner() =>
            (
                _panel._recapPanel._titleText[0].Text,
                _panel._resultsPanel._playerWinnerLabelObject.ActiveSelf,
                _panel._resultsPanel._opponentWinnerLabelObject.ActiveSelf,
                _panel._resultsPanel._opponentResults._positionText.Text
            );
    }

    // Sector times in seconds. 0 means that the time isn't known yet, and -1 that there will be no time.
    [Theory]
    [InlineData(30f, 30.5f, "30.00", "  -00.50", "better")]
    [InlineData(30.5f, 30f, "30.50", "  +00.50", "worse")]
    [InlineData(45f, 30f, "45.00", " +15.00", "worse")]
    [InlineData(30f, 45f, "30.00", " -15.00", "better")]
    [InlineData(140f, 30f, "99+  ", "+99", "worse")]
    [InlineData(30f, 140f, "30.00", "-99", "better")]
    [InlineData(30f, 30f, "30.00", null, "better")]
    [InlineData(30f, 0f, "30.00", null, "neutral")]
    [InlineData(0f, 30f, "racing", null, "neutral")]
    [InlineData(30f, -1f, "30.00", "out", "better")]
    [InlineData(-1f, 30f, "out", "-", "worse")]
    [InlineData(-1f, -1f, "out", "-", "neutral")]
    public void SectorTimeIsComparedWithTheRivals(float own, float rival, string time, string? gap, string colour)
    {
        _rewards.SectorTicksReceived(isPlayer: true, 0, Ticks(own));
        _rewards.SectorTicksReceived(isPlayer: false, 0, Ticks(rival));
        ReportResult(80f, 81f);
        DuelEndRaceResultsPanel results = _panel._resultsPanel;
        Label difference = results._opponentResults._sectorTimes[0];
        Assert.Equal(time, results._playerResults._sectorTimes[0].Text);
        Assert.Equal(gap, difference.Enabled ? difference.Text : null);
        Color expected = colour switch
        {
            "better" => results._betterValueColorBackground,
            "worse" => results._worseValueColorBackground,
            _ => results._neutralValueColorBackground,
        };
        Assert.Equal(expected, results._playerResults._sectorBackgrounds[0].Color);
    }

    // The rewards are shown with their full animations, without any input.
    [Theory]
    [InlineData(80f, 0, "cups box")]
    [InlineData(80f, 3, "cups tickets box")]
    [InlineData(82f, 0, "cups")]
    public void DuelRewardsAppearInOrderBeforeTheQuitButton(float time, int tickets, string expected)
    {
        DuelEndRaceRewardPanel rewards = _panel._rewardPanel;
        (string Name, SceneObject Reward)[] holders =
        [
            ("cups", rewards._cupsPointsRewardHolder),
            ("tickets", rewards._ticketsRewardHolder),
            ("box", rewards._lootBoxAnimationHolder),
        ];
        List<string> seen = [];
        int victories = 0;
        rewards.WinSeriesDisplayedEvent += () => victories++;
        ReportResult(time, 81f, tickets: tickets);
        for (int i = 0; i < 60 * 20 && !_panel._resultsPanel._quitButton.SceneObject.ActiveInHierarchy; i++)
        {
            foreach ((string name, SceneObject reward) in holders)
                if (reward.ActiveInHierarchy && !seen.Contains(name))
                    seen.Add(name);
            GameLoop.Step();
        }
        Assert.True(_panel._resultsPanel._quitButton.SceneObject.ActiveInHierarchy);
        Assert.Equal((expected, time < 81f ? 1 : 0), (string.Join(' ', seen), victories));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(45)]
    [InlineData(110)]
    public void SkipButtonShowsAllDuelResultsAtOnce(int framesBefore)
    {
        ReportResult(80f, 81f);
        for (int i = 0; i < 4; i++)
            _panel._rewardPanel.SkipStep();
        StepFrames(framesBefore);
        DuelEndRaceResultsPanel results = _panel._resultsPanel;
        // No car was driven, so set the safety rating by hand.
        results._safetyRatingRewardPanel.SafetyRatingValue = 0.5f;
        results._skipButton.Clicked.Invoke();
        Assert.Equal("rough", results._safetyRatingRewardPanel._safetyText.Text);
        Assert.True(results._quitButton.SceneObject.ActiveInHierarchy && !results._skipButton.SceneObject.ActiveSelf);
        Assert.All(results._sectorLabels, static label => Assert.Equal(1f, label.GetComponentInParent<CanvasGroup>()!.Alpha));
        Assert.Equal(1f, results._safetyRatingRewardPanel._safetyValueText.GetComponent<CanvasGroup>()!.Alpha);
        StepFrames(200);
        Assert.False(results._skipButton.SceneObject.ActiveSelf);

        // The button switches between the cars and the times.
        Assert.True(results._toggleButtonObject!.ActiveInHierarchy);
        foreach (bool showsCars in new[] { true, false })
        {
            results._toggleButton!.Clicked.Invoke();
            Assert.Equal(showsCars, results._graphsHolderPanelCanvas!.SceneObject.ActiveInHierarchy);
            Assert.Equal(!showsCars, results._gapTimeText.SceneObject.ActiveInHierarchy);
        }
    }

    // The player starts with 490 cups and 90 experience points. The league ends at 499 cups, and the level at 100 points.
    [Theory]
    [InlineData(5, 5, "495", 0.992f, "95", 0.95f)]
    [InlineData(40, 30, "500", 1f, "120", 1f)]
    [InlineData(-40, 0, "450", 0.902f, "90", 0.9f)]
    public void LeagueAndLevelBarsMoveFromTheirValuesBeforeTheDuel(
        int cups,
        int experience,
        string cupsShown,
        float league,
        string points,
        float level
    )
    {
        DuelEndRaceProgressionPanel bars = _panel._progressionRewards;
        Assert.Equal("490", bars._leagueProgression._amountText!.Text);
        Assert.Equal("500", bars._leagueProgression._totalToReachText!.Text);
        Assert.Equal("90", bars._xpProgression._amountText!.Text);
        Assert.Equal("100", bars._xpProgression._totalToReachText!.Text);
        ReportResult(80f, 81f, cups, experience: experience);
        for (int i = 0; i < 4; i++)
            _panel._rewardPanel.SkipStep();
        StepSeconds(4f);
        Assert.Equal(cupsShown, bars._leagueProgression._amountText.Text);
        Assert.Equal(points, bars._xpProgression._amountText.Text);
        Assert.Equal(league, bars._leagueProgression.CurrentProgression, 0.001f);
        Assert.Equal(level, bars._xpProgression.CurrentProgression, 0.001f);
    }

    /// <summary>The points for a won sector depend on the player's league after the duel. With 499 cups, this is still the lowest league.</summary>
    [Fact]
    public void SectorPointsDependOnThePlayersLeagueAfterTheDuel()
    {
        _rewards.SectorTicksReceived(isPlayer: true, 0, Ticks(30f));
        _rewards.SectorTicksReceived(isPlayer: false, 0, Ticks(31f));
        ReportResult(80f, 81f, cups: 9);
        Assert.EndsWith(" +10", _panel._rewardPanel._sector1RewardText.Text);
        Assert.True(_panel._rewardPanel._sector1RewardText.Enabled && !_panel._rewardPanel._sector2RewardText.Enabled);
    }

    [Fact]
    public void ReportAboutTheRivalNeedsAReasonAndIsSentOnce()
    {
        var analytics = new SceneObject("analytics").AddComponent<AnalyticsManager>();
        var service = new Reports(analytics);
        analytics.GetService<RaceService>()!.AddAdapters(service);
        _panel._reportUI!.ReportedPlayerID = "somebody";
        ReportResult(80f, 81f);
        for (int i = 0; i < 4; i++)
            _panel._rewardPanel.SkipStep();
        DuelEndRaceResultsPanel results = _panel._resultsPanel;
        results.SkipReveal();
        Assert.True(results._reportButton!.SceneObject.ActiveInHierarchy);
        results._reportButton.Clicked.Invoke();
        KivoReportUI form = _panel._reportUI;
        Assert.False(form._sendReportButton.Interactable);
        form._offensiveNameToggle.IsOn = true;
        Assert.True(form._sendReportButton.Interactable);
        form._sendReportButton.Clicked.Invoke();
        AnalyticsReportParameters report = Assert.Single(service.Sent);
        Assert.Equal("somebody", report.reportedUserId);
        Assert.Equal(RivalType.Human, report.rivalType);
        Assert.True(report.offensiveName);
        Assert.False(report.directContact);
        Assert.True(form._reportSentPageRoot.ActiveInHierarchy && !results._reportButton.Interactable);
    }

    private static long Ticks(float seconds) => (long)(seconds * TimeSpan.TicksPerSecond);

    private static void StepSeconds(float seconds) => StepFrames((int)(seconds * 60f));

    /// <summary>Reports a result as the race does.</summary>
    private void ReportResult(float own, float rival, int cups = 20, int tickets = 0, int experience = 30)
    {
        _rewards.ChronoTicksReceived(isPlayer: true, Ticks(own));
        _rewards.ChronoTicksReceived(isPlayer: false, Ticks(rival));
        _rewards.MainQuestRewardsReceived(cups, tickets, PartRarity.None, FinishState.RaceComplete, experience, 12);
        _duel.ResultsUpdated(_rewards);
    }

    private sealed class Reports(AnalyticsManager analytics) : ApiService(analytics), IRaceServiceAPI
    {
        public readonly List<AnalyticsReportParameters> Sent = [];

        public override AnalyticsAPI Provider => AnalyticsAPI.ProductAnalytics;

        public void ReportPlayer(AnalyticsReportParameters report) => Sent.Add(report);
    }
}
