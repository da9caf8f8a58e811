using Store;

namespace Purchase;

/// <summary>Amounts by currency, in the order in which they were added.</summary>
public class ConsumablesDictionary : OrderedDictionary<Consumable, float>
{
    /// <summary>Adds to what is there. Currencies that come to nothing are left out.</summary>
    public void BankConsumables(Consumable currency, float amount)
    {
        if (amount == 0f) return;
        float sum = this.GetValueOrDefault(currency) + amount;
        if (sum == 0f) Remove(currency);
        else this[currency] = sum;
    }

    public void BankConsumables(IQuorStoreItem storeItem)
    {
        foreach ((Consumable currency, float price) in storeItem.GetPrices()) BankConsumables(currency, price);
    }

    public void BankConsumables(IEnumerable<Reward> rewards)
    {
        foreach (Reward reward in rewards) BankConsumables(reward.Type, reward.Value);
    }
}
