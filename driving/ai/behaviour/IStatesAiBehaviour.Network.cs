using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Synchronises cars in a duel. Each player's game sends where that player's car is going.</summary>
public abstract partial class IStatesAiBehaviour
{
    private bool _wasInvalidMessageLogged;

    /// <summary>Whether another player's game sends where this car is going.</summary>
    public bool MustSynchronizeNetworkData { get; private set; }

    public virtual void UpdateTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage)
    {
        if (IAiManager.UsePvpBrain && _fsm is not null)
            SetTargetCommandMessageContent(targetCommandMessage);
    }

    public void SetTargetCommandMessageContent(NetworkClientPlayerTargetCommandMessage targetCommandMessage) =>
        targetCommandMessage.Set(
            Pathfinder!.PathTarget.IdealVehicleTargetPosition,
            _aiData!.LongitudinalVelocity,
            _aiData.RequestedVelocity,
            RacingLineAnalyzer!.NearestItem?.Index ?? -1,
            RacingLineAnalyzer.NearestPositionLerpCoefficient,
            (short)(CurrentFsmState?.StateId ?? FiniteStateMachine.INVALID_STATE_ID)
        );

    /// <summary>Stores where the remote player's car is going. Until the first valid message, the AI drives the car on its own.</summary>
    public virtual void OnReceiveTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage)
    {
        if (_fsm is null || !targetCommandMessage.IsValid)
            return;
        AiNetworkSynchronizationData data = AiNetworkSynchronizationData!;
        bool isItemKnown = RacingLineAnalyzer!.RacingLine!.TryFindItem(targetCommandMessage.RacingLineItemIndex, out RacingLineItem? item);
        bool hasItem = isItemKnown || data.HasReceivedMessage;
        if (!hasItem || !IsValid(targetCommandMessage))
        {
            LogInvalidMessage();
            return;
        }
        MustSynchronizeNetworkData = true;
        if (!data.OnTargetCommandMessageReceived(targetCommandMessage, DynamicsTime, out SynchronizationData received))
            return;
        data.AddSynchronizationData(in received);
        if (!isItemKnown)
            item = UsePreviousItem(targetCommandMessage.RacingLineItemIndex);
        float aside = RacePathfinderHelper.GetLateralDeviationDistance(item!, received._racingLineItemLerpCoef, received._targetPosition);
        data.UpdateLastMessageData(item!, aside, RacePathfinderHelper.IsOffRoad(item!, aside));
    }

    /// <summary>
    /// Determines how much the car must speed up (positive) or slow down (negative) to reach its position in the other player's game.
    /// </summary>
    public bool TryGetNetworkSynchronizationVelocityCoef(out float velocityModifier)
    {
        velocityModifier = MustSynchronizeNetworkData ? AiNetworkSynchronizationData!.VelocityModifier : 0f;
        return MustSynchronizeNetworkData;
    }

    private void LogInvalidMessage()
    {
        if (_wasInvalidMessageLogged)
            return;
        _wasInvalidMessageLogged = true;
        Logger.LogWarning(nameof(IStatesAiBehaviour), $"{Dynamics.Name} received an invalid target");
    }

    private static bool IsValid(NetworkClientPlayerTargetCommandMessage message) =>
        message.TargetPosition.IsFinite()
        && float.IsFinite(message.LongitudinalVelocity)
        && float.IsFinite(message.AnticipatedVelocity)
        && float.IsFinite(message.FrameCount)
        && float.IsFinite(message.RacingLineLerpCoefficient);

    /// <summary>Returns the racing line item of the previous message. Used if a message refers to an unknown item.</summary>
    private RacingLineItem? UsePreviousItem(int index)
    {
        Logger.LogWarning(nameof(IStatesAiBehaviour), $"TryFindItem failure {index}");
        Logger.LogWarning(nameof(IStatesAiBehaviour), $"Racing line item not found : {index}");
        return AiNetworkSynchronizationData!.GetPreviousMessageRacingLineItem();
    }
}
