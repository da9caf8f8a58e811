using Zorvik.Ai.Settings;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Returns to the race after a spin or an excursion. Turns the car around if it drives the wrong way.</summary>
public abstract class RecoveryState<T>(IAiBehaviour aiBehaviour, T stateSettings, int stateId)
    : DrivingState<T>(aiBehaviour, stateSettings, stateId)
    where T : RecoveryStateSettings
{
    [Flags]
    public enum RecoveryStatus
    {
        None = 0,
        WrongWay = 1,
        OffRoad = 2,
        ControlLoss = 4,
    }

    /// <summary>The steering radius for turning around, in metres. With such a small radius, the car turns as tightly as it can.</summary>
    private const float WRONG_WAY_CURVATURE_RADIUS = 0.1f;

    private const float NoTurnRadius = 500f;
    private const float NoStartTime = float.MaxValue;

    private RecoveryStatus _recoveryStatus;

    /// <summary>The side to which the car turns around: -1 for the left, 1 for the right, 0 while it isn't turning around.</summary>
    private float _wrongWaySteeringSide;

    /// <summary>The time at which the car left the road, in seconds of the driver's clock.</summary>
    private float _offRoadStartTime = NoStartTime;

    public RecoveryStatus Status => _recoveryStatus;

    public override void OnEnterState()
    {
        base.OnEnterState();
        EndHalfTurn();
    }

    public override void OnExitState() => OnOffRoadEnd();

    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate)
    {
        _recoveryStatus = RecoveryStatus.None;
        if (AiBehaviour.IsControlledByAi)
        {
            if (MustRecoverFromWrongWay())
                _recoveryStatus |= RecoveryStatus.WrongWay;
            if (MustRecoverFromOffRoad())
                _recoveryStatus |= RecoveryStatus.OffRoad;
            if (MustRecoverFromControlLoss())
                _recoveryStatus |= RecoveryStatus.ControlLoss;
        }
        float priority = _recoveryStatus == RecoveryStatus.None ? 0f : StateSettings.ActiveStatePriority;
        if (IAiManager.DebugAI)
            _lastPriorityCoef = priority;
        return priority;
    }

    public bool IsRecoveringFromWrongWay() => (_recoveryStatus & RecoveryStatus.WrongWay) != 0;

    public bool IsRecoveringFromOffRoad() => (_recoveryStatus & RecoveryStatus.OffRoad) != 0;

    public bool IsRecoveringFromControlLoss() => (_recoveryStatus & RecoveryStatus.ControlLoss) != 0;

    protected bool UpdateRecoveryPath(Vector3 vehiclePosition, float time) =>
        UpdatePath(vehiclePosition, time, GetReferenceDeviationDistance());

    protected bool FollowRecoveryPath(float currentTime, float deltaTime, float extraBrakingDistanceCoef)
    {
        RacePathTarget target = GetDefaultPathTarget();
        AiSteeringData.PathSteering = GetRecoverySteering(deltaTime);
        GetRecoveryVelocity(out float velocity);
        AiData.PathAnticipatedVelocity = velocity;
        target.ComputeVehicleTargetDistance(Dynamics.Position, deltaTime, PathFinder.PathFollowingSettings);
        RecoveryUpdateVelocityChangeEmergency(StateSettings.MaxSpeedChangeEmergencyCoef, minVelocityEmergencyCoef: 0.01f);
        return true;
    }

    private bool MustRecoverFromWrongWay() => AiBehaviour.IsControlledByAi && (RacingLineAnalyzer.IsOnWrongWay || HasHalfTurnStarted());

    /// <summary>Returns whether the car has been off the road for a while.</summary>
    private bool MustRecoverFromOffRoad()
    {
        if (!IsOffRoad())
        {
            OnOffRoadEnd();
            return false;
        }
        if (!WasOffRoad())
            OnOffRoadStart();
        return AiBehaviour.DynamicsTime - _offRoadStartTime > StateSettings.MinOffRoadDuration;
    }

    /// <summary>Returns whether the car slides while it is turned sideways to its path.</summary>
    private bool MustRecoverFromControlLoss() =>
        PathFinder.Path.NodesInPath > 1
        && MathF.Abs(Vector3.Dot(PathFinder.Path.GetPathForward(), Dynamics.ForwardVector)) <= StateSettings.MinControlLossOrientation
        && Dynamics.Oversteering > StateSettings.MinControlLossOversteering;

    private bool IsOffRoad()
    {
        if (Dynamics.IsOnRoadSide || Dynamics.IsOnOffRoad)
            return true;
        return MathF.Abs(RacingLineAnalyzer.LateralDeviationCoefficient) == 1f
            && RacingLineAnalyzer.NearestItem is { } item
            && RacePathfinderHelper.IsOffRoad(item, RacingLineAnalyzer.LateralDeviation);
    }

    private bool WasOffRoad() => _offRoadStartTime != NoStartTime;

    private void OnOffRoadStart() => _offRoadStartTime = AiBehaviour.DynamicsTime;

    private void OnOffRoadEnd() => _offRoadStartTime = NoStartTime;

    /// <summary>Returns the lateral position to which the car should return, in metres from the racing line; negative on the left.</summary>
    private float GetReferenceDeviationDistance() =>
        IsRecoveringFromOffRoad() ? GetOffRoadTargetLateralDeviation()
        : IsRecoveringFromControlLoss() ? GetControlLossTargetLateralDeviation()
        : 0f;

    /// <summary>
    /// Returns a position just inside the edge of the road on the car's side. With a wheel on the kerb the car would still count as off the road.
    /// </summary>
    private float GetOffRoadTargetLateralDeviation()
    {
        const float inside = 0.5f;
        RacingLineItem item = RacingLineAnalyzer.NearestItem!;
        float room = AvoidanceSystem.VehicleHalfWidth + inside;
        float left = room - item.LeftWidth;
        float right = item.RightWidth - room;
        return RacingLineAnalyzer.GetLateralDeviation(Dynamics.Position) < (left + right) / 2f ? left : right;
    }

    private float GetControlLossTargetLateralDeviation() => RacingLineAnalyzer.GetLateralDeviation(Dynamics.Position);

    private bool GetRecoveryVelocity(out float anticipatedVelocity)
    {
        anticipatedVelocity = MathF.Max(GetTurningVelocity(), StateSettings.MinHalfTurnVelocity);
        return true;
    }

    private void RecoveryUpdateVelocityChangeEmergency(float maxVelocityEmergencyCoef, float minVelocityEmergencyCoef)
    {
        if (HasHalfTurnStarted())
            DefaultUpdateVelocityChangeEmergency(maxVelocityEmergencyCoef, minVelocityEmergencyCoef, useCurveData: false);
        else
            AiData.PathVelocityChangeEmergencyCoef = minVelocityEmergencyCoef;
    }

    private float GetRecoverySteering(float deltaTime)
    {
        float radius = ScaleSteeringRadius(GetSteeringCurvatureRadius(deltaTime, distanceCoef: 1f, out _));
        return GetSteeringFromAngle(IsRecoveringFromWrongWay() ? GetWrongWayRecoveringSteering(radius) : radius, deltaTime);
    }

    /// <summary>
    /// Returns the steering radius for a car that drives the wrong way. The car drives almost straight until it is slow enough, and then turns as
    /// tightly as possible.
    /// </summary>
    private float GetWrongWayRecoveringSteering(float modifiedCurvatureRadius)
    {
        float radius = NoTurnRadius;
        if (AiData.LongitudinalVelocity < MathF.Max(StateSettings.MinHalfTurnVelocity, 1.1f * GetTurningVelocity()))
        {
            if (!HasHalfTurnStarted() || IsFacingBack())
                StartHalfTurn();
            radius = _wrongWaySteeringSide * WRONG_WAY_CURVATURE_RADIUS;
        }
        if (
            !RacingLineAnalyzer.IsOnWrongWay
            && HasHalfTurnStarted()
            && PathFinder.Path.IsVehicleAlignedWithPath(Dynamics.ForwardVector, StateSettings.HalfTurnEndAlignmentCoef)
        )
            EndHalfTurn();
        return radius;
    }

    private float GetTurningVelocity() => GetCurveVelocity(WRONG_WAY_CURVATURE_RADIUS, useSteeringControlAngle: false);

    /// <summary>
    /// Returns whether the car still points backwards, for example because it slides along a wall. The driver then chooses the turning side again.
    /// </summary>
    private bool IsFacingBack() => Vector3.Dot(Dynamics.ForwardVector, RacingLineAnalyzer.NearestItem!.Forward) < -0.95f;

    /// <summary>Starts to turn the car around. The car faces backwards, so left and right are swapped.</summary>
    private void StartHalfTurn() => _wrongWaySteeringSide = -PathFinder.GetSteeringSideWithMoreSpace();

    private void EndHalfTurn() => _wrongWaySteeringSide = 0f;

    private bool HasHalfTurnStarted() => _wrongWaySteeringSide != 0f;
}
