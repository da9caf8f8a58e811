namespace Zorvik.TrackNetwork;

/// <summary>Parallel paths through a part of the road. Left and right refer to the direction of travel.</summary>
public class RoadGraphSection<TNode, TArc>
    where TNode : RoadNode<TNode, TArc>, new()
    where TArc : RoadArc<TNode, TArc>
{
    private readonly List<Path<TNode, TArc>> _paths;
    private readonly List<LinearPath<TNode, TArc>> _linearPaths;

    /// <param name="linearPathResolution">The number of samples per arc for measuring its length.</param>
    public RoadGraphSection(IEnumerable<Path<TNode, TArc>> paths, int linearPathResolution)
    {
        _paths = [.. paths];
        _linearPaths = _paths.ConvertAll(path => new LinearPath<TNode, TArc>(path, linearPathResolution));
    }

    public Path<TNode, TArc>[] Paths => [.. _paths];
    public LinearPath<TNode, TArc>[] LinearPaths => [.. _linearPaths];
    public int PathCount => _paths.Count;

    public Path<TNode, TArc> GetPath(int index) => _paths[index];

    public LinearPath<TNode, TArc> GetLinearPath(int index) => _linearPaths[index];

    /// <summary>Finds the arc at a position on the path. All arcs have equal shares of the path.</summary>
    /// <param name="time">The position on the path, from 0 to 1.</param>
    /// <returns>The position on the arc, from 0 to 1 in the direction of the path.</returns>
    public static float GetArcTime(Path<TNode, TArc> path, float time, out int arcIndex)
    {
        float arcTime = path.Arcs.Count * time;
        arcIndex = Math.Clamp((int)MathF.Floor(arcTime), 0, path.Arcs.Count - 1);
        return arcTime - arcIndex;
    }

    /// <summary>Like <see cref="GetArcTime"/>, but the shares of the arcs are proportional to their lengths.</summary>
    /// <returns>The position on the arc, from 0 to 1 in the arc's own direction.</returns>
    public float GetLinearTime(int pathIndex, float time, out int arcIndex)
    {
        LinearPath<TNode, TArc> path = _linearPaths[pathIndex];
        return path.GetLinearTime(path.Length * time, out arcIndex);
    }

    public void GetWidthData(
        int pathIndex,
        float time,
        out Vector3 position,
        out Vector3 leftPosition,
        out float leftRoadSideWidth,
        out Vector3 rightPosition,
        out float rightRoadSideWidth
    )
    {
        float arcTime = GetLinearTime(pathIndex, time, out int arcIndex);
        TArc arc = _paths[pathIndex].Arcs[arcIndex];
        position = arc.GetBezier().GetPosition(arcTime);
        if (_paths[pathIndex].IsReversed(arcIndex))
            arc.GetWidthData(arcTime, out rightPosition, out rightRoadSideWidth, out leftPosition, out leftRoadSideWidth);
        else
            arc.GetWidthData(arcTime, out leftPosition, out leftRoadSideWidth, out rightPosition, out rightRoadSideWidth);
    }

    public void GetWidthData(
        int pathIndex,
        float time,
        out Vector3 leftPosition,
        out float leftRoadSideWidth,
        out Vector3 rightPosition,
        out float rightRoadSideWidth
    ) => GetWidthData(pathIndex, time, out _, out leftPosition, out leftRoadSideWidth, out rightPosition, out rightRoadSideWidth);
}
