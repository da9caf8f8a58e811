namespace SeasonalContent;

/// <summary>Opens and closes what is there for a time only.</summary>
public sealed class SeasonalManager : Singleton<SeasonalManager>
{
    /// <summary>For developers who want to see another day.</summary>
    public TimeSpan TimeOffset { get; set; }

    public static DateTime GetSeasonalUTCNow() => ZorvikTime.UtcNow + (TryGetInstance is { } manager ? manager.TimeOffset : TimeSpan.Zero);
}
