using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.AdsSettings;

/// <summary>Settings for how often players may watch advertisements, and the rewards for it.</summary>
public sealed class KivoAdsSettingsDescription : StoredRecord
{
    [DtdSerializeField]
    internal long _mainMenuAdTicksCooldown = 3 * TimeSpan.TicksPerHour;

    [DtdSerializeField]
    internal int _mainMenuAdDuelsCooldown = 3;

    [DtdSerializeField]
    internal int _mainMenuAdKivoTickets = 2;

    /// <summary>The number of advertisements that are loaded in advance.</summary>
    [DtdSerializeField]
    internal int _mainMenuAdMaxLoaded = 1;

    [DtdSerializeField]
    internal long _boostDuelRewardsAdTicksCooldown = 3 * TimeSpan.TicksPerHour;

    [DtdSerializeField]
    internal int _boostDuelRewardsAdDuelsCooldown = 3;

    /// <summary>Fraction by which an advertisement increases the research points of a duel: 1 doubles them.</summary>
    [DtdSerializeField]
    internal float _boostDuelRewardsAdPercentage = 2f;

    [DtdSerializeField]
    internal int _boostDuelRewardsAdMaxLoaded = 1;

    [DtdSerializeField]
    internal string _dailyGiftShopUID = "";

    [DtdSerializeField]
    internal int _dailyGiftAdMaxLoaded = 1;

    [DtdSerializeField]
    internal int _skipChallengeAdMaxLoaded = 1;

    /// <summary>Number of single races between two interstitial advertisements.</summary>
    [DtdSerializeField]
    internal int _interstitialAdSingleRacesCooldown = 2;

    /// <summary>How long a purchase disables interstitial advertisements; -1 is forever.</summary>
    [DtdSerializeField]
    internal long _interstitialAdsDisablingTicksPostIAP = 30 * TimeSpan.TicksPerDay;

    [DtdSerializeField]
    internal int _interstitialAdsMaxLoaded = 1;

    public long MainMenuAdTicksCooldown => _mainMenuAdTicksCooldown;
    public int MainMenuAdDuelsCooldown => _mainMenuAdDuelsCooldown;
    public int MainMenuAdKivoTickets => _mainMenuAdKivoTickets;
    public int MainMenuAdMaxLoaded => _mainMenuAdMaxLoaded;
    public long BoostDuelRewardsAdTicksCooldown => _boostDuelRewardsAdTicksCooldown;
    public int BoostDuelRewardsAdDuelsCooldown => _boostDuelRewardsAdDuelsCooldown;
    public float BoostDuelRewardsAdPercentage => _boostDuelRewardsAdPercentage;
    public int BoostDuelRewardsAdMaxLoaded => _boostDuelRewardsAdMaxLoaded;
    public string DailyGiftShopUID => _dailyGiftShopUID;
    public int DailyGiftAdMaxLoaded => _dailyGiftAdMaxLoaded;
    public int SkipChallengeAdMaxLoaded => _skipChallengeAdMaxLoaded;
    public int InterstitialAdSingleRacesCooldown => _interstitialAdSingleRacesCooldown;
    public long InterstitialAdsDisablingTicksPostIAP => _interstitialAdsDisablingTicksPostIAP;
    public int InterstitialAdsMaxLoaded => _interstitialAdsMaxLoaded;
}
