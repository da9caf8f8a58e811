using Zorvik.Catalogs;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>
/// Modifies the price, required level, reward and build time of a catalog entry with curves. Their input is, for example, the number of purchases.
/// For prices, the input is divided into bands, each with its own curve and currency.
/// </summary>
public sealed class PurchaseBezierModifier : StoredRecord, IPurchaseModifier
{
    private const float MinBandSize = 0.01f;

    [DtdSerializeField]
    internal List<BezierCurrencyModifier> _priceModifiers = [new()];

    [DtdSerializeField]
    internal BezierModifier _levelModifier = new("Level");

    [DtdSerializeField]
    internal BezierModifier _rewardModifier = new("Reward");

    [DtdSerializeField]
    internal BezierModifier _buildDelayModifier = new("Build Delay");

    [DtdSerializeField]
    internal ModifierInputType _modifierInputType = ModifierInputType.PurchaseCount;

    public PurchaseModifierType Type => PurchaseModifierType.Bezier;
    public ModifierInputType InputType
    {
        get => _modifierInputType;
        set => _modifierInputType = value;
    }

    /// <summary>Modifiers by ascending threshold.</summary>
    public List<BezierCurrencyModifier> PriceModifiers
    {
        get => _priceModifiers;
        set => _priceModifiers = value;
    }

    public BezierModifier LevelModifier
    {
        get => _levelModifier;
        set => _levelModifier = value;
    }

    public BezierModifier RewardModifier
    {
        get => _rewardModifier;
        set => _rewardModifier = value;
    }

    public BezierModifier BuildDelayModifier
    {
        get => _buildDelayModifier;
        set => _buildDelayModifier = value;
    }

    private List<PriceBand> Bands =>
        [.. _priceModifiers.Select(static band => new PriceBand(band._minThreshold, band._bezierModifier.Curve, (int)band._currency))];

    /// <summary>Returns the price band that contains an input, or null if there are no bands.</summary>
    public BezierCurrencyModifier? GetBezierCurrencyModifier(float t) =>
        _priceModifiers.ElementAtOrDefault(PriceModifier.FindBand(Bands, t));

    public PriceField ModifyPrice(List<PriceField> baseValues, float t)
    {
        PriceField price = this.Modify(baseValues, t, out PriceFault fault);
        if (fault == PriceFault.NoBand)
        {
            Logger.LogError(nameof(PurchaseBezierModifier), $"No modifier found for this value of t = {t}");
        }
        else if (fault != PriceFault.None)
        {
            Logger.LogError(
                nameof(PurchaseBezierModifier),
                $"You want the currency {GetBezierCurrencyModifier(t)!._currency} that does not exist in the item."
            );
        }
        return price;
    }

    public float ModifyReward(float baseValue, float t) => _rewardModifier.Round(_rewardModifier.Compute(t) * baseValue);

    public float ModifyNeededLevel(float baseValue, float t) => _levelModifier.Round(_levelModifier.Compute(t) * baseValue);

    public float ModifyBuildDelay(float baseValue, float t) => _buildDelayModifier.Round(_buildDelayModifier.Compute(t) * baseValue);

    public PriceModifier ToRules() =>
        new()
        {
            Input = (int)_modifierInputType,
            Bands = Bands,
            Rewards = _rewardModifier.Curve,
        };

    // For maintaining the catalog.

    /// <summary>Returns whether the entry has a price in the band's currency, and no other band uses this currency.</summary>
    public static bool CheckPriceModifiers(
        BezierCurrencyModifier modifier,
        List<BezierCurrencyModifier> modifiers,
        string itemId,
        PurchaseDescription description
    ) =>
        description.GetPrices(itemId, 0f, PurchaseArea.World, dontModify: true)?.ContainsKey(modifier._currency) == true
        && modifiers.Count(band => band._currency == modifier._currency) < 2;

    /// <summary>Makes each band begin after the previous one.</summary>
    public void UpdateThreshold()
    {
        float least = 0f;
        foreach (BezierCurrencyModifier band in _priceModifiers)
        {
            band._minThreshold = MathF.Max(band._minThreshold, least);
            least = band._minThreshold + MinBandSize;
        }
    }

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.Type.Value] = Type.ToString(),
            [Keys.Level.Value] = _levelModifier.ToJSONString(),
            [Keys.BuildDelay.Value] = _buildDelayModifier.ToJSONString(),
            [Keys.Reward.Value] = _rewardModifier.ToJSONString(),
            [Keys.Input.Value] = _modifierInputType.ToString(),
            [Keys.Price.Value] = new JSONArray(_priceModifiers.Select(static band => band.ToJSONString())),
        };

    /// <summary>A price band: the curve and the currency for inputs from a threshold upwards.</summary>
    public sealed class BezierCurrencyModifier : StoredRecord
    {
        [DtdSerializeField]
        internal float _minThreshold;

        [DtdSerializeField]
        internal BezierModifier _bezierModifier = new("Price");

        [DtdSerializeField]
        internal Consumable _currency = Consumable.Count;

        public BezierCurrencyModifier() { }

        public BezierCurrencyModifier(float minThreshold, BezierModifier bezierModifier, Consumable currency) =>
            (_minThreshold, _bezierModifier, _currency) = (minThreshold, bezierModifier, currency);

        public float MinThreshold
        {
            get => _minThreshold;
            set => _minThreshold = value;
        }

        public BezierModifier BezierModifier
        {
            get => _bezierModifier;
            set => _bezierModifier = value;
        }

        public Consumable Currency
        {
            get => _currency;
            set => _currency = value;
        }

        public JSONNode ToJSONString() =>
            new JSONClass
            {
                [Keys.Threshold.Value] = JSONNode.Text(_minThreshold),
                [Keys.Currency.Value] = _currency.ToString(),
                [Keys.Modifier.Value] = _bezierModifier.ToJSONString(),
            };
    }
}
