namespace Zorvik.TrackNetwork;

/// <summary>Holds a track, or a road graph, in the scene and lets it live with its scene object.</summary>
public abstract class ComponentContainer(Type instanceType) : DtdComponent(instanceType)
{
    public new IComponent? Instance => (IComponent?)base.Instance;

    /// <summary>The level is there. Called by name.</summary>
    public virtual void OnLevelLoaded()
    {
        Attach();
        Instance?.OnLevelLoaded();
    }

    public virtual void Reload() => Instance?.Reload();

    /// <summary>Catches up with the scene after a track was loaded into it.</summary>
    public virtual void InGameEditorStart()
    {
        OnWake();
        OnEnable();
        OnFirstFrame();
    }

    public override void OnRestore() => (Instance as Composite)?.OnRestore();
    public override void OnUndo() => InGameEditorStart();
    public override void OnRedo() => InGameEditorStart();

    protected override void OnWake()
    {
        Attach();
        Instance?.Wake();
    }

    protected override void OnEnable() => Instance?.OnEnable();
    protected override void OnFirstFrame() => Instance?.Start();
    protected override void OnFrame() => Instance?.Update();
    protected override void OnDisable() => Instance?.OnDisable();

    protected override void OnDestroy()
    {
        Instance?.OnDestroy();
        base.OnDestroy();
    }

    /// <summary>The graph knows its place in the scene from now on, also where nothing ever wakes.</summary>
    public void Attach() => Instance?.OnAttachToContainer(this);
}

/// <summary>Puts one kind of track component on a scene object.</summary>
public class ComponentContainer<T> : ComponentContainer where T : class, IComponent, new()
{
    public ComponentContainer() : base(typeof(T))
    {
    }

    public ComponentContainer(Type instanceType) : base(instanceType)
    {
    }

    public new T? Instance => (T?)base.Instance;
}
