using System.Text.Json;

namespace Zorvik.Servers;

/// <summary>A file of game data that has changed since the game was shipped.</summary>
/// <param name="Version">The version of the game data after this change.</param>
/// <param name="Category">The kind of file, as the game numbers it.</param>
public sealed record GameFile(int Id, string Name, int Version, int Category, bool IsDeleted = false);

/// <summary>The changed game data: a list of the changed files, and the content of each file under its ID.</summary>
public sealed class GameFiles(string folder)
{
    private static readonly JsonSerializerOptions _format = new() { WriteIndented = true, AllowTrailingCommas = true };

    private readonly Lock _lock = new();

    private string ListPath => Path.Combine(folder, "files.json");

    /// <summary>The current version of all game data.</summary>
    public int Version => Read().Select(static file => file.Version).DefaultIfEmpty().Max();

    public IEnumerable<GameFile> ChangedSince(int version) => Read().Where(file => file.Version > version);

    public GameFile? Find(string name) => Read().Find(file => file.Name == name && !file.IsDeleted);

    public bool Has(int id) => File.Exists(PathOf(id));

    public byte[] Content(int id) => File.ReadAllBytes(PathOf(id));

    /// <summary>Changes a file, and creates the next version of the game data. A change without content deletes the file.</summary>
    public GameFile Change(int id, string name, int category, byte[]? content)
    {
        lock (_lock)
        {
            List<GameFile> files = Read();
            var changed = new GameFile(id, name, Version + 1, category, content is null);
            files.RemoveAll(file => file.Id == id);
            files.Add(changed);
            Directory.CreateDirectory(folder);
            if (content is null)
                File.Delete(PathOf(id));
            else
                DurableFile.Write(PathOf(id), content);
            DurableFile.Write(ListPath, JsonSerializer.SerializeToUtf8Bytes(files, _format));
            return changed;
        }
    }

    /// <summary>Returns IDs that are higher than those of all changed files.</summary>
    public int[] NewIds(int count)
    {
        int last = Read().Select(static file => file.Id).DefaultIfEmpty().Max();
        return [.. Enumerable.Range(last + 1, count)];
    }

    private string PathOf(int id) => Path.Combine(folder, id.ToString(System.Globalization.CultureInfo.InvariantCulture));

    private List<GameFile> Read() =>
        File.Exists(ListPath) ? JsonSerializer.Deserialize<List<GameFile>>(File.ReadAllBytes(ListPath), _format) ?? [] : [];
}
