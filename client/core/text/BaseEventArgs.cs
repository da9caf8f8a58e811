namespace Zorvik.Common;

/// <summary>The arguments of an event and the event's type. The sender reuses the object for later events.</summary>
public abstract class BaseEventArgs<T>(T type)
{
    protected readonly T _type = type;

    public T Type => _type;

    public virtual void Destroy()
    {
    }

    public virtual void Clear()
    {
    }
}
