namespace Zorvik.TrackNetwork;

public delegate void NodeAction<in TNode>(TNode node, VisitParameters parameters);

/// <param name="reversed">The arc is crossed from its target to its source.</param>
public delegate void ArcAction<in TArc>(TArc arc, bool reversed, VisitParameters parameters);

/// <summary>What a search tells its handlers, and how they tell it to go no further here.</summary>
public sealed class VisitParameters
{
    /// <summary>Steps from the start to what is being visited.</summary>
    public int Depth { get; internal set; }

    public bool RemoveFromVisitedOnStop { get; private set; }

    internal bool IsStopped { get; private set; }

    /// <param name="removeFromVisited">Lets another way reach the same place again.</param>
    public void Stop(bool removeFromVisited)
    {
        IsStopped = true;
        RemoveFromVisitedOnStop = removeFromVisited;
    }

    internal void Clear() => (IsStopped, RemoveFromVisitedOnStop) = (false, false);
}
