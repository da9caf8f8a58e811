using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>
/// Moves the path sideways, from just behind the car to the path's end. Distances from the racing line are in metres, positive to the right.
/// </summary>
public sealed partial class RacePathfinder
{
    private static readonly Vector2 _unknownDistances = new(float.MaxValue, float.MaxValue);

    /// <summary>
    /// The distance between the path and the racing line at the car's position, when the path was last moved. Used for the first node if the road is
    /// too narrow there.
    /// </summary>
    private float _previousDistanceToRacingLine;

    /// <summary>The distances to the nearest cars on the left and on the right when the path was last moved.</summary>
    private Vector2 _previousLateralOpponentsDistances = _unknownDistances;

    private int FirstMovableNode => Math.Max(0, _racePath.PreviousCrossedNodeIndex - NodesBehind);

    /// <summary>Moves the path towards a distance from the racing line. Used when no car is in the way.</summary>
    /// <param name="lateralDeviationDistance">
    /// The car's distance from the racing line. If the car is far from the path, the path moves towards the car.
    /// </param>
    /// <param name="lateralDeviationMove">The largest movement of a node.</param>
    public void UpdatePathDeviation(
        float targetedRacingLineDistance,
        bool useLateralDeviationDistance,
        float lateralDeviationDistance,
        float lateralDeviationMove,
        float vehicleHalfWidth,
        float vehicleHalfLength,
        float minWallsSafetyDistance,
        Vector2 lateralOpponentsDistances
    )
    {
        PathCorrection pull = GetPathCorrection(useLateralDeviationDistance, lateralDeviationDistance);
        bool isHeld = false;
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            float distance = CorrectDistance(ref pull, i);
            if (IsTooNarrow(in node, vehicleHalfWidth, minWallsSafetyDistance))
            {
                distance = GetDistanceBefore(i);
                isHeld = true;
            }
            else if (!isHeld)
            {
                GetWidthsAhead(in node, out float left, out float right);
                distance = RacePathfinderHelper.GetSafeRacingLineDistancesFromWalls(
                    left,
                    right,
                    Maths.MoveTowards(distance, targetedRacingLineDistance, lateralDeviationMove),
                    vehicleHalfWidth,
                    minWallsSafetyDistance
                );
            }
            node.MoveTo(distance);
        }
        OnPathMoved(lateralOpponentsDistances);
    }

    /// <summary>Leads the path of a car on the grid back to the racing line. Each node is one step closer to the line.</summary>
    public void UpdateStartPathDeviation(float lateralDistanceDecreaseCoef, float vehicleHalfWidth, float wallsSafetyDistance)
    {
        float distance = GetDistanceOf(_aiBehaviour.Dynamics.Position);
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            distance = IsTooNarrow(in node, vehicleHalfWidth, wallsSafetyDistance)
                ? 0f
                : Maths.MoveTowards(distance, 0f, lateralDistanceDecreaseCoef);
            node.MoveTo(distance);
        }
    }

    // Move the path towards a position, to block another car.

    /// <param name="lateralAvoidanceSpeed">The largest movement of a node.</param>
    /// <param name="isFirstUpdate">Whether all nodes take the new distance from the racing line immediately.</param>
    public void UpdatePathDeviationToTarget(
        Vector3 requestedPosition,
        float vehicleHalfWidth,
        float wallsSafetyDistance,
        float lateralAvoidanceSpeed,
        bool isFirstUpdate
    ) =>
        UpdatePathDeviationToTarget(
            GetReferenceTowards(requestedPosition, lateralAvoidanceSpeed, isFirstUpdate),
            vehicleHalfWidth,
            wallsSafetyDistance,
            lateralAvoidanceSpeed,
            isFirstUpdate
        );

    public void UpdatePathDeviationToTarget(
        float referenceLateralDeviationDistance,
        float vehicleHalfWidth,
        float wallsSafetyDistance,
        float lateralAvoidanceSpeed,
        bool isFirstUpdate
    )
    {
        bool isHeld = false;
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            bool isNarrow = IsTooNarrow(in node, vehicleHalfWidth, wallsSafetyDistance);
            isHeld |= isNarrow;
            float distance = isNarrow ? 0f : referenceLateralDeviationDistance;
            if (!isHeld)
            {
                float now = isFirstUpdate ? distance : node._signedDistanceToRacingLine;
                distance = RacePathfinderHelper.GetSafeRacingLineDistancesFromWalls(
                    node._racingLineItem!,
                    Maths.MoveTowards(now, distance, lateralAvoidanceSpeed),
                    vehicleHalfWidth,
                    wallsSafetyDistance
                );
            }
            node.MoveTo(distance);
        }
        _previousDistanceToRacingLine = GetCrossedNodeDistance();
    }

    // Move the path towards a position within the corridor that the cars alongside leave free.

    /// <param name="distanceToLeftBorder">The room to leave for other cars at the left border of the road, in metres; 0 for none.</param>
    /// <param name="emergencyAvoidanceSpeedCoef">Factor on the movement outside the corridor.</param>
    public void UpdatePathDeviationToTarget(
        Vector3 requestedPosition,
        float vehicleHalfWidth,
        float lateralCautionDistance,
        float wallsSafetyDistance,
        float distanceToLeftBorder,
        float distanceToRightBorder,
        float lateralAvoidanceSpeed,
        bool isFirstUpdate,
        float emergencyAvoidanceSpeedCoef
    ) =>
        UpdatePathDeviationToTarget(
            GetReferenceTowards(requestedPosition, lateralAvoidanceSpeed, isFirstUpdate),
            vehicleHalfWidth,
            lateralCautionDistance,
            wallsSafetyDistance,
            distanceToLeftBorder,
            distanceToRightBorder,
            lateralAvoidanceSpeed,
            isFirstUpdate,
            emergencyAvoidanceSpeedCoef
        );

    public void UpdatePathDeviationToTarget(
        float referenceLateralDeviationDistance,
        float vehicleHalfWidth,
        float lateralCautionDistance,
        float wallsSafetyDistance,
        float distanceToLeftBorder,
        float distanceToRightBorder,
        float lateralAvoidanceSpeed,
        bool isFirstUpdate,
        float emergencyAvoidanceSpeedCoef
    )
    {
        bool isHeld = false;
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            bool isNarrow = IsTooNarrow(in node, vehicleHalfWidth, wallsSafetyDistance);
            isHeld |= isNarrow;
            float distance = isNarrow ? 0f : referenceLateralDeviationDistance;
            if (!isHeld)
            {
                RacingLineItem item = node._racingLineItem!;
                RacePathfinderHelper.GetSafeLateralDistances(
                    item,
                    distanceToLeftBorder,
                    distanceToRightBorder,
                    vehicleHalfWidth,
                    wallsSafetyDistance,
                    out float a,
                    out float b,
                    isEmergency: false
                );
                distance = MoveWithin(
                    isFirstUpdate ? distance : node._signedDistanceToRacingLine,
                    distance,
                    MathF.Min(a, b),
                    MathF.Max(a, b),
                    lateralAvoidanceSpeed,
                    emergencyAvoidanceSpeedCoef
                );
                distance = RacePathfinderHelper.GetSafeRacingLineDistancesFromWalls(item, distance, vehicleHalfWidth, wallsSafetyDistance);
            }
            node.MoveTo(distance);
        }
        _previousDistanceToRacingLine = GetCrossedNodeDistance();
    }

    /// <summary>Places the path on one side of the racing line, for rolling starts with two columns of cars.</summary>
    /// <param name="distanceFromRoadSide">The minimum distance to keep from the edge of the road.</param>
    public void UpdatePathFixedLateralDeviation(
        float distanceFromRoadSide,
        bool isOnRightSide,
        float vehicleHalfWidth,
        float lateralCautionDistance,
        float wallsSafetyDistance,
        float lateralMaxDecreaseDistance
    )
    {
        float file = 2f * vehicleHalfWidth + lateralCautionDistance;
        float room = distanceFromRoadSide + wallsSafetyDistance + vehicleHalfWidth;
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            GetWidthsAhead(in node, out float left, out float right);
            // If one column doesn't have enough room, the other column moves as well.
            float distance = isOnRightSide
                ? MathF.Min(file + MathF.Max(0f, room - left), right - room)
                : MathF.Max(-file - MathF.Max(0f, room - right), room - left);
            node.MoveTo(distance);
            node._targetLateralDeviation = distance;
        }
    }

    // Lead the path of an assisted player back to the racing line, slowly at first and then faster.

    public void UpdateAssistancePathDeviation(
        Vector3 referencePosition,
        float lateralDistanceDecreaseCoef,
        bool isFirstUpdate,
        float vehicleHalfWidth,
        float wallsSafetyDistance
    ) =>
        UpdateAssistancePathDeviation(
            GetDistanceOf(referencePosition),
            lateralDistanceDecreaseCoef,
            vehicleHalfWidth,
            wallsSafetyDistance,
            isFirstUpdate
        );

    public void UpdateAssistancePathDeviation(
        float signedLateralDeviationDistance,
        float lateralDistanceDecreaseCoef,
        float vehicleHalfWidth,
        float wallsSafetyDistance,
        bool isFirstUpdate
    )
    {
        float distance = signedLateralDeviationDistance;
        float passed = 0f;
        bool isHeld = false;
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            isHeld |= IsTooNarrow(in node, vehicleHalfWidth, wallsSafetyDistance);
            if (!isHeld)
                distance = Maths.MoveTowards(distance, 0f, passed * lateralDistanceDecreaseCoef);
            node.MoveTo(distance);
            if (i + 1 < _racePath.NodesInPath)
                passed += _racePath.Nodes[i + 1]._distance - node._distance;
        }
        _previousDistanceToRacingLine = 0f;
    }

    /// <summary>Returns whether the car was near this item when a new path replaced the previous one.</summary>
    public bool IsLastPathDataValid(RacingLineItem item)
    {
        const int near = 10;
        return _racePath.LastPathEndRacingLineItem is { } end && Math.Abs(item.Index - end.Index) < near;
    }

    private static float MoveWithin(float now, float target, float low, float high, float step, float emergencyCoef)
    {
        float way = Maths.Clamp(target, low, high) - now;
        if (way > 0f && now <= low - step)
            return MathF.Max(now + MathF.Min(way, step * emergencyCoef), low);
        if (way <= 0f && now >= high + step)
            return MathF.Min(now + MathF.Max(way, -step * emergencyCoef), high);
        return Maths.Clamp(now + Maths.Clamp(way, -step, step), low, high);
    }

    private float GetReferenceTowards(Vector3 position, float step, bool isFirstUpdate)
    {
        float from =
            isFirstUpdate && IsLastPathDataValid(_racingLineAnalyzer!.NearestItem!)
                ? _racePath.LastPathEndDistanceToRacingLine
                : _racePath.CrossedNodeSignedDistance;
        return Maths.MoveTowards(from, GetDistanceOf(position), step);
    }

    private float GetDistanceOf(Vector3 position) =>
        RacePathfinderHelper.GetSignedDistanceToRacingLine(position, _racingLineAnalyzer!.NearestItem!);

    private float GetCrossedNodeDistance() => _racePath.Nodes[_racePath.PreviousCrossedNodeIndex]._signedDistanceToRacingLine;

    private float GetDistanceBefore(int nodeIndex) =>
        nodeIndex > 0 ? _racePath.Nodes[nodeIndex - 1]._signedDistanceToRacingLine : _previousDistanceToRacingLine;

    private static bool IsTooNarrow(in RacePathNode node, float vehicleHalfWidth, float wallsSafetyDistance) =>
        RacePathfinderHelper.IsPathTooNarrow(node._racingLineItem!, vehicleHalfWidth, wallsSafetyDistance);

    /// <summary>Returns the width of the road on each side of the racing line, or less if the road becomes narrower just ahead.</summary>
    private static void GetWidthsAhead(in RacePathNode node, out float left, out float right)
    {
        const float ahead = 0.2f;
        float at = node._lerpCoef + ahead;
        RacingLineItem? next = node._racingLineItem!.NextItem;
        left = node._lerpedTotalLeftWidth;
        right = node._lerpedTotalRightWidth;
        left = MathF.Min(left, Maths.Lerp(left, next is null ? 0f : RacePathfinderHelper.GetTotalLeftWidth(next), at));
        right = MathF.Min(right, Maths.Lerp(right, next is null ? 0f : RacePathfinderHelper.GetTotalRightWidth(next), at));
    }

    private void OnPathMoved(Vector2 lateralOpponentsDistances)
    {
        AvoidObstacles();
        _previousDistanceToRacingLine = GetCrossedNodeDistance();
        _previousLateralOpponentsDistances = lateralOpponentsDistances;
    }

    /// <summary>Keeps the path near a car that has left it. Otherwise, the path would return to the racing line faster than the car.</summary>
    private struct PathCorrection
    {
        public bool IsOn;
        public float Distance;
        public float Weight;
    }

    private PathCorrection GetPathCorrection(bool useLateralDeviationDistance, float lateralDeviationDistance)
    {
        const float near = 2f;
        float offset = _racePath.Nodes[FirstMovableNode]._signedDistanceToRacingLine - lateralDeviationDistance;
        return new PathCorrection
        {
            IsOn = useLateralDeviationDistance && MathF.Abs(offset) > near,
            Distance = lateralDeviationDistance,
            Weight = 1f,
        };
    }

    /// <summary>Returns the node's distance from the racing line, corrected if the car is far from its path.</summary>
    private float CorrectDistance(ref PathCorrection pull, int nodeIndex)
    {
        const float mostFreedom = 2f;
        const float decreasePerMetre = 0.02f;
        RacePathNode[] nodes = _racePath.Nodes;
        float distance = nodes[nodeIndex]._signedDistanceToRacingLine;
        if (!pull.IsOn || nodeIndex <= _racePath.PreviousCrossedNodeIndex)
            return distance;
        float freedom = mostFreedom * (1f - pull.Weight);
        pull.Weight = MathF.Max(0f, pull.Weight - decreasePerMetre * (nodes[nodeIndex]._distance - nodes[nodeIndex - 1]._distance));
        return pull.Distance < 0f ? MathF.Min(distance, pull.Distance + freedom) : MathF.Max(distance, pull.Distance - freedom);
    }
}
