/// <summary>Converts files of one category to records of a catalog.</summary>
public interface ICatalogBuilderFileBinder
{
    void DeleteFilesIncremental(List<MetaFile> metaFiles);
    void UpdateFilesIncremental(HashSet<IFile> files);
    void LoadFile(IFile fileToLoad);
}

/// <summary>
/// Reads files that contain one record each. If a file can't be read, the error is logged, and the catalog keeps its previous record.
/// </summary>
public sealed class CatalogBuilderGenericFileBinder<T_Catalog, T_Description>(
    Func<ICollection<T_Description>> getter,
    Action<T_Description> adder,
    Func<int, bool> remover
) : ICatalogBuilderFileBinder
    where T_Catalog : ICatalog
    where T_Description : class, IUnique
{
    private static readonly string _tag = typeof(T_Catalog).Name;

    /// <summary>Returns the catalog's records of this kind.</summary>
    public Func<ICollection<T_Description>> DescriptionsGetter { get; } = getter;

    /// <summary>Adds a record, or replaces the one with the same id.</summary>
    public Action<T_Description> DescriptionAdder { get; } = adder;

    /// <summary>Removes the record with an id. Returns whether it existed.</summary>
    public Func<int, bool> DescriptionRemover { get; } = remover;

    public void DeleteFilesIncremental(List<MetaFile> metaFiles)
    {
        foreach (MetaFile file in metaFiles)
        {
            DatabaseManager.LogDebug(_tag, $"Remove file {file.Name}");
            DescriptionRemover(file.UniqueId);
        }
    }

    public void UpdateFilesIncremental(HashSet<IFile> files)
    {
        foreach (IFile file in files)
        {
            DatabaseManager.LogDebug(_tag, $"Update file {file.Name}");
            LoadFile(file);
        }
    }

    public void LoadFile(IFile fileToLoad)
    {
        try
        {
            if (DtdTools.Deserialize<T_Description>(fileToLoad.BytesContent ?? []) is { } description)
            {
                DescriptionAdder(description);
                return;
            }
            Report("unexpected content");
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            Report(error.Message);
        }

        void Report(string reason)
        {
            CatalogFileFailures.Count++;
            Logger.LogError(_tag, $"Can't read file {fileToLoad.Name} : {reason}");
        }
    }
}

/// <summary>
/// Counts the files and catalogs that an update fails to load. If there are any, the database keeps its old version number, so that the servers offer
/// the changed files again.
/// </summary>
internal static class CatalogFileFailures
{
    public static int Count { get; set; }
}
