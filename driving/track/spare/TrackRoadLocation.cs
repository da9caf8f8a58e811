using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A position on the road that stays valid when blocks are inserted before it.</summary>
public readonly record struct TrackRoadLocation
{
    [DtdSerializeField]
    private readonly uint _blockUniqueId;

    /// <summary>The position in the block, from 0 to 1. Each of the block's arcs has an equal share.</summary>
    [DtdSerializeField]
    private readonly float _blockArcIndexTime;

    public TrackRoadLocation(Track track, SplineLocation location)
    {
        RoadArc arc = track.RoadGraph.Arcs[location.ArcIndex];
        Block block = arc.ParentBlock!;
        _blockUniqueId = block.UniqueId;
        _blockArcIndexTime = (block.RoadArcs.IndexOf(arc) + location.BezierTime) / block.RoadArcs.Count;
    }

    /// <summary>Finds the position on the track. Returns false if the track doesn't have the block.</summary>
    public bool GetSplineLocation(Track track, out SplineLocation location)
    {
        location = default;
        if (track.FindBlockByUniqueId(_blockUniqueId) is not { } block)
            return false;
        float time = _blockArcIndexTime * block.RoadArcs.Count;
        int index = Math.Clamp((int)MathF.Floor(time), 0, block.RoadArcs.Count - 1);
        location = SplineLocation.FromArcTime(block.RoadArcs[index], time - index);
        return true;
    }
}
