using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>Answers queries about the path. These methods may only be called while the car is before the last node.</summary>
public sealed partial class RacePath
{
    private int Crossed => _previousCrossedNodeIndex;

    /// <summary>
    /// Finds a point on the path ahead of the car. Returns the last node before the point, and the point's position between this node and the next
    /// one, from 0 to 1. If the path is too short, returns the last node and 0.
    /// </summary>
    /// <param name="distanceOffset">Distance from the car to the point along the path, in metres.</param>
    public void GetPathData(float distanceOffset, out int nodeIndex, out float lerpCoef)
    {
        if (!TryFindSegment(_crossedDistance + distanceOffset, out nodeIndex, out lerpCoef, out _))
            lerpCoef = 0f;
    }

    public Vector3 GetPathPosition(float distanceOffset)
    {
        GetPathData(distanceOffset, out int index, out float share);
        return Vector3.Lerp(_nodes[index]._position, _nodes[Math.Min(index + 1, _nodesInPath - 1)]._position, share);
    }

    public Vector3 GetPathForward() => Crossed < 1 ? GetDirection(Crossed, Crossed + 1) : GetDirection(Crossed - 1, Crossed);

    /// <summary>Returns the direction of the path over a number of nodes ahead.</summary>
    public Vector3 GetPathForward(int nodeOffset)
    {
        int ahead = Math.Min(_nodesInPath - 1, Crossed + nodeOffset);
        return GetDirection(ahead - nodeOffset, ahead);
    }

    public Vector3 GetPathRight() => Vector3.Cross(Vector3.Up, GetPathForward());

    public Vector3 GetPreToPostNodeDirection(int nodeIndex)
    {
        if (nodeIndex < 1)
            return GetDirection(nodeIndex, nodeIndex + 1);
        int next = nodeIndex < _nodesInPath - 1 ? nodeIndex + 1 : nodeIndex;
        return GetDirection(nodeIndex - 1, next);
    }

    public Vector3 GetPreToPostCrossedNodeDirection() => GetPreToPostNodeDirection(Crossed);

    /// <param name="alignmentCoef">The smallest accepted cosine of the angle between the directions. 1 accepts only the same direction.</param>
    public bool IsVehicleAlignedWithPath(Vector3 forwardVector, float alignmentCoef) =>
        Vector3.Dot(GetPathForward(), forwardVector) >= alignmentCoef;

    /// <summary>Returns how far the road extends to the left and right of the racing line at the car's position, including the kerbs.</summary>
    public void GetPathWidthData(out float leftWidth, out float rightWidth)
    {
        ref readonly RacePathNode from = ref _nodes[Crossed];
        ref readonly RacePathNode to = ref _nodes[Crossed + 1];
        float share = GetInternodeProgression(in from, in to);
        leftWidth = Maths.Lerp(from._lerpedTotalLeftWidth, to._lerpedTotalLeftWidth, share);
        rightWidth = Maths.Lerp(from._lerpedTotalRightWidth, to._lerpedTotalRightWidth, share);
    }

    /// <summary>Returns which fraction of the distance between two nodes the car has covered.</summary>
    public float GetInternodeProgression(in RacePathNode lastCrossedNode, in RacePathNode nextNode) =>
        (_crossedDistance - lastCrossedNode._distance) / (nextNode._distance - lastCrossedNode._distance);

    public Vector3 GetPathPositionFromRacingLineDistance(float racingLineDistance)
    {
        ref readonly RacePathNode from = ref _nodes[Crossed];
        ref readonly RacePathNode to = ref _nodes[Crossed + 1];
        return Vector3.Lerp(
            GetPositionBeside(from._racingLineItem!),
            GetPositionBeside(to._racingLineItem!),
            GetInternodeProgression(in from, in to)
        );

        Vector3 GetPositionBeside(RacingLineItem item) => item.Position + item.Right * racingLineDistance;
    }

    /// <summary>
    /// Finds the smallest radius of the path between two distances ahead of the car. The distances are only accurate to the spacing of the nodes.
    /// Returns false if the path is too short.
    /// </summary>
    public bool GetPathMinAbsCurvatureRadius(
        float minDistance,
        float distance,
        out float minAbsCurvature,
        out float minAbsCurvatureDistance,
        out Vector3 minCurvatureRadiusPosition
    )
    {
        float passed = _crossedDistance - _nodes[Crossed]._distance;
        minAbsCurvature = float.MaxValue;
        minAbsCurvatureDistance = passed;
        minCurvatureRadiusPosition = _nodes[Crossed + 1]._position;
        for (int i = Crossed + 1; passed <= distance; i++)
        {
            float radius = MathF.Abs(_nodes[i]._minSignedCurvatureRadius);
            if (passed >= minDistance && radius < minAbsCurvature)
            {
                minAbsCurvature = radius;
                minAbsCurvatureDistance = passed;
                minCurvatureRadiusPosition = _nodes[i]._position;
            }
            if (i + 1 >= _nodesInPath)
                return false;
            passed += _nodes[i + 1]._distance - _nodes[i]._distance;
        }
        return true;
    }

    /// <summary>Finds the first node at this item of the racing line.</summary>
    public bool TryGetFirstNodeFromRacingLineItem(RacingLineItem item, out int nodeIndex, int fromIndex)
    {
        for (nodeIndex = Math.Max(0, fromIndex); nodeIndex < _nodesInPath; nodeIndex++)
            if (_nodes[nodeIndex]._racingLineItem == item)
                return true;
        nodeIndex = -1;
        return false;
    }

    public bool TryFindFirstNodeFromRacingLineItem(RacingLineItem item, out int foundIndex, int startIndex) =>
        TryGetFirstNodeFromRacingLineItem(item, out foundIndex, startIndex);

    private Vector3 GetDirection(int from, int to) => (_nodes[to]._position - _nodes[from]._position).Normalized;
}
