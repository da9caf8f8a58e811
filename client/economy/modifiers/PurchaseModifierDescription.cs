using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>
/// Modifiers for the price, required level, reward and build time of catalog entries. Each modifier applies to a single entry or to all entries of a
/// type.
/// </summary>
public sealed class PurchaseModifierDescription : StoredRecord
{
    [DtdSerializeField]
    internal Dictionary<string, IPurchaseModifier> _purchaseModifiers = [];

    [DtdSerializeField]
    internal Dictionary<PurchaseType, IPurchaseModifier> _purchaseModifiersType = [];

    public Dictionary<string, IPurchaseModifier> PurchaseModifiers => _purchaseModifiers;
    public Dictionary<PurchaseType, IPurchaseModifier> PurchaseModifiersType => _purchaseModifiersType;

    public bool IsModified(string itemId, PurchaseType type) =>
        _purchaseModifiers.ContainsKey(itemId) || _purchaseModifiersType.ContainsKey(type);

    public bool IsModified(IPurchasable item) => IsModified(item.GetItemId(), item.GetPurchasableType());

    /// <summary>Returns the entry's own modifier, or otherwise the modifier of its type. One of them must exist.</summary>
    public IPurchaseModifier GetModifier(string itemId, PurchaseType type) =>
        _purchaseModifiers.GetValueOrDefault(itemId) ?? _purchaseModifiersType[type];

    public IPurchaseModifier GetModifier(IPurchasable item) => GetModifier(item.GetItemId(), item.GetPurchasableType());

    public JSONNode ToJSONString() =>
        new JSONArray([
            .. _purchaseModifiers.Select(static own => new JSONClass
            {
                [Keys.Item.Value] = own.Key,
                [Keys.Modifier.Value] = own.Value.ToJSONString(),
            }),
            .. _purchaseModifiersType.Select(static type => new JSONClass
            {
                [Keys.Type.Value] = type.Key.ToString(),
                [Keys.Modifier.Value] = type.Value.ToJSONString(),
            }),
        ]);
}

public static class PurchaseModifierFactory
{
    /// <summary>Creates a modifier; null for an unknown type.</summary>
    public static IPurchaseModifier? Instantiate(PurchaseModifierType type) =>
        type switch
        {
            PurchaseModifierType.Bezier => new PurchaseBezierModifier(),
            PurchaseModifierType.Pivot => new PurchasePivotModifier(),
            PurchaseModifierType.Seasonal => new PurchaseSeasonalModifier(),
            _ => null,
        };
}
