using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>The area in which a price applies.</summary>
public enum PurchaseArea : byte
{
    World = 0,
    Europe = 1,
    Africa = 2,
    Oceania = 3,
    Asia = 4,
    NorthAmerica = 5,
    CentralAmerica = 6,
    SouthAmerica = 7,
    None = 255,
}

/// <summary>A price in one currency.</summary>
public struct PriceField(float value, Consumable currency)
{
    public float Value = value;
    public Consumable Currency = currency;

    public override readonly string ToString() => $"{Value} {Currency}";
}

/// <summary>An item's prices in one area and in the smaller areas within it.</summary>
public sealed class PriceRule : StoredRecord
{
    /// <summary>Returned if there is no price for the currency or the area.</summary>
    private const float NoPrice = -1f;

    [DtdSerializeField]
    internal PurchaseArea _area;

    [DtdSerializeField]
    internal Dictionary<Consumable, float> _prices = [];

    [DtdSerializeField]
    internal List<PriceRule> _rules = [];

    public PurchaseArea Area
    {
        get => _area;
        set => _area = value;
    }

    /// <summary>The price in each currency. Screens that show a single price use the first one.</summary>
    public Dictionary<Consumable, float> Prices
    {
        get => _prices;
        set => _prices = value;
    }

    public List<PriceRule> Rules
    {
        get => _rules;
        set => _rules = value;
    }

    /// <summary>Returns the rule and all rules below it.</summary>
    public static List<PriceRule> Linearize(PriceRule? rule) => rule is null ? [] : [rule, .. rule._rules.SelectMany(Linearize)];

    public static PriceRule CreateRule() => new();

    public void SetPrice(Consumable currency, float value) => _prices[currency] = value;

    public void SetPrices(IReadOnlyDictionary<Consumable, float> prices)
    {
        KeyValuePair<Consumable, float>[] given = [.. prices];
        _prices.Clear();
        foreach ((Consumable currency, float value) in given)
            SetPrice(currency, value);
    }

    public Dictionary<Consumable, float> GetPrices() => _prices;

    public float GetPrice(Consumable currency) => _prices.GetValueOrDefault(currency, NoPrice);

    public float GetPrice(Consumable currency, PurchaseArea area) => GetPrices(area)?.GetValueOrDefault(currency, NoPrice) ?? NoPrice;

    /// <summary>Returns the prices for an area. Searches only this rule and the rules directly below it.</summary>
    public Dictionary<Consumable, float>? GetPrices(PurchaseArea area)
    {
        if (_area == area)
            return _prices;
        if (_rules.Find(rule => rule._area == area) is { } found)
            return found._prices;
        Logger.LogError(nameof(PriceRule), $"Unknown area to retrieve price : {area}");
        return null;
    }

    /// <summary>Returns whether there is a price in this currency in all areas.</summary>
    public bool HandleCurrency(Consumable currency) =>
        _prices.ContainsKey(currency) && _rules.TrueForAll(rule => rule.HandleCurrency(currency));

    /// <summary>Returns whether all smaller areas have a price in each currency of this one.</summary>
    public bool CheckCoherency() =>
        _prices.Keys.All(currency => _rules.TrueForAll(rule => rule.HandleCurrency(currency) && rule.CheckCoherency()));

    /// <param name="platform">The platform's number.</param>
    public JSONNode ToJSONString(int platform, bool includeChildren)
    {
        JSONNode json = ToJSONString(includeChildren);
        json[Keys.Platform.Value] = ((Engine.Platform)platform).ToString();
        return json;
    }

    public JSONNode ToJSONString(bool includeChildren)
    {
        var json = new JSONClass { [Keys.Area.Value] = _area.ToString() };
        if (_prices.Count > 0)
        {
            json[Keys.Prices.Value] = new JSONArray(
                _prices.Select(static price => new JSONClass
                {
                    [Keys.Currency.Value] = price.Key.ToString(),
                    [Keys.Value.Value] = JSONNode.Text(price.Value),
                })
            );
        }
        if (includeChildren && _rules.Count > 0)
            json[Keys.PriceRules.Value] = new JSONArray(_rules.Select(static rule => rule.ToJSONString(includeChildren: true)));
        return json;
    }
}
