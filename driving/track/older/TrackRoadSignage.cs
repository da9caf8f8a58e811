using System.Collections;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Adds the signs of an older track while its blocks are built.</summary>
public sealed class TrackRoadSignage : SingletonAutoCreatableForLevel<TrackRoadSignage>
{
    private const int NearestSamples = 20;

    private Track? _track;
    private SignPlan? _plan;

    public static RoadSignage? Get(Track track) => SignPlan.GetSignage(track);

    /// <summary>Plans the signs before the blocks are built.</summary>
    public static IEnumerator PreDeformTrack(Track track, DeformContext context)
    {
        if (TryGetInstance is { } former)
            Block.PreDeformEvent -= former.CreateSignage;
        if (!RoadSignage.Enabled || Get(track) is not { } settings || !HasSigns(settings))
            yield break;
        TrackRoadSignage signage = Instance;
        signage.Transform.SetParent(track.Transform);
        yield return signage.CreateRoutine(track, settings);
    }

    /// <summary>Removes this component when all blocks have their signs.</summary>
    public static void PostDeformTrack(Track track, DeformContext context)
    {
        if (TrackTools.IsPlaying && !context.Streaming && TryGetInstance is { } signage)
            DestroyNow(signage.SceneObject);
    }

    public IReadOnlyList<SignageData> GetSignages(Block block) => _plan?.GetSignages(block) ?? [];

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Block.PreDeformEvent -= CreateSignage;
        _track = null;
        _plan = null;
    }

    private IEnumerator CreateRoutine(Track track, RoadSignage settings)
    {
        var plan = new SignPlan(track.Blocks, settings);
        var draw = new List<Action>();
        yield return new LineSignage(track, settings).SignageRoutine(AddTurn, AddStripe, (sign, rightLocation, start) =>
        {
            plan.AddStraight(GetTime(track, sign), rightLocation, start);
            draw.Add(() => RoadSignage.DrawStraight(GetSignPosition(sign), start));
        });
        // The level may have been unloaded in the meantime.
        if (this == null)
            yield break;
        plan.AddSpeedSigns();
        _track = track;
        _plan = plan;
        Block.PreDeformEvent += CreateSignage;
        if (settings.ShowGizmos)
            Gizmos.Show("Signage", track.Transform, () => draw.ForEach(static each => each()));

        void AddTurn(RacingLineTurn turn, int index, RacingLineItem sign, bool rightLocation, bool roundAbout)
        {
            bool isSuccession = MathF.Abs(turn.AngleInDeg) == float.MaxValue;
            plan.AddTurn(GetTime(track, sign), isLeft: turn.AngleInDeg <= 0f, isSuccession, roundAbout, rightLocation);
            draw.Add(() =>
                RoadSignage.DrawTurn(
                    index,
                    MathF.Sign(turn.AngleInDeg),
                    isSuccession,
                    GetSignPosition(sign),
                    LineSignage.Walk(turn.FirstItem!, turn.LastItem!).Select(GetSignPosition)
                )
            );
        }

        void AddStripe(RacingLineItem first, RacingLineItem last, bool rightLocation)
        {
            float? from = GetTime(track, first);
            float? to = GetTime(track, last);
            plan.AddStripe(LineSignage.ComputeLength(first, last), share => from + (to - from) * share, rightLocation);
            draw.Add(() => RoadSignage.DrawStripe(LineSignage.Walk(first, last).Select(GetSignPosition)));
        }
    }

    private static float? GetTime(Track track, RacingLineItem item) =>
        item.BlockIndex >= 0 && item.BlockIndex < track.Blocks.Count
            ? item.BlockIndex + track.GetBezier(item.BlockIndex).ComputeNearestTime(item.Position, out _, NearestSamples)
            : null;

    private static SignPosition GetSignPosition(RacingLineItem item) => new(item.Position, item.RightPosition, item.Forward, item.Right);

    /// <summary>Returns whether an environment has any signs. Environments without signs also have these settings.</summary>
    private static bool HasSigns(RoadSignage signs) =>
        new[]
        {
            signs.TurnLeftModel,
            signs.TurnRightModel,
            signs.TurnLeftSuccessionModel,
            signs.TurnRightSuccessionModel,
            signs.RoundAboutLeftModel,
            signs.RoundAboutRightModel,
            signs.StripeSignModel,
            signs.Speed50SignModel,
            signs.Speed90SignModel,
            signs.Speed120SignModel,
        }.Any(static sign => sign != null);

    private void CreateSignage(Block block, DeformContext context)
    {
        if (ReferenceEquals(block.Track, _track))
            _plan!.Place(block);
    }
}
