namespace Engine;

/// <summary>A named thing in a scene. What it is and does comes from its components.</summary>
public sealed partial class SceneObject : EngineObject
{
    public const string NoTag = "Untagged";

    private readonly List<Component> _components = [];
    private bool _activeSelf = true;
    private ComponentTraits _traits;

    public Transform Transform { get; private set; }
    public Scene Scene { get; internal set; } = null!;
    public string Tag { get; set; } = NoTag;
    public int Layer { get; set; }

    /// <summary>Content says that this object never moves. The engine itself draws nothing from it.</summary>
    public bool IsStatic { get; set; }

    public bool ActiveSelf => _activeSelf;
    public bool ActiveInHierarchy { get; private set; }

    public SceneObject(string name = "New Object", params ReadOnlySpan<Type> components) : this(new Transform())
    {
        Name = name;
        Scenes.Active.Add(this);
        ActiveInHierarchy = Scene.IsLoaded;
        foreach (Type type in components) AddComponent(type);
    }

    /// <summary>An object that sleeps and stands in no scene yet, with its own settings taken from another.</summary>
    internal SceneObject(Transform transform, SceneObject like) : this(transform)
    {
        Name = like.Name;
        Tag = like.Tag;
        Layer = like.Layer;
        IsStatic = like.IsStatic;
        HideFlags = like.HideFlags;
        _activeSelf = like._activeSelf;
    }

    internal SceneObject(Transform transform)
    {
        Transform = transform;
        transform.Attach(this);
        _components.Add(transform);
    }

    internal List<Component> Components => _components;

    public T AddComponent<T>() where T : Component, new() => (T)Add(new T());

    public Component AddComponent(Type type) => Add((Component)Activator.CreateInstance(type, nonPublic: true)!);

    private Component Add(Component component)
    {
        Join(component);
        if (ActiveInHierarchy) component.Activate();
        return component;
    }

    /// <summary>Adds a component without waking it.</summary>
    internal void Join(Component component)
    {
        component.Attach(this);
        if (component is Transform transform)
        {
            transform.Replace(Transform);
            _components[0] = transform;
            Transform = transform;
        }
        else _components.Add(component);
        _traits |= TraitsOf(component);
    }

    /// <summary>Whether a component here can be of such a kind. False only when none can.</summary>
    internal bool MayHave(ComponentTraits trait) => (_traits & trait) != 0;

    private static ComponentTraits TraitsOf(Component component)
    {
        ComponentTraits traits = component switch
        {
            Canvas => ComponentTraits.Canvas,
            CanvasGroup => ComponentTraits.CanvasGroup,
            Afterimage => ComponentTraits.Afterimage,
            _ => ComponentTraits.None,
        };
        if (component is ILayoutMeasured) traits |= ComponentTraits.LayoutMeasured;
        if (component is ILayoutArranger) traits |= ComponentTraits.LayoutArranger;
        if (component is IMeshHook or IGlyphHook) traits |= ComponentTraits.MeshHook;
        return traits;
    }

    internal void Remove(Component component) => _components.Remove(component);

    public void SetActive(bool active)
    {
        if (_activeSelf == active || IsDestroyed) return;
        _activeSelf = active;
        UpdateActiveTree();
        Transform.Parent?.NotifyChildSwitched();
    }

    internal void SetActiveBeforeWake(bool active) => _activeSelf = active;

    /// <summary>
    /// Brings this object and all below it in line with their switches. Parents wake before their children.
    /// Nothing wakes in a scene that isn't loaded: there stand templates, and scenes in the making.
    /// </summary>
    internal void UpdateActiveTree()
    {
        if (UpdateActiveState()) NotifyActiveChanged(ActiveInHierarchy);
    }

    /// <summary>
    /// Changes the state of the whole tree before any hook runs: whoever looks around in a hook finds it as it will be.
    /// Answers whether there is something to tell.
    /// </summary>
    internal bool UpdateActiveState()
    {
        Transform? parent = Transform.Parent;
        bool active = _activeSelf && !IsDestroyed && (parent is null ? Scene.IsLoaded : parent.SceneObject.ActiveInHierarchy);
        if (active == ActiveInHierarchy) return false;
        SetActiveInHierarchy(active);
        return true;
    }

    private void SetActiveInHierarchy(bool active)
    {
        ActiveInHierarchy = active;
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            SceneObject child = Transform.GetChild(i).SceneObject;
            if (child._activeSelf && child.ActiveInHierarchy != active) child.SetActiveInHierarchy(active);
        }
    }

    /// <summary>Ends early when a hook turns the tree the other way.</summary>
    internal void NotifyActiveChanged(bool active)
    {
        for (int i = 0; i < _components.Count && ActiveInHierarchy == active; i++)
        {
            if (active) _components[i].Activate();
            else _components[i].UpdateRunningState();
        }
        for (int i = 0; i < Transform.ChildCount && ActiveInHierarchy == active; i++)
        {
            SceneObject child = Transform.GetChild(i).SceneObject;
            // A hook may have switched it off just now: it still has to hear that it sleeps.
            if (child._activeSelf || !active) child.NotifyActiveChanged(active);
        }
    }

    private protected override void End()
    {
        if (IsDestroyed) return;
        _activeSelf = false;
        UpdateActiveTree();
        if (IsDestroyed) return;
        for (int i = Transform.ChildCount - 1; i >= 0; i--)
            if (i < Transform.ChildCount) DestroyNow(Transform.GetChild(i).SceneObject);
        for (int i = _components.Count - 1; i >= 1; i--)
            if (i < _components.Count) DestroyNow(_components[i]);
        if (IsDestroyed) return;
        Transform.Unlink();
        base.End();
        Transform.MarkDestroyed();
    }
}
