/// <summary>
/// While the game loads, frames follow each other quickly: much of the work is cut into them, and one that waits for the display is lost.
/// </summary>
internal static class LoadingPace
{
    private const int FrameRate = 300;

    private static readonly HashSet<object> _loads = [];
    private static int _usualRate;

    static LoadingPace() => GameLoop.Ended += static () => _loads.Clear();

    public static void Begin(object load)
    {
        if (!_loads.Add(load) || _loads.Count > 1) return;
        _usualRate = Clock.TargetFrameRate;
        Clock.TargetFrameRate = FrameRate;
    }

    public static void End(object load)
    {
        // Who has chosen another rate meanwhile keeps it.
        if (_loads.Remove(load) && _loads.Count == 0 && Clock.TargetFrameRate == FrameRate) Clock.TargetFrameRate = _usualRate;
    }
}
