namespace Zorvik.Common;

/// <summary>Choices drawn from the shared generator.</summary>
public static partial class ListExtensions
{
    public static T GetRandomElement<T>(this IList<T> list) => list[SharedRandom.Range(0, list.Count)];

    /// <summary>Shuffles so that no item stays at its place: each is swapped with one behind it, never with itself.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        for (int i = 0; i < list.Count - 1; i++) list.Swap(i, SharedRandom.Range(i + 1, list.Count));
    }

    /// <summary>An index drawn with the items' weights. Without any weight it is the last one, -1 in an empty list.</summary>
    public static int RandomWeighted<T>(this IList<T> items, Func<T, float> weightSelector)
    {
        float sum = 0f;
        for (int i = 0; i < items.Count; i++) sum += weightSelector(items[i]);
        float rest = SharedRandom.Range(0f, sum);
        for (int i = 0; i < items.Count; i++)
        {
            float weight = weightSelector(items[i]);
            if (rest < weight) return i;
            rest -= weight;
        }

        // The draw hit the very top of the range.
        for (int i = 0; i < items.Count; i++)
        {
            if (weightSelector(items[i]) != 0f) return i;
        }
        return items.Count - 1;
    }
}
