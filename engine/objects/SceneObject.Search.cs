namespace Engine;

public sealed partial class SceneObject
{
    public T? GetComponent<T>()
        where T : class
    {
        foreach (Component component in _components)
            if (component is T found && !component.IsDestroyed)
                return found;
        return null;
    }

    public Component? GetComponent(Type type)
    {
        foreach (Component component in _components)
            if (type.IsInstanceOfType(component) && !component.IsDestroyed)
                return component;
        return null;
    }

    public T[] GetComponents<T>()
        where T : class
    {
        var found = new List<T>();
        GetComponents(found);
        return [.. found];
    }

    /// <summary>Appends the object's components of a type to the list, without clearing it.</summary>
    public void GetComponents<T>(List<T> found)
        where T : class
    {
        foreach (Component component in _components)
            if (component is T match && !component.IsDestroyed)
                found.Add(match);
    }

    /// <summary>Finds a component on this object or on the nearest ancestor that has one.</summary>
    public T? GetComponentInParent<T>(bool includeInactive = false)
        where T : class
    {
        for (Transform? transform = Transform; transform is not null; transform = transform.Parent)
            if ((includeInactive || transform.SceneObject.ActiveInHierarchy) && transform.SceneObject.GetComponent<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Finds a component on this object or below it. Searches depth first, parents before children.</summary>
    public T? GetComponentInChildren<T>(bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return null;
        if (GetComponent<T>() is { } own)
            return own;
        for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.GetChild(i).SceneObject.GetComponentInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    public T[] GetComponentsInChildren<T>(bool includeInactive = false)
        where T : class
    {
        var found = new List<T>();
        GetComponentsInChildren(found, includeInactive);
        return [.. found];
    }

    /// <summary>Adds the components of a type to the list, from this object and its whole tree. Parents come before their children.</summary>
    public void GetComponentsInChildren<T>(List<T> found, bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return;
        GetComponents(found);
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.GetChild(i).SceneObject.GetComponentsInChildren(found, includeInactive);
    }
}
