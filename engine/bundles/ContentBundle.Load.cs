namespace Engine;

public sealed partial class ContentBundle
{
    public bool Contains(string assetName) => _byName.ContainsKey(assetName);

    /// <summary>Loads an asset, or returns null if there is none. If T is a component type, returns this component of a template.</summary>
    /// <param name="assetName">The full name, or the part after the last slash. Case is ignored.</param>
    public T? Load<T>(string assetName)
        where T : class
    {
        return Load(assetName, typeof(T)) as T;
    }

    public EngineObject? Load(string assetName, Type type) => Run(new AssetLoading(this, FindDocuments(assetName), type)).Asset;

    /// <summary>Loads all objects of a type, whether they are assets or parts of assets.</summary>
    public T[] LoadAll<T>()
        where T : EngineObject
    {
        return [.. Run(new AssetLoading(this, FindNamedDocuments(), typeof(T))).All.Cast<T>()];
    }

    public AssetLoading LoadInBackground<T>(string assetName)
        where T : class
    {
        return Begin(new AssetLoading(this, FindDocuments(assetName), typeof(T)));
    }

    public AssetLoading LoadAllInBackground<T>()
        where T : EngineObject
    {
        return Begin(new AssetLoading(this, FindNamedDocuments(), typeof(T)));
    }

    /// <summary>Returns whether the bundle has an asset with this full name. The part after the last slash isn't enough.</summary>
    internal bool ContainsExactly(string path) =>
        _byName.TryGetValue(path, out StoredDocument? document) && path.Length == document.Name!.Length;

    internal StoredDocument DocumentAt(int index) => _documents[index];

    internal StoredDocument? FindScene(string pathOrName) =>
        Array.Find(_documents, document =>
            document.ScenePath is { } path
            && (
                string.Equals(path, pathOrName, StringComparison.OrdinalIgnoreCase)
                || string.Equals(Scenes.NameOf(path), pathOrName, StringComparison.OrdinalIgnoreCase)
            )
        );

    /// <summary>Returns the asset and its parts, or an empty list if the bundle has no such asset.</summary>
    private List<StoredDocument> FindDocuments(string assetName)
    {
        if (IsDestroyed)
            throw new ObjectDisposedException(Name, "The bundle is closed");
        if (!_byName.TryGetValue(assetName, out StoredDocument? main))
            return [];
        return [main, .. _documents.Where(document => document.PartOf == main.Index)];
    }

    private List<StoredDocument> FindNamedDocuments() => [.. _documents.Where(static document => document.Name is not null)];

    private static AssetLoading Run(AssetLoading loading)
    {
        loading.Complete();
        return loading;
    }
}

/// <summary>Assets that are being loaded from a bundle.</summary>
public sealed class AssetLoading : LoadOperation
{
    private readonly List<StoredDocument> _documents;
    private readonly Type _type;
    private readonly DocumentsLoad _load;

    internal AssetLoading(ContentBundle bundle, List<StoredDocument> documents, Type type)
    {
        _documents = documents;
        _type = type;
        _load = new DocumentsLoad(bundle, documents);
    }

    /// <summary>The first asset of the requested type, or null.</summary>
    public EngineObject? Asset => All.Count > 0 ? All[0] : null;

    /// <summary>All objects of the requested type. Each asset comes before its parts.</summary>
    public IReadOnlyList<EngineObject> All { get; private set; } = [];

    private protected override float Prepared => _load.Prepared;

    private protected override void Prepare() => _load.Prepare();

    private protected override void Finish()
    {
        _load.Finish();
        All = [.. _documents.Select(document => DocumentLoad.Fit(document.Loaded, _type)).OfType<EngineObject>()];
        _load.Release();
    }
}
