/*
 * Keeps a process-wide table of assets under their exact runtime type, holding each by weak
 * reference so that the table doesn't keep it alive. `Add` fills the table, and `Find` and
 * `FindAll` read it. Dead entries stay until `Prune`, or an `Add` to a full list, removes them.
 * One lock covers each access.
 */
namespace Engine;

/// <summary>Finds assets in memory through weak references.</summary>
public static class LoadedAssets
{
    private static readonly Lock _lock = new();
    private static readonly Dictionary<Type, List<WeakReference<EngineObject>>> _byType = [];

    /// <summary>
    /// Builds the whole `FindAll` list and takes its first entry, so the cost grows with the number
    /// of matches. Null means that no match is alive.
    /// </summary>
    public static T? Find<T>()
        where T : EngineObject
    {
        foreach (T asset in FindAll<T>())
            return asset;
        return null;
    }

    /// <summary>Returns all existing assets of a type and its subclasses, oldest first within each type.</summary>
    public static List<T> FindAll<T>()
        where T : EngineObject
    {
        var found = new List<T>();
        lock (_lock)
        {
            foreach ((Type type, List<WeakReference<EngineObject>> assets) in _byType)
            {
                // Keys are exact types, so asking for a base type has to test each key.
                if (!typeof(T).IsAssignableFrom(type))
                    continue;
                foreach (WeakReference<EngineObject> reference in assets)
                    if (reference.TryGetTarget(out EngineObject? asset) && asset != null)
                        found.Add((T)asset);
            }
        }
        return found;
    }

    internal static void Add(EngineObject asset)
    {
        lock (_lock)
        {
            if (!_byType.TryGetValue(asset.GetType(), out List<WeakReference<EngineObject>>? assets))
                _byType[asset.GetType()] = assets = [];
            // Sweeps dead entries just before the list would have to grow. With 4 slots and 3 dead
            // entries, one remains and the new one takes the second slot; with none dead, the list
            // grows.
            if (assets.Count == assets.Capacity)
                assets.RemoveAll(static reference => !reference.TryGetTarget(out EngineObject? old) || old == null);
            assets.Add(new WeakReference<EngineObject>(asset));
        }
    }

    /// <summary>Removes references to assets that no longer exist.</summary>
    internal static void Prune()
    {
        lock (_lock)
        {
            foreach (List<WeakReference<EngineObject>> assets in _byType.Values)
                assets.RemoveAll(static reference => !reference.TryGetTarget(out EngineObject? old) || old == null);
        }
    }

    internal static void Clear()
    {
        lock (_lock)
            _byType.Clear();
    }
}
