using Zorvik.Common.RingBufferInternals;

namespace Zorvik.Common;

/// <summary>Calculates the mean of the last values that were added.</summary>
public class FloatRingBuffer(int length) : RingBuffer<float>(length)
{
    protected override float ComputeMean()
    {
        float sum = 0f;
        foreach (float value in Buffer.AsSpan(0, FilledCells))
            sum += value;
        return sum / FilledCells;
    }
}

/// <summary>Calculates the mean of the last integers that were added.</summary>
public class IntRingBuffer(int length) : RingBuffer<int>(length)
{
    protected override float ComputeMean()
    {
        float sum = 0f;
        foreach (int value in Buffer.AsSpan(0, FilledCells))
            sum += value;
        return sum / FilledCells;
    }
}
