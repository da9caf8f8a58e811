namespace Zorvik.Kivo.Analytics;

/// <summary>How a mission left the player.</summary>
public enum MissionEventType
{
    Finished = 0,
    Collected = 1,
    Replaced = 2,
    Expired = 3,
}

/// <param name="OneTimeStep">Its place among the missions that come once, from 1; otherwise -1.</param>
/// <param name="MissionDuration">Hours of a mission of the day. Below 0 it isn't told.</param>
public readonly record struct MissionEndData(
    int MissionId, string MissionType, string RewardType, int OneTimeStep, int MissionDuration, MissionEventType EventType, int RewardAmount);
