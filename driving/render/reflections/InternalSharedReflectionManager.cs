/*
 * Holds one set of textures per shape and a single rough texture for both shapes. The first probe
 * that needs a texture causes its creation, later ones receive the same one, and Shutdown releases
 * them. Subclasses choose a reference probe per shape and call Share, which draws only this probe.
 * Because the others point to the same textures, they show the new image without being drawn.
 */
using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

/// <summary>Shares textures between all reflection probes of the same shape. One of these probes draws them.</summary>
public abstract class InternalSharedReflectionManager(ReflectionManager reflectionManager) : InternalReflectionManager(reflectionManager)
{
    private protected Reflection? _referenceCubeMap;
    private protected Reflection? _referenceDualParaboloidMap;
    private protected RenderTexture? _cubeRenderTexture;
    private protected RenderTexture? _frontRenderTexture;
    private protected RenderTexture? _backRenderTexture;
    private protected RenderTexture? _roughRenderTexture;

    public static bool NeedRoughReflection(List<Reflection> reflections)
    {
        // One probe with rough materials is enough, since the rough texture is shared. An empty
        // list gives false.
        foreach (Reflection probe in reflections)
            if (probe.HasRoughMaterials())
                return true;
        return false;
    }

    public override void SetUp()
    {
        base.SetUp();
        SetCameraCullingMask(ReflectionManager.ReflectionCameraCullingMask);
    }

    public override void RegisterReflection(Reflection reflection)
    {
        // Done before the check below, so a probe that registers again still picks up changes
        // among its child renderers.
        reflection.RefreshChildrenRenderers();
        List<Reflection> probes = ListFor(reflection);
        if (probes.Contains(reflection))
            return;
        CreateTextures(reflection);
        probes.Add(reflection);
        InitializeReflection(reflection);
    }

    /// <summary>Makes the first probe on an object or its children draw for all probes of the same shape.</summary>
    public virtual void SetReferenceReflection(Transform transform)
    {
        // Inactive probes count too. If none is found, the earlier reference stays.
        if (transform.SceneObject.GetComponentInChildren<Reflection>(includeInactive: true) is not { } probe)
            return;
        if (probe.Mode == ReflectionShape.DualParaboloidMap)
            _referenceDualParaboloidMap = probe;
        else
            _referenceCubeMap = probe;
    }

    public override void Shutdown()
    {
        // The base class goes first, so the camera is gone and the probes are reset before their
        // textures are released.
        base.Shutdown();
        _referenceCubeMap = null;
        _referenceDualParaboloidMap = null;
        ReadOnlySpan<RenderTexture?> textures = [_cubeRenderTexture, _frontRenderTexture, _backRenderTexture, _roughRenderTexture];
        foreach (RenderTexture? texture in textures)
            if (texture != null)
                RenderTextureAllocator.ReleaseTemporary(texture);
        // CreateTextures only fills empty fields, so a released texture left here would be handed
        // out again.
        _cubeRenderTexture = null;
        _frontRenderTexture = null;
        _backRenderTexture = null;
        _roughRenderTexture = null;
    }

    /// <summary>Draws the reference probe and passes its textures to all others that request them.</summary>
    private protected void Share(List<Reflection> probes, Reflection reference)
    {
        // The reference is drawn even when out of sight, because other probes that show its image
        // may be visible.
        UpdateReflection(reference, ignoreDisable: true);
        if (NeedRoughReflection(probes))
            RenderRoughReflection(reference);
        foreach (Reflection probe in probes)
        {
            // The halves are oriented by the reference's view, so the others need its matrix after
            // each drawing, not only on request. The reference already passed it to its own
            // children in RenderDualParaboloid.
            if (probe.Mode == ReflectionShape.DualParaboloidMap && !ReferenceEquals(probe, reference))
                probe._SetMatrixToChildren(ReflectionManager.Uniforms.DualParaboloidBasisMatrixProperty, reference.CameraViewMatrix);
            if (!probe.IsRefreshTexturesAsked)
                continue;
            WriteTextures(probe);
            WriteRoughTexture(probe, _roughRenderTexture);
            probe.IsRefreshTexturesAsked = false;
        }
    }

    private void CreateTextures(Reflection reflection)
    {
        if (reflection.Mode == ReflectionShape.DualParaboloidMap)
        {
            // The name and mode of the first probe are used to create the texture. Later probes of
            // this shape only receive it.
            _frontRenderTexture ??= Take();
            _backRenderTexture ??= Take();
            reflection.SetRenderTextures(_frontRenderTexture, _backRenderTexture);
        }
        else
        {
            _cubeRenderTexture ??= Take();
            reflection.SetRenderTexture(_cubeRenderTexture);
        }
        _roughRenderTexture ??= AllocateRoughTexture();
        reflection.SetRoughRenderTexture(_roughRenderTexture);

        RenderTexture Take() => Reflection.CreateTemporaryRenderTexture(reflection.Name, reflection.Mode, allowTemporary: true, -1);
    }
}
