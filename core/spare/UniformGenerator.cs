namespace Zorvik.Common;

/// <summary>Generates seeded random numbers from 0 to 1.</summary>
public class UniformOneGenerator(int seed)
{
    private readonly ThreadSafeRandom _rand = new(seed);

    public float Next() => (float)_rand.NextDouble();
}

/// <summary>Generates seeded random numbers between two bounds.</summary>
public class UniformGenerator(Range range, int seed)
{
    private readonly UniformOneGenerator _rand = new(seed);
    private readonly float _min = range.Min;
    private readonly float _length = range.Length;

    public UniformGenerator()
        : this(default, 0) { }

    /// <summary>Returns the next number in the generator's own range.</summary>
    public float Next() => _length * _rand.Next() + _min;

    public float Next(float min, float max) => (max - min) * _rand.Next() + min;
}
