namespace Vehicle;

/// <summary>
/// The parts, paints or decals for one place on a car, with their ids as keys. They are sorted by level after the catalog is loaded.
/// <see cref="MaxLevel"/> is only correct if the levels are 0, 1, 2 and so on.
/// </summary>
public abstract class LeveledCollection<T> : Dictionary<int, T>
    where T : class, IVehicleInstallableDescription
{
    public int MaxLevel => Count - 1;

    /// <summary>Adds an item. Ignores it if its id is already in use.</summary>
    public void Add(T description) => TryAdd(description.UniqueID, description);

    public bool TryRemove(int uniqueID) => this.RemoveInOrder(uniqueID);

    public new void Remove(int uniqueID) => TryRemove(uniqueID);

    public void SortByLevel()
    {
        T[] sorted = [.. Values.OrderBy(static item => item.Level)];
        Clear();
        foreach (T item in sorted)
            Add(item);
    }

    private protected T? FindByLevel(int level)
    {
        foreach (T item in Values)
            if (item.Level == level)
                return item;
        return null;
    }
}
