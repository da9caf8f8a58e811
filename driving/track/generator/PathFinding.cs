using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zorvik.TrackNetwork.Generator;

/// <summary>A grid over the ground that stores which cells the road crosses. Finds collisions and the way back to the start.</summary>
public sealed class PathFinding
{
    private const int MaxSteps = 400;
    private const int ApproachCells = 8;
    private const int MinStepsForApproachCheck = 11;
    private const float MaxApproachDot = 0.5f;

    /// <summary>Represents positions outside of the grid.</summary>
    private const int Outside = -1;

    private const float NoCrossing = float.MaxValue;

    private readonly Vector2 _min;
    private readonly Vector2 _gridRatio;
    private readonly int _gridSize;
    private readonly float _gridMaxDistance;
    private readonly float _width;

    /// <summary>Where the road first crosses each cell: the index of the block plus the fraction along that block.</summary>
    private readonly float[] _crossings;
    private readonly List<int> _collisions = [];
    private readonly List<int> _neighbours = new(8);

    /// <param name="min">One corner of the ground, seen from above; <paramref name="max"/> is the opposite one.</param>
    /// <param name="gridSize">The number of cells on each side.</param>
    public PathFinding(Vector2 min, Vector2 max, int gridSize)
    {
        _min = min;
        _gridSize = gridSize;
        _width = max.X - min.X;
        _gridRatio = (max - min) / gridSize;
        _gridMaxDistance = _gridRatio.Length;
        _crossings = new float[gridSize * gridSize];
        Array.Fill(_crossings, NoCrossing);
    }

    /// <summary>Returns half of a size in metres as a number of cells.</summary>
    public int SizeToRadius(float size) => (int)MathF.Ceiling(_gridSize / _width * size * 0.5f);

    /// <summary>Returns a cell's corner with the smallest X and Z.</summary>
    public Vector3 LocalToWorld(int index) =>
        new(_min.X + _gridRatio.X * (index % _gridSize), 0f, _min.Y + _gridRatio.Y * (index / _gridSize));

    public int WorldToIndex(Vector3 position)
    {
        float x = (position.X - _min.X) / _gridRatio.X;
        float y = (position.Z - _min.Y) / _gridRatio.Y;
        return GetIndex((int)MathF.Floor(x), (int)MathF.Floor(y));
    }

    public void ClearCollisions()
    {
        foreach (int index in _collisions)
            _crossings[index] = NoCrossing;
        _collisions.Clear();
    }

    /// <summary>
    /// Marks the cells of the road up to the end of the given block. The first and the last cell stay free, so that a path can start and end there.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void DrawSpline(IGeneratedTrack track, int endBlockIndex, int iterationCount)
    {
        if (endBlockIndex < 0)
            return;
        int start = WorldToIndex(track.GetVertexPosition(0));
        int end = WorldToIndex(track.GetVertexPosition(endBlockIndex + 1));
        for (int block = 0; block <= endBlockIndex; block++)
        {
            CubicBezier curve = track.GetCurve(block);
            for (int i = 0; i <= iterationCount; i++)
            {
                float time = i / (float)iterationCount;
                TryAddCollision(WorldToIndex(curve.GetPosition(time)), block + time, start, end);
            }
        }
    }

    /// <summary>Marks a cell as crossed by the road, except for the start and end cells. Only a cell's first crossing is stored.</summary>
    public void TryAddCollision(int index, float splineTime, int start, int end)
    {
        if (index != Outside && index != start && index != end)
            AddCollision(index, splineTime);
    }

    /// <summary>Marks the cells in and beside a block, or only checks them. A check returns false if it finds an earlier part of the road.</summary>
    /// <param name="size">The required free width in metres.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public bool DrawBezier(IGeneratedTrack track, int blockIndex, float size, bool onlyCheckCollisions, int iterationCount)
    {
        int radius = SizeToRadius(size);
        CubicBezier curve = track.GetCurve(blockIndex);

        // The road that leads to the block isn't an obstacle.
        float margin = (_gridMaxDistance + size) / TrackGenerator.BlockDefaultLength;
        for (int i = 0; i <= iterationCount; i++)
        {
            float time = i / (float)iterationCount;
            Vector3 middle = curve.GetPosition(time);
            Vector3 side = Vector3.Cross(Vector3.Up, curve.GetTangent(time)) * (size * 0.5f);
            for (int step = -2 * radius; step <= 2 * radius; step++)
            {
                int index = WorldToIndex(middle + side * (radius > 0 ? step / (2f * radius) : 0f));
                if (index == Outside)
                    continue;
                if (!onlyCheckCollisions)
                    AddCollision(index, blockIndex + time);
                else if (_crossings[index] < blockIndex + time - margin)
                    return false;
            }
        }
        return true;
    }

    /// <summary>Finds a path around the road. Always continues from the cell nearest to the target.</summary>
    /// <param name="targetDirection">A path that needs more than ten search steps must not arrive in this direction.</param>
    /// <param name="path">The cells of the path, starting at the target.</param>
    /// <param name="size">The required free width in metres.</param>
    /// <param name="pathLength">In metres.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public bool FindPath(
        Vector3 sourcePosition,
        Vector3 targetPosition,
        Vector3 targetDirection,
        out List<int> path,
        float size,
        out float pathLength
    )
    {
        path = [];
        pathLength = 0f;
        int source = WorldToIndex(sourcePosition);
        int target = WorldToIndex(targetPosition);
        if (source == Outside || target == Outside)
            return false;
        if (source == target)
            return true;
        if (IsCrossed(source) || IsCrossed(target))
            return false;
        int radius = SizeToRadius(size);
        List<int> open = [source];
        List<float> distances = [Distance(source, target)];
        HashSet<int> closed = [];
        Dictionary<int, int> reachedFrom = [];
        for (int i = 0; i < MaxSteps && open.Count > 0; i++)
        {
            int nearest = FindMinDistance(distances);
            int current = open[nearest];
            open.RemoveAt(nearest);
            distances.RemoveAt(nearest);
            path.Add(current);
            if (current == target)
            {
                path.Clear();
                while (reachedFrom.TryGetValue(current, out int before))
                {
                    path.Add(current);
                    pathLength += Vector3.Distance(LocalToWorld(current), LocalToWorld(before));
                    current = before;
                }
                return true;
            }
            closed.Add(current);
            GetNeighbours(_neighbours, current);
            foreach (int next in _neighbours)
            {
                if (closed.Contains(next))
                    continue;
                if (next == target && path.Count >= MinStepsForApproachCheck && IsBehind(current, target, reachedFrom, targetDirection))
                    continue;
                if (!FindTargetOrSource(next, radius, target, source) && Collide(next, radius))
                    continue;
                reachedFrom[next] = current;
                if (open.Contains(next))
                    continue;
                open.Add(next);
                distances.Add(Distance(next, target));
            }
        }
        return false;
    }

    /// <summary>Lists the cells around a cell: up to eight, without those outside of the grid.</summary>
    public void GetNeighbours(List<int> neighbours, int index)
    {
        neighbours.Clear();
        (int y, int x) = Math.DivRem(index, _gridSize);
        for (int i = 0; i < 9; i++)
            if (i != 4 && GetIndex(x + i % 3 - 1, y + i / 3 - 1) is >= 0 and var near)
                neighbours.Add(near);
    }

    /// <summary>Returns whether the road crosses the square around a cell.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public bool Collide(int index, int radius)
    {
        (int y, int x) = Math.DivRem(index, _gridSize);
        int left = Math.Max(x - radius, 0);
        int width = Math.Min(x + radius, _gridSize - 1) - left + 1;
        int last = Math.Min(y + radius, _gridSize - 1);
        for (int row = Math.Max(y - radius, 0); row <= last; row++)
        {
            foreach (float crossing in _crossings.AsSpan(left + row * _gridSize, width))
                if (crossing != NoCrossing)
                    return true;
        }
        return false;
    }

    /// <summary>Returns whether the target or the source is in the square around a cell.</summary>
    public bool FindTargetOrSource(int index, int radius, int target, int source)
    {
        (int y, int x) = Math.DivRem(index, _gridSize);
        return IsNear(target) || IsNear(source);

        bool IsNear(int cell) => Math.Abs(cell % _gridSize - x) <= radius && Math.Abs(cell / _gridSize - y) <= radius;
    }

    /// <summary>Returns the index of the smallest distance. If there are several, returns the first one.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static int FindMinDistance(List<float> distances)
    {
        int found = 0;
        float nearest = float.MaxValue;
        ReadOnlySpan<float> all = CollectionsMarshal.AsSpan(distances);
        for (int i = 0; i < all.Length; i++)
            if (all[i] < nearest)
            {
                found = i;
                nearest = all[i];
            }
        return found;
    }

    /// <summary>Returns whether the end of a path runs approximately in the given direction.</summary>
    private bool IsBehind(int cell, int target, Dictionary<int, int> reachedFrom, Vector3 direction)
    {
        Vector3 way = Vector3.Zero;
        for (int i = 0; i < ApproachCells; i++)
        {
            way += (LocalToWorld(target) - LocalToWorld(cell)).Normalized;
            if (!reachedFrom.TryGetValue(cell, out cell))
                break;
        }
        return Vector3.Dot(way.Normalized, direction) > MaxApproachDot;
    }

    private void AddCollision(int index, float splineTime)
    {
        if (IsCrossed(index))
            return;
        _crossings[index] = splineTime;
        _collisions.Add(index);
    }

    private bool IsCrossed(int index) => _crossings[index] != NoCrossing;

    private float Distance(int a, int b)
    {
        (int ay, int ax) = Math.DivRem(a, _gridSize);
        (int by, int bx) = Math.DivRem(b, _gridSize);
        return new Vector2(ax - bx, ay - by).Length;
    }

    private int GetIndex(int x, int y) => x >= 0 && y >= 0 && x < _gridSize && y < _gridSize ? x + y * _gridSize : Outside;
}
