using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>A racing line straight ahead along z, 1000 m a lap, on flat ground at a height.</summary>
internal sealed class FakeRacingLine(Dynamics dynamics) : RacingLineAnalyzer
{
    public float Height;
    public int Ranking;
    public bool IsReady = true;

    public override bool IsInitialized => IsReady;
    public override int InitialRaceRanking => Ranking;
    public override bool IsOnWrongWay => false;
    public override bool IsInWidthLimit => false;
    public override bool HasNearestItem => true;
    public override RacingLineItem? NearestItem => null;
    public override Vector3 NearestPosition => new(0f, Height, dynamics.Position.Z);
    public override float CurvatureRadius => float.MaxValue;
    public override float LateralDeviation => dynamics.Position.X;
    public override float LateralDeviationCoefficient => 0f;
    public override float LateralCoefficient => 0f;
    public override float DistanceToStartCheckpointPlane => 0f;
    public override float MainDistance => dynamics.Position.Z;
    public override float RaceLapLength => 1000f;
    public override float RaceMaxMainDistance => 3000f;
    public override float RaceOvertakingDistance => 0f;
    public override bool HasCrossedStartCheckpoint => true;
    public override bool IsRaceFinished => false;
    public override float RaceCompletionCoefficient => dynamics.Position.Z / 3000f;
    public override int RaceLapIndexBegin { set { } }
    public override float GetDistanceToCheckpoint(int checkpointIndex) => 0f;

    public override bool TryGetDistanceToCheckpoint(int checkpointIndex, out float distance)
    {
        distance = 0f;
        return true;
    }

    public override bool TryInitialize(bool isOnWrongWay, bool widthLimit, bool restart, bool initializeRaceData,
        RacingLineAnalyzer? racingLineAnalyzer, int raceLapIndexBegin) => true;

    public override bool TryGetInterpolatedUp(out Vector3 up)
    {
        up = Vector3.Up;
        return true;
    }

    public override bool TryGetInterpolatedTransform(Vector3 position, bool stayOnItemSeries, bool isForwardSearch,
        float mainItemMaxLengthOffset,
        out RacingLineItem? nearestItem, out Vector3 interpolatedPosition, out Vector3 interpolatedUp, out Vector3 interpolatedForward) =>
        TryGetInterpolatedTransform(position, stayOnItemSeries, isForwardSearch, mainItemMaxLengthOffset, 0f, 0f, out nearestItem,
            out interpolatedPosition, out interpolatedUp, out interpolatedForward);

    public override bool TryGetInterpolatedTransform(Vector3 position, bool stayOnItemSeries, bool isForwardSearch,
        float mainItemMaxLengthOffset,
        float lateralCoefficient, float lateralDeviationCoefficient, out RacingLineItem? nearestItem, out Vector3 interpolatedPosition,
        out Vector3 interpolatedUp, out Vector3 interpolatedForward)
    {
        interpolatedPosition = new Vector3(0f, Height, position.Z);
        nearestItem = new Item(interpolatedPosition);
        (interpolatedUp, interpolatedForward) = (Vector3.Up, Vector3.Forward);
        return true;
    }

    /// <summary>The road is 10 m wide.</summary>
    private sealed class Item(Vector3 position) : RacingLineItem
    {
        public override Vector3 Position => position;
        public override Vector3 Right => Vector3.Right;
        public override Vector3 ExtremeLeftPosition => position - new Vector3(5f, 0f, 0f);
        public override Vector3 ExtremeRightPosition => position + new Vector3(5f, 0f, 0f);
        public override Quaternion GetRotation(float lerpCoefficient) => Quaternion.Identity;
    }
}
