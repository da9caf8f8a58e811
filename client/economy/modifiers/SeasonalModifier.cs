using Zorvik.Catalogs;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>Prices or build delays for some seasonal contents, by the content's ID. Other contents keep the usual value.</summary>
public sealed class SeasonalModifier : StoredRecord
{
    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal Dictionary<int, float>? _seasonalToValues = [];

    public SeasonalModifier() { }

    public SeasonalModifier(string name) => _name = name;

    public SeasonalModifier(SeasonalModifier other)
        : this(other._name) => _seasonalToValues = other._seasonalToValues is { } values ? new(values) : null;

    public static SeasonalModifier Default => new("Default");

    public float Compute(float t, float baseUnitCost) => PriceModifier.Find(_seasonalToValues, t, baseUnitCost);

    public JSONNode ToJSONString() =>
        new JSONArray(
            (_seasonalToValues ?? []).Select(static season => new JSONClass
            {
                [Keys.SeasonalContentDescriptionUID.Value] = JSONNode.Text(season.Key),
                [Keys.Value.Value] = JSONNode.Text(season.Value),
            })
        );

    public override string ToString() => $"Seasonal[{_name}]";
}
