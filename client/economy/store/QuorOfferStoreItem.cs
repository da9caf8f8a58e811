using Purchase;

namespace Store;

/// <summary>An offer of the catalog, which the game sells itself.</summary>
public sealed class QuorOfferStoreItem(StoreDescription offer) : QuorInGameStoreItem(offer, offer.ImagePaths, offer.BackgroundColor, offer.ShowInCashShop)
{
    /// <summary>Includes the rewards in its bundles.</summary>
    public override IReadOnlyList<Reward> Rewards => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } catalog ? offer.Rewards
        : [.. offer.Rewards, .. offer.Items.SelectMany(id => catalog.GetBundle(id)?.Rewards ?? [])];
}
