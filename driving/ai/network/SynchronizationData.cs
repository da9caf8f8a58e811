using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// A car's target, speed and position on the racing line at one time. The values come from this game, or from a message of the other player's game.
/// </summary>
public struct SynchronizationData
{
    internal Vector3 _targetPosition;

    /// <summary>The step of the car's simulation at that time.</summary>
    internal float _frameCount;

    // The car's speed and the speed that it aimed at, in m/s.
    internal float _longitudinalVelocity;
    internal float _anticipatedVelocity;

    // The position on the racing line. The coefficient is 0 at the item with this index, and 1 at the next item.
    internal int _racingLineItemIndex;
    internal float _racingLineItemLerpCoef;
    internal int _stateId;

    /// <summary>Metres to the right of the racing line; <see cref="float.MaxValue"/> until it is known.</summary>
    internal float _lateralDeviationDistance;
    internal RacingLineItem? _racingLineItem;
    internal bool _isOffRoad;

    /// <summary>Reads the data from another game's message.</summary>
    public SynchronizationData(NetworkClientPlayerTargetCommandMessage message)
    {
        _targetPosition = message.TargetPosition;
        _frameCount = message.FrameCount;
        _longitudinalVelocity = message.LongitudinalVelocity;
        _anticipatedVelocity = message.AnticipatedVelocity;
        _racingLineItemIndex = message.RacingLineItemIndex;
        _racingLineItemLerpCoef = message.RacingLineLerpCoefficient;
        _stateId = message.VehicleStatus;
        _lateralDeviationDistance = float.MaxValue;
    }

    /// <summary>Takes the data from the car in this game.</summary>
    public SynchronizationData(IStatesAiBehaviour aiBehaviour)
    {
        _targetPosition = aiBehaviour.Pathfinder!.PathTarget.IdealVehicleTargetPosition;
        _frameCount = aiBehaviour.Dynamics.FrameCount;
        _longitudinalVelocity = aiBehaviour.AiData!.LongitudinalVelocity;
        _anticipatedVelocity = aiBehaviour.AiData.RequestedVelocity;
        _racingLineItem = aiBehaviour.RacingLineAnalyzer!.NearestItem;
        _racingLineItemIndex = _racingLineItem?.Index ?? -1;
        _racingLineItemLerpCoef = aiBehaviour.RacingLineAnalyzer.NearestPositionLerpCoefficient;
        _stateId = aiBehaviour.CurrentFsmState?.StateId ?? FiniteStateMachine.INVALID_STATE_ID;
        _lateralDeviationDistance = aiBehaviour.Pathfinder.Path.CrossedNodeSignedDistance;
        _isOffRoad = _racingLineItem is not null && RacePathfinderHelper.IsOffRoad(_racingLineItem, _lateralDeviationDistance);
    }

    /// <summary>Returns the car's position along the lap, in metres.</summary>
    internal readonly float GetRacingLineDistance(float raceLapLength) =>
        RacePathfinderHelper.GetRacingLineDistance(_racingLineItem!, _racingLineItemLerpCoef, raceLapLength);
}
