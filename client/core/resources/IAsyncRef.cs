using System.Collections;

namespace Zorvik.Common;

/// <summary>Hears which reference has finished loading.</summary>
public delegate void LoadDelegate(IAsyncRef reference);

/// <summary>
/// A holder's claim on a content bundle. The bundle stays open while anyone holds such a reference: keep it in a field, for a dropped one
/// ends its claim as surely as <see cref="Unref"/> does.
/// </summary>
public sealed class IAsyncRef
{
    private readonly bool _noDependency;
    private string _filePath = "";
    private bool _persistantResource;
    private AsyncResource? _resource;
    private LoadDelegate? _loadedEvent;

    public IAsyncRef()
    {
    }

    /// <param name="noDependency">Leaves the bundles that this one depends on to someone else.</param>
    public IAsyncRef(bool noDependency) => _noDependency = noDependency;

    public IAsyncRef(AsyncRefContainer container) => container.AddReference(this);

    /// <summary>Raised when the reference is attached to another resource and that has ended loading, well or not.</summary>
    public event LoadDelegate Loaded
    {
        add => _loadedEvent += value;
        remove => _loadedEvent -= value;
    }

    public static IAsyncResourceManager Manager => IAsyncResourceManager.Instance;

    /// <summary>The bundle's path, in lower case. A new one counts from the next load on.</summary>
    public string FilePath
    {
        get => _filePath;
        set => _filePath = value.ToLowerInvariant();
    }

    /// <summary>Asks that loaded assets outlive the bundle. For a resource that is attached already there is no way back.</summary>
    public bool PersistantResource
    {
        get => _persistantResource;
        set
        {
            _persistantResource = value;
            if (value && _resource is not null) _resource.Persistant = true;
        }
    }

    public bool NoDependency => _noDependency;
    public bool IsLevel { get; set; }
    public AsyncResource? Resource => _resource;
    public EngineObject? Asset => _resource?.Asset;

    public override string ToString() => _filePath;

    /// <summary>The routine that attaches this reference to the bundle of its path, and loads that bundle if nobody has.</summary>
    public IEnumerator LoadAsync() => Manager.LoadReferenceAsyncRoutine(this);

    /// <summary>Ends the claim. The reference can be loaded again.</summary>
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
