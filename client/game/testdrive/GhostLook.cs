namespace Zorvik.Driving;

/// <summary>Makes a car look like a memory of itself: one sees the road through it, but not its inside.</summary>
internal static class GhostLook
{
    /// <summary>It shines a little, or dark tyres would be lost before a dark road.</summary>
    private static readonly Color _color = new(0.62f, 0.85f, 1f, 0.5f), _shine = new(0.22f, 0.42f, 0.55f);

    private static readonly Material _hull = new(BuiltInShaders.Hull);

    public static void Wear(SceneObject car)
    {
        foreach (Renderer renderer in car.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (IsGlassy(renderer))
            {
                // Its shade: a memory throws none.
                renderer.Enabled = false;
                continue;
            }
            Material?[] materials = MakeGlassy(renderer.SharedMaterials);
            foreach (Material? material in materials)
            {
                if (material is null || material == _hull) continue;
                material.Color = _color;
                material.SetColor("_Emission", _shine);
            }
            renderer.SharedMaterials = materials;
        }
    }

    public static bool IsGlassy(Renderer renderer) => renderer.SharedMaterial?.Shader == BuiltInShaders.Glass;

    /// <summary>The same in glass, and last what hides the inside.</summary>
    public static Material?[] MakeGlassy(Material?[] solid) =>
        [.. solid.Select(static one => one is null ? null : new Material(one) { Shader = BuiltInShaders.Glass }), _hull];
}
