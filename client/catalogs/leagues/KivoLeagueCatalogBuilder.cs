/*
 * Connects the two league file categories to the catalog, each through a binder with delegates
 * that read, set and remove its record. The keys are the categories that the catalog returns from
 * GetFileCategories.
 */
namespace Zorvik.Kivo.Catalogs.League;

/// <summary>Reads the leagues from their two files.</summary>
public sealed class KivoLeagueCatalogBuilder : ICatalogBuilder<KivoLeagueCatalog, KivoLeagueCatalogBuilder>
{
    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (KivoLeagueCatalog)catalog;
        // Dictionary.Add throws for a key that is already there, so a dictionary can be filled
        // only once.
        handlers.Add(
            IFileCategory.KivoLeague,
            new CatalogBuilderGenericFileBinder<KivoLeagueCatalog, KivoLeagueDescription>(
                () => [own.Description!],
                own.SetDescription,
                own.RemoveDescription
            )
        );
        handlers.Add(
            IFileCategory.KivoLeagueConfiguration,
            new CatalogBuilderGenericFileBinder<KivoLeagueCatalog, KivoLeagueConfiguration>(
                () => [own.Configuration!],
                own.SetConfiguration,
                own.RemoveConfiguration
            )
        );
    }
}
