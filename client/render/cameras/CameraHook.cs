namespace Zorvik.Graphics;

/// <summary>Requests a copy of the current image by increasing the counter.</summary>
public delegate void RegisterGrabBufferAction(Camera camera, ref int frameBufferEnquirer);

/// <summary>The handlers of a camera event. If one handler throws, the others are still called.</summary>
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
