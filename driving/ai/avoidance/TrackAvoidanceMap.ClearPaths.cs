namespace Zorvik.Ai;

/// <summary>Finds free stretches of road beside the car. The indices are -1 if there is no such stretch.</summary>
public sealed partial class TrackAvoidanceMap
{
    /// <summary>Finds the nearest free stretch of road on the left.</summary>
    /// <param name="minRightIndex">The left end of the car.</param>
    /// <param name="maxRightIndex">The right end of the car.</param>
    /// <param name="minPathWidthOffset">Minimum width of the stretch, in cells. A stretch that ends at the edge of the road may be narrower.</param>
    /// <param name="maxClearPathRepulsion">
    /// Limit for weak repulsion. If all repulsion between the left edge and the car is weaker, the stretch begins at the edge of the road and ends
    /// before the first cell with the strongest repulsion. If that cell is at the edge, or if there is no repulsion, the stretch ends at the car.
    /// </param>
    public bool GetClosestLeftClearPath(
        int minRightIndex,
        int maxRightIndex,
        int minPathWidthOffset,
        float maxClearPathRepulsion,
        out int leftPathRightIndex,
        out int leftPathLeftIndex
    )
    {
        leftPathRightIndex = -1;
        leftPathLeftIndex = -1;
        float highest = GetMaxRepulsion(maxRightIndex);
        int from = Math.Max(minRightIndex, _roadStartIndex);
        int end = Math.Min(maxRightIndex, _roadEndIndex);
        if (from >= end)
            return false;
        for (int i = _roadStartIndex; i <= end && IsClear(i, highest); i++)
            from = i;
        if (highest != 0f && maxClearPathRepulsion <= highest)
            return FindLeftStretch(from, _roadStartIndex, minPathWidthOffset, highest, out leftPathRightIndex, out leftPathLeftIndex);
        leftPathRightIndex = from;
        leftPathLeftIndex = _roadStartIndex;
        return true;
    }

    public bool GetClosestRightClearPath(
        int minLeftIndex,
        int maxLeftIndex,
        int minPathWidthOffset,
        float maxClearPathRepulsion,
        out int righPathLeftIndex,
        out int rightPathRightIndex
    )
    {
        righPathLeftIndex = -1;
        rightPathRightIndex = -1;
        float highest = GetMaxRepulsion(maxLeftIndex);
        int from = Math.Min(maxLeftIndex, _roadEndIndex);
        if (Math.Max(minLeftIndex, _roadStartIndex) >= from)
            return false;
        for (int i = from; i >= _roadStartIndex && IsClear(i, highest); i--)
            from = i;
        if (highest != 0f && maxClearPathRepulsion <= highest)
            return FindRightStretch(from, _roadEndIndex, minPathWidthOffset, highest, out righPathLeftIndex, out rightPathRightIndex);
        righPathLeftIndex = from;
        rightPathRightIndex = _roadEndIndex;
        return true;
    }

    /// <summary>Returns the room for overtaking on each side, in metres; 0 for none.</summary>
    /// <param name="leftPathBorderOffset">Metres from the free stretch on the left to the opposite edge of the road.</param>
    /// <param name="rightPathBorderOffset">Metres from the free stretch on the right to the opposite edge of the road.</param>
    public bool FindClearPathForOvertaking(
        float vehicleWidth,
        Vector3 position,
        float maxClearRepulsion,
        out float leftWidth,
        out float leftPathBorderOffset,
        out float rightWidth,
        out float rightPathBorderOffset
    )
    {
        GetIndexRoadRange(position, vehicleWidth / 2f, out int start, out int end);
        int cells = GetRoundedIndexOffsetFromDistance(vehicleWidth);
        bool isLeft = GetClosestLeftClearPath(start, end, cells, maxClearRepulsion, out int leftEnd, out int leftStart);
        bool isRight = GetClosestRightClearPath(start, end, cells, maxClearRepulsion, out int rightStart, out int rightEnd);
        if (isLeft && isRight)
        {
            // Don't count the same stretch twice.
            if (leftStart == end && leftStart == rightStart)
                isLeft = false;
            else if (rightEnd == start && leftEnd == start)
                isRight = false;
        }
        leftWidth = isLeft ? GetDistanceFromIndexOffset(leftEnd - leftStart) : 0f;
        leftPathBorderOffset = isLeft ? GetDistanceFromIndexOffset(_roadEndIndex - leftEnd) : 0f;
        rightWidth = isRight ? GetDistanceFromIndexOffset(rightEnd - rightStart) : 0f;
        rightPathBorderOffset = isRight ? GetDistanceFromIndexOffset(rightStart - _roadStartIndex) : 0f;
        return isLeft || isRight;
    }

    /// <summary>
    /// Measures the free width on each side while another car is alongside, in metres. -1 means that the other car is squeezed against the wall.
    /// </summary>
    public bool FindClearPathNoOvertaking(
        float vehicleWidth,
        float lateralDangerDistance,
        float wallsSafetyDistance,
        Vector3 position,
        out float clearLeftWidth,
        out float clearRightWidth
    )
    {
        clearLeftWidth = 0f;
        clearRightWidth = 0f;
        int center = GetRoundedIndexFromPosition(position);
        int around = GetRoundedIndexOffsetFromDistance(vehicleWidth / 2f + lateralDangerDistance);
        int start = Math.Max(0, center - around);
        int end = Math.Min(_mapResolution - 1, center + around);
        if (!HasLateralObstacle(start, end))
            return false;
        int cells = GetRoundedIndexOffsetFromDistance(vehicleWidth);
        float safety = vehicleWidth + lateralDangerDistance + wallsSafetyDistance;
        bool isLeft = GetLeftLateralClearPath(start, end, cells, out int leftEnd, out int leftStart);
        if (isLeft)
            clearLeftWidth = GetDistanceFromIndexOffset(leftEnd - leftStart);
        else if (IsLeftLateraltOpponentInDanger(start, safety))
            clearLeftWidth = -1f;
        bool isRight = GetRightLateralClearPath(start, end, cells, out int rightStart, out int rightEnd);
        if (isRight)
            clearRightWidth = GetDistanceFromIndexOffset(rightEnd - rightStart);
        else if (IsRightLateraltOpponentInDanger(end, safety))
            clearRightWidth = -1f;
        return isLeft || isRight;
    }

    /// <summary>Finds a path past the cars alongside, ignoring all others.</summary>
    public bool GetLeftLateralClearPath(
        int minRightIndex,
        int maxRightIndex,
        int minPathWidthOffset,
        out int leftPathRightIndex,
        out int leftPathLeftIndex
    )
    {
        int from = minRightIndex;
        while (from < maxRightIndex && !_lateralObstacleMap[from + 1])
            from++;
        return FindLeftStretch(from, 0, minPathWidthOffset, repulsion: null, out leftPathRightIndex, out leftPathLeftIndex);
    }

    public bool GetRightLateralClearPath(
        int minLeftIndex,
        int maxLeftIndex,
        int minPathWidthOffset,
        out int righPathLeftIndex,
        out int rightPathRightIndex
    )
    {
        int from = maxLeftIndex;
        for (int i = maxLeftIndex; i >= minLeftIndex && !_lateralObstacleMap[i]; i--)
            from = i;
        return FindRightStretch(
            from,
            _mapResolution - 1,
            minPathWidthOffset,
            repulsion: null,
            out righPathLeftIndex,
            out rightPathRightIndex
        );
    }

    /// <summary>Returns whether a car alongside on the left has too little room.</summary>
    public bool IsLeftLateraltOpponentInDanger(int offsetFromLeft, float safetyDistance) =>
        safetyDistance > GetDistanceFromIndexOffset(offsetFromLeft) && HasLateralObstacle(0, offsetFromLeft - 1);

    public bool IsRightLateraltOpponentInDanger(int offsetFromLeft, float safetyDistance) =>
        safetyDistance > GetDistanceFromIndexOffset(_mapResolution - 1 - offsetFromLeft)
        && HasLateralObstacle(offsetFromLeft + 1, _mapResolution - 1);

    private bool FindLeftStretch(int from, int to, int cells, float? repulsion, out int right, out int left)
    {
        right = -1;
        left = -1;
        for (int i = from; i >= to; i--)
        {
            bool isClear = IsClear(i, repulsion);
            if (right < 0)
            {
                if (isClear)
                    right = i;
            }
            else if (!isClear)
            {
                if (right - i + 1 >= cells)
                {
                    left = i + 1;
                    return true;
                }
                right = -1;
            }
        }
        if (right >= 0)
            left = to;
        return right >= 0;
    }

    private bool FindRightStretch(int from, int to, int cells, float? repulsion, out int left, out int right)
    {
        right = -1;
        left = -1;
        for (int i = from; i <= to; i++)
        {
            bool isClear = IsClear(i, repulsion);
            if (left < 0)
            {
                if (isClear)
                    left = i;
            }
            else if (!isClear)
            {
                if (i - left - 1 >= cells)
                {
                    right = i - 1;
                    return true;
                }
                left = -1;
            }
        }
        if (left >= 0)
            right = to;
        return left >= 0;
    }

    /// <param name="repulsion">Cells with less repulsion are clear. If null, only cars alongside block a cell.</param>
    private bool IsClear(int cell, float? repulsion) =>
        repulsion is { } tooMuch ? _repulsionMap[cell] < tooMuch : !_lateralObstacleMap[cell];

    private bool HasLateralObstacle(int from, int to)
    {
        for (int i = from; i <= to; i++)
            if (_lateralObstacleMap[i])
                return true;
        return false;
    }

    private float GetMaxRepulsion(int to)
    {
        float highest = 0f;
        for (int i = 0; i <= to; i++)
            highest = MathF.Max(highest, _repulsionMap[i]);
        return highest;
    }
}
