namespace Zorvik.Driving;

/// <summary>Makes a car look like a memory of itself: one sees the road through it, but not its inside.</summary>
internal static class GhostLook
{
    private static readonly Color _color = new(0.62f, 0.85f, 1f, 0.42f);

    private static readonly Material _hull = new(BuiltInShaders.Hull);

    public static void Wear(SceneObject car)
    {
        foreach (Renderer renderer in car.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            Material?[] materials = MakeGlassy(renderer.SharedMaterials);
            foreach (Material? material in materials)
                if (material is not null && material != _hull) material.Color = _color;
            renderer.SharedMaterials = materials;
        }
    }

    /// <summary>The same in glass, and last what hides the inside.</summary>
    public static Material?[] MakeGlassy(Material?[] solid) =>
        [.. solid.Select(static one => one is null ? null : new Material(one) { Shader = BuiltInShaders.Glass }), _hull];
}
