/// <summary>Keeps bundles loaded while the component is enabled.</summary>
public class AsyncRefAutoLoader : AsyncRefContainer
{
    [Authored]
    internal List<string> _asyncRefPaths = [];

    private readonly List<IAsyncRef> _asyncRefs = [];
    private readonly List<string> _dynamicAsyncRefsPaths = [];

    public void AddAsyncRefPaths(IEnumerable<string> paths)
    {
        int previousCount = _dynamicAsyncRefsPaths.Count;
        _dynamicAsyncRefsPaths.AddRange(paths);
        if (IsActiveAndEnabled)
            Load(_dynamicAsyncRefsPaths[previousCount..]);
    }

    /// <summary>Starts loading a bundle. The bundle stays loaded while the caller keeps the reference and this component exists.</summary>
    public IAsyncRef CreateLoadAsyncRef(string path)
    {
        var reference = new IAsyncRef(this) { FilePath = path };
        RoutineManager.Start(reference.LoadAsync());
        return reference;
    }

    protected override void OnEnable()
    {
        Load(_asyncRefPaths);
        Load(_dynamicAsyncRefsPaths);
    }

    protected override void OnDisable()
    {
        foreach (IAsyncRef reference in _asyncRefs)
            reference.Unref();
        _asyncRefs.Clear();
    }

    private void Load(List<string> paths)
    {
        foreach (string path in paths)
            _asyncRefs.Add(CreateLoadAsyncRef(path));
    }
}
