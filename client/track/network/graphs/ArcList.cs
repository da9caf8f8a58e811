namespace Zorvik.TrackNetwork;

/// <summary>The arcs of a graph or a node, to look at.</summary>
public abstract class ArcCollection<T> : IndexedCollection<T> where T : class;

/// <summary>The list behind it. Changing it numbers nothing and connects nothing.</summary>
public sealed class ArcList<T> : ArcCollection<T> where T : class
{
    public void Add(T arc) => _list.Add(arc);
    public void Remove(T arc) => _list.Remove(arc);
    public void Clear() => _list.Clear();

    public void AddRange(IndexedCollection<T> arcs)
    {
        foreach (T arc in arcs) _list.Add(arc);
    }
}
