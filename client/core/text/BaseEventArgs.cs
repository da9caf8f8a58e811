namespace Zorvik.Common;

/// <summary>What an event tells. Whoever raises it keeps one object and fills it again and again. Vehicles have one of their own.</summary>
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
