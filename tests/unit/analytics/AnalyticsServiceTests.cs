/*
 * Checks which events, player properties and attribution tokens leave the analytics services, and
 * under which conditions. A test calls a service obtained through Get, AnalyticsManager routes the
 * call to its adapters, and recorders keep what arrives. RecordingAnalytics stores events as lines
 * of text, Tokens stores attribution tokens and Fragile counts calls or throws. OutsideStore
 * answers purchases with a result set by the test. xUnit creates a new instance of the class for
 * each test, so these recorders start empty.
 */
using Analytics;
using Database;
using Purchase;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Tests.Analytics;

/// <summary>What the game reports to analytics services, and when.</summary>
public sealed class AnalyticsServiceTests : GameTest
{
    /// <summary>
    /// Tests that expect events set IsStarted themselves. SessionsAreReportedOnlyAfterConsent
    /// leaves it alone, because it checks that nothing starts before consent.
    /// </summary>
    private readonly RecordingAnalytics _reported = new();
    private readonly AnalyticsManager _analytics = new SceneObject("analytics").AddComponent<AnalyticsManager>();
    /// <summary>
    /// These values come back in the assertions, for instance 7 as the last balance of resource
    /// points and "b" as the second promotion. Tests that need a player without consent make a
    /// changed copy using with, which leaves this one as it is.
    /// </summary>
    private readonly PlayerData _player = new()
    {
        AnalyticsEnabled = true,
        ServerUID = "42",
        ResourcePoints = 7,
        Discounts = ["a", "b"],
        SafetyRating = 2.5f,
    };

    /// <summary>
    /// Field initializers run before the constructor body, so the manager already exists here.
    /// </summary>
    public AnalyticsServiceTests() => _analytics.ProductAnalytics = _reported;

    /// <summary>
    /// Sends one call per kind of event and compares the complete text of what was recorded,
    /// including the order.
    /// </summary>
    [Fact]
    public void ProductAnalyticsReceivesEventsWithParameters()
    {
        _reported.IsStarted = true;
        UserService user = Get<UserService>();
        user.LevelUp(_player, 12);
        user.LeagueChanged(_player, LeagueChange.Down);
        user.SocialInteraction(
            _player,
            new AnalyticsSocialInteractionParameters { Type = AnalyticsSocialInteractionType.InviteSent, Context = "here" }
        );
        // This event isn't reported. It only updates the player's properties.
        user.UserProgression(_player, new AnalyticsRaceProgressionParameters());
        // The expected values below show two conversions: five opponents make six participants, as
        // the player counts too, and 83999 ms become 83 s, truncated and not rounded to 84.
        Get<RaceService>().EndRace(_player, new AnalyticsRaceParameters { PlayerRaceTimeInMS = 83_999, OpponentCount = 5 });
        Get<GPEventDataService>().Join(_player, new GPEventJoinParameters(1, 2, "Larkmoor", 3) { seasonPass = true });
        // The two missions show that -1 leaves a parameter out. The timed one has no step and
        // reports its duration of 300, the other has no duration and reports step 2. The reward
        // amount appears in the first only.
        Get<KivoMissionService>()
            .EndMission(_player, new MissionEndData(5, "timed", "KivoTicket", -1, 300, MissionEventType.Collected, 50));
        Get<KivoMissionService>().EndMission(_player, new MissionEndData(5, "one_time", "", 2, -1, MissionEventType.Expired, 50));
        Get<KivoOnboardingService>().PlayerAdjustAssists(_player, changeAssists: true);
        Get<KivoMainMenuService>().LootBoxCollect(_player, null, fasttracked: false, 0);
        var visit = new VisitRnDData();
        // An upgraded chassis part has to turn up as upgrade_s&s, with all other flags of the
        // visit false.
        visit.OnUpgraded(new PerformancePartDescription { _category = PartCategory.Chassis });
        Get<KivoMainMenuService>().VisitRnD(_player, visit);
        var purchase = new AnalyticsTransactionParameters();
        purchase.ProductReceived.Items.AddRange([new("Wing", "PerformancePart", 1, true), new("Tyre", "PerformancePart", 4, false)]);
        // A currency with an amount of 0 isn't reported, and it doesn't use up a number either:
        // KivoTicket becomes virtual_currency_1.
        purchase.ProductSpent.VirtualCurrencies["ResourcePoint"] = 0;
        purchase.ProductSpent.VirtualCurrencies["KivoTicket"] = 50;
        Get<ShopService>().Purchase(_player, purchase);

        // The race event is checked in fragments and then removed, so that the list below can be
        // compared as a whole.
        string race = Assert.Single(_reported.Events, static line => line.StartsWith("race ", StringComparison.Ordinal));
        _reported.Events.Remove(race);
        Assert.Contains("participants:6,", race);
        Assert.Contains("race_time_ms:83999,race_time:83,", race);
        Assert.Equal(
            [
                "Level_up {level:12}",
                "leagueChanged {change:Down}",
                "friends {invite_sent:1,invite_accepted:0,share:0,share_location:here,share_platform:DUNVIK}",
                "GP_event_join {gpSeason_UID:1,gp_UID:2,gp_name:Larkmoor,leagueTier:3,retryCost:0,seasonPass:true,joinType:Normal}",
                "quest_event {quest_id:5,quest_type:timed,quest_rewards:KivoTicket,quest_status:Collected,timed_quest_duration:300,quest_reward_amount:50}",
                "quest_event {quest_id:5,quest_type:one_time,quest_rewards:,quest_status:Expired,one_time_step:2}",
                "onboarding_step {step:AdjustAssists,changeAssists:true}",
                "blueprint_collect {fasttracked:false,parts_uids:null,parts_names:null,parts_categories:null,parts_rarities:null,kivocredits_spent:0}",
                "visit_r&d {equip_powertrain:false,equip_aero:false,equip_brakes:false,equip_s&s:false,unequip_powertrain:false,unequip_aero:false,"
                    + "unequip_brakes:false,unequip_s&s:false,upgrade_powertrain:false,upgrade_aero:false,upgrade_brakes:false,upgrade_s&s:true}",
                "purchase_item {transactionType:PURCHASE,transactionName:PURCHASE,item_id_1:Wing,item_category_1:PerformancePart,item_quantity_received_1:1,"
                    + "item_id_2:Tyre,item_category_2:PerformancePart,item_quantity_received_2:4,virtual_currency_1:KivoTicket,virtual_amount_1:50}",
            ],
            _reported.Events
        );
        // The rating arrives as text with a decimal point, while marketing_user stays a bool.
        // Promotions are numbered from 1, so active_promo_2 is the second discount.
        Assert.Equal("2.5", _reported.Player["safety_rating"]);
        Assert.Equal("b", _reported.Player["active_promo_2"]);
        Assert.Equal(false, _reported.Player["marketing_user"]);
        Assert.Equal("42", _reported.Player["user_id"]);
    }

    /// <summary>Purchases in stores outside of the game are only reported if they succeed.</summary>
    [Fact]
    public void StorePurchaseIsReportedOnlyIfItSucceeds()
    {
        _reported.IsStarted = true;
        // Debug mode lets events pass without consent, as PlayerWithoutConsentIsNotTracked shows.
        // The purchase below is made without passing a player.
        _analytics._debugMode = true;
        var offer = new StoreDescription { _uniqueID = "offer", _price = 5f };
        PurchaseCatalog catalog = DataAsset.Create<PurchaseCatalog>();
        // The key in the dictionary equals the unique ID of the offer, so the description can be
        // found by that ID.
        catalog.SetDescription(new PurchaseDescription { _storeDescriptionsDico = new() { ["offer"] = offer } });
        new SceneObject("database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
        var store = new SceneObject("store").AddComponent<QuorStoreManager>();
        var outside = new OutsideStore();
        store.Storefront = outside;
        IQuorStoreItem item = outside.MakeItem(offer);
        // Result is still Fail here, so this purchase must leave no event. The same item is bought
        // again after the result changes, which leaves the result as the only difference.
        store.PurchaseItem(new QuorPurchaseContextStore(item), null);
        Assert.Empty(_reported.Events);
        outside.Result = PurchaseResult.Success;
        store.PurchaseItem(new QuorPurchaseContextStore(item), null);
        // The price in EUR comes from the item's local price of 4.5, the one in USD from the
        // offer's _price of 5.
        Assert.Contains("price_EUR:4.5,price_USD:5", Assert.Single(_reported.Events));
    }

    /// <summary>
    /// Answers a purchase at once, inside the call, so the tests can assert directly after
    /// PurchaseItem. The callback for rewards isn't used.
    /// </summary>
    private sealed class OutsideStore : IStorefront
    {
        public PurchaseResult Result { get; set; } = PurchaseResult.Fail;

        public IQuorStoreItem MakeItem(StoreDescription offer) => new Item(offer);

        public void Purchase(
            QuorPurchaseContextStore context,
            Action<PurchaseResult> resultCallback,
            Action<bool, List<RewardList>?>? rewardsCallback
        ) => resultCallback(Result);

        private sealed class Item(StoreDescription offer) : QuorBaseStoreItem(offer, showInCashShop: true, [])
        {
            public override QuorStoreType StoreType => QuorStoreType.Outside;
            public override string IsoCurrencySymbol => "EUR";
            public override decimal PriceInLocalCurrency => 4.5m;
        }
    }

    /// <summary>
    /// Covers several services, since each of them has to respect the missing consent.
    /// </summary>
    [Fact]
    public void PlayerWithoutConsentIsNotTracked()
    {
        _reported.IsStarted = true;
        PlayerData silent = _player with { AnalyticsEnabled = false };
        // Counts what reaches an adapter, which shows that calls are held back before the adapters
        // and not just by the recorder.
        var adapter = new Fragile(_analytics);
        Get<RaceService>().AddAdapters(adapter);
        Get<RaceService>().StartRace(silent, new AnalyticsRaceParameters());
        Get<GPEventDataService>().Join(silent, new GPEventJoinParameters(1, 2, "", 3));
        Get<KivoShopService>().PurchaseConfirm(silent, new PurchaseData("pack", CurrencyType.RealMoney, 5f));
        Get<KivoShopService>().DisplaySeasonPass(silent);
        Get<UserService>().MigratePlayerAccount(silent, "43");
        Assert.Equal((0, 0), (_reported.Events.Count, adapter.Races));
        // Reporting another player goes through without consent. The adapter's method receives the
        // parameters but not the player's data.
        Get<RaceService>().ReportPlayer(silent, new AnalyticsReportParameters());
        Assert.Equal(1, adapter.Reports);
        // Debug mode overrides the missing consent, so the same player now produces an event.
        _analytics._debugMode = true;
        Get<UserService>().LevelUp(silent, 2);
        Assert.Single(_reported.Events);
    }

    /// <summary>
    /// An exception in one adapter must be logged and must not keep the event from the next one.
    /// </summary>
    [Fact]
    public void FailingAnalyticsAdapterDoesNotStopTheOthers()
    {
        // Place gives this adapter a provider other than that of the throwing one, which keeps the
        // default ProductAnalytics. The expected error names the latter.
        var last = new Fragile(_analytics) { Place = AnalyticsAPI.Count };
        // The throwing adapter comes first, so the other one is reached only if the exception is
        // caught.
        Get<RaceService>().AddAdapters(new Fragile(_analytics) { Throws = true }, last);
        Get<RaceService>().StartRace(_player, new AnalyticsRaceParameters());
        ExpectError("ProductAnalytics has lost an event");
        Assert.Equal(1, last.Races);

        // With this setting for developers, an event that a service doesn't support throws an exception.
        _analytics._useNotImplementedException = true;
        // Fragile implements StartRace and ReportPlayer but not EndRace, which makes this an
        // unsupported event.
        Assert.Throws<NotImplementedException>(() => Get<RaceService>().EndRace(_player, new AnalyticsRaceParameters()));
        // Asks the manager directly, since a service it doesn't have yields null here, a case Get
        // isn't meant for.
        Assert.Null(_analytics.GetService<LeagueService>());
    }

    /// <summary>
    /// Sessions are counted locally even without consent, but events are sent only once consent is
    /// given.
    /// </summary>
    [Fact]
    public void SessionsAreReportedOnlyAfterConsent()
    {
        new SceneObject("game").AddComponent<GameManager>().Enabled = false;
        GameService visits = Get<GameService>();
        PlayerData silent = _player with { AnalyticsEnabled = false };
        Open(silent);
        Assert.Equal((1, 0f), (_analytics.SessionCount, _analytics.SessionTotalTime));
        // The 120 seconds are added to the total time, which is checked after the next session
        // opens.
        visits.PlayerSessionClosed(silent, 120, 0, 0, 30, 0);
        Open(silent);
        Assert.Equal(2, _analytics.SessionCount);
        Assert.Equal(120f, _analytics.SessionTotalTime);
        Assert.False(_reported.IsStarted);
        // The time is measured with the real clock, so a range is accepted instead of an exact
        // value.
        Assert.InRange(_analytics.TimeSinceLastSession.TotalSeconds, 0.0, 5.0);

        // Giving consent twice and closing the session twice must still produce one event of each
        // kind.
        visits.OnConsentChanged(_player);
        visits.OnConsentChanged(_player);
        visits.PlayerSessionClosed(_player, 60, 0, 0, 0, 0);
        visits.PlayerSessionClosed(_player, 60, 0, 0, 0, 0);
        Assert.Equal(["zv_session_start", "session_aggregation"], _reported.Events.Select(static line => line.Split(' ')[0]));
        Assert.Equal(
            "session_aggregation {sessionTimeInDealer:0,sessionTimeInRace:0,sessionTimeInPerfShop:0,session_time:60,balance_resourcepoints_last:7,balance_kivotickets_last:0,balance_xp_last:0}",
            _reported.Events[1]
        );

        // Counters of another version are reset.
        StoredPrefsHelper.SetInt(GameService.VersionProperty, 2);
        // The count was 2 before. Without the reset this session would make it 3, and the total
        // time would be kept.
        Open(_player);
        Assert.Equal((1, 0f), (_analytics.SessionCount, _analytics.SessionTotalTime));

        void Open(PlayerData player) => visits.PlayerSessionOpened(player, 0f, player.UserId, "", "", compatibleHardware: true);
    }

    /// <summary>
    /// Follows tokens from before the start of attribution through race milestones to watched ads,
    /// and compares the complete list at the end.
    /// </summary>
    [Fact]
    public void MilestonesAndWatchedAdsAreReportedAsAttributionTokens()
    {
        var tokens = new Tokens();
        _analytics.Attribution = tokens;
        KivoUserService races = Get<KivoUserService>();
        // Attribution hasn't started yet, so neither of these calls may add a token. The duel05 in
        // the expected list comes from the loop below.
        races.DuelRaceCompleted(_player, 5);
        new AttributionUserService(_analytics).TutorialCompleted(_player);
        ExpectError("is not initialized");
        Get<GameService>().PlayerSessionOpened(_player, 0f, "42", "", "", compatibleHardware: true);
        // Of these counts only 5 and 10 are milestones. Their neighbours 4, 6 and 11 check that
        // nothing is sent just before or after.
        foreach (int count in new[] { 4, 5, 6, 10, 11 })
        {
            races.SingleRaceCompleted(_player, count);
            races.DuelRaceCompleted(_player, count);
        }
        var films = new AttributionUserService(_analytics);
        films.WatchVideoAd(_player, AttributionTokens.Ads.DAILY_GIFT);
        films.WatchVideoAd(_player, "");
        ExpectError("null or empty");
        // Track throws for this token before adding it, so it never appears in the list. The
        // exception has to end up as a logged error instead of reaching the test.
        films.WatchVideoAd(_player, Tokens.Refused);
        ExpectError("is not valid");
        Assert.Equal(["newply", "sngl05", "duel05", "sngl10", "duel10", "adgift", "adview", "adview"], tokens.Tracked);
    }

    /// <summary>
    /// The ! only silences the compiler. If the manager lacks the service, null is returned and the
    /// next call on it throws.
    /// </summary>
    private T Get<T>()
        where T : IAnalyticsService => _analytics.GetService<T>()!;

    /// <summary>
    /// Counts the races and reports that reach it, or throws if told to, to test how a service
    /// treats its adapters.
    /// </summary>
    private sealed class Fragile(AnalyticsManager analytics) : ApiService(analytics), IRaceServiceAPI
    {
        public AnalyticsAPI Place { get; init; } = AnalyticsAPI.ProductAnalytics;
        public override AnalyticsAPI Provider => Place;
        public bool Throws { get; init; }
        public int Races { get; private set; }
        public int Reports { get; private set; }

        public void StartRace(PlayerData playerData, AnalyticsRaceParameters parameters)
        {
            // Throws before counting, so Races holds only calls that succeeded.
            if (Throws)
                throw new InvalidOperationException("out of order");
            Races++;
        }

        public void ReportPlayer(AnalyticsReportParameters parameters) => Reports++;
    }

    /// <summary>
    /// Keeps tokens in the order they arrive. IsEnabled follows IsStarted, so the recorder counts
    /// as enabled once Start has been called, whatever token it gets.
    /// </summary>
    private sealed class Tokens : IAttribution
    {
        public const string Refused = "nobody";

        public List<string> Tracked { get; } = [];
        public bool IsStarted { get; private set; }
        public bool IsEnabled => IsStarted;

        public void Start(string appToken, bool isVerbose) => IsStarted = true;

        public void Track(AttributionEvent milestone)
        {
            if (milestone.Token == Refused)
                throw new ArgumentException(Refused);
            Tracked.Add(milestone.Token);
        }
    }
}
