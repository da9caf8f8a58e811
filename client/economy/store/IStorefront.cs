using Purchase;

namespace Store;

/// <summary>A store that sells the offers of the catalog: the game itself, or one outside the game.</summary>
public interface IStorefront
{
    /// <summary>Creates an item with the offer's price.</summary>
    IQuorStoreItem MakeItem(StoreDescription offer);

    /// <inheritdoc cref="PurchaseHelper.SafePurchase(QuorPurchaseContext[], Action{PurchaseResult}, Action{bool, List{RewardList}}, bool)"/>
    void Purchase(
        QuorPurchaseContextStore context,
        Action<PurchaseResult> resultCallback,
        Action<bool, List<RewardList>?>? rewardsCallback
    );
}

/// <summary>Sells offers for currencies that players earn in the game, not for real money.</summary>
public sealed class GameStorefront : IStorefront
{
    public IQuorStoreItem MakeItem(StoreDescription offer) => new QuorOfferStoreItem(offer);

    public void Purchase(
        QuorPurchaseContextStore context,
        Action<PurchaseResult> resultCallback,
        Action<bool, List<RewardList>?>? rewardsCallback
    ) => PurchaseHelper.SafePurchase(context, resultCallback, rewardsCallback);
}
