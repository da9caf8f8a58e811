using Store;
using Zorvik.Kivo.UI.Ads;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>The daily free box, which opens after an advert.</summary>
public sealed class FreeBoxTile : IShopTile
{
    [Authored]
    internal KivoAdButton _dailyBoxAdButton = null!;

    public override TileType TileType => TileType.FreeBox;
    public override ShopContentType ShopPopupContent => ShopContentType.PerformancePartsPack;
    public KivoAdButton DailyBoxAdButton
    {
        get => _dailyBoxAdButton;
        set => _dailyBoxAdButton = value;
    }

    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        StartLoading();
        base.Initialise(desc, priorityLoad);
        StopLoading();
        return true;
    }

    /// <summary>Starts the advert, because there is nothing to pay.</summary>
    public override void OnBuyButtonClicked() => _dailyBoxAdButton.OnButtonClick();
}
