/*
 * Connects season files to the catalog: the binder registered here lists the loaded seasons,
 * stores one and removes one through three callbacks on the catalog's own dictionary.
 */
namespace Zorvik.Kivo.Catalogs;

/// <summary>Reads seasons from their files.</summary>
public sealed class KivoDataCatalogBuilder : ICatalogBuilder<KivoDataCatalog, KivoDataCatalogBuilder>
{
    protected override string OperationName => "Load Kivo data catalog";
    protected override (string Tag, string Message) UnreadableFile =>
        (nameof(KivoDataCatalogBuilder), "Unable to load the Kivo season from file.");

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (KivoDataCatalog)catalog;
        handlers.Add(
            IFileCategory.KivoSeasonData,
            new CatalogBuilderGenericFileBinder<KivoDataCatalog, KivoSeasonData>(
                () => own.Seasons.Values,
                season => own.Seasons[season.UniqueID] = season,
                own.Seasons.RemoveInOrder
            )
        );
    }
}
