namespace Zorvik.Common;

/// <summary>A pool whose items are all given back at once.</summary>
public interface IFramePool : IResetable
{
    /// <summary>Forgets every item.</summary>
    void Clear();
}

/// <summary>
/// The pools of one group of work, which its context type names. What they hand out is valid until the group's next reset.
/// One thread at a time uses a group.
/// </summary>
public sealed class FramePoolManager<Context>
{
    private static FramePoolManager<Context>? _instance;

    /// <summary>While it is off, the pools hand out new items and keep none.</summary>
    public static bool Enabled;

    private FramePoolManager()
    {
    }

    public static FramePoolManager<Context> Instance => _instance ??= new FramePoolManager<Context>();

    /// <summary>The pools in the order of their first use.</summary>
    public List<IFramePool> Pools { get; } = [];

    /// <summary>Makes everything handed out available again.</summary>
    public void Reset()
    {
        foreach (IFramePool pool in Pools) pool.Reset();
    }

    public void Clear()
    {
        foreach (IFramePool pool in Pools) pool.Clear();
    }
}
