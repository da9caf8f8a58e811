using Purchase;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Brenik.Catalogs;

// The rewards of a race, and the purchase of its entry.
public partial class Race : IPurchasable
{
    public string GetItemId() => $"{_uniqueID}";

    public PurchaseType GetPurchasableType() => PurchaseType.Race;

    public bool IsInstantRewards() => MapPurchasables.Find(this)?.IsInstantRewards(GetItemId()) ?? false;

    public ConsumableState GetConsumableState() => MapPurchasables.Find(this)?.GetConsumableState(GetItemId()) ?? ConsumableState.PaidOnce;

    public bool PlaceInInventory() => MapPurchasables.Find(this)?.PlaceInInventory(GetItemId()) ?? false;

    public void RemoveInstantReward() => _instantReward = null;

    /// <summary>Replaces the instant reward with a default pool, which the caller can then fill.</summary>
    public RewardPool CreateInstantRewardPool()
    {
        var pool = new RewardPool();
        pool.SetRewardsByDefault();
        _instantReward = pool;
        return pool;
    }

    /// <summary>Throws, because stars come with the championship's own rewards.</summary>
    public RewardStar CreateInstantRewardStar() => throw new PurchaseKivoReworkException();

    /// <summary>Buys the entry and calls one of the two callbacks if it is given.</summary>
    public void PurchaseRaceAccess(Action? onSuccess, Action? onFailure) =>
        PurchaseHelper.SafePurchase(new QuorPurchaseContextRaceAccess(this), result =>
            (result == PurchaseResult.Success ? onSuccess : onFailure)?.Invoke()
        );
}
