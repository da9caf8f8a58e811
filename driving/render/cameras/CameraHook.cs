namespace Zorvik.Graphics;

/// <summary>Called before a camera renders. A handler that needs a copy of the current image increases the counter.</summary>
public delegate void RegisterGrabBufferAction(Camera camera, ref int frameBufferEnquirer);

/// <summary>Stores the handlers of a camera event individually. If one handler throws an exception, the camera can still call the others.</summary>
internal struct CameraHook<T>
    where T : Delegate
{
    private T[]? _handlers;

    public readonly ReadOnlySpan<T> Handlers => _handlers;

    public void Add(T? handler)
    {
        if (handler is null)
            return;
        Remove(handler);
        _handlers = [.. _handlers ?? [], handler];
    }

    public void Remove(T? handler)
    {
        if (_handlers is not null && Array.IndexOf(_handlers, handler) >= 0)
            _handlers = Array.FindAll(_handlers, other => !other.Equals(handler));
    }
}
