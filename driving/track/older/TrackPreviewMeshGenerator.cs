using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Creates a flat mesh of an older track's road for maps. Shows the whole road, or only the blocks around a car.</summary>
public sealed class TrackPreviewMeshGenerator(Track track, int blockVisibility) : ITrackPreviewMeshGenerator
{
    /// <summary>The length, in metres, above which a block gets proportionally more cross-sections than requested.</summary>
    private const float UnitLength = 64f;
    private const int LengthChords = 100;

    private readonly NearestBlock _nearestBlock = new(track);
    private BlockPreviewMesh[] _blocks = [];
    private int[] _indices = [];
    private int _nearestBlockIndex = -1;

    /// <summary>Creates a generator that also adds the markers of a race.</summary>
    public TrackPreviewMeshGenerator(
        Track track,
        int blockVisibility,
        float[] markersTime,
        bool isClosed,
        bool isReversed,
        float markerSizeInMeters,
        float directionSizeInMeters
    )
        : this(track, blockVisibility) =>
        Markers = new MarkerPreviewMesh(markersTime, isClosed, isReversed, markerSizeInMeters, directionSizeInMeters);

    public MarkerPreviewMesh? Markers { get; }

    /// <summary>
    /// The number of blocks to show before and after the nearest one. With 0, <see cref="Update"/> does nothing, so the whole road stays visible.
    /// </summary>
    public int BlockVisibility { get; set; } = blockVisibility;
    public Mesh? Mesh { get; private set; }

    /// <summary>
    /// Returns the number of steps (cross-sections of the ribbon) for each block. Long blocks and blocks with several paths get more steps.
    /// </summary>
    public static int[] GetStepsByBlocks(Track track, int stepsByBlock, out int totalStepsCount)
    {
        int[] steps = track
            .Blocks.Select(block =>
                BlockPreviewMesh.CountPaths(block)
                * Math.Max(stepsByBlock, (int)(stepsByBlock * BlockSplineRequest.ComputeLength(block, LengthChords) / UnitLength))
            )
            .ToArray();
        totalStepsCount = steps.Sum();
        return steps;
    }

    /// <inheritdoc/>
    /// <param name="fixedRoadWidth">Not used: the ribbon has the width of the road.</param>
    public Mesh? GenerateMesh(int stepsByBlock, bool includeRoadSide, float fixedRoadWidth)
    {
        int[] steps = GetStepsByBlocks(track, Math.Max(stepsByBlock, 2), out int total);
        var ribbon = new PreviewRibbon(total);
        _blocks = [.. track.Blocks.Select(static _ => new BlockPreviewMesh())];
        for (int i = 0; i < _blocks.Length; i++)
            _blocks[i].Generate(track.Blocks[i], steps[i], includeRoadSide, ribbon);
        Markers?.TryIntegrateMarker(ribbon.Vertices, ribbon.GlobalStepTime);
        _indices = ribbon.Indices;
        Mesh = ribbon.ToMesh("Road");
        return Mesh;
    }

    /// <summary>Rebuilds the ribbon only if the nearest block has changed.</summary>
    public void Update(Vector3 position)
    {
        if (Mesh is null || _blocks.Length == 0 || BlockVisibility <= 0)
            return;
        int before = _nearestBlockIndex;
        _nearestBlockIndex = _nearestBlock.Get(position);
        if (_nearestBlockIndex == before)
            return;
        Array.Clear(_indices);
        int offset = 0;
        int count = _blocks.Length;
        int reach = Math.Min(BlockVisibility, count);
        int first = _nearestBlockIndex + count - reach;
        for (int i = 0; i < Math.Min(count, 2 * reach + 1); i++)
            _blocks[(first + i) % count].Append(_indices, ref offset);
        Mesh.SetTriangles(_indices, updateBounds: false);
    }

    public void Clear()
    {
        _blocks = [];
        Markers?.Clear();
    }
}
