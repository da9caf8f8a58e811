/*
 * Spreads the probe's textures, keywords and parallax box over its child renderers.
 * RefreshChildrenRenderers takes a snapshot of renderers and materials, and BindTextures then
 * picks textures by shape and writes them. Values for renderers go through Write, which reuses the
 * one _propertyBlock, while keywords go to the materials. Until the snapshot exists these writes
 * do nothing, and Write also needs the block that OnEnable creates. After children or their
 * materials change, UpdateGraphics has to run again.
 */
using Uniforms = Zorvik.Racing.Rendering.ReflectionManager.Uniforms;

namespace Zorvik.Racing.Rendering;

// The renderers of the probe's object and its children, which reflect the probe's textures.
public partial class Reflection
{
    private const string MatteKeyword = "_MODE_MATTE";

    private Renderer[]? _renderers;
    private Material[]? _materials;
    private PropertyBlock? _propertyBlock;

    public Material[]? Materials => _materials;

    public bool IsVisible
    {
        get
        {
            if (_renderers is null)
                return false;
            foreach (Renderer renderer in _renderers)
                if (renderer != null && renderer.IsVisible)
                    return true;
            return false;
        }
    }

    public bool ParallaxCorrected
    {
        get => _parallaxCorrected;
        set
        {
            // The field is set first, because _SetBoundsToChildren reads it to write 1 or 0 to the
            // renderers.
            _parallaxCorrected = value;
            _SetBoundsToChildren(_localBounds.Center, _localBounds.Size);
        }
    }

    /// <summary>The box for parallax correction. It makes near walls appear at the right position in reflections.</summary>
    public Bounds LocalBounds
    {
        get => _localBounds;
        set => _SetBoundsToChildren(value.Center, value.Size);
    }

    public virtual void UpdateGraphics()
    {
        RefreshChildrenRenderers();
        BindTextures();
    }

    public virtual void RefreshChildrenRenderers()
    {
        HashSet<Renderer> renderers = [];
        HashSet<Material> materials = [];
        // Inactive children are included, so parts that are switched on later already have the
        // textures.
        foreach (Renderer renderer in GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (renderer is not (MeshRenderer or SkinnedMeshRenderer))
                continue;
            renderers.Add(renderer);
            Material?[] shared = renderer.SharedMaterials;
            // The renderer is kept even if nothing on it reflects, because visibility and layer
            // changes concern it too. Its materials are taken all or none: paint and rubber on one
            // renderer are both added if only the paint reflects, while a renderer with rubber
            // alone adds nothing.
            if (!HasReflectiveMaterials(shared))
                continue;
            foreach (Material? material in shared)
                if (material != null)
                    materials.Add(material);
        }
        _renderers = [.. renderers];
        _materials = [.. materials];
    }

    public void BindTextures()
    {
        // Until the probe has a manager, textures are only stored in their fields. A later
        // UpdateGraphics binds them.
        if (_reflectionManager == null)
            return;
        if (_mode == ReflectionShape.DualParaboloidMap)
        {
            // Without a front texture the renderers keep their old ones, but the keyword for this
            // shape is set all the same.
            if (RenderTexture is { } front)
            {
                _SetTexturesToChildren(
                    Uniforms.DualParaboloidFrontMapProperty,
                    front,
                    Uniforms.DualParaboloidBackMapProperty,
                    BackRenderTexture
                );
            }
            _SetMaterialKeywordsToChildren(ReflectionManager.DPM_ENVMAP_ON, enable: true);
        }
        else
        {
            // The baked image shows only while there is no live render texture. If both are
            // missing, the renderers keep what they had.
            if (((Texture?)RenderTexture ?? _bakedReflection) is { } cube)
                _SetTextureToChildren(Uniforms.CubeMapProperty, cube);
            _SetMaterialKeywordsToChildren(ReflectionManager.DPM_ENVMAP_ON, enable: false);
        }
        if (RoughRenderTexture is { } rough)
            _SetTextureToChildren(Uniforms.RoughReflectionTexProperty, rough);
    }

    /// <summary>
    /// The values travel as a tuple to a static lambda, which captures nothing, so no closure is
    /// allocated per call.
    /// </summary>
    public void _SetTextureToChildren(PropertyId property, Texture? texture) =>
        Write((property, texture), static (block, value) => block.SetTexture(value.property, value.texture));

    public void _SetTexturesToChildren(PropertyId first, Texture? firstTexture, PropertyId second, Texture? secondTexture) =>
        Write((first, firstTexture, second, secondTexture), static (block, value) =>
        {
            block.SetTexture(value.first, value.firstTexture);
            block.SetTexture(value.second, value.secondTexture);
        });

    public void _SetMatrixToChildren(PropertyId property, in Matrix4x4 matrix) =>
        Write((property, matrix), static (block, value) => block.SetMatrix(value.property, value.matrix));

    public void _SetBoundsToChildren(Vector3 center, Vector3 size)
    {
        _localBounds = new Bounds(center, size);
        Write((_parallaxCorrected, _localBounds), static (block, value) =>
        {
            block.SetFloat(Uniforms.LocalReflectionActivatedProperty, value._parallaxCorrected ? 1f : 0f);
            block.SetVector(Uniforms.LocalReflectionBoxMinProperty, value._localBounds.Min);
            block.SetVector(Uniforms.LocalReflectionBoxMaxProperty, value._localBounds.Max);
            block.SetVector(Uniforms.LocalReflectionBoxCenterProperty, value._localBounds.Center);
        });
    }

    /// <summary>Sets a keyword on the probe's materials. This affects all objects that use them.</summary>
    public void _SetMaterialKeywordsToChildren(string keyword, bool enable)
    {
        if (_renderers is null || _materials is null)
            return;
        foreach (Material material in _materials)
            if (material != null)
                material.Keywords[keyword] = enable;
    }

    /// <param name="layer">-1 changes nothing.</param>
    public void SetLayerToChildren(int layer)
    {
        if (layer == -1 || _renderers is null)
            return;
        foreach (Renderer renderer in _renderers)
            if (renderer != null)
                renderer.SceneObject.Layer = layer;
    }

    public bool HasReflectiveMaterials(Material?[] materials)
    {
        foreach (Material? material in materials)
            if (material != null && IsReflective(material))
                return true;
        return false;
    }

    /// <summary>
    /// Having one of the properties is enough. Whether a texture is set doesn't matter, since
    /// BindTextures supplies it.
    /// </summary>
    private static bool IsReflective(Material material) =>
        material.HasProperty(Uniforms.CubeMapProperty)
        || material.HasProperty(Uniforms.DualParaboloidFrontMapProperty)
        || material.HasProperty(Uniforms.DualParaboloidBackMapProperty);

    /// <summary>
    /// Looks only at materials collected by RefreshChildrenRenderers, so the result is false before
    /// its first run.
    /// </summary>
    public bool HasRoughMaterials()
    {
        if (_materials is null)
            return false;
        foreach (Material material in _materials)
            if (IsModeMatte(material))
                return true;
        return false;
    }

    public bool IsModeMatte(Material? material) => material != null && material.IsKeywordEnabled(MatteKeyword);

    /// <summary>Adds values to each renderer's property block and keeps its existing ones.</summary>
    private void Write<T>(in T value, Action<PropertyBlock, T> set)
    {
        if (_renderers is null || _propertyBlock is not { } block)
            return;
        foreach (Renderer renderer in _renderers)
        {
            if (renderer == null)
                continue;
            // The renderer's current values are read first, so that writing the block back keeps
            // them. Without this, binding the rough texture would drop the cube map bound just
            // before.
            renderer.GetPropertyBlock(block);
            set(block, value);
            renderer.SetPropertyBlock(block);
        }
        // The block is reused by every call, so it is emptied and keeps no values of the last
        // renderer.
        block.Clear();
    }
}
