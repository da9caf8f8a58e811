namespace Zorvik;

/// <summary>Calculates the frames per second from the durations of recent frames.</summary>
public class MovingAverage
{
    private const int ExpectedSamplesPerSecond = 61;

    private readonly Queue<float> _samples;
    private float _duration;
    private float _totalTime;
    private float _mean;

    public MovingAverage()
        : this(1f) { }

    public MovingAverage(float duration)
    {
        _duration = duration;
        _samples = new Queue<float>(Math.Max(0, Maths.CeilToInt(duration)) * ExpectedSamplesPerSecond);
    }

    public float Mean => _mean;

    public void AddSample(float sample)
    {
        _totalTime += sample;
        _samples.Enqueue(sample);
        while (_totalTime > _duration && _samples.TryDequeue(out float oldest))
            _totalTime -= oldest;
        _mean = _samples.Count / _totalTime;
    }

    /// <summary>Removes all samples. From then on, the average covers 1 second.</summary>
    public void Reset()
    {
        _mean = 0f;
        _totalTime = 0f;
        _samples.Clear();
        _duration = 1f;
    }
}
