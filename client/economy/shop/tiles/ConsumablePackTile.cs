/*
 * Shows a pack of points or tickets with its amount, bonus, picture and price. Initialise works in
 * a fixed order: the base class first, then the currency, the rewards and the price, and only then
 * does the tile leave its loading state. ShowPrice is the single place that decides between sold
 * out, promotion and normal price. It runs again when the tile is enabled, after a purchase and
 * through UpdatePrice, because the pack can sell out or return while the tile exists.
 */
using System.Globalization;
using Purchase;
using Store;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>Sells one of the game's currencies for another.</summary>
public sealed class ConsumablePackTile : IShopTile
{
    /// <summary>The amount without the bonus, and the bonus. Hidden if there is no bonus.</summary>
    [Authored]
    internal LocalizedRichText _rewardDecomposed = null!;

    [Authored]
    internal Label _rewardFullAmount = null!;

    [Authored]
    internal AsyncSpriteLoader _iconAsync = null!;

    /// <summary>Shown instead of the price.</summary>
    [Authored]
    internal LocalizedString _soldOut = new();

    // Colours by currency.
    [Authored]
    internal Color[] _backgroundColors = [];

    [Authored]
    internal Color[] _stripesColors = [];

    [Authored]
    internal Color[] _overlayColors = [];

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Image _stripes = null!;

    [Authored]
    internal Image _overlay = null!;

    /// <summary>Only shown for points, because pressing it for tickets would buy them.</summary>
    [Authored]
    internal SceneObject? _infoButton;

    public override TileType TileType => TileType.ConsumablePack;
    public override ShopContentType ShopPopupContent => ShopContentType.ResourcePack;
    /// <summary>
    /// Count means that no pack has been shown yet.
    /// </summary>
    public Consumable ConsumableType { get; private set; } = Consumable.Count;

    /// <summary>Shows the pack. The tile stays in its loading state while it has nothing to show.</summary>
    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        StartLoading();
        if (!base.Initialise(desc, priorityLoad) || ItemDescription is not { } item)
        {
            Logger.LogError(GetType().Name, "Initialization has been cancelled => Error occured when initializing base tile");
            return false;
        }
        // The currency follows from the kind of item: one without a StoreDescription sells points,
        // one with it sells tickets. ShowPrice picks the type of promotion by the same test, so
        // the two have to change together.
        ConsumableType = StoreDescription is null ? Consumable.ResourcePoint : Consumable.KivoTicket;
        if (_infoButton != null)
            _infoButton.SetActive(ConsumableType == Consumable.ResourcePoint);
        // The pattern needs at least one reward, so a null list and an empty one both end here.
        // The player's purchase history is taken into account.
        if (new QuorPurchaseContext(item).GetRewards(disregardPurchaseHistory: false) is not [var reward, ..] rewards)
        {
            Logger.LogError(GetType().Name, $"Rewards is null for pack {item.Name}");
            return false;
        }
        ShowAmount(reward, item);
        // ShowAmount has written only the first reward. With several, the text is replaced by a
        // list with one reward per line, while the colours stay those of the first.
        if (rewards.Count > 1)
        {
            _rewardFullAmount.Text = FormatHelper.FormatPrice(
                rewards,
                FormatHelper.ConsumablesSeparator.LineBreak,
                FormatHelper.ConsumablesFormatting.Default,
                setFreeTextifEmpty: false
            );
        }
        if (item.ImagePaths is [var picture, ..])
            _iconAsync.LoadSprite(picture, priorityLoad, null, forceReleaseOnDestroy: false);
        ShowPrice(item);
        StopLoading();
        return true;
    }

    /// <summary>Opens the details. Tickets are bought directly, because the player has to confirm the purchase in any case.</summary>
    public override void OnInfoButtonClicked()
    {
        if (IsSoldOut)
            return;
        if (ConsumableType == Consumable.KivoTicket)
            OnBuyButtonClicked();
        else
            base.OnInfoButtonClicked();
    }

    /// <summary>Updates the price. The pack may be sold out now, or available again.</summary>
    public void UpdatePrice()
    {
        // The tile can be enabled before Initialise has finished, when there is no price to update
        // yet.
        if (IsLoaded && ItemDescription is { } item)
            ShowPrice(item);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdatePrice();
    }

    /// <summary>Updates the price, because the pack may have been the last one for today.</summary>
    protected override void OnPurchaseFinished(PurchaseResult purchaseResult)
    {
        base.OnPurchaseFinished(purchaseResult);
        if (ItemDescription is { } item)
            ShowPrice(item);
    }

    /// <summary>
    /// Without an item or a player profile the pack counts as available.
    /// </summary>
    private bool IsSoldOut => StoreItem is { } item && KivoPlayerProfile.Current?.ShopProfile.IsSoldOut(item.Id) == true;

    private void ShowPrice(ItemDescription item)
    {
        // Set on each call, so that a pack that is available again can be pressed again.
        Footer?.SetInteractable(!IsSoldOut);
        if (IsSoldOut)
        {
            Footer?.Initialize(_soldOut, null);
            return;
        }
        // The offer's own flag takes precedence, and the item's flag is used only if there is no
        // offer.
        bool isPromo = StoreDescription?.IsPromo ?? item.IsPromo;
        KivoPromoDescription? promotion = isPromo
            ? ShopHelpers.GetGroupedDateBasedPromoByContentType(
                StoreDescription is null ? ShopContentType.ResourcePack : ShopContentType.CreditPack
            )
            : null;
        // A pack marked as a promotion still gets the normal price if no dated promotion is found
        // for its type.
        if (promotion is not null)
            SetupPromoPricing(promotion, isFakePromo: false);
        else
            SetupPricing();
    }

    private void ShowAmount(Reward reward, ItemDescription item)
    {
        // The currency's number is the index into the colour arrays, so each currency sold here
        // needs an entry in all of them. A missing one throws an exception.
        int currency = (int)reward.Type;
        // Only the first bonus is counted, and none gives 0, which hides the breakdown and clears
        // the overlay.
        int bonus = item.BonusRewards.FirstOrDefault()?.Value ?? 0;
        _rewardFullAmount.Text = FormatHelper.FormatPrice(reward.Type, reward.Value, setFreeTextifEmpty: false);
        _background.Color = _backgroundColors[currency];
        _stripes.Color = _stripesColors[currency];
        _overlay.Color = bonus == 0 ? Color.Clear : _overlayColors[currency];
        _rewardDecomposed.SceneObject.SetActive(bonus != 0);
        if (bonus == 0)
            return;
        // The reward's value already includes the bonus. A value of 120 with a bonus of 20 shows
        // 120 as the full amount and is broken down into 100 and 20.
        _rewardDecomposed.AddReplacementString("%%count%%", (reward.Value - bonus).ToString(CultureInfo.InvariantCulture));
        _rewardDecomposed.AddReplacementString("%%count2%%", bonus.ToString(CultureInfo.InvariantCulture));
        _rewardDecomposed.AddReplacementString(
            "%%color%%",
            $"#{ColorHelper.ColorToHexCode(StoreItem?.BackgroundColor ?? item.BackgroundColor)}"
        );
    }
}
