/*
 * Plans where road signs stand along a track and adds them to the blocks as these are built.
 * Before a build, Create fills one list for each block: the environment's settings call back with
 * turns, stripes and straights, and AddSpeedSigns goes last. The callbacks turn a place on the
 * road into a time, block number plus share, which AddSignage files under its block. CreateSignage
 * then runs from the static pre-deform event and turns a block's list into models. The lists must
 * be complete before the first block is built, and stay while blocks are still to come.
 */
using Zorvik.Serialization;
using Zorvik.TrackCommon;
using Item = Zorvik.TrackNetwork.PathItem<Zorvik.TrackNetwork.RoadNode, Zorvik.TrackNetwork.RoadArc>;

namespace Zorvik.TrackNetwork;

/// <summary>Puts up the signs of a track: plans them before it is built, and adds them to each block when its turn comes.</summary>
public sealed class TrackRoadSignage : TrackPartComponent
{
    /// <summary>Signs on one side that stand closer are one, in shares of a block.</summary>
    private const float SamePlace = 0.01f;

    private const int NearestSamples = 20;

    [DtdSerializeField] private bool _enabled = true;

    /// <summary>For each block, by its number.</summary>
    private List<SignageData>[] _signages = [];
    /// <summary>
    /// Null before Create and where the environment has no signs. The callbacks and CreateSignage
    /// use it with ! because they run only after Create has found settings.
    /// </summary>
    private RoadSignage? _roadSignage;

    /// <summary>
    /// Read in Create, so a change shows with the next build.
    /// </summary>
    public bool Enabled { get => _enabled; set => _enabled = value; }

    /// <summary>The second environment goes before the first.</summary>
    public static RoadSignage? GetSignage(Track track) => (track.SubEnvironment ?? track.Environment)?.RoadSignage;

    public override void OnDestroy()
    {
        base.OnDestroy();
        // The event is static: a handler left on it would keep this part alive and run for blocks
        // of later tracks.
        Block.PreDeformEvent -= CreateSignage;
        (_signages, _roadSignage) = ([], null);
    }

    /// <summary>What stands on a block, or will.</summary>
    public IReadOnlyList<SignageData> GetSignages(Block block) => block.Index < _signages.Length ? _signages[block.Index] : [];

    protected override void OnTrackPreDeform(DeformContext context)
    {
        base.OnTrackPreDeform(context);
        Create();
    }

    /// <summary>The signs are part of the blocks now.</summary>
    protected override void OnTrackPostDeform(DeformContext context)
    {
        base.OnTrackPostDeform(context);
        // A streaming track still has blocks to build and tools build again, so both keep the
        // plan.
        if (TrackTools.IsPlaying && !context.Streaming) Track!.RemoveComponent(this);
    }

    private void Create()
    {
        // Taken off first, so that a second build doesn't leave two handlers, which would put up
        // each sign twice.
        Block.PreDeformEvent -= CreateSignage;
        (_signages, _roadSignage) = ([], GetSignage(Track!));
        if (!_enabled || _roadSignage is not { } settings) return;
        // The callbacks write into these lists by block number, so they must exist before Signage
        // is called.
        _signages = [.. Track!.Blocks.Select(static _ => new List<SignageData>())];
        settings.Signage(Track, CreateTurn, CreateStripe, CreateStraight);
        AddSpeedSigns(settings);
        Block.PreDeformEvent += CreateSignage;
    }

    private void CreateTurn(SignageParameters parameters, Item signItem, bool roundAbout)
    {
        RoadSignage signs = _roadSignage!;
        float angle = parameters.Turn.AngleInDeg;
        // An angle of plus or minus float.MaxValue marks a succession; its sign still tells the
        // side, right below zero.
        bool isSuccession = MathF.Abs(angle) == float.MaxValue;
        SceneObject? model = angle < 0f
            ? roundAbout ? signs.RoundAboutRightModel : isSuccession ? signs.TurnRightSuccessionModel : signs.TurnRightModel
            : roundAbout ? signs.RoundAboutLeftModel : isSuccession ? signs.TurnLeftSuccessionModel : signs.TurnLeftModel;
        if (GetTime(signItem, out float time)) AddSignage(time, model, parameters.RightLocation);
    }

    /// <summary>Evenly from the first place to the last one, also across the track's first joint.</summary>
    private void CreateStripe(SignageParameters parameters, Item firstItem, Item lastItem)
    {
        float length = firstItem.ComputeDistance(lastItem);
        // Rounded up: 45 m at 0.1 signs a metre gives 4.5, so 5 signs, at 0, 11.25, 22.5, 33.75
        // and 45 m. A length of zero gives none.
        int count = (int)MathF.Ceiling(length * _roadSignage!.StripeSignByMeter);
        for (int i = 0; i < count; i++)
        {
            // A single sign stands at the first place, which also avoids a division by zero. The
            // last of several takes lastItem itself, so rounding on the way can't move it.
            firstItem.GetPositionRec(count > 1 ? length * i / (count - 1) : 0f, out Item sign);
            if (GetTime(i == count - 1 && count > 1 ? lastItem : sign, out float time))
                AddSignage(time, _roadSignage.StripeSignModel, parameters.RightLocation);
        }
    }

    private void CreateStraight(Track track, Item signItem, bool rightLocation, bool start)
    {
        if (GetTime(signItem, out float time))
            AddSignage(time, start ? _roadSignage!.Speed120SignModel : _roadSignage!.Speed90SignModel, rightLocation);
    }

    /// <summary>Where a village begins and ends, unless another sign stands there.</summary>
    private void AddSpeedSigns(RoadSignage settings)
    {
        bool wasVillage = false;
        foreach (Block block in Track!.Blocks)
        {
            bool isVillage = RoadSignage.IsVillage(block);
            // A beginning stands on the right and an end on the left, as isVillage also serves as
            // the side. With blocks 3 to 5 in a village, the signs get times 3 and 6. A sign
            // planned earlier on that side of the block keeps this one out, so this must run after
            // the callbacks.
            if (isVillage != wasVillage && !_signages[block.Index].Exists(sign => sign.RightLocation == isVillage))
                AddSignage(block.Index, settings.Speed50SignModel, isVillage);
            wasVillage = isVillage;
        }
    }

    /// <param name="time">Blocks, and the share of the last one.</param>
    private void AddSignage(float time, SceneObject? model, bool rightLocation)
    {
        // 12.25 is block 12 at share 0.25. A share of 1 becomes the start of the next block;
        // behind the last block the sign is dropped.
        int index = (int)time;
        if (index >= _signages.Length) return;
        // Compared within one block and side, whatever the model: beside a sign at 0.25, one at
        // 0.255 is left out and one at 0.27 added.
        var added = new SignageData(model, rightLocation, time - index);
        if (!_signages[index].Exists(sign => sign.RightLocation == rightLocation && MathF.Abs(sign.Time - added.Time) < SamePlace))
            _signages[index].Add(added);
    }

    private bool GetTime(Item item, out float time)
    {
        // An arc without a block gets -1 and is refused like a number outside the track; the
        // callers then leave the sign out.
        int index = item.Arc.ParentBlock?.Index ?? -1;
        bool isKnown = index >= 0 && index < Track!.Blocks.Count;
        time = isKnown ? index + Track!.Blocks[index].GetBezier().ComputeNearestTime(item.Position, out _, out _, NearestSamples) : 0f;
        return isKnown;
    }

    private void CreateSignage(Block block, DeformContext context)
    {
        // The event also tells of blocks of other tracks, and their numbers would pick the wrong
        // list.
        if (!ReferenceEquals(block.Track, Track) || !block.Deformable || block.Index >= _signages.Length) return;
        BlockModel parent = FrameObjectPool<BlockModel, Track>.New(frame: true);
        parent.DeformPart = DeformPart.Side;
        parent.SetFlag(DeformFlags.Pivot | DeformFlags.Objects);
        foreach (SignageData sign in _signages[block.Index])
        {
            DeformLocation side = sign.RightLocation ? DeformLocation.Right : DeformLocation.Left;
            if (sign.Model is not { } model || (_roadSignage!.CheckBarriers && block.Locators.GetBarrier(side) is null)) continue;
            if (!GetLocalPosition(block, sign, side, out Vector3 position)) continue;
            parent.DeformLocation = side;
            Quaternion turn = Quaternion.AngleAxis(GetRotation(model), Vector3.Up);
            block.DynamicSubBlocks!.AddModels(model, parent, Matrix4x4.Compose(position, turn, Vector3.One), null, null);
        }
    }

    /// <summary>False beside a road without sides.</summary>
    private bool GetLocalPosition(Block block, SignageData sign, DeformLocation side, out Vector3 localPosition)
    {
        localPosition = _roadSignage!.SignOffset;
        localPosition.Z += block.LocalLength * sign.Time;
        if (block.Model is null)
        {
            // Without a model, the left side is measured from the far end: with length 20, share
            // 0.25 and no offset, a right sign is at Z 5 and a left one at 15.
            if (!sign.RightLocation) localPosition.Z = block.LocalLength - localPosition.Z;
            return true;
        }
        // Moves the sign to the outer edge of the road side. A width of zero means that there is
        // no side, and the caller skips the sign.
        Bounds bounds = block.SubBlocks!.GetBounds(DeformPart.RoadSide, side);
        localPosition.X += sign.RightLocation ? bounds.Max.X : bounds.Min.X;
        return bounds.Size.X > 0f;
    }

    private float GetRotation(SceneObject model)
    {
        RoadSignage signs = _roadSignage!;
        // Asked first, so the stripe's own angle holds even without HardcodedRotations.
        if (model == signs.StripeSignModel) return signs.StripeSignRotation;
        if (!signs.HardcodedRotations) return 0f;
        SceneObject?[] turnedRight =
            [signs.TurnLeftSuccessionModel, signs.TurnRightSuccessionModel, signs.Speed50SignModel, signs.Speed90SignModel, signs.Speed120SignModel];
        return turnedRight.Contains(model) ? 90f : -90f;
    }
}
