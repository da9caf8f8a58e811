/*
 * Overrides the drawing methods of Random so that each holds the same lock while it advances the
 * generator; the seed fixes the sequence, but not which thread gets which number.
 */
namespace Zorvik.Common;

/// <summary>A random number generator with a seed, which several threads may use.</summary>
public class ThreadSafeRandom(int seed) : Random(seed)
{
    private readonly Lock sync = new();

    public override int Next()
    {
        lock (sync)
            return base.Next();
    }

    public override int Next(int maxValue)
    {
        lock (sync)
            return base.Next(maxValue);
    }

    public override int Next(int minValue, int maxValue)
    {
        lock (sync)
            return base.Next(minValue, maxValue);
    }

    public override void NextBytes(byte[] buffer)
    {
        lock (sync)
            base.NextBytes(buffer);
    }

    public override double NextDouble()
    {
        lock (sync)
            return base.NextDouble();
    }

    /// <summary>
    /// Base methods may call this while the thread already holds the lock, which works because Lock
    /// can be entered again by its owner.
    /// </summary>
    protected override double Sample()
    {
        lock (sync)
            return base.Sample();
    }
}
