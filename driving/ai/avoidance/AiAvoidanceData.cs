namespace Zorvik.Ai;

/// <summary>A car's recent clearance to cars on its left and right. In metres and seconds.</summary>
public sealed class AiAvoidanceData
{
    /// <summary>Means that no car is alongside, or that nothing is known.</summary>
    public static readonly Vector2 MAX_VECTOR2 = new(float.MaxValue, float.MaxValue);

    // The last distances, in a ring buffer.
    private Vector2[] _lateralDistances = [];
    private float[] _lateralDistancesTimes = [];
    private int _currentLateralDistanceIndex = -1;
    private int _currentLateralDistanceCount;

    /// <summary>Seconds over which the lateral speed is measured.</summary>
    private float _ttlcSamplingPeriod;

    private Vector2 _timeToLateralCollision = MAX_VECTOR2;
    private float _avoidanceSteeringOffset;
    private float _avoidanceSteeering;

    public AiAvoidanceData(int savedLateralDistancesCount, float ttlcSamplingPeriod) =>
        Reset(savedLateralDistancesCount, ttlcSamplingPeriod);

    public Vector2 CurrentLateralDistances =>
        _currentLateralDistanceIndex < 0 ? MAX_VECTOR2 : _lateralDistances[_currentLateralDistanceIndex];

    public Vector2 PreviousLateralDistances =>
        _currentLateralDistanceIndex < 0 ? MAX_VECTOR2 : _lateralDistances[GetIndexBefore(_currentLateralDistanceIndex)];

    /// <summary>
    /// Seconds until this car touches the car on its left (X) or right (Y), as a negative number. Positive if the cars move apart. float.MaxValue if
    /// their distance doesn't change, or if there is no car.
    /// </summary>
    public Vector2 TimeToLateralCollision => _timeToLateralCollision;

    // Steering from -1 (left) to 1 (right): the offset that avoids other cars, and the driver's steering including this offset.
    public float AvoidanceSteeringOffset
    {
        get => _avoidanceSteeringOffset;
        set => _avoidanceSteeringOffset = value;
    }

    public float AvoidanceSteeering
    {
        get => _avoidanceSteeering;
        set => _avoidanceSteeering = value;
    }

    public void Reset(int savedLateralDistancesCount, float ttlcSamplingPeriod)
    {
        Array.Resize(ref _lateralDistances, savedLateralDistancesCount);
        Array.Resize(ref _lateralDistancesTimes, savedLateralDistancesCount);
        _currentLateralDistanceIndex = -1;
        _currentLateralDistanceCount = 0;
        _avoidanceSteeringOffset = 0f;
        _ttlcSamplingPeriod = ttlcSamplingPeriod;
    }

    /// <param name="dynamicsTime">The time on the driver's clock.</param>
    public void UpdateLateralDistance(Vector2 lateralDistances, float dynamicsTime)
    {
        _currentLateralDistanceIndex = (_currentLateralDistanceIndex + 1) % _lateralDistances.Length;
        _currentLateralDistanceCount++;
        _lateralDistances[_currentLateralDistanceIndex] = lateralDistances;
        _lateralDistancesTimes[_currentLateralDistanceIndex] = dynamicsTime;
        int sampleCount = Math.Min(_currentLateralDistanceCount, _lateralDistances.Length);
        _timeToLateralCollision = sampleCount <= 1 ? MAX_VECTOR2 : EstimateTimes(lateralDistances, dynamicsTime, sampleCount);
    }

    public void Delete()
    {
        _lateralDistances = [];
        _lateralDistancesTimes = [];
    }

    private Vector2 EstimateTimes(Vector2 distances, float time, int sampleCount)
    {
        int sample = GetIndexBefore(_currentLateralDistanceIndex);
        for (int back = 1; back < sampleCount - 1; back++)
        {
            int older = GetIndexBefore(sample);
            if (time - _lateralDistancesTimes[older] > _ttlcSamplingPeriod)
                break;
            sample = older;
        }
        float duration = time - _lateralDistancesTimes[sample];
        return new Vector2(
            Estimate(distances.X, _lateralDistances[sample].X, duration),
            Estimate(distances.Y, _lateralDistances[sample].Y, duration)
        );

        static float Estimate(float now, float before, float duration)
        {
            float rate = (now - before) / duration;
            return rate == 0f || now == float.MaxValue ? float.MaxValue : now / rate;
        }
    }

    private int GetIndexBefore(int index) => index > 0 ? index - 1 : _lateralDistances.Length - 1;
}
