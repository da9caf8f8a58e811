namespace Zorvik.Common;

/// <summary>Seeded draws from 0 to 1.</summary>
public class UniformOneGenerator(int seed)
{
    private readonly ThreadSafeRandom _rand = new(seed);

    public float Next() => (float)_rand.NextDouble();
}

/// <summary>Seeded draws between two bounds.</summary>
public class UniformGenerator(Range range, int seed)
{
    private readonly UniformOneGenerator _rand = new(seed);
    private readonly float _min = range.Min;
    private readonly float _length = range.Length;

    public UniformGenerator() : this(default, 0)
    {
    }

    /// <summary>The next number within the generator's own range.</summary>
    public float Next() => _length * _rand.Next() + _min;

    public float Next(float min, float max) => (max - min) * _rand.Next() + min;
}
