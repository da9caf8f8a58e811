/*
 * Holds at most one table of player levels and connects it to the generic catalog loading. The
 * catalog's members read and write the table in the data object, so no second copy exists. The
 * builder registers a file binder for the same file category that the catalog reports, and the
 * binder reads, sets and removes the table through the catalog.
 */
using Database;
using Zorvik.Serialization;

public sealed class ExperienceCatalogData : IDatabaseData
{
    /// <summary>
    /// A new data object starts with an empty table whose ID is int.MaxValue, so
    /// HasExperienceDescription is true before anything is loaded. The field becomes null after
    /// Clear or a matching removal.
    /// </summary>
    [DtdSerializeField]
    internal ExperienceDescription? _experienceDescription = new();

    public Type GetCatalogType() => typeof(ExperienceCatalog);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }
}

/// <summary>Contains a table of player levels. The game uses the one in `KivoExperienceCatalog` instead.</summary>
public sealed class ExperienceCatalog : ICatalog<ExperienceCatalog, ExperienceCatalogData, ExperienceCatalogBuilder>
{
    public ExperienceDescription? ExperienceDescription
    {
        get => _data._experienceDescription;
        set => _data._experienceDescription = value;
    }

    public bool HasExperienceDescription() => ExperienceDescription is not null;

    public void SetExperienceDescription(ExperienceDescription description) => ExperienceDescription = description;

    /// <summary>Removes the table if it has this ID.</summary>
    public bool RemoveExperienceDescription(int descriptionUniqueId)
    {
        // Without a table the left side is null, which differs from every int, so the result is
        // false then too.
        if (ExperienceDescription?.UniqueID != descriptionUniqueId)
            return false;
        ExperienceDescription = null;
        return true;
    }

    public override void Clear()
    {
        ExperienceDescription = null;
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.ExperienceDesc];
}

/// <summary>Reads the table from its file.</summary>
public sealed class ExperienceCatalogBuilder : ICatalogBuilder<ExperienceCatalog, ExperienceCatalogBuilder>
{
    protected override string OperationName => "Load Experience catalog";
    protected override (string Tag, string Message) UnreadableFile =>
        ("[ExperienceCatalogBuilder]", " Unable to load the Experience description from file.");

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (ExperienceCatalog)catalog;
        // A table that is read later replaces the earlier one, because the setter overwrites the
        // single field.
        handlers.Add(
            IFileCategory.ExperienceDesc,
            new CatalogBuilderGenericFileBinder<ExperienceCatalog, ExperienceDescription>(
                () => [own.ExperienceDescription!],
                own.SetExperienceDescription,
                own.RemoveExperienceDescription
            )
        );
    }
}
