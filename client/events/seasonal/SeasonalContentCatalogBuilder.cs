/*
 * Ties the seasonal content file category to the catalog, through a binder that lists, adds and
 * removes contents with the catalog's own methods.
 */
namespace SeasonalContent;

/// <summary>Reads seasonal contents from their files. Each file contains one.</summary>
public sealed class SeasonalContentCatalogBuilder : ICatalogBuilder<SeasonalContentCatalog, SeasonalContentCatalogBuilder>
{
    protected override string OperationName => "Load SeasonalContent catalog";

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (SeasonalContentCatalog)catalog;
        // Adding replaces a content with the same ID. Dictionary.Add throws if the category
        // already has a handler.
        handlers.Add(
            IFileCategory.SeasonalContent,
            new CatalogBuilderGenericFileBinder<SeasonalContentCatalog, ISeasonalContentDescription>(
                () => own.ContentsDescriptions,
                own.AddSeasonalContent,
                own.RemoveSeasonalContent
            )
        );
    }
}
