namespace Zorvik;

public static class CompareHelpers
{
    /// <summary>Same items in the same order.</summary>
    public static bool AreListsEqual<T>(List<T> a, List<T> b)
    {
        if (a.Count != b.Count) return false;
        for (int i = 0; i < a.Count; i++)
        {
            if (!EqualityComparer<T>.Default.Equals(a[i], b[i])) return false;
        }
        return true;
    }
}
