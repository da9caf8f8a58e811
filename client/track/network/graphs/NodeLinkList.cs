namespace Zorvik.TrackNetwork;

/// <summary>Linked nodes, to look at.</summary>
public abstract class NodeLinkCollection<T> : IndexedCollection<T> where T : class;

/// <summary>The list behind it. Changing it numbers nothing and links nothing.</summary>
public sealed class NodeLinkList<T> : NodeLinkCollection<T> where T : class
{
    public void Add(T node) => _list.Add(node);
    public void Insert(int index, T node) => _list.Insert(index, node);
    public void Remove(T node) => _list.Remove(node);
    public void Clear() => _list.Clear();
}
