namespace Engine;

/// <summary>Destroys the queued objects in each frame, after the late-frame hooks and before drawing.</summary>
internal static class DestructionQueue
{
    private static readonly List<(EngineObject Target, double Due)> _pending = [];

    public static void Add(EngineObject target, float delay) =>
        _pending.Add((target, delay <= 0f ? double.NegativeInfinity : Clock.GameTime + delay));

    public static void Run()
    {
        int count = 0;
        for (int i = 0; i < _pending.Count; i++)
        {
            (EngineObject target, double due) = _pending[i];
            if (due > Clock.GameTime)
                _pending[count++] = _pending[i];
            else
                EngineObject.DestroyNow(target);
        }
        _pending.RemoveRange(count, _pending.Count - count);
    }

    public static void Clear() => _pending.Clear();
}
