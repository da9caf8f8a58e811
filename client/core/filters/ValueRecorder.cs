namespace Zorvik.Common;

/// <summary>The recent past of a value, sampled at a fixed step, with its smallest and largest sample.</summary>
public class ValueRecorder
{
    /// <summary>Marks a slot that holds no sample yet.</summary>
    private const float Empty = float.MaxValue;

    private float _timeInterval;
    private float _timeStep;
    private float[] _values = [];
    private int _valueIndex;
    private int _pastValueIndex;
    private float _minValue;
    private float _maxValue;

    /// <summary>Keeps an interval of samples that come one a step, both in seconds.</summary>
    public ValueRecorder(float timeInterval, float timeStep)
    {
        _timeInterval = MathF.Max(0f, timeInterval);
        TimeStep = timeStep;
    }

    public ValueRecorder(int valueCount) => ValueCount = valueCount;

    /// <summary>Setting it starts a new history.</summary>
    public float TimeStep
    {
        set
        {
            _timeStep = MathF.Max(Constants.Epsilon, value);
            ValueCount = Maths.FloorToInt(_timeInterval / _timeStep);
        }
    }

    /// <summary>Setting it starts a new history.</summary>
    public float TimeInterval
    {
        get => _timeInterval;
        set
        {
            _timeInterval = MathF.Max(0f, value);
            ValueCount = Maths.FloorToInt(_timeInterval / _timeStep);
        }
    }

    /// <summary>How many samples are kept, at least one. Setting it starts a new history.</summary>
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

    /// <summary>The latest sample.</summary>
    public float Value => _values[_valueIndex];

    /// <summary>The oldest sample.</summary>
    public float PastValue => _values[_pastValueIndex];

    public void Clear()
    {
        Array.Fill(_values, Empty);
        _valueIndex = _pastValueIndex = 0;
        (_minValue, _maxValue) = (float.MaxValue, float.MinValue);
    }

    public void AddValue(float value)
    {
        _valueIndex = (_valueIndex + 1) % _values.Length;
        _pastValueIndex = (_valueIndex + 1) % _values.Length;
        float old = _values[_valueIndex];
        _values[_valueIndex] = value;
        Include(value);

        // Only when an extreme left the history does it need to be searched again.
        if (!IsValid || (old != _minValue && old != _maxValue)) return;
        (_minValue, _maxValue) = (float.MaxValue, float.MinValue);
        foreach (float kept in _values) Include(kept);
    }

    /// <summary>How far the samples spread, relative to the latest one; 1 until the history is full.</summary>
    public float GetVariation() => IsValid ? (_maxValue - _minValue) / Value : 1f;

    public void Destroy() => _values = [];

    private void Include(float value)
    {
        if (value < _minValue) _minValue = value;
        if (value > _maxValue) _maxValue = value;
    }
}
