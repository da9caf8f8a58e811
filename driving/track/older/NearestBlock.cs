using Zorvik.TrackCommon;

namespace Zorvik.OlderTrack;

/// <summary>Finds the position of a moving object along the track. Each object needs its own instance, because the last result is cached.</summary>
public sealed class NearestBlock(Track track) : INearestBlock
{
    /// <summary>The squared movement since the last call, in m², after which all blocks are searched again.</summary>
    public const float ResetDistance = 32f * 32f;

    private const int Samples = 20;
    private const int Unknown = -1;

    private int _nearestBlock = Unknown;
    private Vector3 _position;

    public int NearestBlockIndex => _nearestBlock;

    private int Count => track.Blocks.Count;

    /// <summary>
    /// Converts a position in a block to a position along the whole track, from 0 to 1. Returns null for blocks without their own spline.
    /// </summary>
    /// <param name="distanceRatio">The position along the block's first spline, as a fraction of the spline's length.</param>
    public static float? GetNormalizedTime(Block block, float distanceRatio)
    {
        if (block.GetSubSplines() is not [var first, ..])
            return null;
        var way = new LinearSpline();
        way.SetSpline(first);
        return (block.Index + way.GetLinearTime(way.Length * distanceRatio) / first.LastVertexIndex) / block.Track.Blocks.Count;
    }

    /// <summary>Returns the index of the nearest block, or -1 on a track without blocks.</summary>
    public int Get(Vector3 position)
    {
        Follow(position);
        _nearestBlock = _nearestBlock == Unknown ? FindNearestBlock() : GetNearest(_nearestBlock);
        return _nearestBlock;
    }

    /// <summary>Returns the position along the track, from 0 to the number of blocks.</summary>
    public float GetTime(Vector3 position)
    {
        Follow(position);
        if (_nearestBlock == Unknown)
            _nearestBlock = FindNearestBlock();
        if (_nearestBlock == Unknown)
            return 0f;
        int index = _nearestBlock;
        float time = GetTime(index, out float distance);
        float nextTime = GetTime(Next(index), out float nextDistance);
        if (nextDistance < distance)
        {
            _nearestBlock = Next(index);
            time = nextTime;
        }
        else
        {
            float previousTime = GetTime(Previous(index), out float previousDistance);
            if (previousDistance < distance)
            {
                _nearestBlock = Previous(index);
                time = previousTime;
            }
        }
        if (!Maths.Approximately(time, 1f))
            return _nearestBlock + time;
        _nearestBlock = Next(_nearestBlock);
        return _nearestBlock;
    }

    public float GetNormalizedTime(Vector3 position) => Count == 0 ? 0f : GetTime(position) / Count;

    public void Reset() => _nearestBlock = Unknown;

    private void Follow(Vector3 position)
    {
        if ((position - _position).SquareLength > ResetDistance)
            Reset();
        _position = position;
    }

    private int FindNearestBlock()
    {
        int nearest = Unknown;
        float least = float.MaxValue;
        for (int i = 0; i < Count; i++)
            if (GetSquareDistance(i) is var distance && distance < least)
            {
                nearest = i;
                least = distance;
            }
        return nearest;
    }

    /// <summary>Returns the nearest of a block and its two neighbours. The first and the last block are neighbours, even on an open track.</summary>
    private int GetNearest(int index) => Min(index, Min(Previous(index), Next(index)));

    private int Min(int index1, int index2) => GetSquareDistance(index1) < GetSquareDistance(index2) ? index1 : index2;

    private float GetSquareDistance(int index) => (track.Blocks[index].Transform.Position - _position).SquareLength;

    private float GetTime(int index, out float distance) => track.GetBezier(index).ComputeNearestTime(_position, out distance, Samples);

    private int Next(int index) => (index + 1) % Count;

    private int Previous(int index) => (index + Count - 1) % Count;
}
