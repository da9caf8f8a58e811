namespace Zorvik.TrackNetwork;

/// <summary>Turns some kinds of models into what stands along a block: bends, places or colours them.</summary>
public abstract class BlockDeformer
{
    public BlockDeformers Deformers = null!;

    /// <summary>What is worked on right now.</summary>
    public List<BlockModel> Models = [];
    public Block Block = null!;
    public DeformLocation Location;
    public DeformPart Part;
    public DeformContext Context = null!;

    /// <summary>The models live for this frame only.</summary>
    public bool Dynamic;

    public virtual void Create(Track track)
    {
    }

    public virtual void Reset() => Models = [];
    public virtual void Destroy() => Models = [];

    /// <summary>Answers whether the later deformers don't get the model any more.</summary>
    /// <param name="addModel">This one works on it.</param>
    public abstract bool TryAdd(BlockModel model, Track track, out bool addModel);
    public abstract void Deform();
}
