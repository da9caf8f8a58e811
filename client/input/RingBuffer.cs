namespace Zorvik.Inputs;

/// <summary>A queue between two threads that forgets its oldest element when it is full.</summary>
public sealed class RingBuffer<T>
{
    private readonly int _size;
    private readonly T[] _data;
    private readonly Lock _sync = new();
    private int _head, _tail;

    public RingBuffer(int size)
    {
        if (size < 1) throw new ArgumentException("RingBuffer size must be 1 or greater.", nameof(size));
        _size = size + 1;
        _data = new T[_size];
    }

    public void Enqueue(T value)
    {
        lock (_sync)
        {
            _head = (_head + 1) % _size;
            if (_head == _tail) _tail = (_head + 1) % _size;
            _data[_head] = value;
        }
    }

    /// <summary>An empty queue repeats the last element that was read.</summary>
    public T Dequeue()
    {
        lock (_sync)
        {
            if (_tail != _head) _tail = (_tail + 1) % _size;
            return _data[_tail];
        }
    }
}
