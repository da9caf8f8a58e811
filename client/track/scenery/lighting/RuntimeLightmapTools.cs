namespace Zorvik.TrackCommon;

/// <summary>Small help for light that is drawn into textures.</summary>
public static partial class RuntimeLightmapTools
{
    public const string LightmapKeyword = "RUNTIME_LIGHTMAP_ON";

    /// <summary>Switches lightmaps on one renderer's materials, or on all where none is given.</summary>
    public static void EnableRuntimeLightmaps(bool enable, Renderer? renderer = null) => EnableKeyword(enable, LightmapKeyword, renderer);

    public static void EnableKeyword(bool enable, string keyword, Renderer? renderer = null)
    {
        if (renderer == null) Shader.GlobalKeywords[keyword] = enable;
        else
            foreach (Material? material in renderer.SharedMaterials)
                if (material != null) material.Keywords[keyword] = enable;
    }

    /// <summary>Turns one of two switches on and the other off.</summary>
    public static void EnableKeyword(bool enable, string on, string off, Renderer? renderer = null)
    {
        EnableKeyword(false, enable ? off : on, renderer);
        EnableKeyword(true, enable ? on : off, renderer);
    }

    /// <summary>The sun of the scene that holds the object; by preference a directional light.</summary>
    public static Light? FindLight(SceneObject sceneObject)
    {
        Light[] lights = [.. sceneObject.Transform.Root.GetComponentsInChildren<Light>(includeInactive: true)];
        if (lights.Length == 0) return null;
        return Array.Find(lights, static light => light.Type == LightType.Directional) ?? Light.Sun;
    }
}
