namespace Database;

/// <summary>The content of a catalog, in the form in which the catalog database stores it.</summary>
public interface IDatabaseData
{
    /// <summary>Returns the class of the catalog that the data belongs to.</summary>
    Type GetCatalogType();

    /// <summary>Called before the data is written.</summary>
    void OnPreSerialize(ICatalog catalog);

    /// <summary>Called after the data has been read and passed to its catalog, usually on a worker thread.</summary>
    void OnPostDeserialize(ICatalog catalog);
}
