/*
 * Traces the road through a block as paths, and splits a whole road graph into groups of parallel
 * paths. The constructor passes the result of ComputePaths to the base class, which measures it.
 * Both searches use a handler that inspects an arc and either returns to let the search go on, or
 * stops that branch, recording the path from the start if it is complete. The sets of visited
 * nodes outlive a single search and keep the outer loops from starting again at a node already
 * covered.
 */
namespace Zorvik.TrackNetwork;

/// <summary>The paths through the road of one block.</summary>
public sealed class RoadGraphTools(Block block) : RoadGraphSection<RoadNode, RoadArc>(ComputePaths(block), LinearPathResolution)
{
    public const int LinearPathResolution = 100;
    private const int SectionResolution = 10;

    /// <summary>Returns a path for each branch of the road through a block. In a roundabout, the path leads back to its start.</summary>
    public static List<Path<RoadNode, RoadArc>> ComputePaths(Block block)
    {
        var paths = new List<Path<RoadNode, RoadArc>>();
        var visitedNodes = new HashSet<RoadNode>();
        foreach (RoadNode start in block.RoadNodes)
        {
            // The far end of a recorded path is in the set too, so a plain road from A to B
            // doesn't give a second path from B to A.
            if (!start.IsConnection || visitedNodes.Contains(start))
                continue;
            bool? firstArcReversed = null;
            var search = new UndirectedDepthFirstSearch<RoadNode, RoadArc>();
            search.VisitNode += (node, _) => visitedNodes.Add(node);
            search.VisitArc += (arc, reversed, parameters) =>
            {
                if (!ReferenceEquals(arc.ParentBlock, block))
                {
                    parameters.Stop(removeFromVisited: false);
                    return;
                }
                firstArcReversed ??= reversed;
                // The first arc sets the direction for the whole search. If roads from S and T
                // merge at M and lead to E, a search from S must not turn back towards T. It finds
                // S, M, E, and T gets its own search.
                if (!block.IsRoundAbout && reversed != firstArcReversed)
                {
                    parameters.Stop(removeFromVisited: false);
                    return;
                }

                RoadNode far = reversed ? arc.SourceNode : arc.TargetNode;
                bool isSeen = search.IsVisitedNode(far);
                if (!far.IsConnection && !isSeen)
                    return;
                var path = new Path<RoadNode, RoadArc>();
                search.CompletePath(path, arc);
                // The path so far ends at a node the search has already met, so the way back to
                // the start is still missing.
                if (isSeen && block.IsRoundAbout)
                    AppendReturnPath(path, search, far);
                paths.Add(path);
                parameters.Stop(removeFromVisited: false);
                visitedNodes.Add(far);
            };
            search.Visit(start);
        }
        return paths;
    }

    /// <summary>Splits a road graph into sections at its junctions. Parallel paths form one section.</summary>
    /// <param name="roadGraphFirstNodeIndex">The index of the node where the search starts.</param>
    public static bool TryComputeSections(
        RoadGraph roadGraph,
        int roadGraphFirstNodeIndex,
        out List<RoadGraphSection<RoadNode, RoadArc>> sections
    )
    {
        sections = [];
        int count = roadGraph.Nodes.Count;
        if (count == 0)
            return false;
        var paths = new List<Path<RoadNode, RoadArc>>();
        var visitedNodes = new HashSet<RoadNode>();
        for (int i = 0; i < count; i++)
        {
            // The index wraps round: 5 nodes with a first index of 3 are tried in the order 3, 4,
            // 0, 1, 2.
            RoadNode node = roadGraph.Nodes[(roadGraphFirstNodeIndex + i) % count];
            if (!visitedNodes.Contains(node))
                FindPathsToJunctions(node, paths, visitedNodes);
        }

        for (int i = 0; i < paths.Count; i++)
        {
            var group = new List<Path<RoadNode, RoadArc>> { paths[i] };
            // Runs backwards because RemoveAt shifts only the paths after j, which have been
            // compared already. Removing a path also keeps it from starting a section of its own.
            for (int j = paths.Count - 1; j > i; j--)
            {
                bool isParallel =
                    ReferenceEquals(paths[j].StartNode, paths[i].StartNode) && ReferenceEquals(paths[j].EndNode, paths[i].EndNode);
                if (!isParallel)
                    continue;
                group.Add(paths[j]);
                paths.RemoveAt(j);
            }
            sections.Add(new RoadGraphSection<RoadNode, RoadArc>(group, SectionResolution));
        }
        return true;
    }

    private static void FindPathsToJunctions(RoadNode start, List<Path<RoadNode, RoadArc>> paths, HashSet<RoadNode> visitedNodes)
    {
        const int junctionArcs = 3;
        var search = new UndirectedDepthFirstSearch<RoadNode, RoadArc>();
        search.VisitNode += (node, _) => visitedNodes.Add(node);
        search.VisitArc += (arc, reversed, parameters) =>
        {
            if (!reversed)
            {
                // The path ends at a junction or at a node visited by this or an earlier search;
                // otherwise the search continues through the target.
                if (!visitedNodes.Contains(arc.TargetNode) && arc.TargetNode.Arcs.Count < junctionArcs)
                    return;
                var path = new Path<RoadNode, RoadArc>();
                search.CompletePath(path, arc);
                paths.Add(path);
            }
            parameters.Stop(removeFromVisited: false);
        };
        search.Visit(start);
    }

    /// <summary>Closes a loop by appending the path from a node back to the start of the search.</summary>
    private static void AppendReturnPath(Path<RoadNode, RoadArc> path, UndirectedDepthFirstSearch<RoadNode, RoadArc> search, RoadNode node)
    {
        // This path runs from the start of the search to the node, so it is reversed before its
        // arcs are added.
        var back = new Path<RoadNode, RoadArc>();
        search.CompletePath(back, node);
        back.Reverse();
        for (int i = 0; i < back.Arcs.Count; i++)
            path.AddArcAtEnd(back.Arcs[i], back.IsReversed(i));
    }
}
