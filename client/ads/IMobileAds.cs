namespace Ads;

/// <summary>What happens to an advert of a network.</summary>
public enum MobileAdEvent
{
    Loaded = 0,

    /// <summary>With the network's reason.</summary>
    FailedToLoad = 1,
    Opening = 2,

    /// <inheritdoc cref="FailedToLoad"/>
    FailedToShow = 3,

    /// <summary>It was seen long enough to be paid for. With what the network would pay: the game's own services decide that.</summary>
    RewardEarned = 4,

    /// <summary>The player has followed it out of the game.</summary>
    LeavingApplication = 5,
    Closed = 6,

    /// <summary>With what the game's owner gets for it.</summary>
    Paid = 7,
}

/// <summary>One of the networks behind a network.</summary>
/// <param name="Latency">Milliseconds.</param>
public readonly record struct MobileAdsNetwork(string Name, string State, string Description, int Latency);

/// <summary>For whom adverts have to be fit. Nothing is asked for by itself.</summary>
public sealed record MobileAdsConfiguration
{
    public string MaxAdContentRating { get; init; } = "";
    public bool? IsForChildren { get; init; }
    public bool? IsForUnderAge { get; init; }
    public IReadOnlyList<string> TestDevices { get; init; } = [];
}

/// <summary>A network that fetches adverts before they are shown. A desktop has none. It speaks on the game's own thread.</summary>
public interface IMobileAds
{
    /// <summary>The network may say nothing about it.</summary>
    MobileAdsConfiguration? Configuration { get; set; }

    /// <param name="onInitialized">Hears of the networks behind it. Nobody waits for that.</param>
    void Initialize(bool isTestMode, Action<IReadOnlyList<MobileAdsNetwork>> onInitialized);

    /// <param name="normalizedValue">From 0 to 1.</param>
    void SetAppVolume(float normalizedValue);

    /// <param name="unitID">By which the network knows the place in the game.</param>
    /// <param name="happened">With what the network says about it.</param>
    IMobileAd Create(string unitID, AdsAPI.AdType type, Action<MobileAdEvent, string> happened);

    /// <summary>A page on which developers try the networks behind it.</summary>
    void OpenTestSuite(Action onDismissed);
}

/// <summary>One advert, which is fetched and shown once.</summary>
public interface IMobileAd
{
    bool IsLoaded { get; }

    /// <summary>The one behind this network that the film comes from.</summary>
    string NetworkName { get; }

    void Load();
    void Show();
    void Destroy();
}
