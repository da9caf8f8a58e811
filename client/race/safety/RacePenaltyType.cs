namespace Zorvik.Kivo.Race;

/// <summary>The reasons for a penalty.</summary>
public enum RacePenaltyType
{
    OpponentLightCollision = 0,
    OpponentHardCollision = 1,

    /// <summary>Another car was penalised shortly after this driver had pushed it. This driver gets the same penalties.</summary>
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

    /// <summary>The engine's power is limited from now on, until <see cref="StopEnginePenalty"/>. Both cost no points.</summary>
    StartEnginePenalty = 12,
    StopEnginePenalty = 13,

    /// <summary>No penalty. Makes listeners read the totals again.</summary>
    Count = 14,
}
