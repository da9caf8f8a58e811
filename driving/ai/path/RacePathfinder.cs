using System.Diagnostics.CodeAnalysis;
using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Maintains the path ahead of a car.</summary>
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

    /// <summary>The car's position on the racing line; null until it is known.</summary>
    private RacingLineAnalyzer? _racingLineAnalyzer;
    private bool _isEnabled;

    /// <summary>The path's distance from the racing line, as published to the other drivers.</summary>
    private float _shownSignedDistance;

    // When the path was last checked and last moved, in seconds of the driver's clock.
    private float _previousPathValidityCheckTime = float.MinValue;
    private float _lastLateralDeviationUpdateTime = float.MinValue;

    public RacePathfinder(
        IStatesAiBehaviour aiBehaviour,
        PathfindingSettings pathfindingSettings,
        PathfollowingSettings pathfollowingSettings
    )
    {
        _aiBehaviour = aiBehaviour;
        _pathfindingSettings = pathfindingSettings;
        _pathfollowingSettings = pathfollowingSettings;
        _racePath = new RacePath(pathfindingSettings.PathMaxSize);
        InitCurves();
    }

    public RacePath Path => _racePath;
    public RacePathTarget PathTarget => _target;
    public PathfollowingSettings PathFollowingSettings => _pathfollowingSettings;
    public float WallsSafetyDistance => _pathfindingSettings.WallsSafetyDistance;
    public PathInvalidityType InvalidityType { get; set; } = PathInvalidityType.Start;
    public bool IsPathInvalid => InvalidityType != PathInvalidityType.None;

    /// <summary>Seconds between two sideways movements of the path.</summary>
    public float LateralDevationUpdateTime => _pathfindingSettings.LateralDeviationUpdateTime;

    /// <summary>The time step of the path's last sideways movement, in seconds.</summary>
    public float LastLateralDeviationDeltaTime { get; private set; }

    /// <summary>Copies the curves for this driver, because the settings are shared.</summary>
    [MemberNotNull(nameof(_steeringDistanceByCurvatureRadius), nameof(_steeringDistanceCoefByVelocity))]
    public void InitCurves()
    {
        _steeringDistanceByCurvatureRadius = new AnimationCurve(_pathfollowingSettings.SteeringDistanceByCurvatureRadius.Keys);
        _steeringDistanceCoefByVelocity = new AnimationCurve(_pathfollowingSettings.SteeringDistanceCoefByVelocity.Keys);
    }

    public void Start()
    {
        InvalidityType = PathInvalidityType.Start;
        _isEnabled = true;
        _previousPathValidityCheckTime = float.MinValue;
        _lastLateralDeviationUpdateTime = float.MinValue;
        LastLateralDeviationDeltaTime = LateralDevationUpdateTime;
        _previousDistanceToRacingLine = 0f;
        _previousLateralOpponentsDistances = _unknownDistances;
        _steeringTargetDistance = _pathfollowingSettings.BaseSteeringAnticipationDistance;
        _target.OnStart(_aiBehaviour.Dynamics, _pathfollowingSettings);
        _racePath.Clear(resetCrossedDistance: true, isKeepingPreviousNodes: false, clearStartIndex: 0, crossedNodeOffset: 0);
    }

    /// <summary>Releases the path and its targets. The pathfinder can't be used afterwards.</summary>
    public void Delete()
    {
        _isEnabled = false;
        _racePath.Delete();
        _target.Delete();
        _racingLineAnalyzer = null;
    }

    /// <summary>Resets the target for a car that was moved elsewhere.</summary>
    public void ResetTargetPosition() => _target.ResetTargetPosition(_aiBehaviour.Dynamics);

    public void OnRaceBeginning() => ResetTargetPosition();

    public void InvalidatePath(PathInvalidityType invalidityType) => InvalidityType = invalidityType;

    public RacePathTarget GetPathTargets() => GetPathTargets(_pathfollowingSettings);

    /// <summary>Updates the car's position on its path. Marks the path as invalid if a new one is needed.</summary>
    public RacePathTarget GetPathTargets(PathfollowingSettings settings)
    {
        Dynamics dynamics = _aiBehaviour.Dynamics;
        _racePath.UpdateVehicleTarget(dynamics, _target);
        PathInvalidityType result = _racePath.TryGetSteeringTarget(
            settings.BaseSteeringAnticipationDistance,
            _racingLineAnalyzer!,
            dynamics.Position,
            _target,
            _pathfindingSettings.PathInvalidationDistance
        );
        if (result == PathInvalidityType.None && _racePath.CompletedPathRatio >= _pathfindingSettings.InvalidationPathRatio)
            result = PathInvalidityType.EndReached;
        if (result != PathInvalidityType.None)
            InvalidityType = result;
        return _target;
    }

    /// <summary>Returns whether it is time to check if the path is still valid.</summary>
    public bool CanUpdatePathInvalidity(float time)
    {
        if (IsPathInvalid || time < _previousPathValidityCheckTime)
            _previousPathValidityCheckTime = time;
        if (IsPathInvalid || time - _previousPathValidityCheckTime < _pathfindingSettings.PathValidityCheckPeriod)
            return false;
        _previousPathValidityCheckTime = time;
        return true;
    }

    /// <summary>Returns whether it is time to move the path to the side.</summary>
    public bool CanUpdateLateralDeviation(float time)
    {
        // A restart resets the clock. Allow the next movement immediately then.
        if (time < _lastLateralDeviationUpdateTime)
            _lastLateralDeviationUpdateTime = time - LateralDevationUpdateTime;
        return time - _lastLateralDeviationUpdateTime >= LateralDevationUpdateTime;
    }

    /// <summary>Stores the time of a sideways movement of the path. Returns the time step for this movement, in seconds.</summary>
    public float OnPathDeviationUpdated(float time)
    {
        const float longest = 1f;
        LastLateralDeviationDeltaTime =
            _lastLateralDeviationUpdateTime < 0f
                ? LateralDevationUpdateTime
                : Maths.Clamp(time - _lastLateralDeviationUpdateTime, LateralDevationUpdateTime, longest);
        _lastLateralDeviationUpdateTime = time;
        return LastLateralDeviationDeltaTime;
    }

    /// <summary>Publishes the path's current position for the other drivers.</summary>
    public void ShowPath() => _shownSignedDistance = _racePath.CrossedNodeSignedDistance;

    /// <summary>Returns whether the two paths are too close for the cars to drive side by side.</summary>
    /// <param name="cautionDistance">The free space that the cars need between them, in metres.</param>
    /// <param name="deltaDistance">How far the other car's path is to the right of this one, in metres.</param>
    public bool IsOnSameLane(RacePathfinder otherVehiclePathfinder, float vehicleWidth, float cautionDistance, out float deltaDistance)
    {
        deltaDistance = otherVehiclePathfinder._shownSignedDistance - Path.CrossedNodeSignedDistance;
        return MathF.Abs(deltaDistance) <= vehicleWidth + cautionDistance;
    }

    // The braking points of the path.

    public int GetValidBrakingPointsCount() => _racePath.GetValidBrakingPointsCount();

    public int GetRemainingValidBrakingPoints(int index) => _racePath.GetRemainingValidBrakingPoints(index);

    public RacePathBrakingPoint? GetFirstValidBrakingPoint() => _racePath.GetFirstValidBrakingPoint();

    public bool GetNextValidBrakingPoint(float maxAbsCurvatureRadius, out RacePathBrakingPoint? brakingPoint, out float distance) =>
        _racePath.GetNextValidBrakingPoint(maxAbsCurvatureRadius, out brakingPoint, out distance);

    public bool GetNextValidBrakingPoint(out RacePathBrakingPoint? brakingPoint, out float distance) =>
        _racePath.GetNextValidBrakingPoint(out brakingPoint, out distance);

    public bool GetNextValidBrakingPoint(out RacePathBrakingPoint? brakingPoint, out float distance, out int brakingPointIndex) =>
        _racePath.GetNextValidBrakingPoint(out brakingPoint, out distance, out brakingPointIndex);

    public RacePathBrakingPoint? GetNextValidBrakingPoint(int brakingPointIndex, int brakingPointIndexOffset, out float distance) =>
        _racePath.GetNextValidBrakingPoint(brakingPointIndex, brakingPointIndexOffset, out distance);
}
