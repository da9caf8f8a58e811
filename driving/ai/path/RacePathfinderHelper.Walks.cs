using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>Walks a distance in metres along the racing line, at most to the end of an open line.</summary>
public static partial class RacePathfinderHelper
{
    /// <summary>Finds the position of a path's next node. The nodes are closer together where the line is near the inside of a bend.</summary>
    /// <param name="minLength">The minimum distance to the next node.</param>
    /// <param name="maxLength">The usual distance to the next node; negative for a node behind the start.</param>
    /// <param name="innerCurveWidthThreshold">The largest distance from the inner edge of the road that counts as near, in metres.</param>
    /// <param name="innerCurveMaxRadius">Bends with a larger radius are ignored.</param>
    /// <param name="minSignedCurvatureRadius">The radius of the last bend before the node. Without a bend, the radius at the start.</param>
    public static Vector3 GetNextPathNode(
        RacingLineItem startItem,
        float startLerpCoef,
        float minLength,
        float maxLength,
        float innerCurveWidthThreshold,
        float innerCurveMaxRadius,
        out RacingLineItem resultItem,
        out float minSignedCurvatureRadius,
        out float resultLerpCoef,
        out RacingLineItem? nextBrakingPointItem
    )
    {
        minSignedCurvatureRadius = startItem.CurvatureRadius;
        nextBrakingPointItem = startItem.IsBrakingPoint ? startItem.NextItem : null;
        if (maxLength < 0f)
            return GetPreviousPosition(startItem, startLerpCoef, -maxLength, out resultItem, out resultLerpCoef);

        resultItem = startItem;
        float lerpCoef = startLerpCoef;
        float remaining = maxLength;
        float segment = (1f - startLerpCoef) * startItem.PositionOffsetToNextItemMagnitude;
        while (remaining > segment && resultItem.NextItem is { } next)
        {
            if (next.IsBrakingPoint)
                nextBrakingPointItem ??= next;
            float radius = resultItem.CurvatureRadius;
            float absRadius = MathF.Abs(radius);
            if (absRadius < RacingLineItem.MaxCurvatureRadius)
                minSignedCurvatureRadius = radius;
            bool isNarrowCurve =
                absRadius < innerCurveMaxRadius
                && (radius > 0f ? GetTotalRightWidth(resultItem) : GetTotalLeftWidth(resultItem)) < innerCurveWidthThreshold;
            if (isNarrowCurve && resultItem != startItem && maxLength - remaining + segment > minLength)
            {
                remaining = minLength;
                if (segment >= minLength)
                    break;
                remaining -= segment;
                resultItem = next;
                lerpCoef = 0f;
                break;
            }
            remaining -= segment;
            resultItem = next;
            lerpCoef = 0f;
            segment = next.PositionOffsetToNextItemMagnitude;
        }
        return GetPositionAfter(resultItem, lerpCoef, remaining, out resultLerpCoef);
    }

    public static Vector3 GetAfterPathRacingLineItemPosition(RacingLineItem startItem, float startLerpCoef, float maxLength) =>
        GetAfterPathRacingLineItemPosition(startItem, startLerpCoef, maxLength, out _, out _);

    public static Vector3 GetAfterPathRacingLineItemPosition(
        RacingLineItem startItem,
        float startLerpCoef,
        float maxLength,
        out RacingLineItem resultItem,
        out float resultLerpCoef
    )
    {
        resultItem = startItem;
        float lerpCoef = startLerpCoef;
        float remaining = maxLength;
        float segment = (1f - startLerpCoef) * startItem.PositionOffsetToNextItemMagnitude;
        while (remaining > segment && resultItem.NextItem is { } next)
        {
            remaining -= segment;
            resultItem = next;
            lerpCoef = 0f;
            segment = next.PositionOffsetToNextItemMagnitude;
        }
        return GetPositionAfter(resultItem, lerpCoef, remaining, out resultLerpCoef);
    }

    /// <summary>Returns the smallest width of the road on a stretch, and the end of the stretch.</summary>
    public static RacingLineItem GetPathNodeMinTotalWidths(
        RacingLineItem startItem,
        float lerpCoef,
        float maxLength,
        out float minWidth,
        out float resultLerpCoef
    ) => GetMinWidth(startItem, lerpCoef, maxLength, static item => GetTotalWidth(item), out minWidth, out resultLerpCoef);

    /// <summary>Returns the smallest width on one side of the racing line.</summary>
    /// <param name="side">Positive for the right.</param>
    public static RacingLineItem GetPathNodeMinTotalWidths(
        float side,
        RacingLineItem startItem,
        float lerpCoef,
        float maxLength,
        out float minWidth,
        out float resultLerpCoef
    ) =>
        GetMinWidth(
            startItem,
            lerpCoef,
            maxLength,
            side > 0f ? static item => GetTotalRightWidth(item) : static item => GetTotalLeftWidth(item),
            out minWidth,
            out resultLerpCoef
        );

    private static RacingLineItem GetMinWidth(
        RacingLineItem startItem,
        float lerpCoef,
        float maxLength,
        Func<RacingLineItem, float> widthOf,
        out float minWidth,
        out float resultLerpCoef
    )
    {
        minWidth = Lerp(startItem, lerpCoef, widthOf);
        RacingLineItem end = startItem;
        RacingLineItem item = startItem;
        float remaining = maxLength;
        float start = lerpCoef;
        while (remaining > 0f && item.NextItem is { } next)
        {
            end = item;
            remaining -= (1f - start) * item.PositionOffsetToNextItemMagnitude;
            minWidth = MathF.Min(minWidth, widthOf(next));
            item = next;
            start = 0f;
        }
        resultLerpCoef = 1f - Maths.Clamp01(GetRatio(-remaining, end.PositionOffsetToNextItemMagnitude));
        minWidth = MathF.Min(minWidth, Lerp(end, resultLerpCoef, widthOf));
        return end;
    }

    private static Vector3 GetPositionAfter(RacingLineItem item, float lerpCoef, float length, out float resultLerpCoef)
    {
        resultLerpCoef = Math.Clamp(lerpCoef + GetRatio(length, item.PositionOffsetToNextItemMagnitude), -1f, 1f);
        return Vector3.Lerp(item.Position, (item.NextItem ?? item).Position, resultLerpCoef);
    }

    /// <summary>Walks back. The coefficient still counts forwards, from the result's item to the next item.</summary>
    private static Vector3 GetPreviousPosition(
        RacingLineItem startItem,
        float startLerpCoef,
        float length,
        out RacingLineItem resultItem,
        out float resultLerpCoef
    )
    {
        resultItem = startItem;
        float fromItem = startLerpCoef * startItem.PositionOffsetToNextItemMagnitude - length;
        while (fromItem < 0f && resultItem.PreviousItem is { } previous)
        {
            resultItem = previous;
            fromItem += previous.PositionOffsetToNextItemMagnitude;
        }
        return GetPositionAfter(resultItem, 0f, MathF.Max(0f, fromItem), out resultLerpCoef);
    }

    private static float GetRatio(float part, float whole) => whole > 0f ? part / whole : 0f;
}
