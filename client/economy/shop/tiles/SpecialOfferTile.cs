using Store;
using Zorvik.Localization;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>Sells the item with the ID <see cref="storeItemUniqueId"/> as long as <see cref="IsValid"/> returns true.</summary>
public abstract class SpecialOfferTile : IShopTile
{
    private const float DISABLE_CHECK_COOLDOWN_SECONDS = 1f;

    [Authored]
    internal string storeItemUniqueId = "";

    /// <summary>Shown instead of the price, unless it is empty.</summary>
    [Authored]
    internal LocalizedString _footerLocalizedString = new();

    private float _updateTimer;
    private bool _isOver;

    public override TileType TileType => TileType.Special;
    public override ShopContentType ShopPopupContent => ShopContentType.Count;

    /// <summary>Returns whether the offer is currently available to the player.</summary>
    public abstract bool IsValid();

    /// <param name="desc">Ignored.</param>
    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        StartLoading();
        // An item that isn't for sale at the moment is no error.
        bool isFilled =
            QuorStoreManager.TryGetInstance?.GetStoreItem(storeItemUniqueId) is { } offer && base.Initialise(offer, priorityLoad);
        if (isFilled)
        {
            if (_footerLocalizedString.Identifier.Length > 0)
                Footer?.Initialize(_footerLocalizedString, null);
            else
                SetupPricing();
        }
        StopLoading();
        return isFilled;
    }

    /// <summary>Called when the tile becomes visible among the offers.</summary>
    internal virtual void OnShown() { }

    /// <summary>Requests an update when the offer is over. Only done once.</summary>
    protected override void OnFrame()
    {
        _updateTimer += Clock.UnscaledFrameTime;
        if (_updateTimer <= DISABLE_CHECK_COOLDOWN_SECONDS || _isOver)
            return;
        _updateTimer -= DISABLE_CHECK_COOLDOWN_SECONDS;
        if (IsValid())
            return;
        _isOver = true;
        RaiseRefresh();
    }

    protected override void OnEnable() { }
}
