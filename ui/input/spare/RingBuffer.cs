namespace Zorvik.Inputs;

/// <summary>A queue between two threads. Drops its oldest element when it is full.</summary>
public sealed class RingBuffer<T>
{
    private readonly int size;
    private readonly T[] data;
    private readonly Lock sync = new();
    private int head;
    private int tail;

    public RingBuffer(int size)
    {
        if (size < 1)
            throw new ArgumentException("RingBuffer size must be 1 or greater.", nameof(size));
        this.size = size + 1;
        data = new T[this.size];
    }

    public void Enqueue(T value)
    {
        lock (sync)
        {
            head = (head + 1) % size;
            if (head == tail)
                tail = (head + 1) % size;
            data[head] = value;
        }
    }

    /// <summary>Removes and returns the oldest element. Returns the last element again if the queue is empty.</summary>
    public T Dequeue()
    {
        lock (sync)
        {
            if (tail != head)
                tail = (tail + 1) % size;
            return data[tail];
        }
    }
}
