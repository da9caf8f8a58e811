namespace Analytics;

/// <summary>The data about a race.</summary>
public sealed class AnalyticsRaceParameters
{
    public RaceType RaceType { get; set; } = RaceType.Single;
    public RaceSegment RaceSegment { get; set; } = RaceSegment.Start;
    public string RaceName { get; set; } = "";
    public string RaceID { get; set; } = "";
    public string EventName { get; set; } = "";
    public string EventID { get; set; } = "";
    public string TrackName { get; set; } = "";
    public string TrackID { get; set; } = "";

    /// <summary>Time for loading the track, in seconds.</summary>
    public int TrackLoadingTime { get; set; }
    public bool IsRetry { get; set; }
    public int LapCount { get; set; } = 1;

    /// <summary>The opponents' strength.</summary>
    public GameDifficulty Difficulty { get; set; } = GameDifficulty.Medium;

    public string VehicleName { get; set; } = "";
    public int VehicleUniqueID { get; set; } = 1;

    /// <summary>The car's performance index.</summary>
    public float VehiclePI { get; set; }
    public int BrakeCount { get; set; }
    public int CollisionCount { get; set; }

    // Set at the end of the race.

    public FinishType FinishType { get; set; } = FinishType.Complete;
    public int RankingPosition { get; set; }
    public int OpponentCount { get; set; }

    /// <summary>Driving time of players who quit or dropped out; 0 for players who won or lost.</summary>
    public int PlayerRaceTimeInMS { get; set; }
    public int BestOpponentTimeInMS { get; set; }
    public string InputDevice { get; set; } = "";
    public string CameraSettings { get; set; } = "";

    /// <summary>Strength of the braking aid in percent, like the other aids.</summary>
    public float AssistanceBraking { get; set; }
    public float AssistanceAntiSkid { get; set; }
    public float AssistanceSteering { get; set; }
    public bool AssistanceRaceLine { get; set; } = true;

    // The opponent in a duel, and the player's results in duels.

    public RivalType RivalType { get; set; } = RivalType.AI;
    public int PIDifference { get; set; }
    public int CupsDifference { get; set; }
    public int TotalCups { get; set; }
    public int TotalDuelsWon { get; set; }
    public int TotalDuelsLost { get; set; }
    public float WinRatio { get; set; }

    // Network statistics of a duel. Times are in milliseconds.

    public int MeanPing { get; set; }
    public int MinPing { get; set; }
    public int MaxPing { get; set; }
    public int MatchmakingTime { get; set; }

    /// <summary>Whether the opponent has left and was replaced by an AI driver.</summary>
    public bool SwitchedFromHumanToAI { get; set; }

    // Rewards and results.

    public int ResourcePointsReward { get; set; }
    public int KivoTicketsReward { get; set; }
    public int XpReward { get; set; }
    public int DeltaCupsPoints { get; set; }
    public int SectorsWon { get; set; }
    public bool Sector1Won { get; set; }
    public bool Sector2Won { get; set; }
    public bool Sector3Won { get; set; }
    public string PartRewardRarity { get; set; } = "";
    public float RaceSafeness { get; set; }
}
