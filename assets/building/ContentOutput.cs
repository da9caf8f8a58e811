using Zorvik.DownloadableData;

namespace Zorvik.Assets;

/// <summary>Takes what a piece of content makes, and gives it what others made.</summary>
public sealed class ContentOutput
{
    private readonly AssetsBuild _build;
    private readonly PieceState _state;
    private readonly string _name;
    private readonly List<(BundleWriter Writer, string File, bool IsListed, DownloadableDataDownloadType Arrival)> _bundles = [];
    private readonly Dictionary<string, byte[]> _files = [];
    private BundleWriter? _resources;

    internal ContentOutput(AssetsBuild build, string name, PieceState state) => (_build, _name, _state) = (build, name, state);

    /// <summary>A content bundle under its path, which the game writes in lower case.</summary>
    /// <param name="arrival">Unless it ships, players fetch it from the services.</param>
    public BundleWriter Bundle(string path, DownloadableDataDownloadType arrival = DownloadableDataDownloadType.PreInstalled)
    {
        path = path.ToLowerInvariant();
        if (arrival == DownloadableDataDownloadType.PreInstalled) return Begin(path, $"{ContentPaths.Bundles}/{path}", isListed: true);
        string name = Path.GetFileName(path);
        string? other = _build.FindDownload(name, except: _name) ?? _bundles.Find(bundle =>
            bundle.Arrival != DownloadableDataDownloadType.PreInstalled && Path.GetFileName(bundle.File) == name).File;
        if (other is not null) throw new ArgumentException($"{path} would take the place of {other} among a player's downloads");
        return Begin(path, $"{ContentPaths.Downloads}/{path}", isListed: true, arrival);
    }

    /// <summary>A content bundle with one asset, named like the bundle so that it is loaded together with it.</summary>
    public void Bundle(string path, EngineObject asset, params ReadOnlySpan<EngineObject> parts) =>
        Bundle(path).Add(Path.GetFileNameWithoutExtension(path).ToLowerInvariant(), asset, parts);

    /// <summary>A built-in resource, loaded by its path.</summary>
    public void Resource(string path, EngineObject asset, params ReadOnlySpan<EngineObject> parts)
    {
        string bundle = ContentPaths.ResourcesOf(_name);
        _resources ??= Begin(bundle, bundle + ContentFolder.BundleExtension, isListed: false);
        _resources.Add(path, asset, parts);
    }

    /// <summary>A scene that ships with the game, loaded by its path or name.</summary>
    public void Scene(string path, params ReadOnlySpan<SceneObject> roots) =>
        Begin($"scenes/{path}", $"{ContentFolder.ScenesFolder}/{path}{ContentFolder.BundleExtension}", isListed: false).AddScene(path, roots);

    /// <summary>A file as it is: a database, a table for the services.</summary>
    public void File(string path, byte[] content) => _files.Add(path, content);

    /// <summary>A data asset to be filled. Its enable hook runs in the game only.</summary>
    public T Data<T>(string name, Action<T>? fill = null) where T : DataAsset
    {
        var asset = (T)Activator.CreateInstance(typeof(T), nonPublic: true)!;
        asset.Name = name;
        fill?.Invoke(asset);
        return asset;
    }

    /// <summary>Reads a source file; when it changes, this piece is stale.</summary>
    public byte[] Read(string file)
    {
        byte[] content = System.IO.File.ReadAllBytes(file);
        _state.Inputs[file] = ContentHash.Of(content).ToString();
        return content;
    }

    /// <summary>
    /// An asset that another piece made, by its name there. What refers to it in this piece's bundles finds it in the other's.
    /// </summary>
    public T From<TPiece, T>(string assetName) where TPiece : ContentPiece where T : class
    {
        PieceState other = _build.EnsureBuilt(typeof(TPiece));
        _state.Uses[AssetsBuild.NameOf(typeof(TPiece))] = other.OutputHash;
        foreach (ContentBundle bundle in _build.Open(other))
            if (bundle.Load<T>(assetName) is { } found) return found;
        throw new KeyNotFoundException($"{typeof(TPiece).Name} made no {typeof(T).Name} called {assetName}");
    }

    /// <summary>
    /// Writes everything into the folder. Files that come out as they were keep their old date. Windows replaces none that is open, and whoever
    /// loads an asset opens all resources.
    /// </summary>
    internal void Save(string folder)
    {
        foreach ((BundleWriter writer, string file, bool isListed, DownloadableDataDownloadType arrival) in _bundles)
        {
            _files.Add(file, writer.Write());
            _state.Bundles.Add(new BundleState(writer.Name, file, writer.Hash.ToString(), writer.CheckSum, [.. writer.Dependencies],
                isListed, arrival));
            _state.EmptyReferences.AddRange(writer.EmptyReferences);
            if (arrival != DownloadableDataDownloadType.PreInstalled) _files.Add($"{file}.manifest", TextManifest(writer));
        }
        Resources.Close();
        foreach ((string file, byte[] content) in _files)
        {
            string path = ContentFolder.GetPathWithin(folder, file) ?? throw new ArgumentException($"{file} lies outside of the content folder");
            _state.Outputs[file] = ContentHash.Of(content).ToString();
            try
            {
                if (!System.IO.File.Exists(path) || !System.IO.File.ReadAllBytes(path).AsSpan().SequenceEqual(content)) SafeFile.Write(path, content);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                throw new UnwritableContentException(folder, error);
            }
        }
    }

    /// <summary>What the game reads before it fetches a bundle: the check sum in the second line, the hash in the sixth.</summary>
    private static byte[] TextManifest(BundleWriter writer) => System.Text.Encoding.ASCII.GetBytes(
        $"ManifestFileVersion: 0\nCRC: {writer.CheckSum}\nHashes:\n  AssetFileHash:\n    serializedVersion: 2\n    Hash: {writer.Hash}\n");

    private BundleWriter Begin(string name, string file, bool isListed,
        DownloadableDataDownloadType arrival = DownloadableDataDownloadType.PreInstalled)
    {
        var writer = new BundleWriter(name);
        _bundles.Add((writer, file, isListed, arrival));
        return writer;
    }
}
