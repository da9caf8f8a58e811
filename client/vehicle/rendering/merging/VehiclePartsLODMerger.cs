namespace Zorvik.Racing.Rendering.VehiclePartsMerger;

/// <summary>Groups a car's renderers by level of detail.</summary>
public static class VehiclePartsLODMerger
{
    /// <summary>Returns the renderers of each level of detail. A car without a <see cref="LodGroup"/> has only level 0.</summary>
    public static Dictionary<int, List<Renderer>> GetRenderersByLODs(SceneObject sceneObject)
    {
        var levels = new Dictionary<int, List<Renderer>>();
        if (sceneObject.GetComponent<LodGroup>() is not { } group)
        {
            levels.Add(0, [.. sceneObject.GetComponentsInChildren<MeshRenderer>(includeInactive: true)]);
            return levels;
        }
        Lod[] lods = group.GetLods();
        for (int level = 0; level < lods.Length; level++)
            levels.Add(level, [.. lods[level].Renderers]);
        return levels;
    }
}
