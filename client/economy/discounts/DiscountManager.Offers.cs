/*
 * Builds the ticket offer from the catalog and adds it to the active discounts. Restore calls
 * RetrieveCurrentDiscounts, which picks the pack and the end and hands them to Offer; this creates
 * or rebuilds the discount as a CustomDiscount that is bought through BuyOffer. The stored
 * discounts have to be restored first, because Offer decides by the active list and the stored
 * entries whether the offer is new, continues or was used.
 */
using Purchase;
using Store;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Tutorial;

// Creates discounts. During a sale of tickets, each player is offered one ticket pack, once.
public sealed partial class DiscountManager
{
    private const string TicketsImage = "Tickets";

    /// <summary>Two offers whose ends are closer to each other than this are the same one.</summary>
    private static readonly TimeSpan _sameEndTolerance = TimeSpan.FromHours(1);

    /// <summary>A discount that is going to be offered.</summary>
    public sealed record DiscountEngagement(
        string PackID,
        string ExtraPackID,
        string ImagePath,
        int DiscountDuration,
        int DiscountPercent,
        string LocalizedTitle,
        DiscountType Type = DiscountType.InGame
    )
    {
        /// <summary>
        /// DiscountPack also uses MakeID to find an active discount, so both have to build the id
        /// from the same two pack ids.
        /// </summary>
        public string DiscountEngagementID => DiscountContainer.MakeID(PackID, ExtraPackID);
    }

    /// <summary>Offers the current discount, except to new players.</summary>
    public void RetrieveCurrentDiscounts()
    {
        if (Purchases is not { } catalog)
            return;
        if (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague())
            return;
        if (ShopHelpers.GetGroupedDateBasedPromoByContentType(ShopContentType.CreditPack) is not { } promotion)
            return;
        StoreDescription[] offers = catalog
            .StoreDescriptions.Where(static offer =>
                offer is { IsPromo: true, PromotedIAP.Length: > 0, ShowInCashShop: true }
                && offer.HasTag(ServerTag.KivoTickets)
                && !offer.HasTag(ServerTag.Team)
            )
            .OrderBy(static offer => offer.StorePrices.Values.FirstOrDefault())
            .ToArray();
        // Offer the cheapest pack, which most players can afford.
        if (offers is not [var cheaper, ..] || catalog.GetStore(cheaper.PromotedIAP) is not { } usual)
            return;
        // The title only contains the amount, which needs no translation.
        string title = FormatHelper.FormatPrice(
            [.. cheaper.Items.SelectMany(id => catalog.GetBundle(id)?.Rewards ?? [])],
            FormatHelper.ConsumablesSeparator.LargeSpace,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: false
        );
        // Whole seconds from now. Offer adds them to the clock again, so the resulting end can
        // differ slightly between calls; _sameEndTolerance absorbs that.
        int seconds = (int)(promotion.EndDate - ShopHelpers.UtcNow).TotalSeconds;
        Offer(
            new DiscountEngagement(cheaper.UniqueID, "", TicketsImage, seconds, promotion.Percentage, title, DiscountType.InAppPurchase),
            cheaper,
            usual
        );
    }

    private void Offer(DiscountEngagement offered, StoreDescription cheaper, StoreDescription usual)
    {
        // A discount restored after a restart has no purchase callback, and ReadStored never gives
        // it the type Custom. It is therefore rebuilt below, whereas one that is already custom
        // needs nothing.
        DiscountContainer? existing = FindActive(offered.DiscountEngagementID);
        if (existing is { Type: DiscountType.Custom })
            return;
        // With a stored end of 18:00:00, a new end of 17:59:58 counts as the same sale and is
        // refused; one on the next day is a new offer.
        DateTime end = ZorvikTime.UtcNow.AddSeconds(offered.DiscountDuration);
        // The player has already used this offer.
        if (existing is null && ReadStored(offered.DiscountEngagementID) is { } used && (used.EndDate - end).Duration() < _sameEndTolerance)
            return;
        DiscountContainer replaced = existing
            ?? new DiscountContainer(
                offered.Type,
                offered.PackID,
                offered.ExtraPackID,
                offered.ImagePath,
                end,
                offered.DiscountPercent,
                offered.LocalizedTitle
            );
        CustomDiscount discount = ReplaceDiscountWithCustomVersion(replaced);
        discount.SetupCustomDiscount(
            BuyOffer,
            PurchaseContextFactory.GenerateContextStore(cheaper),
            PurchaseContextFactory.GenerateContextStore(usual)
        );
        if (existing is not null)
            return;
        // The entry under the discount's own id remains when the discount leaves the list, which
        // is how a later call recognizes a used offer.
        SetActiveDiscountsToStoredPrefs();
        StoredPrefsHelper.SetString(discount.DiscountContainerID, $"{discount}");
        _pendingDiscounts.Add(discount);
        _onNewDiscountAppeared.Alive?.Invoke(discount);
    }

    private static void BuyOffer(CustomDiscount discount, Action<PurchaseResult> callback)
    {
        // Without the shop or the pack, the callback still gets a result, so that the caller
        // doesn't wait for one.
        if (CashShopManager.TryGetInstance is { } shop && CashShopManager.GetDescriptionFromDiscountContainer(discount) is { } pack)
            shop.PurchasePack(pack, callback, null);
        else
            callback(PurchaseResult.Fail);
    }
}
