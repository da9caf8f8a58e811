/*
 * Holds the single GameSettingsDescription of the game and lets the catalog system load, replace
 * and remove it. The catalog keeps no copy of its own: its Description property reads and writes
 * the one in GameSettingsCatalogData, which is what gets serialized. GameSettingsCatalogBuilder
 * fills it by passing SetDescription and RemoveDescription to a file binder.
 */
using Database;
using Zorvik.Serialization;

namespace GameSettings;

public sealed class GameSettingsCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal GameSettingsDescription? _description;

    public GameSettingsDescription? Description
    {
        get => _description;
        set => _description = value;
    }

    public Type GetCatalogType() => typeof(GameSettingsCatalog);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }
}

/// <summary>The catalog of the general game settings.</summary>
public sealed class GameSettingsCatalog : ICatalog<GameSettingsCatalog, GameSettingsCatalogData, GameSettingsCatalogBuilder>
{
    public GameSettingsDescription? Description
    {
        get => _data.Description;
        set => _data.Description = value;
    }

    public GameSettingsDescription? GetDescription() => Description;

    public bool HasDescription() => Description is not null;

    /// <summary>
    /// Replaces any earlier description, as there is room for only one.
    /// </summary>
    public void SetDescription(GameSettingsDescription description) => Description = description;

    public bool RemoveDescription(GameSettingsDescription description) => RemoveDescription(description.UniqueID);

    /// <summary>Removes the settings if they have this id.</summary>
    public bool RemoveDescription(int uniqueID)
    {
        // Also true for an empty catalog, since null differs from every id; the method then
        // returns false and changes nothing.
        if (Description?.UniqueID != uniqueID)
            return false;
        Description = null;
        return true;
    }

    public override void Clear()
    {
        Description = null;
        // Reset together with the data, so an emptied catalog doesn't still count as loaded.
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.GameSettings];
}
