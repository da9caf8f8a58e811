namespace QuorProfile;

/// <summary>How well the framework's earlier player did in his last races, for the pace of the next rivals.</summary>
public sealed class QuorAutoLevelProfile
{
    // The player's times as shares of those that he had to beat, the latest first. None before the first race.
    public float[]? TimeRatios { get; set; }
    public float[]? DerbyTimeRatios { get; set; }

    /// <summary>By the number of the event.</summary>
    public Dictionary<int, int>? DailyEventsRetryCount { get; set; }
}
