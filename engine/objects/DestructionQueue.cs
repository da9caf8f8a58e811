namespace Engine;

/// <summary>Objects to be destroyed at the end of a frame.</summary>
internal static class DestructionQueue
{
    private static readonly List<(EngineObject Target, double Due)> _waiting = [];

    public static void Add(EngineObject target, float delay) => _waiting.Add((target, delay <= 0f ? double.NegativeInfinity : Clock.GameTime + delay));

    public static void Run()
    {
        int kept = 0;
        for (int i = 0; i < _waiting.Count; i++)
        {
            (EngineObject target, double due) = _waiting[i];
            if (due > Clock.GameTime) _waiting[kept++] = _waiting[i];
            else EngineObject.DestroyNow(target);
        }
        _waiting.RemoveRange(kept, _waiting.Count - kept);
    }

    public static void Clear() => _waiting.Clear();
}
