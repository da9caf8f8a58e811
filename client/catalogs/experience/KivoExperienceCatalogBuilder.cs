/*
 * Links the file category of the level table to callbacks with which a generic binder reads,
 * replaces and removes the catalog's one description.
 */
namespace Zorvik.Kivo.Catalogs.Experience;

/// <summary>Reads the table of levels from its file.</summary>
public sealed class KivoExperienceCatalogBuilder : ICatalogBuilder<KivoExperienceCatalog, KivoExperienceCatalogBuilder>
{
    protected override string OperationName => "Load KivoExperience catalog";
    protected override (string Tag, string Message) UnreadableFile =>
        ("[KivoExperienceCatalogBuilder]", " Unable to load the KivoExperience description from file.");

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (KivoExperienceCatalog)catalog;
        // The lambda reads Description on each call, so it sees a table set later; without a table
        // its list holds one null.
        handlers.Add(
            IFileCategory.KivoExperience,
            new CatalogBuilderGenericFileBinder<KivoExperienceCatalog, KivoExperienceDescription>(
                () => [own.Description!],
                own.SetDescription,
                own.RemoveDescription
            )
        );
    }
}
