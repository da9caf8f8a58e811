using Zorvik.TrackNetwork;

namespace Vehicle;

/// <summary>Where a car is along the racing line, and what lies ahead of it.</summary>
public sealed partial class Actor
{
    /// <summary>How far the car has come in the race, in metres.</summary>
    public float RacingLineDistance => _dynamics?.RacingLineDistance ?? 0f;
    public float RacingLineDistanceInCurrentLap => Maths.Repeat(RacingLineDistance, RaceLapLength);
    public float RaceLapLength => Dynamics.RaceLapLength;
    public float RaceOvertakingDistance => Dynamics.RaceOvertakingDistance;

    /// <summary>Where the car is across the road, from 0 to 1.</summary>
    public float RacingLineLateralCoefficient => Dynamics.RacingLineLateralCoefficient;
    public float RacingLineLateralDeviation => Dynamics.RacingLineLateralDeviation;
    public float RacingLineDistanceToStartMarkerPlane => Dynamics.RacingLineDistanceToStartCheckpointPlane;
    public bool HasCrossedStartMarker => Dynamics.HasCrossedStartCheckpoint;

    /// <summary>Walks along the line, back for a negative length. Without simulation or line there is nothing.</summary>
    /// <param name="extrapolationTime">Seconds of the car's way that are added to the length.</param>
    /// <param name="lateralCoefficient">Across the road; the largest float when the deviation says it.</param>
    /// <param name="lateralDeviationCoefficient">From the line; the largest float, like 0, is the line itself.</param>
    public bool TryGetData(float extrapolationTime, ref float length, float lateralCoefficient, float lateralDeviationCoefficient,
        out Vector3 position, out RacingLineItem? item, out RacingLineItem? nextBrakingPointItem)
    {
        if (_dynamics?.RacingLineAnalyzer is { } analyzer)
            return analyzer.TryGetData(extrapolationTime, ref length, lateralCoefficient, lateralDeviationCoefficient, out position,
                out item, out nextBrakingPointItem);
        (position, item, nextBrakingPointItem) = (Vector3.Zero, null, null);
        return false;
    }

    public bool TryGetData(float extrapolationTime, ref float length, float lateralCoefficient, float lateralDeviationCoefficient,
        out Vector3 position, out RacingLineItem? nextBrakingPointItem)
    {
        if (_dynamics?.RacingLineAnalyzer is { } analyzer)
            return analyzer.TryGetData(extrapolationTime, ref length, lateralCoefficient, lateralDeviationCoefficient, out position,
                out nextBrakingPointItem);
        (position, nextBrakingPointItem) = (Vector3.Zero, null);
        return false;
    }

    /// <summary>The line's own place and direction beside the car.</summary>
    public bool TryGetRacingLineTransform(out Vector3 position, out Vector3 up, out Vector3 forward)
    {
        if (_dynamics?.RacingLineAnalyzer is { } analyzer) return analyzer.TryGetInterpolatedTransform(out position, out up, out forward);
        position = up = forward = Vector3.Zero;
        return false;
    }

    public float GetRacingLineDistanceToCheckpoint(int checkpointIndex) => Dynamics.GetRacingLineDistanceToCheckpoint(checkpointIndex);

    public bool TryGetRacingLineDistanceToCheckpoint(int checkpointIndex, out float distance)
    {
        if (_dynamics is not null) return _dynamics.TryGetRacingLineDistanceToCheckpoint(checkpointIndex, out distance);
        distance = -1f;
        return false;
    }

    public bool TryGetRacingLineDistance(out float distance)
    {
        distance = _dynamics?.RacingLineDistance ?? -1f;
        return _dynamics is not null;
    }
}
