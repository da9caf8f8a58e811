using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>A list with a flag for unsent changes. The `_Clean…` methods don't set the flag: they are for changes that needn't be sent.</summary>
[Storable]
public class DirtyList<T>
{
    [Authored]
    [DtdSerializeField]
    internal List<T> _list;

    [Authored]
    [DtdSerializeField]
    internal bool _dirtyFlag;

    public DirtyList() => _list = [];

    public DirtyList(int capacity) => _list = new List<T>(capacity);

    public DirtyList(IEnumerable<T> collection) => _list = [.. collection];

    /// <summary>Creates a copy that is dirty from the start.</summary>
    public DirtyList(DirtyList<T> other)
    {
        _list = [.. other._list];
        _dirtyFlag = true;
    }

    public int Count => _list.Count;

    /// <summary>The item at an index. Writing an equal value doesn't set the dirty flag.</summary>
    public T this[int index]
    {
        get => _list[index];
        set
        {
            if (!EqualityComparer<T>.Default.Equals(_list[index], value))
                SetDirty();
            _list[index] = value;
        }
    }

    public T? Find(Predicate<T> match) => _list.Find(match);

    public List<T> FindAll(Predicate<T> match) => _list.FindAll(match);

    public bool Contains(T item) => _list.Contains(item);

    public bool Exists(Predicate<T> match) => _list.Exists(match);

    public T[] ToArray() => _list.ToArray();

    public List<T> GetListClone() => [.. _list];

    public List<U> ConvertAll<U>(Converter<T, U> converter) => _list.ConvertAll(converter);

    public List<U> ConvertAllSubClassOf<U>() => _list.ConvertAllSubClassOf<U>();

    public List<T>.Enumerator GetEnumerator() => _list.GetEnumerator();

    // The next five methods set the dirty flag, even if they change nothing or fail.

    public void Add(T item)
    {
        SetDirty();
        _list.Add(item);
    }

    public void AddRange(IEnumerable<T> collection)
    {
        SetDirty();
        _list.AddRange(collection);
    }

    public bool Remove(T item)
    {
        SetDirty();
        return _list.Remove(item);
    }

    public void RemoveAt(int index)
    {
        SetDirty();
        _list.RemoveAt(index);
    }

    public int RemoveAll(Predicate<T> match)
    {
        SetDirty();
        return _list.RemoveAll(match);
    }

    /// <summary>Clears the list. Doesn't set the dirty flag if the list is already empty.</summary>
    public void Clear()
    {
        if (_list.Count > 0)
            DirtyClear();
    }

    /// <summary>Clears the list and sets the dirty flag, even if the list is already empty.</summary>
    public void DirtyClear()
    {
        SetDirty();
        _list.Clear();
    }

    public void _CleanAdd(T item) => _list.Add(item);

    public bool _CleanRemove(T item) => _list.Remove(item);

    public int _CleanRemoveAll(Predicate<T> match) => _list.RemoveAll(match);

    public bool IsDirty() => _dirtyFlag;

    public void CleanDirty() => _dirtyFlag = false;

    private void SetDirty() => _dirtyFlag = true;
}
