using System.Buffers;
using System.IO.Compression;
using System.Text.Json;

namespace Engine;

/// <summary>Writes a bundle that contains either named assets or scenes. On the same machine, equal content gives equal bytes.</summary>
public sealed class BundleWriter(string name) : IAddressBook
{
    /// <summary>Increment this when the engine creates or writes content differently. All content is then rebuilt.</summary>
    public const int Version = 3;

    private static readonly DateTimeOffset _date = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
    private static readonly string[] _packedKinds = ["png", "jpg"];

    private sealed record Item(string? Name, int PartOf, string? ScenePath, EngineObject[] Roots)
    {
        public readonly SortedSet<int> Uses = [];
    }

    private readonly List<Item> _items = [];
    private readonly Dictionary<EngineObject, (int Document, int Number)> _addresses = new(ReferenceEqualityComparer.Instance);
    private readonly SortedDictionary<string, byte[]> _files = new(StringComparer.Ordinal);
    private readonly SortedSet<string> _dependencies = new(StringComparer.Ordinal);
    private readonly List<string> _emptyReferences = [];
    private int _current;

    public string Name { get; } = name;

    /// <summary>Bundles that must be open to load this bundle. Set by <see cref="Write"/>, like the properties below.</summary>
    public IReadOnlyCollection<string> Dependencies => _dependencies;

    /// <summary>Authored references that are null although they aren't marked as optional.</summary>
    public IReadOnlyList<string> EmptyReferences => _emptyReferences;

    public ContentHash Hash { get; private set; }
    public uint CheckSum { get; private set; }

    /// <summary>Adds an asset under a name.</summary>
    /// <param name="parts">Assets that are loaded together with this asset, such as the sprites of an image.</param>
    public void Add(string assetName, EngineObject asset, params ReadOnlySpan<EngineObject> parts)
    {
        if (_items.Exists(item => string.Equals(item.Name, assetName, StringComparison.OrdinalIgnoreCase)))
            throw new ArgumentException($"{Name} already contains an asset {assetName}");
        if (_items.Exists(static item => item.ScenePath is not null))
            throw new InvalidOperationException($"{Name} contains a scene, so it can't contain named assets");
        int index = AddItem(new Item(assetName, -1, null, [asset]));
        foreach (EngineObject part in parts)
            AddItem(new Item(part.Name, index, null, [part]));
    }

    /// <summary>Adds a scene under its path. Its name is the last part of the path.</summary>
    public void AddScene(string path, params ReadOnlySpan<SceneObject> roots)
    {
        if (_items.Exists(static item => item.Name is not null))
            throw new InvalidOperationException($"{Name} contains named assets, so it can't contain a scene");
        AddItem(new Item(null, -1, path, [.. roots]));
    }

    public byte[] Write()
    {
        // References found while writing add documents to the end.
        for (_current = 0; _current < _items.Count; _current++)
            WriteDocument(_items[_current]);
        WriteTable();
        Hash = BundleHash.Of(_files.Select(static file => (file.Key, ContentHash.Of(file.Value))));
        using var memory = new MemoryStream();
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach ((string file, byte[] content) in _files)
            {
                bool isPacked = _packedKinds.Contains(Path.GetExtension(file).TrimStart('.'));
                ZipArchiveEntry entry = zip.CreateEntry(file, isPacked ? CompressionLevel.NoCompression : CompressionLevel.Fastest);
                entry.LastWriteTime = _date;
                using Stream stream = entry.Open();
                stream.Write(content);
            }
        }
        byte[] bytes = memory.ToArray();
        CheckSum = ContentHash.CheckSum(bytes);
        return bytes;
    }

    string? IAddressBook.AddressOf(EngineObject target)
    {
        if (StoredTypes.IsFoundByName(target.GetType()))
            return $"={StoredTypes.NameOf(target.GetType())}:{target.Name}";
        if (!_addresses.ContainsKey(target))
        {
            EngineObject whole = GetRoot(target);
            if ((whole.HideFlags & HideFlags.DontSave) != 0)
                return null;
            if (AssetAddresses.Of(whole) is { } home && !home.StartsWith($"{Name}:", StringComparison.Ordinal))
                return GetExternalAddress(home, whole, target);
            if (!_addresses.ContainsKey(whole))
                AddItem(new Item(null, -1, null, [whole]));
            if (!_addresses.ContainsKey(target))
                return null;
        }
        (int document, int number) = _addresses[target];
        if (document == _current)
            return $"#{number}";
        if (_items[document].ScenePath is not null)
        {
            Log.Error($"BundleWriter: {_items[_current].Roots[0].Name} in {Name} refers to {target.Name}, which belongs to a scene");
            return null;
        }
        _items[_current].Uses.Add(document);
        return number == 0 ? $"{document}" : $"{document}#{number}";
    }

    private static EngineObject GetRoot(EngineObject target) =>
        target switch
        {
            Component component => component.Transform.Root.SceneObject,
            SceneObject sceneObject => sceneObject.Transform.Root.SceneObject,
            _ => target,
        };

    private string GetExternalAddress(string home, EngineObject whole, EngineObject target)
    {
        _dependencies.Add(home[..home.IndexOf(':')]);
        if (whole is not SceneObject root || ReferenceEquals(whole, target))
            return home;
        int number = ObjectWriter.Numbered([root]).TakeWhile(at => !ReferenceEquals(at, target)).Count();
        return $"{home}#{number}";
    }

    private int AddItem(Item item)
    {
        int document = _items.Count;
        int number = 0;
        _items.Add(item);
        foreach (EngineObject at in item.Roots is [not SceneObject] ? item.Roots : ObjectWriter.Numbered(item.Roots.Cast<SceneObject>()))
            if (!_addresses.TryAdd(at, (document, number++)))
                throw new ArgumentException($"{Name} already contains {at.Name} ({at.GetType().Name})");
        return document;
    }

    private void WriteDocument(Item item)
    {
        string title = item.ScenePath ?? item.Name ?? item.Roots[0].Name;
        var writer = new ObjectWriter(this, $"{Name}: {title}");
        string file = $"objects/{_current}.json";
        if (item.Roots is [not SceneObject and var asset])
            _files[file] = writer.WriteAsset(asset, WritePayload(asset));
        else
            _files[file] = writer.WriteTree([.. item.Roots.Cast<SceneObject>()]);
        _emptyReferences.AddRange(writer.EmptyReferences);
    }

    private string? WritePayload(EngineObject asset)
    {
        if (asset is not IPayload payload)
            return null;
        using var memory = new MemoryStream();
        payload.WritePayload(memory);
        byte[] content = memory.ToArray();
        string file = $"files/{ContentHash.Of(content)}.{payload.PayloadKind}";
        _files[file] = content;
        return file;
    }

    private void WriteTable()
    {
        var buffer = new ArrayBufferWriter<byte>();
        using (var json = new Utf8JsonWriter(buffer))
        {
            json.WriteStartObject();
            json.WriteString("name", Name);
            json.WriteStartArray("dependencies");
            foreach (string dependency in _dependencies)
                json.WriteStringValue(dependency);
            json.WriteEndArray();
            json.WriteStartArray("documents");
            foreach ((int index, Item item) in _items.Index())
            {
                var document = new StoredDocument
                {
                    Index = index,
                    Name = item.Name,
                    PartOf = item.PartOf,
                    ScenePath = item.ScenePath,
                    Uses = item.Uses,
                };
                document.Write(json);
            }
            json.WriteEndArray();
            json.WriteEndObject();
        }
        _files[StoredDocument.TableFile] = buffer.WrittenSpan.ToArray();
    }
}
