using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Network;
using Zorvik.Notifications;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>How the main menu shows seasons that begin and end.</summary>
public sealed class SeasonMenuTests : ShippedGameTest
{
    private readonly DateTime _today = DateTime.UtcNow;

    private static SeasonalContentCatalog Catalog => GPEventManager.Instance.SeasonalContentCatalog;

    [Fact]
    public void MainMenuShowsASeasonFromItsAnnouncementToItsEnd()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        GPEventSeasonDescription season = Catalog.GetContentDescriptions<GPEventSeasonDescription>()[0];
        HideOtherSeasons(season);
        GPEventDescription first = PlanGrandsPrix(season);
        MainMenuNavigatorButton button = MainMenuNavigator.Instance.GetButton(MainMenuPage.Event);
        Label banner = button._bannerHighlightedText!.Label!;
        Assert.False(banner.SceneObject.ActiveSelf);
        Assert.True(button.IsInteractable);

        GoTo(0.5);
        Assert.StartsWith("Season in 12h", Said());
        GoTo(1.5);
        Assert.StartsWith("Starts in 12h", Said());
        GoTo(2.5);
        Assert.StartsWith("Ends in 1d\u00A012h", Said());
        Assert.Equal(MainMenuNavigator.Instance.ButtonHighlightColor, ((Image)button._button.TargetGraphic!).Color);

        StayInAGrandPrixUntilItEnds(season, first);

        GoTo(11);
        Assert.Equal("", Said());
        GoTo(13);
        Assert.Equal("", Said());
        Assert.False(button.IsInteractable);

        string Said() => banner.SceneObject.ActiveSelf ? banner.Text : "";
    }

    private static void HideOtherSeasons(GPEventSeasonDescription season)
    {
        foreach (GPEventSeasonDescription other in Catalog.FindSeasonalContents<GPEventSeasonDescription>())
        {
            if (other == season)
                continue;
            foreach (SeasonalContentAgent agent in other.GetAllAgents())
            {
                agent._utcStart = DateTime.MaxValue;
                agent._utcEnd = DateTime.MaxValue;
            }
        }
        SeasonalManager.Instance.RefreshSeasonalContents(stopsSleep: true);
        StepFrames(2);
    }

    /// <summary>
    /// Lets the season last from day 1 to day 10 and its first grand prix from day 2 to day 4. The other grands prix come after the season.
    /// </summary>
    /// <returns>The first grand prix.</returns>
    private GPEventDescription PlanGrandsPrix(GPEventSeasonDescription season)
    {
        SetDays(season._agentPreview, season._agentOngoing, season._agentResults, 1, 10, 12);
        List<GPEventDescription> grandsPrix = Catalog
            .GetContentDescriptions<GPEventDescription>()
            .FindAll(prix => season.GPEventDescriptionUIDs.Contains(prix.UniqueID));
        foreach (GPEventDescription each in grandsPrix)
        {
            SetDays(each._agentPreview, each._agentOngoing, each._agentResults, 20, 21, 22);
            each._agentPreview._utcStart = _today.AddDays(19);
        }
        GPEventDescription first = grandsPrix[0];
        SetDays(first._agentPreview, first._agentOngoing, first._agentResults, 2, 4, 12);
        first._utcLiveEnd = _today.AddDays(3);
        first._agentPreview._utcStart = DateTime.MinValue;
        return first;
    }

    /// <summary>Joins the grand prix and looks at it until it ends. The page then shows the season's calendar again.</summary>
    private void StayInAGrandPrixUntilItEnds(GPEventSeasonDescription season, GPEventDescription grandPrix)
    {
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        menu.OpenPage(MainMenuPage.Event);
        GPEventMainMenuPanel page = menu.GPEventPanel!;
        page.OpenSeasonGetProfilesSubPanel(season.UniqueID);
        Await(() => page.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
        var calendar = (GPEventUISeasonSubPanel)page.PeekSubPanel();
        GPEventUISeasonCalendarItem[] cards = [.. calendar.Calendar.Items];
        Assert.Same(grandPrix, cards[0].GrandPrix);
        Assert.Equal(IGPEventUISeasonCalendarItem.EventStatus.ToJoin, cards[0].Status);
        Assert.All(cards[1..], static card => Assert.False(card.ActionButton.SceneObject.ActiveSelf));
        Assert.False(HasRanks());
        // The page is hidden while the settings are open. Afterwards, it must show the rewards again.
        cards[0].OnRewardsButtonClick();
        page.Hide();
        page.Show();
        Assert.Same(grandPrix, Assert.IsType<GPEventFriezeRewardSubPanel>(page.PeekSubPanel()).CurEventAgent!.ContentDescription);
        BackButton.Instance.PerformBack();
        Assert.Same(calendar, page.PeekSubPanel());

        // A second press while the services respond changes nothing.
        for (int i = 0; i < 2; i++)
            cards[0].OnActionButtonClick();
        Await(() => page.PeekSubPanel() is GPEventUISeriesSubPanel, "the grand prix");
        Assert.False(calendar.SceneObject.ActiveSelf);
        Assert.True(HasRanks());
        DeclineUnaffordableRetry(calendar, season, grandPrix);
        BackButton.Instance.PerformBack();
        Assert.Same(calendar, page.PeekSubPanel());
        Assert.True(calendar.SceneObject.ActiveSelf);

        page.OpenSeriesSubPanel(grandPrix);
        GoTo(5);
        Assert.Same(calendar, page.PeekSubPanel());
        Assert.StartsWith("Season", calendar.Name);

        // Returns whether the panel offers leaderboards. Only players who have joined the grand prix have them.
        bool HasRanks()
        {
            page.OpenEventRewardsSubPanel(grandPrix);
            bool hasRanks = page.SeasonalDataPanel._topRanksButton.SceneObject.ActiveSelf;
            page.SeasonalDataPanel.Close();
            return hasRanks;
        }
    }

    [Fact]
    public void SeasonalAndEliteRewardButtonsAppearWhenAvailable()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        SeasonsLendCars();
        EnterHauntedSeason();
        CollectEliteReward();
    }

    /// <summary>Opens the season for Halloween with its own button, which only exists until the season ends.</summary>
    private void EnterHauntedSeason()
    {
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        var haunted = new GPEventSeasonDescription(HalloweenGyroButton.HALLOWEEN_SEASON_UID);
        SetDays(haunted._agentPreview, haunted._agentOngoing, haunted._agentResults, 1, 2, 3);
        Catalog.AddSeasonalContent(haunted);
        for (int i = 0; i < 2; i++)
            GPEventManager.Instance.UpdateAllInEventPushNotifications();
        const string beginning = GPEventManager.GPEVENT_SEASON_BEGINS_HASHKEY;
        Assert.Single(NotificationManager.GetScheduledLocalNotificationsByUserInfo(beginning, $"{haunted.UniqueID}"));
        var lantern = Make<HalloweenGyroButton>();
        var lights = Make<UiRect>();
        var calendar = Make<KivoChristmasPassActivator>(activator => activator._componentsToDisable = [lights]);
        StepFrames(2);
        bool areHolidays = KivoPlayerProfile.Current!.ChristmasPassProfile.IsChristmasPassOnGoing(SeasonalManager.GetSeasonalUTCNow());
        Assert.Equal((areHolidays, areHolidays), (calendar.SceneObject.ActiveSelf, lights.Enabled));
        Assert.False(lantern.SceneObject.ActiveSelf);

        GoTo(1.5);
        Assert.True(lantern.SceneObject.ActiveSelf);
        haunted._restriction!._applyMinimumLeagueId = true;
        Assert.False(lantern.CanPlayerEnterHalloweenEvent());
        haunted._restriction._applyMinimumLeagueId = false;
        lantern.OnButtonClicked();
        Assert.Equal(MainMenuPage.Event, MainMenuNavigator.Instance.FocusedButton!.Page);
        Assert.False(lantern.SceneObject.ActiveSelf);
        GPEventManager.Instance.TriggerSeasonOverviewProfilesRetrieved();
        Assert.Same(haunted, menu.GPEventPanel!.CurSeasonAgent!.ContentDescription);
        GoTo(2.5);
        Assert.True(lantern == null);

        T Make<T>(Action<T>? prepare = null)
            where T : Component, new()
        {
            var made = new SceneObject(typeof(T).Name);
            made.SetActive(false);
            made.Transform.SetParent(menu.Transform);
            var component = made.AddComponent<T>();
            prepare?.Invoke(component);
            made.SetActive(true);
            return component;
        }
    }

    /// <summary>
    /// Opens the reward for an ended season of the elite league. The services refuse this unknown reward. The panel keeps showing it, and can be
    /// closed.
    /// </summary>
    private void CollectEliteReward()
    {
        KivoPlayerRanking ranking = ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking;
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        menu.OpenPage(MainMenuPage.Duel);
        var home = (MainMenuMainPanel)menu.CurrentPanel!;
        home.OnEliteRewardsButtonPressed();
        ExpectError("none is pending");
        ((Dictionary<string, KivoPlayerRanking.EliteSeasonResult>)ranking.PendingEliteSeasonRewards).Add("2026-11", new(2, 7000, 12));
        menu.ShowMenuPanel(home);
        Assert.Equal((false, true), (home._playDuelButton.ActiveSelf, home._eliteRewardsButton!.ActiveSelf));
        home.OnEliteRewardsButtonPressed();
        EliteLeagueRewardPopup popup = EliteLeaguePopups.Instance.RewardPopup;
        Assert.Equal(("12th", true), (popup._resultPopup._rankText!.Text, home._playDuelButton.ActiveSelf));
        popup._resultPopup.Close();
        popup._rewardPanel._collectRewardButton.Clicked.Invoke();
        Assert.False(popup._rewardPanel._collectRewardButton.Interactable);
        Await(() => popup._rewardPanel._collectRewardButton.Interactable, "the refusal");
        Assert.True(popup._rewardPanel.SceneObject.ActiveSelf);
        Assert.False(popup._resetPanel.SceneObject.ActiveSelf);
        ExpectError("GSConsumeEliteSeasonRewardRequest");
        ClearErrors();
        popup.OnBack();
        Assert.Equal((true, true), (home.SceneObject.ActiveSelf, home._eliteRewardsButton.ActiveSelf));
    }

    /// <summary>The season ends while the player is away, and the game requests the prize when it starts.</summary>
    [Fact]
    public void SeasonPrizeIsOfferedWhenTheGameStarts()
    {
        GrandPrixRules rules = Rules.GrandsPrix!;
        GrandPrixSeason season = rules.Seasons.Find(static season => season.UID == SeriesIds.Seasons)!;
        GrandPrixSerieRules qualifying = rules.SeriesOf(season.Events[0])[0];
        SetDate(season.Events[0].Begin.AddDays(1));
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        // Put the player in a higher league. A beginner's profile is updated at each start, which already brings the prize. The test would then pass
        // even if the game didn't request the prize.
        ChangePlayer(static player =>
        {
            player["wallet"]!["kivoTickets"] = 100;
            player["ranking"]!["leagueTier"] = 5;
        });
        Ask(new GSEnterSeasonRequest(season.UID, -1, new GPEventSeasonOverviewProfile(), null));
        Ask(new GSJoinEventRequest(season.UID, season.Events[0].UID, null));
        Ask(
            new GSSessionScoreRequest(
                season.UID,
                season.Events[0].UID,
                null,
                qualifying.Id,
                qualifying.Sessions[0].UID,
                qualifying.Sessions[0].Objectives[^1].Value,
                0
            )
        );

        SetDate(season.Over.AddDays(60));
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => Scenes.FindComponent<GPEventRewardPopup>()!.IsOpen, "the prize");

        static void Ask(IGSRequest request)
        {
            GSManager.Instance.AddRequest(request);
            Await(() => request.IsOver, "the answer");
            Assert.True(request.IsSuccess);
        }
    }

    /// <summary>
    /// Tries to buy a retry without enough tickets, which opens the shop. Checks that the retry is offered again after the shop closes.
    /// </summary>
    private void DeclineUnaffordableRetry(GPEventUISeasonSubPanel panel, GPEventSeasonDescription season, GPEventDescription grandPrix)
    {
        Assert.True(panel.OpenRetryPopup(season.UniqueID, grandPrix));
        GPEventRetryPopup retry = GPEventRetryPopup.Instance;
        retry.Price[Consumable.KivoTicket] = 1e6f;
        retry.OnBuyButton();
        Assert.False(retry._popup.IsOpen);
        StepFrames(60);
        InputDriver.Tap(Key.Escape);
        Await(() => retry._popup.IsOpen, "the question");
        retry.Price.Clear();
        retry.Hide();
    }

    /// <summary>Checks that a season only lends its car for the race.</summary>
    private static void SeasonsLendCars()
    {
        GPEventManager events = GPEventManager.Instance;
        KivoPlayerCar car = KivoPlayerProfile.Current!.Car;
        int own = car.ModelDescriptionUID;
        GPEventSeasonDescription[] seasons = events.SeasonalContentCatalog.FindSeasonalContents<GPEventSeasonDescription>();
        events.SetCurSeason(seasons[0]);
        Assert.Equal((true, own), (events.OverridePlayerCarSuccess(), car.ModelDescriptionUID));
        GPEventSeasonDescription lending = Array.Find(seasons, static season => season.Restriction!.ApplyForcedCarUID)!;
        events.SetCurSeason(lending);
        Assert.True(events.OverridePlayerCarSuccess());
        Assert.NotEqual(own, car.ModelDescriptionUID);
        IKivoRaceMode.ReturnLentCar();
        Assert.Equal(own, car.ModelDescriptionUID);
        // There is no such car for 1999, so the player keeps their own.
        lending.Restriction!._forcedSeasonYear = 1999;
        Assert.Equal((false, own), (events.OverridePlayerCarSuccess(), car.ModelDescriptionUID));
    }

    private void GoTo(double day)
    {
        SeasonalManager.Instance.TimeOffset = _today.AddDays(day) - ZorvikTime.UtcNow;
        StepFrames(3);
    }

    /// <param name="start">In days from today, like the others.</param>
    private void SetDays(
        SeasonalContentAgent preview,
        SeasonalContentAgent ongoing,
        SeasonalContentAgent results,
        int start,
        int end,
        int last
    )
    {
        DateTime begin = _today.AddDays(start);
        DateTime over = _today.AddDays(end);
        preview._utcEnd = begin;
        ongoing._utcStart = begin;
        ongoing._utcEnd = over;
        results._utcStart = over;
        results._utcEnd = _today.AddDays(last);
    }
}
