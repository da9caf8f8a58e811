/*
 * Turns the ranges of other cars into repulsion and lateral obstacle cells. SetRepulsion only
 * stores a car's range; ComputeRepulsionMap later merges the stored ranges into the cells, and
 * FillGaps works on that merged result. Since merging only raises what the cells hold,
 * ResetRepulsion has to come first in each round. GetLateralOpponents reads the stored ranges
 * directly, not the cells.
 */
namespace Zorvik.Ai;

/// <summary>Marks the cells that other cars occupy.</summary>
public sealed partial class TrackAvoidanceMap
{
    // The boxes of the other cars. Nothing reads them.
    private Bounds[] _vehicleBounds = [];
    private Matrix4x4[] _vehicleBoundsMatrices = [];
    private int _vehicleBoundsCount;

    public void InitOpponents(int opponentsCount) => _opponentsData = new TrackAvoidanceMapOpponentData[opponentsCount];

    public void InitVehicleBounds(int opponentsCount)
    {
        _vehicleBounds = new Bounds[opponentsCount];
        _vehicleBoundsMatrices = new Matrix4x4[opponentsCount];
    }

    /// <returns>The index of the box.</returns>
    public int AddVehicleBounds(Bounds bounds, Matrix4x4 matrix)
    {
        _vehicleBounds[_vehicleBoundsCount] = bounds;
        _vehicleBoundsMatrices[_vehicleBoundsCount] = matrix;
        return _vehicleBoundsCount++;
    }

    /// <summary>
    /// The stored ranges survive this, so a car whose slot isn't set again is projected again by
    /// the next ComputeRepulsionMap.
    /// </summary>
    public void ResetRepulsion()
    {
        Array.Clear(_repulsionMap);
        Array.Clear(_lateralObstacleMap);
        if (IAiManager.DebugAI)
            _vehicleBoundsCount = 0;
    }

    public void SetRepulsion(int startIndex, int endIndex, float repulsionForce, bool isLateralObstacle, int opponentIndex) =>
        _opponentsData[opponentIndex] = new TrackAvoidanceMapOpponentData
        {
            _repulsionStartIndex = startIndex,
            _repulsionEndIndex = endIndex,
            _repulsionInfluence = repulsionForce,
            _isLateralOpponent = isLateralObstacle,
        };

    /// <summary>Projects all cars on the map. Where several occupy a cell, the strongest repulsion counts.</summary>
    public void ComputeRepulsionMap()
    {
        for (int i = _opponentsData.Length - 1; i >= 0; i--)
        {
            ref readonly TrackAvoidanceMapOpponentData data = ref _opponentsData[i];
            // The stored end is the last occupied cell, hence the + 1 for the exclusive end.
            if (data._repulsionInfluence > 0f)
                ProjectRepulsion(data._repulsionStartIndex, data._repulsionEndIndex + 1, data._repulsionInfluence, data._isLateralOpponent);
        }
    }

    /// <param name="endIndex">The first cell after the range.</param>
    public void ProjectRepulsion(int startIndex, int endIndex, float repulsionForce, bool isLateralObstacle)
    {
        for (int i = startIndex; i < endIndex; i++)
        {
            _repulsionMap[i] = MathF.Max(_repulsionMap[i], repulsionForce);
            // A lateral car marks the cell even if a stronger car that isn't lateral sets its
            // repulsion.
            _lateralObstacleMap[i] |= isLateralObstacle;
        }
    }

    /// <summary>Closes gaps that are too narrow for the driver's own car, so that the driver doesn't aim at them.</summary>
    public void FillGaps(float vehicleWidth)
    {
        const int none = -1;
        float cell = GetDistanceRatio();
        int first = (int)MathF.Floor(_additionalBorderWidth / cell);
        int end = (int)MathF.Ceiling(_mapResolution - 1 - _additionalBorderWidth / cell);
        int gapStart = _repulsionMap[0] == 0f ? 0 : none;
        float repulsionBefore = 0f;
        bool wasLateral = false;
        for (int i = first; i < end; i++)
        {
            float repulsion = _repulsionMap[i];
            if (gapStart != none && repulsion > 0f)
            {
                // The cells from gapStart to i - 1 are free. With cells of 0.25 m and a width of 2
                // m, 8 free cells are closed and 9 stay open.
                if ((i - gapStart) * cell <= vehicleWidth)
                    FillGap(gapStart, i, MathF.Max(repulsionBefore, repulsion), _lateralObstacleMap[i] || wasLateral);
                gapStart = none;
            }
            else if (gapStart == none && repulsion == 0f)
            {
                gapStart = i;
                // i can't be 0 here: if cell 0 is free, the gap is already open before the loop.
                repulsionBefore = _repulsionMap[i - 1];
                wasLateral = _lateralObstacleMap[i - 1];
            }
        }
    }

    /// <summary>
    /// Includes the occupied cell that ends the gap, so it is raised to the stronger neighbour too.
    /// The flag can be overwritten because the caller has already merged both sides.
    /// </summary>
    private void FillGap(int from, int to, float repulsion, bool isLateral)
    {
        for (int i = from; i <= to; i++)
        {
            _repulsionMap[i] = MathF.Max(_repulsionMap[i], repulsion);
            _lateralObstacleMap[i] = isLateral;
        }
    }

    /// <summary>Returns whether the repulsion near a position exceeds the attraction.</summary>
    public bool IsInAvoidanceZone(float lateralSafetyDistance, Vector3 position)
    {
        int center = GetRoundedIndexFromPosition(position);
        int around = GetRoundedIndexOffsetFromDistance(lateralSafetyDistance);
        int last = Math.Min(_mapResolution - 1, center + around);
        // The window is cut off at the ends of the map. Equal values don't count, so a cell where
        // both are 0 is outside the zone.
        for (int i = Math.Max(0, center - around); i <= last; i++)
            if (_repulsionMap[i] > _attractionMap[i])
                return true;
        return false;
    }

    /// <summary>Returns the indices of a car alongside on the left and on the right; -1 if there is none.</summary>
    public void GetLateralOpponents(out int leftLateralOpponentIndex, out int rightLateralOpponentIndex)
    {
        leftLateralOpponentIndex = -1;
        rightLateralOpponentIndex = -1;
        for (int i = 0; i < _opponentsData.Length; i++)
        {
            ref readonly TrackAvoidanceMapOpponentData data = ref _opponentsData[i];
            if (!data._isLateralOpponent)
                continue;
            // Compares with the cells from UpdateVehicleBounds. If these are 40 to 48, a car at 30
            // to 38 is left, one at 50 to 58 is right, and one at 42 to 46 is neither. The last
            // car found on a side wins.
            if (data._repulsionStartIndex < _vehicleBoundsStartIndex)
                leftLateralOpponentIndex = i;
            else if (data._repulsionEndIndex > _vehicleBoundsEndIndex)
                rightLateralOpponentIndex = i;
        }
    }
}
