using System.Text.Json;

namespace Engine;

/// <summary>Small persistent settings. Each key has a string, an integer or a float.</summary>
public static class Preferences
{
    private sealed class Content
    {
        public Dictionary<string, string> Texts { get; init; } = [];
        public Dictionary<string, int> Ints { get; init; } = [];
        public Dictionary<string, float> Floats { get; init; } = [];
    }

    private static readonly JsonSerializerOptions _json = new()
    {
        WriteIndented = true,
        RespectNullableAnnotations = true,
        NumberHandling = System.Text.Json.Serialization.JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    private static ChecksummedFile? _file;
    private static Content? _content;
    private static Task<Content?>? _readTask;
    private static bool _isChanged;

    private static readonly Lock _lock = new();
    private static (ChecksummedFile File, byte[] Content)? _next;
    private static bool _isWriting;
    private static volatile bool _hasFailed;

    /// <summary>Whether a write error has been logged. Further errors aren't logged until a write succeeds.</summary>
    private static bool _isFailureLogged;
    private static Task _writer = Task.CompletedTask;

    /// <summary>Completes when all saved changes are on the disk or couldn't be written.</summary>
    internal static Task PendingWrite
    {
        get
        {
            lock (_lock)
                return _writer;
        }
    }

    private static ChecksummedFile StoredFile => _file ??= In(Device.PersistentFolder);
    private static Content Loaded =>
        _content ??= (_readTask is { } reading ? reading.GetAwaiter().GetResult() : StoredFile.Read(Parse)) ?? new Content();

    public static string GetText(string key, string fallback = "") => Loaded.Texts.GetValueOrDefault(key, fallback);

    public static int GetInt(string key, int fallback = 0) => Loaded.Ints.GetValueOrDefault(key, fallback);

    public static float GetFloat(string key, float fallback = 0f) => Loaded.Floats.GetValueOrDefault(key, fallback);

    public static void SetText(string key, string value) => Set(Loaded.Texts, key, value ?? "");

    public static void SetInt(string key, int value) => Set(Loaded.Ints, key, value);

    public static void SetFloat(string key, float value) => Set(Loaded.Floats, key, value);

    public static bool Has(string key) => Loaded.Texts.ContainsKey(key) || Loaded.Ints.ContainsKey(key) || Loaded.Floats.ContainsKey(key);

    public static void Delete(string key) => _isChanged |= Loaded.Texts.Remove(key) | Loaded.Ints.Remove(key) | Loaded.Floats.Remove(key);

    public static void DeleteAll()
    {
        _ = Loaded;
        _content = new Content();
        _isChanged = true;
    }

    /// <summary>Writes the changes in the background. The game only waits for the disk when it exits.</summary>
    public static void Save()
    {
        if (!_isChanged && !_hasFailed)
            return;
        _hasFailed = false;
        _isChanged = false;
        byte[] content = JsonSerializer.SerializeToUtf8Bytes(_content, _json);
        lock (_lock)
        {
            _next = (StoredFile, content);
            if (_isWriting)
                return;
            _isWriting = true;
            _writer = Task.Run(Write);
        }
    }

    /// <summary>Copies some preferences to a folder that has none yet. No game may be using the new folder.</summary>
    public static void CopyToNewFolder(string from, string to, Func<string, bool> isWanted)
    {
        ChecksummedFile target = In(to);
        if (target.Read(Parse) is not null || target.IsLost || In(from).Read(Parse) is not { } source)
            return;
        target.Write(
            JsonSerializer.SerializeToUtf8Bytes(
                new Content
                {
                    Texts = Choose(source.Texts),
                    Ints = Choose(source.Ints),
                    Floats = Choose(source.Floats),
                },
                _json
            )
        );

        Dictionary<string, T> Choose<T>(Dictionary<string, T> values) => values.Where(value => isWanted(value.Key)).ToDictionary();
    }

    /// <summary>Reads the preferences on another thread. The first access waits for them.</summary>
    public static void Prepare()
    {
        ChecksummedFile stored = StoredFile;
        if (_content is null)
            _readTask = Task.Run(() => stored.Read(Parse));
    }

    /// <summary>
    /// Throws if the settings file can't be opened, even at a second attempt. If the second attempt succeeds, discards the settings in memory, so
    /// that the next access reads the file.
    /// </summary>
    public static void ThrowIfUnreadable()
    {
        _ = Loaded;
        if (!StoredFile.IsInaccessible)
            return;
        StoredFile.ThrowIfInaccessible();
        _writer.Wait();
        _file = null;
        _content = null;
        _readTask = null;
        _isChanged = false;
        _hasFailed = false;
    }

    /// <summary>Saves the settings and clears the cache. In a test, the next game in this process may use another folder.</summary>
    internal static void Close()
    {
        Save();
        _writer.Wait();
        _readTask?.Wait();
        _file = null;
        _content = null;
        _readTask = null;
        _hasFailed = false;
        _isFailureLogged = false;
    }

    /// <summary>Writes the latest content. Repeats this if newer content was saved in the meantime.</summary>
    private static void Write()
    {
        while (true)
        {
            (ChecksummedFile File, byte[] Content) now;
            lock (_lock)
            {
                _isWriting = _next is not null;
                if (_next is not { } next)
                    return;
                now = next;
                _next = null;
            }
            try
            {
                now.File.Write(now.Content);
                _isFailureLogged = false;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                _hasFailed = true;
                if (!_isFailureLogged)
                    Log.Error($"Preferences can't be saved: {error.Message}", error);
                _isFailureLogged = true;
            }
        }
    }

    private static ChecksummedFile In(string folder) => new(Path.Combine(folder, "preferences.json"));

    private static void Set<T>(Dictionary<string, T> values, string key, T value)
    {
        if (values.TryGetValue(key, out T? old) && EqualityComparer<T>.Default.Equals(old, value))
            return;
        Delete(key);
        values[key] = value;
        _isChanged = true;
    }

    private static Content? Parse(byte[] json)
    {
        Content? content = JsonSerializer.Deserialize<Content>(json, _json);
        foreach ((string key, string? text) in content?.Texts ?? [])
            if (text is null)
                content!.Texts.Remove(key);
        return content;
    }
}
