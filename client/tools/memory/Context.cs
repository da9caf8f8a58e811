namespace Zorvik.MemoryProfiler;

/// <summary>What the roots of a context are.</summary>
public enum ContextType
{
    /// <summary>Objects and components of one loaded scene.</summary>
    Scene = 0,

    /// <summary>Objects that stand in no loaded scene.</summary>
    SceneMemory = 1,
    Assets = 2,
    DataAssets = 3,
    StaticFields = 4,
}

/// <summary>What was reached from one set of roots, such as one scene.</summary>
public sealed class Context
{
    public string Name = "";

    /// <summary>The context's scene is no longer loaded: what still lives of it is held by somebody else.</summary>
    public bool Closed;
    public ContextType Type;

    private readonly List<Item> _items = [];
    private WeakReference<Scene>? _scene;

    public Context()
    {
    }

    public Context(string name, ContextType type) => (Name, Type) = (name, type);

    /// <summary>The next race has a scene of the same name, so the scene itself tells whether it is closed.</summary>
    public Context(Scene scene) : this(scene.Name, ContextType.Scene) => _scene = new WeakReference<Scene>(scene);

    public IReadOnlyList<Item> Items => _items;

    public void AddItem(Item item) => _items.Add(item);

    public override string ToString() => string.IsNullOrEmpty(Name) ? $"{Type}" : $"{Type} {Name}";

    /// <summary>A context for another snapshot, without items yet.</summary>
    internal Context MakeCounterpart() => new(Name, Type) { Closed = Closed, _scene = _scene };

    internal void ClearItems() => _items.Clear();

    /// <summary>A context out of a file stays as it was.</summary>
    internal void UpdateClosed()
    {
        if (_scene is not null) Closed = !_scene.TryGetTarget(out Scene? scene) || !scene.IsLoaded;
    }
}
