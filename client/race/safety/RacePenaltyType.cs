namespace Zorvik.Kivo.Race;

/// <summary>What a driver is charged for.</summary>
public enum RacePenaltyType
{
    OpponentLightCollision = 0,
    OpponentHardCollision = 1,

    /// <summary>What happened to a car that he had pushed.</summary>
    OpponentRacePenaltyInheritance = 2,
    RivalHardCollision = 3,
    WallLightCollision = 4,
    WallHardCollision = 5,
    WrongWayInitialPenalty = 6,
    WrongWayPenaltyPer100m = 7,
    LightShortcut = 8,
    HardShortcut = 9,
    OutOfTrack = 10,
    RageQuit = 11,

    /// <summary>His engine is held back from now on. Costs no points, like its end.</summary>
    StartEnginePenalty = 12,
    StopEnginePenalty = 13,

    /// <summary>Nothing: listeners read the totals again.</summary>
    Count = 14,
}
