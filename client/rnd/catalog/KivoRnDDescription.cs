using Zorvik.Catalogs;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>A part that makes a car better.</summary>
public sealed class PerformancePartDescription : StoredRecord, IUnique
{
    [DtdSerializeField] internal int _uniqueID;
    [DtdSerializeField] internal string _workName = "Unnamed";
    [DtdSerializeField] internal PartCategory _category;
    [DtdSerializeField] internal PartRarity _rarity;
    [DtdSerializeField] internal string _spriteBundlePath = "";
    [DtdSerializeField] internal LocalizedString _name = new();

    public int UniqueID => _uniqueID;
    public string WorkName => _workName;
    public PartCategory Category => _category;
    public PartRarity Rarity => _rarity;

    /// <summary>Of its picture.</summary>
    public string SpriteBundlePath => _spriteBundlePath;
    public string Name => _name.Text;
}

public sealed class KivoRnDDescription : StoredRecord, IUnique
{
    [DtdSerializeField] internal int _uniqueID = int.MaxValue;
    [DtdSerializeField] internal Dictionary<int, PerformancePartDescription> _performancePartDescs = [];

    public KivoRnDDescription()
    {
    }

    public KivoRnDDescription(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID => _uniqueID;
    public Dictionary<int, PerformancePartDescription> PerformancePartDescs => _performancePartDescs;
}
