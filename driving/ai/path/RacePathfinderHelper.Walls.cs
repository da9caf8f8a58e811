using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>Limits the position of a car's centre so that the car doesn't touch the walls.</summary>
public static partial class RacePathfinderHelper
{
    public static float ComputeSafeRacingLineDistancesFromWalls(
        float wallsSafeLeftDistance,
        float wallsSafeRightDistance,
        float distanceToRacingLine
    ) => ComputeSafeRacingLineDistancesFromWalls(wallsSafeLeftDistance, wallsSafeRightDistance, distanceToRacingLine, 1f, 1f);

    /// <param name="totalLeftWidth">
    /// Only used if the road is too narrow. The two total widths then determine where the car drives between the limits.
    /// </param>
    public static float ComputeSafeRacingLineDistancesFromWalls(
        float wallsSafeLeftDistance,
        float wallsSafeRightDistance,
        float distanceToRacingLine,
        float totalLeftWidth,
        float totalRigthWidth
    ) =>
        wallsSafeLeftDistance > wallsSafeRightDistance
            ? Maths.Lerp(wallsSafeRightDistance, wallsSafeLeftDistance, GetRatio(totalLeftWidth, totalLeftWidth + totalRigthWidth))
            : Math.Clamp(distanceToRacingLine, wallsSafeLeftDistance, wallsSafeRightDistance);

    public static float GetSafeRacingLineDistancesFromWalls(
        RacingLineItem item,
        float distanceToRacingLine,
        float vehicleHalfWidth,
        float wallsSafetyDistance
    ) =>
        GetSafeRacingLineDistancesFromWalls(
            item.EffectiveLeftWidth,
            item.EffectiveRightWidth,
            distanceToRacingLine,
            vehicleHalfWidth,
            wallsSafetyDistance
        );

    public static float GetSafeRacingLineDistancesFromWalls(
        float leftWidth,
        float rightWidth,
        float distanceToRacingLine,
        float vehicleHalfWidth,
        float wallsSafetyDistance
    ) => GetSafeRacingLineDistancesFromWalls(leftWidth, rightWidth, distanceToRacingLine, vehicleHalfWidth, wallsSafetyDistance, 1f, 1f);

    public static float GetSafeRacingLineDistancesFromWalls(
        float leftWidth,
        float rightWidth,
        float distanceToRacingLine,
        float vehicleHalfWidth,
        float wallsSafetyDistance,
        float totalLeftWidth,
        float totalRigthWidth
    )
    {
        float room = vehicleHalfWidth + wallsSafetyDistance;
        return ComputeSafeRacingLineDistancesFromWalls(
            room - leftWidth,
            rightWidth - room,
            distanceToRacingLine,
            totalLeftWidth,
            totalRigthWidth
        );
    }

    /// <summary>
    /// Limits a distance from the racing line so that the car stays away from the walls. The car may use the whole road, including the kerbs.
    /// </summary>
    public static float GetTotalSafeRacingLineDistancesFromWalls(
        RacingLineItem item,
        float distanceToRacingLine,
        float vehicleHalfWidth,
        float wallsSafetyDistance
    )
    {
        float left = GetTotalLeftWidth(item);
        float right = GetTotalRightWidth(item);
        return GetSafeRacingLineDistancesFromWalls(left, right, distanceToRacingLine, vehicleHalfWidth, wallsSafetyDistance, left, right);
    }

    /// <summary>Returns how far left and how far right a car can drive if it keeps the given distances to the borders.</summary>
    public static void GetSafeLateralDistances(
        float leftWidth,
        float rightWidth,
        float distanceToLeftBorder,
        float distanceToRightBorder,
        float vehicleHalfWidth,
        float wallsSafetyDistance,
        out float safeLeftDistanceToRacingLine,
        out float safeRightDistanceToRacingLine
    )
    {
        float mostLeft = vehicleHalfWidth - leftWidth + wallsSafetyDistance;
        float mostRight = rightWidth - vehicleHalfWidth - wallsSafetyDistance;
        safeLeftDistanceToRacingLine = ComputeSafeRacingLineDistancesFromWalls(
            mostLeft,
            mostRight,
            MathF.Min(distanceToLeftBorder - leftWidth + vehicleHalfWidth, mostRight)
        );
        safeRightDistanceToRacingLine = ComputeSafeRacingLineDistancesFromWalls(
            mostLeft,
            mostRight,
            MathF.Max(rightWidth - distanceToRightBorder - vehicleHalfWidth, mostLeft)
        );
    }

    /// <param name="isEmergency">Whether the kerbs may be used, too.</param>
    public static void GetSafeLateralDistances(
        RacingLineItem item,
        float distanceToLeftBorder,
        float distanceToRightBorder,
        float vehicleHalfWidth,
        float wallsSafetyDistance,
        out float safeLeftDistanceToRacingLine,
        out float safeRightDistanceToRacingLine,
        bool isEmergency
    ) =>
        GetSafeLateralDistances(
            isEmergency ? GetTotalLeftWidth(item) : item.EffectiveLeftWidth,
            isEmergency ? GetTotalRightWidth(item) : item.EffectiveRightWidth,
            distanceToLeftBorder,
            distanceToRightBorder,
            vehicleHalfWidth,
            wallsSafetyDistance,
            out safeLeftDistanceToRacingLine,
            out safeRightDistanceToRacingLine
        );

    public static void GetTotalSafeLateralDistances(
        RacingLineItem item,
        float distanceToLeftBorder,
        float distanceToRightBorder,
        float vehicleHalfWidth,
        float wallsSafetyDistance,
        out float safeLeftDistanceToRacingLine,
        out float safeRightDistanceToRacingLine
    ) =>
        GetSafeLateralDistances(
            item,
            distanceToLeftBorder,
            distanceToRightBorder,
            vehicleHalfWidth,
            wallsSafetyDistance,
            out safeLeftDistanceToRacingLine,
            out safeRightDistanceToRacingLine,
            isEmergency: true
        );

    /// <summary>
    /// Chooses a distance from the racing line between two limits. If there is enough room, the path keeps the previous node's distance.
    /// </summary>
    /// <param name="isInDanger">Whether there is no room between the limits. The result is then halfway between them.</param>
    public static float ComputeSurroundedTargetRacingLineDistance(
        float lateralCautionDistance,
        float safeLeftDistanceToRacingLine,
        float safeRightDistanceToRacingLine,
        float previousDistanceToRacingLine,
        out bool isInDanger
    )
    {
        const float nearer = 0.7f;
        isInDanger = safeRightDistanceToRacingLine <= safeLeftDistanceToRacingLine;
        if (isInDanger)
            return (safeLeftDistanceToRacingLine + safeRightDistanceToRacingLine) / 2f;
        if (safeLeftDistanceToRacingLine < -lateralCautionDistance && safeRightDistanceToRacingLine > lateralCautionDistance)
            return Math.Clamp(previousDistanceToRacingLine, safeLeftDistanceToRacingLine, safeRightDistanceToRacingLine);
        return Maths.Lerp(
            safeLeftDistanceToRacingLine,
            safeRightDistanceToRacingLine,
            safeRightDistanceToRacingLine < 0f ? nearer : 1f - nearer
        );
    }
}
