using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Draws an older track's road as a flat ribbon for maps: all of it, or the blocks around a car.</summary>
public sealed class TrackPreviewMeshGenerator(Track track, int blockVisibility) : ITrackPreviewMeshGenerator
{
    /// <summary>Metres of road to one base step.</summary>
    private const float UnitLength = 64f;
    private const int LengthChords = 100;

    private readonly NearestBlock _nearestBlock = new(track);
    private BlockPreviewMesh[] _blocks = [];
    private int[] _indices = [];
    private int _nearestBlockIndex = -1;

    /// <summary>Draws the whole road with the markers of a race.</summary>
    public TrackPreviewMeshGenerator(Track track, int blockVisibility, float[] markersTime, bool isClosed, bool isReversed,
        float markerSizeInMeters, float directionSizeInMeters) : this(track, blockVisibility) =>
        Markers = new MarkerPreviewMesh(markersTime, isClosed, isReversed, markerSizeInMeters, directionSizeInMeters);

    public MarkerPreviewMesh? Markers { get; }

    /// <summary>How many blocks the ribbon reaches either way. With 0 it stays as it is.</summary>
    public int BlockVisibility { get; set; } = blockVisibility;
    public Mesh? Mesh { get; private set; }

    /// <summary>Long blocks take more steps than asked for, and each way through one takes as many.</summary>
    public static int[] GetStepsByBlocks(Track track, int stepsByBlock, out int totalStepsCount)
    {
        int[] steps = [.. track.Blocks.Select(block => BlockPreviewMesh.CountPaths(block)
            * Math.Max(stepsByBlock, (int)(stepsByBlock * BlockSplineRequest.ComputeLength(block, LengthChords) / UnitLength)))];
        totalStepsCount = steps.Sum();
        return steps;
    }

    /// <inheritdoc/>
    /// <param name="fixedRoadWidth">Has no effect here: the ribbon is as wide as the road.</param>
    public Mesh? GenerateMesh(int stepsByBlock, bool includeRoadSide, float fixedRoadWidth)
    {
        int[] steps = GetStepsByBlocks(track, Math.Max(stepsByBlock, 2), out int total);
        var ribbon = new PreviewRibbon(total);
        _blocks = [.. track.Blocks.Select(static _ => new BlockPreviewMesh())];
        for (int i = 0; i < _blocks.Length; i++) _blocks[i].Generate(track.Blocks[i], steps[i], includeRoadSide, ribbon);
        Markers?.TryIntegrateMarker(ribbon.Vertices, ribbon.GlobalStepTime);
        _indices = ribbon.Indices;
        return Mesh = ribbon.ToMesh("Road");
    }

    /// <summary>Rebuilt only when another block is the nearest.</summary>
    public void Update(Vector3 position)
    {
        if (Mesh is null || _blocks.Length == 0 || BlockVisibility <= 0) return;
        int before = _nearestBlockIndex;
        _nearestBlockIndex = _nearestBlock.Get(position);
        if (_nearestBlockIndex == before) return;
        Array.Clear(_indices);
        int offset = 0, count = _blocks.Length, reach = Math.Min(BlockVisibility, count), first = _nearestBlockIndex + count - reach;
        for (int i = 0; i < Math.Min(count, 2 * reach + 1); i++) _blocks[(first + i) % count].Append(_indices, ref offset);
        Mesh.SetTriangles(_indices, updateBounds: false);
    }

    public void Clear()
    {
        _blocks = [];
        Markers?.Clear();
    }
}
