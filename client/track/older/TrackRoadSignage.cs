using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Puts up the signs of an older track while it is built, and of one that streams also later.</summary>
public sealed class TrackRoadSignage : SingletonAutoCreatableForLevel<TrackRoadSignage>
{
    private Track? _track;
    private SignPlan? _plan;

    public static RoadSignage? Get(Track track) => SignPlan.GetSignage(track);

    public static void PreDeformTrack(Track track, DeformContext context)
    {
        if (TryGetInstance is { } former) Block.PreDeformEvent -= former.CreateSignage;
        if (!RoadSignage.Enabled || Get(track) is not { } settings || !HasSigns(settings)) return;
        TrackRoadSignage signage = Instance;
        signage.Transform.SetParent(track.Transform);
        signage.Create(track, settings);
    }

    /// <summary>The signs are part of the blocks now.</summary>
    public static void PostDeformTrack(Track track, DeformContext context)
    {
        if (TrackTools.IsPlaying && !context.Streaming && TryGetInstance is { } signage) DestroyNow(signage.SceneObject);
    }

    public IReadOnlyList<SignageData> GetSignages(Block block) => _plan?.GetSignages(block) ?? [];

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Block.PreDeformEvent -= CreateSignage;
        (_track, _plan) = (null, null);
    }

    private void Create(Track track, RoadSignage settings)
    {
        var roads = new RoadGraph();
        new SplineToGraphConverter(track).ConvertRoadGraph(roads);
        var nearest = new NearestBlock(track);
        _track = track;
        _plan = new SignPlan(track, track.Blocks, settings, item => nearest.GetTime(item.Position));
        _plan.Create(roads);
        Block.PreDeformEvent += CreateSignage;
        if (settings.ShowGizmos) Gizmos.Show("Signage", track.Transform, () => settings.DrawGizmos(track, roads));
    }

    /// <summary>Environments have settings in any case, but not always signs.</summary>
    private static bool HasSigns(RoadSignage signs) => new[]
    {
        signs.TurnLeftModel, signs.TurnRightModel, signs.TurnLeftSuccessionModel, signs.TurnRightSuccessionModel, signs.RoundAboutLeftModel,
        signs.RoundAboutRightModel, signs.StripeSignModel, signs.Speed50SignModel, signs.Speed90SignModel, signs.Speed120SignModel,
    }.Any(static sign => sign != null);

    private void CreateSignage(Block block, DeformContext context)
    {
        if (ReferenceEquals(block.Track, _track)) _plan!.Place(block);
    }
}
