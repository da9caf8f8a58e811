/*
 * Connects the catalog to its file category by registering one file binder, which reads, sets and
 * removes the catalog's description through three callbacks.
 */
namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Loads the parts from their file.</summary>
public sealed class KivoRnDCatalogBuilder : ICatalogBuilder<KivoRnDCatalog, KivoRnDCatalogBuilder>
{
    protected override string OperationName => "Load KivoRD catalog";
    protected override (string Tag, string Message) UnreadableFile =>
        ("[KivoRDCatalogBuilder]", " Unable to load the KivoRD description from file.");

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (KivoRnDCatalog)catalog;
        // The callbacks keep a reference to this catalog, so they work on its current description.
        // Add throws if the category already has a handler.
        handlers.Add(
            IFileCategory.KivoResearchAndDevelopment,
            new CatalogBuilderGenericFileBinder<KivoRnDCatalog, KivoRnDDescription>(
                () => [own.Description!],
                own.SetDescription,
                own.RemoveDescription
            )
        );
    }
}
