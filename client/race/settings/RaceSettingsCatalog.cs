/*
 * Keeps at most one set of race rules in a catalog. The data class holds it and passes on the save
 * and load hooks; the catalog reads and writes it through that data object and keeps no copy.
 * Rules from a file arrive through ReadDescription, which prepares them before it stores them,
 * while SetDescription stores its argument as it is.
 */
using Database;
using Zorvik.Serialization;

namespace RaceSettings;

public sealed class RaceSettingsCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal RaceSettingsDescription? _description;

    public RaceSettingsDescription? Description
    {
        get => _description;
        set => _description = value;
    }

    public Type GetCatalogType() => typeof(RaceSettingsCatalog);

    /// <summary>
    /// An empty catalog has no description, and the hook then does nothing.
    /// </summary>
    public void OnPreSerialize(ICatalog catalog) => _description?.OnPreSerialize(catalog);

    public void OnPostDeserialize(ICatalog catalog) => _description?.OnPostDeserialize(catalog);
}

/// <summary>The rules of all races, the rivals' strength and the driving aids.</summary>
public sealed class RaceSettingsCatalog : ICatalog<RaceSettingsCatalog, RaceSettingsCatalogData, RaceSettingsCatalogBuilder>
{
    public RaceSettingsDescription? Description
    {
        get => _data.Description;
        set => _data.Description = value;
    }

    public RaceSettingsDescription? GetDescription() => Description;

    public bool HasDescription() => Description is not null;

    public void SetDescription(RaceSettingsDescription description) => Description = description;

    /// <summary>
    /// Compares ids, not references, so another object with the same id also removes the stored
    /// one.
    /// </summary>
    public bool RemoveDescription(RaceSettingsDescription description) => RemoveDescription(description.UniqueID);

    /// <summary>Removes the settings if they have this id.</summary>
    public bool RemoveDescription(int descriptionId)
    {
        // With no settings stored, the left side is null, which differs from every int, so the
        // result is false.
        if (Description?.UniqueID != descriptionId)
            return false;
        Description = null;
        return true;
    }

    public override void Clear()
    {
        Description = null;
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.RaceSettings];

    /// <summary>Replaces the settings. Throws and keeps the old settings if the new curves can't be read.</summary>
    internal void ReadDescription(RaceSettingsDescription description)
    {
        description.OnPostDeserialize(this);
        Description = description;
    }
}
