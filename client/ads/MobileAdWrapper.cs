using Zorvik.Kivo.Player.Ads;

namespace Ads;

/// <summary>A place in a pool of adverts. It gets a new one each time it is filled.</summary>
public sealed class MobileAdWrapper(string placementID, KivoAdType adType, AdsAPI.AdType kind)
{
    private IMobileAd? _ad;

    public string PlacementID => placementID;
    public KivoAdType AdType => adType;
    public AdsAPI.AdType Kind => kind;

    /// <summary>From the wish for another advert until it is there, or can't be had.</summary>
    public bool IsLoading { get; set; }
    public bool IsConsumed { get; private set; }

    public string NetworkName => _ad?.NetworkName ?? "";
    public bool CanBeShown => !IsConsumed && _ad is { IsLoaded: true };

    public void Load(IMobileAds network, Action<MobileAdEvent, string> happened)
    {
        Destroy();
        IsLoading = true;
        _ad = network.Create(placementID, kind, happened);
        _ad.Load();
    }

    public void Show()
    {
        IsConsumed = true;
        _ad?.Show();
    }

    public void Destroy()
    {
        _ad?.Destroy();
        (_ad, IsConsumed, IsLoading) = (null, false, false);
    }
}
