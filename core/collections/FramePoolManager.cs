namespace Zorvik.Common;

/// <summary>A pool whose items are all returned at once.</summary>
public interface IFramePool : IResetable
{
    /// <summary>Removes all items from the pool.</summary>
    void Clear();
}

/// <summary>The pools for one kind of work, which the type parameter identifies. Only one thread at a time may use them.</summary>
public sealed class FramePoolManager<Context>
{
    private static FramePoolManager<Context>? _instance;

    /// <summary>Whether items are pooled. While false, the pools return new items and store none.</summary>
    public static bool Enabled;

    private FramePoolManager() { }

    public static FramePoolManager<Context> Instance => _instance ??= new FramePoolManager<Context>();

    /// <summary>The pools, in the order of their first use.</summary>
    public List<IFramePool> Pools { get; } = [];

    /// <summary>Returns all items to their pools.</summary>
    public void Reset()
    {
        foreach (IFramePool pool in Pools)
            pool.Reset();
    }

    public void Clear()
    {
        foreach (IFramePool pool in Pools)
            pool.Clear();
    }
}
