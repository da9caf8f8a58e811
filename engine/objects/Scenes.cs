namespace Engine;

/// <summary>The loaded scenes. New objects are added to the active one.</summary>
public static partial class Scenes
{
    private static readonly List<Scene> _loaded = [];

    /// <summary>The scene of the objects that are kept when scenes are replaced.</summary>
    public static Scene Persistent { get; private set; } = new("Kept");

    public static Scene Active { get; set; } = Create("Empty");

    public static IReadOnlyList<Scene> Loaded => _loaded;

    public static Scene Create(string name)
    {
        var scene = new Scene(name);
        _loaded.Add(scene);
        return scene;
    }

    public static Scene? Find(string name) => _loaded.Find(scene => scene.Name == name);

    /// <summary>Destroys a scene's objects immediately.</summary>
    public static void Unload(Scene scene)
    {
        if (!_loaded.Remove(scene))
            return;
        scene.DestroyObjects();
        if (ReferenceEquals(Active, scene))
            Active = _loaded.Count > 0 ? _loaded[^1] : Create("Empty");
    }

    /// <summary>Returns the first component of a type in the loaded scenes, in hierarchy order. The persistent scene is searched last.</summary>
    public static T? FindComponent<T>(bool includeInactive = false)
        where T : class
    {
        for (int i = 0; i < _loaded.Count; i++)
            if (Search(_loaded[i]) is { } found)
                return found;
        return Search(Persistent);

        T? Search(Scene scene)
        {
            for (int i = 0; i < scene.Roots.Count; i++)
                if (scene.Roots[i].GetComponentInChildren<T>(includeInactive) is { } found)
                    return found;
            return null;
        }
    }

    public static List<T> FindComponents<T>(bool includeInactive = false)
        where T : class
    {
        var found = new List<T>();
        foreach (SceneObject root in AllRoots())
            root.GetComponentsInChildren(found, includeInactive);
        return found;
    }

    /// <summary>Finds an active object by name in all scenes.</summary>
    public static SceneObject? FindObject(string name)
    {
        foreach (SceneObject root in AllRoots())
            if (Search(root) is { } found)
                return found;
        return null;

        SceneObject? Search(SceneObject at)
        {
            if (!at.ActiveInHierarchy)
                return null;
            if (at.Name == name)
                return at;
            foreach (Transform child in at.Transform)
                if (Search(child.SceneObject) is { } found)
                    return found;
            return null;
        }
    }

    internal static IEnumerable<SceneObject> AllRoots()
    {
        foreach (Scene scene in _loaded.ToArray())
        {
            foreach (SceneObject root in scene.Roots.ToArray())
                yield return root;
        }
        foreach (SceneObject root in Persistent.Roots.ToArray())
            yield return root;
    }

    /// <summary>Unloads all scenes, the persistent one last.</summary>
    internal static void Reset()
    {
        DropPrepared();
        foreach (Scene scene in _loaded.ToArray())
            Unload(scene);
        Persistent.DestroyObjects();
        Persistent = new Scene("Kept");
        _loaded.Clear();
        Active = Create("Empty");
    }
}
