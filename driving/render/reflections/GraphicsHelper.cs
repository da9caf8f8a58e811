/*
 * Gives the materials of a car the level's reflection cubemap and, at high shader quality, a rough
 * version of it. The rough texture is created on first use and kept in the current render
 * settings, so cars in the same level share it. Without suitable render settings or a global
 * reflection, the car is left unchanged.
 */
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.TrackCommon;
using Uniforms = Zorvik.Racing.Rendering.ReflectionManager.Uniforms;

namespace Zorvik.Racing.Rendering;

/// <summary>Provides the main camera of the race, and makes cars reflect the level's surroundings.</summary>
public abstract class GraphicsHelper : Graphics.GraphicsHelper
{
    private static readonly PropertyId _specular = "_specularCoeff";

    public static Camera? CameraMain => TrackPlugin.Proxy.CameraMain;

    /// <summary>
    /// Null if there are no current settings or they are of another type. Callers handle both cases
    /// alike.
    /// </summary>
    private static RenderSettings? Settings => IRenderSettings.CurrentRenderSettings as RenderSettings;

    /// <summary>Makes a car reflect the level's baked surroundings.</summary>
    public static void ApplyVehicleReflection(SceneObject vehicle, bool noSpecular)
    {
        if (Settings?.GlobalReflection is not { } surroundings)
            return;
        // Just High asks for the rough texture, so lower qualities don't pay for creating it. The
        // pattern also fails when no profile is active.
        RenderTexture? rough = GraphicsQualityManager.QualityProfile is { ShaderQuality: IGraphicsQualityProfile.ShaderQualityMode.High }
            ? GetOrCreateRoughReflection(surroundings)
            : null;
        // Inactive children are included so that parts shown later have the reflection too.
        foreach (Renderer renderer in vehicle.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            foreach (Material? material in renderer.Materials)
            {
                // Material slots can be empty.
                if (material == null)
                    continue;
                material.DisableKeyword(ReflectionManager.DPM_ENVMAP_ON);
                material.SetTexture(Uniforms.CubeMapProperty, surroundings);
                // Without a rough texture, the material keeps whatever it had in that property.
                if (rough is not null)
                    material.SetTexture(Uniforms.RoughReflectionTexProperty, rough);
                // Materials lacking the property are skipped, and with noSpecular false the
                // existing value stays.
                if (noSpecular && material.HasProperty(_specular))
                    material.SetFloat(_specular, 0f);
            }
        }
    }

    /// <summary>Returns the level's rough reflection. The first call creates it from the cubemap.</summary>
    public static RenderTexture? GetOrCreateRoughReflection(Texture? cubemap)
    {
        if (Settings is not { } settings)
            return null;
        // Creation needs an empty cache, a cubemap and the materials. Once a texture is cached,
        // the cubemap argument is ignored, so passing a different one returns the same result.
        if (
            settings.RoughRenderTexture == null
            && cubemap != null
            && InternalReflectionManager.CreateRoughMaterials() is var (blur, transform)
        )
        {
            RenderTexture rough = InternalReflectionManager.AllocateRoughTexture();
            InternalReflectionManager.RenderRoughReflection(cubemap, rough, transform, 0, blur, Uniforms.BlurDirectionProperty, 1);
            // Stored after rendering, so the cache doesn't hold a texture that hasn't been drawn
            // if rendering throws.
            settings.RoughRenderTexture = rough;
        }
        return settings.RoughRenderTexture;
    }
}
