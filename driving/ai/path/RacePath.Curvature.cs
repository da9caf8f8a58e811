using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Computes the radii of bends on the racing line and on the driver's path. Radii are positive to the right.</summary>
public sealed partial class RacePath
{
    /// <summary>Returns the smallest radius of a stretch; <see cref="float.MaxValue"/> for one without length.</summary>
    /// <param name="stopOnBrakingPoint">Whether to stop at the next braking point, which belongs to another bend.</param>
    public static float GetRacingLineMinAbsCurvatureRadius(RacingLineItem racingLineItem, float distance, bool stopOnBrakingPoint)
    {
        float least = float.MaxValue;
        float passed = 0f;
        for (RacingLineItem? item = racingLineItem; item is not null && passed < distance; item = item.NextItem)
        {
            if (stopOnBrakingPoint && item.IsBrakingPoint && item != racingLineItem)
                break;
            least = MathF.Min(least, MathF.Abs(item.CurvatureRadius));
            passed += item.PositionOffsetToNextItemMagnitude;
            if (item.PositionOffsetToNextItemMagnitude <= 0f)
                break;
        }
        return least;
    }

    public static float GetRacingLineMinAbsCurvatureRadius(RacingLineAnalyzer analyzer, float distance) =>
        GetRacingLineMinAbsCurvatureRadius(analyzer.NearestItem!, distance, stopOnBrakingPoint: false);

    /// <summary>
    /// Finds the smallest radius to the right (positive) and to the left (negative). If there is no bend to the right, the value for that side is
    /// <see cref="float.MaxValue"/>. For the left, it is <see cref="float.MinValue"/>.
    /// </summary>
    public static void GetRacingLineMinAbsCurvatureRadius(
        RacingLineItem racingLineItem,
        float distance,
        out float minPositiveCurvatureRadius,
        out float maxNegativeCurvatureRadius
    ) => GetRacingLineMinCurvatureRadius(racingLineItem, distance, out minPositiveCurvatureRadius, out maxNegativeCurvatureRadius);

    /// <summary>Finds the smallest radius to each side, and returns the last item of the stretch.</summary>
    public static RacingLineItem GetRacingLineMinCurvatureRadius(
        RacingLineItem racingLineItem,
        float distance,
        out float positiveMinCurvatureRadius,
        out float negativeMaxCurvatureRadius
    )
    {
        positiveMinCurvatureRadius = float.MaxValue;
        negativeMaxCurvatureRadius = float.MinValue;
        RacingLineItem last = racingLineItem;
        float passed = 0f;
        for (RacingLineItem? item = racingLineItem; item is not null && passed < distance; item = item.NextItem)
        {
            last = item;
            UpdateMinRadius(item.CurvatureRadius, ref positiveMinCurvatureRadius, ref negativeMaxCurvatureRadius);
            passed += item.PositionOffsetToNextItemMagnitude;
            if (item.PositionOffsetToNextItemMagnitude <= 0f)
                break;
        }
        return last;
    }

    /// <summary>Returns the radius of a bend on the path or on the racing line, whichever is smaller.</summary>
    public float GetBrakingPointMinCurvatureRadiusFromCurve(
        RacePathBrakingPoint brakingPoint,
        RacePathCurveData curveData,
        float wallsSafeDistance
    )
    {
        RacingLineItem startItem = curveData.CurveStartItem!;
        RacingLineItem apexItem = curveData.ApexItem!;
        RacingLineItem endItem = curveData.CurveEndItem!;
        RacingLineItem afterStart = startItem.NextItem ?? startItem;
        float onLine = GetCurvatureRadius(
            startItem.Position,
            apexItem.Position,
            endItem.Position,
            afterStart.Position - startItem.Position
        );
        if (brakingPoint.BrakingPointPathNodeIndex < 0)
            return onLine;

        float aside = GetLateralOffset(brakingPoint.BrakingPointPathNodeIndex);
        bool hasStart = TryGetFirstNodeFromRacingLineItem(startItem, out int startNode, 0);
        bool hasApex = TryGetFirstNodeFromRacingLineItem(apexItem, out int apexNode, startNode);
        Vector3 start = GetPositionBeside(startItem, hasStart ? GetLateralOffset(Math.Max(startNode, Crossed)) : aside);
        Vector3 apex = GetPositionBeside(apexItem, hasApex ? GetLateralOffset(apexNode) : ClampToRoad(apexItem, aside));
        bool hasEnd = TryGetFirstNodeFromRacingLineItem(endItem, out int endNode, apexNode);
        float asideAtApex = apexNode >= 1 ? GetLateralOffset(apexNode) : aside;
        Vector3 end = GetPositionBeside(endItem, hasEnd ? GetLateralOffset(endNode) : ClampToRoad(endItem, asideAtApex));

        bool hasAfterStart = TryGetFirstNodeFromRacingLineItem(afterStart, out int afterNode, startNode);
        Vector3 tangent = GetPositionBeside(afterStart, hasAfterStart ? GetLateralOffset(Math.Max(afterNode, Crossed)) : aside) - start;
        if (tangent.SquareLength < 0.01f && afterNode + 1 < apexNode)
            tangent = _nodes[afterNode + 1]._position - start;
        float onPath = GetCurvatureRadius(start, apex, end, tangent);
        // On the inside of a bend the path may be almost straight, but the car still has to turn. The radius of the racing line then counts.
        return MathF.Abs(onPath) < MathF.Abs(onLine) ? onPath : onLine;
    }

    /// <summary>Returns the radius of the path after a bend.</summary>
    public float GetPostCurveCurvatureRadius(RacePathCurveData curveData, float distanceToCheck)
    {
        RacingLineItem end = curveData.CurveEndItem!;
        Vector3 to = RacePathfinderHelper.GetAfterPathRacingLineItemPosition(end, 0f, distanceToCheck, out RacingLineItem after, out _);
        if (TryGetFirstNodeFromRacingLineItem(after, out int afterNode, 0))
            to = GetPositionBeside(after, GetLateralOffset(afterNode));
        Vector3 from = TryGetFirstNodeFromRacingLineItem(end, out int endNode, 0)
            ? GetPositionBeside(end, GetLateralOffset(endNode))
            : end.Position;
        return RacePathfinderHelper.GetCurvatureRadius(from, to, end.Forward);
    }

    /// <summary>Finds the smallest radius to each side after a braking point. Beyond the end of the path, the racing line counts.</summary>
    public void GetBrakingPointMinCurvatureRadius(
        RacePathBrakingPoint brakingPoint,
        float minCurvatureRadiusDistance,
        out float minPositiveCurvatureRadius,
        out float maxNegativeCurvatureRadius
    )
    {
        int first = brakingPoint.BrakingPointPathNodeIndex;
        int last = _nodesInPath - 1;
        if (first < 0)
        {
            GetRacingLineMinCurvatureRadius(
                brakingPoint.BrakingPointItem!,
                minCurvatureRadiusDistance,
                out minPositiveCurvatureRadius,
                out maxNegativeCurvatureRadius
            );
            return;
        }
        minPositiveCurvatureRadius = float.MaxValue;
        maxNegativeCurvatureRadius = float.MinValue;
        Vector3 start = _nodes[first]._position;
        Vector3 tangent = first > 0 ? GetDirection(first - 1, first) : GetDirection(0, 1);
        float limit = _nodes[first]._distance + minCurvatureRadiusDistance;
        for (int i = first; i <= last; i++)
        {
            float radius =
                _nodes[i]._distance <= limit
                    ? _nodes[i]._minSignedCurvatureRadius
                    : RacePathfinderHelper.GetCurvatureRadius(start, _nodes[Math.Max(0, i - 1)]._position, tangent);
            UpdateMinRadius(radius, ref minPositiveCurvatureRadius, ref maxNegativeCurvatureRadius);
        }

        Vector3 end = _nodes[last]._position;
        if (limit > _nodes[last]._distance && _nodes[last]._racingLineItem!.NextItem is { } beyond)
        {
            end = GetRacingLineMinCurvatureRadius(beyond, limit - _nodes[last]._distance, out float positive, out float negative).Position;
            // Beyond the path, only consider bends to the side on which the path is tighter.
            if (minPositiveCurvatureRadius > -maxNegativeCurvatureRadius)
                maxNegativeCurvatureRadius = MathF.Max(maxNegativeCurvatureRadius, negative);
            else
                minPositiveCurvatureRadius = MathF.Min(minPositiveCurvatureRadius, positive);
        }
        UpdateMinRadius(
            RacePathfinderHelper.GetCurvatureRadius(start, end, tangent),
            ref minPositiveCurvatureRadius,
            ref maxNegativeCurvatureRadius
        );
    }

    private static float GetCurvatureRadius(Vector3 start, Vector3 apex, Vector3 end, Vector3 tangent)
    {
        tangent = tangent.Normalized;
        float toApex = RacePathfinderHelper.GetCurvatureRadius(start, apex, tangent);
        float toEnd = RacePathfinderHelper.GetCurvatureRadius(start, end, tangent);
        float ratio = MathF.Abs(toApex) / MathF.Abs(toEnd);
        return ratio < 1f ? toApex : Maths.Lerp(toApex, toEnd, Utils.ClampedIntervalLerp(ratio, 1f, 10f, 0.75f, 1f));
    }

    private static void UpdateMinRadius(float radius, ref float minPositive, ref float maxNegative)
    {
        if (radius > 0f)
            minPositive = MathF.Min(minPositive, radius);
        else
            maxNegative = MathF.Max(maxNegative, radius);
    }

    private float GetLateralOffset(int nodeIndex) => _nodes[nodeIndex]._signedDistanceToRacingLine;

    private static Vector3 GetPositionBeside(RacingLineItem item, float distance) =>
        RacePathfinderHelper.GetUnclampedPositionFromLateralDeviationDistance(item, 0f, distance);

    private static float ClampToRoad(RacingLineItem item, float distance) =>
        Math.Clamp(distance, -item.EffectiveLeftWidth, item.EffectiveRightWidth);
}
