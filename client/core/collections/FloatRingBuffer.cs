/*
 * Averages only the first FilledCells entries of the inherited storage, so cells beyond them don't
 * pull the mean down.
 */
using Zorvik.Common.RingBufferInternals;

namespace Zorvik.Common;

/// <summary>Averages the last values.</summary>
public class FloatRingBuffer(int length) : RingBuffer<float>(length)
{
    protected override float ComputeMean()
    {
        float sum = 0f;
        foreach (float value in Buffer.AsSpan(0, FilledCells)) sum += value;
        return sum / FilledCells;
    }
}

/// <summary>Averages the last whole numbers.</summary>
public class IntRingBuffer(int length) : RingBuffer<int>(length)
{
    protected override float ComputeMean()
    {
        // Summing as float keeps the fraction: 1 and 2 give 1.5, where whole-number division would
        // give 1.
        float sum = 0f;
        foreach (int value in Buffer.AsSpan(0, FilledCells)) sum += value;
        return sum / FilledCells;
    }
}
