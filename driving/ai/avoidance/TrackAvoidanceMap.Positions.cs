/*
 * Turns the state of the map's cells into points in the world that a driver can steer towards.
 * Overtaking measures a clear corridor on the chosen side, whereas blocking scans from the car's
 * own cell towards the target and stops at the first lateral obstacle. Both work with cell indices
 * and convert the result through GetPositionFromMapIndex at the end. The map must be placed with
 * ComputeBounds, and its obstacles marked, before a search.
 */
namespace Zorvik.Ai;

/// <summary>Finds positions to aim at. They are corrected by the car's movement since the map was placed.</summary>
public sealed partial class TrackAvoidanceMap
{
    /// <param name="overtakingSide">Negative for the left.</param>
    /// <param name="previousBoundsUpdatePosition">The car's position when the map was placed.</param>
    /// <param name="corridorDistanceFromOppositeBorder">The distance from the corridor to the edge of the road beyond the overtaken car.</param>
    public bool GetOvertakingPosition(
        Vector3 position,
        float overtakingSide,
        float vehicleWidth,
        float lateralCautionDistance,
        Vector3 previousBoundsUpdatePosition,
        float maxClearPathRepulsion,
        out Vector3 overtakingPosition,
        out float corridorWidth,
        out float corridorDistanceFromOppositeBorder
    )
    {
        GetIndexRoadRange(position, vehicleWidth / 2f, out int start, out int end);
        int cells = GetRoundedIndexOffsetFromDistance(vehicleWidth);
        // The search is only given the car's width, so a path that it finds can still fail the
        // check against this larger need.
        float need = vehicleWidth + lateralCautionDistance;
        int toMiddle = GetRoundedIndexOffsetFromDistance(need / 2f);
        int target = -1;
        corridorWidth = 0f;
        corridorDistanceFromOppositeBorder = 0f;
        if (overtakingSide < 0f)
        {
            if (GetClosestLeftClearPath(start, end, cells, maxClearPathRepulsion, out int right, out int left))
            {
                corridorWidth = GetDistanceFromIndexOffset(right - left);
                corridorDistanceFromOppositeBorder = GetDistanceFromIndexOffset(_mapResolution - right - 1) - _additionalBorderWidth;
                // Aims half the needed width inside the corridor's right edge, not at its middle.
                // With cells of 0.25 m, a need of 3 m gives 6 cells, so right = 30 leads to cell
                // 24.
                target = right - toMiddle;
            }
        }
        else if (GetClosestRightClearPath(start, end, cells, maxClearPathRepulsion, out int left, out int right))
        {
            corridorWidth = GetDistanceFromIndexOffset(right - left);
            corridorDistanceFromOppositeBorder = GetDistanceFromIndexOffset(left) - _additionalBorderWidth;
            target = left + toMiddle;
        }
        // The target is still -1 if no path was found. A corridor that is too narrow also fails,
        // and its measurements are then cleared.
        if (target >= 0 && corridorWidth >= need)
        {
            // The index belongs to the last placement, so the car's movement since then is added
            // to the point, both sideways and forward.
            overtakingPosition = GetPositionFromMapIndex(target, position - previousBoundsUpdatePosition);
            return true;
        }
        overtakingPosition = Vector3.Zero;
        corridorWidth = 0f;
        corridorDistanceFromOppositeBorder = 0f;
        return false;
    }

    /// <summary>Finds the position in which the car blocks a car behind it.</summary>
    public bool GetBlockingPosition(
        Vector3 position,
        Vector3 positionToBlock,
        float vehicleWidth,
        float lateralCautionDistance,
        float wallsSafetyDistance,
        Vector3 previousBoundsUpdatePosition,
        out Vector3 blockingPosition
    )
    {
        // A projection of exactly 0 counts as right.
        float side = Vector3.Dot(positionToBlock - position, _rightDirection);
        int vehicle = GetRoundedIndexFromPosition(position);
        int target = GetRoundedIndexFromPosition(positionToBlock);
        int found;
        bool isFound =
            side < 0f
                ? GetClosestPositionToLeftTarget(vehicle, target, vehicleWidth / 2f, lateralCautionDistance, wallsSafetyDistance, out found)
                : GetClosestPositionToRightTarget(
                    vehicle,
                    target,
                    vehicleWidth / 2f,
                    lateralCautionDistance,
                    wallsSafetyDistance,
                    out found
                );
        blockingPosition = isFound ? GetPositionFromMapIndex(found, position - previousBoundsUpdatePosition) : Vector3.Zero;
        return isFound;
    }

    /// <summary>Finds the reachable cell that is closest to a target on the left. Returns false if the driver can't get close enough.</summary>
    public bool GetClosestPositionToLeftTarget(
        int vehicleIndex,
        int targetIndex,
        float vehicleHalfWidth,
        float lateralDangerDistance,
        float wallsSafetyDistance,
        out int closestFoundIndex
    )
    {
        int lowest = Math.Max(GetRoundedIndexOffsetFromDistance(vehicleHalfWidth + wallsSafetyDistance), targetIndex);
        int reachable = targetIndex;
        for (int i = vehicleIndex; i >= lowest; i--)
        {
            if (!_lateralObstacleMap[i])
                continue;
            // Keeps the danger distance from the obstacle, but doesn't go back past the car's own
            // cell. From cell 20 with a distance of 2 cells, an obstacle at 12 gives 15; an
            // obstacle at 19 gives 20, not 22.
            reachable = Math.Min(vehicleIndex, i + 1 + GetRoundedIndexOffsetFromDistance(lateralDangerDistance));
            break;
        }
        return IsClose(targetIndex, reachable, vehicleHalfWidth, out closestFoundIndex);
    }

    public bool GetClosestPositionToRightTarget(
        int vehicleIndex,
        int targetIndex,
        float vehicleHalfWidth,
        float lateralDangerDistance,
        float wallsSafetyDistance,
        out int closestFoundIndex
    )
    {
        // The wall margin caps the target: with 100 cells and a margin of 6, a target of 95
        // becomes 93. If the car is already beyond that cell, the loop doesn't run.
        int highest = Math.Min(targetIndex, _mapResolution - 1 - GetRoundedIndexOffsetFromDistance(vehicleHalfWidth + wallsSafetyDistance));
        int reachable = highest;
        for (int i = vehicleIndex; i <= highest; i++)
        {
            if (!_lateralObstacleMap[i])
                continue;
            reachable = Math.Max(vehicleIndex, i - 1 - GetRoundedIndexOffsetFromDistance(lateralDangerDistance));
            break;
        }
        return IsClose(targetIndex, reachable, vehicleHalfWidth, out closestFoundIndex);
    }

    /// <param name="deltaPos">The car's movement since the map was placed.</param>
    public Vector3 GetPositionFromMapIndex(int mapIndex, Vector3 deltaPos) =>
        _leftPosition
        + _rightDirection * (GetDistanceFromIndexOffset(mapIndex) + Vector3.Dot(deltaPos, _rightDirection))
        + _previousUpdateItemForward * Vector3.Dot(deltaPos, _previousUpdateItemForward);

    private bool IsClose(int target, int reachable, float vehicleHalfWidth, out int found)
    {
        // The limit itself fails: 1 m at 0.25 m per cell is 4 cells, so a difference of 3 passes
        // and 4 doesn't.
        bool isClose = Math.Abs(target - reachable) < GetRoundedIndexOffsetFromDistance(vehicleHalfWidth);
        found = isClose ? reachable : -1;
        return isClose;
    }
}
