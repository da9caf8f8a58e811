using Ads;
using Database;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;

namespace Zorvik.Tests.Ads;

/// <summary>Ad networks, and the pauses between ads.</summary>
public sealed class MobileAdsTests : GameTest
{
    private const string Duel = "incentiveBoostDuelRewards";
    private const string Menu = "incentiveMainMenu";

    private readonly Network _network = new();
    private readonly List<string> _received = [];
    private readonly MobileAdsAPI _ads;

    public MobileAdsTests()
    {
        KivoGameSettingsCatalog settings = DataAsset.Create<KivoGameSettingsCatalog>();
        settings.SetDescription(new KivoGameSettingsDescription(1));
        new SceneObject("database").AddComponent<DatabaseManager>().Catalogs.Add(settings);
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game.Enabled = false;
        var player = new KivoPlayerProfile();
        player.AdsProfile.SetFromJSON(JSONNode.Parse(Servers.Players.CreateNew().ToJsonString()));
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = player;
        AdsManager manager = new SceneObject("ads").AddComponent<AdsManager>();
        manager.AddNetwork(_network);
        _ads = AdsManager.GetAdsAPI<MobileAdsAPI>()!;
        _ads.Start();
        _ads.OnGameModeStarted(new SceneObject("duel").AddComponent<DuelRaceMode>());
    }

    [Fact]
    public void AdIsLoadedForItsGameModeAndReportsItsResult()
    {
        Ad ad = Assert.Single(_network.Ads);
        Assert.Equal("boost-duel", ad.Unit);
        Assert.True(_ads.IsAdLoading(Duel));
        Assert.False(_ads.CanShowAd(Duel));
        Assert.False(_ads.IsAdLoading(Menu));
        ad.RaiseEvent(MobileAdEvent.Loaded);
        Assert.Equal((false, true), (_ads.IsAdLoading(Duel), _ads.CanShowAd(Duel)));

        Show(Duel);
        Show(Duel);
        Assert.Equal(["Failed"], _received);
        ad.RaiseEvent(MobileAdEvent.Opening);
        ad.RaiseEvent(MobileAdEvent.RewardEarned);
        ad.RaiseEvent(MobileAdEvent.Closed);
        Assert.Equal(["Failed", "Finished", "Finished"], _received);
        Assert.False(_ads.IsShowingAds());
        Assert.False(_ads.CanShowAd(Duel));
        Assert.False(_ads.IsAdLoading(Duel));
        Show(Duel);
        Show("elsewhere");
        Assert.Equal(["Failed", "Failed"], _received[3..]);
    }

    [Fact]
    public void FailedAdIsLoadedAgainInTheNextGameMode()
    {
        _network.Ads[0].RaiseEvent(MobileAdEvent.FailedToLoad);
        Assert.False(_ads.IsAdLoading(Duel));
        _ads.OnGameModeStarted(new SceneObject("duel").AddComponent<DuelRaceMode>());
        // Requesting ads that are already loading changes nothing.
        _ads.OnGameModeStarted(new SceneObject("duel").AddComponent<DuelRaceMode>());
        Assert.Equal(2, _network.Ads.Count);
        _network.Ads[1].RaiseEvent(MobileAdEvent.Loaded);
        Show(Duel);
        _network.Ads[0].RaiseEvent(MobileAdEvent.FailedToLoad);
        Assert.Equal((true, 0), (_ads.IsShowingAds(), _received.Count));
        _network.Ads[1].RaiseEvent(MobileAdEvent.FailedToShow);
        Assert.Equal((false, "Failed"), (_ads.IsShowingAds(), Assert.Single(_received)));
    }

    [Fact]
    public void AdCountRestartsEachDayAndTheNextAdMustWait()
    {
        var settings = DataAsset.Create<GameSettings.GameSettingsCatalog>();
        settings.SetDescription(
            new GameSettings.GameSettingsDescription(1)
            {
                MaxAdsPerDay = 3,
                MinTimeBeforeNextAd = 60,
                MaxTimeBeforeNextAd = 60,
            }
        );
        DatabaseManager.Instance.Catalogs.Add(settings);
        StoredPrefsHelper.SetString(AdsGameplayManager.PreviousAdDateKey, "yesterday");
        StoredPrefsHelper.SetInt(AdsGameplayManager.AdsCountKey, 2);
        var manager = new SceneObject("earlier").AddComponent<AdsGameplayManager>();
        StepFrames(1);
        manager.OnAdsPlaying(AdsAPI.Result.Skipped, null);
        DateTime before = DateTime.UtcNow;
        manager.OnAdsPlaying(AdsAPI.Result.Finished, result => _received.Add($"{result}"));
        Assert.True(
            StoredPrefsHelper.TryGetInt(AdsGameplayManager.AdsCountKey, out int count)
                && StoredPrefsHelper.TryGetString(AdsGameplayManager.NextAdDateKey, out _)
        );
        StoredPrefsHelper.TryGetString(AdsGameplayManager.NextAdDateKey, out string next);
        Assert.Equal((1, "Finished"), (count, _received[0]));
        Assert.InRange((DateTime.FromBinary(long.Parse(next)) - before).TotalSeconds, 0.0, 62.0);
        manager.ShowAds("EndRace", result => _received.Add($"{result}"));
        Assert.Equal((false, "Failed"), (manager.CanShowAd(AdsAPI.AdType.Rewarded), _received[1]));
    }

    [Fact]
    public void AdsFailInAllPlacementsWithoutAnAdNetwork()
    {
        var second = new SecondAdsAPI(AdsManager.Instance);
        string[] placements = [Duel, .. SecondAdsAPI.Placements.Values];
        foreach (string placement in placements)
            second.ShowAds(placement, result => _received.Add($"{result}"));
        Assert.Equal(["Failed", "Failed", "Failed"], _received);
        var player = new KivoPlayerProfile { ServerUID = "42" };
        IInitializerGameContext connections = GameManager.Instance.GetGameContext<IInitializerGameContext>()!;
        connections.ConnectionHandler += second.InitializeSecondAds;
        second.InitializeSecondAds(player, isSigned: true);
        Assert.Equal("42", second.UserId);
        second.InitializeSecondAds(player, isSigned: false);
        Assert.Matches("^[A-Z0-9]{8}$", second.UserId);
    }

    private void Show(string placement) => _ads.ShowAds(placement, result => _received.Add($"{result}"));

    private sealed class Network : IMobileAds
    {
        public List<Ad> Ads { get; } = [];

        public MobileAdsConfiguration? Configuration { get; set; }

        public void Initialize(bool isTestMode, Action<IReadOnlyList<MobileAdsNetwork>> onInitialized) =>
            onInitialized([new MobileAdsNetwork("one", "ready", "", 20)]);

        public void OpenTestSuite(Action onDismissed) => onDismissed();

        public void SetAppVolume(float normalizedValue) { }

        public IMobileAd Create(string unitID, AdsAPI.AdType type, Action<MobileAdEvent, string> happened)
        {
            Ads.Add(new Ad(unitID, happened));
            return Ads[^1];
        }
    }

    private sealed class Ad(string unit, Action<MobileAdEvent, string> happened) : IMobileAd
    {
        public string Unit => unit;
        public bool IsLoaded { get; private set; }
        public string NetworkName => "one";

        public void RaiseEvent(MobileAdEvent what)
        {
            IsLoaded |= what == MobileAdEvent.Loaded;
            happened(what, "");
        }

        public void Load() { }

        public void Show() { }

        public void Destroy() { }
    }
}
