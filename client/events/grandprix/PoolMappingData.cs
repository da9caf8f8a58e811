using Zorvik.Catalogs;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>A pool of leagues with the same objectives and rewards, and its entry cost.</summary>
public sealed class PoolMappingData : StoredRecord
{
    [DtdSerializeField]
    internal int _id = -1;

    [DtdSerializeField]
    internal int _entryCost;

    [DtdSerializeField]
    internal LocalizedString _localization = new();

    public int ID => _id;

    /// <summary>Entry cost in tickets.</summary>
    public int EntryCost => _entryCost;
    public LocalizedString Localization => _localization;
}
