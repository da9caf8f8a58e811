using System.Collections;

namespace Engine;

/// <summary>A piece of behaviour or data on a scene object. Hooks run only when a type overrides them.</summary>
public abstract partial class Component : EngineObject
{
    // Places in the lists of the loop; -1 when not listed.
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

    /// <summary>A component carries its object's name.</summary>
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
            if (_enabled == value) return;
            _enabled = value;
            if (_isWoken) UpdateRunningState();
        }
    }

    public bool IsActiveAndEnabled => _enabled && !IsDestroyed && SceneObject is not null && SceneObject.ActiveInHierarchy;

    public T? GetComponent<T>() where T : class => SceneObject.GetComponent<T>();
    public T[] GetComponents<T>() where T : class => SceneObject.GetComponents<T>();
    public T? GetComponentInParent<T>(bool includeInactive = false) where T : class => SceneObject.GetComponentInParent<T>(includeInactive);
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class => SceneObject.GetComponentInChildren<T>(includeInactive);
    public T[] GetComponentsInChildren<T>(bool includeInactive = false) where T : class => SceneObject.GetComponentsInChildren<T>(includeInactive);

    /// <summary>Runs a routine until its end, or until this component is disabled or destroyed. Its first step runs inside this call.</summary>
    public Routine StartRoutine(IEnumerator body) => ComponentRoutines.Start(this, body);

    public void StopRoutine(Routine? routine) => routine?.Stop();
    public void StopAllRoutines() => ComponentRoutines.StopAll(this);

    /// <summary>The loop's knowledge of the component's class.</summary>
    internal ComponentType Class => _type ??= ComponentType.Of(GetType());

    internal virtual void Attach(SceneObject sceneObject) => SceneObject = sceneObject;

    internal void SetEnabledBeforeWake(bool enabled) => _enabled = enabled;

    /// <summary>Called when the object is active: wakes once, then enables as far as the component's own switch allows.</summary>
    internal void Activate()
    {
        if (IsDestroyed) return;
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
        if (shouldRun == _isRunning) return;
        _isRunning = shouldRun;
        if (shouldRun)
        {
            Guard.Run(this, static component => component.OnEnable());
            if (!_isRunning) return;
            if (_hadFirstFrame) FrameLists.Add(this);
            else FrameLists.AwaitFirstFrame(this);
        }
        else
        {
            FrameLists.Remove(this);
            Guard.Run(this, static component => component.OnDisable());
            ComponentRoutines.StopAll(this);
        }
    }

    /// <summary>Answers whether the component goes on running.</summary>
    internal bool RunFirstFrame()
    {
        if (!_isRunning || _hadFirstFrame) return false;
        _hadFirstFrame = true;
        Guard.Run(this, static component => component.OnFirstFrame());
        return _isRunning;
    }

    // The loop's way to the hooks, which only heirs may see.
    internal static readonly Action<Component> Step = static component => component.OnPhysicsStep();
    internal static readonly Action<Component> Frame = static component => component.OnFrame();
    internal static readonly Action<Component> LateFrame = static component => component.OnLateFrame();
    internal static readonly Action<Component> ParentChanged = static component => component.OnParentChanged();
    internal static readonly Action<Component> Quit = static component => component.OnAppQuit();

    internal static readonly Action<Component, ContactReport> ContactStart = static (component, contact) => component.OnContactStart(contact);
    internal static readonly Action<Component, ContactReport> ContactStay = static (component, contact) => component.OnContactStay(contact);

    internal static Action<Component> Pause(bool paused) => component => component.OnAppPause(paused);
    internal static Action<Component> Focus(bool focused) => component => component.OnAppFocus(focused);

    private protected override void End()
    {
        if (IsDestroyed) return;
        _enabled = false;
        if (_isWoken) UpdateRunningState();
        if (IsDestroyed) return;
        if (_isWoken) Guard.Run(this, static component => component.OnDestroy());
        if (IsDestroyed) return;
        ComponentRoutines.StopAll(this);
        base.End();
        SceneObject.Remove(this);
    }

    /// <summary>Called once, inside the call that adds or clones the component, also when it is disabled; later when its object is still inactive.</summary>
    protected virtual void OnWake()
    {
    }

    protected virtual void OnEnable()
    {
    }

    /// <summary>Called once, before the component's first step or frame.</summary>
    protected virtual void OnFirstFrame()
    {
    }

    /// <summary>Called in each fixed step, before physics moves the bodies.</summary>
    protected virtual void OnPhysicsStep()
    {
    }

    /// <summary>Called after a step in which the object's body, or its standing collider, began to touch another. Needs a body on either side.</summary>
    protected virtual void OnContactStart(ContactReport contact)
    {
    }

    /// <summary>Called after every further step in which the two still touch.</summary>
    protected virtual void OnContactStay(ContactReport contact)
    {
    }

    protected virtual void OnFrame()
    {
    }

    /// <summary>Called in each frame, after animation and after all frame hooks.</summary>
    protected virtual void OnLateFrame()
    {
    }

    protected virtual void OnDisable()
    {
    }

    /// <summary>Called once, if the component ever woke. The object is still whole.</summary>
    protected virtual void OnDestroy()
    {
    }

    /// <summary>The program was minimised or suspended, or came back.</summary>
    protected virtual void OnAppPause(bool paused)
    {
    }

    /// <summary>Focus is lost with the sight of the game, not with a click on another window.</summary>
    protected virtual void OnAppFocus(bool focused)
    {
    }

    protected virtual void OnAppQuit()
    {
    }

    /// <summary>The object or one above it got another parent.</summary>
    protected virtual void OnParentChanged()
    {
    }
}
