namespace Ads;

/// <summary>What happens to an advert of a network.</summary>
public enum MobileAdEvent
{
    Loaded = 0,
    FailedToLoad = 1,
    Opening = 2,
    FailedToShow = 3,

    /// <summary>It was seen long enough to be paid for.</summary>
    RewardEarned = 4,

    /// <summary>The player has followed it out of the game.</summary>
    LeavingApplication = 5,
    Closed = 6,
}

/// <summary>A network that fetches adverts before they are shown. A desktop has none. It speaks on the game's own thread.</summary>
public interface IMobileAds
{
    void Initialize(bool isTestMode);

    /// <param name="normalizedValue">From 0 to 1.</param>
    void SetAppVolume(float normalizedValue);

    /// <param name="unitID">By which the network knows the place in the game.</param>
    IMobileAd Create(string unitID, AdsAPI.AdType type, Action<MobileAdEvent> happened);
}

/// <summary>One advert, which is fetched and shown once.</summary>
public interface IMobileAd
{
    bool IsLoaded { get; }

    void Load();
    void Show();
    void Destroy();
}
