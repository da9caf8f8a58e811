namespace Zorvik.Common;

/// <summary>Lets tools undo changes to the data in the <see cref="DtdComponent"/> of the same scene object. Not used in games.</summary>
public sealed class DtdComponentUndoHandler : Engine.Component, IDtdUndoProxy
{
    private DtdComponent? _component;

    public DtdComponentUndoHandler() => UndoRedo = new DtdUndoRedo(this);

    public DtdUndoRedo UndoRedo { get; }
    public DtdInstance? Instance => Component?.DtdInstance;
    public EngineObject? Owner => Component;
    public EngineObject Handler => this;
    public int Context => DtdUndoRedoManager.Instance.GetInstanceContext(InstanceId);

    private DtdComponent? Component
    {
        get
        {
            if (_component == null)
                Log.Info($"DtdComponentUndoHandler is null: {SceneObject}");
            return _component;
        }
    }

    public void OnRestore() => Component?.OnRestore();

    public void OnUndo() => Component?.OnUndo();

    public void OnRedo() => Component?.OnRedo();

    protected override void OnEnable() => _component = GetComponent<DtdComponent>();

    protected override void OnDestroy() => DtdUndoRedoManager.Instance.ReleaseInstance(InstanceId);
}

/// <summary>Assigns a unique number to each undo handler. The numbers of destroyed handlers are used again.</summary>
public sealed class DtdUndoRedoManager : SingletonDataAsset<DtdUndoRedoManager>
{
    private readonly Dictionary<int, int> _contexts = [];
    private readonly Queue<int> _freeIndexs = [];
    private int _context;

    public int GetInstanceContext(int instance)
    {
        if (_contexts.TryGetValue(instance, out int context))
            return context;
        context = _freeIndexs.TryDequeue(out int free) ? free : _context++;
        _contexts.Add(instance, context);
        return context;
    }

    public void ReleaseInstance(int instance)
    {
        if (_contexts.Remove(instance, out int context))
            _freeIndexs.Enqueue(context);
    }
}
