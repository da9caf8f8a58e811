using System.Collections;

namespace Zorvik.Common;

/// <summary>
/// Loads content bundles for whoever holds a reference to one: each bundle once, however many ask, and closed soon after the last has let
/// go.
/// </summary>
public abstract partial class IAsyncResourceManager : DataAsset
{
    public const string AsyncResourceManagerResourceFilePath = "Singletons/Singleton_AsyncResourceManager";

    /// <summary>Seconds that a bundle stays open without anyone who needs it.</summary>
    private const float IdleTime = 0.1f;
    private const float SecondsBetweenListings = 60f;

    private static IAsyncResourceManager? _instance;
    private static float _timeSinceLastResourceCheckDebug = SecondsBetweenListings;

    // The resources by path, and in the order in which they were first asked for.
    private readonly Dictionary<string, AsyncResource> _resourcesMap = [];
    private readonly List<AsyncResource> _resources = [];
    private readonly List<string> _removedResourcesPaths = [];

    private Listeners<Action<List<string>>> _resourceRemovedEvent;
    private Listeners<Action<AsyncResource>> _preRemoveResourceEvent;

    static IAsyncResourceManager() => GameLoop.Ended += static () => DestroyNow(_instance);

    /// <summary>Tells which bundles have just been closed. The list is used again: copy what is to be kept.</summary>
    public event Action<List<string>> ResourceRemoved
    {
        add => _resourceRemovedEvent.Add(value);
        remove => _resourceRemovedEvent.Remove(value);
    }

    /// <summary>Tells of each resource before it is unloaded.</summary>
    public event Action<AsyncResource> PreRemoveResourceEvent
    {
        add => _preRemoveResourceEvent.Add(value);
        remove => _preRemoveResourceEvent.Remove(value);
    }

    /// <summary>The manager that ships with the game. Null only when content lacks it, and then no bundle loads.</summary>
    public static IAsyncResourceManager Instance
    {
        get
        {
            if (_instance == null) _instance = Resources.Load<IAsyncResourceManager>(AsyncResourceManagerResourceFilePath);
            return _instance!;
        }
    }

    public static bool HasInstance => _instance != null;

    /// <summary>The path as references write it: in lower case.</summary>
    public bool HasResource(string filePath) => _resourcesMap.ContainsKey(filePath);

    /// <summary>The resource of a path, made when there is none.</summary>
    public AsyncResource _GetResource(string filePath)
    {
        if (_resourcesMap.TryGetValue(filePath, out AsyncResource? resource)) return resource;
        resource = new AsyncResource(filePath);
        _resourcesMap.Add(filePath, resource);
        _resources.Add(resource);
        return resource;
    }

    /// <summary>
    /// Starts every reference that is registered on an object or below it, and waits until all have ended loading, well or not.
    /// </summary>
    public static IEnumerator WaitLoaded(SceneObject sceneObject)
    {
        AsyncRefContainer[] containers = sceneObject.GetComponentsInChildren<AsyncRefContainer>(includeInactive: true);
        foreach (AsyncRefContainer container in containers)
            foreach (IAsyncRef? reference in container.ResourceRefs)
                if (reference is not null) RoutineManager.Start(reference.LoadAsync());

        bool isLoading;
        do
        {
            isLoading = false;
            foreach (AsyncRefContainer container in containers)
            {
                // It has let go of its references, and nobody will load them again.
                if (container == null) continue;
                foreach (IAsyncRef? reference in container.ResourceRefs)
                {
                    // One without a resource was released meanwhile, as a car does once its parts are merged.
                    if (reference?.Resource is not { Status: AsyncResourceStatus.Loading }) continue;
                    isLoading = true;
                    yield return null;
                }
            }
        }
        while (isLoading);
        yield return null;
    }

    public static void RemoveUnusedResources()
    {
        if (HasInstance) _instance!.RemoveUnusedResources(IdleTime);
    }

    /// <summary>
    /// Closes one bundle at most: the first that nobody needs, once it has been idle for longer than the given seconds. Those behind it
    /// wait.
    /// </summary>
    public void RemoveUnusedResources(float unusedTime)
    {
        _removedResourcesPaths.Clear();
        for (int i = 0; i < _resources.Count; i++)
        {
            AsyncResource resource = _resources[i];
            resource._RemoveInvalidReferences();
            if (resource.Status == AsyncResourceStatus.Loading || resource._HasReferences()) continue;
            if (Clock.FixedTime - resource._UnrefTime > unusedTime) RemoveResource(resource.FilePath);
            break;
        }
        RaiseRemoved();
    }

    /// <summary>Unloads a resource whoever holds it. One that is still loading is unloaded when that ends.</summary>
    public bool RemoveResource(string filePath)
    {
        if (!_resourcesMap.TryGetValue(filePath, out AsyncResource? resource)) return false;
        if (EnableLog) Log.Info($"Unloaded asset bundle: {filePath}");
        Utils.InvokeEach(_preRemoveResourceEvent.Alive, handler => handler(resource));
        _removedResourcesPaths.Add(filePath);
        if (resource.Status != AsyncResourceStatus.Loading) resource._Unload();
        _resourcesMap.Remove(filePath);
        _resources.Remove(resource);
        return true;
    }

    public void RemoveAllResources()
    {
        _removedResourcesPaths.Clear();
        for (int i = _resources.Count - 1; i >= 0; i--)
            if (i < _resources.Count) RemoveResource(_resources[i].FilePath);
        RaiseRemoved();
    }

    /// <summary>Lists the resources once a minute, for a debugging tool that calls it each frame.</summary>
    public void UpdateCheckResourceLog()
    {
        _timeSinceLastResourceCheckDebug += Clock.FrameTime;
        if (_timeSinceLastResourceCheckDebug <= SecondsBetweenListings) return;
        _timeSinceLastResourceCheckDebug -= SecondsBetweenListings;
        foreach ((string key, AsyncResource resource) in _resourcesMap)
            Logger.Log(GetType().Name, $"Async Resource Key : {key} | Value : {resource.FilePath}");
    }

    protected override void OnEnable() => SceneUpdateManager.UpdateEvent += RemoveUnusedResources;
    protected override void OnDestroy() => SceneUpdateManager.UpdateEvent -= RemoveUnusedResources;

    private void RaiseRemoved()
    {
        if (_removedResourcesPaths.Count > 0) Utils.InvokeEach(_resourceRemovedEvent.Alive, handler => handler(_removedResourcesPaths));
    }
}
