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

    [Fact]
    public void MainMenuShowsASeasonFromItsAnnouncementToItsEnd()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        SeasonalContentCatalog catalog = GPEventManager.Instance.SeasonalContentCatalog;
        GPEventSeasonDescription season = catalog.GetContentDescriptions<GPEventSeasonDescription>()[0];
        foreach (GPEventSeasonDescription other in catalog.FindSeasonalContents<GPEventSeasonDescription>())
            if (other != season)
                other
                    .GetAllAgents()
                    .ForEach(static agent =>
                    {
                        agent._utcStart = DateTime.MaxValue;
                        agent._utcEnd = DateTime.MaxValue;
                    });
        SeasonalManager.Instance.RefreshSeasonalContents(stopsSleep: true);
        StepFrames(2);
        SetDays(season._agentPreview, season._agentOngoing, season._agentResults, 1, 10, 12);
        List<GPEventDescription> grandsPrix = catalog
            .GetContentDescriptions<GPEventDescription>()
            .FindAll(prix => season.GPEventDescriptionUIDs.Contains(prix.UniqueID));
        foreach (GPEventDescription each in grandsPrix)
            SetDays(each._agentPreview, each._agentOngoing, each._agentResults, 20, 21, 22);
        GPEventDescription first = grandsPrix[0];
        SetDays(first._agentPreview, first._agentOngoing, first._agentResults, 2, 4, 12);
        first._utcLiveEnd = _today.AddDays(3);
        grandsPrix.ForEach(each => each._agentPreview._utcStart = ReferenceEquals(each, first) ? DateTime.MinValue : _today.AddDays(19));
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        MainMenuNavigatorButton button = MainMenuNavigator.Instance.GetButton(MainMenuPage.Event);
        Label banner = button._bannerHighlightedText!.Label!;
        Assert.Equal((false, true), (banner.SceneObject.ActiveSelf, button.IsInteractable));

        GoTo(0.5);
        Assert.StartsWith("Season in 12h", Said());
        GoTo(1.5);
        Assert.StartsWith("Starts in 12h", Said());
        GoTo(2.5);
        Assert.StartsWith("Ends in 1d\u00A012h", Said());
        Assert.Equal(MainMenuNavigator.Instance.ButtonHighlightColor, ((Image)button._button.TargetGraphic!).Color);

        menu.OpenPage(MainMenuPage.Event);
        GPEventMainMenuPanel page = menu.GPEventPanel!;
        page.OpenSeasonGetProfilesSubPanel(season.UniqueID);
        Await(() => page.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
        IEventUISubPanel calendar = page.PeekSubPanel();
        GPEventUISeasonCalendarItem[] cards = [.. ((GPEventUISeasonSubPanel)calendar).Calendar.Items];
        Assert.Equal((first, IGPEventUISeasonCalendarItem.EventStatus.ToJoin), (cards[0].GrandPrix, cards[0].Status));
        Assert.All(cards[1..], static card => Assert.False(card.ActionButton.SceneObject.ActiveSelf));
        SeasonalDataPanel data = page.SeasonalDataPanel;
        Assert.False(HasRanks());
        // The page is hidden while the settings are open. Afterwards, it must show the rewards again.
        cards[0].OnRewardsButtonClick();
        page.Hide();
        page.Show();
        Assert.Same(first, Assert.IsType<GPEventFriezeRewardSubPanel>(page.PeekSubPanel()).CurEventAgent!.ContentDescription);
        BackButton.Instance.PerformBack();
        Assert.Same(calendar, page.PeekSubPanel());
        // A second press while the services respond changes nothing.
        for (int i = 0; i < 2; i++)
            cards[0].OnActionButtonClick();
        Await(() => page.PeekSubPanel() is GPEventUISeriesSubPanel, "the grand prix");
        Assert.False(calendar.SceneObject.ActiveSelf);
        Assert.True(HasRanks());
        DeclineUnaffordableRetry((GPEventUISeasonSubPanel)calendar, season, first);
        BackButton.Instance.PerformBack();
        Assert.Same(calendar, page.PeekSubPanel());
        Assert.True(calendar.SceneObject.ActiveSelf);
        page.OpenSeriesSubPanel(first);
        // The grand prix ends while the player looks at it.
        GoTo(5);
        Assert.Same(calendar, page.PeekSubPanel());
        Assert.StartsWith("Season", calendar.Name);

        GoTo(11);
        Assert.Equal("", Said());
        GoTo(13);
        Assert.Equal(("", false), (Said(), button.IsInteractable));

        // Returns whether the panel offers leaderboards. Only players who have joined the grand prix have them.
        bool HasRanks()
        {
            page.OpenEventRewardsSubPanel(first);
            bool hasRanks = data._topRanksButton.SceneObject.ActiveSelf;
            data.Close();
            return hasRanks;
        }

        string Said() => banner.SceneObject.ActiveSelf ? banner.Text : "";
    }

    [Fact]
    public void SeasonalAndEliteRewardButtonsAppearWhenAvailable()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        SeasonsLendCars();
        var haunted = new GPEventSeasonDescription(HalloweenGyroButton.HALLOWEEN_SEASON_UID);
        SetDays(haunted._agentPreview, haunted._agentOngoing, haunted._agentResults, 1, 2, 3);
        GPEventManager.Instance.SeasonalContentCatalog.AddSeasonalContent(haunted);
        for (int i = 0; i < 2; i++)
            GPEventManager.Instance.UpdateAllInEventPushNotifications();
        Assert.Single(
            NotificationManager.GetScheduledLocalNotificationsByUserInfo(
                GPEventManager.GPEVENT_SEASON_BEGINS_HASHKEY,
                $"{haunted.UniqueID}"
            )
        );
        var lantern = Make<HalloweenGyroButton>();
        var lights = Make<UiRect>();
        var calendar = Make<KivoChristmasPassActivator>(activator => activator._componentsToDisable = [lights]);
        StepFrames(2);
        bool areHolidays = KivoPlayerProfile.Current!.ChristmasPassProfile.IsChristmasPassOnGoing(SeasonalManager.GetSeasonalUTCNow());
        Assert.Equal((false, areHolidays, areHolidays), (lantern.SceneObject.ActiveSelf, calendar.SceneObject.ActiveSelf, lights.Enabled));
        GoTo(1.5);
        Assert.True(lantern.SceneObject.ActiveSelf);
        haunted._restriction!._applyMinimumLeagueId = true;
        Assert.False(lantern.CanPlayerEnterHalloweenEvent());
        haunted._restriction._applyMinimumLeagueId = false;
        lantern.OnButtonClicked();
        Assert.Equal((MainMenuPage.Event, false), (MainMenuNavigator.Instance.FocusedButton!.Page, lantern.SceneObject.ActiveSelf));
        GPEventManager.Instance.TriggerSeasonOverviewProfilesRetrieved();
        Assert.Same(haunted, menu.GPEventPanel!.CurSeasonAgent!.ContentDescription);
        GoTo(2.5);
        Assert.True(lantern == null);

        // A season of the elite league has ended.
        KivoPlayerRanking ranking = ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking;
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
        // The services refuse this unknown reward. The panel keeps showing it, and can be closed.
        popup._resultPopup.Close();
        popup._rewardPanel._collectRewardButton.Clicked.Invoke();
        Assert.False(popup._rewardPanel._collectRewardButton.Interactable);
        Await(() => popup._rewardPanel._collectRewardButton.Interactable, "the refusal");
        Assert.Equal((true, false), (popup._rewardPanel.SceneObject.ActiveSelf, popup._resetPanel.SceneObject.ActiveSelf));
        ExpectError("GSConsumeEliteSeasonRewardRequest");
        ClearErrors();
        popup.OnBack();
        Assert.Equal((true, true), (home.SceneObject.ActiveSelf, home._eliteRewardsButton.ActiveSelf));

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
        preview._utcEnd = ongoing._utcStart = _today.AddDays(start);
        ongoing._utcEnd = results._utcStart = _today.AddDays(end);
        results._utcEnd = _today.AddDays(last);
    }
}
