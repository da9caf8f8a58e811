/*
 * Drives the services of an AnalyticsManager and compares what a nested substitute recorded. The
 * substitute implements both the app analytics and the social interface and flattens each call to
 * one line of text, so expectations are plain strings. Which reports reach it depends on the
 * manager property a test assigns, AppAnalytics or SocialAppEvents. xUnit creates a new instance
 * of the class for each case, so manager, recorder and player data start fresh.
 */
using System.Globalization;
using Analytics;
using Zorvik.Kivo.Analytics;
using Zorvik.Tests.Game;

namespace Zorvik.Tests.Analytics;

/// <summary>Tests the reports to app analytics services and social networks, which desktops don't have. A substitute receives them.</summary>
public sealed class OutsideServiceTests : GameTest
{
    private readonly AnalyticsManager _analytics = new SceneObject("analytics").AddComponent<AnalyticsManager>();
    private readonly Service _service = new();
    /// <summary>
    /// The tier shows up in the expectations, as league_level 7 and as 7_Up, so changing it here
    /// breaks them.
    /// </summary>
    private readonly PlayerData _player = new()
    {
        AnalyticsEnabled = true,
        ServerUID = "42",
        CurrentLeagueTier = 7,
    };

    /// <summary>
    /// Pairs the expected line with the action that must cause it; an empty string means that
    /// nothing may be received. Parameters are compared in the order in which they were added.
    /// Signs matter too: SpentCredits with 30 is expected as -30, while PurchaseConfirm reports its
    /// 9.5 as it is.
    /// </summary>
    public static TheoryData<string, Action<AnalyticsManager, PlayerData>> Cases =>
        new()
        {
            {
                "league_changed change=Down",
                static (game, player) => game.GetService<UserService>()!.LeagueChanged(player, LeagueChange.Down)
            },
            {
                "EarnVirtualCurrency Source=RaceReward VirtualCurrencyName=XP Value=5",
                static (game, player) => game.GetService<ShopService>()!.CurrencyEarned(player, "RaceReward", Consumable.XP, 5)
            },
            {
                "SpendVirtualCurrency Source=Purchase VirtualCurrencyName=KivoTicket Value=-30",
                static (game, player) => game.GetService<ShopService>()!.SpentCredits(player, "Purchase", Consumable.KivoTicket, 30)
            },
            {
                "SpendVirtualCurrency VirtualCurrencyName=KivoCredits Value=9.5 ItemName=pack ItemId=7",
                static (game, player) =>
                    game.GetService<KivoShopService>()!
                        .PurchaseConfirm(player, new PurchaseData("pack", "7", CurrencyType.KivoCredits, 9.5f))
            },
            {
                "Purchase ItemId=a ItemName=b Source=Google race_type=DUEL purchase_context=RACE VirtualCurrencyName=XP Value=1 Currency=USD Price=5",
                static (game, player) =>
                {
                    var purchase = new AnalyticsStoreTransactionParameters
                    {
                        MainProductID = "a",
                        AdditionalProductName = "b",
                        StoreContext = StoreContext.Race,
                        RaceType = RaceType.Duel,
                    };
                    // Two virtual currencies are received, but the expected line has room for one:
                    // XP with 1 is reported and the KivoTicket entry isn't.
                    purchase.ProductReceived.VirtualCurrencies["XP"] = 1;
                    purchase.ProductReceived.VirtualCurrencies["KivoTicket"] = 2;
                    // EUR is added first, yet the expected line has Currency=USD and Price=5, so
                    // taking the first entry would fail this case.
                    purchase.ProductSpent.RealCurrencies["EUR"] = 4f;
                    purchase.ProductSpent.RealCurrencies["USD"] = 5f;
                    game.GetService<ShopService>()!.StorePurchase(player, purchase);
                }
            },
            {
                "TutorialComplete",
                static (game, player) =>
                    game.GetService<KivoOnboardingService>()!.OnboardingStep(player, OnboardingStepTracking.League8Reached)
            },
            {
                "tutorial step=blueprintOpen",
                static (game, player) =>
                    game.GetService<KivoOnboardingService>()!.OnboardingStep(player, OnboardingStepTracking.blueprintOpen)
            },
            {
                "onboarding_step step=AdjustAssists changeAssists=False",
                static (game, player) => game.GetService<KivoOnboardingService>()!.PlayerAdjustAssists(player, changeAssists: false)
            },
            { "custom_skin id=3", static (game, player) => game.GetService<KivoCustoService>()!.LiveryChanged(player, 3) },
            { "", static (game, player) => game.GetService<KivoShopService>()!.PurchaseIntent(player, default) },
        };

    [Theory]
    [MemberData(nameof(Cases))]
    public void AppAnalyticsReceivesItsOwnEventNames(string expected, Action<AnalyticsManager, PlayerData> happen)
    {
        // The action runs twice. The first time no app analytics is attached, and it must get
        // through without an exception; the second run is the one recorded, so one line is
        // expected, not two.
        _analytics.ProductAnalytics = new RecordingAnalytics { IsStarted = true };
        happen(_analytics, _player);
        _analytics.AppAnalytics = _service;
        happen(_analytics, _player);
        Assert.Equal(expected.Length > 0 ? [expected] : [], _service.Received);
        // The league case must also update the player property, with the tier taken from the
        // player data and not from the direction of the change.
        if (expected.StartsWith("league", StringComparison.Ordinal))
            Assert.Equal("7", _service.Player["league_level"]);
    }

    [Fact]
    public void SocialNetworkReceivesSpendingLeaguesAndRegistrations()
    {
        _analytics.ProductAnalytics = new RecordingAnalytics { IsStarted = true };
        _analytics.SocialAppEvents = _service;
        // Earning is not among the expected lines: of the two currency calls, only the spending of
        // 30 reaches the social network.
        _analytics.GetService<ShopService>()!.CurrencyEarned(_player, "RaceReward", Consumable.KivoTicket, 50);
        _analytics.GetService<ShopService>()!.SpentCredits(_player, "Purchase", Consumable.KivoTicket, 30);
        _analytics.GetService<UserService>()!.LeagueChanged(_player, LeagueChange.Up);
        _analytics._debugMode = true;
        _analytics.GetService<UserService>()!.UserRegistration("42");
        // The spent amount is a positive 30 here, unlike the negative value for app analytics, and
        // the level joins tier and direction to 7_Up.
        Assert.Equal(
            [
                "fb_mobile_spent_credits 30 fb_description=Analytics.PlayerData fb_content_id=Purchase fb_content_type=KivoTicket",
                "fb_mobile_level_achieved fb_level=7_Up",
                "fb_mobile_complete_registration fb_registration_method=42",
            ],
            _service.Received
        );
    }

    [Fact]
    public void EngagementRequestReportsWhetherItWasAnswered()
    {
        List<string> responses = [];
        // Must give no response: the two expected entries come, in that order, from the direct
        // calls on the request below.
        EngagementUserService.EngagePlayer("shop", Hear, null);
        var request = new EngagementRequest("shop", Hear, null);
        // The callback gets the inner "parameters" dictionary, not the whole answer, which is why
        // Hear finds the price at its top level.
        request.OnRequestEngagement(new EventProperties { ["parameters"] = new EventProperties { ["price"] = 1 } });
        // A null answer counts as unanswered. Parameters and message then print as nothing, which
        // leaves "False" and the two separating spaces.
        request.OnRequestEngagement(null);
        Assert.Equal(["True 1 ", "False  "], responses);

        void Hear(bool isAnswered, EventProperties? parameters, string message) =>
            responses.Add($"{isAnswered} {parameters?["price"]} {message}");
    }

    /// <summary>
    /// Records events as lines in Received and player properties in Player, where a later value
    /// replaces an earlier one of the same name.
    /// </summary>
    private sealed class Service : IAppAnalytics, ISocialAppEvents
    {
        public List<string> Received { get; } = [];
        public Dictionary<string, string> Player { get; } = [];
        /// <summary>
        /// Both flags are constantly true, so neither can be the reason why a report is held back.
        /// </summary>
        public bool IsReady => true;
        public bool IsInitialized => true;
        public bool IsVerbose { get; set; }

        /// <summary>
        /// Returns the word's own text, so names that pass through here appear unchanged in the
        /// expected lines.
        /// </summary>
        public string NameOf(AppAnalyticsName word) => $"{word}";

        public void SetUserId(string userId) => Player["id"] = userId;

        public void SetUserProperty(string name, string value) => Player[name] = value;

        /// <summary>
        /// Null parameters become an empty set, so such an event is recorded as its bare name, as
        /// in "TutorialComplete".
        /// </summary>
        public void LogEvent(string name, EventProperties? parameters) => Add(name, parameters ?? []);

        /// <summary>
        /// The sum, if there is one, goes between name and parameters: "fb_mobile_spent_credits 30
        /// fb_description=...".
        /// </summary>
        public void LogAppEvent(string name, float? valueToSum, EventProperties parameters) =>
            Add(valueToSum is { } value ? $"{name} {value}" : name, parameters);

        /// <summary>
        /// The invariant culture keeps 9.5 from turning into 9,5 on machines with other regional
        /// settings.
        /// </summary>
        private void Add(string name, EventProperties parameters) =>
            Received.Add(
                string.Concat([
                    name,
                    .. parameters.Select(static pair => string.Create(CultureInfo.InvariantCulture, $" {pair.Key}={pair.Value}")),
                ])
            );
    }
}
