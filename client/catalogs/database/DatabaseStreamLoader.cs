/*
 * Turns a snapshot file into a database in stages: Run starts reading the bytes, OnBytesLoaded
 * hands them to LoadDatabase, and that routine waits for the deserializer before it reports.
 */
using System.Collections;

namespace Database;

/// <summary>Reads a snapshot of the database from a URL. The callback receives whether this succeeded, and the database.</summary>
public sealed class DatabaseStreamLoader(Action<bool, Database?>? callback, string filePath, List<ICatalog?>? catalogs)
{
    public void Run()
    {
        // Without a callback nobody could receive the database, so the file isn't even read.
        if (callback is null)
            return;
        // Here the callback runs before Run returns.
        if (string.IsNullOrWhiteSpace(filePath) || catalogs is null or { Count: 0 })
            callback(false, null);
        else
            RoutineManager.Start(IFile._LoadStreamedFileAtPathAsync(filePath, OnBytesLoaded));
    }

    private void OnBytesLoaded(bool isSuccess, byte[] bytes)
    {
        if (isSuccess)
            RoutineManager.Start(LoadDatabase(bytes));
        else
            callback!(false, null);
    }

    private IEnumerator LoadDatabase(byte[] content)
    {
        var reader = new DatabaseAsyncDeserializer(content, catalogs!);
        yield return reader.Deserialize();
        callback!(reader.Database is not null, reader.Database);
    }
}
