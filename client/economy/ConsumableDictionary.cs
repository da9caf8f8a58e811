namespace Purchase;

/// <summary>A number for each currency, such as an amount or a factor.</summary>
public sealed class ConsumableDictionary : SerializableDictionary<Consumable, float>;
