namespace Zorvik;

public static class CompareHelpers
{
    /// <summary>Returns whether two lists have the same items in the same order.</summary>
    public static bool AreListsEqual<T>(List<T> a, List<T> b) => a.DtdEquals(b);
}
