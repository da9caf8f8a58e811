using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Where a vehicle is on the racing line, and how far it has come in the race.</summary>
public abstract class RacingLineAnalyzer
{
    public abstract bool IsInitialized { get; }
    public abstract int InitialRaceRanking { get; }
    public abstract bool IsOnWrongWay { get; }
    public abstract bool IsInWidthLimit { get; }
    public abstract bool HasNearestItem { get; }
    public abstract RacingLineItem? NearestItem { get; }

    /// <summary>The vehicle's place on the line.</summary>
    public abstract Vector3 NearestPosition { get; }

    public abstract float CurvatureRadius { get; }
    public abstract float LateralDeviation { get; }
    public abstract float LateralDeviationCoefficient { get; }
    public abstract float LateralCoefficient { get; }
    public abstract float DistanceToStartCheckpointPlane { get; }
    public abstract float MainDistance { get; }
    public abstract float RaceLapLength { get; }
    public abstract float RaceMaxMainDistance { get; }
    public abstract float RaceOvertakingDistance { get; }
    public abstract bool HasCrossedStartCheckpoint { get; }
    public abstract bool IsRaceFinished { get; }

    /// <summary>The share of the race that is done, 0 to 1.</summary>
    public abstract float RaceCompletionCoefficient { get; }

    public abstract int RaceLapIndexBegin { set; }

    public abstract float GetDistanceToCheckpoint(int checkpointIndex);
    public abstract bool TryGetDistanceToCheckpoint(int checkpointIndex, out float distance);

    public abstract bool TryInitialize(bool isOnWrongWay, bool widthLimit, bool restart, bool initializeRaceData,
        RacingLineAnalyzer? racingLineAnalyzer, int raceLapIndexBegin);

    /// <summary>The road's up at the vehicle.</summary>
    public abstract bool TryGetInterpolatedUp(out Vector3 up);

    public abstract bool TryGetInterpolatedTransform(Vector3 position, bool stayOnItemSeries, bool isForwardSearch,
        float mainItemMaxLengthOffset,
        out RacingLineItem? nearestItem, out Vector3 interpolatedPosition, out Vector3 interpolatedUp, out Vector3 interpolatedForward);

    public abstract bool TryGetInterpolatedTransform(Vector3 position, bool stayOnItemSeries, bool isForwardSearch,
        float mainItemMaxLengthOffset,
        float lateralCoefficient, float lateralDeviationCoefficient,
        out RacingLineItem? nearestItem, out Vector3 interpolatedPosition, out Vector3 interpolatedUp, out Vector3 interpolatedForward);
}
