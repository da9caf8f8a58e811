namespace Zorvik.Common;

/// <summary>The type and arguments of an event. The sender reuses this object for later events.</summary>
public abstract class BaseEventArgs<T>(T type)
{
    protected readonly T _type = type;

    public T Type => _type;

    public virtual void Destroy() { }

    public virtual void Clear() { }
}
