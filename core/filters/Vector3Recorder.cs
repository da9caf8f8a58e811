namespace Zorvik.Common;

/// <summary>The average and bounds of the last vectors. Unfilled slots count as zero.</summary>
public class Vector3Recorder
{
    private Vector3[] _values = [];
    private int _valueIndex;

    public Vector3Recorder(int valueCount) => ValueCount = valueCount;

    /// <summary>The number of stored vectors, at least 1. Setting it clears the history.</summary>
    public int ValueCount
    {
        set
        {
            _values = new Vector3[Math.Max(1, value)];
            Clear();
        }
    }

    public Vector3 AverageValue { get; private set; }
    public Vector3 MinValue { get; private set; }
    public Vector3 MaxValue { get; private set; }

    /// <summary>Clears the history. The average stays unchanged until the next sample.</summary>
    public void Clear()
    {
        Array.Clear(_values);
        MaxValue = Vector3.Zero;
        MinValue = Vector3.Zero;
        _valueIndex = 0;
    }

    public void AddValue(Vector3 value)
    {
        _valueIndex = (_valueIndex + 1) % _values.Length;
        _values[_valueIndex] = value;
        Vector3 sum = Vector3.Zero;
        Vector3 min = Vector3.One * float.PositiveInfinity;
        Vector3 max = Vector3.One * float.NegativeInfinity;
        foreach (Vector3 sample in _values)
        {
            sum += sample;
            min = Vector3.Min(min, sample);
            max = Vector3.Max(max, sample);
        }
        AverageValue = sum / _values.Length;
        MinValue = min;
        MaxValue = max;
    }

    public void Destroy() => _values = [];
}
