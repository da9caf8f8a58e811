/*
 * Keeps a single AiSettingsDescription and connects it to the AiSettings file category. The
 * builder registers a binder with three callbacks, which list, set and remove the description of
 * the catalog it was given. The catalog stores nothing itself: Description reads and writes the
 * data object, which also passes the serialization calls on to the description.
 */
using Database;
using Zorvik.Serialization;

namespace Zorvik.Catalogs.AiSettings;

public sealed class AiSettingsCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal AiSettingsDescription? _description;

    public AiSettingsDescription? Description
    {
        get => _description;
        set => _description = value;
    }

    public Type GetCatalogType() => typeof(AiSettingsCatalog);

    /// <summary>
    /// An empty catalog is valid, so a missing description is skipped.
    /// </summary>
    public void OnPreSerialize(ICatalog catalog) => _description?.OnPreSerialize(catalog);

    public void OnPostDeserialize(ICatalog catalog) => _description?.OnPostDeserialize(catalog);
}

/// <summary>The settings with which AI cars are driven.</summary>
public sealed class AiSettingsCatalog : ICatalog<AiSettingsCatalog, AiSettingsCatalogData, AiSettingsCatalogBuilder>
{
    public AiSettingsDescription? Description
    {
        get => _data.Description;
        set => _data.Description = value;
    }

    public bool HasDescription() => Description is not null;

    public void SetDescription(AiSettingsDescription desc) => Description = desc;

    /// <summary>Removes the settings if they have this id.</summary>
    public bool RemoveDescription(int uniqueID)
    {
        // Without a description the left side is null, which differs from every id, so nothing is
        // removed.
        if (Description?.UniqueID != uniqueID)
            return false;
        Description = null;
        return true;
    }

    public override void Clear()
    {
        // The contents have to be cleared while the description can still be reached; the next
        // line drops the reference.
        Description?.Clear();
        Description = null;
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.AiSettings];

    /// <summary>Completes the settings before the event, because listeners may create drivers immediately.</summary>
    public override void RaiseLoadedEvent()
    {
        Description?.OnPostDeserialize(this);
        base.RaiseLoadedEvent();
    }
}

/// <summary>Reads the drivers' settings from their file.</summary>
public sealed class AiSettingsCatalogBuilder : ICatalogBuilder<AiSettingsCatalog, AiSettingsCatalogBuilder>
{
    public override void PopulateHandledFileBinders(ICatalog iCatalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        // The callbacks below capture this catalog, so they keep working on it after the method
        // returns.
        var own = (AiSettingsCatalog)iCatalog;
        // Add throws if the category already has a binder, so this may run only once per
        // dictionary.
        handlers.Add(
            IFileCategory.AiSettings,
            new CatalogBuilderGenericFileBinder<AiSettingsCatalog, AiSettingsDescription>(
                () => GetAiSettingsDescs(own),
                own.SetDescription,
                own.RemoveDescription
            )
        );
    }

    private static List<AiSettingsDescription> GetAiSettingsDescs(AiSettingsCatalog catalog) => [catalog.Description!];
}
