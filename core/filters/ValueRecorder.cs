namespace Zorvik.Common;

/// <summary>The recent history of a value, sampled at a fixed step, with its minimum and maximum.</summary>
public class ValueRecorder
{
    /// <summary>Marks an empty slot.</summary>
    private const float Empty = float.MaxValue;

    private float _timeInterval;
    private float _timeStep;
    private float[] _values = [];
    private int _valueIndex;
    private int _pastValueIndex;
    private float _minValue;
    private float _maxValue;

    /// <summary>Creates an empty history. Both parameters are in seconds.</summary>
    public ValueRecorder(float timeInterval, float timeStep)
    {
        _timeInterval = MathF.Max(0f, timeInterval);
        TimeStep = timeStep;
    }

    public ValueRecorder(int valueCount) => ValueCount = valueCount;

    /// <summary>The time between two samples in seconds. Setting it clears the history.</summary>
    public float TimeStep
    {
        set
        {
            _timeStep = MathF.Max(Constants.Epsilon, value);
            ValueCount = Maths.FloorToInt(_timeInterval / _timeStep);
        }
    }

    /// <summary>The length of the history in seconds. Setting it clears the history.</summary>
    public float TimeInterval
    {
        get => _timeInterval;
        set
        {
            _timeInterval = MathF.Max(0f, value);
            ValueCount = Maths.FloorToInt(_timeInterval / _timeStep);
        }
    }

    /// <summary>The number of stored samples, at least 1. Setting it clears the history.</summary>
    public int ValueCount
    {
        set
        {
            _values = new float[Math.Max(1, value)];
            Clear();
        }
    }

    /// <summary>Whether the history is full.</summary>
    public bool IsValid => _values[_pastValueIndex] != Empty;

    /// <summary>The latest sample, or `float.MaxValue` if there is none.</summary>
    public float Value => _values[_valueIndex];

    /// <summary>The oldest sample, or `float.MaxValue` until the history is full.</summary>
    public float PastValue => _values[_pastValueIndex];

    public void Clear()
    {
        Array.Fill(_values, Empty);
        _valueIndex = 0;
        _pastValueIndex = 0;
        _minValue = float.MaxValue;
        _maxValue = float.MinValue;
    }

    public void AddValue(float value)
    {
        _valueIndex = (_valueIndex + 1) % _values.Length;
        _pastValueIndex = (_valueIndex + 1) % _values.Length;
        float old = _values[_valueIndex];
        _values[_valueIndex] = value;
        Include(value);

        // Search the minimum and maximum again only if one of them was overwritten.
        if (!IsValid || (old != _minValue && old != _maxValue))
            return;
        _minValue = float.MaxValue;
        _maxValue = float.MinValue;
        foreach (float sample in _values)
            Include(sample);
    }

    /// <summary>Returns how much the value has varied, as a fraction of the latest sample; 1 until the history is full.</summary>
    public float GetVariation() => IsValid ? (_maxValue - _minValue) / Value : 1f;

    public void Destroy() => _values = [];

    private void Include(float value)
    {
        if (value < _minValue)
            _minValue = value;
        if (value > _maxValue)
            _maxValue = value;
    }
}
