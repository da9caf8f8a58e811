namespace Zorvik.Ai;

/// <summary>Averages the last steering commands. The newest has the largest weight.</summary>
public struct SteeringFilter
{
    /// <summary>The last steering commands, in a ring buffer.</summary>
    private float[]? _steeringValues;
    private float[]? _weights;
    private int _count;
    private int _currentIndex;
    private int _order;

    /// <param name="order">Number of values that are averaged. 1 or less disables the filter.</param>
    public void Reset(int order, int maxSize)
    {
        _order = order;
        int size = Math.Max(order, maxSize);
        if (_steeringValues?.Length != size)
            _steeringValues = new float[size];
        if (order > 1 && _weights?.Length != order)
            _weights = BuildWeights(order);
        Clear();
    }

    public void Clear()
    {
        Array.Clear(_steeringValues!);
        _count = 0;
        _currentIndex = -1;
    }

    public void Delete() => _steeringValues = _weights = null;

    public void AddValue(float steering)
    {
        _count = Math.Min(_count + 1, _steeringValues!.Length);
        _currentIndex = (_currentIndex + 1) % _steeringValues.Length;
        _steeringValues[_currentIndex] = steering;
    }

    /// <summary>Returns the average. It is too small until enough values are known.</summary>
    public readonly float GetFilteredValue()
    {
        if (_count == 0)
            return 0f;
        if (_order <= 1)
            return _steeringValues![_currentIndex];
        float sum = 0f;
        for (int i = 0; i < Math.Min(_count, _order); i++)
            sum += _weights![i] * _steeringValues![(_currentIndex - i + _steeringValues.Length) % _steeringValues.Length];
        return sum;
    }

    private static float[] BuildWeights(int order)
    {
        switch (order)
        {
            case 2:
                return [0.75f, 0.25f];
            case 3:
                return [0.67f, 0.22f, 0.11f];
        }
        var weights = new float[order];
        float square = order * order;
        for (int i = 1; i < order; i++)
            weights[i] = (order - i) / square;
        weights[0] = (square - order * (order - 1) / 2f) / square;
        return weights;
    }
}
