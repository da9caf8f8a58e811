using Purchase;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>A part that players can find, and its effects on a car.</summary>
public sealed class PerformancePartDescription(int uniqueID = 0) : PurchasedRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal string _workName = "Unnamed";

    [DtdSerializeField]
    internal PartCategory _category;

    [DtdSerializeField]
    internal PartRarity _rarity;

    [DtdSerializeField]
    internal PerformanceStats _performanceStats = new();

    [DtdSerializeField]
    internal string _spriteBundlePath = "";

    [DtdSerializeField]
    internal LocalizedString _name = new();

    [DtdSerializeField]
    internal List<PerformanceStats> _upgradeStats = [];

    [DtdSerializeField]
    internal int _cost;

    public int UniqueID => _uniqueID;
    public string WorkName => _workName;
    public PartCategory Category => _category;
    public PartRarity Rarity => _rarity;

    /// <summary>Whether the part is legendary. The stats of legendary parts are percentages, which raise the deck's stats.</summary>
    public bool IsLegendary => _rarity == PartRarity.Legendary;
    public PerformanceStats PerformanceStats => _performanceStats;

    /// <summary>Stats that each level adds, starting with level 1.</summary>
    public IReadOnlyList<PerformanceStats> UpgradeStats => _upgradeStats;

    /// <summary>Path of the part's image.</summary>
    public string SpriteBundlePath => _spriteBundlePath;

    /// <summary>The localised name.</summary>
    public string Name => _name.Text;

    /// <summary>The part's name for developers.</summary>
    public string EditorName => $"{_rarity} - {_category} ({_uniqueID}) - {_workName}";

    /// <summary>Research points that the part takes up in a deck.</summary>
    public int Cost => _cost;

    public override string GetItemId() => $"{_uniqueID}";

    public override string GetName() => EditorName;

    public override PurchaseType GetPurchasableType() => PurchaseType.PerformancePart;
}
