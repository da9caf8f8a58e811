using Zorvik.Ai.Settings;

namespace Zorvik.Ai;

/// <summary>Keeps a path ahead of a car.</summary>
public sealed partial class RacePathfinder
{
    /// <summary>Why a new path is needed.</summary>
    public enum PathInvalidityType
    {
        None = 0,
        EndReached = 1,
        Start = 2,
        Teleportation = 3,
    }

    private readonly IStatesAiBehaviour _aiBehaviour;
    private readonly PathfindingSettings _pathfindingSettings;
    private readonly PathfollowingSettings _pathfollowingSettings;
    private readonly RacePath _racePath;
    private readonly RacePathTarget _target = new();

    public RacePathfinder(
        IStatesAiBehaviour aiBehaviour, PathfindingSettings pathfindingSettings, PathfollowingSettings pathfollowingSettings)
    {
        _aiBehaviour = aiBehaviour;
        _pathfindingSettings = pathfindingSettings;
        _pathfollowingSettings = pathfollowingSettings;
        _racePath = new RacePath(pathfindingSettings.PathMaxSize);
    }

    public RacePath Path => _racePath;
    public RacePathTarget PathTarget => _target;
    public PathInvalidityType InvalidityType { get; set; } = PathInvalidityType.Start;

    public void Start()
    {
        InvalidityType = PathInvalidityType.Start;
        _target.OnStart(_aiBehaviour.Dynamics, _pathfollowingSettings);
        _racePath.Clear(resetCrossedDistance: true, isKeepingPreviousNodes: false, clearStartIndex: 0, crossedNodeOffset: 0);
    }

    /// <summary>For a car that was put elsewhere.</summary>
    public void ResetTargetPosition() => _target.ResetTargetPosition(_aiBehaviour.Dynamics);

    public void OnRaceBeginning() => ResetTargetPosition();

    public void Delete()
    {
    }

    /// <summary>Two cars side by side would touch.</summary>
    /// <param name="cautionDistance">Metres that have to stay free between them.</param>
    /// <param name="deltaDistance">How far the other one drives to the right of this one, in metres.</param>
    public bool IsOnSameLane(RacePathfinder otherVehiclePathfinder, float vehicleWidth, float cautionDistance, out float deltaDistance)
    {
        deltaDistance = otherVehiclePathfinder.Path.CrossedNodeSignedDistance - Path.CrossedNodeSignedDistance;
        return MathF.Abs(deltaDistance) <= vehicleWidth + cautionDistance;
    }
}
