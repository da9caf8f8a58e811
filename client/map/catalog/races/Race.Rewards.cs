using Purchase;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Brenik.Catalogs;

// What a race brings, and how the way into it is bought.
public partial class Race : IPurchasable
{
    public string GetItemId() => $"{_uniqueID}";
    public PurchaseType GetPurchasableType() => PurchaseType.Race;
    public bool IsInstantRewards() => MapPurchasables.Find(this)?.IsInstantRewards(GetItemId()) ?? false;
    public ConsumableState GetConsumableState() => MapPurchasables.Find(this)?.GetConsumableState(GetItemId()) ?? ConsumableState.PaidOnce;
    public bool PlaceInInventory() => MapPurchasables.Find(this)?.PlaceInInventory(GetItemId()) ?? false;

    public void RemoveInstantReward() => _instantReward = null;

    /// <summary>One that is to be filled.</summary>
    public RewardPool CreateInstantRewardPool()
    {
        var pool = new RewardPool();
        pool.SetRewardsByDefault();
        _instantReward = pool;
        return pool;
    }

    /// <summary>Stars come with the championship's own rewards.</summary>
    public RewardStar CreateInstantRewardStar() => throw new PurchaseKivoReworkException();

    /// <summary>One of the two is told how it ended, if it is given.</summary>
    public void PurchaseRaceAccess(Action? onSuccess, Action? onFailure) => PurchaseHelper.SafePurchase(new QuorPurchaseContextRaceAccess(this),
        result => (result == PurchaseResult.Success ? onSuccess : onFailure)?.Invoke());
}
