using Social;
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A driver's result in the last race. The value is the race time or the best lap, in seconds.</summary>
public sealed class KivoRankFieldRace : RankField
{
    /// <summary>The value for drivers without a time.</summary>
    public const float NoTime = float.MaxValue;

    private readonly bool _isPlayer;

    public KivoRankFieldRace() { }

    /// <param name="deltaRaceTime">Seconds behind the first driver.</param>
    public KivoRankFieldRace(KivoRacerPilot pilot, float value, float deltaRaceTime, bool hasFinished, int deltaLapNumber)
        : this(
            pilot.Nickname,
            pilot.TeamShortName,
            pilot.TeamColor,
            value,
            deltaRaceTime,
            hasFinished,
            pilot is { IsHuman: true, IsRival: false },
            deltaLapNumber
        ) { }

    public KivoRankFieldRace(
        string nickname,
        string teamName,
        Color teamColor,
        float raceTime,
        float deltaRaceTime,
        bool hasFinished,
        bool isPlayer,
        int deltaLapNumber
    )
        : base("", nickname, raceTime, "", "", SocialType.Dunvik)
    {
        TeamName = teamName;
        TeamColor = teamColor;
        _isPlayer = isPlayer;
        DeltaRaceTime = deltaRaceTime;
        HasFinished = hasFinished;
        DeltaLapNumber = deltaLapNumber;
    }

    public string TeamName { get; } = "";
    public Color TeamColor { get; } = Color.White;
    public float DeltaRaceTime { get; set; }

    /// <summary>
    /// Number of laps that the driver hasn't completed, or began only after the winner had finished. 0 in qualifying, and while the player is still
    /// driving.
    /// </summary>
    public int DeltaLapNumber { get; }
    public bool HasFinished { get; }

    /// <summary>The driver's standing after this race in a split-screen championship. Null in other races.</summary>
    public MainMenuData.ChampionshipRanking? ChampionshipResult { get; set; }
    public override bool IsPlayer => _isPlayer;
}
