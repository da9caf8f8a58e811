using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>The width of the road that drivers may use: with the kerbs, but without the grass beside them.</summary>
public static partial class RacePathfinderHelper
{
    /// <summary>The width of the kerb on each side, in metres.</summary>
    public const float KerbWidth = 1.25f;

    public static float GetLeftRoadSideWidth(RacingLineItem item) => MathF.Min(KerbWidth, item.LeftRoadSideWidth);

    public static float GetRightRoadSideWidth(RacingLineItem item) => MathF.Min(KerbWidth, item.RightRoadSideWidth);

    // The widths from the racing line to the outer edges of the kerbs, and their sum.
    public static float GetTotalLeftWidth(RacingLineItem item) => item.LeftWidth + GetLeftRoadSideWidth(item);

    public static float GetTotalRightWidth(RacingLineItem item) => item.RightWidth + GetRightRoadSideWidth(item);

    public static float GetTotalWidth(RacingLineItem item) => GetTotalLeftWidth(item) + GetTotalRightWidth(item);

    /// <summary>Returns the outermost point that drivers may use.</summary>
    public static Vector3 GetExtremeLeftPosition(RacingLineItem item) => item.LeftPosition - item.Right * GetLeftRoadSideWidth(item);

    public static Vector3 GetExtremeRightPosition(RacingLineItem item) => item.RightPosition + item.Right * GetRightRoadSideWidth(item);

    public static Vector3 GetExtremeLeftPosition(RacingLineItem item, float lerpCoef)
    {
        GetSegment(item, lerpCoef, out RacingLineItem from, out RacingLineItem to, out float share);
        return Vector3.Lerp(GetExtremeLeftPosition(from), GetExtremeLeftPosition(to), share);
    }

    public static Vector3 GetExtremeRightPosition(RacingLineItem item, float lerpCoef)
    {
        GetSegment(item, lerpCoef, out RacingLineItem from, out RacingLineItem to, out float share);
        return Vector3.Lerp(GetExtremeRightPosition(from), GetExtremeRightPosition(to), share);
    }

    public static float GetTotalLeftWidth(RacingLineItem item, float lerpCoef) => Lerp(item, lerpCoef, static at => GetTotalLeftWidth(at));

    public static float GetTotalRightWidth(RacingLineItem item, float lerpCoef) =>
        Lerp(item, lerpCoef, static at => GetTotalRightWidth(at));

    public static float GetTotalWidth(RacingLineItem item, float lerpCoef) => Lerp(item, lerpCoef, static at => GetTotalWidth(at));

    public static float GetLeftRoadSideWidth(RacingLineItem item, float lerpCoef) =>
        Lerp(item, lerpCoef, static at => GetLeftRoadSideWidth(at));

    public static float GetRightRoadSideWidth(RacingLineItem item, float lerpCoef) =>
        Lerp(item, lerpCoef, static at => GetRightRoadSideWidth(at));

    public static void GetLerpedItemTotalWidths(RacingLineItem item, float lerpCoef, out float totalRightWidth, out float totalLeftWidth)
    {
        totalRightWidth = GetTotalRightWidth(item, lerpCoef);
        totalLeftWidth = GetTotalLeftWidth(item, lerpCoef);
    }

    /// <summary>Returns the width of the road without the kerbs, to the right and left of the racing line.</summary>
    public static void GetLerpedItemWidths(RacingLineItem item, float lerpCoef, out float rightWidth, out float leftWidth)
    {
        rightWidth = Lerp(item, lerpCoef, static at => at.RightWidth);
        leftWidth = Lerp(item, lerpCoef, static at => at.LeftWidth);
    }

    /// <summary>Returns how far a car's centre can be to the right and to the left of the racing line.</summary>
    public static void GetLerpedItemEffectiveWidths(RacingLineItem item, float lerpCoef, out float rightWidth, out float leftWidth)
    {
        rightWidth = Lerp(item, lerpCoef, static at => at.EffectiveRightWidth);
        leftWidth = Lerp(item, lerpCoef, static at => at.EffectiveLeftWidth);
    }

    /// <summary>Returns -1 for a position beyond the left edge of the road, otherwise 1.</summary>
    public static float GetRoadSide(Vector3 position, RacingLineItem item) =>
        Maths.Sign(Vector3.Dot(position - GetExtremeLeftPosition(item), item.Right));

    public static bool IsOffRoad(RacingLineItem racingLineItem, float distanceFromRacingLine) =>
        distanceFromRacingLine < -GetTotalLeftWidth(racingLineItem) || distanceFromRacingLine > GetTotalRightWidth(racingLineItem);

    public static bool IsPathTooNarrow(RacingLineItem item, float vehicleHalfWidth, float wallsAdditionalSafetyDistance) =>
        GetTotalWidth(item) < 2f * (vehicleHalfWidth + wallsAdditionalSafetyDistance);

    public static bool IsEffectivePathTooNarrow(RacingLineItem item, float vehicleHalfWidth, float wallsAdditionalSafetyDistance) =>
        item.EffectiveWidth < 2f * (vehicleHalfWidth + wallsAdditionalSafetyDistance);

    private static float Lerp(RacingLineItem item, float lerpCoef, Func<RacingLineItem, float> valueOf)
    {
        GetSegment(item, lerpCoef, out RacingLineItem from, out RacingLineItem to, out float share);
        return Maths.Lerp(valueOf(from), valueOf(to), share);
    }
}
