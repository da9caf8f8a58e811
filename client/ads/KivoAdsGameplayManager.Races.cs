using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Ads;

// Shows interstitials between single races, if the ad provider has any.
public sealed partial class KivoAdsGameplayManager
{
    /// <summary>Single races since an interstitial was last due. Starts high, so that one is due after the first race.</summary>
    private int _raceCount = int.MaxValue - 1;
    private SingleRaceMode? _raceMode;

    public void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is SingleRaceMode race)
            _raceMode = race;
        _adsAPI?.OnGameModeStarted(gameMode);
    }

    public void OnGameModeStopped(IGameMode gameMode)
    {
        if (gameMode is not SingleRaceMode || _raceMode is null || KivoPlayerProfile.Current is not { } player)
            return;
        if (!player.AreInterstitialAdsEnabled())
        {
            Logger.Log(LogTag, "No need to display interstitial as they are not enabled for player.");
            return;
        }
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoAdsSettings is not { } settings)
        {
            Logger.LogError(LogTag, "Failed to retrieve KivoGameSettingsCatalog.");
            return;
        }
        _raceMode = null;
        _raceCount++;
        if (_raceCount < settings.InterstitialAdSingleRacesCooldown)
        {
            Logger.Log(LogTag, $"No need to display interstitial. Race count : {_raceCount}");
            return;
        }
        _raceCount = 0;
        if (CanDisplayAd(KivoAdType.SingleInterstitial))
            DisplayAd(KivoAdType.SingleInterstitial, null);
    }
}
