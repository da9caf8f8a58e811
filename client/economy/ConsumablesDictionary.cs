namespace Purchase;

/// <summary>Amounts by currency, in the order in which they were added.</summary>
public class ConsumablesDictionary : OrderedDictionary<Consumable, float>
{
    public void Add(IEnumerable<Reward> rewards)
    {
        foreach (Reward reward in rewards) this[reward.Type] = this.GetValueOrDefault(reward.Type) + reward.Value;
    }
}
