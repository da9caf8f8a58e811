namespace Zorvik.Common;

/// <summary>
/// A pool of arrays that are valid until the next <see cref="FramePoolManager{Context}.Reset"/>. Reused arrays still contain old values.
/// </summary>
public sealed class FrameArrayPool<T, Context> : IFramePool
    where Context : class
{
    private static FrameArrayPool<T, Context>? _instance;

    private readonly Dictionary<int, Item> _arrays = [];

    private FrameArrayPool() => FramePoolManager<Context>.Instance.Pools.Add(this);

    /// <summary>The arrays of one length. Those from NextIndex on are free.</summary>
    private sealed class Item
    {
        public readonly List<T[]> Arrays = [];
        public int NextIndex;
    }

    /// <summary>Returns an array of at least this size. Sizes are rounded up, so that more arrays can be reused.</summary>
    public static T[] New(int size) => FramePoolManager<Context>.Enabled ? _NewFixed(MemoryTools.NextPowerOfTwoMax(size)) : new T[size];

    /// <summary>Returns an array of exactly this size.</summary>
    public static T[] NewFixed(int size) => FramePoolManager<Context>.Enabled ? _NewFixed(size) : new T[size];

    public void Reset()
    {
        foreach (Item item in _arrays.Values)
            item.NextIndex = 0;
    }

    public void Clear() => _arrays.Clear();

    private static T[] _NewFixed(int size) => (_instance ??= new FrameArrayPool<T, Context>())._New(size);

    private T[] _New(int size)
    {
        if (!_arrays.TryGetValue(size, out Item? item))
        {
            item = new Item();
            _arrays.Add(size, item);
        }
        if (item.NextIndex == item.Arrays.Count)
            item.Arrays.Add(new T[size]);
        return item.Arrays[item.NextIndex++];
    }
}
