using Zorvik.Kivo.Event;

namespace Analytics;

public enum JoinType
{
    Normal = 0,
    Retry = 1,
}

/// <summary>The grand prix to which an analytics event belongs.</summary>
public abstract class IGPEventParameters(int seasonUID, int gpEventUID, string name, int leagueTier)
{
    public int SeasonUID => seasonUID;
    public int GPEventUID => gpEventUID;
    public string Name => name;
    public int LeagueTier => leagueTier;
}

public sealed class GPEventJoinParameters(int seasonUID, int gpEventUID, string name, int leagueTier) : IGPEventParameters(seasonUID, gpEventUID, name, leagueTier)
{
    public int retryCost;

    /// <summary>Whether the player has the season's pass.</summary>
    public bool seasonPass;
    public JoinType joinType = JoinType.Normal;
}

/// <summary>The restart of a grand prix, and how far the player had come before.</summary>
public sealed class GPEventRetryParameters(int seasonUID, int gpEventUID, string name, int leagueTier) : IGPEventParameters(seasonUID, gpEventUID, name, leagueTier)
{
    public int serieID;
    public GPEventSerieType serieType = GPEventSerieType.Qualification;
    public int fromSessionID, retryCost;
}

/// <summary>The result of a session. Times are in seconds, 0 if there is none.</summary>
public sealed class GPEventFinishSessionParameters(int seasonUID, int gpEventUID, string name, int leagueTier) : IGPEventParameters(seasonUID, gpEventUID, name, leagueTier)
{
    public GPEventSerieType serieType = GPEventSerieType.Qualification;
    public int serieID, sessionIndex, racePosition;
    public float qualiBestTime, raceBestTime;
    public int gpTotalPoints, gpTotalPreviousBestPoints, sessionPoint, sessionPreviousBestPoint;

    /// <summary>How many reward thresholds the player has reached: ever, with the current points, and in this session.</summary>
    public int bestRewardThresholdPass, totalRewardThresholdPass, sessionRewardThresholdPass;
    public bool succeed;
}
