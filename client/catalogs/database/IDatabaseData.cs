namespace Database;

/// <summary>The content of one catalog, in the form in which the catalog database stores it.</summary>
public interface IDatabaseData
{
    /// <summary>The class of the catalog that this belongs to.</summary>
    Type GetCatalogType();

    /// <summary>Called just before the data is written.</summary>
    void OnPreSerialize(ICatalog catalog);

    /// <summary>Called once the data was read and given to its catalog. Runs on a worker.</summary>
    void OnPostDeserialize(ICatalog catalog);
}
