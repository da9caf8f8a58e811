using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Draws an older track's road as a flat ribbon for maps: all of it, or the blocks around a car.</summary>
public sealed class TrackPreviewMeshGenerator(Track track, int blockVisibility) : ITrackPreviewMeshGenerator
{
    private readonly NearestBlock _nearestBlock = new(track);
    private BlockPreviewMesh[] _blocks = [];
    private int[] _indices = [];
    private int _nearest = -1;

    /// <summary>With 0 the ribbon stays as it is.</summary>
    public int BlockVisibility { get; set; } = blockVisibility;
    public Mesh? Mesh { get; private set; }

    /// <inheritdoc/>
    /// <param name="fixedRoadWidth">Has no effect here: the ribbon is as wide as the road.</param>
    public Mesh? GenerateMesh(int stepsByBlock, bool includeRoadSide, float fixedRoadWidth)
    {
        int steps = Math.Max(stepsByBlock, track.Blocks.Max(static block => block.GetSplineCount()) + 1);
        var ribbon = new PreviewRibbon(track.Blocks.Sum(block => BlockPreviewMesh.CountSteps(block, steps)), track.Blocks.Count * (steps - 1) * 6);
        _blocks = [.. track.Blocks.Select(static _ => new BlockPreviewMesh())];
        for (int i = 0; i < _blocks.Length; i++) _blocks[i].Generate(track.Blocks[i], steps, includeRoadSide, ribbon);
        _indices = ribbon.Indices;
        return Mesh = ribbon.ToMesh("Road");
    }

    /// <summary>Rebuilt only when another block is the nearest.</summary>
    public void Update(Vector3 position)
    {
        if (Mesh is null || _blocks.Length == 0 || BlockVisibility <= 0) return;
        int before = _nearest;
        _nearest = _nearestBlock.Get(position);
        if (_nearest == before) return;
        Array.Clear(_indices);
        int offset = 0, reach = Math.Min(BlockVisibility, (_blocks.Length - 1) / 2);
        for (int i = _nearest - reach; i <= _nearest + reach; i++)
            if (track.GetBlock(i) is { } block) _blocks[block.Index].Append(_indices, ref offset);
        Mesh.SetTriangles(_indices, updateBounds: false);
    }

    public void Clear() => _blocks = [];
}
