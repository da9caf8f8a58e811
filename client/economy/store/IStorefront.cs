using Purchase;

namespace Store;

/// <summary>Sells the offers of the catalog: the game itself, or a store outside of it.</summary>
public interface IStorefront
{
    /// <summary>The offer with its price.</summary>
    IQuorStoreItem MakeItem(StoreDescription offer);

    /// <inheritdoc cref="PurchaseHelper.SafePurchase(QuorPurchaseContext[], Action{PurchaseResult}, Action{bool, List{RewardList}}, bool)"/>
    void Purchase(QuorPurchaseContextStore context, Action<PurchaseResult> resultCallback, Action<bool, List<RewardList>?>? rewardsCallback);
}

/// <summary>Sells for what players earn. Nobody is asked for money.</summary>
public sealed class GameStorefront : IStorefront
{
    public IQuorStoreItem MakeItem(StoreDescription offer) => new QuorOfferStoreItem(offer);

    public void Purchase(QuorPurchaseContextStore context, Action<PurchaseResult> resultCallback, Action<bool, List<RewardList>?>? rewardsCallback) =>
        PurchaseHelper.SafePurchase(context, resultCallback, rewardsCallback);
}
