/*
 * Binds the general road generator to Track by supplying the steps that the base class calls.
 * Slopes, road sides, curvature, closing and scenery are passed to helpers, while block models and
 * targets along a guide path are handled here. Steps that can take several frames return a
 * routine, which does nothing until the caller runs it.
 */
using System.Collections;

namespace Zorvik.TrackNetwork.Generator;

/// <summary>Generates random tracks and their surroundings. The game's own circuits come from `assets/circuits` instead.</summary>
public sealed class TrackGenerator : RoadGenerator<Track>
{
    /// <summary>
    /// How far past the nearest block of the guide path GetPathTarget aims.
    /// </summary>
    private const int BlocksAhead = 6;

    [Authored]
    internal TrackComponent? _path;

    [Authored]
    internal DecorTrackGenerator _decor = new();

    private readonly BlockModels _subBlockModels = new();
    private readonly CloseTrackGenerator _closeTrackGenerator = new();
    private NearestBlock? _pathNearestBlock;

    public override Track? Path => _path?.Instance;
    public override bool IsClosing => _closeTrackGenerator.IsClosing;
    public BlockModels SubBlockModels => _subBlockModels;
    public DecorTrackGenerator Decor => _decor;
    public CloseTrackGenerator CloseTrackGenerator => _closeTrackGenerator;

    public static BlockSplineNode GetFirstVertex(Track track) => track.Blocks.First.SourceNode;

    public static BlockSplineNode GetLastVertex(Track track) => track.Blocks.Last.TargetNode;

    public static float GetLocalCurvature(BlockSplineArc arc) => SplineTransformer.GetLocalCurvature(arc);

    public static void SetLocalCurvature(BlockSplineArc arc, float angleInDeg) => SplineTransformer.SetLocalCurvature(arc, angleInDeg);

    /// <summary>
    /// The guide path is a track in the scene too, so it is skipped by reference. Otherwise the
    /// generator could pick its own guide as the track to change.
    /// </summary>
    public override Track? FindTrack() =>
        Scenes.FindComponents<TrackComponent>().Find(component => !ReferenceEquals(component.Instance, Path))?.Instance;

    public override void StopCloseTrack() => _closeTrackGenerator.StopCloseTrack();

    protected override void StartCloseTrack(Track track) =>
        _closeTrackGenerator.StartCloseTrack(track, CloseIterationCount, DisplayProgression);

    protected override IEnumerator CloseTrackRoutine(Track track) =>
        CloseTrackGenerator.CloseTrackRoutine(track, CloseIterationCount, DisplayProgression);

    protected override void ApplySlope(Track track) => Slopes.ApplySlope(track);

    protected override void ApplyScaleRoadSide(Track track) => ScaleRoadSide.ApplyScaleRoadSide(track);

    protected override void Show(Track track) => track.Invalidate();

    protected override IEnumerator ApplySubBlocksRoutine(Track track)
    {
        // Each loop covers the whole track before the next one starts. All blocks thus have the
        // new models before the first is created, and all are created before bounds and tangents
        // are computed.
        foreach (Block block in track.Blocks)
            block.SubBlockModels.CopyFrom(_subBlockModels);
        foreach (Block block in track.Blocks)
            block.Create(editor: true);

        // In a running game, the deformer relies on stored bounds and tangents. A generated track doesn't have them yet.
        foreach (Block block in track.Blocks)
        {
            block.UpdateBounds();
            block.ComputeSmoothTangents();
        }
        // Must come last, because it reads the bounds and tangents from the loop above.
        yield return track.Deformer.DeformRoutine(new DeformContext { RebuildLocator = true, DisableVersionning = true });
    }

    /// <summary>Generates the scenery of a finished road. A running game skips this, because it releases the required models.</summary>
    protected override IEnumerator? Decorate(Track track) =>
        _decor.AutoGenerate && TrackTools.EditorMode ? _decor.GenerateRoutine(track) : null;

    /// <summary>
    /// Returns the start of a block a little further along the guide path, limited to the last
    /// block. If block 10 is nearest, the target is the start of block 16, but on a path of 12
    /// blocks it is the start of block 11.
    /// </summary>
    protected override Vector3 GetPathTarget(Track path, Vector3 position)
    {
        _pathNearestBlock ??= new NearestBlock(path);
        return path.Blocks[Math.Min(_pathNearestBlock.Get(position) + BlocksAhead, path.Blocks.Count - 1)].SourceNode.Position;
    }
}
