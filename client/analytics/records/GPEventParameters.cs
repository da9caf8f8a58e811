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

public sealed class GPEventJoinParameters(int seasonUID, int gpEventUID, string name, int leagueTier)
    : IGPEventParameters(seasonUID, gpEventUID, name, leagueTier)
{
    public int retryCost;

    /// <summary>Whether the player has the season's pass.</summary>
    public bool seasonPass;
    public JoinType joinType = JoinType.Normal;
}

/// <summary>The restart of a grand prix, and how far the player had come before.</summary>
public sealed class GPEventRetryParameters(int seasonUID, int gpEventUID, string name, int leagueTier)
    : IGPEventParameters(seasonUID, gpEventUID, name, leagueTier)
{
    public int serieID;
    public GPEventSerieType serieType = GPEventSerieType.Qualification;
    public int fromSessionID;
    public int retryCost;
}

/// <summary>The result of a session. Times are in seconds, 0 if there is none.</summary>
public sealed class GPEventFinishSessionParameters(int seasonUID, int gpEventUID, string name, int leagueTier)
    : IGPEventParameters(seasonUID, gpEventUID, name, leagueTier)
{
    public GPEventSerieType serieType = GPEventSerieType.Qualification;
    public int serieID;
    public int sessionIndex;
    public int racePosition;
    public float qualiBestTime;
    public float raceBestTime;
    public int gpTotalPoints;
    public int gpTotalPreviousBestPoints;
    public int sessionPoint;
    public int sessionPreviousBestPoint;

    // How many reward thresholds the player has reached: ever, with the current points, and in this session.
    public int bestRewardThresholdPass;
    public int totalRewardThresholdPass;
    public int sessionRewardThresholdPass;

    public bool succeed;
}
