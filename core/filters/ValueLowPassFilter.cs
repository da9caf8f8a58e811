/*
 * Supplies the averaging step of LowPassFilter for floats and vectors. AddValue in the base class
 * calls Filter only once the window is full, with a weight of 1 divided by the number of samples,
 * so the weighted sums are means. The float version finds its extremes in the same pass.
 */
namespace Zorvik.Common;

/// <summary>The mean, minimum and maximum of the last samples.</summary>
public class ValueLowPassFilter : LowPassFilter<float>
{
    private float _minValue;
    private float _maxValue;

    public ValueLowPassFilter(int order, float defaultValue)
    {
        // Order comes first because it allocates the window that Clear fills.
        Order = order;
        Clear(defaultValue);
    }

    public float MinValue => _minValue;
    public float MaxValue => _maxValue;

    public sealed override void Clear(float defaultValue)
    {
        base.Clear(defaultValue);
        _minValue = defaultValue;
        _maxValue = defaultValue;
    }

    protected override float Filter(ReadOnlySpan<float> values, float weight)
    {
        float mean = 0f;
        // The search starts afresh because an old extreme may have left the window. Samples 1, 2,
        // 3 and 6 with weight 0.25 give mean 3, minimum 1 and maximum 6.
        _minValue = float.PositiveInfinity;
        _maxValue = float.NegativeInfinity;
        foreach (float value in values)
        {
            mean += value * weight;
            _minValue = MathF.Min(_minValue, value);
            _maxValue = MathF.Max(_maxValue, value);
        }
        return mean;
    }
}

/// <summary>The mean of the last vectors.</summary>
public class Vector3LowPassFilter : LowPassFilter<Vector3>
{
    public Vector3LowPassFilter(int order)
    {
        Order = order;
        Clear(Vector3.Zero);
    }

    protected override Vector3 Filter(ReadOnlySpan<Vector3> values, float weight)
    {
        Vector3 mean = Vector3.Zero;
        foreach (Vector3 value in values)
            mean += weight * value;
        return mean;
    }
}
