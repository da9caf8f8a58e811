/*
 * Connects the game settings file category to the catalog through a generic file binder. The
 * binder gets three delegates, to list, set and remove the description, so loaded settings end up
 * in the catalog that was passed in.
 */
namespace GameSettings;

/// <summary>Reads the <see cref="GameSettingsDescription"/> from its file.</summary>
public sealed class GameSettingsCatalogBuilder : ICatalogBuilder<GameSettingsCatalog, GameSettingsCatalogBuilder>
{
    protected override string OperationName => "Load GameSettings catalog";
    protected override (string Tag, string Message) UnreadableFile =>
        ("[GameSettingsCatalogBuilder]", " Unable to load the GameSettings description from file.");

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        // The catalog must be a GameSettingsCatalog; any other type makes the cast throw.
        var own = (GameSettingsCatalog)catalog;
        // Add throws if the category already has a binder, so call this once per dictionary.
        handlers.Add(
            IFileCategory.GameSettings,
            new CatalogBuilderGenericFileBinder<GameSettingsCatalog, GameSettingsDescription>(
                () => [own.Description!],
                own.SetDescription,
                own.RemoveDescription
            )
        );
    }
}
