namespace Zorvik.Common;

/// <summary>Operations on an object and its children.</summary>
public static class SceneObjectExtensions
{
    /// <summary>Returns the direct children.</summary>
    public static SceneObject[] GetChildren(this SceneObject sceneObject)
    {
        var children = new SceneObject[sceneObject.Transform.ChildCount];
        for (int i = 0; i < children.Length; i++)
            children[i] = sceneObject.Transform.GetChild(i).SceneObject;
        return children;
    }

    /// <summary>Returns all descendants. The direct children come last.</summary>
    public static List<SceneObject> GetChildrenRecursively(this SceneObject sceneObject)
    {
        var found = new List<SceneObject>();
        Collect(sceneObject.Transform, found);
        return found;

        static void Collect(Transform parent, List<SceneObject> found)
        {
            foreach (Transform child in parent)
                Collect(child, found);
            foreach (Transform child in parent)
                found.Add(child.SceneObject);
        }
    }

    public static void EnableChildren(this SceneObject sceneObject, bool enable)
    {
        foreach (SceneObject child in sceneObject.GetChildren())
            child.SetActive(enable);
    }

    public static void SetLayerRecursively(this SceneObject sceneObject, int layer)
    {
        sceneObject.Layer = layer;
        foreach (Transform child in sceneObject.Transform)
            child.SceneObject.SetLayerRecursively(layer);
    }

    /// <summary>Gives each active renderer its own materials, so that changes don't affect other objects.</summary>
    public static void InstantiateChildrenMaterials(this SceneObject sceneObject)
    {
        foreach (Renderer renderer in sceneObject.GetComponentsInChildren<Renderer>())
            _ = renderer.Materials;
    }

    /// <summary>Calls the method with this name on all components of the object and its descendants.</summary>
    public static void SendMessageRecursive(this SceneObject sceneObject, string methodName, bool bIncludeInactive)
    {
        foreach (Component component in sceneObject.GetComponentsInChildren<Component>(bIncludeInactive))
            if (component != null)
                MethodCaller.TryCall(component, methodName);
    }

    public static void SubscribeToLifeEvent(this SceneObject sceneObject, LifetimeEvent lifeEvent, Action callback)
    {
        if (sceneObject.GetComponent<SceneObjectLifetimeEventProvider>() is not { } provider)
        {
            provider = sceneObject.AddComponent<SceneObjectLifetimeEventProvider>();
            provider.Disposable = true;
        }
        provider.Subscribe(lifeEvent, callback);
    }

    public static void UnSubscribeToLifeEvent(this SceneObject sceneObject, LifetimeEvent lifeEvent, Action callback) =>
        sceneObject.GetComponent<SceneObjectLifetimeEventProvider>()?.UnSubscribe(lifeEvent, callback);
}
