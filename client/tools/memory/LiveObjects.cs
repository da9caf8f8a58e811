namespace Zorvik.MemoryProfiler;

/// <summary>Finds the objects that are registered with the engine.</summary>
internal static class LiveObjects
{
    /// <summary>Returns loaded assets, templates with all of their objects, and the objects in scenes.</summary>
    public static List<EngineObject> FindAll()
    {
        List<EngineObject> found = LoadedAssets.FindAll<EngineObject>();
        for (int i = found.Count - 1; i >= 0; i--)
            if (found[i] is SceneObject template)
                AddParts(found, template, withRoot: false);
        found.AddRange(Shader.GetAll());
        found.AddRange(FindInScenes());
        return [.. found.Distinct(ReferenceEqualityComparer.Instance).Cast<EngineObject>()];
    }

    /// <summary>Returns scene objects and their components, including persistent ones.</summary>
    public static List<EngineObject> FindInScenes()
    {
        List<EngineObject> found = [];
        Scene[] scenes = [.. Scenes.Loaded, Scenes.Persistent];
        foreach (Scene scene in scenes)
        {
            foreach (SceneObject root in scene.Roots)
                AddParts(found, root, withRoot: true);
        }
        return found;
    }

    /// <summary>Returns all objects below the roots of the loaded scenes, without the roots.</summary>
    public static List<EngineObject> FindBelowRoots()
    {
        List<EngineObject> found = [];
        foreach (SceneObject root in Scenes.Loaded.SelectMany(static scene => scene.Roots))
        {
            foreach (SceneObject below in root.GetChildrenRecursively())
                AddWithComponents(found, below);
        }
        return found;
    }

    private static void AddParts(List<EngineObject> found, SceneObject root, bool withRoot)
    {
        foreach (SceneObject below in root.GetChildrenRecursively())
            AddWithComponents(found, below);
        if (withRoot)
            AddWithComponents(found, root);
        else
            found.AddRange(root.GetComponents<Component>());
    }

    private static void AddWithComponents(List<EngineObject> found, SceneObject sceneObject)
    {
        found.Add(sceneObject);
        found.AddRange(sceneObject.GetComponents<Component>());
    }
}
