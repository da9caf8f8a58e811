using Zorvik.Common.Ads;
using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs.AdsSettings;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tutorial;
using MainMenuMode = Zorvik.Common.MainMenu.MainMenu;

namespace Ads;

/// <summary>Preloads ads of one type in the game mode that offers them.</summary>
public class KivoAdTypeWrapper(KivoAdType adType)
{
    private readonly List<MobileAdWrapper> _adsList = [];
    private MobileAdsAPI? _mobileAds;
    private KivoPlayerProfile? _playerProfile;
    private Type? _currentGameMode;
    private string _placement = "";
    private int _maxAdsAllowed;

    public KivoAdType KivoAdType => adType;

    /// <summary>Whether closing an ad loads the next ad. True for all ads that the main menu offers.</summary>
    public bool NeedReload => GameModeWatched == typeof(MainMenuMode);

    private static KivoAdsSettingsDescription? Settings =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoAdsSettings;

    private bool IsInterstitial => adType == KivoAdType.SingleInterstitial;

    private Type GameModeWatched =>
        adType switch
        {
            KivoAdType.BoostDuelRewards => typeof(DuelRaceMode),
            KivoAdType.SingleInterstitial => typeof(SingleRaceMode),
            _ => typeof(MainMenuMode),
        };

    /// <summary>Prepares the loading of these ads. Without a <see cref="KivoPlayerProfile"/>, no ads are loaded.</summary>
    public virtual void Init(MobileAdsAPI mobileAds)
    {
        Release();
        if (GameManager.TryGetInstance?.PlayerProfile is not KivoPlayerProfile player)
        {
            Logger.LogError(GetType().Name, "Failed to cast player profile.");
            return;
        }
        _playerProfile = player;
        if (Settings is not { } settings)
            return;
        _mobileAds = mobileAds;
        (_placement, _maxAdsAllowed) = adType switch
        {
            KivoAdType.MainMenu => (AdsGlobalSettings.MAIN_MENU_UNIT_ID, settings.MainMenuAdMaxLoaded),
            KivoAdType.BoostDuelRewards => (AdsGlobalSettings.BOOST_DUEL_UNIT_ID, settings.BoostDuelRewardsAdMaxLoaded),
            KivoAdType.DailyGift => (AdsGlobalSettings.DAILY_GIFT_UNIT_ID, settings.DailyGiftAdMaxLoaded),
            KivoAdType.SkipChallenge => (AdsGlobalSettings.SKIP_CHALLENGE_UNIT_ID, settings.SkipChallengeAdMaxLoaded),
            KivoAdType.SingleInterstitial => (AdsGlobalSettings.INTERSTITIAL_SINGLE_UNIT_ID, settings.InterstitialAdsMaxLoaded),
            _ => throw new NotImplementedException($"{adType}"),
        };
        if (!NeedReload)
            return;
        player.PlayerProfileUpdatedEvent += OnPlayerProfileUpdate;
        if (adType != KivoAdType.SkipChallenge && TutorialManager.TryGetInstance is { } lessons)
            lessons.OnBoardingTutorialFinishedEvent += OnOnboardingTutorialFinished;
    }

    /// <summary>Creates as many empty slots as the settings allow.</summary>
    public void CreateAds()
    {
        CleanAdList();
        for (int i = 0; i < _maxAdsAllowed; i++)
            _adsList.Add(new MobileAdWrapper(_placement, adType, IsInterstitial ? AdsAPI.AdType.Interstitial : AdsAPI.AdType.Rewarded));
    }

    /// <summary>Stops loading and destroys the loaded ads.</summary>
    public virtual void Release()
    {
        if (_playerProfile is { } player)
            player.PlayerProfileUpdatedEvent -= OnPlayerProfileUpdate;
        if (TutorialManager.TryGetInstance is { } lessons)
            lessons.OnBoardingTutorialFinishedEvent -= OnOnboardingTutorialFinished;
        CleanAdList();
        _mobileAds = null;
        _playerProfile = null;
        _maxAdsAllowed = 0;
    }

    public void CleanAdList()
    {
        foreach (MobileAdWrapper ad in _adsList)
            ad.Destroy();
        _adsList.Clear();
    }

    public bool CanShowAd() => GetFirstLoadedWrapper(out _);

    public bool IsAdLoading() => _adsList.Exists(static ad => ad.IsLoading);

    public bool GetFirstLoadedWrapper(out MobileAdWrapper? loaded)
    {
        loaded = _adsList.Find(static ad => ad.CanBeShown);
        return loaded is not null;
    }

    /// <summary>Returns whether the player may watch an ad now. Reads the player's ad data on each call, because each sign-in replaces it.</summary>
    public bool IsPlacementAvailableServerSide() =>
        IsInterstitial
            ? _playerProfile?.AreInterstitialAdsEnabled() == true
            : _playerProfile?.AdsProfile.GetAdData(adType)?.IsAvailable() == true;

    public void OnGameModeStarted(IGameMode gameMode)
    {
        _currentGameMode = gameMode.GetType();
        TryRegisterAdsForLoading();
    }

    /// <summary>
    /// Queues ads for loading if this is allowed now. Whether the player gets interstitials is checked later, before an ad is shown.
    /// </summary>
    public void TryRegisterAdsForLoading()
    {
        if ((IsInterstitial || IsPlacementAvailableServerSide()) && IsLoadingConditionsMeet())
            LoadAds(_adsList.Count);
    }

    /// <summary>Queues up to this number of ads for loading. Skips slots that hold an unused ad or are already loading.</summary>
    public void LoadAds(int count)
    {
        foreach (MobileAdWrapper ad in _adsList.Where(static ad => !ad.CanBeShown && !ad.IsLoading).Take(count).ToArray())
            _mobileAds?.AddWrapperForLoading(ad);
    }

    public void HandleAdLoaded(MobileAdWrapper ad)
    {
        ad.IsLoading = false;
        Logger.Log(GetType().Name, $"The class name of the ad network that fetched the current ad: {ad.NetworkName}");
    }

    /// <summary>Returns whether ads may be loaded now. Always false for tutorial players, who aren't offered ads.</summary>
    protected virtual bool IsLoadingConditionsMeet()
    {
        bool isTutorialPlayer = TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague();
        return !isTutorialPlayer && (_currentGameMode is null || _currentGameMode == GameModeWatched);
    }

    private void OnPlayerProfileUpdate(KivoPlayerProfile player) => TryRegisterAdsForLoading();

    private void OnOnboardingTutorialFinished()
    {
        if (TutorialManager.TryGetInstance is { } lessons)
            lessons.OnBoardingTutorialFinishedEvent -= OnOnboardingTutorialFinished;
        TryRegisterAdsForLoading();
    }
}
