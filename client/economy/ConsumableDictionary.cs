namespace Purchase;

/// <summary>A number for each currency, such as an amount or a factor. Content can store this dictionary.</summary>
public sealed class ConsumableDictionary : SerializableDictionary<Consumable, float>;
