/*
 * Keeps track of which renderers show the mirror and which of their materials take its texture and
 * projector matrix. Adding a renderer registers its mirror materials with a use count and binds
 * the current texture; removing it lowers the counts. BeforeRenderCamera asks IsVisible whether to
 * draw and afterwards passes the new matrix to the registered materials. Values go to the shared
 * materials themselves, so other objects with the same material get them too. The texture's
 * property id must be set before a renderer is added, because FindMirrors selects materials by it.
 */
namespace Zorvik.Rendering;

// The renderers that show the mirror's image.
public sealed partial class PlanarReflection
{
    private readonly List<Renderer> _targetRenderers = [];

    /// <summary>The materials that show the mirror, with the number of renderers that use each.</summary>
    private readonly List<(Material Material, int Count)> _targetMaterials = [];

    private MeshFilter? _meshFilter;

    /// <summary>Provides the mirror's size for culling. Created on first access if the object has none.</summary>
    public MeshFilter MeshFilter
    {
        get
        {
            if (_meshFilter == null)
                _meshFilter = GetComponent<MeshFilter>();
            if (_meshFilter != null)
                return _meshFilter;
            _meshFilter = SceneObject.AddComponent<MeshFilter>();
            _meshFilter.HideFlags = HideFlags.DontSave;
            _meshFilter.SharedMesh = new Mesh { Name = "Reflection Culling Mesh (Empty)" };
            return _meshFilter;
        }
        set => _meshFilter = value;
    }

    /// <summary>
    /// Only the bounds of the mesh change, not its vertices. Reading MeshFilter first creates a
    /// filter with an empty mesh where the object has none.
    /// </summary>
    public void SetRendererBounds(Vector3 min, Vector3 max) => MeshFilter.SharedMesh!.Bounds = Bounds.FromMinMax(min, max);

    /// <summary>
    /// With no renderer registered the result is false, so the mirror isn't drawn at all.
    /// </summary>
    public bool IsVisible()
    {
        foreach (Renderer renderer in _targetRenderers)
            if (renderer != null && renderer.IsVisible)
                return true;
        return false;
    }

    /// <summary>
    /// Children count only if the object has no renderer of its own.
    /// </summary>
    public void UpdateSelfRenderer()
    {
        if (!_useSelfRenderer)
            return;
        if (GetComponent<Renderer>() is { } own)
            AddTargetRenderer(own);
        else
            foreach (Renderer renderer in GetComponentsInChildren<Renderer>())
                AddTargetRenderer(renderer);
    }

    public void AddTargetRenderer(Renderer renderer)
    {
        if (_targetRenderers.Contains(renderer))
            return;
        _targetRenderers.Add(renderer);
        // A material used by two renderers goes from a count of 1 to 2 here. RemoveTargetRenderer
        // takes it back to 1 and keeps the entry, and the second removal drops it. FindMirrors
        // yields a material once per slot, so a renderer with the same material in two slots
        // counts twice, both here and on removal.
        foreach (Material material in FindMirrors(renderer))
        {
            int index = IndexOf(material);
            if (index < 0)
            {
                _targetMaterials.Add((material, 1));
                material.SetTexture(_planarReflectionTextureNameID, _reflectionTexture);
                continue;
            }
            int count = _targetMaterials[index].Count;
            _targetMaterials.RemoveAt(index);
            _targetMaterials.Add((material, count + 1));
        }
    }

    /// <summary>Removes a renderer. Its materials keep the mirror's texture.</summary>
    public void RemoveTargetRenderer(Renderer renderer)
    {
        if (!_targetRenderers.Remove(renderer))
            return;
        foreach (Material material in FindMirrors(renderer))
        {
            int index = IndexOf(material);
            if (index < 0)
                continue;
            int count = _targetMaterials[index].Count;
            _targetMaterials.RemoveAt(index);
            if (count > 1)
                _targetMaterials.Add((material, count - 1));
        }
    }

    public void SetTargetRenderers(List<Renderer> renderers)
    {
        ClearTargetRenderers();
        foreach (Renderer renderer in renderers)
            AddTargetRenderer(renderer);
    }

    public void ClearTargetRenderers()
    {
        _targetRenderers.Clear();
        _targetMaterials.Clear();
    }

    public void UpdateRendererProperties(in Matrix4x4 projector)
    {
        foreach ((Material material, _) in _targetMaterials)
            if (material != null)
                material.SetMatrix(_projectorMatrixNameID, projector);
    }

    /// <summary>
    /// A renderer added later gets _reflectionTexture from AddTargetRenderer, not the texture
    /// passed here.
    /// </summary>
    public void UpdateRendererProperties(Texture? texture)
    {
        foreach ((Material material, _) in _targetMaterials)
            if (material != null)
                material.SetTexture(_planarReflectionTextureNameID, texture);
    }

    public void UpdateRendererProperties(in Matrix4x4 projector, Texture? texture)
    {
        UpdateRendererProperties(projector);
        UpdateRendererProperties(texture);
    }

    private int IndexOf(Material material) => _targetMaterials.FindIndex(target => ReferenceEquals(target.Material, material));

    private IEnumerable<Material> FindMirrors(Renderer renderer)
    {
        foreach (Material? material in renderer.SharedMaterials)
            if (material != null && material.HasProperty(_planarReflectionTextureNameID))
                yield return material;
    }
}
