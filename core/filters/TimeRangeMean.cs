using Zorvik.Common.RingBufferInternals;

namespace Zorvik.Common;

/// <summary>The mean over the last `scanTimeRange` seconds. At more than 60 frames per second, the period is shorter.</summary>
public class TimeRangeMean(float scanTimeRange)
    : RingBuffer<TimeRangeMean.ValuePerFrame>(Math.Max(1, (int)(scanTimeRange * FramesPerSecond)))
{
    private const float FramesPerSecond = 60f;

    private readonly float _scanTimeRange = scanTimeRange;

    /// <summary>A value and the duration of its frame.</summary>
    public struct ValuePerFrame(float value, float deltaTime)
    {
        internal float _value = value;
        internal readonly float _deltaTime = deltaTime;
    }

    /// <summary>Sets the mean and the value of all frames.</summary>
    public void Reset(float value)
    {
        foreach (ref ValuePerFrame frame in Buffer.AsSpan())
            frame._value = value;
        Mean = value;
    }

    protected override float ComputeMean()
    {
        float sum = 0f;
        float time = 0f;
        int count = 0;
        while (count < Length && (count == 0 || time < _scanTimeRange))
        {
            ValuePerFrame frame = this[count++];
            sum += frame._value;
            time += frame._deltaTime;
        }
        return sum / count;
    }
}
