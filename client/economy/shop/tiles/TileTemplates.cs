namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>Loads the templates of tiles, each only once.</summary>
internal sealed class TileTemplates
{
    private readonly Dictionary<string, IAsyncRef> _references = [];

    /// <param name="arrived">Called when loading has ended, even if it has failed.</param>
    public void LoadTemplate(string path, Action<IAsyncRef> arrived)
    {
        bool isNew = !_references.TryGetValue(path, out IAsyncRef? reference);
        if (isNew)
        {
            reference = new IAsyncRef { FilePath = path };
            _references.Add(path, reference);
        }
        if (reference!.Resource?.Status is AsyncResourceStatus.Loaded or AsyncResourceStatus.LoadingFailed)
        {
            arrived(reference);
            return;
        }
        reference.Loaded += Tell;
        if (isNew)
            RoutineManager.Start(reference.LoadAsync());

        void Tell(IAsyncRef loaded)
        {
            loaded.Loaded -= Tell;
            if (_references.ContainsValue(loaded))
                arrived(loaded);
        }
    }

    public void Release()
    {
        foreach (IAsyncRef reference in _references.Values)
            reference.Unref();
        _references.Clear();
    }

    /// <summary>Creates a tile in front of everything else in its slot. Returns null if the template can't be used.</summary>
    public static IShopTile? CreateTile(IAsyncRef asyncRef, UiRect place, string tag)
    {
        SceneObject? copy = asyncRef.Asset == null ? null : asyncRef.InstantiateAsset<SceneObject>();
        if (copy == null || copy.GetComponent<IShopTile>() is not { } tile)
        {
            Logger.LogError(tag, $"Failed to instantiate tile from async ref: {asyncRef.FilePath}");
            EngineObject.Destroy(copy);
            return null;
        }
        tile.Transform.SetParent(place, keepWorldPlace: false);
        tile.Transform.SetAsLastSibling();
        tile.Transform.LocalScale = Vector3.One;
        return tile;
    }
}
