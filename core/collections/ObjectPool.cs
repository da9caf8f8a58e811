namespace Zorvik.Common;

/// <summary>Pools objects of one class. Objects are reset when they are returned.</summary>
public class ObjectPool<T>(int initialPoolSize)
    where T : class, IResetable, new()
{
    private readonly Stack<T> _stack = new(initialPoolSize);

    public T New() => _stack.TryPop(out T? instance) ? instance : Create();

    public void Store(T instance)
    {
        instance.Reset();
        _stack.Push(instance);
    }

    /// <summary>Fills the pool in advance.</summary>
    public void Store(int instanceCount)
    {
        for (int i = 0; i < instanceCount; i++)
            _stack.Push(Create());
    }

    /// <summary>Fills the pool in advance and initializes each new object.</summary>
    public void Store(int instanceCount, Action<T> initializeAction)
    {
        for (int i = 0; i < instanceCount; i++)
        {
            T instance = Create();
            initializeAction(instance);
            _stack.Push(instance);
        }
    }

    private static T Create() => new();
}
