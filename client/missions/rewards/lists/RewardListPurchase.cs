/*
 * Holds the rewards of a purchase with the id of the bought item and the context of the purchase.
 * ToJSONString writes both, while SetFromJSON insists only on the item.
 */
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The rewards of a purchase.</summary>
public sealed class RewardListPurchase : RewardList
{
    public RewardListPurchase() { }

    public RewardListPurchase(RewardListPurchase other)
        : base(other) => (ItemId, Context) = (other.ItemId, other.Context);

    public string ItemId { get; set; } = "";

    public string Context { get; set; } = "";

    public static bool CanInstantiate(RewardDeliveryType deliveryType) => deliveryType == RewardDeliveryType.Purchase;

    public static bool CanParseJSON(JSONNode json) => CanInstantiate(GetDeliveryType(json));

    public override CurrencyProvider GetCurrencyProvider() => CurrencyProvider.Purchase;

    public override JSONClass ToJSONString(bool ignoreDirty)
    {
        JSONClass json = base.ToJSONString(ignoreDirty);
        json[Keys.Item.Value] = ItemId;
        json[Keys.Context.Value] = Context;
        return json;
    }

    public override bool SetFromJSON(JSONNode json)
    {
        if (!base.SetFromJSON(json) || !HasKeys(json, Keys.Item))
            return false;
        ItemId = json[Keys.Item.Value].AsText;
        // A missing context only logs a warning and keeps the present value, which is an empty
        // string in a new list. The read still succeeds.
        if (json[Keys.Context.Value] is { } context)
            Context = context.AsText;
        else
            Logger.LogWarning(nameof(RewardListPurchase), "No context in purchase's rewards.");
        return true;
    }

    public override string ToString() => $"Item : {ItemId}\nContext : {Context}\nRewards [{base.ToString()}";

    /// <summary>
    /// Context is left out on purpose of the comparison: two lists for the same item with equal
    /// base content match even if their contexts differ.
    /// </summary>
    protected override bool HasSameContent(RewardList other) =>
        base.HasSameContent(other) && other is RewardListPurchase same && same.ItemId == ItemId;
}
