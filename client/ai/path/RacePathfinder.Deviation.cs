using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>
/// Moves the path to the side, from just behind the car to its end. Where the road is too narrow for a choice, the path is held.
/// Distances are metres to the right of the racing line.
/// </summary>
public sealed partial class RacePathfinder
{
    private static readonly Vector2 _unknownDistances = new(float.MaxValue, float.MaxValue);

    /// <summary>Where the node that the car had passed lay after the last move.</summary>
    private float _previousDistanceToRacingLine;

    /// <summary>The distance to the nearest car on the left and on the right, when the path moved last.</summary>
    private Vector2 _previousLateralOpponentsDistances = _unknownDistances;

    private int FirstMovableNode => Math.Max(0, _racePath.PreviousCrossedNodeIndex - NodesBehind);

    /// <summary>Moves the path towards a distance from the racing line, when nobody is in the way.</summary>
    /// <param name="lateralDeviationDistance">Where the car is. A car far from its path draws it to itself.</param>
    /// <param name="lateralDeviationMove">The most for one node.</param>
    public void UpdatePathDeviation(float targetedRacingLineDistance, bool useLateralDeviationDistance, float lateralDeviationDistance,
        float lateralDeviationMove, float vehicleHalfWidth, float vehicleHalfLength, float minWallsSafetyDistance,
        Vector2 lateralOpponentsDistances)
    {
        CarPull pull = GetCarPull(useLateralDeviationDistance, lateralDeviationDistance);
        bool isHeld = false;
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            float distance = PullToCar(ref pull, i);
            if (IsTooNarrow(in node, vehicleHalfWidth, minWallsSafetyDistance)) (distance, isHeld) = (GetDistanceBefore(i), true);
            else if (!isHeld)
            {
                GetWidthsAhead(in node, out float left, out float right);
                distance = RacePathfinderHelper.GetSafeRacingLineDistancesFromWalls(left, right,
                    Maths.MoveTowards(distance, targetedRacingLineDistance, lateralDeviationMove), vehicleHalfWidth, minWallsSafetyDistance);
            }
            node.MoveTo(distance);
        }
        OnPathMoved(lateralOpponentsDistances);
    }

    /// <summary>Lays the path on the grid: from beside the car back to the racing line, by so much for each node.</summary>
    public void UpdateStartPathDeviation(float lateralDistanceDecreaseCoef, float vehicleHalfWidth, float wallsSafetyDistance)
    {
        float distance = GetDistanceOf(_aiBehaviour.Dynamics.Position);
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            distance = IsTooNarrow(in node, vehicleHalfWidth, wallsSafetyDistance)
                ? 0f : Maths.MoveTowards(distance, 0f, lateralDistanceDecreaseCoef);
            node.MoveTo(distance);
        }
    }

    // These move the path towards a place, to be in somebody's way.

    /// <param name="lateralAvoidanceSpeed">The most for one node.</param>
    /// <param name="isFirstUpdate">The whole path goes there at once.</param>
    public void UpdatePathDeviationToTarget(Vector3 requestedPosition, float vehicleHalfWidth, float wallsSafetyDistance,
        float lateralAvoidanceSpeed, bool isFirstUpdate) =>
        UpdatePathDeviationToTarget(GetReferenceTowards(requestedPosition, lateralAvoidanceSpeed, isFirstUpdate), vehicleHalfWidth,
            wallsSafetyDistance, lateralAvoidanceSpeed, isFirstUpdate);

    public void UpdatePathDeviationToTarget(float referenceLateralDeviationDistance, float vehicleHalfWidth, float wallsSafetyDistance,
        float lateralAvoidanceSpeed, bool isFirstUpdate)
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
                distance = RacePathfinderHelper.GetSafeRacingLineDistancesFromWalls(node._racingLineItem!,
                    Maths.MoveTowards(now, distance, lateralAvoidanceSpeed), vehicleHalfWidth, wallsSafetyDistance);
            }
            node.MoveTo(distance);
        }
        _previousDistanceToRacingLine = GetCrossedNodeDistance();
    }

    // These move the path towards a place within the corridor that the cars alongside leave.

    /// <param name="distanceToLeftBorder">To be kept from the border of the road; 0 when that side is free.</param>
    /// <param name="emergencyAvoidanceSpeedCoef">Outside the corridor the path moves so many times as fast.</param>
    public void UpdatePathDeviationToTarget(Vector3 requestedPosition, float vehicleHalfWidth, float lateralCautionDistance,
        float wallsSafetyDistance, float distanceToLeftBorder, float distanceToRightBorder, float lateralAvoidanceSpeed, bool isFirstUpdate,
        float emergencyAvoidanceSpeedCoef) =>
        UpdatePathDeviationToTarget(GetReferenceTowards(requestedPosition, lateralAvoidanceSpeed, isFirstUpdate), vehicleHalfWidth,
            lateralCautionDistance, wallsSafetyDistance, distanceToLeftBorder, distanceToRightBorder, lateralAvoidanceSpeed, isFirstUpdate,
            emergencyAvoidanceSpeedCoef);

    public void UpdatePathDeviationToTarget(float referenceLateralDeviationDistance, float vehicleHalfWidth, float lateralCautionDistance,
        float wallsSafetyDistance, float distanceToLeftBorder, float distanceToRightBorder, float lateralAvoidanceSpeed, bool isFirstUpdate,
        float emergencyAvoidanceSpeedCoef)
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
                RacePathfinderHelper.GetSafeLateralDistances(item, distanceToLeftBorder, distanceToRightBorder, vehicleHalfWidth,
                    wallsSafetyDistance, out float a, out float b, isEmergency: false);
                distance = MoveWithin(isFirstUpdate ? distance : node._signedDistanceToRacingLine, distance, MathF.Min(a, b),
                    MathF.Max(a, b), lateralAvoidanceSpeed, emergencyAvoidanceSpeedCoef);
                distance = RacePathfinderHelper.GetSafeRacingLineDistancesFromWalls(item, distance, vehicleHalfWidth, wallsSafetyDistance);
            }
            node.MoveTo(distance);
        }
        _previousDistanceToRacingLine = GetCrossedNodeDistance();
    }

    /// <summary>Lays the path along one side of the road, where rolling starts go in two files.</summary>
    /// <param name="distanceFromRoadSide">Stays free at least.</param>
    public void UpdatePathFixedLateralDeviation(float distanceFromRoadSide, bool isOnRightSide, float vehicleHalfWidth,
        float lateralCautionDistance, float wallsSafetyDistance, float lateralMaxDecreaseDistance)
    {
        float file = 2f * vehicleHalfWidth + lateralCautionDistance, room = distanceFromRoadSide + wallsSafetyDistance + vehicleHalfWidth;
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            GetWidthsAhead(in node, out float left, out float right);
            // Who has no room makes the other file move too.
            float distance = isOnRightSide
                ? MathF.Min(file + MathF.Max(0f, room - left), right - room)
                : MathF.Max(-file - MathF.Max(0f, room - right), room - left);
            node.MoveTo(distance);
            node._targetLateralDeviation = distance;
        }
    }

    // These lay the path for a person's aid: from a place back to the racing line, more and more steeply.

    public void UpdateAssistancePathDeviation(Vector3 referencePosition, float lateralDistanceDecreaseCoef, bool isFirstUpdate,
        float vehicleHalfWidth, float wallsSafetyDistance) =>
        UpdateAssistancePathDeviation(
            GetDistanceOf(referencePosition), lateralDistanceDecreaseCoef, vehicleHalfWidth, wallsSafetyDistance, isFirstUpdate);

    public void UpdateAssistancePathDeviation(float signedLateralDeviationDistance, float lateralDistanceDecreaseCoef,
        float vehicleHalfWidth, float wallsSafetyDistance, bool isFirstUpdate)
    {
        float distance = signedLateralDeviationDistance, passed = 0f;
        bool isHeld = false;
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            isHeld |= IsTooNarrow(in node, vehicleHalfWidth, wallsSafetyDistance);
            if (!isHeld) distance = Maths.MoveTowards(distance, 0f, passed * lateralDistanceDecreaseCoef);
            node.MoveTo(distance);
            if (i + 1 < _racePath.NodesInPath) passed += _racePath.Nodes[i + 1]._distance - node._distance;
        }
        _previousDistanceToRacingLine = 0f;
    }

    /// <summary>The path before this one was left near that place.</summary>
    public bool IsLastPathDataValid(RacingLineItem item)
    {
        const int near = 10;
        return _racePath.LastPathEndRacingLineItem is { } end && Math.Abs(item.Index - end.Index) < near;
    }

    private static float MoveWithin(float now, float wanted, float low, float high, float step, float emergencyCoef)
    {
        float way = Maths.Clamp(wanted, low, high) - now;
        if (way > 0f && now <= low - step) return MathF.Max(now + MathF.Min(way, step * emergencyCoef), low);
        if (way <= 0f && now >= high + step) return MathF.Min(now + MathF.Max(way, -step * emergencyCoef), high);
        return Maths.Clamp(now + Maths.Clamp(way, -step, step), low, high);
    }

    private float GetReferenceTowards(Vector3 position, float step, bool isFirstUpdate)
    {
        float from = isFirstUpdate && IsLastPathDataValid(_racingLineAnalyzer!.NearestItem!)
            ? _racePath.LastPathEndDistanceToRacingLine : _racePath.CrossedNodeSignedDistance;
        return Maths.MoveTowards(from, GetDistanceOf(position), step);
    }

    private float GetDistanceOf(Vector3 position) =>
        RacePathfinderHelper.GetSignedDistanceToRacingLine(position, _racingLineAnalyzer!.NearestItem!);

    private float GetCrossedNodeDistance() => _racePath.Nodes[_racePath.PreviousCrossedNodeIndex]._signedDistanceToRacingLine;

    private float GetDistanceBefore(int nodeIndex) =>
        nodeIndex > 0 ? _racePath.Nodes[nodeIndex - 1]._signedDistanceToRacingLine : _previousDistanceToRacingLine;

    private static bool IsTooNarrow(in RacePathNode node, float vehicleHalfWidth, float wallsSafetyDistance) =>
        RacePathfinderHelper.IsPathTooNarrow(node._racingLineItem!, vehicleHalfWidth, wallsSafetyDistance);

    /// <summary>The width of the road on each side of the racing line; already less where it becomes narrower.</summary>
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

    /// <summary>Keeps the path before a car that has left it from turning back to the racing line sooner than the car can.</summary>
    private struct CarPull
    {
        public bool IsOn;
        public float Distance, Weight;
    }

    private CarPull GetCarPull(bool useLateralDeviationDistance, float lateralDeviationDistance)
    {
        const float near = 2f;
        float offset = _racePath.Nodes[FirstMovableNode]._signedDistanceToRacingLine - lateralDeviationDistance;
        return new CarPull
        {
            IsOn = useLateralDeviationDistance && MathF.Abs(offset) > near, Distance = lateralDeviationDistance, Weight = 1f,
        };
    }

    /// <summary>Where a node is, or has to be for the car.</summary>
    private float PullToCar(ref CarPull pull, int nodeIndex)
    {
        const float mostFreedom = 2f, decreasePerMetre = 0.02f;
        RacePathNode[] nodes = _racePath.Nodes;
        float distance = nodes[nodeIndex]._signedDistanceToRacingLine;
        if (!pull.IsOn || nodeIndex <= _racePath.PreviousCrossedNodeIndex) return distance;
        float freedom = mostFreedom * (1f - pull.Weight);
        pull.Weight = MathF.Max(0f, pull.Weight - decreasePerMetre * (nodes[nodeIndex]._distance - nodes[nodeIndex - 1]._distance));
        return pull.Distance < 0f ? MathF.Min(distance, pull.Distance + freedom) : MathF.Max(distance, pull.Distance - freedom);
    }
}
