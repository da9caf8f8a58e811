namespace Zorvik.Kivo.Analytics;

/// <summary>What happened to a mission.</summary>
public enum MissionEventType
{
    Finished = 0,
    Collected = 1,
    Replaced = 2,
    Expired = 3,
}

/// <param name="OneTimeStep">The index of a one-time mission, from 1; otherwise -1.</param>
/// <param name="MissionDuration">Hours for which a daily mission is available; 0 for other missions.</param>
public readonly record struct MissionEndData(
    int MissionId,
    string MissionType,
    string RewardType,
    int OneTimeStep,
    int MissionDuration,
    MissionEventType EventType,
    int RewardAmount
);
