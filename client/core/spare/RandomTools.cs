namespace Zorvik.Common;

public static class RandomTools
{
    /// <summary>Shuffles an array or a list so that no value stays at its place.</summary>
    public static void Shuffle<T>(IList<T> values) => values.Shuffle();
}
