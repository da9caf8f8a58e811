/*
 * Rations ads by a daily count and a pause. OnFirstFrame fetches the network and restores the
 * stored dates and count. ShowAds hands the request to the network, whose result comes back
 * through OnAdsPlaying; a finished ad moves the dates, raises the count and saves all three
 * values. ShowAds doesn't consult CanShowAd, so a caller that wants the limits kept has to ask
 * first.
 */
using System.Globalization;
using Ads;
using Zorvik.Catalogs;

/// <summary>
/// Limits how many ads of the second ad network are shown per day, with pauses in between. No scene of this game contains this component.
/// </summary>
public sealed class AdsGameplayManager : Singleton<AdsGameplayManager>
{
    public const string PreviousAdDateKey = "PreviousAd";
    public const string NextAdDateKey = "NextAd";
    public const string AdsCountKey = "AdsCount";

    private SecondAdsAPI? _secondAds;
    private DateTime _previousAdPlayed;
    private DateTime _nextAdPlay;
    private int _adsCount;

    private static GameSettings.GameSettingsDescription? Settings =>
        DatabaseManager.TryGetInstance?.GetCatalog<GameSettings.GameSettingsCatalog>()?.Description;

    public bool IsSupported() => _secondAds?.IsSupported() == true;

    /// <summary>
    /// Without settings the comparison with null is false, so no ad may be shown.
    /// </summary>
    public bool CanShowAd(AdsAPI.AdType adType) =>
        _adsCount < Settings?.MaxAdsPerDay && ZorvikTime.Now >= _nextAdPlay && _secondAds is not null && SecondAdsAPI.CanShowAd(adType);

    public void ShowAds(string placementID, Action<AdsAPI.Result>? callback)
    {
        if (_secondAds is { } network)
            network.ShowAds(placementID, result => OnAdsPlaying(result, callback));
        else
            OnAdsPlaying(AdsAPI.Result.Failed, callback);
    }

    /// <summary>Handles the result of an ad. After a finished ad, players see no more ads for some time, at most until midnight.</summary>
    public void OnAdsPlaying(AdsAPI.Result result, Action<AdsAPI.Result>? callback)
    {
        if (result == AdsAPI.Result.Finished && Settings is { } settings)
        {
            DateTime now = ZorvikTime.Now;
            // The upper bound is kept at least one above the lower, so the range is never empty:
            // 60 and 30 become 60 and 61.
            int pause = SharedRandom.Range(
                settings.MinTimeBeforeNextAd,
                Math.Max(settings.MinTimeBeforeNextAd + 1, settings.MaxTimeBeforeNextAd)
            );
            // Counts to 23:59:59. At 23:50:00 that leaves 599 seconds, so a pause of 900 is cut to
            // 599. Within the last second the value is a negative fraction, which the cast to int
            // turns into 0.
            double leftOfDay = (now.Date.AddDays(1).AddSeconds(-1) - now).TotalSeconds;
            _previousAdPlayed = now;
            _nextAdPlay = now.AddSeconds((int)Math.Min(pause, leftOfDay));
            _adsCount++;
            SaveToStoredPrefs();
        }
        // Runs for every result, and after the save, so the callback already sees the new count
        // and pause.
        callback.Alive?.Invoke(result);
    }

    protected override void OnFirstFrame()
    {
        _secondAds = AdsManager.GetAdsAPI<SecondAdsAPI>();
        LoadFromStoredPrefs();
        DateTime now = ZorvikTime.Now;
        if ((_previousAdPlayed.Day, _previousAdPlayed.Month) == (now.Day, now.Month))
            return;
        // Only the count needs a reset: the stored pause never reaches past the day of its ad.
        _adsCount = 0;
        SaveToStoredPrefs();
    }

    private void LoadFromStoredPrefs()
    {
        _previousAdPlayed = Read(PreviousAdDateKey);
        _nextAdPlay = Read(NextAdDateKey);
        if (StoredPrefsHelper.TryGetInt(AdsCountKey, out int count))
            _adsCount = count;
    }

    private void SaveToStoredPrefs()
    {
        StoredPrefsHelper.SetString(PreviousAdDateKey, Write(_previousAdPlayed));
        StoredPrefsHelper.SetString(NextAdDateKey, Write(_nextAdPlay));
        StoredPrefsHelper.SetInt(AdsCountKey, _adsCount);
    }

    /// <summary>
    /// The binary form keeps the kind of the date as well as its ticks. It is negative for local
    /// times, which is why Read allows a leading sign.
    /// </summary>
    private static string Write(DateTime date) => date.ToBinary().ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns a stored date, or the minimum date if the stored value is missing or invalid.</summary>
    private static DateTime Read(string key)
    {
        if (
            !StoredPrefsHelper.TryGetString(key, out string text)
            || !long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long date)
        )
            return DateTime.MinValue;
        // A number can parse and still hold ticks outside the range of DateTime, for which
        // FromBinary throws.
        try
        {
            return DateTime.FromBinary(date);
        }
        catch (ArgumentException)
        {
            return DateTime.MinValue;
        }
    }
}
