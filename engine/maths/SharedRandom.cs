namespace Engine;

/// <summary>The random generator that most of the game shares. It can be seeded and restored, and gives the same results on every platform.</summary>
public static class SharedRandom
{
    /// <summary>The generator's state, from which a sequence can be continued later.</summary>
    public readonly record struct State(uint A, uint B, uint C, uint D);

    private static uint _a;
    private static uint _b;
    private static uint _c;
    private static uint _d;

    static SharedRandom() => Seed(Environment.TickCount);

    public static State Current
    {
        get => new(_a, _b, _c, _d);
        set => (_a, _b, _c, _d) = value == default ? (1u, 0u, 0u, 0u) : (value.A, value.B, value.C, value.D);
    }

    public static void Seed(int seed)
    {
        // Hash the seed, so that similar seeds give different sequences.
        uint word = (uint)seed;
        _a = Mix(ref word);
        _b = Mix(ref word);
        _c = Mix(ref word);
        _d = Mix(ref word) | 1u;
    }

    /// <summary>Returns a random number from low (inclusive) to high (exclusive). An empty range returns low.</summary>
    public static int Range(int low, int high) => high > low ? (int)(low + (long)((ulong)Next() * (ulong)((long)high - low) >> 32)) : low;

    /// <summary>Returns a random number between low and high, both inclusive.</summary>
    public static float Range(float low, float high) => low + (high - low) * Value;

    /// <summary>A random number between 0 and 1, both inclusive.</summary>
    public static float Value => (Next() >> 8) / 16777215f;

    private static uint Next()
    {
        uint t = _a ^ (_a << 11);
        _a = _b;
        _b = _c;
        _c = _d;
        return _d = _d ^ (_d >> 19) ^ t ^ (t >> 8);
    }

    private static uint Mix(ref uint word)
    {
        word += 0x9E3779B9u;
        uint z = word;
        z = (z ^ (z >> 16)) * 0x85EBCA6Bu;
        z = (z ^ (z >> 13)) * 0xC2B2AE35u;
        return z ^ (z >> 16);
    }
}
