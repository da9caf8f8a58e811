namespace Zorvik.TrackNetwork;

/// <summary>A read-only view of the arcs of a graph or a node.</summary>
public abstract class ArcCollection<T> : IndexedCollection<T>
    where T : class;

/// <summary>A list of arcs that can be changed. Changes update neither indices nor connections.</summary>
public sealed class ArcList<T> : ArcCollection<T>
    where T : class
{
    public void Add(T arc) => _list.Add(arc);

    public void Remove(T arc) => _list.Remove(arc);

    public void Clear() => _list.Clear();

    public void AddRange(IndexedCollection<T> arcs)
    {
        foreach (T arc in arcs)
            _list.Add(arc);
    }
}
