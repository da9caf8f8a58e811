using Purchase;

namespace Store;

/// <summary>An offer in the purchase catalog that is paid for with the game's own currencies.</summary>
public sealed class QuorOfferStoreItem(StoreDescription offer)
    : QuorInGameStoreItem(offer, offer.ImagePaths, offer.BackgroundColor, offer.ShowInCashShop)
{
    /// <summary>The rewards for the purchase, including those in the offer's bundles.</summary>
    public override IReadOnlyList<Reward> Rewards =>
        DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } catalog
            ? offer.Rewards
            : [.. offer.Rewards, .. offer.Items.SelectMany(id => catalog.GetBundle(id)?.Rewards ?? [])];
}
