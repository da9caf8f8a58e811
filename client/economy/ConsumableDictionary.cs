namespace Purchase;

/// <summary>An amount for each currency, as content stores it.</summary>
public sealed class ConsumableDictionary : SerializableDictionary<Consumable, float>;
