using System.Collections;

namespace Zorvik.Common;

/// <summary>Called when a reference has finished loading.</summary>
public delegate void LoadDelegate(IAsyncRef reference);

/// <summary>
/// A reference to a content bundle, which stays open while references exist. Store the reference in a field, because a garbage-collected reference no
/// longer counts.
/// </summary>
public sealed class IAsyncRef
{
    private readonly bool _noDependency;
    private string _filePath = "";
    private bool _persistantResource;
    private AsyncResource? _resource;
    private LoadDelegate? _loadedEvent;

    public IAsyncRef() { }

    /// <param name="noDependency">Whether to load the bundle without those that it depends on.</param>
    public IAsyncRef(bool noDependency) => _noDependency = noDependency;

    public IAsyncRef(AsyncRefContainer container) => container.AddReference(this);

    /// <summary>
    /// Raised when the bundle has finished loading, successfully or not. Not raised if the reference was already attached to this bundle.
    /// </summary>
    public event LoadDelegate Loaded
    {
        add => _loadedEvent += value;
        remove => _loadedEvent -= value;
    }

    public static IAsyncResourceManager Manager => IAsyncResourceManager.Instance;

    /// <summary>The bundle's path in lower case. Changes take effect with the next load.</summary>
    public string FilePath
    {
        get => _filePath;
        set => _filePath = value.ToLowerInvariant();
    }

    /// <summary>Whether loaded assets outlive the bundle. Setting it to false doesn't change a resource that is already attached.</summary>
    public bool PersistantResource
    {
        get => _persistantResource;
        set
        {
            _persistantResource = value;
            if (value && _resource is not null)
                _resource.Persistant = true;
        }
    }

    public bool NoDependency => _noDependency;
    public bool IsLevel { get; set; }
    public AsyncResource? Resource => _resource;
    public EngineObject? Asset => _resource?.Asset;

    public override string ToString() => _filePath;

    /// <summary>Returns a routine that attaches the reference to its bundle, and loads the bundle if needed.</summary>
    public IEnumerator LoadAsync() => Manager.LoadReferenceAsyncRoutine(this);

    /// <summary>Releases the bundle. The reference can be loaded again.</summary>
    public void Unref()
    {
        _resource?._RemoveReference(this);
        _resource = null;
    }

    public void _FireLoadedEvent()
    {
        Utils.InvokeEach(_loadedEvent.Alive, handler => handler(this));
    }

    public void _SetResource(AsyncResource? resource) => _resource = resource;
}
