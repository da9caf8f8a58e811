namespace Zorvik.TrackNetwork;

/// <summary>The deformers of a track, and cached data about its block templates.</summary>
public class BlockDeformers
{
    private readonly Dictionary<SceneObject, BlockData> _sceneObjectCache = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<BlockData, SubBlocks> _subBlockCache = [];
    private readonly Dictionary<Material, Material> _patchedMaterials = new(ReferenceEqualityComparer.Instance);
    private IDeformedTrack? _track;

    public List<BlockDeformer> Items { get; } = [];
    public DeformContext Context { get; private set; } = DeformContext.Default;

    /// <summary>The materials of all roads on the track; null if each road has its own.</summary>
    public Material?[]? RoadMaterials { get; private set; }

    /// <summary>The collider materials of all roads on the track; null if each road has its own.</summary>
    public Material?[]? RoadColMaterials { get; private set; }

    public void Create(IDeformedTrack track, DeformContext context)
    {
        _track = track;
        Context = context;
        Destroy();
        UpdateRoadMaterials();
        if (track.DebugMeshColliders)
        {
            Add<MeshCollidersDeformer>();
            Add<MeshesRendererDeformer>();
            return;
        }
        AddDeformers();
    }

    /// <summary>Adds the deformers. Their order matters, because a deformer can withhold a model from the later ones.</summary>
    protected virtual void AddDeformers()
    {
        Add<ElectricalPolesDeformer>();
        Add<BillboardPivotDeformer>();
        Add<CollidersPivotDeformer>();
        Add<MeshCollidersDeformer>();
        Add<AnimationPivotDeformer>();
        Add<MeshesPivotDeformer>();
        Add<MeshesRendererDeformer>();
        Add<LodGroupPivotDeformer>();
        if (TrackTools.EditorMode)
            Add<LightPivotDeformer>();
        else
            Add<AudioDeformer>();
        Add<LocatorDeformer>();
    }

    /// <summary>Reads the road materials from the track's environment. The sub-environment takes precedence.</summary>
    public void UpdateRoadMaterials()
    {
        TrackEnvironment? environment = _track!.SubEnvironment ?? _track.Environment;
        RoadMaterials = environment?.RoadMaterial is { } road ? [road] : null;
        RoadColMaterials = environment?.RoadColMaterial is { } touched ? [touched] : null;
    }

    public T Add<T>()
        where T : BlockDeformer, new()
    {
        var deformer = new T { Context = Context, Deformers = this };
        deformer.Create(_track!);
        Items.Add(deformer);
        return deformer;
    }

    /// <summary>Notifies all deformers before a block is removed or rebuilt.</summary>
    public void ReleaseBlock(IDeformedBlock block)
    {
        foreach (BlockDeformer deformer in Items)
            deformer.ReleaseBlock(block);
    }

    public void Destroy()
    {
        foreach (BlockDeformer deformer in Items)
            deformer.Destroy();
        Items.Clear();
        _patchedMaterials.Clear();
        ClearCache();
    }

    public void ClearCache()
    {
        _sceneObjectCache.Clear();
        _subBlockCache.Clear();
    }

    /// <summary>Returns the data from an object's name and components. Reads each object only once.</summary>
    public BlockData GetCache(SceneObject sceneObject)
    {
        if (_sceneObjectCache.TryGetValue(sceneObject, out BlockData? data))
            return data;
        data = new BlockData();
        data.CreateCache(this, sceneObject);
        _sceneObjectCache.Add(sceneObject, data);
        return data;
    }

    /// <summary>Returns a template's objects, grouped by part and side. Objects without a part or side use the parent's.</summary>
    public SubBlocks GetCache(IDeformedTrack track, SceneObject sceneObject, BlockModel? parentModel)
    {
        var key = new BlockModel();
        key._SetSceneObject(sceneObject);
        if (parentModel is not null)
        {
            key.SetFlag(parentModel.DeformFlags);
            key.DeformLocation = parentModel.DeformLocation;
            key.DeformPart = parentModel.DeformPart;
        }
        return GetCache(track, key, parentModel);
    }

    /// <summary>Returns a template's objects, grouped by part and side.</summary>
    /// <param name="part">The part for objects that don't specify one.</param>
    /// <param name="location">The side for objects that don't specify one.</param>
    public SubBlocks GetCache(IDeformedTrack track, SceneObject sceneObject, DeformPart part, DeformLocation location)
    {
        var key = new BlockModel { DeformPart = part, DeformLocation = location };
        key._SetSceneObject(sceneObject);
        return GetCache(track, key, key);
    }

    /// <summary>Gets a copy of the material with the textures of the track's environment. Returns false if there is nothing to replace.</summary>
    public bool GetPatchedMaterial(Material? material, out Material? patchedMaterial)
    {
        patchedMaterial = material;
        if (material == null)
            return false;
        if (!_patchedMaterials.TryGetValue(material, out Material? cached))
        {
            cached = Patch(material, _track?.Environment);
            _patchedMaterials.Add(material, cached);
        }
        patchedMaterial = cached;
        return !ReferenceEquals(cached, material);
    }

    private static Material Patch(Material material, TrackEnvironment? environment)
    {
        Material patched = material;
        if (environment == null)
            return patched;
        foreach (TexturePatch patch in environment.TexturePatchs)
        {
            PropertyId id = patch.ShaderParameterName;
            if (!material.HasProperty(id) || material.GetTexture(id) is not { } texture || texture.Name != patch.SourceTextureName)
                continue;
            if (ReferenceEquals(patched, material))
                patched = new Material(material);
            patched.SetTexture(id, patch.TargetTexture);
        }
        return patched;
    }

    private SubBlocks GetCache(IDeformedTrack track, BlockModel key, BlockModel? parentModel)
    {
        if (_subBlockCache.TryGetValue(key, out SubBlocks? subBlocks))
            return subBlocks;
        subBlocks = new SubBlocks(this);
        _subBlockCache.Add(key, subBlocks);
        if (TrackTools.GetCompiledObject(key.SceneObject) is { } compiled)
            AddModels(track, subBlocks, compiled, parentModel);
        return subBlocks;
    }

    /// <summary>Fills a model with the data of an object and its parent. Returns false if the object must be skipped.</summary>
    public virtual bool TryRead(BlockModel model, SceneObject sceneObject, BlockModel? parentModel) =>
        model.Create(this, sceneObject, parentModel);

    private void AddModels(IDeformedTrack track, SubBlocks subBlocks, SceneObject sceneObject, BlockModel? parentModel)
    {
        if (!sceneObject.ActiveSelf)
            return;
        var model = new BlockModel();
        if (!TryRead(model, sceneObject, parentModel))
            return;
        model.LocalToWorldMatrix = sceneObject.Transform.LocalToWorld;
        if (model.DeformPart != DeformPart.Undefined && model.DeformLocation != DeformLocation.Undefined)
            subBlocks.GetSubBlock(model.DeformPart, model.DeformLocation).AddModel(model, track);
        if (model.NoChildren)
            return;
        foreach (Transform child in sceneObject.Transform)
            AddModels(track, subBlocks, child.SceneObject, model);
    }
}
