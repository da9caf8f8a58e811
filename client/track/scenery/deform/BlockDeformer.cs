using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Turns some kinds of models into what stands along a block: bends, places or colours them.</summary>
public abstract class BlockDeformer
{
    public BlockDeformers Deformers = null!;

    /// <summary>The models that are worked on right now.</summary>
    public List<BlockModel> Models = [];
    public IDeformedBlock Block = null!;
    public DeformLocation Location;
    public DeformPart Part;
    public DeformContext Context = null!;

    /// <summary>The models live for this frame only.</summary>
    public bool Dynamic;

    public virtual void Create(IDeformedTrack track)
    {
    }

    public virtual void Reset() => Models = [];
    public virtual void Destroy() => Models = [];

    /// <summary>Answers whether the later deformers don't get the model any more.</summary>
    /// <param name="addModel">This one works on it.</param>
    public abstract bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel);

    /// <summary>The block knows its models. What places decor of its own does so now.</summary>
    public virtual void Initialize()
    {
    }

    /// <summary>The block is about to go, or to be built anew.</summary>
    public virtual void ReleaseBlock(IDeformedBlock block)
    {
    }

    public abstract void Deform();

    /// <summary>An object that never moves.</summary>
    public static SceneObject CreateNewSceneObject() => new() { IsStatic = true };

    /// <summary>Where a model stands in the straight block.</summary>
    protected Matrix4x4 GetLocalToWorldMatrix(BlockModel model) => model.GetLocalToWorldMatrix(Block);

    /// <summary>Adds something to what the block shows.</summary>
    protected BlockInstance CreateInstance(BlockModel model)
    {
        BlockInstance instance = FrameObjectPool<BlockInstance, Track>.New(frame: true);
        instance.Model = model;
        Block.Instances.Add(instance);
        return instance;
    }

    /// <summary>Shows the mesh of a model as it is, at a place relative to the block.</summary>
    protected BlockInstance CreateMeshInstance(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        MeshRendererData data = CreateRendererData(model);
        data.LocalToWorld = Matrix4x4.Compose(position, rotation, scale);
        Mesh mesh = GetMesh(model)!;
        if (model.NotMergeable || !Block.Track.MergeMeshes) data.Mesh = mesh;
        else data.MeshData = Context.GetMeshData(mesh);
        return Attach(model, data);
    }

    /// <summary>An object for something that has to be more than a mesh, named after its model.</summary>
    /// <param name="position">Relative to the block.</param>
    protected BlockInstance CreateSceneObjectInstance(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        BlockInstance instance = CreateInstance(model);
        instance.SceneObject = new SceneObject(model.Name);
        Transform place = instance.SceneObject.Transform;
        place.SetParent(Block.Transform, keepWorldPlace: false);
        (place.LocalPosition, place.Rotation, place.LocalScale) = (position, rotation, scale);
        return instance;
    }

    protected BlockInstance Attach(BlockModel model, MeshRendererData data)
    {
        BlockInstance instance = CreateInstance(model);
        instance.MeshRendererData = data;
        return instance;
    }

    /// <summary>A record with the light and the materials of the model's renderer.</summary>
    protected MeshRendererData CreateRendererData(BlockModel model)
    {
        MeshRendererData data = FrameObjectPool<MeshRendererData, Track>.New(frame: true);
        data.LightmapTilingOffset = model.Renderer!.LightmapScaleOffset;
        SetMaterials(model, data, model.RendererMaterials);
        return data;
    }

    /// <summary>The road looks as the track's environment says, wherever its models come from.</summary>
    protected void SetMaterials(BlockModel model, MeshRendererData meshRenderer, Material?[] materials) =>
        meshRenderer.Materials = IsRoad(model) ? Deformers.RoadMaterials ?? materials : materials;

    /// <summary>Gives materials to what cars touch.</summary>
    protected void SetColMaterials(BlockModel model, MeshRendererData meshRenderer, Material?[] materials) =>
        meshRenderer.Materials = IsRoad(model) ? Deformers.RoadColMaterials ?? materials : materials;

    protected static Mesh? GetMesh(BlockModel model) => model.GetComponent<MeshFilter>()?.SharedMesh;

    /// <summary>Whether a model's mesh is added. What cars touch isn't drawn, unless that is all one wants to see.</summary>
    protected static bool TryAddMesh(BlockModel model, IDeformedTrack track, out bool addModel)
    {
        bool isDrawn = model.Renderer != null && GetMesh(model) is not null, isTouched = model.GetComponent<MeshCollider>() is not null;
        bool showsTouched = track.DebugMeshColliders;
        addModel = isDrawn && isTouched == showsTouched;
        return showsTouched ? addModel : isDrawn;
    }

    private static bool IsRoad(BlockModel model) => model.DeformPart == DeformPart.Road && !model.Objects && !model.NotDeformable;
}
