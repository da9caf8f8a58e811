namespace Zorvik.Common.RingBufferInternals;

/// <summary>The last values of a signal and their mean, which subclasses define.</summary>
public abstract class RingBuffer<T>(int length)
{
    private readonly int _length = length;
    private readonly T[] _buffer = new T[length];
    private int _bufferIndex;
    private int _filledCells;
    private float _mean;

    public int Length => _length;

    public float Mean
    {
        get => _mean;
        protected set => _mean = value;
    }

    /// <summary>Returns a past value; 0 is the newest. Unfilled cells contain the default value.</summary>
    public T this[int index]
    {
        get
        {
            if (_length == 0)
                throw new IndexOutOfRangeException($"Cannot access index {index}. Buffer is empty");
            if ((uint)index >= (uint)_length)
                throw new IndexOutOfRangeException($"Cannot access index {index}. Buffer size is {_length}");
            int cell = _bufferIndex - 1 - index;
            return _buffer[cell < 0 ? cell + _length : cell];
        }
    }

    protected T[] Buffer => _buffer;

    /// <summary>The number of filled cells. They are filled from the first one on.</summary>
    protected int FilledCells => _filledCells;

    /// <summary>The cell for the next value. It contains the oldest value once the buffer is full.</summary>
    protected int BufferIndex => _bufferIndex;

    public void Add(T value)
    {
        _buffer[_bufferIndex] = value;
        _bufferIndex = (_bufferIndex + 1) % _length;
        _filledCells = Math.Min(_filledCells + 1, _length);
        _mean = ComputeMean();
    }

    public void Reset()
    {
        Array.Clear(_buffer);
        _bufferIndex = 0;
        _filledCells = 0;
        _mean = 0f;
    }

    protected abstract float ComputeMean();
}
