/*
 * Carries the facts about one race to RaceService, whose StartRace and EndRace both take it. It is
 * a plain mutable holder that checks nothing. Left untouched, it describes the start of a single
 * race against an AI rival with finish type Complete, so the caller has to overwrite whatever
 * differs.
 */
using Analytics;

/// <summary>What statistics learn of a race.</summary>
public sealed class AnalyticsRaceParameters
{
    public RaceType RaceType { get; set; } = RaceType.Single;
    /// <summary>
    /// RaceSegment has a private constructor, so a value is one of its shared static instances and
    /// its ToString gives the text for statistics.
    /// </summary>
    public RaceSegment RaceSegment { get; set; } = RaceSegment.Start;
    public string RaceName { get; set; } = "";
    public string RaceID { get; set; } = "";
    public string EventName { get; set; } = "";
    public string EventID { get; set; } = "";
    public string TrackName { get; set; } = "";
    public string TrackID { get; set; } = "";

    /// <summary>In seconds.</summary>
    public int TrackLoadingTime { get; set; }
    public bool IsRetry { get; set; }

    public string VehicleName { get; set; } = "";
    /// <summary>
    /// Starts at 1, while the other numbers here start at 0.
    /// </summary>
    public int VehicleUniqueID { get; set; } = 1;

    /// <summary>The car's performance index.</summary>
    public int VehiclePI { get; set; }
    public int BrakeCount { get; set; }
    public int CollisionCount { get; set; }

    // At the end of the race.

    public FinishType FinishType { get; set; } = FinishType.Complete;
    public int RankingPosition { get; set; }
    public int OpponentCount { get; set; }

    /// <summary>0 for who has finished.</summary>
    public int PlayerRaceTimeInMS { get; set; }
    public string InputDevice { get; set; } = "";
    public string CameraSettings { get; set; } = "";

    /// <summary>In percent, like the other aids.</summary>
    public float AssistanceBraking { get; set; }
    public float AssistanceAntiSkid { get; set; }
    public float AssistanceSteering { get; set; }
    /// <summary>
    /// On unless the caller clears it; the three aids above start at 0.
    /// </summary>
    public bool AssistanceRaceLine { get; set; } = true;

    // Against the rival.

    public RivalType RivalType { get; set; } = RivalType.AI;
    public int PIDifference { get; set; }
    public int CupsDifference { get; set; }
    public int TotalCups { get; set; }
    public int TotalDuelsWon { get; set; }
    public int TotalDuelsLost { get; set; }
    public float WinRatio { get; set; }
}
