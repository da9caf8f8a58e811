using Social;
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>How one driver did in the race that has just been driven. His result is the race's time or his best lap, in seconds.</summary>
public sealed class KivoRankFieldRace : RankField
{
    /// <summary>Stands for the time of who has none.</summary>
    public const float NoTime = float.MaxValue;

    private readonly bool _isPlayer;

    public KivoRankFieldRace()
    {
    }

    /// <param name="deltaRaceTime">Seconds behind the first.</param>
    public KivoRankFieldRace(KivoRacerPilot pilot, float value, float deltaRaceTime, bool hasFinished, int deltaLapNumber)
        : this(pilot.Nickname, pilot.TeamShortName, pilot.TeamColor, value, deltaRaceTime, hasFinished, pilot is { IsHuman: true, IsRival: false }, deltaLapNumber)
    {
    }

    public KivoRankFieldRace(string nickname, string teamName, Color teamColor, float raceTime, float deltaRaceTime, bool hasFinished, bool isPlayer,
        int deltaLapNumber) : base("", nickname, raceTime, "", "", SocialType.Dunvik)
    {
        (TeamName, TeamColor, _isPlayer) = (teamName, teamColor, isPlayer);
        (DeltaRaceTime, HasFinished, DeltaLapNumber) = (deltaRaceTime, hasFinished, deltaLapNumber);
    }

    public string TeamName { get; } = "";
    public Color TeamColor { get; } = Color.White;
    public float DeltaRaceTime { get; set; }

    /// <summary>How many laps he lacked when the first was done.</summary>
    public int DeltaLapNumber { get; }
    public bool HasFinished { get; }

    /// <summary>In the championship of players on one screen, with this race; none outside of one.</summary>
    public MainMenuData.ChampionshipRanking? ChampionshipResult { get; set; }
    public override bool IsPlayer => _isPlayer;
}
