/*
 * Keeps one data object per opponent in an array, and a list of those that are candidates now. The
 * list refers to the array's objects, so an estimate outlasts a candidate's removal and is still
 * there when the car is added again. Opponent indexes address the array, candidate indexes the
 * list.
 */
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>The cars that an AI driver considers overtaking. The data objects for all opponents are created once and reused.</summary>
public sealed class OvertakingCandidatesDataContainer
{
    private OvertakingCandidateData[] _totalOvertakingCandidatesData = [];
    private readonly List<OvertakingCandidateData> _currentOvertakingCandidatesData;

    public OvertakingCandidatesDataContainer(OpponentAvoidanceData[] opponentsAvoidanceData)
    {
        _currentOvertakingCandidatesData = new List<OvertakingCandidateData>(opponentsAvoidanceData.Length);
        Initialize(opponentsAvoidanceData);
    }

    public int CurrentOvertakingCandidatesCount => _currentOvertakingCandidatesData.Count;

    public void Initialize(OpponentAvoidanceData[] opponentsAvoidanceData)
    {
        _totalOvertakingCandidatesData = [.. opponentsAvoidanceData.Select(opponent => new OvertakingCandidateData(opponent))];
        // The entries belong to the previous array, not to the new objects.
        _currentOvertakingCandidatesData.Clear();
    }

    public OvertakingCandidateData GetCurrentOvertakingCandidateData(int candidateIndex) =>
        _currentOvertakingCandidatesData[candidateIndex];

    public OvertakingCandidateData AddCandidateFromOpponentIndex(int opponentIndex)
    {
        OvertakingCandidateData candidate = _totalOvertakingCandidatesData[opponentIndex];
        // Each opponent has a single object, so comparing references keeps a car from being listed
        // twice.
        if (!_currentOvertakingCandidatesData.Contains(candidate))
            _currentOvertakingCandidatesData.Add(candidate);
        return candidate;
    }

    /// <summary>
    /// Later candidates move down by one index, which matters to a loop that removes while
    /// counting.
    /// </summary>
    public void RemoveCandidate(int candidateIndex) => _currentOvertakingCandidatesData.RemoveAt(candidateIndex);

    public bool IsOvertakingTarget(Dynamics dynamics)
    {
        foreach (OvertakingCandidateData candidate in _currentOvertakingCandidatesData)
            if (ReferenceEquals(candidate.OpponentAvoidanceData?.Dynamics, dynamics))
                return true;
        return false;
    }

    public void Reset() => _currentOvertakingCandidatesData.Clear();

    public void Delete()
    {
        // Empties the objects too, because a reference to one may exist outside this container.
        foreach (OvertakingCandidateData candidate in _totalOvertakingCandidatesData)
            candidate.Delete();
        _totalOvertakingCandidatesData = [];
        Reset();
    }
}
