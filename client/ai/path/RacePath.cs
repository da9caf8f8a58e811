using Zorvik.Ai.Settings;
using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>
/// The way that a driver plans for the next hundred metres: nodes along the racing line, each so far beside it. Everything is made once
/// and used again, since paths are laid many times a second.
/// </summary>
public sealed partial class RacePath
{
    public const int MAX_BRAKING_POINTS = 4;
    public const int MAX_CURVES_DATA = 10;
    public const float RACING_LINE_START_COEF = 0.2f;
    public const float RACING_LINE_END_COEF = 0.8f;

    // Nodes stand closer where the racing line passes near the inside of a bend. In metres.
    private const float MinSpacing = 2f, InsideDistance = 3.5f, MaxBendRadius = 20000f;

    /// <summary>How far behind the car the node lies that it crosses first, in metres.</summary>
    private const float CrossedNodeDistance = 0.1f;

    private readonly int _maxPathSize;
    private RacePathNode[] _nodes;
    private int _nodesInPath;

    /// <summary>The last node that the car has passed.</summary>
    private int _previousCrossedNodeIndex;
    private float _crossedDistance;
    private RacingLineItem? _lastPathEndRacingLineItem;
    private float _lastPathEndDistanceToRacingLine;

    private float _crossedNodeSignedDistance;

    public RacePath(int maxPathSize)
    {
        _maxPathSize = maxPathSize;
        _nodes = new RacePathNode[maxPathSize];
        for (int i = 0; i < _brakingPoints.Length; i++) _brakingPoints[i] = new RacePathBrakingPoint();
        for (int i = 0; i < _curvesData.Length; i++) _curvesData[i] = new RacePathCurveData();
    }

    public int NodesInPath => _nodesInPath;
    public RacePathNode[] Nodes => _nodes;
    public int PreviousCrossedNodeIndex { get => _previousCrossedNodeIndex; set => _previousCrossedNodeIndex = value; }

    /// <summary>Where the car is along the path, in the distances of its nodes.</summary>
    public float CrossedDistance => _crossedDistance;
    public float CrossedNodeSignedDistance => _crossedNodeSignedDistance;
    public RacingLineItem? CrossedNodeItem => _nodes[_previousCrossedNodeIndex]._racingLineItem;
    public bool IsFull => _nodesInPath == _maxPathSize;
    public bool WillBeFullOnNextNode => _nodesInPath + 1 == _maxPathSize;
    public float CompletedPathRatio => _previousCrossedNodeIndex / (float)_nodesInPath;
    public RacingLineItem? LastPathEndRacingLineItem => _lastPathEndRacingLineItem;
    public float LastPathEndDistanceToRacingLine => _lastPathEndDistanceToRacingLine;

    /// <summary>Lets go of the racing line.</summary>
    public void Delete()
    {
        foreach (ref RacePathNode node in _nodes.AsSpan()) node.Destroy();
        foreach (RacePathBrakingPoint point in _brakingPoints) point.Delete();
        foreach (RacePathCurveData curve in _curvesData) curve.Delete();
        (_nodes, _brakingPoints, _curvesData) = ([], [], []);
        _nodesInPath = _brakingPointsCount = _previousBrakingPointsCount = _curvesDataCount = 0;
    }

    /// <param name="isKeepingPreviousNodes">The path goes on: what is known of its braking points and bends still counts.</param>
    /// <param name="clearStartIndex">So many nodes stay.</param>
    public void Clear(bool resetCrossedDistance, bool isKeepingPreviousNodes, int clearStartIndex, int crossedNodeOffset)
    {
        _nodesInPath = clearStartIndex;
        SetCrossedNode(crossedNodeOffset);
        if (resetCrossedDistance) _crossedDistance = 0f;
        _previousBrakingPointsCount = isKeepingPreviousNodes ? _brakingPointsCount : 0;
        if (!isKeepingPreviousNodes) _curvesDataCount = _firstCurveDataIndex = 0;
        _brakingPointsCount = 0;
    }

    /// <summary>Lays nodes along the racing line until the path is long enough or full.</summary>
    /// <param name="nearestItem">Where the car is. A fresh path begins behind it.</param>
    /// <param name="lastKeptNodeIndex">The node from which the path goes on; -1 for a fresh one.</param>
    /// <param name="racingLineDistance">So far beside the racing line, as long as the road is wide enough.</param>
    public void AddNodes(PathfindingSettings settings, RacingLineItem nearestItem, int lastKeptNodeIndex, float racingLineDistance,
        float raceLapLength)
    {
        RacingLineItem item = nearestItem;
        float lerpCoef = 0f, advance = settings.PathStartDistanceOffset, step = advance;
        if (lastKeptNodeIndex >= 0)
        {
            ref readonly RacePathNode last = ref _nodes[lastKeptNodeIndex];
            (item, lerpCoef) = (last._racingLineItem!, last._lerpCoef);
            advance = last._distance - _nodes[0]._distance;
            if (advance < 0f) advance += raceLapLength;
            step = settings.MaxDistanceBetweenNodes;
        }

        Vector2 radii = settings.AdditionalNodesCurvatureRadiusRange, shares = settings.AdditionalNodesCurveDistanceCoefRange;
        bool isInBend = false;
        float spacing = 1f;
        while (advance < settings.PathDistance - settings.MaxDistanceBetweenNodes)
        {
            Vector3 position = RacePathfinderHelper.GetNextPathNode(item, lerpCoef, MinSpacing, step, InsideDistance, MaxBendRadius,
                out RacingLineItem next, out float radius, out float nextLerpCoef, out _);
            bool isTight = MathF.Abs(radius) <= radii.Y;
            // The two nodes around the car stay where they belong.
            if (isTight && !isInBend && advance > 0f)
            {
                isInBend = true;
                spacing = Utils.ClampedIntervalLerp(MathF.Abs(radius), radii.X, radii.Y, shares.X, shares.Y);
                step *= spacing;
                continue;
            }
            if (!isTight) (isInBend, spacing) = (false, 1f);
            if (!AddNode(position, next, radius, nextLerpCoef, raceLapLength)) break;
            if (racingLineDistance != 0f)
            {
                ref RacePathNode node = ref _nodes[_nodesInPath - 1];
                racingLineDistance = Math.Clamp(racingLineDistance, -node._lerpedTotalLeftWidth, node._lerpedTotalRightWidth);
                node.MoveTo(racingLineDistance);
            }
            (item, lerpCoef) = (next, nextLerpCoef);
            if (advance < 0f)
            {
                _previousCrossedNodeIndex = 1;
                (advance, step) = (0f, -CrossedNodeDistance - settings.PathStartDistanceOffset);
                continue;
            }
            step = spacing * settings.MaxDistanceBetweenNodes;
            advance += step;
        }
    }

    /// <summary>Adds a node. False when the path is full. The last place of the array always stays free.</summary>
    public bool AddNode(Vector3 position, RacingLineItem racingLineItem, float minSignedCurvatureRadius, float lerpCoef, float raceLapLength)
    {
        if (_nodesInPath >= _maxPathSize - 1) return false;
        float distance = lerpCoef > 0f
            ? RacePathfinderHelper.GetRacingLineDistance(racingLineItem, lerpCoef, raceLapLength) : racingLineItem.Distance;
        if (_nodesInPath > 0 && _nodes[_nodesInPath - 1]._distance > distance) distance += raceLapLength;
        _nodes[_nodesInPath++].Init(position, racingLineItem, minSignedCurvatureRadius, distance, lerpCoef);
        return true;
    }

    /// <summary>Moves nodes to the front, and back into the first lap.</summary>
    public void ShiftNodes(int startIndex, int nodesCount, int crossedNodeOffset, float raceLapLength)
    {
        if (nodesCount != 0 && startIndex + nodesCount < _nodes.Length)
        {
            float offset = _nodes[startIndex]._distance < raceLapLength ? 0f : -raceLapLength;
            for (int i = 0; i < nodesCount; i++) _nodes[i].Copy(in _nodes[startIndex + i], offset);
        }
        SetCrossedNode(crossedNodeOffset);
    }

    /// <summary>Remembers where this path is left.</summary>
    public void TrySaveLastPathData()
    {
        _lastPathEndRacingLineItem = _nodesInPath == 0 ? null : CrossedNodeItem;
        if (_nodesInPath > 0) _lastPathEndDistanceToRacingLine = _nodes[_previousCrossedNodeIndex]._signedDistanceToRacingLine;
    }

    public bool TryGetLastPathCrossedNode(out Vector3 position, out RacingLineItem? item)
    {
        bool isFound = _nodesInPath > 0;
        position = isFound ? _nodes[_previousCrossedNodeIndex]._position : Vector3.Zero;
        item = isFound ? CrossedNodeItem : null;
        return isFound;
    }

    private void SetCrossedNode(int index)
    {
        _previousCrossedNodeIndex = index;
        _crossedNodeSignedDistance = _nodes[index]._signedDistanceToRacingLine;
    }
}
