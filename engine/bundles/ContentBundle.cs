using System.IO.Compression;
using System.Text.Json;

namespace Engine;

/// <summary>A file that contains either assets or scenes. Assets are loaded by name, and can outlive the bundle.</summary>
public sealed partial class ContentBundle : EngineObject
{
    /// <summary>The highest ratio that the deflate format can reach.</summary>
    private const long MaxCompressionRatio = 1032;

    private static readonly Dictionary<string, ContentBundle> _open = [];

    private readonly ZipArchive _zip;
    private readonly StoredDocument[] _documents;
    private readonly Dictionary<string, StoredDocument> _byName = new(StringComparer.OrdinalIgnoreCase);

    static ContentBundle() => GameLoop.Ended += CloseAll;

    private ContentBundle(Stream content)
    {
        _zip = new ZipArchive(content, ZipArchiveMode.Read);
        using JsonDocument table = JsonDocument.Parse(ReadFile(StoredDocument.TableFile)!);
        Name = table.RootElement.GetProperty("name").GetString()!;
        Dependencies = [.. table.RootElement.GetProperty("dependencies").EnumerateArray().Select(static name => name.GetString()!)];
        _documents = [.. table.RootElement.GetProperty("documents").EnumerateArray().Select(StoredDocument.Read)];
        AssetNames =
        [
            .. _documents.Where(static document => document is { Name: not null, PartOf: < 0 }).Select(static document => document.Name!),
        ];
        ScenePaths =
        [
            .. _documents.Where(static document => document.ScenePath is not null).Select(static document => document.ScenePath!),
        ];
        // A full name takes precedence over the last part of a longer name.
        foreach (StoredDocument document in _documents)
            if (document is { Name: not null, PartOf: < 0 })
                _byName[document.Name] = document;
        foreach (StoredDocument document in _documents)
            if (document is { Name: not null, PartOf: < 0 })
                _byName.TryAdd(document.Name[(document.Name.LastIndexOf('/') + 1)..], document);
    }

    /// <summary>Names under which assets can be loaded, in the order in which they were added.</summary>
    public IReadOnlyList<string> AssetNames { get; }

    /// <summary>The scenes in the bundle. A bundle contains either scenes or named assets.</summary>
    public IReadOnlyList<string> ScenePaths { get; }
    public bool ContainsScenes => ScenePaths.Count > 0;

    /// <summary>Bundles that must be open when assets of this one are loaded.</summary>
    public IReadOnlyList<string> Dependencies { get; }

    internal static IEnumerable<ContentBundle> AllOpen => _open.Values;

    /// <summary>Opens a file. Logs an error and returns null if it is missing or damaged.</summary>
    /// <param name="checkSum">If not 0, the file must have this check sum.</param>
    public static ContentBundle? Open(string path, uint checkSum = 0) => Run(new BundleOpening(path, null, checkSum));

    public static ContentBundle? Open(byte[] content, uint checkSum = 0) => Run(new BundleOpening("a bundle in memory", content, checkSum));

    public static BundleOpening OpenInBackground(string path, uint checkSum = 0) => Begin(new BundleOpening(path, null, checkSum));

    public static BundleOpening OpenInBackground(byte[] content, uint checkSum = 0) =>
        Begin(new BundleOpening("a bundle in memory", content, checkSum));

    /// <summary>Returns an open bundle by the name with which it was written.</summary>
    public static ContentBundle? FindOpen(string name) => _open.GetValueOrDefault(name);

    /// <summary>Closes the file. Loaded assets stay usable unless they are to be destroyed too.</summary>
    public void Close(bool destroyLoaded)
    {
        if (IsDestroyed)
            return;
        if (destroyLoaded)
            foreach (StoredDocument document in _documents)
                DestroyNow(document.Loaded);
        DestroyNow(this);
    }

    private static void CloseAll()
    {
        foreach (ContentBundle bundle in _open.Values.ToArray())
            bundle.Close(destroyLoaded: false);
    }

    /// <summary>Returns the content of a file in the bundle, or null if the bundle is closed. Thread-safe.</summary>
    internal byte[]? ReadFile(string file)
    {
        lock (_zip)
        {
            if (IsDestroyed)
                return null;
            ZipArchiveEntry entry = _zip.GetEntry(file) ?? throw new InvalidDataException($"{file} is missing");
            // A damaged entry may claim a huge length, so check the length before allocating memory.
            if (entry.Length > (entry.CompressedLength + 1) * MaxCompressionRatio)
                throw new InvalidDataException($"{file} is damaged");
            byte[] content = new byte[entry.Length];
            using Stream stream = entry.Open();
            stream.ReadExactly(content);
            return content;
        }
    }

    private protected override void End()
    {
        base.End();
        lock (_zip)
            _zip.Dispose();
        if (ReferenceEquals(FindOpen(Name), this))
            _open.Remove(Name);
    }

    private static ContentBundle? Run(BundleOpening opening)
    {
        opening.Complete();
        return opening.Bundle;
    }

    private static T Begin<T>(T operation)
        where T : LoadOperation
    {
        operation.Start();
        return operation;
    }

    /// <summary>Reads a bundle's table of contents. Thread-safe. The bundle is open after <see cref="Register"/>.</summary>
    internal static ContentBundle Read(Stream content)
    {
        try
        {
            return new ContentBundle(content);
        }
        catch
        {
            content.Dispose();
            throw;
        }
    }

    internal void Register() => _open[Name] = this;
}

/// <summary>A bundle that is being opened.</summary>
public sealed class BundleOpening : LoadOperation
{
    private readonly string _source;
    private readonly byte[]? _content;
    private readonly uint _checkSum;

    internal BundleOpening(string source, byte[]? content, uint checkSum) => (_source, _content, _checkSum) = (source, content, checkSum);

    /// <summary>The bundle once it is open; null if that failed.</summary>
    public ContentBundle? Bundle { get; private set; }

    /// <summary>Why the bundle couldn't be opened; null if there was no error.</summary>
    public string? Error { get; private set; }

    /// <summary>Whether to log no error, because the caller reports the failure itself.</summary>
    public bool IsSilent { get; set; }

    private protected override void Prepare()
    {
        try
        {
            byte[]? content = _content ?? (_checkSum != 0 ? File.ReadAllBytes(_source) : null);
            if (_checkSum != 0 && ContentHash.CheckSum(content) != _checkSum)
                throw new InvalidDataException("its check sum is wrong");
            Bundle = ContentBundle.Read(
                content is not null
                    ? new MemoryStream(content, writable: false)
                    : new FileStream(_source, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete)
            );
        }
        catch (Exception error)
        {
            Error = error is FileNotFoundException or DirectoryNotFoundException ? "there is no such file" : error.Message;
        }
    }

    private protected override void Finish()
    {
        if (Error is not null && !IsSilent)
            Log.Error($"ContentBundle: can't open {_source}: {Error}");
        Bundle?.Register();
    }
}
