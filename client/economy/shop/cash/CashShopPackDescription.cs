using Purchase;
using Store;

/// <summary>A pack of the cash shop: the item for sale and its texts.</summary>
public sealed class CashShopPackDescription
{
    /// <param name="extraPurchasableItem">An additional item that the pack includes.</param>
    public CashShopPackDescription(IQuorStoreItem? purchasableItem, ItemDescription? extraPurchasableItem = null)
    {
        PurchasableItem = purchasableItem;
        ExtraPurchasableItem = extraPurchasableItem;
        if (purchasableItem is null)
            return;
        IQuorStoreItem usual = purchasableItem.DiscountReplaceItem ?? purchasableItem;
        LocalizedPackName = usual.LocalizedTitle;
        PackBaseRewards = usual.Rewards;
        if (!IsDiscounted)
            return;
        LocalizedDiscountPackName = purchasableItem.LocalizedTitle;
        DiscountExtraRewards = purchasableItem.Rewards;
    }

    public IQuorStoreItem? PurchasableItem { get; }
    public ItemDescription? ExtraPurchasableItem { get; }
    public string LocalizedPackName { get; } = "CASHSHOP_DEFAULTPACKNAME";
    public string LocalizedDiscountPackName { get; } = "CASHSHOP_DEFAULTBONUSPACKNAME";
    public bool IsDiscounted => PurchasableItem?.IsDiscounted == true;

    private IReadOnlyList<Reward> PackBaseRewards { get; } = [];

    /// <summary>All rewards of the discounted pack, not only the additional ones. Empty without a discount.</summary>
    private IReadOnlyList<Reward> DiscountExtraRewards { get; } = [];

    /// <summary>Returns the text for the currencies in a pack; empty if there are none.</summary>
    public static string BuildContentString(IReadOnlyList<Reward> rewards) =>
        FormatHelper.FormatPrice(
            rewards,
            FormatHelper.ConsumablesSeparator.LineBreak,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: false
        );

    public string GetPackPrice()
    {
        if (PurchasableItem is not { } item)
            return "";
        if (item.StoreType != QuorStoreType.InGame)
            return FormatHelper.FormatISOPrice(item.PriceInLocalCurrency, item.IsoCurrencySymbol, setFreeTextifEmpty: true);
        return FormatHelper.FormatPrice(
            item,
            FormatHelper.ConsumablesSeparator.LargeSpace,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: true
        );
    }

    public string GetBaseContent() => BuildContentString(PackBaseRewards);

    public string GetExtraContent() => BuildContentString(DiscountExtraRewards);

    public string[] GetPackImages() => PurchasableItem?.ImagePaths ?? [];

    /// <summary>Returns how much more the discounted pack contains, in percent. The currency with the largest bonus counts.</summary>
    public int GetBonusPercent()
    {
        float best = 0f;
        foreach (Reward reward in DiscountExtraRewards)
            if (PackBaseRewards.FirstOrDefault(usual => usual.Type == reward.Type) is { Value: > 0 } usual)
                best = MathF.Max(best, (float)reward.Value / usual.Value - 1f);
        return (int)(best * 100f);
    }

    public override bool Equals(object? obj) =>
        obj is CashShopPackDescription other
        && Equals(PurchasableItem, other.PurchasableItem)
        && (ExtraPurchasableItem is null || ExtraPurchasableItem.Equals(other.ExtraPurchasableItem))
        && LocalizedPackName == other.LocalizedPackName
        && LocalizedDiscountPackName == other.LocalizedDiscountPackName
        && PackBaseRewards.SequenceEqual(other.PackBaseRewards)
        && DiscountExtraRewards.SequenceEqual(other.DiscountExtraRewards);

    public override int GetHashCode() => PurchasableItem?.Id.GetHashCode(StringComparison.Ordinal) ?? 0;
}
