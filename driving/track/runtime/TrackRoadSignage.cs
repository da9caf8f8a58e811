/*
 * Plans the signs of a whole track before it is built and places them block by block.
 * OnTrackPreDeform calls Create, which fills a SignPlan through callbacks from the signage
 * settings and then subscribes CreateSignage to the blocks' pre-deform event. Each block of this
 * track that raises the event gets its signs from that plan. Positions are passed to the plan as
 * block index plus time within the block.
 */
using Zorvik.Serialization;
using Item = Zorvik.TrackNetwork.PathItem<Zorvik.TrackNetwork.RoadNode, Zorvik.TrackNetwork.RoadArc>;

namespace Zorvik.TrackNetwork;

/// <summary>Places the signs of a track while it is built.</summary>
public sealed class TrackRoadSignage : TrackPartComponent
{
    private const int NearestSamples = 20;

    [DtdSerializeField]
    private bool _enabled = true;

    [DtdSerializeField]
    private bool _showGizmos;

    [DtdSerializeField]
    private int _version;
    /// <summary>
    /// Null when signs are disabled or the track has no signage settings. CreateSignage relies on
    /// it being set while subscribed.
    /// </summary>
    private SignPlan? _plan;

    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    /// <summary>Whether tools show where the signs will be.</summary>
    public bool ShowGizmos
    {
        get => _showGizmos;
        set => _showGizmos = value;
    }

    public static RoadSignage? GetSignage(Track track) => SignPlan.GetSignage(track);

    public override void OnDestroy()
    {
        base.OnDestroy();
        Block.PreDeformEvent -= CreateSignage;
        _plan = null;
    }

    public override void OnDrawDebug()
    {
        if (_enabled && _showGizmos && GetSignage(Track!) is { } settings)
            settings.DrawGizmos(Track!);
    }

    /// <summary>Returns the planned signs of a block.</summary>
    public IReadOnlyList<SignageData> GetSignages(Block block) => _plan?.GetSignages(block) ?? [];

    protected override void OnTrackPreDeform(DeformContext context)
    {
        base.OnTrackPreDeform(context);
        // In the editor, version 1 is chosen if streaming is off or lightmaps are calculated.
        // Otherwise the serialized version stays in force.
        if (TrackTools.EditorMode && (!Track!.Streaming.Enabled || context.CalculateLightmaps))
            _version = 1;
        Create();
        if (GetSignage(Track!) is { } settings)
            settings.Version = _version;
    }

    /// <summary>Removes this part, because the signs now belong to the blocks.</summary>
    protected override void OnTrackPostDeform(DeformContext context)
    {
        base.OnTrackPostDeform(context);
        // In a streaming build the part stays subscribed, so it can still place signs on blocks
        // that are deformed later.
        if (TrackTools.IsPlaying && !context.Streaming)
            Track!.RemoveComponent(this);
    }

    private void Create()
    {
        // Create runs before each build, so the old handler is removed first. Otherwise a block
        // would get its signs twice, or the handler would meet a null plan after the early return
        // below.
        Block.PreDeformEvent -= CreateSignage;
        _plan = null;
        if (!_enabled || GetSignage(Track!) is not { } settings)
            return;
        var plan = new SignPlan([.. Track!.Blocks], settings);
        _plan = plan;
        settings.Signage(Track, AddTurn, AddStripe, (_, sign, rightLocation, start) =>
            plan.AddStraight(GetTime(sign), rightLocation, start)
        );
        plan.AddSpeedSigns();
        // Subscribed last, when the plan is complete.
        Block.PreDeformEvent += CreateSignage;

        void AddTurn(SignageParameters parameters, Item sign, bool roundAbout)
        {
            // The sign of the angle gives the side, and 0 counts as left. A magnitude of
            // float.MaxValue marks a succession of turns, where the sign still tells left from
            // right.
            float angle = parameters.Turn.AngleInDeg;
            plan.AddTurn(
                GetTime(sign),
                isLeft: angle >= 0f,
                isSuccession: MathF.Abs(angle) == float.MaxValue,
                roundAbout,
                parameters.RightLocation
            );
        }

        // A row of signs may cross the start of the track, where the block indices begin again. The signs are therefore placed by distance.
        void AddStripe(SignageParameters parameters, Item first, Item last)
        {
            float length = first.ComputeDistance(last);
            // The plan asks for positions by share of the row's length: with a length of 80, a
            // share of 0.25 lies 20 along the road from the first sign. A share of 1 returns the
            // last sign directly, without walking the road.
            plan.AddStripe(
                length,
                share =>
                {
                    if (share == 1f)
                        return GetTime(last);
                    first.GetPositionRec(length * share, out Item sign);
                    return GetTime(sign);
                },
                parameters.RightLocation
            );
        }
    }

    /// <summary>
    /// A sign nearest to time 0.25 of block 3 gets 3.25. The result is null if the arc has no
    /// parent block or the block's index is outside the track's list, so callers must accept a
    /// missing time.
    /// </summary>
    private float? GetTime(Item item) =>
        item.Arc.ParentBlock is { } block && block.Index >= 0 && block.Index < Track!.Blocks.Count
            ? block.Index + block.GetBezier().ComputeNearestTime(item.Position, out _, out _, NearestSamples)
            : null;

    private void CreateSignage(Block block, DeformContext context)
    {
        // The event is static and is raised for blocks of other tracks too.
        if (ReferenceEquals(block.Track, Track))
            _plan!.Place(block);
    }
}
