namespace Zorvik.TrackNetwork;

/// <summary>Splits a spline graph into paths at its junctions, and finds the long and sharp turns of each path.</summary>
public class TurnsRecorder<TNode, TArc>
    where TNode : SplineNode<TNode, TArc>, new()
    where TArc : SplineArc<TNode, TArc>
{
    private readonly List<Path<TNode, TArc>> _paths = [];

    /// <summary>The maximum radius of a turn in metres, seen from above.</summary>
    public float MaxCurvatureRadius { get; set; } = 200f;

    /// <summary>The minimum angle of a turn in degrees.</summary>
    public float MinAngle { get; set; } = 80f;

    /// <summary>The minimum length of a turn in metres.</summary>
    public float MinLength { get; set; } = 60f;
    public bool ReversePaths { get; set; }
    public bool GenerateDebug { get; set; }
    public IReadOnlyList<Path<TNode, TArc>> Paths => _paths;

    /// <summary>Splits a graph into paths at its junctions and dead ends. The path of a closed ring begins and ends with the same arc.</summary>
    public void ComputePaths(SplineGraph<TNode, TArc> graph)
    {
        _paths.Clear();
        var visitedNodes = new HashSet<TNode>();
        foreach (TNode node in graph.Nodes)
        {
            if (node.Arcs.Count != 2 || visitedNodes.Contains(node))
                continue;
            var path = new Path<TNode, TArc>();
            FollowPath(node, path, node.Arcs[0], addAtEnd: true, visitedNodes);
            FollowPath(node, path, node.Arcs[1], addAtEnd: false, visitedNodes);
            if (ReversePaths)
                path.Reverse();
            _paths.Add(path);
        }
    }

    /// <summary>Returns the turns of a path. Angles are positive to the left.</summary>
    /// <param name="iterationCount">The number of samples per arc, at least 2.</param>
    public List<SplineGraphTurn<TNode, TArc>> GetTurns(Path<TNode, TArc> path, int iterationCount)
    {
        var turns = new List<SplineGraphTurn<TNode, TArc>>();
        SplineGraphTurn<TNode, TArc>? turn = null;
        float step = 1f / (iterationCount - 1);
        Vector3 previous = path.StartNode?.Position ?? Vector3.Zero;
        for (int arcIndex = 0; arcIndex < path.Arcs.Count; arcIndex++)
        {
            CubicBezier curve = path.Arcs[arcIndex].GetBezier();
            bool isReversed = path.IsReversed(arcIndex);

            // The first sample of an arc equals the last one of the previous arc.
            for (int i = turn is null ? 0 : 1; i < iterationCount; i++)
            {
                float time = isReversed ? 1f - step * i : step * i;
                float radius = curve.GetCurvatureRadiusXZ(time);
                Vector3 position = curve.GetPosition(time);
                float distance = (position - previous).Length;
                previous = position;
                if (!(MathF.Abs(radius) < MaxCurvatureRadius))
                {
                    turn = null;
                    continue;
                }

                float angle = distance / (isReversed ? -radius : radius) * Constants.RadToDeg;
                var item = new PathItem<TNode, TArc>(path, arcIndex, time, curve.ComputeTimeToLength(time, iterationCount));
                bool wasNegative = turn is { AngleInDeg: < 0f };
                bool isNegative = angle < 0f;
                if (turn is null || (turn.AngleInDeg != 0f && wasNegative != isNegative))
                {
                    turn = new SplineGraphTurn<TNode, TArc>(item, item, 0f, angle);
                    turns.Add(turn);
                }
                else
                {
                    turn.Length += distance;
                    turn.AngleInDeg += angle;
                }
                turn.LastItem = item;
                if (GenerateDebug)
                    AddDebugPositions(turn, position, curve.GetTangent(time), radius);
            }
        }
        turns.RemoveAll(turn => MathF.Abs(turn.AngleInDeg) < MinAngle || turn.Length < MinLength);
        return turns;
    }

    private static void AddDebugPositions(SplineGraphTurn<TNode, TArc> turn, Vector3 position, Vector3 tangent, float radius)
    {
        turn.DebugPositions1 ??= [];
        turn.DebugPositions1.Add(position);
        turn.DebugPositions2 ??= [];
        turn.DebugPositions2.Add(position + Vector3.Cross(tangent, Vector3.Up) * radius);
    }

    private static void FollowPath(TNode node, Path<TNode, TArc> path, TArc arc, bool addAtEnd, HashSet<TNode> visitedNodes)
    {
        while (true)
        {
            visitedNodes.Add(node);
            if (addAtEnd)
                path.AddArcAtEnd(arc, reversed: ReferenceEquals(node, arc.TargetNode));
            else
                path.AddArcAtBegin(arc, reversed: ReferenceEquals(node, arc.SourceNode));
            node = arc.GetOppositeNode(node);
            if (node.Arcs.Count != 2)
                return;
            TArc next = ReferenceEquals(node.Arcs[0], arc) ? node.Arcs[1] : node.Arcs[0];
            if (ReferenceEquals(next, arc))
            {
                Log.Error("GetPath error");
                return;
            }
            if (visitedNodes.Contains(node))
                return;
            arc = next;
        }
    }
}

/// <summary>Finds the turns of roads.</summary>
public sealed class RoadTurnsRecorder : TurnsRecorder<RoadNode, RoadArc>;
