using Zorvik.Catalogs;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>Lowers the price per unit when more units are bought at once.</summary>
public sealed class PurchasePivotModifier : StoredRecord, IPurchaseModifier
{
    [DtdSerializeField]
    internal PivotModifier _priceModifier = new("Price");

    [DtdSerializeField]
    internal ModifierInputType _modifierInputType = ModifierInputType.ItemCount;

    public PurchaseModifierType Type => PurchaseModifierType.Pivot;
    public ModifierInputType InputType => _modifierInputType;
    public PivotModifier PriceModifiers
    {
        get => _priceModifier;
        set => _priceModifier = value;
    }

    public ModifierInputType ModifierInputType
    {
        get => _modifierInputType;
        set => _modifierInputType = value;
    }

    public PriceField ModifyPrice(List<PriceField> baseValues, float t) => this.ModifyOnly(baseValues, t, "pivot");

    public float ModifyReward(float baseValue, float t) => baseValue;

    public float ModifyNeededLevel(float baseValue, float t) => baseValue;

    public float ModifyBuildDelay(float baseValue, float t) => baseValue;

    public PriceModifier ToRules() => new() { Input = (int)_modifierInputType, Pivot = _priceModifier.Curve };

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.Type.Value] = Type.ToString(),
            [Keys.Price.Value] = _priceModifier.ToJSONString(),
            [Keys.Input.Value] = _modifierInputType.ToString(),
        };
}
