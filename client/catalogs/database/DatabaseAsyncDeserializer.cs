using System.Collections;

namespace Database;

/// <summary>Reads a snapshot of the database on a worker thread. The catalogs must not be used in the meantime.</summary>
public sealed class DatabaseAsyncDeserializer(byte[]? content, List<ICatalog?> catalogs)
{
    /// <summary>The stack size of the worker thread. It is large, since nested records are read recursively.</summary>
    internal const int StackBytes = 64 * 1024 * 1024;

    private byte[]? _content = content;
    private Database? _database;
    private volatile bool _isDone;

    public bool IsDone => _isDone;

    /// <summary>The database; null if the bytes aren't a snapshot.</summary>
    public Database? Database => _database;

    /// <summary>Reads the snapshot. The routine also ends if reading fails.</summary>
    public IEnumerator Deserialize()
    {
        _isDone = false;
        if (_content is null or { Length: 0 })
            _isDone = true;
        else if (GameLoop.IsRunning)
        {
            var reading = new Thread(Read, StackBytes) { IsBackground = true, Name = nameof(DatabaseAsyncDeserializer) };
            reading.Start();
            // Without a window, frames run as fast as possible. Wait here, so that the number of frames doesn't depend on the speed of the thread.
            if (!GameLoop.Options.HasWindow)
                reading.Join();
        }
        else
            Read();
        while (!_isDone)
            yield return null;
        _content = null;
    }

    private void Read()
    {
        try
        {
            _database = Database._Deserialize(_content!, catalogs);
        }
        catch (Exception error)
        {
            Logger.LogWarning(nameof(DatabaseAsyncDeserializer), $"The database can't be read: {error.Message}", error);
        }
        _isDone = true;
    }
}
