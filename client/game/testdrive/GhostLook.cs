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
            Material?[] materials = renderer.SharedMaterials;
            for (int i = 0; i < materials.Length; i++)
                if (materials[i] is { } solid) materials[i] = new Material(solid) { Shader = BuiltInShaders.Glass, Color = _color };
            renderer.SharedMaterials = [.. materials, _hull];
        }
    }
}
