using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Determines whether the road beside a car stays wide enough until it is overtaken.</summary>
public sealed partial class OvertakingHandler
{
    private const int CandidatesCapacity = 32;

    /// <summary>Tolerance for widths from the avoidance map, in metres. The map only measures whole cells.</summary>
    private const float MapInaccuracy = 0.7f;

    // Both lists have one entry per candidate, in the same order.
    private readonly List<float> _corridorsDistancesToCheck = new(CandidatesCapacity);
    private readonly List<OvertakingCorridorResults> _corridorsResults = new(CandidatesCapacity);

    public List<OvertakingCorridorResults> CorridorsResults => _corridorsResults;

    private float WallsSafetyDistance => _aiBehaviour.Pathfinder!.WallsSafetyDistance;

    /// <summary>Estimates for each candidate how many metres the driver needs to overtake it.</summary>
    public bool ComputeDistancesToCheck(float timeToCheckAhead)
    {
        if (_overtakingCandidatesDataContainer is not { } container)
            return false;
        _corridorsDistancesToCheck.Clear();
        _corridorsResults.Clear();
        for (int i = 0; i < container.CurrentOvertakingCandidatesCount; i++)
            _corridorsDistancesToCheck.Add(GetMinOvertakingDistance(container.GetCurrentOvertakingCandidateData(i), timeToCheckAhead));
        return true;
    }

    /// <summary>Measures the smallest room on both sides over a distance ahead.</summary>
    /// <param name="rightPathBorderOffset">Metres between the left edge of the road and the free stretch on the right.</param>
    /// <param name="leftPathBorderOffset">Metres between the right edge of the road and the free stretch on the left.</param>
    public bool GetAvailableOvertakingCorridors(
        float rightWidth,
        float rightPathBorderOffset,
        float leftWidth,
        float leftPathBorderOffset,
        float minWidth,
        float distanceToCheck,
        out OvertakingCorridorResults overtakingCorridorResults
    )
    {
        overtakingCorridorResults = OvertakingCorridorResults.Null;
        if (rightWidth < minWidth && leftWidth < minWidth)
            return false;
        float road = GetMinRoadWidth(distanceToCheck) - WallsSafetyDistance;
        float right = rightWidth > 0f ? road - rightPathBorderOffset : 0f;
        float left = leftWidth > 0f ? road - leftPathBorderOffset : 0f;
        overtakingCorridorResults = new OvertakingCorridorResults(
            true,
            right,
            rightWidth > 0f && minWidth <= right,
            left,
            leftWidth > 0f && minWidth <= left
        );
        return true;
    }

    /// <summary>Measures the room on both sides for all candidates at once, and stores it in <see cref="CorridorsResults"/>.</summary>
    public bool GetAvailableOvertakingCorridors(
        float rightWidth,
        float rightPathBorderOffset,
        float leftWidth,
        float leftPathBorderOffset,
        float minWidth
    )
    {
        if (rightWidth < minWidth && leftWidth < minWidth)
            return false;
        _corridorsResults.Clear();
        float farthest = 0f;
        foreach (float distance in _corridorsDistancesToCheck)
        {
            _corridorsResults.Add(OvertakingCorridorResults.Null);
            farthest = MathF.Max(farthest, distance);
        }
        WalkAhead(new Side(rightWidth, rightPathBorderOffset, minWidth), new Side(leftWidth, leftPathBorderOffset, minWidth), farthest);
        return true;
    }

    /// <summary>Returns whether the corridor in which the driver overtakes stays wide enough.</summary>
    public bool IsOvertakingCorridorSafe(
        float corridorDistanceFromOppositeBorder,
        float straightLineOvertakingDistance,
        float timeToCheckAhead,
        float lateralCautionCoef
    )
    {
        const float range = 30f;
        const float longest = 10f;
        const float step = 0.2f;
        if (!TryGetTarget(out OvertakingCandidateData? target, out OpponentAvoidanceData? opponent))
            return false;
        StraightLineOvertakingData estimate = StraightLineOvertakingData.INVALID;
        if (opponent.NoseToTail >= -straightLineOvertakingDistance && opponent.NoseToTail < range)
        {
            TryGetStraightLineOvertakingExtrapolatedData(
                _dynamics,
                opponent.Dynamics,
                opponent.NoseToTail,
                straightLineOvertakingDistance,
                out estimate,
                longest,
                step
            );
        }
        target.UpdateStraightLineOvertakingData(estimate);
        return DoesPathRemainWideEnough(
            corridorDistanceFromOppositeBorder,
            GetOvertakingMinWidth(lateralCautionCoef) / 2f,
            WallsSafetyDistance,
            GetMinOvertakingDistance(target, timeToCheckAhead)
        );
    }

    public bool DoesPathRemainWideEnough(
        float corridorDistanceFromOppositeBorder,
        float minWidth,
        float wallDistance,
        float distanceToCheck
    ) => minWidth <= GetMinRoadWidth(distanceToCheck) - corridorDistanceFromOppositeBorder - wallDistance;

    /// <summary>Checks the road ahead in steps, while at least one side is open.</summary>
    private void WalkAhead(Side right, Side left, float farthest)
    {
        const float piece = 10f;
        RacingLineItem item = _aiBehaviour.RacingLineAnalyzer!.NearestMainItem!;
        float at = _aiBehaviour.RacingLineAnalyzer.NearestPositionLerpCoefficient;
        for (float covered = piece; (right.IsOpen || left.IsOpen) && covered - piece < farthest; covered += piece)
        {
            item = RacePathfinderHelper.GetPathNodeMinTotalWidths(item, at, piece, out float road, out at);
            road -= WallsSafetyDistance;
            right.Narrow(road);
            left.Narrow(road);
            for (int i = 0; i < _corridorsResults.Count; i++)
                if (!_corridorsResults[i]._hasFoundResult && _corridorsDistancesToCheck[i] <= covered)
                    _corridorsResults[i] = new OvertakingCorridorResults(true, right.MinWidth, right.IsOpen, left.MinWidth, left.IsOpen);
        }
    }

    private float GetMinRoadWidth(float distance)
    {
        RacingLineAnalyzer line = _aiBehaviour.RacingLineAnalyzer!;
        RacePathfinderHelper.GetPathNodeMinTotalWidths(
            line.NearestMainItem!,
            line.NearestPositionLerpCoefficient,
            distance,
            out float width,
            out _
        );
        return width;
    }

    /// <summary>The path past a car on one side.</summary>
    private struct Side(float width, float borderOffset, float minWidth)
    {
        public float MinWidth { get; private set; } = float.MaxValue;
        public bool IsOpen { get; private set; } = minWidth <= width;

        /// <summary>Limits the side by the width of the road at a point ahead. A closed side stays closed.</summary>
        public void Narrow(float road)
        {
            if (!IsOpen)
                return;
            float room = road - borderOffset;
            if (room >= MinWidth)
                return;
            // If the road has clearly more room on this side than the avoidance map shows as free, another car occupies part of the side. The side
            // then counts as closed.
            MinWidth = room;
            IsOpen = minWidth <= room && room <= width + MapInaccuracy;
        }
    }
}
