namespace Zorvik.Common;

/// <summary>Returns the mean of the last vectors whenever one is added.</summary>
public class Vector3MeanBuffer
{
    private readonly Vector3[] _valuesBuffer;

    /// <summary>The number of vectors added since the last Clear.</summary>
    private int _ringPosition;

    private float _meanFactor = 1f;
    private Vector3 _mean;

    public Vector3MeanBuffer(int capacity)
    {
        if (capacity < 1)
            throw new ArgumentException("Must be greater than zero", nameof(capacity));
        _valuesBuffer = new Vector3[capacity];
    }

    public int Capacity => _valuesBuffer.Length;

    /// <summary>The number of samples in the mean.</summary>
    public int Count { get; private set; }

    public Vector3 Add(Vector3 value)
    {
        _valuesBuffer[_ringPosition++ % Capacity] = value;
        if (Count < Capacity)
            _meanFactor = 1f / ++Count;
        _mean = Vector3.Zero;
        for (int i = _ringPosition - Count; i < _ringPosition; i++)
            _mean += _valuesBuffer[i % Capacity];
        return _mean *= _meanFactor;
    }

    public void Clear()
    {
        Array.Clear(_valuesBuffer);
        _mean = Vector3.Zero;
        Count = 0;
        _ringPosition = 0;
        _meanFactor = 1f;
    }
}
