using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>New paths. A refused request leaves the old one.</summary>
public sealed partial class RacePathfinder
{
    /// <summary>How many nodes behind the car stay on a path that goes on.</summary>
    private const int NodesBehind = 2;

    /// <summary>The car knows its place on the racing line.</summary>
    public bool CanRequestPath()
    {
        if (!_isEnabled) return false;
        if (_racingLineAnalyzer is null)
        {
            if (_aiBehaviour.RacingLineAnalyzer is not { HasNearestItem: true } ready) return false;
            _racingLineAnalyzer = ready;
        }
        if (_racingLineAnalyzer.HasNearestItem) return true;
        Logger.LogError(nameof(RacePathfinder), "Racing line analyzer not ready");
        return false;
    }

    /// <summary>Lays a path from where the car is.</summary>
    /// <param name="keepPreviousNodes">The old path is only too short, and goes on as far beside the racing line as it ended.</param>
    /// <param name="isFirstPath">It begins on the racing line, wherever the car is.</param>
    public bool RequestContinuousPath(Vector3 startPosition, bool keepPreviousNodes, bool isFirstPath)
    {
        if (!CanRequestPath()) return false;
        _aiBehaviour.DebugData?.AddPathGeneratedChangedEvent();
        if (keepPreviousNodes)
        {
            int first = FirstMovableNode, count = _racePath.NodesInPath - first;
            float aside = count > 0 ? _racePath.Nodes[first + count - 1]._signedDistanceToRacingLine : 0f;
            _racePath.ShiftNodes(first, count, NodesBehind, _racingLineAnalyzer!.RaceLapLength);
            return RequestNeutralPath(startPosition, keepPreviousNodes: true, aside, count - 1, NodesBehind);
        }
        float distance = isFirstPath ? 0f : RacePathfinderHelper.GetSignedDistanceFromLateralDeviationCoef(
            _racingLineAnalyzer!.NearestItem!, _racingLineAnalyzer.LateralDeviationCoefficient);
        return RequestNeutralPath(startPosition, keepPreviousNodes: false, distance, clearStartIndex: -1, crossedNodeOffset: 0);
    }

    /// <summary>Lays a path along the racing line.</summary>
    /// <param name="racingLineDistance">So far beside it.</param>
    /// <param name="clearStartIndex">The last node that stays; -1 for none.</param>
    /// <param name="crossedNodeOffset">The node that the car has passed last.</param>
    public bool RequestNeutralPath(
        Vector3 startPosition, bool keepPreviousNodes, float racingLineDistance, int clearStartIndex, int crossedNodeOffset)
    {
        if (!CanRequestPath()) return false;
        RacingLineAnalyzer analyzer = _racingLineAnalyzer!;
        _racePath.TrySaveLastPathData();
        _racePath.Clear(!keepPreviousNodes, keepPreviousNodes, clearStartIndex + 1, crossedNodeOffset);
        _racePath.AddNodes(_pathfindingSettings, analyzer.NearestItem!, clearStartIndex, racingLineDistance, analyzer.RaceLapLength);
        _racePath.ComputeBrakingPoints(analyzer, _pathfindingSettings.PathDistance);
        InvalidityType = PathInvalidityType.None;
        return true;
    }
}
