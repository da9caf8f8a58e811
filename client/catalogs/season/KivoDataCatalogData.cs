using Database;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>The seasons by id, in the order in which they were added.</summary>
public sealed class KivoDataCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal Dictionary<int, KivoSeasonData> _seasons = [];

    public Dictionary<int, KivoSeasonData> Seasons => _seasons;

    public Type GetCatalogType() => typeof(KivoDataCatalog);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }
}
