namespace Zorvik.Common.Player;

public static class UniqueProfileHelper
{
    /// <summary>Returns an ID that none of the items has, and that isn't 0.</summary>
    public static int GenerateUniqueID(IReadOnlyList<IUnique> items)
    {
        int id;
        do id = SharedRandom.Range(int.MinValue, int.MaxValue);
        while (id == 0 || items.Any(item => item.UniqueID == id));
        return id;
    }
}
