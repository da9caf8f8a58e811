namespace Zorvik.TrackNetwork;

/// <summary>A read-only list of linked nodes.</summary>
public abstract class NodeLinkCollection<T> : IndexedCollection<T>
    where T : class;

/// <summary>A list of linked nodes that can be changed. Changes update neither indices nor links.</summary>
public sealed class NodeLinkList<T> : NodeLinkCollection<T>
    where T : class
{
    public void Add(T node) => _list.Add(node);

    public void Insert(int index, T node) => _list.Insert(index, node);

    public void Remove(T node) => _list.Remove(node);

    public void Clear() => _list.Clear();
}
