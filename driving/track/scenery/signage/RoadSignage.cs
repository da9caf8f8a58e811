using Item = Zorvik.TrackNetwork.PathItem<Zorvik.TrackNetwork.RoadNode, Zorvik.TrackNetwork.RoadArc>;
using Turn = Zorvik.TrackNetwork.SplineGraphTurn<Zorvik.TrackNetwork.RoadNode, Zorvik.TrackNetwork.RoadArc>;
using Way = Zorvik.TrackNetwork.Path<Zorvik.TrackNetwork.RoadNode, Zorvik.TrackNetwork.RoadArc>;

namespace Zorvik.TrackNetwork;

/// <summary>A planned sign beside a block.</summary>
/// <param name="Time">The position along the block, from 0 to 1.</param>
public sealed record SignageData(SceneObject? Model, bool RightLocation, float Time);

/// <summary>One turn of a path, and the side of its signs.</summary>
public readonly record struct SignageParameters(IDeformedTrack Track, int Index, bool RightLocation, List<Turn> Turns)
{
    public Turn Turn => Turns[Index];
}

/// <summary>Determines where the signs of one environment stand. Lengths are in metres, angles in degrees.</summary>
[Storable]
public sealed partial class RoadSignage
{
    public delegate void TurnDelegate(SignageParameters parameters, Item signItem, bool roundAbout);
    public delegate void StripeDelegate(SignageParameters parameters, Item firstItem, Item lastItem);
    public delegate void StraightDelegate(IDeformedTrack track, Item signItem, bool rightLocation, bool start);

    /// <summary>Blocks belong to a village if the name of one of their sides contains this.</summary>
    public const string VillageName = "village";

    private const int Samples = 30;

    [Authored]
    internal float _turnMinLength = 50f;

    [Authored]
    internal float _turnMinAngle = 30f;

    [Authored]
    internal float _turnMaxCurvatureRadius = 175f;

    [Authored]
    internal float _signDistanceBeforeTurn = 50f;

    [Authored]
    internal float _stripeMinLength = 50f;

    [Authored]
    internal float _stripeMinAngle = 30f;

    [Authored]
    internal float _stripeMaxCurvatureRadius = 150f;

    [Authored]
    internal float _stripeBeginDistance = 10f;

    [Authored]
    internal float _stripeEndDistance = 20f;

    [Authored]
    internal float _stripeSignByMeter = 0.5f;

    [Authored]
    internal float _stripeSignRotation = 135f;

    [Authored]
    internal float _straigthRoadSignDistance = 50f;

    [Authored]
    internal float _straigthRoadMinLength = 300f;

    [Authored]
    internal SceneObject? _turnLeftModel;

    [Authored]
    internal SceneObject? _turnRightModel;

    [Authored]
    internal SceneObject? _turnLeftSuccessionModel;

    [Authored]
    internal SceneObject? _turnRightSuccessionModel;

    [Authored]
    internal SceneObject? _roundAboutLeftModel;

    [Authored]
    internal SceneObject? _roundAboutRightModel;

    [Authored]
    internal SceneObject? _stripeSignModel;

    [Authored]
    internal SceneObject? _Speed50SignModel;

    [Authored]
    internal SceneObject? _Speed90SignModel;

    [Authored]
    internal SceneObject? _Speed120SignModel;

    [Authored]
    internal Vector3 _signOffset = new(0.25f, -0.25f, 0f);

    [Authored]
    internal bool _enableSuccessionTurns = true;

    [Authored]
    internal bool _checkBarriers = true;

    [Authored]
    internal bool _hardcodedRotations;

    [Authored]
    internal bool _debugTurns;

    [Authored]
    internal int _version;

    /// <summary>
    /// Whether the track is rebuilt when a setting changes. If this is false, tracks from the `OlderTrack` namespace are also built without signs.
    /// </summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>Whether the positions examined while searching turns are stored.</summary>
    public bool DebugTurns
    {
        get => _debugTurns;
        set => _debugTurns = value;
    }

    /// <summary>The version of the signs on the track that was built last. Nothing reads it.</summary>
    public int Version
    {
        get => _version;
        set => _version = value;
    }

    // The limits for turns.

    public float TurnMinLength
    {
        get => _turnMinLength;
        set => Change(ref _turnMinLength, MathF.Max(0f, value));
    }

    public float TurnMinAngle
    {
        get => _turnMinAngle;
        set => Change(ref _turnMinAngle, MathF.Max(0f, value));
    }

    public float TurnMaxCurvatureRadius
    {
        get => _turnMaxCurvatureRadius;
        set => Change(ref _turnMaxCurvatureRadius, MathF.Max(0f, value));
    }

    /// <summary>The distance between a sign and its turn. Turns that are closer together than this share one sign.</summary>
    public float SignDistanceBeforeTurn
    {
        get => _signDistanceBeforeTurn;
        set => Change(ref _signDistanceBeforeTurn, value);
    }

    public bool EnableSuccessionTurns
    {
        get => _enableSuccessionTurns;
        set => Change(ref _enableSuccessionTurns, value);
    }

    // The limits for bends with a row of signs, and the properties of the row.

    public float StripeMinLength
    {
        get => _stripeMinLength;
        set => Change(ref _stripeMinLength, value);
    }

    public float StripeMinAngle
    {
        get => _stripeMinAngle;
        set => Change(ref _stripeMinAngle, value);
    }

    public float StripeMaxCurvatureRadius
    {
        get => _stripeMaxCurvatureRadius;
        set => Change(ref _stripeMaxCurvatureRadius, value);
    }

    public float StripeBeginDistance
    {
        get => _stripeBeginDistance;
        set => Change(ref _stripeBeginDistance, value);
    }

    public float StripeEndDistance
    {
        get => _stripeEndDistance;
        set => Change(ref _stripeEndDistance, value);
    }

    public float StripeSignByMeter
    {
        get => _stripeSignByMeter;
        set => Change(ref _stripeSignByMeter, value);
    }

    public float StripeSignRotation
    {
        get => _stripeSignRotation;
        set => Change(ref _stripeSignRotation, value);
    }

    /// <summary>The minimum length of a straight with signs. Only older tracks use this limit.</summary>
    public float StraigthRoadMinLength
    {
        get => _straigthRoadMinLength;
        set => Change(ref _straigthRoadMinLength, value);
    }

    public float StraigthRoadSignDistance
    {
        get => _straigthRoadSignDistance;
        set => Change(ref _straigthRoadSignDistance, value);
    }

    // The templates of the signs. Signs without a template are omitted.

    public SceneObject? TurnLeftModel
    {
        get => _turnLeftModel;
        set => Change(ref _turnLeftModel, value);
    }

    public SceneObject? TurnRightModel
    {
        get => _turnRightModel;
        set => Change(ref _turnRightModel, value);
    }

    public SceneObject? TurnLeftSuccessionModel
    {
        get => _turnLeftSuccessionModel;
        set => Change(ref _turnLeftSuccessionModel, value);
    }

    public SceneObject? TurnRightSuccessionModel
    {
        get => _turnRightSuccessionModel;
        set => Change(ref _turnRightSuccessionModel, value);
    }

    public SceneObject? RoundAboutLeftModel
    {
        get => _roundAboutLeftModel;
        set => Change(ref _roundAboutLeftModel, value);
    }

    public SceneObject? RoundAboutRightModel
    {
        get => _roundAboutRightModel;
        set => Change(ref _roundAboutRightModel, value);
    }

    public SceneObject? StripeSignModel
    {
        get => _stripeSignModel;
        set => Change(ref _stripeSignModel, value);
    }

    public SceneObject? Speed50SignModel
    {
        get => _Speed50SignModel;
        set => Change(ref _Speed50SignModel, value);
    }

    public SceneObject? Speed90SignModel
    {
        get => _Speed90SignModel;
        set => Change(ref _Speed90SignModel, value);
    }

    public SceneObject? Speed120SignModel
    {
        get => _Speed120SignModel;
        set => Change(ref _Speed120SignModel, value);
    }

    /// <summary>The offset of signs from the outer edge of the road side.</summary>
    public Vector3 SignOffset
    {
        get => _signOffset;
        set => Change(ref _signOffset, value);
    }

    /// <summary>Whether signs are placed only behind barriers.</summary>
    public bool CheckBarriers
    {
        get => _checkBarriers;
        set => Change(ref _checkBarriers, value);
    }

    /// <summary>
    /// Whether signs are rotated by 90 or -90 degrees, depending on their kind. Signs in rows use <see cref="StripeSignRotation"/> instead.
    /// </summary>
    public bool HardcodedRotations
    {
        get => _hardcodedRotations;
        set => Change(ref _hardcodedRotations, value);
    }

    /// <summary>Determines the positions of signs in both directions of travel.</summary>
    public void Signage(Track track, TurnDelegate turnDelegate, StripeDelegate stripeDelegate, StraightDelegate? straightDelegate)
    {
        ReadOnlySpan<bool> forwardThenReverse = [false, true];
        foreach (bool reverse in forwardThenReverse)
        {
            RoadTurnsRecorder stripes = GetTurns(track.RoadGraph, _stripeMinLength, _stripeMinAngle, _stripeMaxCurvatureRadius, reverse);
            foreach (Way way in stripes.Paths)
                AnnounceRoundAbout(track, way, turnDelegate);
            foreach (Way way in stripes.Paths)
            {
                List<Turn> turns = stripes.GetTurns(way, Samples);
                for (int i = 0; i < turns.Count; i++)
                    Stripe(new SignageParameters(track, i, RightLocation(turns[i].FirstItem!), turns), stripeDelegate);
            }
            RoadTurnsRecorder bends = GetTurns(track.RoadGraph, _turnMinLength, _turnMinAngle, _turnMaxCurvatureRadius, reverse);
            foreach (Way way in bends.Paths)
            {
                List<Turn> turns = bends.GetTurns(way, Samples);
                for (int i = 0; i < turns.Count; i++)
                    AnnounceTurn(new SignageParameters(track, i, RightLocation(turns[i].FirstItem!), turns), turnDelegate);
                if (straightDelegate is not null)
                    AnnounceStraights(track, way, turns, straightDelegate);
            }
        }
    }

    /// <summary>Rebuilds the track in the editor to apply changed settings.</summary>
    public static void Invalidate()
    {
        if (Enabled && Track.Current is { Deformer.Deformed: true } track && track.GetComponent<TrackRoadSignage>() is { Enabled: true })
            track.Deformer.Deform();
    }

    public RoadTurnsRecorder GetTurns(RoadGraph roads, float minLength, float absMinAngleInDeg, float absMaxCurvatureRadius, bool reverse)
    {
        var recorder = new RoadTurnsRecorder
        {
            MinLength = minLength,
            MinAngle = absMinAngleInDeg,
            MaxCurvatureRadius = absMaxCurvatureRadius,
            ReversePaths = reverse,
            GenerateDebug = _debugTurns,
        };
        recorder.ComputePaths(roads);
        return recorder;
    }

    public static bool IsRoundAbout(RoadNode node) => node.Arcs.Any(static arc => arc.ParentBlock is { } block && IsRoundAbout(block));

    public static bool IsRoundAbout(Block block) => IsRoundAbout(block.CompiledModel);

    public static bool IsRoundAbout(SceneObject? compiledModel) => NameContains(compiledModel, Block.RoundAboutName);

    public static bool IsVillage(IDeformedBlock block) =>
        NameContains(block.GetSlot(BlockModels.LeftSideSlot), VillageName)
        || NameContains(block.GetSlot(BlockModels.RightSideSlot), VillageName);

    /// <summary>Returns whether there is a village between two positions.</summary>
    public static bool FindVillage(Item firstItem, Item lastItem)
    {
        int first = Math.Min(firstItem.ArcIndex, lastItem.ArcIndex);
        int last = Math.Max(firstItem.ArcIndex, lastItem.ArcIndex);
        return firstItem.Path.Arcs.Take(first..last).Any(static arc => arc.ParentBlock is { } block && IsVillage(block));
    }

    /// <summary>
    /// Returns whether a sign is on the track's right side. Signs are on the driver's right, which is the track's left in the reverse direction.
    /// </summary>
    public static bool RightLocation(Item item) => !item.Reversed;

    /// <summary>
    /// Returns the position where the path enters the next block. On the last block, returns the position where the path left the previous block.
    /// </summary>
    public static Item GetOtherBlock(Item item)
    {
        List<RoadArc> arcs = [.. item.Path.Arcs];
        int next = arcs.FindIndex(item.ArcIndex, arc => arc.ParentBlock != item.Arc.ParentBlock);
        if (next >= 0)
            return Item.GetBegin(item.Path, next);
        int last = arcs.FindLastIndex(item.ArcIndex, arc => arc.ParentBlock != item.Arc.ParentBlock);
        return last >= 0 ? Item.GetEnd(item.Path, last) : item;
    }

    private static void Change<T>(ref T setting, T value)
    {
        setting = value;
        Invalidate();
    }

    private void AnnounceRoundAbout(IDeformedTrack track, Way way, TurnDelegate turnDelegate)
    {
        if (way.Arcs.Count == 0 || !IsRoundAbout(way.EndNode!))
            return;
        Item.GetLast(way).GetPositionRec(-_signDistanceBeforeTurn, out Item sign);
        turnDelegate(new SignageParameters(track, 0, RightLocation(sign), [new Turn()]), sign, roundAbout: true);
    }

    private void Stripe(SignageParameters parameters, StripeDelegate stripeDelegate)
    {
        Turn turn = parameters.Turn;
        float length = turn.FirstItem!.ComputeDistance(turn.LastItem!) - _stripeBeginDistance - _stripeEndDistance;
        if (turn.AngleInDeg < _stripeMinAngle || length < _stripeMinLength)
            return;
        turn.FirstItem.GetPositionRec(_stripeBeginDistance, out Item first);
        turn.LastItem!.GetPositionRec(-_stripeEndDistance, out Item last);
        stripeDelegate(parameters, first, last);
    }

    /// <summary>
    /// Reports the position of the sign before a turn. Merges turns that follow closely, and marks the merged turn with the largest possible angle.
    /// </summary>
    private void AnnounceTurn(SignageParameters parameters, TurnDelegate turnDelegate)
    {
        int index = parameters.Index;
        List<Turn> turns = parameters.Turns;
        if (parameters.Turn.FirstItem!.Arc.ParentBlock is { } block && IsRoundAbout(block))
            return;
        while (
            _enableSuccessionTurns
            && index + 1 < turns.Count
            && turns[index].LastItem!.ComputeDistance(turns[index + 1].FirstItem!) <= _signDistanceBeforeTurn
        )
        {
            Turn turn = turns[index];
            float mark = turn.AngleInDeg > 0f ? float.MaxValue : -float.MaxValue;
            turns[index] = new Turn(turn.FirstItem!, turns[index + 1].LastItem!, turn.Length, mark);
            turns.RemoveAt(index + 1);
        }
        turns[index].FirstItem!.GetPositionRec(-_signDistanceBeforeTurn, out Item sign);
        turnDelegate(parameters, sign, roundAbout: false);
    }

    /// <summary>Reports long straights that end at a turn, unless they lead through a village.</summary>
    private void AnnounceStraights(IDeformedTrack track, Way way, List<Turn> turns, StraightDelegate straightDelegate)
    {
        if (turns.Count == 0)
            return;
        Item previous = Item.GetFirst(way);
        foreach (Turn turn in turns)
        {
            if (previous.ComputeDistance(turn.FirstItem!) > 2f * _straigthRoadSignDistance + _signDistanceBeforeTurn)
            {
                previous.GetPositionRec(_straigthRoadSignDistance, out Item start);
                turn.FirstItem!.GetPositionRec(-_straigthRoadSignDistance - _signDistanceBeforeTurn, out Item end);
                if (!FindVillage(start, end))
                {
                    straightDelegate(track, start, RightLocation(start), start: true);
                    straightDelegate(track, end, RightLocation(end), start: false);
                }
            }
            previous = turn.LastItem!;
        }
    }

    private static bool NameContains(SceneObject? model, string word) =>
        model is not null && model.Name.Contains(word, StringComparison.OrdinalIgnoreCase);
}
