namespace Engine;

/// <summary>A named object in a scene. Its components define what it is and does.</summary>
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

    /// <summary>Whether content marks the object as immovable. The engine doesn't use this.</summary>
    public bool IsStatic { get; set; }

    public bool ActiveSelf => _activeSelf;
    public bool ActiveInHierarchy { get; private set; }

    public SceneObject(string name = "New Object", params ReadOnlySpan<Type> components)
        : this(new Transform())
    {
        Name = name;
        Scenes.Active.Add(this);
        ActiveInHierarchy = Scene.IsLoaded;
        foreach (Type type in components)
            AddComponent(type);
    }

    /// <summary>Creates an object with the settings of another one. The new object isn't in a scene yet, so it is inactive.</summary>
    internal SceneObject(Transform transform, SceneObject like)
        : this(transform)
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

    public T AddComponent<T>()
        where T : Component, new()
    {
        return (T)Add(new T());
    }

    public Component AddComponent(Type type) => Add((Component)Activator.CreateInstance(type, nonPublic: true)!);

    private Component Add(Component component)
    {
        Join(component);
        if (ActiveInHierarchy)
            component.Activate();
        return component;
    }

    /// <summary>Adds a component without activating it.</summary>
    internal void Join(Component component)
    {
        component.Attach(this);
        if (component is Transform transform)
        {
            transform.Replace(Transform);
            _components[0] = transform;
            Transform = transform;
        }
        else
            _components.Add(component);
        _traits |= TraitsOf(component);
    }

    /// <summary>Returns whether the object has, or once had, a component of this kind.</summary>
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
        if (component is ILayoutMeasured)
            traits |= ComponentTraits.LayoutMeasured;
        if (component is ILayoutArranger)
            traits |= ComponentTraits.LayoutArranger;
        if (component is IMeshHook or IGlyphHook)
            traits |= ComponentTraits.MeshHook;
        return traits;
    }

    internal void Remove(Component component) => _components.Remove(component);

    public void SetActive(bool active)
    {
        if (_activeSelf == active || IsDestroyed)
            return;
        _activeSelf = active;
        UpdateActiveTree();
        Transform.Parent?.NotifyChildSwitched();
    }

    internal void SetActiveBeforeWake(bool active) => _activeSelf = active;

    /// <summary>
    /// Updates the active state of this object and its descendants, then notifies their components. Has no effect while the scene is being built.
    /// </summary>
    internal void UpdateActiveTree()
    {
        if (UpdateActiveState())
            NotifyActiveChanged(ActiveInHierarchy);
    }

    /// <summary>Updates the active state of the whole tree before any hook is called. Returns whether this object's state has changed.</summary>
    internal bool UpdateActiveState()
    {
        Transform? parent = Transform.Parent;
        bool active = _activeSelf && !IsDestroyed && (parent is null ? Scene.IsLoaded : parent.SceneObject.ActiveInHierarchy);
        if (active == ActiveInHierarchy)
            return false;
        SetActiveInHierarchy(active);
        return true;
    }

    private void SetActiveInHierarchy(bool active)
    {
        ActiveInHierarchy = active;
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            SceneObject child = Transform.GetChild(i).SceneObject;
            if (child._activeSelf && child.ActiveInHierarchy != active)
                child.SetActiveInHierarchy(active);
        }
    }

    /// <summary>Notifies the components of the tree. Stops if a hook reverses the change.</summary>
    internal void NotifyActiveChanged(bool active)
    {
        for (int i = 0; i < _components.Count && ActiveInHierarchy == active; i++)
        {
            if (active)
                _components[i].Activate();
            else
                _components[i].UpdateRunningState();
        }
        for (int i = 0; i < Transform.ChildCount && ActiveInHierarchy == active; i++)
        {
            SceneObject child = Transform.GetChild(i).SceneObject;
            // On deactivation, also notify children that are switched off. A hook may have just switched them off, and `SetActive` doesn't notify
            // components below an inactive parent.
            if (child._activeSelf || !active)
                child.NotifyActiveChanged(active);
        }
    }

    private protected override void End()
    {
        if (IsDestroyed)
            return;
        _activeSelf = false;
        UpdateActiveTree();
        if (IsDestroyed)
            return;
        for (int i = Transform.ChildCount - 1; i >= 0; i--)
            if (i < Transform.ChildCount)
                DestroyNow(Transform.GetChild(i).SceneObject);
        for (int i = _components.Count - 1; i >= 1; i--)
            if (i < _components.Count)
                DestroyNow(_components[i]);
        if (IsDestroyed)
            return;
        Transform.Unlink();
        base.End();
        Transform.MarkDestroyed();
    }
}
