using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>How one driver did in the race that has just been driven.</summary>
public sealed class KivoRankFieldRace
{
    /// <summary>Stands for the time of who has none.</summary>
    public const float NoTime = float.MaxValue;

    /// <param name="value">The race's time or the best lap, in seconds.</param>
    /// <param name="deltaRaceTime">Seconds behind the first.</param>
    public KivoRankFieldRace(KivoRacerPilot pilot, float value, float deltaRaceTime, bool hasFinished, int deltaLapNumber)
    {
        (Nickname, TeamName, TeamColor) = (pilot.Nickname, pilot.TeamShortName, pilot.TeamColor);
        (Value, DeltaRaceTime, HasFinished, DeltaLapNumber) = (value, deltaRaceTime, hasFinished, deltaLapNumber);
        IsPlayer = pilot is { IsHuman: true, IsRival: false };
    }

    public string Nickname { get; }
    public string TeamName { get; }
    public Color TeamColor { get; }
    public float Value { get; }
    public float DeltaRaceTime { get; set; }
    public int DeltaLapNumber { get; }
    public bool HasFinished { get; }
    public bool IsPlayer { get; }
}
