namespace Vehicle;

/// <summary>
/// Parts, paints or decals of which a car has one at a time, by their numbers. Once the catalog is loaded they stand in the order of their
/// levels, which go up from 0 without gaps.
/// </summary>
public abstract class LeveledCollection<T> : Dictionary<int, T> where T : class, IVehicleInstallableDescription
{
    public int MaxLevel => Count - 1;

    /// <summary>Who comes second with a number is left out.</summary>
    public void Add(T description) => TryAdd(description.UniqueID, description);

    public bool TryRemove(int uniqueID) => this.RemoveInOrder(uniqueID);
    public new void Remove(int uniqueID) => TryRemove(uniqueID);

    public void SortByLevel()
    {
        T[] sorted = [.. Values.OrderBy(static item => item.Level)];
        Clear();
        foreach (T item in sorted) Add(item);
    }

    private protected T? FindByLevel(int level)
    {
        foreach (T item in Values)
            if (item.Level == level) return item;
        return null;
    }
}
