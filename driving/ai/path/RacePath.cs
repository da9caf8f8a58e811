using Zorvik.Ai.Settings;
using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>
/// The path that a driver plans, about a hundred metres long. It consists of nodes along the racing line, each with a lateral offset.
/// </summary>
public sealed partial class RacePath
{
    public const int MAX_BRAKING_POINTS = 4;
    public const int MAX_CURVES_DATA = 10;
    public const float RACING_LINE_START_COEF = 0.2f;
    public const float RACING_LINE_END_COEF = 0.8f;

    // In metres. Nodes are closer together where the racing line is within `InsideDistance` of the inner edge of a bend.
    private const float MinSpacing = 2f;
    private const float InsideDistance = 3.5f;
    private const float MaxBendRadius = 20000f;

    /// <summary>Metres between the car and the last node behind it, in a new path.</summary>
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
        for (int i = 0; i < _brakingPoints.Length; i++)
            _brakingPoints[i] = new RacePathBrakingPoint();
        for (int i = 0; i < _curvesData.Length; i++)
            _curvesData[i] = new RacePathCurveData();
    }

    public int NodesInPath => _nodesInPath;
    public RacePathNode[] Nodes => _nodes;
    public int PreviousCrossedNodeIndex
    {
        get => _previousCrossedNodeIndex;
        set => _previousCrossedNodeIndex = value;
    }

    /// <summary>The car's position along the lap, in metres. Like the distances of the nodes, it can exceed the length of the lap.</summary>
    public float CrossedDistance => _crossedDistance;
    public float CrossedNodeSignedDistance => _crossedNodeSignedDistance;
    public RacingLineItem? CrossedNodeItem => _nodes[_previousCrossedNodeIndex]._racingLineItem;
    public bool IsFull => _nodesInPath == _maxPathSize;
    public bool WillBeFullOnNextNode => _nodesInPath + 1 == _maxPathSize;
    public float CompletedPathRatio => _previousCrossedNodeIndex / (float)_nodesInPath;
    public RacingLineItem? LastPathEndRacingLineItem => _lastPathEndRacingLineItem;
    public float LastPathEndDistanceToRacingLine => _lastPathEndDistanceToRacingLine;

    /// <summary>Releases all data. The path can't be used afterwards.</summary>
    public void Delete()
    {
        foreach (ref RacePathNode node in _nodes.AsSpan())
            node.Destroy();
        foreach (RacePathBrakingPoint point in _brakingPoints)
            point.Delete();
        foreach (RacePathCurveData curve in _curvesData)
            curve.Delete();
        _nodes = [];
        _brakingPoints = [];
        _curvesData = [];
        _nodesInPath = 0;
        _brakingPointsCount = 0;
        _previousBrakingPointsCount = 0;
        _curvesDataCount = 0;
    }

    /// <param name="isKeepingPreviousNodes">Whether the path continues. Its bends are then kept, and its braking points keep their state.</param>
    /// <param name="clearStartIndex">Number of nodes to keep.</param>
    public void Clear(bool resetCrossedDistance, bool isKeepingPreviousNodes, int clearStartIndex, int crossedNodeOffset)
    {
        _nodesInPath = clearStartIndex;
        SetCrossedNode(crossedNodeOffset);
        if (resetCrossedDistance)
            _crossedDistance = 0f;
        _previousBrakingPointsCount = isKeepingPreviousNodes ? _brakingPointsCount : 0;
        if (!isKeepingPreviousNodes)
        {
            _curvesDataCount = 0;
            _firstCurveDataIndex = 0;
        }
        _brakingPointsCount = 0;
    }

    /// <summary>Adds nodes along the racing line until the path is long enough or full.</summary>
    /// <param name="nearestItem">The item of the racing line nearest to the car. A new path begins behind it.</param>
    /// <param name="lastKeptNodeIndex">The node from which the path continues; -1 for a new path.</param>
    /// <param name="racingLineDistance">The distance of the nodes from the racing line, limited by the edges of the road.</param>
    public void AddNodes(
        PathfindingSettings settings,
        RacingLineItem nearestItem,
        int lastKeptNodeIndex,
        float racingLineDistance,
        float raceLapLength
    )
    {
        RacingLineItem item = nearestItem;
        float lerpCoef = 0f;
        float advance = settings.PathStartDistanceOffset;
        float step = advance;
        if (lastKeptNodeIndex >= 0)
        {
            ref readonly RacePathNode last = ref _nodes[lastKeptNodeIndex];
            item = last._racingLineItem!;
            lerpCoef = last._lerpCoef;
            advance = last._distance - _nodes[0]._distance;
            if (advance < 0f)
                advance += raceLapLength;
            step = settings.MaxDistanceBetweenNodes;
        }

        Vector2 radii = settings.AdditionalNodesCurvatureRadiusRange;
        Vector2 shares = settings.AdditionalNodesCurveDistanceCoefRange;
        bool isInBend = false;
        float spacing = 1f;
        while (advance < settings.PathDistance - settings.MaxDistanceBetweenNodes)
        {
            Vector3 position = RacePathfinderHelper.GetNextPathNode(
                item,
                lerpCoef,
                MinSpacing,
                step,
                InsideDistance,
                MaxBendRadius,
                out RacingLineItem next,
                out float radius,
                out float nextLerpCoef,
                out _
            );
            bool isTight = MathF.Abs(radius) <= radii.Y;
            // In bends, the nodes ahead of the car are closer together.
            if (isTight && !isInBend && advance > 0f)
            {
                isInBend = true;
                spacing = Utils.ClampedIntervalLerp(MathF.Abs(radius), radii.X, radii.Y, shares.X, shares.Y);
                step *= spacing;
                continue;
            }
            if (!isTight)
            {
                isInBend = false;
                spacing = 1f;
            }
            if (!AddNode(position, next, radius, nextLerpCoef, raceLapLength))
                break;
            if (racingLineDistance != 0f)
            {
                ref RacePathNode node = ref _nodes[_nodesInPath - 1];
                racingLineDistance = Math.Clamp(racingLineDistance, -node._lerpedTotalLeftWidth, node._lerpedTotalRightWidth);
                node.MoveTo(racingLineDistance);
            }
            item = next;
            lerpCoef = nextLerpCoef;
            if (advance < 0f)
            {
                _previousCrossedNodeIndex = 1;
                advance = 0f;
                step = -CrossedNodeDistance - settings.PathStartDistanceOffset;
                continue;
            }
            step = spacing * settings.MaxDistanceBetweenNodes;
            advance += step;
        }
    }

    /// <summary>Adds a node. Returns false if the path is full. The last entry of the array always stays free.</summary>
    public bool AddNode(
        Vector3 position,
        RacingLineItem racingLineItem,
        float minSignedCurvatureRadius,
        float lerpCoef,
        float raceLapLength
    )
    {
        if (_nodesInPath >= _maxPathSize - 1)
            return false;
        float distance =
            lerpCoef > 0f ? RacePathfinderHelper.GetRacingLineDistance(racingLineItem, lerpCoef, raceLapLength) : racingLineItem.Distance;
        if (_nodesInPath > 0 && _nodes[_nodesInPath - 1]._distance > distance)
            distance += raceLapLength;
        _nodes[_nodesInPath++].Init(position, racingLineItem, minSignedCurvatureRadius, distance, lerpCoef);
        return true;
    }

    /// <summary>Moves nodes to the front. If they begin in the next lap, their distances are counted from the start of that lap.</summary>
    public void ShiftNodes(int startIndex, int nodesCount, int crossedNodeOffset, float raceLapLength)
    {
        if (nodesCount != 0 && startIndex + nodesCount < _nodes.Length)
        {
            float offset = _nodes[startIndex]._distance < raceLapLength ? 0f : -raceLapLength;
            for (int i = 0; i < nodesCount; i++)
                _nodes[i].Copy(in _nodes[startIndex + i], offset);
        }
        SetCrossedNode(crossedNodeOffset);
    }

    /// <summary>Stores the point at which the car leaves this path.</summary>
    public void TrySaveLastPathData()
    {
        _lastPathEndRacingLineItem = _nodesInPath == 0 ? null : CrossedNodeItem;
        if (_nodesInPath > 0)
            _lastPathEndDistanceToRacingLine = _nodes[_previousCrossedNodeIndex]._signedDistanceToRacingLine;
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
