namespace Zorvik.Common;

/// <summary>A scene component that holds a stored graph of plain objects.</summary>
public abstract class DtdComponent : Engine.Component, IBeforeStore, IAfterLoad
{
    /// <summary>A new component makes its graph. Off while one is added whose graph comes from elsewhere.</summary>
    public static bool AutoCreateInstance = true;

    [Authored(Optional = true)] internal DtdInstance? _instance;

    private readonly Type _instanceType;

    protected DtdComponent(Type instanceType)
    {
        _instanceType = instanceType;
        if (AutoCreateInstance) _instance = new DtdInstance(instanceType);
    }

    /// <summary>The root of the graph.</summary>
    public object? Instance => _instance?.Instance;

    public DtdInstance? DtdInstance { get => _instance; set => _instance = value; }
    public bool UndoRedoEnabled { get; set; } = true;

    /// <summary>A tool is about to change the graph. Without a handler beside the component nobody keeps it.</summary>
    public void UndoRecord(string commandName)
    {
        if (UndoRedoEnabled) GetComponent<DtdComponentUndoHandler>()?.UndoRedo.UndoRecord(commandName);
    }

    /// <summary>The graph is about to be replaced by another state of it.</summary>
    public virtual void OnRestore()
    {
    }

    /// <summary>The graph was put back to an earlier state.</summary>
    public virtual void OnUndo()
    {
    }

    /// <summary>The graph was put forward again.</summary>
    public virtual void OnRedo()
    {
    }

    protected override void OnDestroy() => _instance = null;

    void IBeforeStore.BeforeStore() => _instance?.BeforeStore();
    void IAfterLoad.AfterLoad() => _instance?.AfterLoad(_instanceType);
}
