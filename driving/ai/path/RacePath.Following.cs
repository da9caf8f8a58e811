using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Determines where the car is on its path, and where it aims.</summary>
public sealed partial class RacePath
{
    // How many segments of the path are searched for the car, behind and ahead of its last known position.
    private const int SegmentsBehind = 2;
    private const int SegmentsAhead = 5;

    public void UpdateVehicleTarget(Dynamics dynamics, RacePathTarget target) =>
        UpdateVehicleTarget(dynamics.Position, dynamics.ForwardVector, target);

    internal void UpdateVehicleTarget(Vector3 vehiclePosition, Vector3 vehicleForward, RacePathTarget target)
    {
        UpdateCrossedNode(vehiclePosition, vehicleForward);
        ref readonly RacePathNode crossed = ref _nodes[_previousCrossedNodeIndex];
        Vector3 way = _nodes[_previousCrossedNodeIndex + 1]._position - crossed._position;
        Vector3 forward = way / MathF.Max(0.01f, way.Length);
        Vector3 right = Vector3.Cross(Vector3.Up, forward);
        float horizontal = new Vector2(forward.X, forward.Z).Length;
        float distanceToCrossedNode = MathF.Abs(Vector3.Dot(vehiclePosition - crossed._position, forward)) * horizontal;
        Vector3 ideal = target.ComputeIdealVehicleTarget(
            _nodes,
            _nodesInPath,
            _previousCrossedNodeIndex,
            distanceToCrossedNode,
            right,
            forward
        );
        _crossedDistance = crossed._distance + Vector3.Dot(ideal - crossed._position, forward);
        _crossedNodeSignedDistance = crossed._signedDistanceToRacingLine;
    }

    /// <summary>Places the steering target at a distance ahead of the car.</summary>
    /// <param name="invalidationDistance">
    /// The path is invalid if the car is this far from the last node that it crossed, in metres. 0 or less disables the check.
    /// </param>
    public RacePathfinder.PathInvalidityType TryGetSteeringTarget(
        float maxSteeringDistance,
        RacingLineAnalyzer analyzer,
        Vector3 currentPosition,
        RacePathTarget target,
        float invalidationDistance
    ) => TryPlaceTarget(maxSteeringDistance, analyzer, target, invalidationDistance, isFar: false);

    public RacePathfinder.PathInvalidityType TryGetFarSteeringTarget(
        float maxSteeringDistance,
        RacingLineAnalyzer analyzer,
        Vector3 currentPosition,
        RacePathTarget target,
        float invalidationDistance
    ) => TryPlaceTarget(maxSteeringDistance, analyzer, target, invalidationDistance, isFar: true);

    /// <summary>Returns whether the car is still near the node that it crossed last.</summary>
    public bool IsPathValid(float currentDistance, float invalidationDistance, float raceLapLength)
    {
        float offset = currentDistance - _nodes[_previousCrossedNodeIndex]._distance;
        if (offset < -RACING_LINE_START_COEF * raceLapLength)
            offset += raceLapLength;
        return MathF.Abs(offset) % raceLapLength < invalidationDistance;
    }

    public void ComputeSteeringTarget(RacePathTarget target, bool smoothTarget, bool isApproximateSteeringTarget, float pidWallDistance) =>
        target.ComputeSteeringTargetData(_nodes, _nodesInPath, smoothTarget, isApproximateSteeringTarget, pidWallDistance);

    public void ComputeFarSteeringTarget(RacePathTarget target, bool smoothTarget) =>
        target.ComputeFarSteeringTargetData(_nodes, _nodesInPath, smoothTarget);

    public void ComputeFinalSteeringTarget(RacePathTarget target, float steeringOffsetCoef) =>
        target.ComputeFinalSteeringTarget(_nodes, steeringOffsetCoef);

    /// <summary>Finds the segment beside the car. If there are several, chooses the segment that points most in the car's direction.</summary>
    private void UpdateCrossedNode(Vector3 vehiclePosition, Vector3 vehicleForward)
    {
        int first = Math.Max(1, _previousCrossedNodeIndex - SegmentsBehind);
        int last = Math.Min(_previousCrossedNodeIndex + SegmentsAhead, _nodesInPath - 1);
        float best = 0f;
        for (int i = first; i < last; i++)
        {
            Vector3 from = _nodes[i]._position;
            Vector3 to = _nodes[i + 1]._position;
            Vector3 way = to - from;
            if (Vector3.Dot(way, vehiclePosition - from) <= 0f || Vector3.Dot(way, vehiclePosition - to) > 0f)
                continue;
            float score = Vector3.Dot(vehicleForward, way.Normalized);
            if (score <= best)
                continue;
            best = score;
            _previousCrossedNodeIndex = i;
        }
    }

    private RacePathfinder.PathInvalidityType TryPlaceTarget(
        float distanceAhead,
        RacingLineAnalyzer analyzer,
        RacePathTarget target,
        float invalidationDistance,
        bool isFar
    )
    {
        float lapLength = analyzer.RaceLapLength;
        if (invalidationDistance > 0f && !IsPathValid(analyzer.NearestItem!.Distance, invalidationDistance, lapLength))
            return RacePathfinder.PathInvalidityType.Teleportation;
        bool isOnPath = TryFindSegment(_crossedDistance + distanceAhead, out int from, out float share, out float minAbsCurvatureRadius);
        int to = isOnPath ? from + 1 : from;
        if (isFar)
            target.SetFarSteeringTargetData(from, to, share, minAbsCurvatureRadius);
        else
            target.SetSteeringTargetData(from, to, share, minAbsCurvatureRadius);
        return isOnPath ? RacePathfinder.PathInvalidityType.None : RacePathfinder.PathInvalidityType.EndReached;
    }

    /// <summary>Finds the segment at a distance along the path. Returns false and the last node if the path is too short.</summary>
    private bool TryFindSegment(float distance, out int nodeIndex, out float share, out float minAbsCurvatureRadius)
    {
        minAbsCurvatureRadius = float.MaxValue;
        for (int to = _previousCrossedNodeIndex + 1; to < _nodesInPath - 1; to++)
        {
            minAbsCurvatureRadius = MathF.Min(minAbsCurvatureRadius, MathF.Abs(_nodes[to]._minSignedCurvatureRadius));
            if (distance >= _nodes[to]._distance)
                continue;
            nodeIndex = to - 1;
            float start = _nodes[nodeIndex]._distance;
            float length = _nodes[to]._distance - start;
            share = length == 0f ? 0f : Maths.Clamp01((distance - start) / length);
            return true;
        }
        nodeIndex = _nodesInPath - 1;
        share = 1f;
        return false;
    }
}
