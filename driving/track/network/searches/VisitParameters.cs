namespace Zorvik.TrackNetwork;

public delegate void NodeAction<in TNode>(TNode node, VisitParameters parameters);

/// <param name="reversed">Whether the arc is crossed from its target to its source.</param>
public delegate void ArcAction<in TArc>(TArc arc, bool reversed, VisitParameters parameters);

/// <summary>Passes the depth of a search to its handlers, and lets them end the current path.</summary>
public sealed class VisitParameters
{
    /// <summary>The number of steps that led from the start to the last visited node. <see cref="Dijkstra{TNode, TArc}"/> leaves it at 0.</summary>
    public int Depth { get; internal set; }

    public bool RemoveFromVisitedOnStop { get; private set; }

    internal bool IsStopped { get; private set; }

    /// <summary>Keeps the search from continuing beyond the current node or arc. Other paths are still searched.</summary>
    /// <param name="removeFromVisited">Whether other paths may reach the same node or arc again.</param>
    public void Stop(bool removeFromVisited)
    {
        IsStopped = true;
        RemoveFromVisitedOnStop = removeFromVisited;
    }

    internal void Clear()
    {
        IsStopped = false;
        RemoveFromVisitedOnStop = false;
    }
}
