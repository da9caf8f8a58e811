/*
 * Pairs one opponent with the latest prediction of overtaking it on a straight. The prediction
 * starts as INVALID and can become so again, so HasEstimate must be checked before its distance is
 * used.
 */
namespace Zorvik.Ai;

/// <summary>A car that may be overtaken.</summary>
public sealed class OvertakingCandidateData
{
    public OvertakingCandidateData(OpponentAvoidanceData opponentAvoidanceData) =>
        Initialize(opponentAvoidanceData, StraightLineOvertakingData.INVALID);

    public OpponentAvoidanceData? OpponentAvoidanceData { get; private set; }
    public StraightLineOvertakingData StraightLineOvertakingData { get; private set; }
    public bool HasEstimate => !StraightLineOvertakingData.IsInvalid(StraightLineOvertakingData);

    public void Initialize(OpponentAvoidanceData? opponentAvoidanceData, StraightLineOvertakingData straightLineOvertakingData)
    {
        OpponentAvoidanceData = opponentAvoidanceData;
        StraightLineOvertakingData = straightLineOvertakingData;
    }

    public void UpdateStraightLineOvertakingData(StraightLineOvertakingData straightLineOvertakingData) =>
        StraightLineOvertakingData = straightLineOvertakingData;

    /// <summary>
    /// Drops the opponent as well, so code that still holds this object finds no car in it.
    /// </summary>
    public void Reset() => Initialize(null, StraightLineOvertakingData.INVALID);

    public void Delete() => Reset();
}
