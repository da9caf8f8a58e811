/// <summary>Lets developers repeat a daily event as often as they like.</summary>
public sealed class DailyEventDebugger : Singleton<DailyEventDebugger>
{
    [Authored]
    internal bool _debugModeEnabled;

    [Authored]
    internal DuelModeSetup _duelModeSetup = new();

    public static bool IsEnabled => TryGetInstance is { DebugModeEnabled: true };

    public bool DebugModeEnabled => _debugModeEnabled;
    public DuelModeSetup DuelMode => _duelModeSetup;

    [Storable]
    public sealed class DuelModeSetup
    {
        [Authored]
        internal bool _dontEndDailyEvent = true;

        [Authored]
        internal int _numberOfOpponents = 7; // Stored; nothing reads it.

        /// <summary>Whether players can repeat an event that they have won.</summary>
        public bool DontEndDailyEvent => _dontEndDailyEvent;
        public int NumberOfOpponents => _numberOfOpponents;
    }
}
