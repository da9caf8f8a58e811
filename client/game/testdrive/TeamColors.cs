namespace Zorvik.Driving;

/// <summary>Paints a car in the colours of a team.</summary>
public static class TeamColors
{
    /// <summary>So begins the name of the material that carries a car's colours.</summary>
    public const string Paint = "Car_osp_";

    /// <summary>Where the game finds the colours of a team, by its place in the standing.</summary>
    public static string PathOf(int team) => $"Vehicles/Colors/{team}";

    /// <param name="team">Who isn't known leaves the car as it is.</param>
    public static void PutOn(SceneObject car, int team)
    {
        if (Resources.Load<Material>(PathOf(team)) is not { } colors) return;
        foreach (Renderer renderer in car.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            Material?[] materials = renderer.SharedMaterials;
            if (!Array.Exists(materials, IsPaint)) continue;
            renderer.SharedMaterials = [.. materials.Select(material => IsPaint(material) ? colors : material)];
        }

        static bool IsPaint(Material? material) => material is not null && material.Name.StartsWith(Paint, StringComparison.Ordinal);
    }
}
