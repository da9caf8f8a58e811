namespace Zorvik.Common;

/// <summary>The set of objects that prevent an action. The action is allowed while the set is empty.</summary>
public class Preventer<T> : IDeletable
{
    private readonly HashSet<T> _objectList = [];
    private Listeners<Action<bool>> _changedEvent;

    /// <summary>Raised when an object is added or removed. The argument is always false.</summary>
    public event Action<bool> Changed
    {
        add => _changedEvent.Add(value);
        remove => _changedEvent.Remove(value);
    }

    public void Add(T element)
    {
        if (_objectList.Add(element))
            RaiseChanged();
    }

    public void Remove(T element)
    {
        if (_objectList.Remove(element))
            RaiseChanged();
    }

    public bool IsEmpty() => _objectList.Count == 0;

    public int Count() => _objectList.Count;

    public bool Contains(T element) => _objectList.Contains(element);

    /// <summary>Removes all objects, but keeps the listeners.</summary>
    public void Clear()
    {
        if (IsEmpty())
            return;
        _objectList.Clear();
        RaiseChanged();
    }

    public void Delete()
    {
        _objectList.Clear();
        _changedEvent = default;
    }

    private void RaiseChanged()
    {
        _changedEvent.Alive?.Invoke(false);
    }
}
