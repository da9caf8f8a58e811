/*
 * Each update first serves the queue of one-time probes, then goes through the dual paraboloids
 * and after them the cube maps, where each probe draws into textures of its own.
 */
namespace Zorvik.Racing.Rendering;

/// <summary>Draws a separate image for each visible reflection probe in every frame.</summary>
public sealed class InternalDynamicReflectionManagerAll(ReflectionManager reflectionManager) : InternalReflectionManager(reflectionManager)
{
    public override void RegisterReflection(Reflection reflection) => RegisterWithOwnTextures(reflection);

    public override void Update()
    {
        base.Update();
        UpdateAllReflections();
    }

    public void UpdateAllReflections()
    {
        foreach (Reflection probe in _dualParaboloids)
            Update(probe);
        foreach (Reflection probe in _cubeMaps)
            Update(probe);
    }

    private void Update(Reflection probe)
    {
        // The result is ignored, so textures that were asked for reach the renderers even while
        // the probe is disabled or out of sight.
        UpdateReflection(probe, ignoreDisable: false);
        if (probe.HasRoughMaterials())
            RenderRoughReflection(probe);
        if (!probe.IsRefreshTexturesAsked)
            return;
        WriteTextures(probe);
        WriteRoughTexture(probe, probe.RoughRenderTexture);
        probe.IsRefreshTexturesAsked = false;
    }
}
