namespace Zorvik.Common;

/// <summary>The mean of the last samples. Until the window is full, <see cref="FilteredValue"/> is the value passed to <see cref="Clear"/>.</summary>
public abstract class LowPassFilter<T>
{
    private T[] _values = [];
    private float _weight;
    private int _currentValueIndex;
    private bool _isValid;
    private float _elapsedTime;

    /// <summary>The number of samples in the window, at least 1. Setting it discards all samples.</summary>
    public int Order
    {
        get => _values.Length;
        set
        {
            _values = new T[Math.Max(1, value)];
            _weight = 1f / _values.Length;
        }
    }

    /// <summary>Whether the window has been filled since the last <see cref="Clear"/>.</summary>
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
        if (_currentValueIndex == 0)
            _isValid = true;
        if (_isValid)
            FilteredValue = Filter(_values, _weight);
    }

    /// <summary>
    /// Adds a sample. Ignores it if time has run backwards since the last <see cref="Clear"/>, so that the elapsed times add up to less than 0.
    /// </summary>
    public void AddValue(T value, float elapsedTime)
    {
        _elapsedTime += elapsedTime;
        if (_elapsedTime >= 0f)
            AddValue(value);
    }

    public void Destroy() => _values = [];

    /// <summary>Returns the mean of a full window. All samples have the same weight.</summary>
    protected abstract T Filter(ReadOnlySpan<T> values, float weight);
}
