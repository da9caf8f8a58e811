/*
 * Keeps a single table of player levels in a data object that the catalog database can store. The
 * catalog has no copy of its own: its property reads and writes through to that object, so a table
 * set or removed by the builder's file binder is also what a later snapshot contains.
 */
using Database;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Experience;

public sealed class KivoExperienceCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal KivoExperienceDescription? _description;

    public KivoExperienceDescription? Description
    {
        get => _description;
        set => _description = value;
    }

    public Type GetCatalogType() => typeof(KivoExperienceCatalog);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }
}

/// <summary>The table of player levels.</summary>
public sealed partial class KivoExperienceCatalog : ICatalog<KivoExperienceCatalog, KivoExperienceCatalogData, KivoExperienceCatalogBuilder>
{
    public KivoExperienceDescription? Description
    {
        get => _data.Description;
        set => _data.Description = value;
    }

    public bool HasDescription() => Description is not null;

    public void SetDescription(KivoExperienceDescription desc) => Description = desc;

    /// <summary>Removes the table if it has this id.</summary>
    public bool RemoveDescription(int uniqueID)
    {
        // Without a table the left side is null, which differs from any id, so the result is
        // false.
        if (Description?.UniqueID != uniqueID)
            return false;
        Description = null;
        return true;
    }

    public override void Clear()
    {
        Description = null;
        // With the flag reset, DatabaseManager.IsCatalogLoaded can start a full load again.
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.KivoExperience];
}
