using Zorvik.Ai;
using Zorvik.Kivo.Catalogs.AiSettings;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>
/// Blocks a car at the last moment, without weaving. The game's AI drivers are fair and never do this, so the priority is always 0.
/// </summary>
public class KivoBlockingState(IAiBehaviour aiBehaviour, KivoBlockingStateSettings stateSettings, int stateId)
    : BlockingState<KivoBlockingStateSettings>(aiBehaviour, stateSettings, stateId)
{
    private const float Never = float.MinValue;

    /// <summary>The time of the driver's last lane change, in seconds of the driver's clock.</summary>
    private float _laneChangeTime = Never;

    /// <summary>The side of the last lane change: -1 for the left, 1 for the right, 0 before the first one.</summary>
    private float _laneChangeSide;

    public override void OnEnterState()
    {
        base.OnEnterState();
        if (LastBlockedOpponent != OpponentToBlock)
            ClearLaneChange();
    }

    public override void OnFixedUpdate(float deltaTime)
    {
        float time = AiBehaviour.DynamicsTime;
        AvoidanceSystem.TryUpdateMaps(time, StateSettings.MaxBrakingDecelerationCoef);
        if (!UpdateOnGoingBlockingPath(Dynamics.Position, time))
            return;
        FollowPath(time, deltaTime, extraBrakingDistanceCoef: 1f);
        ComputeDefaultFollowingData(time);
        ComputeDefaultVelocityCommands();
        UpdateDefaultAiControls(deltaTime, reduceSteeringWhenBraking: true, adjustEnginePedalPosition: true);
    }

    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate) => 0f;

    public override void ResetBlockingData()
    {
        base.ResetBlockingData();
        ClearLaneChange();
    }

    /// <summary>Updates the path while the driver blocks. Ends blocking if the other car no longer catches up.</summary>
    protected bool UpdateOnGoingBlockingPath(Vector3 vehiclePosition, float time)
    {
        if (!GetDefaultValidBlockingTarget(out Vector3 target, out float distance))
        {
            CancelBlocking();
            return true;
        }
        bool isChangingLane =
            CanStartChangingLane(distance)
            && TryChangeLane(Maths.Sign(Vector3.Dot(target - vehiclePosition, RacingLineAnalyzer.NearestItem!.Right)), time);
        return isChangingLane ? UpdateBlockingPath(vehiclePosition, target, time) : UpdatePath(vehiclePosition, time);
    }

    /// <summary>Moves the path faster the closer the other car is.</summary>
    protected override void UpdatePossibleBlockingDeviation(
        Vector3 blockingPosition,
        float lateralCautionDistance,
        bool firstUpdate,
        float lateralDevationUpdateTime
    )
    {
        float soon = StateSettings.AdditionnalTimeToTriggerLane;
        float move =
            StateSettings.LateralFastMoveSpeed
            * lateralDevationUpdateTime
            * Utils.ClampedIntervalLerp(-(OpponentToBlock?.TTC ?? 0f), soon, 2f * soon, 1f, 0.5f);
        MovePathTo(blockingPosition, lateralCautionDistance, firstUpdate, move * StateSettings.EmergencyLateralSpeedCoef, move);
    }

    /// <summary>Returns whether to move in front of the other car for the first time. Drivers do this at the last moment.</summary>
    protected bool CanTriggerLaneChanging()
    {
        OpponentAvoidanceData opponent = OpponentToBlock!;
        float neededTime =
            MathF.Abs(opponent.LocalOffsetX) / StateSettings.LateralFastMoveSpeed + StateSettings.AdditionnalTimeToTriggerLane;
        return -opponent.NoseToTail >= StateSettings.MinNoseToTailToTriggerBlocking
            && opponent.LocalOverlappingCoefficient.X == 0f
            && opponent.TTC != float.MaxValue
            && neededTime >= -opponent.TTC;
    }

    protected void StartLaneChange(float laneSide, float time)
    {
        _laneChangeSide = laneSide;
        _laneChangeTime = time;
    }

    /// <summary>Changes lanes if possible. After a lane change, the driver has to wait before the next one.</summary>
    private bool TryChangeLane(float side, float time)
    {
        if (side == _laneChangeSide)
            return true;
        _laneChangeTime = MathF.Min(_laneChangeTime, time);
        bool isPossible =
            _laneChangeSide == 0f ? CanTriggerLaneChanging() : time - _laneChangeTime >= StateSettings.MinTimeBetweenLaneChange;
        if (isPossible)
            StartLaneChange(side, time);
        return isPossible;
    }

    private void ClearLaneChange() => StartLaneChange(laneSide: 0f, Never);
}
