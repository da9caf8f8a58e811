/// <summary>The game's clock of record.</summary>
public static class ZorvikTime
{
    /// <summary>Seconds. One long frame moves a time-out on by no more than this.</summary>
    public static readonly float MAX_FRAME_DURATION_CLAMPING_FOR_TIMERS = 0.1f;

    /// <summary>Universal time for time stamps. Without word from a server, this machine's.</summary>
    public static DateTime UtcNowInFrame => DateTime.UtcNow;
}
