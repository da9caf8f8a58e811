namespace Zorvik.Common;

/// <summary>Who listens to an event. A handler is held once: adding it again moves it to the end.</summary>
public struct Listeners<T> where T : Delegate
{
    private T? _handlers;

    /// <summary>What to call when the event happens, or null. Handlers of destroyed objects are dropped first.</summary>
    public T? Alive => Utils.IsActionValid(ref _handlers) ? _handlers : null;

    /// <summary>Asks nothing of the handlers, for events that are raised in every step.</summary>
    public readonly T? All => _handlers;

    public void Add(T? handler) => _handlers = (T?)Delegate.Combine(Delegate.Remove(_handlers, handler), handler);

    public void Remove(T? handler) => _handlers = (T?)Delegate.Remove(_handlers, handler);

    /// <summary>Takes over all that another event has.</summary>
    public void Join(Listeners<T> other)
    {
        foreach (Delegate handler in other._handlers?.GetInvocationList() ?? []) Add((T)handler);
    }
}
