namespace Engine;

/// <summary>A set of objects that are loaded and unloaded together.</summary>
public sealed class Scene(string name, string path = "")
{
    private readonly List<SceneObject> _roots = [];

    public string Name { get; } = name;
    public string Path { get; } = path;
    public bool IsLoaded { get; internal set; } = true;
    public IReadOnlyList<SceneObject> Roots => _roots;

    /// <summary>Moves a root object with its children into this scene.</summary>
    public void MoveHere(SceneObject root)
    {
        if (root.Transform.Parent is not null)
            throw new InvalidOperationException($"{root.Name} isn't a root object");
        if (ReferenceEquals(root.Scene, this))
            return;
        root.Scene.Remove(root);
        Add(root);
        root.Transform.SetScene(this);
        root.UpdateActiveTree();
    }

    /// <summary>Activates a scene after it was built. All objects have their final state before the first component is notified.</summary>
    internal void Wake()
    {
        IsLoaded = true;
        SceneObject[] roots = [.. _roots];
        foreach (SceneObject root in roots)
            root.UpdateActiveState();
        foreach (SceneObject root in roots)
            root.NotifyActiveChanged(active: true);
    }

    internal void Add(SceneObject root)
    {
        root.Scene = this;
        _roots.Add(root);
    }

    internal void Remove(SceneObject root) => _roots.Remove(root);

    internal int IndexOf(SceneObject root) => _roots.IndexOf(root);

    internal void Move(SceneObject root, int index)
    {
        _roots.Remove(root);
        _roots.Insert(Math.Clamp(index, 0, _roots.Count), root);
    }

    internal void DestroyObjects()
    {
        IsLoaded = false;
        while (_roots.Count > 0)
            EngineObject.DestroyNow(_roots[^1]);
    }
}
