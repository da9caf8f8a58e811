namespace Zorvik.Vehicle;

/// <summary>The vehicle's position in the race. Without a racing line, most values are 0 or false.</summary>
public abstract partial class Dynamics
{
    public RacingLineAnalyzer? RacingLineAnalyzer => _analyzer?.RacingLineAnalyzer;
    public int OpponentCount => _analyzer.OpponentCount;
    public bool HasOpponent => OpponentCount > 0;

    /// <summary>Distance from the racing line in metres. Positive to the right.</summary>
    public float RacingLineLateralDeviation => RacingLineAnalyzer?.LateralDeviation ?? 0f;
    public float RacingLineDistanceToStartCheckpointPlane => RacingLineAnalyzer?.DistanceToStartCheckpointPlane ?? 0f;
    public float RacingLineDistance => RacingLineAnalyzer?.MainDistance ?? 0f;
    public float RacingLineLateralCoefficient => RacingLineAnalyzer?.LateralCoefficient ?? 0f;
    public float RaceLapLength => RacingLineAnalyzer?.RaceLapLength ?? 0f;
    public float RaceMaxDistance => RacingLineAnalyzer?.RaceMaxMainDistance ?? 0f;
    public float RaceOvertakingDistance => RacingLineAnalyzer?.RaceOvertakingDistance ?? 0f;
    public bool HasCrossedStartCheckpoint => RacingLineAnalyzer is { HasCrossedStartCheckpoint: true };
    public bool IsRaceFinished => RacingLineAnalyzer is { IsRaceFinished: true };

    public bool TryGetRacingLineDistanceToCheckpoint(int checkpointIndex, out float distance)
    {
        distance = -1f;
        return RacingLineAnalyzer is { } analyzer && analyzer.TryGetDistanceToCheckpoint(checkpointIndex, out distance);
    }

    public float GetRacingLineDistanceToCheckpoint(int checkpointIndex) => RacingLineAnalyzer!.GetDistanceToCheckpoint(checkpointIndex);
}
