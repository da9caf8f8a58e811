namespace Zorvik.TrackNetwork;

public partial class Graph<TNode, TArc>
{
    /// <summary>Moves everything that hangs on one node onto another and removes the first. Arcs between the two go.</summary>
    /// <param name="postWeld">Whether graphs with more to them rebuild what the joint changes.</param>
    public virtual void Weld(TNode source, TNode target, bool postWeld)
    {
        if (ReferenceEquals(source, target)) return;
        for (int i = source.Arcs.Count - 1; i >= 0; i--)
        {
            TArc arc = source.Arcs[i];
            if (ReferenceEquals(arc.GetOppositeNode(source), target))
            {
                RemoveArc(arc);
                continue;
            }
            if (ReferenceEquals(arc.SourceNode, source)) arc._InternalSetNodes(target, arc.TargetNode);
            else arc._InternalSetNodes(arc.SourceNode, target);
            target.ArcList.Add(arc);
        }
        source.ArcList.Clear();
        RemoveNode(source);
    }

    /// <summary>
    /// Moves arcs of a node onto a new node like it: those that the function picks, or just the last one without a function.
    /// None when there is nothing to move.
    /// </summary>
    /// <param name="postSplit">Whether graphs with more to them rebuild what the cut changes.</param>
    public virtual TNode? Split(TNode node, Func<TArc, bool>? splitFunction, bool postSplit)
    {
        TNode? newNode = null;
        for (int i = node.Arcs.Count - 1; i >= 0; i--)
        {
            TArc arc = node.Arcs[i];
            if (splitFunction is not null && !splitFunction(arc)) continue;
            if (newNode is null) AddNode(newNode = node.Clone());
            if (ReferenceEquals(arc.SourceNode, node)) arc._InternalSetNodes(newNode, arc.TargetNode);
            else arc._InternalSetNodes(arc.SourceNode, newNode);
            node.ArcList.Remove(arc);
            newNode.ArcList.Add(arc);
            if (splitFunction is null) break;
        }
        return newNode;
    }
}
