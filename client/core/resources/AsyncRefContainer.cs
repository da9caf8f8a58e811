namespace Zorvik.Common;

/// <summary>Knows the references that belong to a scene object, so that others can wait for them. Their owner keeps them.</summary>
public class AsyncRefContainer : Component
{
    private readonly List<WeakReference<IAsyncRef>> _references = [];

    /// <summary>The references, one for each registration; null for one that is gone.</summary>
    public List<IAsyncRef?> ResourceRefs =>
        _references.ConvertAll(static link => link.TryGetTarget(out IAsyncRef? reference) ? reference : null);

    public void AddReference(IAsyncRef reference) => _references.Add(new WeakReference<IAsyncRef>(reference));

    protected override void OnDestroy()
    {
        Transform.SetParent(null);
        foreach (WeakReference<IAsyncRef> link in _references)
            if (link.TryGetTarget(out IAsyncRef? reference)) reference.Unref();
    }
}
