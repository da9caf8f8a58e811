namespace Zorvik.TrackNetwork;

/// <summary>The sub-blocks of one block, arranged side by side before the block is deformed.</summary>
public sealed class SubBlockCollection : SubBlocks
{
    private readonly IDeformedBlock _block;
    private bool _isLinedUp;

    public SubBlockCollection(IDeformedBlock block, bool dynamic)
        : base(block.Track.BlockDeformers)
    {
        _block = block;
        Dynamic = dynamic;
    }

    public IDeformedBlock Block => _block;

    /// <summary>The bounds of all sub-blocks, arranged side by side.</summary>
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
    /// <param name="parentModel">The parent of the template, if any.</param>
    /// <param name="models">Receives every copy.</param>
    public void AddModels(
        SceneObject template,
        BlockModel? parentModel,
        in Matrix4x4 transform,
        BlockModel? locator,
        List<BlockModel>? models
    )
    {
        SubBlocks cache = _block.Track.BlockDeformers.GetCache(_block.Track, template, parentModel);
        for (int i = 0; i < cache.Count; i++)
        {
            SubBlock source = cache[i];
            SubBlock target = GetSubBlock(source.Part, source.Location);
            for (int list = 0; list < source.Models.Count; list++)
            {
                foreach (BlockModel original in source.Models[list])
                {
                    BlockModel model = FrameObjectPool<BlockModel, Track>.New(Dynamic);
                    original.CopyTo(model);
                    model.LocalToWorldMatrix = transform * original.LocalToWorldMatrix;
                    model.Locator = locator;
                    if (locator is not null)
                    {
                        model.LocatorIndex = locator.LocatorIndex;
                        model.BankName = locator.BankName;
                    }
                    models?.Add(model);
                    target.Models[list].Add(model);
                }
            }
            target.BoundingBox = SubBlock.Encapsulate(target.BoundingBox, source.BoundingBox);
        }
    }

    /// <summary>Takes the models from a template. Blocks with the same template share them.</summary>
    /// <param name="part">The part for objects that don't specify one.</param>
    /// <param name="location">The side for objects that don't specify one.</param>
    public void AddModel(SceneObject? template, DeformPart part, DeformLocation location)
    {
        if (template == null)
            return;
        SubBlocks cache = _block.Track.BlockDeformers.GetCache(_block.Track, template, part, location);
        for (int i = 0; i < cache.Count; i++)
        {
            SubBlock source = cache[i];
            SubBlock target = GetSubBlock(source.Part, source.Location);
            target.Models = [.. source.Models];
            target.BoundingBox = SubBlock.Encapsulate(target.BoundingBox, source.BoundingBox);
        }
    }

    public void Initialize(IDeformedBlock block, DeformContext context)
    {
        // Placing models may add more sub-blocks.
        for (int i = 0; i < Count; i++)
            this[i].Initialize(block, context);
    }

    public void Deform(IDeformedBlock block, DeformContext context)
    {
        for (int i = 0; i < Count; i++)
            this[i].Deform(block, context);
    }

    public void ClearReferences()
    {
        // The lists may be shared with other blocks, so replace them instead of clearing them.
        for (int i = 0; i < Count; i++)
            this[i].Models = this[i].Models.ConvertAll(static _ => new List<BlockModel>());
    }

    public Bounds GetLocalBounds(DeformPart part, DeformLocation location) => GetSubBlock(part, location).BoundingBox;

    /// <summary>Returns the length of the undeformed models, or 0 if there are none.</summary>
    public float GetLength() =>
        GetLocalBounds(DeformPart.Road, DeformLocation.LeftRight).Size.Z is > 0f and var length ? length : BoundingBounds.Size.Z;

    /// <summary>Returns the bounds of a sub-block, moved sideways to its position next to the others.</summary>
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
        if (_isLinedUp && !subBlock.IsLinedUp)
            LineUp(subBlock);
        return subBlock.Transform * matrix;
    }

    /// <summary>
    /// Arranges the sub-blocks side by side, from the road outwards. Models are made for the right side, and turned by 180 degrees for the left.
    /// </summary>
    public void ComputeTransforms()
    {
        _isLinedUp = true;
        for (int i = 0; i < Count; i++)
            LineUp(this[i]);
    }

    private void LineUp(SubBlock subBlock)
    {
        if (_block.Track.Environment is not { } environment)
            return;
        subBlock.Transform = Matrix4x4.Identity;
        subBlock.IsLinedUp = true;
        if (subBlock.Part == DeformPart.Road || _block.Model != null)
            return;
        bool isRight = subBlock.Location == DeformLocation.Right;
        Bounds road = RoadBounds;
        float offset = isRight ? road.Max.X : -road.Min.X;
        if (subBlock.Part != DeformPart.RoadSide)
            offset += GetLocalBounds(DeformPart.RoadSide, subBlock.Location).Size.X;
        if (subBlock.Part == DeformPart.Extra)
            offset += environment.ExtrasWidth;
        Matrix4x4 shift = Matrix4x4.Translate(new Vector3(offset, 0f, 0f));
        subBlock.Transform = isRight
            ? shift
            : Matrix4x4.Compose(new Vector3(0f, 0f, _block.LocalLength), Quaternion.AngleAxis(180f, Vector3.Up), Vector3.One) * shift;
    }

    public void ComputeBoundingBox()
    {
        Bounds bounds = default;
        for (int i = 0; i < Count; i++)
            bounds = SubBlock.Encapsulate(bounds, GetBounds(this[i].Part, this[i].Location));
        BoundingBounds = bounds;
    }
}
