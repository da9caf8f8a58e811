namespace Zorvik.Common;

/// <summary>Random choices from the shared generator.</summary>
public static partial class ListExtensions
{
    public static T GetRandomElement<T>(this IList<T> list) => list[SharedRandom.Range(0, list.Count)];

    /// <summary>Shuffles a list so that no item stays at its index.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        for (int i = 0; i < list.Count - 1; i++)
            list.Swap(i, SharedRandom.Range(i + 1, list.Count));
    }

    /// <summary>
    /// Returns a random index, weighted by the selector. If all weights are 0, returns the last index. Returns -1 for an empty list.
    /// </summary>
    public static int RandomWeighted<T>(this IList<T> items, Func<T, float> weightSelector)
    {
        float sum = 0f;
        for (int i = 0; i < items.Count; i++)
            sum += weightSelector(items[i]);
        float rest = SharedRandom.Range(0f, sum);
        for (int i = 0; i < items.Count; i++)
        {
            float weight = weightSelector(items[i]);
            if (rest < weight)
                return i;
            rest -= weight;
        }

        // Only reached if the random number equals the sum of the weights, or if all weights are 0.
        for (int i = 0; i < items.Count; i++)
        {
            if (weightSelector(items[i]) != 0f)
                return i;
        }
        return items.Count - 1;
    }
}
