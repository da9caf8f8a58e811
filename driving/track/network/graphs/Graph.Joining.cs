namespace Zorvik.TrackNetwork;

public partial class Graph<TNode, TArc>
{
    /// <summary>Merges one node into another. Arcs between the two nodes are removed.</summary>
    /// <param name="postWeld">Whether subclasses rebuild the affected parts.</param>
    public virtual void Weld(TNode source, TNode target, bool postWeld)
    {
        if (ReferenceEquals(source, target))
            return;
        for (int i = source.Arcs.Count - 1; i >= 0; i--)
        {
            TArc arc = source.Arcs[i];
            if (ReferenceEquals(arc.GetOppositeNode(source), target))
            {
                RemoveArc(arc);
                continue;
            }
            if (ReferenceEquals(arc.SourceNode, source))
                arc._InternalSetNodes(target, arc.TargetNode);
            else
                arc._InternalSetNodes(arc.SourceNode, target);
            target.ArcList.Add(arc);
        }
        source.ArcList.Clear();
        RemoveNode(source);
    }

    /// <summary>Moves arcs of a node to a new copy of the node. Returns the copy, or null if no arc was moved.</summary>
    /// <param name="splitFunction">Selects the arcs to move. If null, only the last arc is moved.</param>
    /// <param name="postSplit">Whether subclasses rebuild the affected parts.</param>
    public virtual TNode? Split(TNode node, Func<TArc, bool>? splitFunction, bool postSplit)
    {
        TNode? newNode = null;
        for (int i = node.Arcs.Count - 1; i >= 0; i--)
        {
            TArc arc = node.Arcs[i];
            if (splitFunction is not null && !splitFunction(arc))
                continue;
            if (newNode is null)
            {
                newNode = node.Clone();
                AddNode(newNode);
            }
            if (ReferenceEquals(arc.SourceNode, node))
                arc._InternalSetNodes(newNode, arc.TargetNode);
            else
                arc._InternalSetNodes(arc.SourceNode, newNode);
            node.ArcList.Remove(arc);
            newNode.ArcList.Add(arc);
            if (splitFunction is null)
                break;
        }
        return newNode;
    }
}
