/*
 * Connects the race settings file to its catalog: a generic binder gets callbacks that list, store
 * and remove the one description.
 */
namespace RaceSettings;

/// <summary>Reads the race settings from their file.</summary>
public sealed class RaceSettingsCatalogBuilder : ICatalogBuilder<RaceSettingsCatalog, RaceSettingsCatalogBuilder>
{
    protected override string OperationName => "Load RaceSettings catalog";
    protected override (string Tag, string Message) UnreadableFile =>
        ("[RaceSettingsCatalogBuilder]", " Unable to load the RaceSettings description from file.");

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (RaceSettingsCatalog)catalog;
        // The callbacks hold the catalog, not its description, so they see the one that is stored
        // when they run. Add throws if the category already has a binder.
        handlers.Add(
            IFileCategory.RaceSettings,
            new CatalogBuilderGenericFileBinder<RaceSettingsCatalog, RaceSettingsDescription>(
                () => [own.Description!],
                own.ReadDescription,
                own.RemoveDescription
            )
        );
    }
}
