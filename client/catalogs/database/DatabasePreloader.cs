namespace Database;

/// <summary>Reads the device's snapshot of the database in the background, so that the game starts faster.</summary>
public static class DatabasePreloader
{
    private static Task<(byte[] Content, Database? Database)>? _loadTask;

    static DatabasePreloader() => GameLoop.Ended += static () => _loadTask = null;

    public static void Begin()
    {
        string file = DatabaseManager.GetPersistentDatabaseFilePath();
        if (!File.Exists(file))
            return;
        var source = new TaskCompletionSource<(byte[], Database?)>();
        _loadTask = source.Task;
        new Thread(() => source.SetResult(Read(file)), DatabaseAsyncDeserializer.StackBytes)
        {
            IsBackground = true,
            Name = nameof(DatabasePreloader),
        }.Start();
    }

    /// <summary>
    /// Waits until the database is preloaded. Returns it if it was read from these bytes, otherwise null. Further calls return null, too.
    /// </summary>
    internal static Database? TakeIfSame(byte[] content)
    {
        if (Interlocked.Exchange(ref _loadTask, null) is not { } reading)
            return null;
        (byte[] read, Database? database) = reading.GetAwaiter().GetResult();
        return read.AsSpan().SequenceEqual(content) ? database : null;
    }

    private static (byte[] Content, Database? Database) Read(string file)
    {
        try
        {
            byte[] content = File.ReadAllBytes(file);
            return (content, DtdTools.Deserialize<Database>(content));
        }
        catch (Exception)
        {
            // The actual load reports the error.
            return ([], null);
        }
    }
}
