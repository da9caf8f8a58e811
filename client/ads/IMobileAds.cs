namespace Ads;

/// <summary>Events that an ad network reports for an ad, each with a detail as text.</summary>
public enum MobileAdEvent
{
    Loaded = 0,

    /// <summary>The ad couldn't be loaded. The detail is the network's reason.</summary>
    FailedToLoad = 1,
    Opening = 2,

    /// <summary>The ad couldn't be shown. The detail is the network's reason.</summary>
    FailedToShow = 3,

    /// <summary>The ad was watched long enough for a reward. The detail is only logged, because the backend decides on the reward.</summary>
    RewardEarned = 4,

    /// <summary>The player opened the ad's link.</summary>
    LeavingApplication = 5,
    Closed = 6,

    /// <summary>The ad has earned money. The detail is the revenue of the game's owner.</summary>
    Paid = 7,
}

/// <summary>One of the networks from which <see cref="IMobileAds"/> gets its ads.</summary>
/// <param name="Latency">In milliseconds.</param>
public readonly record struct MobileAdsNetwork(string Name, string State, string Description, int Latency);

/// <summary>Content restrictions by audience, and the test devices. All are empty by default.</summary>
public sealed record MobileAdsConfiguration
{
    public string MaxAdContentRating { get; init; } = "";
    public bool? IsForChildren { get; init; }
    public bool? IsForUnderAge { get; init; }
    public IReadOnlyList<string> TestDevices { get; init; } = [];
}

/// <summary>An ad network that loads ads before they are shown. Desktops have none. Callbacks run on the main thread.</summary>
public interface IMobileAds
{
    /// <summary>The content restrictions. May be null if the network doesn't report them.</summary>
    MobileAdsConfiguration? Configuration { get; set; }

    /// <param name="onInitialized">Called with the networks that supply the ads, possibly after this method has returned.</param>
    void Initialize(bool isTestMode, Action<IReadOnlyList<MobileAdsNetwork>> onInitialized);

    /// <param name="normalizedValue">From 0 to 1.</param>
    void SetAppVolume(float normalizedValue);

    /// <param name="unitID">The placement's id at the network.</param>
    /// <param name="happened">Receives each event with its detail.</param>
    IMobileAd Create(string unitID, AdsAPI.AdType type, Action<MobileAdEvent, string> happened);

    /// <summary>Opens a page on which developers test the networks that supply the ads.</summary>
    void OpenTestSuite(Action onDismissed);
}

/// <summary>An ad that is loaded and shown once.</summary>
public interface IMobileAd
{
    bool IsLoaded { get; }

    /// <summary>Name of the network that supplied the ad.</summary>
    string NetworkName { get; }

    void Load();
    void Show();
    void Destroy();
}
