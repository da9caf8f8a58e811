/*
 * Connects the settings file's category to the catalog, through a binder whose delegates give,
 * take in and remove the settings record.
 */
namespace Zorvik.Kivo.Catalogs.GameSettings;

/// <summary>Reads the game's settings from their file.</summary>
public sealed class KivoGameSettingsCatalogBuilder : ICatalogBuilder<KivoGameSettingsCatalog, KivoGameSettingsCatalogBuilder>
{
    protected override string OperationName => "Load KivoGameSettings catalog";
    protected override (string Tag, string Message) UnreadableFile =>
        ("[KivoGameSettingsCatalogBuilder]", " Unable to load the KivoGameSettings description from file.");

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (KivoGameSettingsCatalog)catalog;
        // The lambda reads Description when it is called, not now, so it gives the settings held
        // at that moment. Add throws if the category already has a handler.
        handlers.Add(
            IFileCategory.KivoGameSettings,
            new CatalogBuilderGenericFileBinder<KivoGameSettingsCatalog, KivoGameSettingsDescription>(
                () => [own.Description!],
                own.ReadDescription,
                own.RemoveDescription
            )
        );
    }
}
