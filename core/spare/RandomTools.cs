namespace Zorvik.Common;

public static class RandomTools
{
    /// <summary>Shuffles a list or array so that no value stays at its index.</summary>
    public static void Shuffle<T>(IList<T> values) => values.Shuffle();
}
