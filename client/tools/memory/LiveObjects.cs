namespace Zorvik.MemoryProfiler;

/// <summary>What the engine knows of.</summary>
internal static class LiveObjects
{
    /// <summary>Loaded assets, templates with all that belongs to them, and what stands in scenes.</summary>
    public static List<EngineObject> FindAll()
    {
        List<EngineObject> found = LoadedAssets.FindAll<EngineObject>();
        for (int i = found.Count - 1; i >= 0; i--)
            if (found[i] is SceneObject template) AddParts(found, template, withRoot: false);
        found.AddRange(Shader.GetAll());
        found.AddRange(FindInScenes());
        return [.. found.Distinct(ReferenceEqualityComparer.Instance).Cast<EngineObject>()];
    }

    /// <summary>Scene objects with their components, also of what outlives its scene.</summary>
    public static List<EngineObject> FindInScenes()
    {
        List<EngineObject> found = [];
        foreach (Scene scene in (IEnumerable<Scene>)[.. Scenes.Loaded, Scenes.Persistent])
            foreach (SceneObject root in scene.Roots) AddParts(found, root, withRoot: true);
        return found;
    }

    /// <summary>All below the roots of the loaded scenes, but not these.</summary>
    public static List<EngineObject> FindBelowRoots()
    {
        List<EngineObject> found = [];
        foreach (Scene scene in Scenes.Loaded)
            foreach (SceneObject root in scene.Roots)
                foreach (SceneObject below in root.GetChildrenRecursively()) AddWithComponents(found, below);
        return found;
    }

    private static void AddParts(List<EngineObject> found, SceneObject root, bool withRoot)
    {
        foreach (SceneObject below in root.GetChildrenRecursively()) AddWithComponents(found, below);
        if (withRoot) AddWithComponents(found, root);
        else found.AddRange(root.GetComponents<Component>());
    }

    private static void AddWithComponents(List<EngineObject> found, SceneObject sceneObject)
    {
        found.Add(sceneObject);
        found.AddRange(sceneObject.GetComponents<Component>());
    }
}
