using System.Runtime.CompilerServices;
using Store;

namespace Purchase;

/// <summary>Amounts by currency, in the order in which they were added.</summary>
public class ConsumablesDictionary : OrderedDictionary<Consumable, float>, IComparable<ConsumablesDictionary>
{
    public ConsumablesDictionary() { }

    /// <summary>Copies all entries unchanged.</summary>
    public ConsumablesDictionary(ConsumablesDictionary? other)
    {
        foreach ((Consumable currency, float amount) in other ?? [])
            Add(currency, amount);
    }

    public ConsumablesDictionary(Dictionary<Consumable, float> amounts) => InternalBankPrices(amounts, 1f);

    public ConsumablesDictionary(IList<Reward> rewards) => BankConsumables(rewards);

    public static implicit operator ConsumablesDictionary(Dictionary<Consumable, float> amounts) => new(amounts);

    public static ConsumablesDictionary operator +(ConsumablesDictionary a, IEnumerable<KeyValuePair<Consumable, float>> b) =>
        new ConsumablesDictionary(a).InternalBankPrices(b, 1f);

    public static ConsumablesDictionary operator -(ConsumablesDictionary a, IEnumerable<KeyValuePair<Consumable, float>> b) =>
        new ConsumablesDictionary(a).InternalBankPrices(b, -1f);

    public static ConsumablesDictionary operator *(ConsumablesDictionary a, float count) =>
        new ConsumablesDictionary().InternalBankPrices(a, count);

    public static bool operator ==(ConsumablesDictionary? a, ConsumablesDictionary? b) => a is null ? b is null : a.Equals(b);

    public static bool operator !=(ConsumablesDictionary? a, ConsumablesDictionary? b) => !(a == b);

    public bool IsEmpty() => Values.All(static amount => amount == 0f);

    /// <summary>Adds to the existing amount. Currencies with an amount of 0 are removed.</summary>
    public void BankConsumables(Consumable currency, float amount)
    {
        if (amount == 0f)
            return;
        float sum = this.GetValueOrDefault(currency) + amount;
        if (sum == 0f)
            Remove(currency);
        else
            this[currency] = sum;
    }

    public void BankConsumables(IQuorStoreItem storeItem) => InternalBankPrices(storeItem.GetPrices(), 1f);

    public void BankConsumables(IEnumerable<Reward> rewards)
    {
        foreach (Reward reward in rewards)
            BankConsumables(reward.Type, reward.Value);
    }

    /// <summary>Sorts cheaper prices first. If one of the prices contains tickets, only the tickets are compared.</summary>
    public int CompareTo(ConsumablesDictionary? other)
    {
        if (other is null)
            return 1;
        bool hasTickets = TryGetValue(Consumable.KivoTicket, out float tickets);
        bool othersHave = other.TryGetValue(Consumable.KivoTicket, out float others);
        if (hasTickets && othersHave)
            return tickets.CompareTo(others);
        if (hasTickets || othersHave)
            return hasTickets ? 1 : -1;
        return Enum.GetValues<Consumable>()
            .Select(currency => this.GetValueOrDefault(currency).CompareTo(other.GetValueOrDefault(currency)))
            .FirstOrDefault(static order => order != 0);
    }

    /// <summary>Compares the amounts. Their order doesn't matter.</summary>
    public override bool Equals(object? obj) =>
        obj is ConsumablesDictionary other
        && other.Count == Count
        && this.All(entry => other.TryGetValue(entry.Key, out float amount) && amount == entry.Value);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    private ConsumablesDictionary InternalBankPrices(IEnumerable<KeyValuePair<Consumable, float>> amounts, float quantity)
    {
        foreach ((Consumable currency, float amount) in amounts)
            BankConsumables(currency, amount * quantity);
        return this;
    }
}
