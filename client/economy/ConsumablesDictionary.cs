namespace Purchase;

/// <summary>Amounts by currency, in the order in which they were added.</summary>
public class ConsumablesDictionary : OrderedDictionary<Consumable, float>;
