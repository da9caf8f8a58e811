using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>In a duel the other player's game tells where his car wants to go, and its driver here follows.</summary>
public abstract partial class IStatesAiBehaviour
{
    private bool _wasBadMessageLogged;

    /// <summary>Another game tells where this car wants to go.</summary>
    public bool MustSynchronizeNetworkData { get; private set; }

    public virtual void UpdateTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage)
    {
        if (IAiManager.UsePvpBrain && FSM is not null) SetTargetCommandMessageContent(targetCommandMessage);
    }

    public void SetTargetCommandMessageContent(NetworkClientPlayerTargetCommandMessage targetCommandMessage) =>
        targetCommandMessage.Set(Pathfinder!.PathTarget.IdealVehicleTargetPosition, AiData!.LongitudinalVelocity, AiData.RequestedVelocity,
            RacingLineAnalyzer!.NearestItem?.Index ?? -1, RacingLineAnalyzer.NearestPositionLerpCoefficient,
            (short)(CurrentFsmState?.StateId ?? FiniteStateMachine.INVALID_STATE_ID));

    /// <summary>Without a target, or a place on the racing line, a message is of no use, and the car drives on by itself.</summary>
    public virtual void OnReceiveTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage)
    {
        if (FSM is null || !targetCommandMessage.IsValid) return;
        MustSynchronizeNetworkData = true;
        if (!IAiManager.UsePvpBrain) return;
        var data = new SynchronizationData(targetCommandMessage);
        if (ComputeMessageData(ref data)) AiNetworkSynchronizationData!.AddSynchronizationData(in data, DynamicsTime);
        else LogBadMessage();
    }

    /// <summary>How much the car hurries, above 0, or waits to be where the other game has it. False for cars that no other game tells of.</summary>
    public bool TryGetNetworkSynchronizationVelocityCoef(out float velocityModifier)
    {
        velocityModifier = MustSynchronizeNetworkData ? AiNetworkSynchronizationData!.VelocityModifier : 0f;
        return MustSynchronizeNetworkData;
    }

    private void LogBadMessage()
    {
        if (_wasBadMessageLogged) return;
        _wasBadMessageLogged = true;
        Logger.LogWarning(nameof(IStatesAiBehaviour), $"{Dynamics.Name} was sent to nowhere");
    }

    /// <summary>Finds the target's place on the road. False when it has none.</summary>
    private bool ComputeMessageData(ref SynchronizationData data)
    {
        if (!data._targetPosition.IsFinite() || !float.IsFinite(data._longitudinalVelocity) || !float.IsFinite(data._anticipatedVelocity)
            || FindItem(data._racingLineItemIndex) is not { } item) return false;
        data._racingLineItem = item;
        data._lateralDeviationDistance =
            RacePathfinderHelper.GetLateralDeviationDistance(item, data._racingLineItemLerpCoef, data._targetPosition);
        data._isOffRoad = RacePathfinderHelper.IsOffRoad(item, data._lateralDeviationDistance);
        return float.IsFinite(data._lateralDeviationDistance);
    }

    /// <summary>In place of an item that isn't there, the one before.</summary>
    private RacingLineItem? FindItem(int index)
    {
        if (RacingLineAnalyzer!.RacingLine!.TryFindItem(index, out RacingLineItem? item)) return item;
        if (AiNetworkSynchronizationData is not { HasReceivedMessage: true } received) return null;
        Logger.LogWarning(nameof(IStatesAiBehaviour), $"TryFindItem failure {index}");
        Logger.LogWarning(nameof(IStatesAiBehaviour), $"Racing line item not found : {index}");
        return received.LastMessageData._racingLineItem;
    }
}
