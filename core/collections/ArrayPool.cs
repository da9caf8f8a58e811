namespace Zorvik.Common;

/// <summary>Pools arrays by their exact length. Arrays are cleared when they are stored in the pool.</summary>
public class ArrayPool<T>
{
    private readonly Dictionary<int, Stack<T[]>> _arrays = [];

    public T[] New(int size) => _arrays.TryGetValue(size, out Stack<T[]>? idle) && idle.TryPop(out T[]? array) ? array : new T[size];

    public void Store(T[] array)
    {
        Array.Clear(array);
        if (!_arrays.TryGetValue(array.Length, out Stack<T[]>? idle))
        {
            idle = new Stack<T[]>();
            _arrays.Add(array.Length, idle);
        }
        idle.Push(array);
    }

    /// <summary>Fills the pool in advance.</summary>
    public void Store(int size, int instanceCount)
    {
        for (int i = 0; i < instanceCount; i++)
            Store(new T[size]);
    }

    /// <summary>Removes all arrays from the pool. Clears them again, because other code may have written to them since they were stored.</summary>
    public void Clear()
    {
        foreach (Stack<T[]> idle in _arrays.Values)
        {
            foreach (T[] array in idle)
                Array.Clear(array);
        }
        _arrays.Clear();
    }
}
