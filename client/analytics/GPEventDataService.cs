using Zorvik.Kivo.Event;

namespace Analytics;

/// <summary>Counts sessions of grands prix.</summary>
public abstract class GPEventDataService
{
    public abstract void FinishSession(PlayerData player, GPEventFinishSessionParameters session);
}

/// <summary>How a session went, and what it changed. Times are in seconds, 0 where there is none.</summary>
public sealed class GPEventFinishSessionParameters(int seasonUID, int gpEventUID, string name, int leagueTier)
{
    public int SeasonUID => seasonUID;
    public int GPEventUID => gpEventUID;
    public string Name => name;
    public int LeagueTier => leagueTier;

    public GPEventSerieType serieType;
    public int serieID, sessionIndex, racePosition;
    public float qualiBestTime, raceBestTime;
    public int gpTotalPoints, gpTotalPreviousBestPoints, sessionPoint, sessionPreviousBestPoint;

    /// <summary>Of the points that bring something: those that were ever passed, are passed now, and were passed in this session.</summary>
    public int bestRewardThresholdPass, totalRewardThresholdPass, sessionRewardThresholdPass;
    public bool succeed;
}
