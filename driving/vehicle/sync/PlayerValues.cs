/*
 * Keeps one float per player ID and updates the minimum and maximum on each change, so reading
 * them costs nothing, while the average is summed up on each read.
 */
namespace Zorvik.Vehicle;

/// <summary>A value for each of the other players, with the minimum and maximum.</summary>
internal sealed class PlayerValues
{
    private readonly Dictionary<int, float> _valuesById = [];

    public float Min { get; private set; }
    public float Max { get; private set; }
    public bool IsEmpty => _valuesById.Count == 0;

    /// <summary>
    /// NaN when there are no values, because 0f / 0 is NaN; Min and Max are 0 then. Check IsEmpty
    /// first.
    /// </summary>
    public float Average
    {
        get
        {
            float sum = 0f;
            foreach ((_, float value) in _valuesById)
                sum += value;
            return sum / _valuesById.Count;
        }
    }

    public void Set(int id, float value)
    {
        _valuesById[id] = value;
        UpdateMinMax();
    }

    /// <summary>Removes the value of a player who has left.</summary>
    public void Remove(int id)
    {
        if (_valuesById.Remove(id))
            UpdateMinMax();
    }

    public void Clear()
    {
        _valuesById.Clear();
        UpdateMinMax();
    }

    /// <summary>
    /// Scans the values again, because the one replaced or removed may have been an extreme:
    /// without the 9, the maximum of 3, 5 and 9 drops to 5.
    /// </summary>
    private void UpdateMinMax()
    {
        (Min, Max) = IsEmpty ? (0f, 0f) : (float.MaxValue, float.MinValue);
        foreach ((_, float value) in _valuesById)
        {
            Min = MathF.Min(Min, value);
            Max = MathF.Max(Max, value);
        }
    }
}
