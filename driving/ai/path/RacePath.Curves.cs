using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>The bends after the braking points. A bend stays stored after the car has passed it.</summary>
public sealed partial class RacePath
{
    /// <summary>The distance over which the direction of a bend is determined, in metres.</summary>
    private const float CurveDirectionLength = 50f;

    /// <summary>A bend ends if more successive items than this turn the other way.</summary>
    private const int MaxOppositeItems = 3;

    /// <summary>A ring buffer of the bends. The oldest is at <see cref="_firstCurveDataIndex"/>.</summary>
    private RacePathCurveData[] _curvesData = new RacePathCurveData[MAX_CURVES_DATA];
    private int _curvesDataCount;
    private int _firstCurveDataIndex;

    public RacePathCurveData[] CurvesData => _curvesData;
    public int CurvesDataCount => _curvesDataCount;

    public void AddCurveDataFromBrakingPoint(
        RacingLineItem brakingPoint,
        float brakingPointDistance,
        float raceLapLength,
        int brakingPointNodeIndex
    )
    {
        RacingLineItem start = brakingPoint;
        GetCurveData(
            ref start,
            out float side,
            out RacingLineItem apex,
            out RacingLineItem end,
            maxDistance: 60f,
            straightLineCurvatureRadius: 500f,
            maxApexToEndDistance: 40f,
            distanceBeforeInvalidationCoef: 0.5f,
            invalidationDistance: 30f,
            minDistanceBetweenStartAndApex: 15f,
            minDistanceBetweenApexAndEnd: 15f
        );
        // The bend may still be stored from the previous lap.
        (FindCurveDataFromBrakingPoint(brakingPoint) ?? AllocateCurveData()).Init(
            side,
            start,
            apex,
            end,
            brakingPoint,
            brakingPointDistance,
            raceLapLength,
            brakingPointNodeIndex
        );
    }

    public void UpdateCurveDataFromBrakingPoint(
        RacingLineItem brakingPoint,
        float brakingPointDistance,
        float raceLapLength,
        int brakingPointNodeIndex
    )
    {
        if (FindCurveDataFromBrakingPoint(brakingPoint) is { } curve)
            curve.UpdateCurveData(brakingPointDistance, raceLapLength, brakingPointNodeIndex);
        else
            Logger.LogError(nameof(RacePath), "Can't find curve data of braking point, the should not happen");
    }

    public RacePathCurveData? FindCurveDataFromBrakingPoint(RacingLineItem brakingPoint)
    {
        for (int i = 0; i < _curvesDataCount; i++)
            if (GetCurveData(i) is var curve && curve.BrakingPointItem == brakingPoint)
                return curve;
        return null;
    }

    public RacePathCurveData? GetCurveDataFromBrakingPoint(RacePathBrakingPoint brakingPoint)
    {
        for (int i = 0; i < _curvesDataCount; i++)
            if (_curvesData[i].BrakingPointItem == brakingPoint.BrakingPointItem)
                return _curvesData[i];
        return null;
    }

    /// <summary>Returns the bend that the car is in, or otherwise the next one.</summary>
    /// <param name="curveDataIndex">The index of the bend, counted from the oldest; -1 if there is none.</param>
    /// <param name="completion">The car's progress: -1 up to the start of the bend, 0 at the apex, 1 at the end.</param>
    public RacePathCurveData? GetClosestValidCurveData(out float distance, out int curveDataIndex, out float completion)
    {
        distance = float.MaxValue;
        curveDataIndex = -1;
        completion = -1f;
        for (int i = 0; i < _curvesDataCount; i++)
        {
            RacePathCurveData curve = GetCurveData(i);
            if (!curve.IsValid || curve.CurveEndDistance <= _crossedDistance)
                continue;
            float toStart = curve.CurveStartDistance - _crossedDistance;
            // If the car is in several overlapping bends, the one that started last counts.
            if (distance < 0f ? toStart >= 0f || toStart <= distance : toStart >= distance)
                continue;
            distance = toStart;
            curveDataIndex = i;
        }
        if (curveDataIndex < 0)
            return null;
        RacePathCurveData closest = GetCurveData(curveDataIndex);
        if (distance >= 0f)
            return closest;
        distance = 0f;
        bool isBeforeApex = _crossedDistance < closest.ApexDistance;
        float from = isBeforeApex ? closest.CurveStartDistance : closest.ApexDistance;
        float to = isBeforeApex ? closest.ApexDistance : closest.CurveEndDistance;
        if (from != to)
            completion = Maths.Clamp01((_crossedDistance - from) / (to - from)) - (isBeforeApex ? 1f : 0f);
        return closest;
    }

    /// <summary>Returns the side to which the racing line bends within a distance: 1 for the right, -1 for the left.</summary>
    public float GetCurveSide(RacingLineItem start, float maxDistance, float minCurveWidth)
    {
        RacingLineItem? left = null;
        RacingLineItem? right = null;
        float passed = 0f;
        for (RacingLineItem? item = start.NextItem; item is not null; item = item.NextItem)
        {
            passed += item.PositionOffsetFromPreviousItemMagnitude;
            if (passed > maxDistance)
                break;
            if (left is null || item.EffectiveLeftWidth < left.EffectiveLeftWidth)
                left = item;
            if (right is null || item.EffectiveRightWidth < right.EffectiveRightWidth)
                right = item;
        }
        float atLeft = RadiusTo(left ?? start);
        float atRight = RadiusTo(right ?? start);
        return Maths.Sign(MathF.Abs(atLeft) < MathF.Abs(atRight) ? atLeft : atRight);

        float RadiusTo(RacingLineItem item) => RacePathfinderHelper.GetCurvatureRadius(start.Position, item.Position, start.Forward);
    }

    /// <summary>Finds the apex and the end of a bend. At the apex, the racing line is closest to the inside.</summary>
    /// <param name="start">The first item of the bend. If it is also the apex, it is replaced by an earlier item.</param>
    /// <param name="distanceBeforeInvalidationCoef">The fraction of the maximum distance after which the search may stop early.</param>
    /// <param name="invalidationDistance">The search stops early if it has found nothing over this distance, in metres.</param>
    public void GetCurveData(
        ref RacingLineItem start,
        out float curveSide,
        out RacingLineItem apex,
        out RacingLineItem curveEnd,
        float maxDistance,
        float straightLineCurvatureRadius,
        float maxApexToEndDistance,
        float distanceBeforeInvalidationCoef,
        float invalidationDistance,
        float minDistanceBetweenStartAndApex,
        float minDistanceBetweenApexAndEnd
    )
    {
        float side = GetCurveSide(start, CurveDirectionLength, 0f);
        curveSide = side;
        RacingLineItem? narrowest = null;
        RacingLineItem? item = start;
        curveEnd = start;
        float passed = start.PositionOffsetFromPreviousItemMagnitude;
        float found = passed;
        float apexDistance = passed;
        float leastWidth = InnerWidth(start);
        int oppositeItems = 0;
        while (item is not null && passed <= maxDistance)
        {
            if (passed > distanceBeforeInvalidationCoef * maxDistance && passed - found > invalidationDistance)
                break;
            bool isTight = MathF.Abs(item.CurvatureRadius) < straightLineCurvatureRadius;
            bool isOver = false;
            if (Maths.Sign(item.CurvatureRadius) != side)
            {
                if (isTight)
                    oppositeItems++;
                if (oppositeItems > MaxOppositeItems)
                    break;
            }
            else
            {
                oppositeItems = 0;
                if (InnerWidth(item) < leastWidth)
                {
                    narrowest = item;
                    curveEnd = item;
                    apexDistance = passed;
                    found = passed;
                    leastWidth = InnerWidth(item);
                }
                isOver = narrowest is not null && passed - apexDistance >= maxApexToEndDistance;
                if (isOver || isTight)
                {
                    curveEnd = item;
                    found = passed;
                }
            }
            if (isOver)
                break;
            item = item.NextItem;
            passed += item?.PositionOffsetFromPreviousItemMagnitude ?? 0f;
        }
        apex = narrowest ?? start;
        if (start == apex)
            start = GetItemBefore(apex, minDistanceBetweenStartAndApex);
        // Use a later end if it is too close to the apex. Otherwise the bend would look straight.
        if (found - apexDistance < minDistanceBetweenApexAndEnd)
            curveEnd = GetItemAfter(apex, minDistanceBetweenApexAndEnd);
        if (start == curveEnd)
            curveEnd = apex.NextItem ?? apex;

        float InnerWidth(RacingLineItem at) =>
            MathF.Abs(side > 0f ? RacePathfinderHelper.GetTotalRightWidth(at) : RacePathfinderHelper.GetTotalLeftWidth(at));
    }

    private RacePathCurveData AllocateCurveData()
    {
        if (_curvesDataCount < MAX_CURVES_DATA)
            return _curvesData[_curvesDataCount++];
        int place = _firstCurveDataIndex;
        _firstCurveDataIndex = (place + 1) % MAX_CURVES_DATA;
        return _curvesData[place];
    }

    /// <summary>Returns a bend by its index, counted from the oldest.</summary>
    private RacePathCurveData GetCurveData(int index) => _curvesData[(index + _firstCurveDataIndex) % _curvesDataCount];

    /// <summary>Returns the farthest item within a distance behind the given one.</summary>
    private static RacingLineItem GetItemBefore(RacingLineItem item, float maxDistance)
    {
        float passed = item.PositionOffsetFromPreviousItemMagnitude;
        while (passed <= maxDistance && item.PreviousItem is { } previous)
        {
            item = previous;
            passed += previous.PositionOffsetFromPreviousItemMagnitude;
        }
        return item;
    }

    /// <summary>Returns the last item within a distance ahead, but at least the next item.</summary>
    private static RacingLineItem GetItemAfter(RacingLineItem item, float maxDistance)
    {
        RacingLineItem after = item.NextItem ?? item;
        float passed = item.PositionOffsetToNextItemMagnitude + after.PositionOffsetToNextItemMagnitude;
        while (passed <= maxDistance && after.NextItem is { } next)
        {
            after = next;
            passed += next.PositionOffsetToNextItemMagnitude;
        }
        return after;
    }
}
