namespace Zorvik.TrackNetwork;

/// <summary>Converts distances along a curve to times, which run from 0 at its start to 1 at its end.</summary>
public sealed class ArcLengths
{
    /// <summary>The distance of each sample from the start.</summary>
    private readonly float[] _lengths;

    /// <param name="resolution">The number of samples, at least 2.</param>
    public ArcLengths(in CubicBezier curve, int resolution)
    {
        _lengths = new float[resolution];
        Vector3 previous = curve.GetPosition(0f);
        for (int i = 1; i < resolution; i++)
        {
            Vector3 current = curve.GetPosition(i / (resolution - 1f));
            _lengths[i] = _lengths[i - 1] + (current - previous).Length;
            previous = current;
        }
    }

    public float Length => _lengths[^1];

    /// <summary>Returns the time at a distance from the start. Distances beyond the end extrapolate the last segment.</summary>
    public float GetLinearTime(float distance)
    {
        int last = _lengths.Length - 1;
        int low = 0;
        int high = last;
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (distance <= _lengths[middle])
                high = middle;
            else
                low = middle + 1;
        }
        int segment = Math.Clamp(low - 1, 0, last - 1);
        float length = _lengths[segment + 1] - _lengths[segment];
        return (segment + (length > 0f ? (distance - _lengths[segment]) / length : 0f)) / last;
    }
}
