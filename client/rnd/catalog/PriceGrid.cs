using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace DeduzazovudIrad;

/// <summary>Shop prices of the daily parts of one rarity. Each copy of a part has its own price.</summary>
public sealed class PriceGrid : StoredRecord
{
    [DtdSerializeField]
    internal PartRarity _rarity = PartRarity.None;

    /// <summary>Copies available per day.</summary>
    [DtdSerializeField]
    internal int _count;

    [DtdSerializeField]
    internal int _basePrice;

    [DtdSerializeField]
    internal int _increment;

    /// <summary>Prices in tickets, starting with the first copy.</summary>
    [DtdSerializeField]
    internal List<int> _prices = [];

    public PriceGrid() { }

    public PriceGrid(PartRarity rarity) => _rarity = rarity;

    public PriceGrid(PartRarity rarity, int count, int basePrice, int increment)
        : this(rarity) => (_count, _basePrice, _increment) = (count, basePrice, increment);

    public PartRarity Rarity => _rarity;
    public int Count => _count;
    public int BasePrice => _basePrice;
    public int Increment => _increment;
    public IReadOnlyList<int> Prices => _prices;
}
