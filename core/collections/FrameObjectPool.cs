namespace Zorvik.Common;

/// <summary>
/// A pool of objects that may only be used until the next <see cref="FramePoolManager{Context}.Reset"/>. After that, <see cref="New"/> returns them
/// again, with their initial values.
/// </summary>
public sealed class FrameObjectPool<T, Context> : IFramePool
    where T : class, IResetable, new()
    where Context : class
{
    private static FrameObjectPool<T, Context>? _instance;

    private readonly List<T> _objects = [];
    private int _nextIndex;

    private FrameObjectPool() => FramePoolManager<Context>.Instance.Pools.Add(this);

    /// <summary>Returns a pooled object. If `frame` is false, returns a new object that the caller may keep.</summary>
    public static T New(bool frame) =>
        frame && FramePoolManager<Context>.Enabled ? (_instance ??= new FrameObjectPool<T, Context>())._New() : new T();

    public void Reset() => _nextIndex = 0;

    public void Clear()
    {
        _objects.Clear();
        _nextIndex = 0;
    }

    private T _New()
    {
        if (_nextIndex == _objects.Count)
        {
            _objects.Add(new T());
            return _objects[_nextIndex++];
        }
        T instance = _objects[_nextIndex++];
        instance.Reset();
        return instance;
    }
}
