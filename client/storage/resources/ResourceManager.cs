/// <summary>Loads built-in assets and counts their uses. Releases an asset soon after its last use has ended.</summary>
public sealed class ResourceManager : Singleton<ResourceManager>
{
    private const float CleanResourcesDelayInSeconds = 3f;

    /// <summary>Maximum number of assets to unload at once, as unloading many would delay the frame.</summary>
    private const int MaxResourcesToClean = 15;

    private readonly Dictionary<string, Resource> _resourceList = [];
    private readonly Dictionary<EngineObject, string> _filePaths = new(ReferenceEqualityComparer.Instance);
    private readonly List<Resource> _resourcesToUnload = [];
    private float _sinceCleaning;

    /// <summary>An asset that was requested by its path, with the number of its users. Missing assets have an entry too.</summary>
    public sealed class Resource(string filePath, EngineObject? resourceObject)
    {
        private int _refCount;

        public string FilePath { get; } = filePath;
        public EngineObject? ResourceObject { get; set; } = resourceObject;

        public int RefCount
        {
            get => _refCount;
            set => _refCount = Math.Max(0, value);
        }
    }

    /// <summary>
    /// Returns an asset, or null if it doesn't exist. Each call needs a matching <see cref="DisposeResource(string)"/>, even if it returned null.
    /// </summary>
    public T? GetResource<T>(string filePath)
        where T : EngineObject
    {
        if (!_resourceList.TryGetValue(filePath, out Resource? resource))
        {
            resource = new Resource(filePath, Resources.Load<T>(filePath));
            _resourceList.Add(filePath, resource);
            if (resource.ResourceObject != null)
                _filePaths[resource.ResourceObject] = filePath;
        }
        _resourcesToUnload.Remove(resource);
        resource.RefCount++;
        return resource.ResourceObject as T;
    }

    public void DisposeResource(string filePath)
    {
        if (!_resourceList.TryGetValue(filePath, out Resource? resource))
            return;
        resource.RefCount--;
        if (resource.RefCount == 0 && !_resourcesToUnload.Contains(resource))
            _resourcesToUnload.Add(resource);
    }

    public void DisposeResource(EngineObject? resource)
    {
        if (resource is not null && _filePaths.TryGetValue(resource, out string? filePath))
            DisposeResource(filePath);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFrame()
    {
        _sinceCleaning += Clock.FrameTime;
        if (_sinceCleaning < CleanResourcesDelayInSeconds)
            return;
        _sinceCleaning = 0f;
        int count = Math.Min(_resourcesToUnload.Count, MaxResourcesToClean);
        for (int i = 0; i < count; i++)
            CleanResource(_resourcesToUnload[i]);
        _resourcesToUnload.RemoveRange(0, count);
    }

    private void CleanResource(Resource resource)
    {
        _resourceList.Remove(resource.FilePath);
        if (resource.ResourceObject is not { } asset)
            return;
        _filePaths.Remove(asset);
        resource.ResourceObject = null;
    }
}
