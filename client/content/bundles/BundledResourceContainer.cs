namespace Zorvik.UI;

/// <summary>State of an asset that is loaded from a bundle.</summary>
public enum BundledResourceContainerInternalState
{
    NotInitialized = 0,
    Unloaded = 1,
    AsyncLoading = 2,
    Loaded = 3,

    /// <summary>Idle after a load that failed or was cancelled.</summary>
    Unloading = 4,

    /// <summary>Cancelled while the bundle is still loading.</summary>
    WaitingLoadToReset = 5,
}

/// <summary>Loads and unloads an asset from a bundle. The asset can't be used after it has been unloaded.</summary>
public abstract class BundledAssetContainer<T> : IDeletable
    where T : EngineObject
{
    private readonly string _rawPath;
    private readonly string _kind;
    private BundledResourceContainerInternalState _currentState = BundledResourceContainerInternalState.Unloaded;
    private IAsyncRef? _internalRef;
    private T? _loadedAsset;
    private Listeners<Action<T>> _loadedEvent;

    private protected BundledAssetContainer(string rawPath, string kind, Action<T>? onLoaded)
    {
        _rawPath = rawPath;
        _kind = kind;
        _loadedEvent.Add(onLoaded);
    }

    private protected T? Asset => _loadedAsset.Alive;
    private protected string RawPath => _rawPath;

    /// <summary>Whether the asset is being loaded. Stays true if the loaded asset has the wrong type.</summary>
    public bool IsLoading => _currentState == BundledResourceContainerInternalState.AsyncLoading;

    public void UnloadResource()
    {
        if (_currentState == BundledResourceContainerInternalState.AsyncLoading)
            _currentState = BundledResourceContainerInternalState.WaitingLoadToReset;
        else if (_currentState != BundledResourceContainerInternalState.Loaded)
            LogProblem($"{_kind} loader is not loaded right now ! You cannot unload it !");
        else
        {
            _loadedAsset = null;
            _internalRef?.Unref();
            _currentState = BundledResourceContainerInternalState.Unloaded;
        }
    }

    /// <summary>Releases all resources. The container can't be used afterwards.</summary>
    public void Delete()
    {
        _loadedAsset = null;
        DropReference();
        _loadedEvent = default;
    }

    private protected void Load()
    {
        switch (_currentState)
        {
            case BundledResourceContainerInternalState.WaitingLoadToReset:
                _currentState = BundledResourceContainerInternalState.AsyncLoading;
                break;
            case BundledResourceContainerInternalState.Unloaded or BundledResourceContainerInternalState.Unloading:
                _currentState = BundledResourceContainerInternalState.AsyncLoading;
                DropReference();
                _internalRef = new IAsyncRef { FilePath = _rawPath };
                _internalRef.Loaded += OnAsyncRefLoaded;
                RoutineManager.Start(_internalRef.LoadAsync());
                break;
            default:
                LogProblem($"{_kind} loader already loaded or loading ! You cannot ask for a load once more. You have to unload it first.");
                break;
        }
    }

    private protected void AddLoadedListener(Action<T> handler) => _loadedEvent.Add(handler);

    private protected void RemoveLoadedListener(Action<T> handler) => _loadedEvent.Remove(handler);

    private void OnAsyncRefLoaded(IAsyncRef reference)
    {
        if (_currentState == BundledResourceContainerInternalState.WaitingLoadToReset || reference.Asset == null)
        {
            _currentState = BundledResourceContainerInternalState.Unloading;
            reference.Unref();
        }
        else if (reference.Asset is T asset)
        {
            _loadedAsset = asset;
            _currentState = BundledResourceContainerInternalState.Loaded;
            _loadedEvent.Alive?.Invoke(asset);
        }
        else
            LogProblem($"Bundle used for loading this {_kind.ToLowerInvariant()} havent correct Type ! Bundle path : {reference.FilePath}");
    }

    private void DropReference()
    {
        if (_internalRef is null)
            return;
        _internalRef.Loaded -= OnAsyncRefLoaded;
        _internalRef.Unref();
        _internalRef = null;
    }

    private void LogProblem(string message) => Logger.LogError(GetType().Name, message);
}

/// <inheritdoc/>
public sealed class BundledResourceContainer<T>(string resourceBundleRawPath, Action<T>? onResourceLoaded = null)
    : BundledAssetContainer<T>(resourceBundleRawPath, "Resource", onResourceLoaded)
    where T : EngineObject
{
    public event Action<T> ResourceLoaded
    {
        add => AddLoadedListener(value);
        remove => RemoveLoadedListener(value);
    }

    public T? ContainedResource => Asset;
    public string ResourceBundleRawPath => RawPath;

    public void LoadResource() => Load();
}

/// <inheritdoc/>
public sealed class BundledRessourceContainer<T>(string ressourceBundleRawPath, Action<T>? onRessourceLoaded = null)
    : BundledAssetContainer<T>(ressourceBundleRawPath, "Ressource", onRessourceLoaded)
    where T : EngineObject
{
    public event Action<T> RessourceLoaded
    {
        add => AddLoadedListener(value);
        remove => RemoveLoadedListener(value);
    }

    public T? ContainedRessource => Asset;

    public void LoadRessource() => Load();
}
