using System.Globalization;
using System.Text.Json.Nodes;
using MessageBoard;
using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.GameManagement;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using Zorvik.Notifications;
using Zorvik.UI;
using static GameManager;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using Prix = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Tests.Game;

/// <summary>The screens of the grands prix, while services fail, seasons end, and tickets run short.</summary>
public sealed class GrandPrixPageTests : ShippedGameTest
{
    private const int Tickets = 100;

    private readonly List<NetworkError.NetworkErrorType> _received = [];

    private static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>()!;
    private static GPEventMainMenuPanel Page => Menu.GPEventPanel!;
    private static GPEventUISeasonSubPanel Season => Page.Season;
    private static IEventUISubPanel? Shown => Page.SceneObject.ActiveInHierarchy ? Page.PeekSubPanel() : null;
    private static WalletProfile Wallet => KivoPlayerProfile.Current!.WalletProfile;

    /// <summary>Every screen can be reached, and left again.</summary>
    [Theory]
    [InlineData("pad")]
    [InlineData("keys")]
    [InlineData("mouse")]
    public void GrandPrixScreensAreReachedAndLeftWithEachDevice(string device)
    {
        // After twelve days, the page also shows when the next season starts.
        GrandPrixSeason season = BeginIn(0, days: 12);
        OneDevice hand = new(device);
        hand.PlugIn();
        StepFrames(30);
        hand.Choose("Grands prix");
        StepFrames(60);
        if (!hand.IsPointer)
            hand.Press();
        GPEventUISeasonOverviewItem current = TilesOf(season.UID).Single();
        GPEventUISeasonOverviewItem next = TilesOf(FindSeason(0, offset: 1).UID).Single();
        Assert.StartsWith("Ends ", current._remainingTime.Label!.Text);
        Assert.StartsWith("Starts ", next._remainingTime.Label!.Text);
        // A season without an end has no prizes.
        GPEventUISeasonOverviewItem endless = TilesOf(SeriesIds.GrandPrixSeason).Single();
        Assert.True(current._rewardButton!.SceneObject.ActiveSelf);
        Assert.False(endless._rewardButton!.SceneObject.ActiveSelf);
        JoinTheFirstGrandPrix(hand, season);
        LookAtItsRanksAndRewards(hand);
        hand.GoBack();
        Assert.IsType<GPEventUISeasonSubPanel>(Shown);
        hand.Choose(Season.Calendar.Items.First()._rewardsButton);
        Assert.IsType<GPEventFriezeRewardSubPanel>(Shown);
        if (hand.IsPointer)
            hand.GoBack();
        else
        {
            // A second press just after the first must not reach the next button, which would start a race.
            hand.Press(pause: 6);
            hand.Press();
        }
        Assert.IsType<GPEventUISeasonSubPanel>(Shown);
        hand.GoBack();
        Assert.IsType<GPEventUISeasonOverviewSubPanel>(Shown);
        hand.Choose("Single race");
        Assert.NotSame(Page, Menu.CurrentPanel);
    }

    /// <summary>Opens the season and all its tabs, and joins its first grand prix.</summary>
    private static void JoinTheFirstGrandPrix(OneDevice hand, GrandPrixSeason season)
    {
        hand.Choose(TilesOf(season.UID).Single().ActionButton);
        Await(static () => Shown is GPEventUISeasonSubPanel, "the season");
        StepFrames(30);
        foreach (TabPanelButton tab in Season._tabController.ButtonList.Append(Season._tabController.ButtonList[0]))
            hand.Choose(tab.GetComponent<Selectable>()!);
        hand.Choose(Season.Calendar.Items.First().ActionButton);
        Await(static () => GPEventJoinPopup.Instance._popup.IsOpen, "the question");
        StepFrames(20);
        hand.Choose(GPEventJoinPopup.Instance._confirmText.GetComponentInParent<Selectable>()!);
        Await(static () => Shown is GPEventUISeriesSubPanel, "the grand prix");
        StepFrames(20);
    }

    private static void LookAtItsRanksAndRewards(OneDevice hand)
    {
        var series = (GPEventUISeriesSubPanel)Shown!;
        hand.Choose(
            control => control.Transform.IsChildOf(series.Transform) && control.GetComponentInChildren<Label>()?.Text == "Top drivers",
            "its ranks"
        );
        Assert.IsType<GPEventUILeaderboardSubPanel>(Shown);
        hand.Choose("Top drivers");
        hand.GoBack();
        Assert.Same(series, Shown);
        hand.Choose(series._rewardsButton);
        Assert.True(Page.SeasonalDataPanel.IsOpen);
        hand.GoBack();
        Assert.False(Page.SeasonalDataPanel.IsOpen);
        Assert.Same(series, Shown);
    }

    [Fact]
    public void GrandPrixScreensRecoverFromFailedRequests()
    {
        GrandPrixSeason season = BeginIn(0, days: 1);
        AssertRecovery(Prix.GetChampionshipOverview.Value, Look, AreSeasonsShown);
        AssertRecovery(Prix.GetGPEventProfiles.Value, () => Enter(season), IsSeasonShown);
        AssertRecovery(Prix.JoinEventKey.Value, EnterAndJoin, IsGrandPrixShown);
        AssertRecovery(Prix.UpdateSeasonTier.Value, () => Enter(season), IsSeasonShown);
        AssertRecovery(
            Prix.GetSeasonRank.Value,
            () => ShowTab(GPEventUISeasonSubPanel.SeasonalSubCategory.MyRankTab),
            static () => Scenes.FindComponent<GPEventUISeasonTabMyRank>()!._leaderboard.CurrentLeaderboard is not null
        );
        AssertRecovery(
            Prix.GetSeasonLeaderboard.Value,
            () => ShowTab(GPEventUISeasonSubPanel.SeasonalSubCategory.StandingsTab),
            static () => Scenes.FindComponent<GPEventUISeasonTabStandings>()!._leaderboardUI.CurrentLeaderboard is not null
        );
        AssertRecovery(
            Prix.GetLeaderboards.Value,
            () => ShowRanks(season),
            static () => Scenes.FindComponent<GPEventUILeaderboardSubPanel>()!._leaderboards[0].CurrentLeaderboard is not null
        );
        AssertRecovery(Prix.GetSeasonLeaderboard.Value, ShowBest, static () =>
            Page.SeasonalDataPanel._leaderboardPanel.CurrentLeaderboard is not null
        );
        AssertRecovery(Prix.RetryGPEventKey.Value, Retry, static () => !GPEventRetryPopup.Instance._popup.IsOpen && IsGrandPrixShown());
        // A grand prix can also be restarted from its card, without a confirmation.
        EnterAtOnce(season);
        Season.Calendar.Items.First().OnConfirmRetry();
        Await(static () => Shown is GPEventUISeriesSubPanel, "the grand prix");
        ClearErrors();

        // Lets the first request of an action fail, and repeats the action.
        void AssertRecovery(string request, Action go, Func<bool> isThere)
        {
            _received.Clear();
            FailingRequest = request;
            go();
            Await(() => _received.Count > 0, $"the response about {request}");
            FailingRequest = null;
            DismissDialogs();
            ReturnHome();
            go();
            Await(isThere, $"the answer to {request}");
            ReturnHome();
        }

        static bool AreSeasonsShown() => Shown is GPEventUISeasonOverviewSubPanel { FirstSelectable: not null };

        static bool IsSeasonShown() => Shown is GPEventUISeasonSubPanel;

        static bool IsGrandPrixShown() => Shown is GPEventUISeriesSubPanel;

        void EnterAndJoin()
        {
            EnterAtOnce(season);
            Join();
        }

        void ShowTab(GPEventUISeasonSubPanel.SeasonalSubCategory tab)
        {
            EnterAtOnce(season);
            Season.ShowPanel(tab);
        }

        void ShowBest()
        {
            Look();
            Page.OpenSeasonLeaderboardSubPanel(season.UID, 9);
        }

        void Retry()
        {
            OpenPrix(season);
            Scenes.FindComponent<GPEventUISeriesSubPanel>()!.OnResetButtonClicked();
            Assert.Equal("It ends in 19d 23h.", GPEventRetryPopup.Instance._durationText.GetComponent<Label>()!.Text);
            GPEventRetryPopup.Instance.OnBuyButton();
        }
    }

    [Fact]
    public void GrandPrixEntryIsPaidOnce()
    {
        GrandPrixSeason season = BeginIn(0, days: 4);
        int price = GPEventHelper.GetEntryCost(GPEventManager.FindSeason(season.UID)!);
        // The services have taken the tickets, but the response is lost.
        EnterAtOnce(season);
        AreResponsesLost = true;
        Join();
        Await(() => _received.Count > 0, "the response");
        AreResponsesLost = false;
        DismissDialogs();
        Await(static () => GPEventManager.Instance.SeasonalContentProfiles?.OfType<GPEventProfile>().Any() == true, "a place in it");
        Assert.Equal(Tickets - price, Wallet.KivoTickets);
        ReturnHome();
        EnterAtOnce(season);
        Join();
        StepFrames(60);
        Assert.Equal(Tickets - price, Wallet.KivoTickets);
        ReturnHome();

        // A player without tickets is led to the shop.
        GiveTickets(0);
        EnterAtOnce(season);
        Season.Calendar.Items.ElementAt(1).OnActionButtonClick();
        Assert.True(price > 0 && GPEventJoinPopup.Instance._popup.IsOpen);
        GPEventJoinPopup.Instance.ConfirmButton();
        AnswerDialog("PURCHASE_OUTOFPREMIUM");
        Await(static () => CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu?.IsEnabled() == true, "the cash shop");
        Assert.Equal(0f, Wallet.KivoTickets);
        Assert.Single(GPEventManager.Instance.SeasonalContentProfiles!.OfType<GPEventProfile>());
        ClearErrors();
    }

    [Fact]
    public void JoiningAGrandPrixCancelsItsReminder()
    {
        // Reminders use the system's clock, which the test can't change.
        int ahead = Enumerable.Range(0, int.MaxValue).First(number => FindSeason(number).Begin > DateTime.UtcNow);
        GrandPrixSeason season = BeginIn(ahead, days: 1);
        Assert.Single(Reminders());
        EnterAtOnce(season);
        Join();
        Await(static () => Shown is GPEventUISeriesSubPanel, "the grand prix");
        Assert.Empty(Reminders());

        IReadOnlyCollection<Notification> Reminders() =>
            [
                .. NotificationManager.GetScheduledLocalNotificationsByUserInfo(
                    GPEventManager.GPEVENT_LAST_CHANCE_HASHKEY,
                    $"{season.Events[0].UID}"
                ),
            ];
    }

    /// <summary>Before a season for the best players begins, its tile first shows the month of the start, and later "Coming soon".</summary>
    [Fact]
    public void AnnouncedSeasonShowsTheMonthOfItsStart()
    {
        GrandPrixSeason season = Rules.GrandsPrix!.Seasons.First(static each => each.EntryRules.Missions > 0 && each.Begin.Year > 2026);
        SetDate(season.Begin.AddDays(-30));
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal($"{season.Begin.ToString("MMMM yyyy", CultureInfo.InvariantCulture)}", Said());
        MoveTo(season.Begin.AddDays(-10));
        ReturnHome();
        Assert.Equal("Coming soon", Said());

        string Said()
        {
            Look();
            return TilesOf(season.UID).Single()._actionButtonLocalizedString.Label!.Text;
        }
    }

    /// <summary>A pass that is bought on any page is valid immediately, and the player can continue.</summary>
    [Theory]
    [InlineData(MainMenuPage.Shop)]
    [InlineData(MainMenuPage.Event)]
    public void SeasonPassAdmitsToAllGrandsPrixWithoutAnEntryCost(MainMenuPage from)
    {
        GrandPrixSeason season = BeginIn(0, days: 4);
        EnterAtOnce(season);
        Join();
        Await(static () => Shown is GPEventUISeriesSubPanel, "the grand prix");
        if (from == MainMenuPage.Shop)
        {
            ReturnHome();
            Menu.OpenPage(from);
            StepFrames(60);
        }
        BuyPass(season);
        Assert.DoesNotContain(ShopOffersManager.Instance.CurrentOffers().OfType<SeasonPassOffer>(), offer => offer.SeasonUId == season.UID);
        if (from == MainMenuPage.Event)
            Assert.IsType<GPEventUISeriesSubPanel>(Shown);
        float tickets = Wallet.KivoTickets;
        ReturnHome();
        EnterAtOnce(season);
        Season.Calendar.Items.ElementAt(1).OnActionButtonClick();
        Await(() => Shown is GPEventUISeriesSubPanel series && series.GrandPrix!.UniqueID == season.Events[1].UID, "the next grand prix");
        Assert.Equal((false, tickets), (GPEventJoinPopup.Instance._popup.IsOpen, Wallet.KivoTickets));
    }

    /// <summary>The season's last prize doesn't require the grands prix on later circuits, which come last.</summary>
    [Fact]
    public void LastPrizeIsShownBehindGrandsPrixThatItDoesNotRequire()
    {
        GrandPrixSeason season = BeginIn(0, days: 1);
        var prize = GPEventHelper.GetEventDescription<GPEventSpecialDescription>(season.Specials[^1].UID)!;
        prize._gpEventDescriptionToFinishUIDs.Remove(season.Events[^1].UID);
        EnterAtOnce(season);
        int place = Scenes.FindComponent<GPEventUIEndSeasonCalendarItem>()!.Transform.SiblingIndex;
        Assert.All(Season.Calendar.Items, card => Assert.True(card.Transform.SiblingIndex < place));
    }

    /// <summary>After buying the pass, the player still sees the same rewards, even if they looked at another season before.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BuyingTheSeasonPassKeepsTheOpenRewardsPage(bool isInSeason)
    {
        GrandPrixSeason season = BeginIn(0, days: 4);
        Look();
        Page.OpenSeasonGetProfilesSubPanel(isInSeason ? season.UID : SeriesIds.GrandPrixSeason);
        Await(static () => Shown is GPEventUISeasonSubPanel, "the season");
        StepFrames(20);
        if (isInSeason)
            Season.ShowPanel(GPEventUISeasonSubPanel.SeasonalSubCategory.RewardsTab);
        else
        {
            OneDevice.Tap(Key.Escape);
            Page.OpenSeasonRewardsSubPanel(season.UID, 0);
        }
        RankTabWidget tiers = isInSeason
            ? Scenes.FindComponent<GPEventUISeasonTabRewards>()!._rankTabWidget
            : Page.SeasonalDataPanel._rankTabWidget;
        tiers.SelectRank(1, silentSelect: false);
        BuyPass(season);
        Assert.Equal(1, tiers.CurrentRank);
        Assert.True(tiers.SceneObject.ActiveInHierarchy);
        Assert.Equal(isInSeason, Shown is GPEventUISeasonSubPanel);
        Assert.True(OneDevice.Selected is { IsActiveAndEnabled: true }, "nothing is selected");
    }

    [Fact]
    public void RefusedGrandPrixEntryShowsItsReasonAndCostsNothing()
    {
        GrandPrixSeason season = BeginIn(0, days: 1);
        GrandPrixSeason invited = Rules.GrandsPrix!.Seasons.First(each =>
            each.EntryRules.LastLeague is not null && each.Begin > season.End
        );
        Look();
        Refuse(season, season.Events[^1], "GP_NOT_OPEN");
        // An older host doesn't know the circuit.
        RefuseJoining(season, new GPEventDescription(999), "GP_NOT_OPEN");
        GiveTickets(0);
        Refuse(season, season.Events[0], "GP_NOT_ENOUGH_MONEY");
        GiveTickets(Tickets);
        SetDate(season.End.AddHours(1));
        Refuse(season, season.Events[0], "GP_NOT_OPEN");
        SetDate(invited.Begin.AddDays(1));
        Refuse(invited, invited.Events[0], "GP_NOT_ALLOWED");
        ClearErrors();

        void Refuse(GrandPrixSeason of, GrandPrixEvent prix, string reason) =>
            RefuseJoining(of, GPEventHelper.GetEventDescription<GPEventDescription>(prix.UID)!, reason);

        void RefuseJoining(GrandPrixSeason of, GPEventDescription prix, string reason)
        {
            float tickets = Wallet.KivoTickets;
            Season.LaunchJoinRequest(of.UID, prix);
            Await(() => ConfirmDialogManager.Instance.TopMessage?.DialogUID == reason, reason);
            DismissDialogs();
            Assert.Equal((tickets, false), (Wallet.KivoTickets, Season._loadingPreventer.ActiveSelf));
            Assert.Empty(_received);
        }
    }

    /// <summary>After a repair, the services may lack progress that the game still shows.</summary>
    [Fact]
    public void PlayerIsLoadedAgainIfTheServicesHaveLostTheirGrandPrix()
    {
        GrandPrixSeason season = BeginIn(0, days: 1);
        int prix = season.Events[0].UID;
        GrandPrixSerieRules qualifying = Rules.GrandsPrix!.SeriesOf(season.Events[0])[0];
        GSManager.Instance.AddRequest(new GSJoinEventRequest(season.UID, prix, null));
        Await(() => GPEventManager.Instance.GetCurrentGPEventProfile(prix) is not null, "a place in it");
        ChangePlayer(static player => player[Keys.Player.SeasonalContentProfiles.Value] = new JsonArray());

        GSManager.Instance.AddRequest(
            new GSSessionScoreRequest(season.UID, prix, null, qualifying.Id, qualifying.Sessions[0].UID, score: 900_000_000, subScore: 0)
        );
        Await(() => _received.Count > 0, "the refusal of the result");
        DismissDialogs();
        Await(() => GPEventManager.Instance.GetCurrentGPEventProfile(prix) is null, "the player");

        _received.Clear();
        GSManager.Instance.AddRequest(new GSConsumeRewardsRequest(season.UID, -1, null, -1));
        Await(() => _received.Count > 0, "the refusal of the season's prize");
        ClearErrors();
    }

    /// <summary>Ends a season on each of the screens.</summary>
    [Fact]
    public void SeasonEndLeadsFromGrandPrixScreensToTheSeasonPage()
    {
        GrandPrixSeason season = BeginIn(0, days: 20);
        (string Name, Action<GrandPrixSeason> Go)[] screens =
        [
            ("all seasons", static _ => Look()),
            ("the wait", Enter),
            ("the season", EnterAtOnce),
            ("a grand prix", OpenPrix),
            ("its ranks", ShowRanks),
            ("its rewards", ShowRewards),
            ("ranks over the season", ShowRanksOverTheSeason),
            ("the question", OpenTheQuestion),
        ];
        for (int i = 0; i < screens.Length; i++)
        {
            season = FindSeason(i);
            MoveTo(season.End.AddMinutes(-5));
            screens[i].Go(season);
            MoveTo(season.End.AddMinutes(5));
            StepFrames(120);
            // The season's page opens with the results. The first two screens may lead to the list of all seasons instead.
            bool isAllowedList = i < 2 && Shown is GPEventUISeasonOverviewSubPanel;
            Assert.True(isAllowedList || Shown is GPEventUISeasonSubPanel, $"{screens[i].Name} led to {Shown?.Name}");
            if (GPEventJoinPopup.Instance._popup.IsOpen)
            {
                GPEventJoinPopup.Instance.ConfirmButton();
                StepFrames(30);
                DismissDialogs();
            }
            ReturnHome();
            Assert.Equal(Tickets, Wallet.KivoTickets);
        }
        ClearErrors();

        static void ShowRewards(GrandPrixSeason season)
        {
            OpenPrix(season);
            Scenes.FindComponent<GPEventUISeriesSubPanel>()!.OpenFriezeRewardPanel(0);
        }

        static void ShowRanksOverTheSeason(GrandPrixSeason season)
        {
            EnterAtOnce(season);
            Page.OpenSeasonLeaderboardSubPanel(season.UID, 9);
        }

        static void OpenTheQuestion(GrandPrixSeason season)
        {
            EnterAtOnce(season);
            Season.Calendar.Items.First().OnActionButtonClick();
        }
    }

    /// <summary>A season disappears from the list after its last day, even if no other season begins then.</summary>
    [Fact]
    public void FinishedSeasonDisappearsFromTheList()
    {
        GrandPrixSeason season = Rules.GrandsPrix!.Seasons.First(static each => each.EntryRules.Missions > 0 && each.Begin.Year > 2026);
        SetDate(season.Begin.AddDays(1));
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        DateTime last = GPEventManager.FindSeason(season.UID)!.GetUtcDate(SeasonalContentPhase.Results, SeasonalPhaseEvent.End);
        MoveTo(last.AddMinutes(-5));
        Look();
        Assert.Single(TilesOf(season.UID));
        MoveTo(last.AddMinutes(5));
        StepFrames(60);
        Assert.Empty(TilesOf(season.UID));
    }

    // Navigation to each screen.

    private static void Look()
    {
        Menu.OpenPage(MainMenuPage.Event);
        StepFrames(20);
    }

    private static void Enter(GrandPrixSeason season)
    {
        Look();
        Page.OpenSeasonGetProfilesSubPanel(season.UID);
    }

    private static void EnterAtOnce(GrandPrixSeason season)
    {
        Enter(season);
        Await(static () => Shown is GPEventUISeasonSubPanel, "the season");
        StepFrames(20);
    }

    private static void Join()
    {
        Season.Calendar.Items.First().OnActionButtonClick();
        if (GPEventJoinPopup.Instance._popup.IsOpen)
            GPEventJoinPopup.Instance.ConfirmButton();
    }

    private void BuyPass(GrandPrixSeason season)
    {
        SeasonPassHelper.OpenShopPopUpForSeasonPass(season.UID);
        StepFrames(30);
        ShopPopup.Instance.OnButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(() => SeasonPassHelper.DoPlayerOwnSeasonPass(season.UID), "the pass");
        for (int i = 0; i < 6 || (i < 60 && KivoRewardFeedbackManager.Instance.IsShowing); i++)
        {
            if (KivoRewardFeedbackManager.Instance.IsShowing)
                OneDevice.Tap(Key.Return);
            StepFrames(20);
        }
    }

    private static void OpenPrix(GrandPrixSeason season)
    {
        Look();
        Page.OpenGrandPrix(GPEventHelper.GetEventDescription<GPEventDescription>(season.Events[0].UID)!);
        StepFrames(20);
    }

    private static void ShowRanks(GrandPrixSeason season)
    {
        OpenPrix(season);
        Scenes.FindComponent<GPEventUISeriesSubPanel>()!.ShowRanks();
    }

    private static IEnumerable<GPEventUISeasonOverviewItem> TilesOf(int season) =>
        Page.GetComponentsInChildren<GPEventUISeasonOverviewItem>().Where(tile => tile.GpEventSeasonDescription?.UniqueID == season);

    /// <summary>Starts the game in a season that is open to all players, but not free.</summary>
    private GrandPrixSeason BeginIn(int number, double days)
    {
        GrandPrixSeason season = FindSeason(number);
        SetDate(season.Begin.AddDays(days));
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        GiveTickets(Tickets);
        Manager.GetGameContext<IErrorGameContext>()!.ErrorEvent += (_, error) => _received.Add(error);
        return season;
    }

    private void GiveTickets(int tickets)
    {
        ChangePlayer(player => player[Keys.Player.Wallet.Value]![Keys.Wallet.KivoTickets.Value] = tickets);
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest(KivoPlayerProfile.Current!, null));
        Await(() => Wallet.KivoTickets == tickets, "tickets");
    }

    /// <summary>Moves the clocks of the game and the services.</summary>
    private void MoveTo(DateTime time)
    {
        SetDate(time);
        SeasonalManager.Instance.TimeOffset = time - ZorvikTime.UtcNow;
        StepFrames(5);
    }

    /// <param name="offset">How many seasons after season <paramref name="number"/>. Seasons that aren't open to all players count as well.</param>
    private GrandPrixSeason FindSeason(int number, int offset = 0)
    {
        List<GrandPrixSeason> months = Rules.GrandsPrix!.Seasons.FindAll(static season =>
            season.Pass is not null && season.Events.Count > 4 && season.Begin.Year > 2026
        );
        GrandPrixSeason open = months.Where(static season => season.EntryRules.LastLeague is null).ElementAt(number);
        return months[months.IndexOf(open) + offset];
    }

    /// <summary>Returns to the menu with the Escape key alone, and then opens other pages.</summary>
    private static void ReturnHome()
    {
        for (int i = 0; i < 8 && Shown is not (null or GPEventUISeasonOverviewSubPanel); i++)
            OneDevice.Tap(Key.Escape);
        if (Page.SeasonalDataPanel.IsOpen)
            OneDevice.Tap(Key.Escape);
        Assert.True(Shown is null or GPEventUISeasonOverviewSubPanel, $"{Shown?.Name} stays");
        Assert.True(MainMenuNavigator.Instance.SceneObject.ActiveInHierarchy, "the navigation bar is hidden");
        Assert.True(OneDevice.Selected is { IsActiveAndEnabled: true }, "nothing is selected");
        Menu.OpenPage(MainMenuPage.Single);
        Menu.OpenPage(MainMenuPage.Duel);
        Assert.Same(Menu.InitialPanel, Menu.CurrentPanel);
    }
}
