namespace Zorvik.TrackNetwork;

/// <summary>A read-only list of a graph's nodes.</summary>
public abstract class NodeCollection<T> : IndexedCollection<T>
    where T : class;

/// <summary>A list of nodes that can be changed. Changes update neither indices nor connections.</summary>
public sealed class NodeList<T> : NodeCollection<T>
    where T : class
{
    public void Add(T node) => _list.Add(node);

    public void Remove(T node) => _list.Remove(node);

    public void Clear() => _list.Clear();

    public void AddRange(IndexedCollection<T> nodes)
    {
        foreach (T node in nodes)
            _list.Add(node);
    }
}
