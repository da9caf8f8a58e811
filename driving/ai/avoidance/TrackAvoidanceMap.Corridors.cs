/*
 * Turns the cell maps of this class into a corridor around a reference range of cells. The
 * FindPathCorridor overloads differ in how they take that range and in whether they return one
 * corridor or two. All of them end in FindCorridor, which lets FindCell walk outwards from both
 * ends of the range and converts the cells it meets to distances. The maps are only read here, so
 * they and the vehicle bounds must be up to date before a call.
 */
namespace Zorvik.Ai;

/// <summary>
/// Finds the free road between the nearest cars on both sides. The results are distances from the borders of the road; 0 for a side without cars.
/// </summary>
public sealed partial class TrackAvoidanceMap
{
    /// <param name="minObstacleAvoidance">Cells with more repulsion are occupied.</param>
    /// <param name="lateralAvoidance">Whether a car is alongside. Then only such cars count.</param>
    public bool FindPathCorridor(
        Vector3 referencePosition,
        float halfVehicleWidth,
        float minObstacleAvoidance,
        out float distanceFromLeftBorder,
        out float distanceFromRightBorder,
        out bool lateralAvoidance
    )
    {
        GetIndexRoadRange(referencePosition, halfVehicleWidth, out int left, out int right);
        return FindPathCorridor(
            left,
            right,
            minObstacleAvoidance,
            out distanceFromLeftBorder,
            out distanceFromRightBorder,
            out lateralAvoidance
        );
    }

    public bool FindPathCorridor(
        float racingLineDistance,
        float halfVehicleWidth,
        float minObstacleAvoidance,
        out float distanceFromLeftBorder,
        out float distanceFromRightBorder,
        out bool lateralAvoidance
    )
    {
        GetIndexRoadRange(racingLineDistance, halfVehicleWidth, out int left, out int right);
        // Binds to the overload with cell indices only because left and right are int. As floats
        // they would select this same method again, and it would recurse without end.
        return FindPathCorridor(
            left,
            right,
            minObstacleAvoidance,
            out distanceFromLeftBorder,
            out distanceFromRightBorder,
            out lateralAvoidance
        );
    }

    /// <summary>Finds the free road around the driver's own car.</summary>
    public bool FindPathCorridor(
        float minObstacleAvoidance,
        out float distanceFromLeftBorder,
        out float distanceFromRightBorder,
        out bool lateralAvoidance
    ) =>
        FindPathCorridor(
            _vehicleBoundsStartIndex,
            _vehicleBoundsEndIndex,
            minObstacleAvoidance,
            out distanceFromLeftBorder,
            out distanceFromRightBorder,
            out lateralAvoidance
        );

    public bool FindPathCorridor(
        int referenceLeftIndex,
        int referenceRightIndex,
        float minObstacleAvoidance,
        out float distanceFromLeftBorder,
        out float distanceFromRightBorder,
        out bool lateralAvoidance
    )
    {
        lateralAvoidance = FindLateralPathCorridor(
            referenceLeftIndex,
            referenceRightIndex,
            out distanceFromLeftBorder,
            out distanceFromRightBorder
        );
        // Reached only if no car alongside limits the road. Both distances are 0 by then and are
        // overwritten by the wider search.
        return lateralAvoidance
            || FindForwardPathCorridor(
                referenceLeftIndex,
                referenceRightIndex,
                minObstacleAvoidance,
                out distanceFromLeftBorder,
                out distanceFromRightBorder
            );
    }

    /// <summary>Finds the free road between the cars alongside, and the free road between all cars.</summary>
    public bool FindPathCorridor(
        float minObstacleAvoidance,
        out float lateralDistanceFromLeftBorder,
        out float lateralDistanceFromRightBorder,
        out float distanceFromLeftBorder,
        out float distanceFromRightBorder
    ) =>
        FindPathCorridor(
            _vehicleBoundsStartIndex,
            _vehicleBoundsEndIndex,
            minObstacleAvoidance,
            out lateralDistanceFromLeftBorder,
            out lateralDistanceFromRightBorder,
            out distanceFromLeftBorder,
            out distanceFromRightBorder
        );

    /// <summary>
    /// Joins the two searches with | instead of ||, because both must run: the second one sets the
    /// last two distances even if the first has already succeeded.
    /// </summary>
    public bool FindPathCorridor(
        int referenceLeftIndex,
        int referenceRightIndex,
        float minObstacleAvoidance,
        out float lateralDistanceFromLeftBorder,
        out float lateralDistanceFromRightBorder,
        out float distanceFromLeftBorder,
        out float distanceFromRightBorder
    ) =>
        FindLateralPathCorridor(
            referenceLeftIndex,
            referenceRightIndex,
            out lateralDistanceFromLeftBorder,
            out lateralDistanceFromRightBorder
        )
        | FindForwardPathCorridor(
            referenceLeftIndex,
            referenceRightIndex,
            minObstacleAvoidance,
            out distanceFromLeftBorder,
            out distanceFromRightBorder
        );

    /// <summary>
    /// No repulsion exceeds positive infinity, so the repulsion test in FindCell can't succeed and
    /// only the cells of cars alongside count as blocked.
    /// </summary>
    public bool FindLateralPathCorridor(
        int referenceLeftIndex,
        int referenceRightIndex,
        out float distanceFromLeftBorder,
        out float distanceFromRightBorder
    ) =>
        FindCorridor(
            referenceLeftIndex,
            referenceRightIndex,
            float.PositiveInfinity,
            out distanceFromLeftBorder,
            out distanceFromRightBorder
        );

    /// <summary>
    /// Cars alongside block cells here too, whatever limit is passed, because FindCell checks them
    /// before it compares the repulsion.
    /// </summary>
    public bool FindForwardPathCorridor(
        int referenceLeftIndex,
        int referenceRightIndex,
        float minObstacleAvoidance,
        out float distanceFromLeftBorder,
        out float distanceFromRightBorder
    ) =>
        FindCorridor(
            referenceLeftIndex,
            referenceRightIndex,
            minObstacleAvoidance,
            out distanceFromLeftBorder,
            out distanceFromRightBorder
        );

    /// <summary>
    /// With 20 cells and a reference range from 8 to 11, blocked cells at 4 and 15 give 4 cells on
    /// the left and 20 - 15 = 5 on the right, before the extra border is subtracted.
    /// </summary>
    private bool FindCorridor(int left, int right, float tolerated, out float distanceFromLeftBorder, out float distanceFromRightBorder)
    {
        int last = _mapResolution - 1;
        int leftObstacle = FindCell(left, -1, isObstacle: true, tolerated);
        // If a car overlaps the driver's left side, the free road begins to the right of that car.
        if (leftObstacle == left)
            leftObstacle = FindCell(left, 1, isObstacle: false, tolerated);
        int rightObstacle = FindCell(right, 1, isObstacle: true, tolerated);
        if (rightObstacle == right)
            rightObstacle = FindCell(right, -1, isObstacle: false, tolerated);
        // A right result of 0 means that the right end was blocked and the walk to the left found
        // only the outermost cell free. The left distance is then dropped. The next line does the
        // same for the last cell.
        distanceFromLeftBorder = leftObstacle >= 0 && rightObstacle != 0 ? GetDistanceToBorder(leftObstacle) : 0f;
        distanceFromRightBorder = rightObstacle >= 0 && leftObstacle != last ? GetDistanceToBorder(_mapResolution - rightObstacle) : 0f;
        // Derived from the distances, not from the cells, so a negative distance also counts as a
        // result.
        return distanceFromLeftBorder != 0f || distanceFromRightBorder != 0f;
    }

    /// <summary>
    /// The cells are counted from the end of the map, so the extra border is taken off to measure
    /// from the road's border. The result is capped at the track width but has no lower limit: it
    /// is negative for a cell within the extra border.
    /// </summary>
    private float GetDistanceToBorder(int cells) => MathF.Min(_trackWidth, GetDistanceFromIndexOffset(cells) - _additionalBorderWidth);

    /// <returns>-1 if there is none.</returns>
    private int FindCell(int from, int step, bool isObstacle, float tolerated)
    {
        // The start cell is tested first, which is how FindCorridor recognises an overlap: it gets
        // its own start index back. A start outside the map skips the loop and gives -1.
        for (int i = from; i >= 0 && i < _mapResolution; i += step)
        {
            // Repulsion equal to the limit still counts as free.
            bool isBlocked = _lateralObstacleMap[i] || _repulsionMap[i] > tolerated;
            if (isBlocked == isObstacle)
                return i;
        }
        return -1;
    }
}
