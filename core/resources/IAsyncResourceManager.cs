using System.Collections;

namespace Zorvik.Common;

/// <summary>Loads content bundles. Each bundle is loaded once, and closed soon after its last reference was released.</summary>
public abstract partial class IAsyncResourceManager : DataAsset
{
    public const string AsyncResourceManagerResourceFilePath = "Singletons/Singleton_AsyncResourceManager";

    /// <summary>Seconds that a bundle stays open without references.</summary>
    private const float IdleTime = 0.1f;
    private const float SecondsBetweenListings = 60f;

    private static IAsyncResourceManager? _instance;
    private static float _timeSinceLastResourceCheckDebug = SecondsBetweenListings;

    // The resources by path, and in the order of their first request.
    private readonly Dictionary<string, AsyncResource> _resourcesMap = [];
    private readonly List<AsyncResource> _resources = [];
    private readonly List<string> _removedResourcesPaths = [];

    private Listeners<Action<List<string>>> _resourceRemovedEvent;
    private Listeners<Action<AsyncResource>> _preRemoveResourceEvent;

    static IAsyncResourceManager() => GameLoop.Ended += static () => DestroyNow(_instance);

    /// <summary>Raised with the paths of resources that have just been removed. The list is reused: copy it if you need it later.</summary>
    public event Action<List<string>> ResourceRemoved
    {
        add => _resourceRemovedEvent.Add(value);
        remove => _resourceRemovedEvent.Remove(value);
    }

    /// <summary>Raised before a resource is unloaded.</summary>
    public event Action<AsyncResource> PreRemoveResourceEvent
    {
        add => _preRemoveResourceEvent.Add(value);
        remove => _preRemoveResourceEvent.Remove(value);
    }

    /// <summary>The manager from the game's resources; null if content has no manager.</summary>
    public static IAsyncResourceManager Instance
    {
        get
        {
            if (_instance == null)
                _instance = Resources.Load<IAsyncResourceManager>(AsyncResourceManagerResourceFilePath);
            return _instance!;
        }
    }

    public static bool HasInstance => _instance != null;

    /// <summary>Returns whether the manager has a resource for this path, loaded or not. The path must be in lower case.</summary>
    public bool HasResource(string filePath) => _resourcesMap.ContainsKey(filePath);

    /// <summary>Returns the resource of a path. Creates it if needed.</summary>
    public AsyncResource _GetResource(string filePath)
    {
        if (_resourcesMap.TryGetValue(filePath, out AsyncResource? resource))
            return resource;
        resource = new AsyncResource(filePath);
        _resourcesMap.Add(filePath, resource);
        _resources.Add(resource);
        return resource;
    }

    /// <summary>Loads all bundle references of an object and its children. Waits until they have finished, successfully or not.</summary>
    public static IEnumerator WaitLoaded(SceneObject sceneObject)
    {
        AsyncRefContainer[] containers = sceneObject.GetComponentsInChildren<AsyncRefContainer>(includeInactive: true);
        foreach (AsyncRefContainer container in containers)
        {
            foreach (IAsyncRef? reference in container.ResourceRefs)
                if (reference is not null)
                    RoutineManager.Start(reference.LoadAsync());
        }

        bool isLoading;
        do
        {
            isLoading = false;
            foreach (AsyncRefContainer container in containers)
            {
                // The container was destroyed. Its references are released and won't be loaded again.
                if (container == null)
                    continue;
                foreach (IAsyncRef? reference in container.ResourceRefs)
                {
                    // The resource is null if the reference was released in the meantime.
                    if (reference?.Resource is not { Status: AsyncResourceStatus.Loading })
                        continue;
                    isLoading = true;
                    yield return null;
                }
            }
        } while (isLoading);
        yield return null;
    }

    public static void RemoveUnusedResources()
    {
        if (HasInstance)
            _instance!.RemoveUnusedResources(IdleTime);
    }

    /// <summary>Closes at most one bundle that has had no references for longer than the given seconds.</summary>
    public void RemoveUnusedResources(float unusedTime)
    {
        _removedResourcesPaths.Clear();
        for (int i = 0; i < _resources.Count; i++)
        {
            AsyncResource resource = _resources[i];
            resource._RemoveInvalidReferences();
            if (resource.Status == AsyncResourceStatus.Loading || resource._HasReferences())
                continue;
            if (Clock.FixedTime - resource._UnrefTime > unusedTime)
                RemoveResource(resource.FilePath);
            break;
        }
        RaiseRemoved();
    }

    /// <summary>Unloads a resource, even if there are references to it. A resource that is still loading is unloaded when it has finished.</summary>
    public bool RemoveResource(string filePath)
    {
        if (!_resourcesMap.TryGetValue(filePath, out AsyncResource? resource))
            return false;
        if (EnableLog)
            Log.Info($"Unloaded asset bundle: {filePath}");
        Utils.InvokeEach(_preRemoveResourceEvent.Alive, handler => handler(resource));
        _removedResourcesPaths.Add(filePath);
        if (resource.Status != AsyncResourceStatus.Loading)
            resource._Unload();
        _resourcesMap.Remove(filePath);
        _resources.Remove(resource);
        return true;
    }

    public void RemoveAllResources()
    {
        _removedResourcesPaths.Clear();
        for (int i = _resources.Count - 1; i >= 0; i--)
            if (i < _resources.Count)
                RemoveResource(_resources[i].FilePath);
        RaiseRemoved();
    }

    /// <summary>Logs all resources once per minute. Must be called every frame.</summary>
    public void UpdateCheckResourceLog()
    {
        _timeSinceLastResourceCheckDebug += Clock.FrameTime;
        if (_timeSinceLastResourceCheckDebug <= SecondsBetweenListings)
            return;
        _timeSinceLastResourceCheckDebug -= SecondsBetweenListings;
        foreach ((string key, AsyncResource resource) in _resourcesMap)
            Logger.Log(GetType().Name, $"Async Resource Key : {key} | Value : {resource.FilePath}");
    }

    protected override void OnEnable() => SceneUpdateManager.UpdateEvent += RemoveUnusedResources;

    protected override void OnDestroy() => SceneUpdateManager.UpdateEvent -= RemoveUnusedResources;

    private void RaiseRemoved()
    {
        if (_removedResourcesPaths.Count > 0)
            Utils.InvokeEach(_resourceRemovedEvent.Alive, handler => handler(_removedResourcesPaths));
    }
}
