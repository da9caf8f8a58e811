using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Creates new paths. If a request is refused, the old path stays.</summary>
public sealed partial class RacePathfinder
{
    /// <summary>When a path is extended, this many nodes are kept before the last node that the car has passed.</summary>
    private const int NodesBehind = 2;

    /// <summary>Returns whether the pathfinder is enabled and the car's position on the racing line is known.</summary>
    public bool CanRequestPath()
    {
        if (!_isEnabled)
            return false;
        if (_racingLineAnalyzer is null)
        {
            if (_aiBehaviour.RacingLineAnalyzer is not { HasNearestItem: true } ready)
                return false;
            _racingLineAnalyzer = ready;
        }
        if (_racingLineAnalyzer.HasNearestItem)
            return true;
        Logger.LogError(nameof(RacePathfinder), "Racing line analyzer not ready");
        return false;
    }

    /// <summary>Creates a path from the car's position.</summary>
    /// <param name="keepPreviousNodes">Whether to extend the old path, at the same distance from the racing line.</param>
    /// <param name="isFirstPath">Whether the path begins on the racing line, regardless of the car's position.</param>
    public bool RequestContinuousPath(Vector3 startPosition, bool keepPreviousNodes, bool isFirstPath)
    {
        if (!CanRequestPath())
            return false;
        _aiBehaviour.DebugData?.AddPathGeneratedChangedEvent();
        if (keepPreviousNodes)
        {
            int first = FirstMovableNode;
            int count = _racePath.NodesInPath - first;
            float aside = count > 0 ? _racePath.Nodes[first + count - 1]._signedDistanceToRacingLine : 0f;
            _racePath.ShiftNodes(first, count, NodesBehind, _racingLineAnalyzer!.RaceLapLength);
            return RequestNeutralPath(startPosition, keepPreviousNodes: true, aside, count - 1, NodesBehind);
        }
        float distance = isFirstPath
            ? 0f
            : RacePathfinderHelper.GetSignedDistanceFromLateralDeviationCoef(
                _racingLineAnalyzer!.NearestItem!,
                _racingLineAnalyzer.LateralDeviationCoefficient
            );
        return RequestNeutralPath(startPosition, keepPreviousNodes: false, distance, clearStartIndex: -1, crossedNodeOffset: 0);
    }

    /// <summary>Creates a path along the racing line.</summary>
    /// <param name="racingLineDistance">The distance from the racing line.</param>
    /// <param name="clearStartIndex">The last node to keep; -1 for none.</param>
    /// <param name="crossedNodeOffset">The last node that the car has passed.</param>
    public bool RequestNeutralPath(
        Vector3 startPosition,
        bool keepPreviousNodes,
        float racingLineDistance,
        int clearStartIndex,
        int crossedNodeOffset
    )
    {
        if (!CanRequestPath())
            return false;
        RacingLineAnalyzer analyzer = _racingLineAnalyzer!;
        _racePath.TrySaveLastPathData();
        _racePath.Clear(!keepPreviousNodes, keepPreviousNodes, clearStartIndex + 1, crossedNodeOffset);
        _racePath.AddNodes(_pathfindingSettings, analyzer.NearestItem!, clearStartIndex, racingLineDistance, analyzer.RaceLapLength);
        _racePath.ComputeBrakingPoints(analyzer, _pathfindingSettings.PathDistance);
        InvalidityType = PathInvalidityType.None;
        return true;
    }
}
