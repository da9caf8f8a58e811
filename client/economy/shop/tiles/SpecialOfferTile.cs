using Store;
using Zorvik.Localization;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>Sells one thing that stands in its template, as long as there is a reason to.</summary>
public abstract class SpecialOfferTile : IShopTile
{
    private const float DISABLE_CHECK_COOLDOWN_SECONDS = 1f;

    [Authored] internal string storeItemUniqueId = "";

    /// <summary>Text in the place of a price.</summary>
    [Authored] internal LocalizedString _footerLocalizedString = new();

    private float _updateTimer;
    private bool _isOver;

    public override TileType TileType => TileType.Special;
    public override ShopContentType ShopPopupContent => ShopContentType.Count;

    /// <summary>The player can use it now, and hasn't got it.</summary>
    public abstract bool IsValid();

    /// <param name="desc">Whatever it is.</param>
    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        StartLoading();
        // What isn't sold now is no fault.
        bool isFilled = QuorStoreManager.TryGetInstance?.GetStoreItem(storeItemUniqueId) is { } offer && base.Initialise(offer, priorityLoad);
        if (isFilled)
        {
            if (_footerLocalizedString.Identifier.Length > 0) Footer?.Initialize(_footerLocalizedString, null);
            else SetupPricing();
        }
        StopLoading();
        return isFilled;
    }

    /// <summary>The tile's turn among the offers has come.</summary>
    internal virtual void OnShown()
    {
    }

    /// <summary>What is over is told once.</summary>
    protected override void OnFrame()
    {
        _updateTimer += Clock.UnscaledFrameTime;
        if (_updateTimer <= DISABLE_CHECK_COOLDOWN_SECONDS || _isOver) return;
        _updateTimer -= DISABLE_CHECK_COOLDOWN_SECONDS;
        if (IsValid()) return;
        _isOver = true;
        RaiseRefresh();
    }

    protected override void OnEnable()
    {
    }
}
