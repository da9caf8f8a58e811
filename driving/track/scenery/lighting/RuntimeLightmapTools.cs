namespace Zorvik.TrackCommon;

/// <summary>Helpers for computing lightmaps.</summary>
public static partial class RuntimeLightmapTools
{
    public const string LightmapKeyword = "RUNTIME_LIGHTMAP_ON";

    /// <summary>Enables or disables lightmaps for a renderer's materials, or globally if no renderer is given.</summary>
    public static void EnableRuntimeLightmaps(bool enable, Renderer? renderer = null) => EnableKeyword(enable, LightmapKeyword, renderer);

    public static void EnableKeyword(bool enable, string keyword, Renderer? renderer = null)
    {
        if (renderer == null)
            Shader.GlobalKeywords[keyword] = enable;
        else
            foreach (Material? material in renderer.SharedMaterials)
                if (material != null)
                    material.Keywords[keyword] = enable;
    }

    /// <summary>Enables one of two keywords and disables the other.</summary>
    public static void EnableKeyword(bool enable, string on, string off, Renderer? renderer = null)
    {
        EnableKeyword(false, enable ? off : on, renderer);
        EnableKeyword(true, enable ? on : off, renderer);
    }

    /// <summary>Returns the sun of the level that contains the object, or null if the level has no lights.</summary>
    public static Light? FindLight(SceneObject sceneObject)
    {
        Light[] lights = [.. sceneObject.Transform.Root.GetComponentsInChildren<Light>(includeInactive: true)];
        if (lights.Length == 0)
            return null;
        return Array.Find(lights, static light => light.Type == LightType.Directional) ?? Light.Sun;
    }
}
