namespace Zorvik.Common;

/// <summary>Lists the bundle references of a scene object. They are released when the object is destroyed.</summary>
public class AsyncRefContainer : Component
{
    private readonly List<WeakReference<IAsyncRef>> _references = [];

    /// <summary>The references, one per registration. Contains null for each reference that was garbage-collected.</summary>
    public List<IAsyncRef?> ResourceRefs =>
        _references.ConvertAll(static link => link.TryGetTarget(out IAsyncRef? reference) ? reference : null);

    public void AddReference(IAsyncRef reference) => _references.Add(new WeakReference<IAsyncRef>(reference));

    protected override void OnDestroy()
    {
        Transform.SetParent(null);
        foreach (WeakReference<IAsyncRef> link in _references)
            if (link.TryGetTarget(out IAsyncRef? reference))
                reference.Unref();
    }
}
