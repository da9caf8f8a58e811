using System.Globalization;
using Purchase;
using SeasonalContent;
using Store;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.SeasonPass;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>The pass of a season of grands prix. Pressing the tile opens the details.</summary>
public sealed class SeasonPassTile : IShopTile
{
    [Authored]
    internal LocalizedRichText _unlockAllGpText = null!;

    [Authored]
    internal Image? _backGround;

    [Authored]
    internal Image? _logoEvent;

    [Authored]
    internal Image? _rewards;

    [Authored]
    internal Image? _flagModel;

    [Authored]
    internal SceneObject? _flagContainer;

    private readonly List<Image> _flagList = [];
    private GPEventSeasonDescription? _gpEventSeasonDescription;

    /// <summary>Number of images that are still loading.</summary>
    private int _assetLoading;

    public override TileType TileType => TileType.SeasonPass;
    public override ShopContentType ShopPopupContent => ShopContentType.SeasonPass;

    /// <summary>Shows the pass. The tile stays in its loading state until its images are loaded.</summary>
    public bool Initialise(IQuorStoreItem? desc, int eventUId)
    {
        StartLoading();
        _gpEventSeasonDescription = GPEventHelper.GetEventDescription<GPEventSeasonDescription>(eventUId);
        if (_gpEventSeasonDescription is not { } season)
        {
            Logger.LogError(GetType().Name, $"Active agent uid : {eventUId} has no GPEventDescription");
            StopLoading();
            return false;
        }
        if (!Initialise(desc, PriorityLoad.Instant))
        {
            StopLoading();
            return false;
        }
        InitEventUI(season);
        if (StoreDescription is { } offer && ShopHelpers.GetPromoDescription(offer, anyTime: true, ShopContentType.Count) is { } promotion)
            SetupPromoPricing(promotion, isFakePromo: false);
        else
            SetupPricing();
        Banner?.ShowPromoCountdown(season.AgentsOngoing.UtcEnd.AddDays(-season.NbDaysBeforeEventEndToStopSellingPass), "", null);
        return true;
    }

    public override void OnInfoButtonClicked()
    {
        if (_gpEventSeasonDescription is { } season)
            SeasonPassHelper.OpenShopPopUpForSeasonPass(season.UniqueID);
    }

    public override void OnBuyButtonClicked() => OnInfoButtonClicked();

    protected override void OnDestroy()
    {
        SeasonFlags.Clear(_flagList);
        _gpEventSeasonDescription = null;
        base.OnDestroy();
    }

    private void InitEventUI(GPEventSeasonDescription eventDescription)
    {
        // Start with 1, so that the tile isn't ready before all images are requested. Some images load immediately.
        int events = eventDescription.GPEventDescriptionUIDs.Count;
        _assetLoading = 1 + events;
        _unlockAllGpText.AddReplacementString("%%eventName%%", eventDescription.LocalizedName);
        _unlockAllGpText.AddReplacementString("%%count%%", events.ToString("0", CultureInfo.InvariantCulture));
        Load(_backGround, eventDescription.UiSpriteBackgroundPath);
        Load(_logoEvent, eventDescription.UiSpriteTitlePath);
        if (eventDescription.UiOverrideShopTileSprite)
            Load(_rewards, eventDescription.UiSpriteRewardsPath);
        // Subtract the missing flags, which were counted above.
        int flags = SeasonFlags.Fill(_flagList, eventDescription, _flagModel, _flagContainer, PriorityLoad.Instant, OnAssetLoaded);
        _assetLoading -= events - flags;
        OnAssetLoaded(null);
    }

    private void Load(Image? picture, string path)
    {
        if (picture == null || path.Length == 0)
            return;
        _assetLoading++;
        UIHelpers.LoadImage(path, picture, OnAssetLoaded, GetType());
    }

    /// <summary>Called when an image is loaded or has failed to load.</summary>
    private void OnAssetLoaded(Sprite? sprite)
    {
        _assetLoading--;
        if (_assetLoading == 0 && this != null)
            StopLoading();
    }
}
