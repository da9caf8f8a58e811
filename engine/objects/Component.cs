using System.Collections;

namespace Engine;

/// <summary>Behaviour or data of a scene object.</summary>
public abstract partial class Component : EngineObject
{
    // Indices in the lists of FrameLists; -1 if not listed.
    internal int StepSlot = -1;
    internal int FrameSlot = -1;
    internal int LateSlot = -1;
    internal bool HasRoutines;

    private ComponentType? _type;
    private bool _enabled = true;
    private bool _isWoken;
    private bool _isRunning;
    private bool _hadFirstFrame;

    public SceneObject SceneObject { get; private set; } = null!;

    public Transform Transform => SceneObject.Transform;

    /// <summary>The name of the component's object.</summary>
    public sealed override string Name
    {
        get => SceneObject is null ? "" : SceneObject.Name;
        set => SceneObject.Name = value;
    }

    public string Tag
    {
        get => SceneObject.Tag;
        set => SceneObject.Tag = value;
    }

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            if (_isWoken)
                UpdateRunningState();
        }
    }

    public bool IsActiveAndEnabled => _enabled && !IsDestroyed && SceneObject is not null && SceneObject.ActiveInHierarchy;

    public T? GetComponent<T>()
        where T : class
    {
        return SceneObject.GetComponent<T>();
    }

    public T[] GetComponents<T>()
        where T : class
    {
        return SceneObject.GetComponents<T>();
    }

    public T? GetComponentInParent<T>(bool includeInactive = false)
        where T : class
    {
        return SceneObject.GetComponentInParent<T>(includeInactive);
    }

    public T? GetComponentInChildren<T>(bool includeInactive = false)
        where T : class
    {
        return SceneObject.GetComponentInChildren<T>(includeInactive);
    }

    public T[] GetComponentsInChildren<T>(bool includeInactive = false)
        where T : class
    {
        return SceneObject.GetComponentsInChildren<T>(includeInactive);
    }

    /// <summary>Starts a routine and runs its first step at once. The routine stops when the component is disabled or destroyed.</summary>
    public Routine StartRoutine(IEnumerator body) => ComponentRoutines.Start(this, body);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines() => ComponentRoutines.StopAll(this);

    /// <summary>Cached information about the component's class.</summary>
    internal ComponentType Class => _type ??= ComponentType.Of(GetType());

    internal virtual void Attach(SceneObject sceneObject) => SceneObject = sceneObject;

    internal void SetEnabledBeforeWake(bool enabled) => _enabled = enabled;

    /// <summary>Called when the object is activated, or when the component is added to an active object.</summary>
    internal void Activate()
    {
        if (IsDestroyed)
            return;
        if (!_isWoken)
        {
            _isWoken = true;
            Guard.Run(this, static component => component.OnWake());
        }
        UpdateRunningState();
    }

    internal void UpdateRunningState()
    {
        bool shouldRun = IsActiveAndEnabled;
        if (shouldRun == _isRunning)
            return;
        _isRunning = shouldRun;
        if (shouldRun)
        {
            Guard.Run(this, static component => component.OnEnable());
            if (!_isRunning)
                return;
            if (_hadFirstFrame)
                FrameLists.Add(this);
            else
                FrameLists.AwaitFirstFrame(this);
        }
        else
        {
            FrameLists.Remove(this);
            Guard.Run(this, static component => component.OnDisable());
            ComponentRoutines.StopAll(this);
        }
    }

    /// <summary>Calls the first-frame hook once. Returns whether the component must now be added to <see cref="FrameLists"/>.</summary>
    internal bool RunFirstFrame()
    {
        if (!_isRunning || _hadFirstFrame)
            return false;
        _hadFirstFrame = true;
        Guard.Run(this, static component => component.OnFirstFrame());
        return _isRunning;
    }

    // Give the loop access to the protected hooks.
    internal static readonly Action<Component> Step = static component => component.OnPhysicsStep();
    internal static readonly Action<Component> Frame = static component => component.OnFrame();
    internal static readonly Action<Component> LateFrame = static component => component.OnLateFrame();
    internal static readonly Action<Component> ParentChanged = static component => component.OnParentChanged();
    internal static readonly Action<Component> Quit = static component => component.OnAppQuit();

    internal static readonly Action<Component, ContactReport> ContactStart = static (component, contact) =>
        component.OnContactStart(contact);
    internal static readonly Action<Component, ContactReport> ContactStay = static (component, contact) => component.OnContactStay(contact);

    internal static Action<Component> Pause(bool paused) => component => component.OnAppPause(paused);

    internal static Action<Component> Focus(bool focused) => component => component.OnAppFocus(focused);

    private protected override void End()
    {
        if (IsDestroyed)
            return;
        _enabled = false;
        if (_isWoken)
            UpdateRunningState();
        if (IsDestroyed)
            return;
        if (_isWoken)
            Guard.Run(this, static component => component.OnDestroy());
        if (IsDestroyed)
            return;
        ComponentRoutines.StopAll(this);
        base.End();
        SceneObject.Remove(this);
    }

    /// <summary>
    /// Called once when the component is added, even if it is disabled. If the object is inactive, called when the object is first activated.
    /// </summary>
    protected virtual void OnWake() { }

    protected virtual void OnEnable() { }

    /// <summary>Called once, before the component's first physics step or frame.</summary>
    protected virtual void OnFirstFrame() { }

    /// <summary>Called in each physics step, before the bodies are moved.</summary>
    protected virtual void OnPhysicsStep() { }

    /// <summary>
    /// Called after a physics step in which the object's body began to touch another object. Objects without a body aren't notified.
    /// </summary>
    protected virtual void OnContactStart(ContactReport contact) { }

    /// <summary>Called after every further physics step in which the two objects still touch.</summary>
    protected virtual void OnContactStay(ContactReport contact) { }

    protected virtual void OnFrame() { }

    /// <summary>Called in each frame, after the animations and all frame hooks.</summary>
    protected virtual void OnLateFrame() { }

    protected virtual void OnDisable() { }

    /// <summary>
    /// Called when the component is destroyed, if the wake hook was called. The object's children and some of its other components may already be
    /// destroyed.
    /// </summary>
    protected virtual void OnDestroy() { }

    /// <summary>
    /// Called when the game is minimised or suspended, and when it resumes. Not called when the player only switches to another window.
    /// </summary>
    protected virtual void OnAppPause(bool paused) { }

    /// <summary>
    /// Called just before <see cref="OnAppPause"/> when the game is minimised or suspended, and just after it when the game resumes.
    /// </summary>
    protected virtual void OnAppFocus(bool focused) { }

    protected virtual void OnAppQuit() { }

    /// <summary>Called when the object or one of its ancestors got a new parent.</summary>
    protected virtual void OnParentChanged() { }
}
