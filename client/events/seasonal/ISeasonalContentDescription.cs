using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>Something that is open for a time only: a season, a grand prix.</summary>
public abstract class ISeasonalContentDescription(int uniqueID) : StoredRecord, IUnique
{
    [DtdSerializeField] internal int _uniqueID = uniqueID;
    [DtdSerializeField] internal string _name = "";

    public int UniqueID => _uniqueID;

    /// <summary>For logs and developers.</summary>
    public string Name => _name;
}
