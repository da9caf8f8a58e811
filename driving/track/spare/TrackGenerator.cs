/*
 * Supplies the track-specific steps of road generation: closing the loop, applying heights,
 * scaling the road sides, fitting block models and adding scenery. The overrides are hooks for the
 * base generator, and most hand the real work to helpers such as the closing generator, the slopes
 * and the decor generator, then store the result in the track's vertices and blocks.
 * SimpleCloseTrack stands apart from them: it needs no generator instance and only trims blocks at
 * the ends.
 */
using System.Collections;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.TrackNetwork.Generator;

namespace Zorvik.OlderTrack;

/// <summary>Generates random tracks of the older kind.</summary>
public sealed class TrackGenerator : RoadGenerator<Track>
{
    private const int BlocksAhead = 6;

    /// <summary>If the track's ends are farther apart than this, in blocks, the log recommends another block.</summary>
    private const float MaxGap = 1.5f;

    [Authored]
    internal Track? _path;

    [Authored]
    internal SubBlockModels _subBlockModels;

    [Authored]
    internal bool _slopeAutoSmooth = true;

    [Authored]
    internal TurnsViewer _turnsViewer = new();

    [Authored]
    internal DecorTrackGenerator _decor = new() { SideSlopeName = "Slope" };

    private readonly CloseTrackGenerator _closeTrackGenerator = new();
    private NearestBlock? _pathNearestBlock;

    public override Track? Path => _path.Alive;
    public override bool IsClosing => _closeTrackGenerator.IsClosing;

    /// <summary>The models for new blocks. Without a road model, blocks keep their own models.</summary>
    public SubBlockModels SubBlockModels
    {
        get => _subBlockModels;
        set => _subBlockModels = value;
    }

    /// <summary>Whether transitions between hills are smoothed.</summary>
    public bool SlopeAutoSmooth
    {
        get => _slopeAutoSmooth;
        set => _slopeAutoSmooth = value;
    }

    public TurnsViewer TurnsViewer => _turnsViewer;
    public DecorTrackGenerator Decor => _decor;

    /// <summary>
    /// Skips the path that guides generation, so that it isn't taken for the track to work on.
    /// </summary>
    public override Track? FindTrack() => Scenes.FindComponents<Track>().Find(track => track != Path);

    public override void StopCloseTrack() => _closeTrackGenerator.StopCloseTrack();

    /// <summary>Removes up to two blocks at each end, as long as this brings the ends closer together.</summary>
    public static void SimpleCloseTrack(Track track)
    {
        // A block goes only if the vertex before the last is strictly nearer to the start. With
        // distances of 20 and 30 it is deleted; with 25 and 20 the loop stops. One block is always
        // left.
        for (int i = 0; i < 2 && track.Blocks.Count > 1; i++)
        {
            Vector3 start = track.FirstVertex.Position;
            if (
                Vector3.Distance(track.GetVertex(track.LastVertexIndex - 1).Position, start)
                >= Vector3.Distance(track.LastVertex.Position, start)
            )
                break;
            Log.Info("Delete last block");
            Track.DeletedBlocks([track.Blocks[^1]]);
        }
        for (int i = 0; i < 2 && track.Blocks.Count > 1; i++)
        {
            SplineVertex first = track.FirstVertex;
            SplineVertex second = track.GetVertex(1);
            Vector3 end = track.LastVertex.Position;
            if (Vector3.Distance(second.Position, end) >= Vector3.Distance(first.Position, end))
                break;
            Log.Info("Delete first block");

            // The rest of the road isn't moved.
            first.SetPosition(second.Position, isNextVertexFixed: true);
            // The first vertex has now taken over the place and outgoing tangent of the second, so
            // block 0 can go while the road still begins where block 1 did.
            first.SetTangentIn(second.TangentIn, isNextVertexFixed: true);
            Track.DeletedBlocks([track.Blocks[0]]);
        }
        if (Vector3.Distance(track.FirstVertex.Position, track.LastVertex.Position) > Block.DefaultLength * MaxGap)
            Log.Info("add block");
    }

    protected override void StartCloseTrack(Track track) =>
        _closeTrackGenerator.StartCloseTrack(track, CloseIterationCount, DisplayProgression);

    /// <summary>
    /// The track is marked as closed only after the closing routine has run to its end, so a caller
    /// must enumerate this completely.
    /// </summary>
    protected override IEnumerator CloseTrackRoutine(Track track)
    {
        yield return CloseTrackGenerator.CloseTrackRoutine(track, CloseIterationCount, DisplayProgression);
        track.IsClosed = true;
    }

    protected override void ApplySlope(Track track)
    {
        // The callback changes only the height of a vertex and keeps its horizontal position.
        // Smoothing is skipped if no slope was applied.
        bool isApplied = Slopes.ApplySlope(track, track.VertexCount, (i, height) =>
            track.Vertices[i].SetPosition(track.Vertices[i].Position with { Y = height }, isNextVertexFixed: true)
        );
        if (isApplied && _slopeAutoSmooth)
            track.SmoothSlope();
    }

    protected override void ApplyScaleRoadSide(Track track)
    {
        for (int i = 0; i < track.Blocks.Count; i++)
        {
            SplineVertex vertex = track.GetVertex(i);
            // The two sides get opposite signs, so a bend affects them differently: a curvature of
            // 0.02 passes -0.02 for the left and 0.02 for the right. The loop counts blocks, so it
            // sets the vertex at the start of each.
            float curvature = vertex.GetLocalCurvature();
            vertex.LeftSideWidthRatio = ScaleRoadSide.ComputeScaleRoadSideFactor(-curvature);
            vertex.RightSideWidthRatio = ScaleRoadSide.ComputeScaleRoadSideFactor(curvature);
        }
    }

    protected override IEnumerator ApplySubBlocksRoutine(Track track)
    {
        if (_subBlockModels.road != null)
            foreach (Block block in track.Blocks)
                block.SubBlockModels = _subBlockModels;
        // Measuring and deforming come after the models are assigned, so that both work with the
        // new ones.
        track.MeasureBlocks();
        yield return track.DeformBlocks(new DeformContext { RebuildLocator = true });
    }

    /// <summary>Generates the scenery of a finished road. Works only in tools, because a running game releases the required models.</summary>
    protected override IEnumerator? Decorate(Track track) =>
        _decor.AutoGenerate && TrackTools.EditorMode ? _decor.GenerateRoutine(track) : null;

    /// <summary>
    /// Aims a fixed number of blocks beyond the nearest point of the path. A time of 12.7 is cut to
    /// 12 and gives vertex 18, or the last vertex if the path ends sooner.
    /// </summary>
    protected override Vector3 GetPathTarget(Track path, Vector3 position)
    {
        _pathNearestBlock ??= new NearestBlock(path);
        return path.GetVertex(Math.Min((int)_pathNearestBlock.GetTime(position) + BlocksAhead, path.LastVertexIndex)).Position;
    }
}
