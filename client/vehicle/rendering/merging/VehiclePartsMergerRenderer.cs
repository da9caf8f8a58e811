namespace Zorvik.Racing.Rendering.VehiclePartsMerger;

/// <summary>Sets the transforms of the original parts on a merged mesh before it is drawn.</summary>
public sealed class VehiclePartsMergerRenderer : Component, IDrawHook
{
    public const int MaxObjects = VehiclePartsShaderMerger._maxObjects;

    private static readonly PropertyId _matricesProperty = "_matrices";
    private static readonly PropertyId _matricesInvertedProperty = "_matricesInverted";

    // Shared, because the meshes are updated one after the other.
    private static readonly PropertyBlock _propertyBlock = new();
    private static readonly Matrix4x4[] _matrices = new Matrix4x4[MaxObjects];
    private static readonly Matrix4x4[] _matricesInverted = new Matrix4x4[MaxObjects];

    private MeshRenderer? _meshRenderer;

    /// <summary>The frame in which the mesh was last updated.</summary>
    public int LastUpdate { get; set; } = -1;

    /// <summary>The moving nodes, in the order of the part numbers in the mesh.</summary>
    public List<Transform>? AttachedTransforms { get; set; }

    public void BeforeDraw(Camera camera) => OnWillRenderObject();

    /// <summary>Sets the current transforms of the parts, once per frame. Also called by code that draws the mesh itself.</summary>
    public void OnWillRenderObject()
    {
        if (LastUpdate == Clock.FrameCount || _meshRenderer == null || AttachedTransforms is not { } parts)
            return;
        _meshRenderer.GetPropertyBlock(_propertyBlock);
        for (int i = 0; i < Math.Min(parts.Count, MaxObjects); i++)
        {
            if (parts[i] == null)
                continue;
            _matrices[i] = parts[i].LocalToWorld;
            _matricesInverted[i] = parts[i].WorldToLocal;
        }
        _propertyBlock.SetMatrices(_matricesProperty, _matrices);
        _propertyBlock.SetMatrices(_matricesInvertedProperty, _matricesInverted);
        _meshRenderer.SetPropertyBlock(_propertyBlock);
        LastUpdate = Clock.FrameCount;
    }

    protected override void OnEnable() => _meshRenderer = GetComponent<MeshRenderer>();
}
