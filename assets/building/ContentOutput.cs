using Zorvik.DownloadableData;

namespace Zorvik.Assets;

/// <summary>Collects the output of a piece of content, and provides the assets of others.</summary>
public sealed class ContentOutput
{
    private readonly AssetsBuild _build;
    private readonly PieceState _state;
    private readonly string _name;
    private readonly List<(BundleWriter Writer, string File, bool IsListed, DownloadableDataDownloadType Arrival)> _bundles = [];
    private readonly Dictionary<string, byte[]> _files = [];
    private BundleWriter? _resources;

    internal ContentOutput(AssetsBuild build, string name, PieceState state) => (_build, _name, _state) = (build, name, state);

    /// <summary>Creates a content bundle. The game uses its path in lower case.</summary>
    /// <param name="arrival">How players get the bundle: with the game or as a download.</param>
    public BundleWriter Bundle(string path, DownloadableDataDownloadType arrival = DownloadableDataDownloadType.PreInstalled)
    {
        path = path.ToLowerInvariant();
        if (arrival == DownloadableDataDownloadType.PreInstalled)
            return Begin(path, $"{ContentPaths.Bundles}/{path}", isListed: true);
        string name = Path.GetFileName(path);
        string? other = _build.FindDownload(name, except: _name)
            ?? _bundles
                .Find(bundle => bundle.Arrival != DownloadableDataDownloadType.PreInstalled && Path.GetFileName(bundle.File) == name)
                .File;
        if (other is not null)
            throw new ArgumentException($"{path} would overwrite {other} in the player's downloads");
        return Begin(path, $"{ContentPaths.Downloads}/{path}", isListed: true, arrival);
    }

    /// <summary>
    /// Creates a content bundle with one asset, which is named like the bundle's file. The parts are loaded together with the asset.
    /// </summary>
    public void Bundle(string path, EngineObject asset, params ReadOnlySpan<EngineObject> parts) =>
        Bundle(path).Add(Path.GetFileNameWithoutExtension(path).ToLowerInvariant(), asset, parts);

    /// <summary>Adds a built-in resource, which is loaded by its path.</summary>
    public void Resource(string path, EngineObject asset, params ReadOnlySpan<EngineObject> parts)
    {
        string bundle = ContentPaths.ResourcesOf(_name);
        _resources ??= Begin(bundle, bundle + ContentFolder.BundleExtension, isListed: false);
        _resources.Add(path, asset, parts);
    }

    /// <summary>Adds a built-in scene, which is loaded by its path or name.</summary>
    public void Scene(string path, params ReadOnlySpan<SceneObject> roots) =>
        Begin($"scenes/{path}", $"{ContentFolder.ScenesFolder}/{path}{ContentFolder.BundleExtension}", isListed: false)
            .AddScene(path, roots);

    /// <summary>Adds a file as it is, such as a database or a table for the services.</summary>
    public void File(string path, byte[] content) => _files.Add(path, content);

    /// <summary>Creates a data asset to be filled. Its enable hook only runs in the game.</summary>
    public T Data<T>(string name, Action<T>? fill = null)
        where T : DataAsset
    {
        var asset = (T)Activator.CreateInstance(typeof(T), nonPublic: true)!;
        asset.Name = name;
        fill?.Invoke(asset);
        return asset;
    }

    /// <summary>Reads a source file. The piece is rebuilt when it changes.</summary>
    public byte[] Read(string file)
    {
        byte[] content = System.IO.File.ReadAllBytes(file);
        _state.Inputs[file] = ContentHash.Of(content).ToString();
        return content;
    }

    /// <summary>Returns an asset of another piece. This piece only stores a reference to the asset.</summary>
    public T From<TPiece, T>(string assetName)
        where TPiece : ContentPiece
        where T : class
    {
        PieceState other = _build.EnsureBuilt(typeof(TPiece));
        _state.Uses[AssetsBuild.NameOf(typeof(TPiece))] = other.OutputHash;
        foreach (ContentBundle bundle in _build.Open(other))
            if (bundle.Load<T>(assetName) is { } found)
                return found;
        throw new KeyNotFoundException($"{typeof(TPiece).Name} has no {typeof(T).Name} named {assetName}");
    }

    /// <summary>
    /// Writes all output to the folder. First closes the bundles that <see cref="Resources"/> has open, because Windows can't replace open files.
    /// </summary>
    internal void Save(string folder)
    {
        foreach ((BundleWriter writer, string file, bool isListed, DownloadableDataDownloadType arrival) in _bundles)
        {
            _files.Add(file, writer.Write());
            _state.Bundles.Add(
                new BundleState(writer.Name, file, writer.Hash.ToString(), writer.CheckSum, [.. writer.Dependencies], isListed, arrival)
            );
            _state.EmptyReferences.AddRange(writer.EmptyReferences);
            if (arrival != DownloadableDataDownloadType.PreInstalled)
                _files.Add($"{file}.manifest", TextManifest(writer));
        }
        Resources.Close();
        foreach ((string file, byte[] content) in _files)
        {
            string path = ContentFolder.GetPathWithin(folder, file) ?? throw new ArgumentException($"{file} is outside the content folder");
            _state.Outputs[file] = ContentHash.Of(content).ToString();
            try
            {
                if (!System.IO.File.Exists(path) || !System.IO.File.ReadAllBytes(path).AsSpan().SequenceEqual(content))
                    SafeFile.Write(path, content);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                throw new UnwritableContentException(folder, error);
            }
        }
    }

    /// <summary>Returns the text file that the game reads before it downloads a bundle. The check sum is in line 2, the hash in line 6.</summary>
    private static byte[] TextManifest(BundleWriter writer) =>
        System.Text.Encoding.ASCII.GetBytes(
            $"ManifestFileVersion: 0\nCRC: {writer.CheckSum}\nHashes:\n  AssetFileHash:\n    serializedVersion: 2\n    Hash: {writer.Hash}\n"
        );

    private BundleWriter Begin(
        string name,
        string file,
        bool isListed,
        DownloadableDataDownloadType arrival = DownloadableDataDownloadType.PreInstalled
    )
    {
        var writer = new BundleWriter(name);
        _bundles.Add((writer, file, isListed, arrival));
        return writer;
    }
}
