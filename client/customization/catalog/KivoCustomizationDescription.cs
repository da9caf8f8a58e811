using Zorvik.AsyncResources;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Customization;

public enum GamertagType
{
    Banner = 0,
    Badge = 1,
}

/// <summary>Something by which a player is recognised: a wide picture behind his name, or a small one beside it.</summary>
public sealed class KivoGamertagDescription : StoredRecord, IUnique
{
    [DtdSerializeField] internal int _uniqueID;
    [DtdSerializeField] internal string _workName = "Unnamed";
    [DtdSerializeField] internal ResourcePath _iconPath = new();
    [DtdSerializeField] internal GamertagType _gamertagType;

    public int UniqueID => _uniqueID;
    public ResourcePath IconPath => _iconPath;
    public GamertagType GamertagType => _gamertagType;
}

public sealed class KivoCustomizationDescription : StoredRecord, IUnique
{
    [DtdSerializeField] internal int _uniqueID = int.MaxValue;

    // By their numbers, which they have apart from each other.
    [DtdSerializeField] internal Dictionary<int, KivoOfficialCarCustomizationDescription> _officialCarsCustoDescs = [];
    [DtdSerializeField] internal Dictionary<int, KivoGamertagDescription> _gamerTagsBannerDescs = [];
    [DtdSerializeField] internal Dictionary<int, KivoGamertagDescription> _gamerTagsBadgesDescs = [];

    public KivoCustomizationDescription()
    {
    }

    public KivoCustomizationDescription(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID => _uniqueID;
    public Dictionary<int, KivoOfficialCarCustomizationDescription> OfficialCarsCustoDescs => _officialCarsCustoDescs;
    public Dictionary<int, KivoGamertagDescription> GamerTagsBannerDescs => _gamerTagsBannerDescs;
    public Dictionary<int, KivoGamertagDescription> GamerTagsBadgesDescs => _gamerTagsBadgesDescs;
}
