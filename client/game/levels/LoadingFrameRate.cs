/// <summary>
/// While the game loads, frames follow each other quickly: much of the work is cut into them, and one that waits for the display is lost.
/// </summary>
internal static class LoadingFrameRate
{
    private const int FrameRate = 300;

    private static readonly HashSet<object> _activeLoads = [];
    private static int _normalRate;

    static LoadingFrameRate() => GameLoop.Ended += static () => _activeLoads.Clear();

    public static void Begin(object load)
    {
        if (!_activeLoads.Add(load) || _activeLoads.Count > 1) return;
        _normalRate = Clock.TargetFrameRate;
        Clock.TargetFrameRate = FrameRate;
    }

    public static void End(object load)
    {
        // Who has chosen another rate meanwhile keeps it.
        if (_activeLoads.Remove(load) && _activeLoads.Count == 0 && Clock.TargetFrameRate == FrameRate) Clock.TargetFrameRate = _normalRate;
    }
}
