/*
 * Forwards the events that a ComponentContainer raises to the child components, then to the
 * composite's own protected method of the same name, so children have handled an event before
 * their parent reacts. The explicit interface methods are the entry points, and the protected
 * virtual ones are the hooks for derived classes. The flags _created, _woken and _enabled keep
 * repeated events from reaching the children again, until OnRestore resets them.
 */
namespace Zorvik.TrackNetwork;

public abstract partial class Composite
{
    void IComponent.Wake() => DoWake();

    void IComponent.OnCreate() => DoCreate();

    void IComponent.OnEnable()
    {
        // Children must be created before they are enabled, whichever event arrives first.
        CreateOnce();
        if (!_enabled)
        {
            _enabled = true;
            ForEach(static component => component.OnEnable());
        }
        OnEnable();
    }

    void IComponent.OnDisable()
    {
        if (_enabled)
        {
            _enabled = false;
            ForEach(static component => component.OnDisable());
        }
        OnDisable();
    }

    void IComponent.OnLevelLoaded()
    {
        // Covers an object that was never activated: creation and waking happen here if no earlier
        // event caused them, and are skipped otherwise.
        CreateOnce();
        DoWake();
        ForEach(static component => component.OnLevelLoaded());
        OnLevelLoaded();
    }

    void IComponent.Update()
    {
        ForEach(static component => component.Update());
        Update();
    }

    void IComponent.Start()
    {
        ForEach(static component => component.Start());
        Start();
    }

    void IComponent.OnDestroy()
    {
        ForEach(static component => component.OnDestroy());
        OnDestroy();
    }

    void IComponent.Reload()
    {
        ForEach(static component => component.Reload());
        Reload();
    }

    void IComponent.OnDrawDebug()
    {
        ForEach(static component => component.OnDrawDebug());
        OnDrawDebug();
    }

    void IComponent.OnEditorScene()
    {
        ForEach(static component => component.OnEditorScene());
        OnEditorScene();
    }

    void IComponent.OnAttachToContainer(ComponentContainer container)
    {
        // A plain loop, because the static lambdas passed to ForEach can't capture the container.
        for (int i = 0; i < _components.Count; i++)
            _components[i]?.OnAttachToContainer(container);
        OnAttachToContainer(container);
    }

    /// <summary>Called before an undo or redo replaces the components. Disables and destroys the old components.</summary>
    public virtual void OnRestore()
    {
        ((IComponent)this).OnDisable();
        ForEach(static component => component.OnDestroy());
        // Without these resets, the start-up that follows an undo or redo would skip waking and
        // creating the restored components. The call to OnDisable has already cleared _enabled.
        _woken = false;
        _created = false;
        _partsCreated = false;
    }

    protected virtual void Update() { }

    protected virtual void Wake() { }

    protected virtual void Start() { }

    /// <summary>Called whenever the container is enabled, even if the components are already enabled.</summary>
    protected virtual void OnEnable() { }

    /// <summary>Called whenever the container is disabled, even if the components are already disabled.</summary>
    protected virtual void OnDisable() { }

    protected virtual void OnCreate() { }

    protected virtual void OnDestroy() { }

    protected virtual void OnLevelLoaded() { }

    protected virtual void Reload() { }

    protected virtual void OnDrawDebug() { }

    protected virtual void OnEditorScene() { }

    protected virtual void OnAfterDeserialize(int version) { }

    protected virtual void OnBeforeSerialize() { }

    protected virtual void OnComponentAdded(IComponent? component) { }

    protected virtual void OnComponentRemoved(IComponent component) { }

    protected virtual void OnAttachToContainer(ComponentContainer container) { }

    private void DoWake()
    {
        if (_woken)
            return;
        _woken = true;
        ForEach(static component => component.Wake());
        Wake();
    }

    private void CreateOnce()
    {
        if (_created)
            return;
        // Set before the work, so that an event raised during creation doesn't start it a second
        // time.
        _created = true;
        DoCreate();
    }

    private void DoCreate()
    {
        ForEach(static component => component.OnCreate());
        // Set between the two steps, so the composite's own OnCreate already sees its children as
        // created.
        _partsCreated = true;
        OnCreate();
    }

    /// <summary>Calls an action for each component, including those that are added in the meantime.</summary>
    private void ForEach(Action<IComponent> call)
    {
        // Count is read again on each pass: if the call for index 3 of 4 appends a component, the
        // loop goes on to index 4. Null entries are skipped.
        for (int i = 0; i < _components.Count; i++)
            if (_components[i] is { } component)
                call(component);
    }
}
