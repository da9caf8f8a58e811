using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Finds the braking points on the path, and the next braking point beyond it.</summary>
public sealed partial class RacePath
{
    // In metres: the length over which a bend is examined, and the radius of the widest bend that needs braking.
    private const float BendLength = 70f;
    private const float MaxBrakingBendRadius = 1000f;

    /// <summary>Metres to look back, because cars in a rolling start may be placed just past a braking point.</summary>
    private const float RollingStartLookback = 20f;

    /// <summary>How far to search for the next braking point beyond the path, as a multiple of the path's length.</summary>
    private const float FarLookaheadFactor = 3f;

    private RacePathBrakingPoint[] _brakingPoints = new RacePathBrakingPoint[MAX_BRAKING_POINTS];
    private int _brakingPointsCount;

    /// <summary>Number of the previous path's braking points that are still in the array.</summary>
    private int _previousBrakingPointsCount;

    public RacePathBrakingPoint[] BrakePoints => _brakingPoints;
    public int BrakingPointsCount => _brakingPointsCount;

    /// <summary>Finds the braking points. The path must already have its nodes. Points from the previous path keep their state.</summary>
    public void ComputeBrakingPoints(RacingLineAnalyzer analyzer, float maxPathDistance)
    {
        int storedCount = Math.Max(_previousBrakingPointsCount, _brakingPointsCount);
        _previousBrakingPointsCount = 0;
        _brakingPointsCount = 0;
        if (_nodesInPath == 0 || analyzer.RacingLine is not { } line)
            return;
        RacingLineItem first = _nodes[0]._racingLineItem!;
        float start = first.Distance;
        float lapLength = analyzer.RaceLapLength;

        if (
            analyzer.Dynamics is { FrameCount: 0f, LongitudinalVelocity: > 1f }
            && first.PreviousItem is { } before
            && line.TryGetPreviousBrakingPointItemFrom(before, out RacingLineItem? behind, out _, RollingStartLookback)
        )
        {
            TryAddBrakingPoint(
                behind!,
                0,
                behind!.Distance > start ? behind.Distance - lapLength : behind.Distance,
                storedCount,
                lapLength,
                out _
            );
        }

        RacingLineItem? item = first;
        float sight = maxPathDistance;
        bool isFar = false;
        int nodeIndex = 0;
        while (_brakingPointsCount < MAX_BRAKING_POINTS && item is not null)
        {
            if (!line.TryGetNextBrakingPointItemFrom(item, out RacingLineItem? next, out float distance, sight))
            {
                if (isFar)
                    break;
                isFar = true;
                sight = FarLookaheadFactor * maxPathDistance;
                continue;
            }
            TryAddBrakingPoint(
                next!,
                nodeIndex,
                next!.Distance < start ? next.Distance + lapLength : next.Distance,
                storedCount,
                lapLength,
                out nodeIndex
            );
            item = next.NextItem;
            sight -= distance;
            if (isFar || item == first)
                break;
        }
        for (int i = 0; i < _curvesDataCount; i++)
            _curvesData[i].RebaseDistances(_nodes[0]._distance, lapLength);
    }

    /// <summary>Adds a braking point. Returns false if no car has to brake for it.</summary>
    /// <param name="currentNodeIndex">The first node to search.</param>
    /// <param name="formerBrakingPointsCount">Number of the previous path's braking points. The new point may be one of them.</param>
    public bool TryAddBrakingPoint(
        RacingLineItem brakingPoint,
        int currentNodeIndex,
        float brakingPointDistance,
        int formerBrakingPointsCount,
        float raceLapLength,
        out int brakingPointNodeIndex
    )
    {
        brakingPointNodeIndex = FindBrakingPointsData(brakingPoint.Position, currentNodeIndex, brakingPointDistance);
        if (!IsBrakingPointEligible(brakingPoint))
            return false;
        if (AddBrakingPoints(brakingPoint.Position, brakingPointNodeIndex, brakingPointDistance, brakingPoint, formerBrakingPointsCount))
            UpdateCurveDataFromBrakingPoint(brakingPoint, brakingPointDistance, raceLapLength, brakingPointNodeIndex);
        else
            AddCurveDataFromBrakingPoint(brakingPoint, brakingPointDistance, raceLapLength, brakingPointNodeIndex);
        return true;
    }

    /// <summary>Returns the node before a point; -1 beyond the path.</summary>
    public int FindBrakingPointsData(Vector3 brakingPointPosition, int startIndex, float itemDistance)
    {
        for (int i = Math.Max(0, startIndex); i + 1 < _nodesInPath - 1; i++)
            if (_nodes[i + 1]._distance > itemDistance)
                return i;
        return -1;
    }

    public bool IsBrakingPointEligible(RacingLineItem nextBrakingPoint) =>
        GetRacingLineMinAbsCurvatureRadius(nextBrakingPoint, BendLength, stopOnBrakingPoint: true) < MaxBrakingBendRadius;

    /// <summary>Adds a braking point. Returns whether the previous path already contained it.</summary>
    public bool AddBrakingPoints(
        Vector3 position,
        int nodeIndex,
        float pathDistance,
        RacingLineItem brakingPointItem,
        int formerBrakingPointsCount
    )
    {
        // The path's start only moves forward, so a point's index never increases. Search from the new point's index.
        RacePathBrakingPoint? former = null;
        for (int i = _brakingPointsCount; i < formerBrakingPointsCount && former is null; i++)
            if (_brakingPoints[i].BrakingPointItem == brakingPointItem)
                former = _brakingPoints[i];
        bool isBraking = former is { HasStartedBraking: true };
        RacePathBrakingPoint point = _brakingPoints[_brakingPointsCount++];
        point.Init(position, nodeIndex, pathDistance, brakingPointItem, former?.IsValid ?? true);
        if (isBraking)
            point.OnBrakingStarted();
        return former is not null;
    }

    // These methods find the next braking point ahead of the car. If a bend has several braking points, only the first one counts.

    public bool GetNextValidBrakingPoint(float maxAbsCurvatureRadius, out RacePathBrakingPoint? brakePoint, out float distance) =>
        GetNextValidBrakingPoint(maxAbsCurvatureRadius, out brakePoint, out distance, out _);

    public bool GetNextValidBrakingPoint(out RacePathBrakingPoint? brakePoint, out float distance) =>
        GetNextValidBrakingPoint(float.PositiveInfinity, out brakePoint, out distance, out _);

    public bool GetNextValidBrakingPoint(out RacePathBrakingPoint? brakePoint, out float distance, out int brakingPointIndex) =>
        GetNextValidBrakingPoint(float.PositiveInfinity, out brakePoint, out distance, out brakingPointIndex);

    /// <summary>Finds a valid braking point after the given point. The offset is 1 for the next valid point, 2 for the second, and so on.</summary>
    public RacePathBrakingPoint? GetNextValidBrakingPoint(int brakingPointIndex, int brakingPointOffset, out float distance)
    {
        distance = 0f;
        if (brakingPointOffset >= _brakingPointsCount)
            return null;
        int count = 0;
        for (int i = brakingPointIndex + 1; i < _brakingPointsCount; i++)
        {
            if (!_brakingPoints[i].IsValid)
                continue;
            count++;
            if (count != brakingPointOffset)
                continue;
            distance = _brakingPoints[i].PathDistance - _crossedDistance;
            return _brakingPoints[i];
        }
        return null;
    }

    public RacePathBrakingPoint? GetFirstValidBrakingPoint()
    {
        for (int i = 0; i < _brakingPointsCount; i++)
            if (_brakingPoints[i].IsValid)
                return _brakingPoints[i];
        return null;
    }

    public int GetValidBrakingPointsCount() => GetRemainingValidBrakingPoints(0);

    public int GetRemainingValidBrakingPoints(int index)
    {
        int count = 0;
        for (int i = index; i < _brakingPointsCount; i++)
            if (_brakingPoints[i].IsValid)
                count++;
        return count;
    }

    public RacePathBrakingPoint? GetBrakingPointData(RacingLineItem racingLineItem)
    {
        for (int i = 0; i < _brakingPointsCount; i++)
            if (_brakingPoints[i].BrakingPointItem == racingLineItem)
                return _brakingPoints[i];
        return null;
    }

    private bool GetNextValidBrakingPoint(
        float maxAbsCurvatureRadius,
        out RacePathBrakingPoint? brakePoint,
        out float distance,
        out int brakingPointIndex
    )
    {
        for (brakingPointIndex = 0; brakingPointIndex < _brakingPointsCount; brakingPointIndex++)
        {
            brakePoint = _brakingPoints[brakingPointIndex];
            distance = brakePoint.PathDistance - _crossedDistance;
            if (distance > 0f && brakePoint.IsValid && MathF.Abs(brakePoint.CurvatureRadius) <= maxAbsCurvatureRadius)
                return true;
        }
        brakePoint = null;
        distance = 0f;
        brakingPointIndex = -1;
        return false;
    }
}
