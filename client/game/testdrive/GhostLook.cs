namespace Zorvik.Driving;

/// <summary>Makes a car look like a memory of itself: one sees the road through it, but not its inside.</summary>
internal static class GhostLook
{
    /// <summary>It shines a little, or dark tyres would be lost before a dark road.</summary>
    private static readonly Color _color = new(0.62f, 0.85f, 1f, 0.5f), _shine = new(0.22f, 0.42f, 0.55f);

    /// <summary>Far away nothing is left of so thin a car, so there it is solid and bright.</summary>
    private static readonly Color _farColor = new(0.7f, 0.92f, 1f, 0.95f), _farShine = new(0.45f, 0.85f, 1f);

    /// <summary>In metres.</summary>
    private const float Near = 10f, Far = 35f;

    private const string Livery = "_TatooTex";

    private static readonly Material _hull = new(BuiltInShaders.Hull);

    /// <summary>Answers what it is made of now.</summary>
    public static List<Material> Wear(SceneObject car)
    {
        var look = new List<Material>();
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
                look.Add(material);
            }
            renderer.SharedMaterials = materials;
        }
        return look;
    }

    /// <param name="distance">From who looks at it.</param>
    public static void Fade(List<Material> look, float distance)
    {
        float share = Maths.Clamp01((distance - Near) / (Far - Near));
        Color color = Color.Lerp(_color, _farColor, share), shine = Color.Lerp(_shine, _farShine, share);
        foreach (Material material in look)
        {
            material.Color = color;
            material.SetColor("_Emission", shine);
        }
    }

    public static bool IsGlassy(Renderer renderer) => renderer.SharedMaterial?.Shader == BuiltInShaders.Glass;

    /// <summary>Solid materials as glass, and last the one that hides the inside. What lies on the road and shines in the air stays as it is.</summary>
    public static Material?[] MakeGlassy(Material?[] solid)
    {
        Material?[] glassy = [.. solid.Select(static one => one is null ? null : IsAir(one) ? new Material(one) : MakeGlassy(one))];
        return solid is [.., { } last] && IsAir(last) ? glassy : [.. glassy, _hull];
    }

    private static bool IsAir(Material material) => material.Shader.Queue > RenderQueue.LastOpaque;

    private static Material MakeGlassy(Material solid)
    {
        var glass = new Material(solid) { Shader = BuiltInShaders.Glass };
        if (solid.HasProperty(Livery)) glass.MainTexture = solid.GetTexture(Livery);
        return glass;
    }
}
