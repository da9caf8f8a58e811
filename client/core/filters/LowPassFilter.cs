namespace Zorvik.Common;

/// <summary>The mean of the last samples. Until the window is full, it answers what it was cleared to.</summary>
public abstract class LowPassFilter<T>
{
    private T[] _values = [];
    private float _weight;
    private int _currentValueIndex;
    private bool _isValid;
    private float _elapsedTime;

    /// <summary>How many samples count, at least one. A new order empties the window.</summary>
    public int Order
    {
        get => _values.Length;
        set
        {
            _values = new T[Math.Max(1, value)];
            _weight = 1f / _values.Length;
        }
    }

    /// <summary>Whether the window has been full since it was cleared.</summary>
    public bool IsValid => _isValid;

    public T FilteredValue { get; private set; } = default!;

    public virtual void Clear(T defaultValue)
    {
        Array.Fill(_values, defaultValue);
        FilteredValue = defaultValue;
        _isValid = false;
        _elapsedTime = 0f;
        _currentValueIndex = 0;
    }

    public void AddValue(T value)
    {
        _currentValueIndex = (_currentValueIndex + 1) % _values.Length;
        _values[_currentValueIndex] = value;
        if (_currentValueIndex == 0) _isValid = true;
        if (_isValid) FilteredValue = Filter(_values, _weight);
    }

    /// <summary>Drops samples after time ran backwards, until it has caught up.</summary>
    public void AddValue(T value, float elapsedTime)
    {
        _elapsedTime += elapsedTime;
        if (_elapsedTime >= 0f) AddValue(value);
    }

    public void Destroy() => _values = [];

    /// <summary>The mean of a full window; each sample has the same weight.</summary>
    protected abstract T Filter(ReadOnlySpan<T> values, float weight);
}
