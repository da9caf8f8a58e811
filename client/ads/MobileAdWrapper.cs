using Zorvik.Kivo.Player.Ads;

namespace Ads;

/// <summary>A place in a pool of adverts. It gets a new one each time it is filled.</summary>
public sealed class MobileAdWrapper(string placementId, KivoAdType kivoAdType, AdsAPI.AdType kind)
{
    private IMobileAd? _ad;
    private bool _isConsumed;

    public string PlacementId => placementId;
    public KivoAdType AdType => kivoAdType;
    public AdsAPI.AdType Kind => kind;

    /// <summary>From the wish for another advert until it is there, or can't be had.</summary>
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
        (_ad, _isConsumed, IsLoading) = (null, false, false);
    }

    /// <summary>A network shows each advert once.</summary>
    private IMobileAd ResetAdObject(IMobileAds network, Action<MobileAdEvent, string> happened)
    {
        Destroy();
        return _ad = network.Create(placementId, kind, happened);
    }
}
