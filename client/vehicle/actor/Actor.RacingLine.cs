using Zorvik.TrackNetwork;

namespace Vehicle;

/// <summary>The car's position on the racing line, and the line ahead.</summary>
public sealed partial class Actor
{
    /// <summary>Distance that the car has covered in the race, in metres.</summary>
    public float RacingLineDistance => _dynamics?.RacingLineDistance ?? 0f;
    public float RacingLineDistanceInCurrentLap => Maths.Repeat(RacingLineDistance, RaceLapLength);
    public float RaceLapLength => Dynamics.RaceLapLength;
    public float RaceOvertakingDistance => Dynamics.RaceOvertakingDistance;

    /// <summary>
    /// Position of the car across the road, from 0 at the left edge to 1 at the right edge. Negative beyond the left edge, but never more than 1.
    /// </summary>
    public float RacingLineLateralCoefficient => Dynamics.RacingLineLateralCoefficient;
    public float RacingLineLateralDeviation => Dynamics.RacingLineLateralDeviation;
    public float RacingLineDistanceToStartMarkerPlane => Dynamics.RacingLineDistanceToStartCheckpointPlane;
    public bool HasCrossedStartMarker => Dynamics.HasCrossedStartCheckpoint;

    /// <summary>Finds a point on the racing line at a distance from the car.</summary>
    /// <param name="extrapolationTime">Seconds of the car's movement that are added to the length.</param>
    /// <param name="length">Distance from the car in metres. Negative values are behind the car.</param>
    /// <param name="lateralCoefficient">
    /// Position across the road, from 0 on the left to 1 on the right. <see cref="float.MaxValue"/> uses the deviation instead.
    /// </param>
    /// <param name="lateralDeviationCoefficient">
    /// Deviation from the racing line, from -1 on the left to 1 on the right. 0 and <see cref="float.MaxValue"/> stay on the line.
    /// </param>
    public bool TryGetData(
        float extrapolationTime,
        ref float length,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        out Vector3 position,
        out RacingLineItem? item,
        out RacingLineItem? nextBrakingPointItem
    )
    {
        if (_dynamics?.RacingLineAnalyzer is { } analyzer)
        {
            return analyzer.TryGetData(
                extrapolationTime,
                ref length,
                lateralCoefficient,
                lateralDeviationCoefficient,
                out position,
                out item,
                out nextBrakingPointItem
            );
        }
        position = Vector3.Zero;
        item = null;
        nextBrakingPointItem = null;
        return false;
    }

    public bool TryGetData(
        float extrapolationTime,
        ref float length,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        out Vector3 position,
        out RacingLineItem? nextBrakingPointItem
    )
    {
        if (_dynamics?.RacingLineAnalyzer is { } analyzer)
        {
            return analyzer.TryGetData(
                extrapolationTime,
                ref length,
                lateralCoefficient,
                lateralDeviationCoefficient,
                out position,
                out nextBrakingPointItem
            );
        }
        position = Vector3.Zero;
        nextBrakingPointItem = null;
        return false;
    }

    /// <summary>Finds the point on the road nearest to the car, and the road's normal and direction there.</summary>
    public bool TryGetRacingLineTransform(out Vector3 position, out Vector3 up, out Vector3 forward)
    {
        if (_dynamics?.RacingLineAnalyzer is { } analyzer)
            return analyzer.TryGetInterpolatedTransform(out position, out up, out forward);
        position = Vector3.Zero;
        up = Vector3.Zero;
        forward = Vector3.Zero;
        return false;
    }

    public float GetRacingLineDistanceToCheckpoint(int checkpointIndex) => Dynamics.GetRacingLineDistanceToCheckpoint(checkpointIndex);

    public bool TryGetRacingLineDistanceToCheckpoint(int checkpointIndex, out float distance)
    {
        if (_dynamics is not null)
            return _dynamics.TryGetRacingLineDistanceToCheckpoint(checkpointIndex, out distance);
        distance = -1f;
        return false;
    }

    public bool TryGetRacingLineDistance(out float distance)
    {
        distance = _dynamics?.RacingLineDistance ?? -1f;
        return _dynamics is not null;
    }
}
