namespace Zorvik.TrackNetwork;

/// <summary>Holds a track or a road graph in the scene, and forwards the scene's events.</summary>
public abstract class ComponentContainer(Type instanceType) : DtdComponent(instanceType)
{
    public new IComponent? Instance => (IComponent?)base.Instance;

    /// <summary>Called by the level manager, by the method's name, when the level has been loaded.</summary>
    public virtual void OnLevelLoaded()
    {
        Attach();
        Instance?.OnLevelLoaded();
    }

    public virtual void Reload() => Instance?.Reload();

    /// <summary>Runs the start-up events for a track that was loaded into a running scene.</summary>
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

    /// <summary>Connects the track or road graph with its scene object. Also works if the object is never activated.</summary>
    public void Attach() => Instance?.OnAttachToContainer(this);
}

/// <summary>Holds an object of type `T` in the scene, for example a track.</summary>
public class ComponentContainer<T> : ComponentContainer
    where T : class, IComponent, new()
{
    public ComponentContainer()
        : base(typeof(T)) { }

    public ComponentContainer(Type instanceType)
        : base(instanceType) { }

    public new T? Instance => (T?)base.Instance;
}
