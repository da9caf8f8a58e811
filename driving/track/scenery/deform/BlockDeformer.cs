using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Processes one kind of model in a block, such as meshes or colliders.</summary>
public abstract class BlockDeformer
{
    public BlockDeformers Deformers = null!;

    /// <summary>The models that are being processed.</summary>
    public List<BlockModel> Models = [];
    public IDeformedBlock Block = null!;
    public DeformLocation Location;
    public DeformPart Part;
    public DeformContext Context = null!;

    /// <summary>Whether the models come from pools. Such models are valid only until the next reset of the pools.</summary>
    public bool Dynamic;

    public virtual void Create(IDeformedTrack track) { }

    public virtual void Reset() => Models = [];

    public virtual void Destroy() => Models = [];

    /// <summary>Returns whether the model is withheld from the later deformers.</summary>
    /// <param name="addModel">Whether this deformer processes the model.</param>
    public abstract bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel);

    /// <summary>Called when the block's models are known. Deformers can add their own decor here.</summary>
    public virtual void Initialize() { }

    /// <summary>Called before a block is removed or rebuilt.</summary>
    public virtual void ReleaseBlock(IDeformedBlock block) { }

    public abstract void Deform();

    public static SceneObject CreateNewSceneObject() => new() { IsStatic = true };

    /// <summary>Returns a model's transform in the undeformed block.</summary>
    protected Matrix4x4 GetLocalToWorldMatrix(BlockModel model) => model.GetLocalToWorldMatrix(Block);

    /// <summary>Creates an instance of a model and adds it to the block.</summary>
    protected BlockInstance CreateInstance(BlockModel model)
    {
        BlockInstance instance = FrameObjectPool<BlockInstance, Track>.New(frame: true);
        instance.Model = model;
        Block.Instances.Add(instance);
        return instance;
    }

    /// <summary>Adds a model's mesh without deformation, at a position relative to the block.</summary>
    protected BlockInstance CreateMeshInstance(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        MeshRendererData data = CreateRendererData(model);
        data.LocalToWorld = Matrix4x4.Compose(position, rotation, scale);
        Mesh mesh = GetMesh(model)!;
        if (model.NotMergeable || !Block.Track.MergeMeshes)
            data.Mesh = mesh;
        else
            data.MeshData = Context.GetMeshData(mesh);
        return Attach(model, data);
    }

    /// <summary>Creates an instance with its own scene object, for models that need more than a mesh.</summary>
    /// <param name="position">Relative to the block.</param>
    protected BlockInstance CreateSceneObjectInstance(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        BlockInstance instance = CreateInstance(model);
        instance.SceneObject = new SceneObject(model.Name);
        Transform place = instance.SceneObject.Transform;
        place.SetParent(Block.Transform, keepWorldPlace: false);
        place.LocalPosition = position;
        place.Rotation = rotation;
        place.LocalScale = scale;
        return instance;
    }

    protected BlockInstance Attach(BlockModel model, MeshRendererData data)
    {
        BlockInstance instance = CreateInstance(model);
        instance.MeshRendererData = data;
        return instance;
    }

    /// <summary>Returns renderer data with the model's lightmap area and materials.</summary>
    protected MeshRendererData CreateRendererData(BlockModel model)
    {
        MeshRendererData data = FrameObjectPool<MeshRendererData, Track>.New(frame: true);
        data.LightmapTilingOffset = model.Renderer!.LightmapScaleOffset;
        SetMaterials(model, data, model.RendererMaterials);
        return data;
    }

    /// <summary>Sets the materials of a model. Roads use the track's road materials, if it has any.</summary>
    protected void SetMaterials(BlockModel model, MeshRendererData meshRenderer, Material?[] materials) =>
        meshRenderer.Materials = IsRoad(model) ? Deformers.RoadMaterials ?? materials : materials;

    /// <summary>Sets the materials of colliders.</summary>
    protected void SetColMaterials(BlockModel model, MeshRendererData meshRenderer, Material?[] materials) =>
        meshRenderer.Materials = IsRoad(model) ? Deformers.RoadColMaterials ?? materials : materials;

    protected static Mesh? GetMesh(BlockModel model) => model.GetComponent<MeshFilter>()?.SharedMesh;

    /// <summary>Accepts models with a mesh but no collider. The debug view of colliders accepts only models with a collider.</summary>
    /// <param name="addModel">Whether the model is accepted.</param>
    /// <returns>Whether the model is withheld from the later deformers.</returns>
    protected static bool TryAddMesh(BlockModel model, IDeformedTrack track, out bool addModel)
    {
        bool isDrawn = model.Renderer != null && GetMesh(model) is not null;
        bool isTouched = model.GetComponent<MeshCollider>() is not null;
        bool showsTouched = track.DebugMeshColliders;
        addModel = isDrawn && isTouched == showsTouched;
        return showsTouched ? addModel : isDrawn;
    }

    private static bool IsRoad(BlockModel model) => model.DeformPart == DeformPart.Road && !model.Objects && !model.NotDeformable;
}
