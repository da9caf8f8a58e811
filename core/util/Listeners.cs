namespace Zorvik.Common;

/// <summary>The listeners of an event. Each handler is stored once; adding it again moves it to the end.</summary>
public struct Listeners<T>
    where T : Delegate
{
    private T? _handlers;

    /// <summary>The handlers to call, or null. Handlers of destroyed objects are removed first.</summary>
    public T? Alive => Utils.IsActionValid(ref _handlers) ? _handlers : null;

    /// <summary>
    /// All handlers, including handlers of destroyed objects. Faster than <see cref="Alive"/>, for events that are raised in every physics step.
    /// </summary>
    public readonly T? All => _handlers;

    public void Add(T? handler) => _handlers = (T?)Delegate.Combine(Delegate.Remove(_handlers, handler), handler);

    public void Remove(T? handler) => _handlers = (T?)Delegate.Remove(_handlers, handler);

    /// <summary>Adds all handlers of another event.</summary>
    public void Join(Listeners<T> other)
    {
        foreach (Delegate handler in other._handlers?.GetInvocationList() ?? [])
            Add((T)handler);
    }
}
