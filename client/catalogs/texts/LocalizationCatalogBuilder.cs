namespace Zorvik.Localization;

/// <summary>Loads the texts of a language from its file.</summary>
public sealed class LocalizationCatalogBuilder : ICatalogBuilder<LocalizationCatalog, LocalizationCatalogBuilder>
{
    protected override string OperationName => "Load Localization catalog";
    protected override (string Tag, string Message) UnreadableFile => ("Localization", "Unable to load the localization from file.");

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (LocalizationCatalog)catalog;
        handlers.Add(
            IFileCategory.Localization,
            new CatalogBuilderGenericFileBinder<LocalizationCatalog, Localization>(
                () => own.Localizations.Values,
                own.SetLocalization,
                own.TryRemoveLocalization
            )
        );
    }
}
