using Zorvik.Kivo.Catalogs.AdsSettings;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player.Ads;

/// <summary>A type of rewarded advert: when the player last watched it, and what it gives.</summary>
public abstract class KivoAdData(KivoAdType adType, Server.Parameter key)
{
    private int[]? _rewardsValues;
    private Listeners<Action> _adCompleted;

    /// <summary>Raised when the backend has confirmed that the advert was watched.</summary>
    public event Action AdCompleted
    {
        add => _adCompleted.Add(value);
        remove => _adCompleted.Remove(value);
    }

    public KivoAdType AdType => adType;
    public string AdTypeJSONKey => key.Value;

    /// <summary>When the player last watched the advert, in UTC.</summary>
    public DateTime AdWatchDate { get; private set; } = DateTime.MinValue;

    /// <summary>
    /// The amounts of the rewards, in the order of <see cref="KivoAdsTools.GetRewardsTypes"/>; null if the settings for adverts aren't loaded.
    /// </summary>
    public int[]? RewardsValues => _rewardsValues ??= GetRewardsValues();

    protected static KivoAdsSettingsDescription? Settings
    {
        get
        {
            if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is { } settings)
                return settings.KivoAdsSettings;
            Logger.LogError(nameof(KivoAdData), "Failed to retrieve KivoGameSettingsCatalog");
            return null;
        }
    }

    public abstract bool IsAvailable();

    /// <summary>
    /// Returns how long the player has to wait for the next advert. The unit is seconds or duels, see <see cref="GetCurrentCooldownType"/>.
    /// </summary>
    public abstract int GetCooldownValue();

    public virtual KivoAdCooldownType GetCurrentCooldownType() => KivoAdCooldownType.Time;

    public virtual void Clear()
    {
        _rewardsValues = null;
        AdWatchDate = DateTime.MinValue;
    }

    public virtual bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.AdsProfile.Value] is not { } ads)
            return Fail("Failed to retrieve player ads profile JSON.");
        if (ads[AdTypeJSONKey] is not { } ad)
            return Fail($"Failed to retrieve {AdTypeJSONKey} data from JSON.");
        if (!ad.HasKey(Keys.Ads.WatchDate.Value))
            return Fail($"Failed to retrieve a field from {AdTypeJSONKey} data JSON.");
        AdWatchDate = GSExtensions.GetDate(ad, Keys.Ads.WatchDate.Value);
        return true;
    }

    public void TriggerAdCompletedEvent() => _adCompleted.Alive?.Invoke();

    protected abstract int[]? GetRewardsValues();

    protected static bool IsDue(DateTime date) => ZorvikTime.TryGetInstance is { IsTimeValid: true } && date <= ZorvikTime.UtcNow;

    protected static int SecondsUntil(DateTime date) =>
        (int)Math.Clamp(Math.Round((date - ZorvikTime.UtcNow).TotalSeconds), int.MinValue, int.MaxValue);

    protected bool Fail(string reason)
    {
        Logger.LogError(GetType().Name, reason);
        return false;
    }
}

/// <summary>An advert that becomes available again after a time, or after some duels.</summary>
public abstract class KivoCountedAdData(KivoAdType adType, Server.Parameter key) : KivoAdData(adType, key)
{
    /// <summary>Duels until the advert is available again. If negative, only the time counts.</summary>
    private int _duelsCount;

    protected abstract long? TicksCooldown { get; }

    public override bool IsAvailable() => TicksCooldown is { } ticks && (_duelsCount == 0 || IsDue(AdWatchDate.AddTicks(ticks)));

    public override int GetCooldownValue() =>
        _duelsCount >= 0 ? _duelsCount
        : TicksCooldown is { } ticks ? SecondsUntil(AdWatchDate.AddTicks(ticks))
        : -1;

    public override KivoAdCooldownType GetCurrentCooldownType() => _duelsCount >= 0 ? KivoAdCooldownType.Duels : KivoAdCooldownType.Time;

    /// <summary>Counts a duel that has ended. The services do the same.</summary>
    public void CountDuel()
    {
        if (_duelsCount > 0)
            _duelsCount--;
    }

    public override void Clear()
    {
        base.Clear();
        _duelsCount = 0;
    }

    public override bool SetFromJSON(JSONNode? playerJSON)
    {
        if (!base.SetFromJSON(playerJSON))
            return false;
        if (playerJSON![Keys.Player.AdsProfile.Value]![AdTypeJSONKey]![Keys.DuelsCount.Value] is not { } duels)
            return Fail($"Failed to retrieve a field from {AdTypeJSONKey} data JSON.");
        _duelsCount = duels.AsInt;
        return true;
    }
}

/// <summary>The advert that gives tickets in the main menu.</summary>
public sealed class KivoMainMenuAdData() : KivoCountedAdData(KivoAdType.MainMenu, Keys.Ads.MainMenuAd)
{
    protected override long? TicksCooldown => Settings?.MainMenuAdTicksCooldown;

    protected override int[]? GetRewardsValues() => Settings is { } settings ? [settings.MainMenuAdKivoTickets] : null;
}

/// <summary>The advert that increases the rewards of a duel by a percentage.</summary>
public sealed class KivoBoostDuelRewardsAdData() : KivoCountedAdData(KivoAdType.BoostDuelRewards, Keys.Ads.BoostDuelRewardsAd)
{
    protected override long? TicksCooldown => Settings?.BoostDuelRewardsAdTicksCooldown;

    protected override int[]? GetRewardsValues() =>
        Settings is { } settings ? [(int)MathF.Round(settings.BoostDuelRewardsAdPercentage * 100f)] : null;
}

/// <summary>The advert that gives one part per day.</summary>
public sealed class KivoDailyGiftAdData() : KivoAdData(KivoAdType.DailyGift, Keys.Ads.DailyGiftAd)
{
    private DateTime NextDay => AdWatchDate.Date.AddDays(1);

    public override bool IsAvailable() => IsDue(NextDay);

    public override int GetCooldownValue() => SecondsUntil(NextDay);

    protected override int[] GetRewardsValues() => [1];
}

/// <summary>The advert that skips a challenge, at any time.</summary>
public sealed class KivoSkipChallengeAdData() : KivoAdData(KivoAdType.SkipChallenge, Keys.Ads.SkipChallengeAd)
{
    public override bool IsAvailable() => true;

    public override int GetCooldownValue() => -1;

    protected override int[] GetRewardsValues() => [1];
}
