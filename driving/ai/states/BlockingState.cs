using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// Blocks a car that approaches from behind. The <see cref="OpponentAvoidanceData"/> of such a car contains a negative distance and time to contact.
/// </summary>
public abstract partial class BlockingState<T>(IAiBehaviour aiBehaviour, T stateSettings, int stateId)
    : DrivingState<T>(aiBehaviour, stateSettings, stateId)
    where T : BlockingStateSettings
{
    public OpponentAvoidanceData? OpponentToBlock { get; private set; }
    public OpponentAvoidanceData? LastBlockedOpponent { get; private set; }

    public override void Init()
    {
        base.Init();
        ResetBlockingData();
    }

    public override void OnStart() => ResetBlockingData();

    public override void OnEnterState()
    {
        base.OnEnterState();
        _previousPriorityUpdateTime = 0f;
    }

    public override void OnExitState() => CancelBlocking();

    public override void Delete()
    {
        base.Delete();
        LastBlockedOpponent = null;
        OpponentToBlock = null;
    }

    public virtual void ResetBlockingData()
    {
        OnBlockingInvalid();
        LastBlockedOpponent = null;
        _previousPriorityUpdateTime = Never;
    }

    public void CancelBlocking()
    {
        LastBlockedOpponent = OpponentToBlock ?? LastBlockedOpponent;
        OnBlockingInvalid();
    }

    /// <summary>Updates the path while the driver blocks. Ends blocking if the other car no longer catches up.</summary>
    protected bool UpdateDefaultOnGoingBlockingPath(Vector3 vehiclePosition, float time)
    {
        if (GetDefaultValidBlockingTarget(out Vector3 target, out float distance))
            return CanStartChangingLane(distance) ? UpdateBlockingPath(vehiclePosition, target, time) : UpdatePath(vehiclePosition, time);
        CancelBlocking();
        return true;
    }

    /// <summary>Updates the path to the blocking position. Cancels if the road has no room for it.</summary>
    protected bool UpdateBlockingPath(Vector3 vehiclePosition, Vector3 blockingTargetPosition, float time)
    {
        float caution = AvoidanceSystem.LateralMinSafetyDistance;
        if (!TryGetBlockingPosition(vehiclePosition, blockingTargetPosition, out Vector3 position))
        {
            CancelBlocking();
            return true;
        }
        bool hasPath = true;
        if (PathFinder.IsPathInvalid)
        {
            hasPath = RequestBlockingPath(position, time, caution);
            if (hasPath)
                UpdateBrakingPointsVelocity(time);
        }
        else if (PathFinder.CanUpdateLateralDeviation(time))
            UpdatePossibleBlockingDeviation(position, caution, firstUpdate: false, PathFinder.OnPathDeviationUpdated(time));
        RefreshBrakingPointsVelocity(time);
        return hasPath;
    }

    protected bool RequestBlockingPath(Vector3 blockingPosition, float time, float lateralCautionDistance)
    {
        bool goesOn = PathFinder.InvalidityType == RacePathfinder.PathInvalidityType.EndReached;
        if (!PathFinder.RequestContinuousPath(blockingPosition, goesOn, isFirstPath: false))
            return false;
        UpdateDefaultPossibleBlockingDeviation(
            blockingPosition,
            lateralCautionDistance,
            firstUpdate: true,
            PathFinder.OnPathDeviationUpdated(time)
        );
        return true;
    }

    /// <param name="firstUpdate">Whether the whole path takes the new distance from the racing line immediately.</param>
    /// <param name="lateralDevationUpdateTime">The time step of this movement in seconds, which limits how far the path moves.</param>
    protected virtual void UpdatePossibleBlockingDeviation(
        Vector3 blockingPosition,
        float lateralCautionDistance,
        bool firstUpdate,
        float lateralDevationUpdateTime
    ) => UpdateDefaultPossibleBlockingDeviation(blockingPosition, lateralCautionDistance, firstUpdate, lateralDevationUpdateTime);

    protected void UpdateDefaultPossibleBlockingDeviation(
        Vector3 blockingPosition,
        float lateralCautionDistance,
        bool firstUpdate,
        float lateralDevationUpdateTime
    )
    {
        float move = StateSettings.LateralFastMoveSpeed * lateralDevationUpdateTime;
        MovePathTo(blockingPosition, lateralCautionDistance, firstUpdate, freeMove: move, move);
    }

    /// <param name="freeMove">The largest movement of a node in metres, while no other car restricts the path.</param>
    protected void MovePathTo(Vector3 blockingPosition, float lateralCautionDistance, bool firstUpdate, float freeMove, float move)
    {
        float halfWidth = AvoidanceSystem.VehicleHalfWidth;
        float walls = PathFinder.WallsSafetyDistance;
        AvoidanceSystem.FindPathCorridor(
            blockingPosition,
            halfWidth,
            mapIndex: 0,
            pathMinAvoidanceInfluence: 0f,
            out float left,
            out float right,
            out _
        );
        if (left == 0f && right == 0f)
        {
            PathFinder.UpdatePathDeviationToTarget(blockingPosition, halfWidth, walls, freeMove, firstUpdate);
        }
        else
        {
            PathFinder.UpdatePathDeviationToTarget(
                blockingPosition,
                halfWidth,
                lateralCautionDistance,
                walls,
                left,
                right,
                move,
                firstUpdate,
                StateSettings.EmergencyLateralSpeedCoef
            );
        }
    }

    private bool TryGetBlockingPosition(Vector3 vehiclePosition, Vector3 target, out Vector3 position) =>
        AvoidanceSystem.GetBlockingPosition(
            vehiclePosition,
            target,
            AvoidanceSystem.VehicleWidth,
            AvoidanceSystem.LateralMinSafetyDistance,
            PathFinder.WallsSafetyDistance,
            out position
        );
}
