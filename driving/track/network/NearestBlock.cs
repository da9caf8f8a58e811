using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>
/// Determines positions along a track. Caches the last result, so each moving object needs its own instance. Normalized time is a position along the
/// track from 0 to 1.
/// </summary>
public sealed class NearestBlock(Track track) : INearestBlock
{
    private SplineLocation _location;

    public int Get(Vector3 position)
    {
        Locate(position);
        return track.RoadGraph.Arcs[_location.ArcIndex].ParentBlock!.Index;
    }

    public float GetTime(Vector3 position) =>
        GetNormalizedTime(position) * (track.Profile.NearestBlockContiniousTime ? track.Blocks.Count : track.RoadGraph.Arcs.Count);

    public float GetNormalizedTime(Vector3 position)
    {
        Locate(position);
        return ArcTimeToContiniousTime(track, _location.ArcIndex, _location.BezierTime);
    }

    /// <summary>Converts a position on an arc of the road to a position along the track, from 0 to 1.</summary>
    public static float ArcTimeToContiniousTime(Track track, int arcIndex, float arcBezierTime)
    {
        if (!track.Profile.NearestBlockContiniousTime)
            return (arcIndex + arcBezierTime) / track.RoadGraph.Arcs.Count;
        RoadArc arc = track.RoadGraph.Arcs[arcIndex];
        Block block = arc.ParentBlock!;
        foreach (Path<RoadNode, RoadArc> path in RoadGraphTools.ComputePaths(block))
        {
            int index = path.Arcs.IndexOf(arc);
            if (index >= 0)
                return (block.Index + (index + arcBezierTime) / path.Arcs.Count) / track.Blocks.Count;
        }
        return 0f;
    }

    /// <summary>
    /// Converts a position along the track, from 0 to 1, to a position on an arc of the road. Returns false if there are no blocks.
    /// </summary>
    public static bool ContiniousTimeToArcTime(Track track, float time, out int arcIndex, out float bezierTime)
    {
        if (!track.Profile.NearestBlockContiniousTime)
        {
            bezierTime = Share(time, track.RoadGraph.Arcs.Count, out arcIndex);
            return true;
        }
        arcIndex = 0;
        bezierTime = 0f;
        if (track.Blocks.IsEmpty)
            return false;
        float blockTime = Share(time, track.Blocks.Count, out int blockIndex);
        List<RoadArc> arcs = RoadGraphTools.ComputePaths(track.Blocks[blockIndex])[0].Arcs;
        bezierTime = Share(blockTime, arcs.Count, out int pathIndex);
        arcIndex = arcs[pathIndex].Index;
        return true;
    }

    /// <summary>Converts a position in a block to a position along the track, from 0 to 1.</summary>
    /// <param name="distanceRatio">The position as a fraction of the block's length.</param>
    public static float GetNormalizedTime(Track track, int blockIndex, float distanceRatio)
    {
        var ways = new RoadGraphTools(track.Blocks[blockIndex]);
        if (ways.PathCount == 0)
        {
            Log.Error("Invalid time");
            return 0f;
        }
        LinearPath<RoadNode, RoadArc> path = ways.GetLinearPath(0);
        List<RoadArc> arcs = ways.GetPath(0).Arcs;
        float time = path.GetLinearTime(path.Length * distanceRatio);
        if (track.Profile.NearestBlockContiniousTime)
            return (blockIndex + time / arcs.Count) / track.Blocks.Count;
        int number = Math.Clamp((int)time, 0, arcs.Count - 1);
        return ArcTimeToContiniousTime(track, arcs[number].Index, time - number);
    }

    /// <summary>Divides the range from 0 to 1 into equal shares. Returns the position of the time within its share, also from 0 to 1.</summary>
    /// <param name="index">The index of the share.</param>
    private static float Share(float time, int count, out int index)
    {
        float scaled = time * count;
        index = Math.Clamp((int)MathF.Floor(scaled), 0, count - 1);
        return scaled - index;
    }

    private void Locate(Vector3 position) => _location = NearestSpline.GetNearest(track.RoadGraph, position, _location);
}
