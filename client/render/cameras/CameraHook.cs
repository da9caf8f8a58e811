namespace Zorvik.Graphics;

/// <summary>Asks for the picture so far, by adding one to the count.</summary>
public delegate void RegisterGrabBufferAction(Camera camera, ref int frameBufferEnquirer);

/// <summary>Who takes part in a camera's work. Each is called for itself: one that fails costs the others, and the picture, nothing.</summary>
internal struct CameraHook<T> where T : Delegate
{
    private T[]? _handlers;

    public readonly ReadOnlySpan<T> Handlers => _handlers;

    public void Add(T? handler)
    {
        if (handler is null) return;
        Remove(handler);
        _handlers = [.. _handlers ?? [], handler];
    }

    public void Remove(T? handler)
    {
        if (_handlers is not null && Array.IndexOf(_handlers, handler) >= 0) _handlers = Array.FindAll(_handlers, other => !other.Equals(handler));
    }
}
