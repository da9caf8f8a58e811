using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A component that contains other components. They receive each event before the composite does.</summary>
public abstract partial class Composite : IComponent, IVersionable
{
    [DtdSerializeField]
    private readonly List<IComponent?> _components = [];
    private bool _woken;
    private bool _enabled;
    private bool _created;
    private bool _partsCreated;

    /// <summary>The components. Stored data may contain null entries, which are removed after loading.</summary>
    public IReadOnlyList<IComponent?> Components => _components;
    public int ComponentCount => _components.Count;

    public IComponent? GetComponent(int index) => _components[index];

    /// <summary>Returns the first component of a type or a subclass.</summary>
    public IComponent? GetComponent(Type type)
    {
        foreach (IComponent? component in _components)
            if (type.IsInstanceOfType(component))
                return component;
        return null;
    }

    public T? GetComponent<T>()
        where T : class, IComponent
    {
        foreach (IComponent? component in _components)
            if (component is T found)
                return found;
        return null;
    }

    /// <summary>Adds a component and calls the events that it has missed.</summary>
    public void AddComponent(IComponent? component)
    {
        _components.Add(component);
        OnComponentAdded(component);
        if (component is null)
            return;
        if (_woken)
            component.Wake();
        if (_partsCreated)
            component.OnCreate();
        if (!_enabled)
            return;
        component.OnEnable();
        component.Start();
    }

    public void AddComponent<T>(T component)
        where T : class, IComponent
    {
        AddComponent((IComponent)component);
    }

    public T AddComponent<T>()
        where T : class, IComponent, new()
    {
        var component = new T();
        AddComponent((IComponent)component);
        return component;
    }

    /// <summary>Adds a component. For a type that isn't a component it adds and returns null.</summary>
    public IComponent? AddComponent(Type type)
    {
        var component = Activator.CreateInstance(type) as IComponent;
        AddComponent(component);
        return component;
    }

    public T GetOrAddComponent<T>()
        where T : class, IComponent, new()
    {
        return GetComponent<T>() ?? AddComponent<T>();
    }

    public T TryAddComponent<T>(T? component = null)
        where T : class, IComponent, new()
    {
        return TryAddComponent<T, T>(component);
    }

    /// <summary>Adds a component, unless there is already one of its type. For null, returns the existing component or creates one.</summary>
    public TBase TryAddComponent<TBase, TDefault>(TBase? component = null)
        where TBase : class, IComponent
        where TDefault : class, TBase, new()
    {
        if (component is null)
            return GetComponent<TBase>() ?? AddComponent<TDefault>();
        IComponent? present = GetComponent(component.GetType());
        if (present is null)
            AddComponent((IComponent)component);
        else if (!ReferenceEquals(present, component))
            Log.Error("Not implemented");
        return component;
    }

    /// <summary>Removes a component after disabling and destroying it, regardless of its state.</summary>
    public void RemoveComponent(int index)
    {
        if (_components[index] is { } component)
        {
            component.OnDisable();
            component.OnDestroy();
            OnComponentRemoved(component);
        }
        _components.RemoveAt(index);
    }

    public void RemoveComponent(IComponent component)
    {
        int index = _components.IndexOf(component);
        if (index >= 0)
            RemoveComponent(index);
    }

    public void RemoveComponent(Type type)
    {
        if (GetComponent(type) is { } component)
            RemoveComponent(component);
    }

    public void RemoveComponents()
    {
        for (int i = _components.Count - 1; i >= 0; i--)
            RemoveComponent(i);
    }

    void IVersionable.OnBeforeSerialize() => OnBeforeSerialize();

    void IVersionable.OnAfterDeserialize(int version)
    {
        for (int i = _components.Count - 1; i >= 0; i--)
            if (_components[i] is null)
                RemoveComponent(i);
        OnAfterDeserialize(version);
    }
}
