/// <summary>Raises the frame rate while the game loads. Loading is divided into frames, so a higher frame rate makes it faster.</summary>
internal static class LoadingFrameRate
{
    private const int FrameRate = 300;

    private static readonly HashSet<object> _activeLoads = [];
    private static int _normalRate;

    static LoadingFrameRate() => GameLoop.Ended += static () => _activeLoads.Clear();

    public static void Begin(object load)
    {
        if (!_activeLoads.Add(load) || _activeLoads.Count > 1)
            return;
        _normalRate = Clock.TargetFrameRate;
        Clock.TargetFrameRate = FrameRate;
    }

    public static void End(object load)
    {
        // A frame rate that was changed in the meantime is kept.
        if (_activeLoads.Remove(load) && _activeLoads.Count == 0 && Clock.TargetFrameRate == FrameRate)
            Clock.TargetFrameRate = _normalRate;
    }
}
