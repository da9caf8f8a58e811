using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Race;

/// <summary>The result of one attempt at a session.</summary>
/// <param name="Score">The time in seconds for qualifying, the position for a race.</param>
/// <param name="SubScore">The time of a race, in seconds.</param>
internal sealed record GrandPrixAttempt(float Score, float SubScore, int Points)
{
    /// <summary>Returns whether this attempt earned more points. If the points are equal, the lower score wins.</summary>
    public bool IsBetterThan(GrandPrixAttempt other) =>
        (Points, -Score, -SubScore).CompareTo((other.Points, -other.Score, -other.SubScore)) > 0;
}

/// <summary>The result of a session: the player's score, the one to beat, and the points.</summary>
public sealed class GrandPrixRewardsHolder : IRewardsHolder
{
    private readonly GrandPrixGPEventResult _playerScore = new();
    private readonly GrandPrixGPEventResult _objectiveScore = new();

    public int RerwardPoints { get; set; }

    /// <summary>The current attempt, with 0 for missing values.</summary>
    internal GrandPrixAttempt Attempt
    {
        get
        {
            TryGetPlayerRaceScore(out float score);
            TryGetPlayerRaceSubScore(out float subScore);
            return new GrandPrixAttempt(score, subScore, RerwardPoints);
        }
    }

    /// <summary>Whether the player has reached the objective. Reaching it exactly is enough.</summary>
    public override bool IsPlayerWinner => _playerScore.IsScoreBetterThan(_objectiveScore);

    public void SetObjectiveScore(float score) => _objectiveScore.SetScore(score);

    public void SetObjectiveSubScore(float score) => _objectiveScore.SetSubScore(score);

    public void SetPlayerScore(float score) => _playerScore.SetScore(score);

    public void SetPlayerSubScore(float score) => _playerScore.SetSubScore(score);

    public void SetObjectiveType(KivoEventObjectiveType objectiveType) =>
        _playerScore.ObjectiveType = _objectiveScore.ObjectiveType = objectiveType;

    public KivoEventObjectiveType GetPlayerScoreType() => _objectiveScore.ObjectiveType;

    public KivoEventObjectiveType GetObjectiveScoreType() => _objectiveScore.ObjectiveType;

    public bool TryGetPlayerRaceScore(out float raceTime) => _playerScore.TryGetScore(out raceTime);

    public bool TryGetPlayerRaceSubScore(out float raceTime) => _playerScore.TryGetSubScore(out raceTime);

    public bool TryGetObjectiveRaceScore(out float raceTime) => _objectiveScore.TryGetScore(out raceTime);

    public bool TryGetObjectiveRaceSubScore(out float raceTime) => _objectiveScore.TryGetSubScore(out raceTime);

    public void SetPlayerSectorTime(int sectorIndex, float time) => _playerScore.SetSectortTime(sectorIndex, time);

    public void SetObjectiveSectorTime(int sectorIndex, float time) => _objectiveScore.SetSectortTime(sectorIndex, time);

    public bool TryGetPlayerSectorChrono(int sectorIndex, out float secondsChrono) =>
        _playerScore.TryGetSectortTime(sectorIndex, out secondsChrono);

    public bool TryGetObjectiveSectorChrono(int sectorIndex, out float secondsChrono) =>
        _objectiveScore.TryGetSectortTime(sectorIndex, out secondsChrono);

    public override void Clear()
    {
        base.Clear();
        _playerScore.Clear();
        _objectiveScore.Clear();
        RerwardPoints = 0;
    }

    /// <summary>Raises both reward events together, because the services send all rewards at once.</summary>
    public void AllRewardsReceived()
    {
        OnMainRewardsReceived();
        OnAllRewardsReceived();
    }
}
