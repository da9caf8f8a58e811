using Zorvik.Catalogs;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>Separate prices and build delays for some seasonal contents.</summary>
public sealed class PurchaseSeasonalModifier : StoredRecord, IPurchaseModifier
{
    [DtdSerializeField]
    internal SeasonalModifier _priceModifier = new("Price");

    [DtdSerializeField]
    internal SeasonalModifier _delayModifier = new("Delay");

    [DtdSerializeField]
    internal ModifierInputType _modifierInputType = ModifierInputType.SeasonalContent;

    public PurchaseModifierType Type => PurchaseModifierType.Seasonal;
    public ModifierInputType InputType => _modifierInputType;
    public SeasonalModifier PriceModifiers
    {
        get => _priceModifier;
        set => _priceModifier = value;
    }

    public SeasonalModifier DelayModifier
    {
        get => _delayModifier;
        set => _delayModifier = value;
    }

    public ModifierInputType ModifierInputType
    {
        get => _modifierInputType;
        set => _modifierInputType = value;
    }

    public PriceField ModifyPrice(List<PriceField> baseValues, float t) => this.ModifyOnly(baseValues, t, "Seasonal");

    public float ModifyReward(float baseValue, float t) => baseValue;

    public float ModifyNeededLevel(float baseValue, float t) => baseValue;

    public float ModifyBuildDelay(float baseValue, float t) => _delayModifier.Compute(t, baseValue);

    public PriceModifier ToRules() => new() { Input = (int)_modifierInputType, Seasons = _priceModifier._seasonalToValues ?? [] };

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.Type.Value] = Type.ToString(),
            [Keys.Price.Value] = _priceModifier.ToJSONString(),
            [Keys.BuildDelay.Value] = _delayModifier.ToJSONString(),
            [Keys.Input.Value] = _modifierInputType.ToString(),
        };
}
