namespace Zorvik.Common;

/// <summary>A scene component that contains a stored graph of plain objects.</summary>
public abstract class DtdComponent : Engine.Component, IBeforeStore, IAfterLoad
{
    /// <summary>Whether new components create their graph. Set to false while adding a component that gets an existing graph.</summary>
    public static bool AutoCreateInstance = true;

    [Authored]
    internal DtdInstance? _instance;

    private readonly Type _instanceType;

    protected DtdComponent(Type instanceType)
    {
        _instanceType = instanceType;
        if (AutoCreateInstance)
            _instance = new DtdInstance(instanceType);
    }

    /// <summary>The root of the graph.</summary>
    public object? Instance => _instance?.Instance;

    public DtdInstance? DtdInstance
    {
        get => _instance;
        set => _instance = value;
    }

    public bool UndoRedoEnabled { get; set; } = true;

    /// <summary>Called before a tool changes the graph. Records the state only if there is an undo handler on the same object.</summary>
    public void UndoRecord(string commandName)
    {
        if (UndoRedoEnabled)
            GetComponent<DtdComponentUndoHandler>()?.UndoRedo.UndoRecord(commandName);
    }

    /// <summary>Called before the graph is replaced by another state.</summary>
    public virtual void OnRestore() { }

    /// <summary>Called when a change was undone.</summary>
    public virtual void OnUndo() { }

    /// <summary>Called when a change was redone.</summary>
    public virtual void OnRedo() { }

    protected override void OnDestroy() => _instance = null;

    void IBeforeStore.BeforeStore() => _instance?.BeforeStore();

    void IAfterLoad.AfterLoad() => _instance?.AfterLoad(_instanceType);
}
