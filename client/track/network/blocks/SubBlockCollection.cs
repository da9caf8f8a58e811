namespace Zorvik.TrackNetwork;

/// <summary>The sub-blocks of one block, side by side as they lie before the block is bent.</summary>
public sealed class SubBlockCollection : SubBlocks
{
    private readonly IDeformedBlock _block;
    private bool _isLinedUp;

    public SubBlockCollection(IDeformedBlock block, bool dynamic) : base(block.Track.BlockDeformers)
    {
        _block = block;
        Dynamic = dynamic;
    }

    public IDeformedBlock Block => _block;

    /// <summary>The box around everything in place.</summary>
    public Bounds BoundingBounds { get; private set; }

    public Bounds RoadBounds
    {
        get
        {
            Bounds bounds = GetLocalBounds(DeformPart.Road, DeformLocation.LeftRight);
            bounds = SubBlock.Encapsulate(bounds, GetLocalBounds(DeformPart.Road, DeformLocation.Left));
            return SubBlock.Encapsulate(bounds, GetLocalBounds(DeformPart.Road, DeformLocation.Right));
        }
    }

    /// <summary>Copies the models of a template into the block.</summary>
    /// <param name="parentModel">What the template hangs below, if anything.</param>
    /// <param name="models">Also gets every copy.</param>
    public void AddModels(
        SceneObject template, BlockModel? parentModel, in Matrix4x4 transform, BlockModel? locator, List<BlockModel>? models)
    {
        SubBlocks cache = _block.Track.BlockDeformers.GetCache(_block.Track, template, parentModel);
        for (int i = 0; i < cache.Count; i++)
        {
            SubBlock source = cache[i], target = GetSubBlock(source.Part, source.Location);
            for (int list = 0; list < source.Models.Count; list++)
            {
                foreach (BlockModel original in source.Models[list])
                {
                    BlockModel model = FrameObjectPool<BlockModel, Track>.New(Dynamic);
                    original.CopyTo(model);
                    model.LocalToWorldMatrix = transform * original.LocalToWorldMatrix;
                    model.Locator = locator;
                    if (locator is not null) (model.LocatorIndex, model.BankName) = (locator.LocatorIndex, locator.BankName);
                    models?.Add(model);
                    target.Models[list].Add(model);
                }
            }
            target.BoundingBox = SubBlock.Encapsulate(target.BoundingBox, source.BoundingBox);
        }
    }

    /// <summary>Puts a template into one band on one side. Blocks that use the same template share its models.</summary>
    public void AddModel(SceneObject? template, DeformPart part, DeformLocation location)
    {
        if (template == null) return;
        SubBlocks cache = _block.Track.BlockDeformers.GetCache(_block.Track, template, part, location);
        for (int i = 0; i < cache.Count; i++)
        {
            SubBlock source = cache[i], target = GetSubBlock(source.Part, source.Location);
            target.Models = [.. source.Models];
            target.BoundingBox = SubBlock.Encapsulate(target.BoundingBox, source.BoundingBox);
        }
    }

    public void Initialize(IDeformedBlock block, DeformContext context)
    {
        // What is placed now may open further bands.
        for (int i = 0; i < Count; i++) this[i].Initialize(block, context);
    }

    public void Deform(IDeformedBlock block, DeformContext context)
    {
        for (int i = 0; i < Count; i++) this[i].Deform(block, context);
    }

    public void ClearReferences()
    {
        // Shared lists belong to the others too.
        for (int i = 0; i < Count; i++) this[i].Models = this[i].Models.ConvertAll(static _ => new List<BlockModel>());
    }

    public Bounds GetLocalBounds(DeformPart part, DeformLocation location) => GetSubBlock(part, location).BoundingBox;

    /// <summary>How long the models are before they are bent; 0 without any.</summary>
    public float GetLength() => GetLocalBounds(DeformPart.Road, DeformLocation.LeftRight).Size.Z is > 0f and var length ? length : BoundingBounds.Size.Z;

    /// <summary>The box as it stands beside the others; only sideways does it move.</summary>
    public Bounds GetBounds(DeformPart part, DeformLocation location)
    {
        SubBlock subBlock = GetSubBlock(part, location);
        Bounds bounds = subBlock.BoundingBox;
        bounds.Center.X = subBlock.Transform.MultiplyPoint3x4(bounds.Center).X;
        return bounds;
    }

    public Matrix4x4 GetTransform(in Matrix4x4 matrix, DeformPart part, DeformLocation location)
    {
        SubBlock subBlock = GetSubBlock(part, location);
        if (_isLinedUp && !subBlock.IsLinedUp) LineUp(subBlock);
        return subBlock.Transform * matrix;
    }

    /// <summary>
    /// Lines the bands up from the road outwards. Pieces are made for the right; on the left they are turned about, so that they run the
    /// other way along the block. Bands that are opened later take their place, too.
    /// </summary>
    public void ComputeTransforms()
    {
        _isLinedUp = true;
        for (int i = 0; i < Count; i++) LineUp(this[i]);
    }

    private void LineUp(SubBlock subBlock)
    {
        if (_block.Track.Environment is not { } environment) return;
        (subBlock.Transform, subBlock.IsLinedUp) = (Matrix4x4.Identity, true);
        if (subBlock.Part == DeformPart.Road || _block.Model != null) return;
        bool isRight = subBlock.Location == DeformLocation.Right;
        Bounds road = RoadBounds;
        float offset = isRight ? road.Max.X : -road.Min.X;
        if (subBlock.Part != DeformPart.RoadSide) offset += GetLocalBounds(DeformPart.RoadSide, subBlock.Location).Size.X;
        if (subBlock.Part == DeformPart.Extra) offset += environment.ExtrasWidth;
        Matrix4x4 shift = Matrix4x4.Translate(new Vector3(offset, 0f, 0f));
        subBlock.Transform = isRight ? shift
            : Matrix4x4.Compose(new Vector3(0f, 0f, _block.LocalLength), Quaternion.AngleAxis(180f, Vector3.Up), Vector3.One) * shift;
    }

    public void ComputeBoundingBox()
    {
        Bounds bounds = default;
        for (int i = 0; i < Count; i++) bounds = SubBlock.Encapsulate(bounds, GetBounds(this[i].Part, this[i].Location));
        BoundingBounds = bounds;
    }
}
