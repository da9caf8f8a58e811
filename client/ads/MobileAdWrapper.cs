using Zorvik.Kivo.Player.Ads;

namespace Ads;

/// <summary>A slot for a preloaded ad. Each load creates a new ad.</summary>
public sealed class MobileAdWrapper(string placementId, KivoAdType kivoAdType, AdsAPI.AdType kind)
{
    private IMobileAd? _ad;
    private bool _isConsumed;

    public string PlacementId => placementId;
    public KivoAdType AdType => kivoAdType;
    public AdsAPI.AdType Kind => kind;

    /// <summary>Whether an ad is queued for loading or being loaded.</summary>
    public bool IsLoading { get; set; }
    public bool IsConsumed => _isConsumed;

    public string NetworkName => _ad?.NetworkName ?? "";
    public bool CanBeShown => !_isConsumed && IsAdLoaded();

    public bool IsAdLoaded() => _ad is { IsLoaded: true };

    public void Load(IMobileAds network, Action<MobileAdEvent, string> happened)
    {
        IMobileAd ad = ResetAdObject(network, happened);
        IsLoading = true;
        ad.Load();
    }

    public void Show()
    {
        _isConsumed = true;
        _ad?.Show();
    }

    public void Destroy()
    {
        _ad?.Destroy();
        _ad = null;
        _isConsumed = false;
        IsLoading = false;
    }

    /// <summary>Creates a new ad, because the network shows each one only once.</summary>
    private IMobileAd ResetAdObject(IMobileAds network, Action<MobileAdEvent, string> happened)
    {
        Destroy();
        _ad = network.Create(placementId, kind, happened);
        return _ad;
    }
}
