using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Chooses the car to block, and computes the priority of blocking.</summary>
public abstract partial class BlockingState<T>
{
    private const float Never = float.MinValue;

    // A driver who brakes or steers more than this doesn't start blocking.
    private const float HardBraking = 0.5f;
    private const float Steering = 0.2f;

    /// <summary>The time at which the priority was last computed, in seconds of the driver's clock.</summary>
    private float _previousPriorityUpdateTime = Never;
    private float _lastComputedPriorityCoef;

    public void OnBlockingInvalid()
    {
        OpponentToBlock = null;
        RecordPriority(0f);
    }

    /// <summary>Returns the priority of blocking, which competes with that of other states.</summary>
    protected float GetDefaultBlockingPriorityCoef(float time, bool isActive)
    {
        if (Dynamics.IsFakeSimulationEnabled || !AiBehaviour.IsControlledByAi || IsInStartRaceContext(time))
            return 0f;
        _previousPriorityUpdateTime = MathF.Min(_previousPriorityUpdateTime, time);
        if (time - _previousPriorityUpdateTime >= StateSettings.BlockingPriorityUpdatePeriod)
        {
            ComputeDefaultBlockingPriorityCoef(isActive);
            _previousPriorityUpdateTime = time;
        }
        return isActive ? _lastComputedPriorityCoef + StateSettings.ActiveStatePriority : _lastComputedPriorityCoef;
    }

    protected float ComputeDefaultBlockingPriorityCoef(bool isActive)
    {
        if (isActive)
            ComputeOnGoingBlockingPriority();
        else if (!ComputeConsideredBlockingPriority())
            return 0f;
        return _lastComputedPriorityCoef;
    }

    /// <summary>Chooses the car to block and computes the priority. Returns false if there is no car that the driver can block now.</summary>
    protected bool ComputeConsideredBlockingPriority()
    {
        OpponentToBlock = FindTarget(AvoidanceSystem.VehicleHalfWidth);
        if (
            OpponentToBlock is not { } opponent
            || -opponent.NoseToTail < StateSettings.MinNoseToTailToStartBlocking
            || opponent.Dynamics.LongitudinalVelocity < StateSettings.MinVelocityToStartBlocking
            || !GetDefaultValidBlockingTarget(out Vector3 target, out _)
            || !TryGetBlockingPosition(Dynamics.Position, target, out _)
            || Dynamics.BrakingControl.PedalPosition >= HardBraking
            || MathF.Abs(AiSteeringData.PathSteering) > Steering
        )
        {
            OnBlockingInvalid();
            return false;
        }
        RecordPriority(
            StateSettings.GetTTCPriorityCurve(StateSettings.TtcPriorityCurve, -opponent.TTC)
                + StateSettings.GetCLRPriorityCurve(StateSettings.ClrPriorityCurve, -opponent.CLR)
        );
        return true;
    }

    /// <summary>Updates the priority. Ends blocking if no car approaches any more.</summary>
    protected void ComputeOnGoingBlockingPriority()
    {
        if (OpponentToBlock is not { } opponent)
        {
            RecordPriority(0f);
            return;
        }
        if (FindTarget(AvoidanceSystem.VehicleWidth) is null)
        {
            CancelBlocking();
            return;
        }
        float priority = MathF.Max(
            StateSettings.GetTTCPriorityCurve(StateSettings.TtcPriorityCurve, -opponent.TTC),
            StateSettings.GetOnGoingSiPriorityCurve(StateSettings.SiTimeOngoingPriorityCurve, -opponent.SiTime)
        );
        if (priority == 0f)
            OnBlockingInvalid();
        else
            RecordPriority(MathF.Max(StateSettings.MinOngoingBlockingPriority, priority));
    }

    /// <summary>Computes where the other car will pass this one by driving straight on. Returns false if the cars move at right angles.</summary>
    /// <param name="distance">The other car's distance to that position in metres; negative if the car has already passed.</param>
    protected bool GetDefaultBlockingTargetPosition(out Vector3 projectedPosition, out float distance)
    {
        Dynamics opponent = OpponentToBlock!.Dynamics;
        return AvoidanceSystem.ProjectOnPlaneBothSides(
            new Plane(Dynamics.ForwardVector, Dynamics.Position),
            opponent.Position,
            opponent.ForwardVector,
            out projectedPosition,
            out distance
        );
    }

    /// <summary>
    /// Computes where the other car will pass this one. Returns false if there is no such position, or if the other car has already passed or touches
    /// this one. The other car needn't be catching up.
    /// </summary>
    protected bool GetDefaultValidBlockingTarget(out Vector3 projectedPosition, out float distance)
    {
        projectedPosition = Vector3.Zero;
        distance = 0f;
        return OpponentToBlock is { } opponent
            && GetDefaultBlockingTargetPosition(out projectedPosition, out distance)
            && distance >= 0f
            && opponent.TTC is <= 0f or float.MaxValue;
    }

    /// <summary>Returns whether the driver has to change lanes now, because the other car arrives soon.</summary>
    protected bool CanStartChangingLane(float blockingDistance)
    {
        OpponentAvoidanceData opponent = OpponentToBlock!;
        float velocity = opponent.Dynamics.LongitudinalVelocity;
        float time = MathF.Abs(blockingDistance / velocity);
        if (opponent.TTC != float.MaxValue)
            time = velocity == 0f ? float.MaxValue : MathF.Min(time, -opponent.TTC);
        return time < StateSettings.MinIntersectionTimeToMove;
    }

    private OpponentAvoidanceData? FindTarget(float vehicleHalfWidth) =>
        AvoidanceSystem.GetBlockingTarget(
            -StateSettings.MaxTtcTimeToStartBlocking,
            -StateSettings.MaxDistanceToStartBlocking,
            StateSettings.MaxLateralDistanceToStartBlocking,
            vehicleHalfWidth
        );

    private void RecordPriority(float priority)
    {
        _lastComputedPriorityCoef = priority;
        if (IAiManager.DebugAI)
            _lastPriorityCoef = priority;
    }
}
