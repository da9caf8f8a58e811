using Store;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.SeasonPass;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>The pass of a season of grands prix. A press tells more about it.</summary>
public sealed class SeasonPassTile : IShopTile
{
    [Authored] internal AsyncSpriteLoader _logoEvent = null!, _rewards = null!;
    [Authored] internal LocalizedRichText _unlockAllGpText = null!;
    [Authored(Optional = true)] internal Image? _backGround, _flagModel;
    [Authored(Optional = true)] internal SceneObject? _flagContainer;

    private readonly List<Image> _flagList = [];
    private int _season = -1;

    public override TileType TileType => TileType.SeasonPass;
    public override ShopContentType ShopPopupContent => ShopContentType.SeasonPass;

    public bool Initialise(IQuorStoreItem? desc, int eventUId)
    {
        StartLoading();
        GPEventSeasonDescription? season = GPEventHelper.GetEventDescription<GPEventSeasonDescription>(eventUId);
        bool isFilled = season is not null && Initialise(desc, PriorityLoad.Instant);
        if (isFilled)
        {
            _season = eventUId;
            Load(_logoEvent, season!.UiSpriteTitlePath);
            Load(_rewards, season.UiOverrideShopTileSprite ? season.UiSpriteRewardsPath : "");
            if (_backGround != null && season.UiSpriteBackgroundPath.Length > 0) UIHelpers.LoadImage(season.UiSpriteBackgroundPath, _backGround, null, GetType());
            SeasonFlags.Fill(_flagList, season, _flagModel, _flagContainer, PriorityLoad.Instant);
            _unlockAllGpText.AddReplacementString("%%eventName%%", season.LocalizedName);
            _unlockAllGpText.AddReplacementString("%%count%%", $"{season.GPEventDescriptionUIDs.Count}");
            SetupPricing();
            Banner?.ShowPromoCountdown(season.AgentsOngoing.UtcEnd.AddDays(-season.NbDaysBeforeEventEndToStopSellingPass), "", null);
        }
        StopLoading();
        return isFilled;
    }

    public override void OnInfoButtonClicked() => SeasonPassHelper.OpenShopPopUpForSeasonPass(_season);
    public override void OnBuyButtonClicked() => OnInfoButtonClicked();

    protected override void OnDestroy()
    {
        SeasonFlags.Clear(_flagList);
        base.OnDestroy();
    }

    private static void Load(AsyncSpriteLoader picture, string path)
    {
        if (path.Length > 0) picture.LoadSprite(path, PriorityLoad.Instant, null, forceReleaseOnDestroy: false);
        else picture.Hide();
    }
}
