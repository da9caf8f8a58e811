namespace Zorvik.TrackNetwork;

/// <summary>The models of one part and one side of a block. Each deformer has its own list of models.</summary>
public sealed class SubBlock : IResetable
{
    public List<List<BlockModel>> Models = [];
    public DeformPart Part;
    public DeformLocation Location;

    /// <summary>The bounds of the models, without small objects and colliders. <see cref="Transform"/> isn't applied to them.</summary>
    public Bounds BoundingBox;

    /// <summary>The position and rotation of the models within the block.</summary>
    public Matrix4x4 Transform = Matrix4x4.Identity;

    /// <summary>Whether the sub-block has been placed next to the others.</summary>
    public bool IsLinedUp;

    /// <summary>Whether the sub-block comes from a pool. It is then valid only until the next reset of the pools.</summary>
    public bool Dynamic;
    public BlockDeformers Deformers = null!;

    /// <summary>Returns the bounds of both boxes. Boxes without a size are ignored.</summary>
    public static Bounds Encapsulate(Bounds box1, Bounds box2)
    {
        if (box2.Size.SquareLength < float.Epsilon)
            return box1;
        if (box1.Size.SquareLength < float.Epsilon)
            return box2;
        box1.Encapsulate(box2);
        return box1;
    }

    /// <summary>Returns whether the track displays models of this kind.</summary>
    public static bool IsVisible(BlockModel model, IDeformedTrack track)
    {
        bool isRoad = model.DeformPart is DeformPart.Road or DeformPart.RoadSide;
        return (isRoad ? track.ShowRoad : track.ShowSide) && (!model.Objects || track.ShowObjects);
    }

    public void Create(BlockDeformers deformers)
    {
        Deformers = deformers;
        Transform = Matrix4x4.Identity;
        IsLinedUp = false;
        Models = deformers.Items.ConvertAll(static _ => new List<BlockModel>());
    }

    public void Reset()
    {
        ClearReferences();
        BoundingBox = default;
    }

    public void ClearReferences()
    {
        foreach (List<BlockModel> models in Models)
            models.Clear();
    }

    /// <summary>Offers the model to the deformers in order, until one of them claims it.</summary>
    public void AddModel(BlockModel model, IDeformedTrack track)
    {
        if (!model.Objects && model.SceneObject != null && !model.Collision && model.Renderer != null)
            BoundingBox = Encapsulate(BoundingBox, model.Renderer.Bounds);
        for (int i = 0; i < Deformers.Items.Count; i++)
        {
            BlockDeformer deformer = Deformers.Items[i];
            deformer.Part = Part;
            deformer.Location = Location;
            bool isClaimed = deformer.TryAdd(model, track, out bool addModel);
            if (addModel)
                Models[i].Add(model);
            if (isClaimed)
                return;
        }
    }

    public void Initialize(IDeformedBlock block, DeformContext context)
    {
        for (int i = 0; i < Deformers.Items.Count; i++)
            Prepare(i, block, context).Initialize();
    }

    public void Deform(IDeformedBlock block, DeformContext context)
    {
        for (int i = 0; i < Deformers.Items.Count; i++)
            Prepare(i, block, context).Deform();
    }

    private BlockDeformer Prepare(int index, IDeformedBlock block, DeformContext context)
    {
        BlockDeformer deformer = Deformers.Items[index];
        deformer.Models = Models[index];
        deformer.Block = block;
        deformer.Context = context;
        deformer.Part = Part;
        deformer.Location = Location;
        deformer.Dynamic = Dynamic;
        return deformer;
    }
}
