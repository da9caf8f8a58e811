namespace Zorvik.Common;

/// <summary>Who is against something: an action is allowed while nobody is in here.</summary>
public class Preventer<T> : IDeletable
{
    private readonly HashSet<T> _objectList = [];
    private Listeners<Action<bool>> _changedEvent;

    /// <summary>Raised on every change, with a value that says nothing. A listener hears each change once, however often it subscribed.</summary>
    public event Action<bool> Changed { add => _changedEvent.Add(value); remove => _changedEvent.Remove(value); }

    public void Add(T element)
    {
        if (_objectList.Add(element)) RaiseChanged();
    }

    public void Remove(T element)
    {
        if (_objectList.Remove(element)) RaiseChanged();
    }

    public bool IsEmpty() => _objectList.Count == 0;
    public int Count() => _objectList.Count;
    public bool Contains(T element) => _objectList.Contains(element);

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
