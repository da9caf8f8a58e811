namespace Zorvik.MemoryProfiler;

/// <summary>Where the search for the objects of a <see cref="Context"/> starts.</summary>
public enum ContextType
{
    /// <summary>Objects and components of one loaded scene.</summary>
    Scene = 0,

    /// <summary>Objects and components that outlive their scene.</summary>
    SceneMemory = 1,
    Assets = 2,
    DataAssets = 3,
    StaticFields = 4,
}

/// <summary>All objects that were reached from one set of roots, such as a scene.</summary>
public sealed class Context
{
    public string Name = "";

    /// <summary>Whether the context's scene was unloaded. Objects that still exist are then referenced from elsewhere.</summary>
    public bool Closed;
    public ContextType Type;

    private readonly List<Item> _items = [];
    private WeakReference<Scene>? _scene;

    public Context() { }

    public Context(string name, ContextType type) => (Name, Type) = (name, type);

    /// <summary>
    /// Creates the context of a scene. Identifies the scene by a weak reference, because the next race's scene may have the same name.
    /// </summary>
    public Context(Scene scene)
        : this(scene.Name, ContextType.Scene) => _scene = new WeakReference<Scene>(scene);

    public IReadOnlyList<Item> Items => _items;

    public void AddItem(Item item) => _items.Add(item);

    public override string ToString() => string.IsNullOrEmpty(Name) ? $"{Type}" : $"{Type} {Name}";

    /// <summary>Returns a copy of the context, without its items, for another snapshot.</summary>
    internal Context MakeCounterpart() => new(Name, Type) { Closed = Closed, _scene = _scene };

    internal void ClearItems() => _items.Clear();

    /// <summary>Updates <see cref="Closed"/>. Contexts that were loaded from a file keep their state.</summary>
    internal void UpdateClosed()
    {
        if (_scene is not null)
            Closed = !_scene.TryGetTarget(out Scene? scene) || !scene.IsLoaded;
    }
}
