/*
 * Checks messages from the server and applies them to this player's vehicle.
 * TryReceiveMessageFromServer rejects wrong sizes and non-finite times, then chooses by the side
 * that simulates: a local vehicle reacts to a disconnection alone, a remote one goes through the
 * switch in HandleRemotely. Motions are stored in the damper, from which Follow reads them in
 * later updates, while placements move the vehicle at once. A disconnection hands a remote vehicle
 * to the AI on this device and ends its synchronisation.
 */
using Zorvik.Network;

namespace Zorvik.Vehicle;

// Handles received messages. Each is validated completely before it affects the vehicle.
public sealed partial class NetworkClientPlayer
{
    private const string LogTag = "Zorvik.Vehicle";

    /// <summary>After this multiple of the usual interval, a message counts as lost.</summary>
    private const float LostPacketIntervals = 1.5f;

    /// <summary>Size of each message type, in bytes.</summary>
    private static readonly int[] _messageSizes =
    [
        ClientPlayerMessage.DataBufferSize,
        NetworkClientPlayerLockedMotionMessage.DataBufferSize,
        NetworkClientPlayerMotionMessage.DataBufferSize,
        NetworkClientPlayerPlacementMessage.DataBufferSize,
        NetworkClientPlayerPlacementMessage.DataBufferSize,
        NetworkClientPlayerTargetCommandMessage.DataBufferSize,
        ClientPlayerMessage.DataBufferSize,
        NetworkClientPlayerRaceFinishedMessage.DataBufferSize,
        ClientPlayerMessage.DataBufferSize,
    ];

    /// <summary>
    /// Whether _targetCommandTime comes from a valid command, so that an interval can be measured
    /// from it.
    /// </summary>
    private bool _hasTargetCommand;
    private float _targetCommandTime;

    public override bool IsMessageTypeManaged(byte clientPlayerType) => clientPlayerType < (byte)NetworkClientPlayerMessageType.Count;

    public override bool TryReceiveMessageFromServer(ClientPlayerMessage message)
    {
        if (!base.TryReceiveMessageFromServer(message))
            return false;
        // After Dispose, a message that the base class accepts is reported as handled but has no
        // effect.
        if (_dynamics is not { } dynamics)
            return true;
        // Counted before validation, so rejected messages are part of the received size as well.
        _messagesReceivedSize += message.Size;
        try
        {
            // The size is compared with the entry for the message type, so the order of
            // _messageSizes must match the numbers of NetworkClientPlayerMessageType. NaN or
            // infinite times are refused because they would spread into the clock offsets and the
            // damper.
            if (
                message.Size != _messageSizes[message.ClientPlayerMessageType]
                || !float.IsFinite(message.Time)
                || !float.IsFinite(message.UnscaledTime)
                || !float.IsFinite(message.LagTimeWithServer)
            )
                throw new InvalidDataException($"{message.Size} bytes: {message}");
            if (IsSimulatedLocally)
                HandleLocally(message);
            else
                HandleRemotely(dynamics, message);
        }
        catch (InvalidDataException error)
        {
            // A malformed message costs a warning and is dropped. The method still returns true,
            // since the message was meant for this player.
            Logger.LogWarning(LogTag, $"Invalid message about player {Id}: {error.Message}", error);
        }
        return true;
    }

    /// <summary>Handles a message about a local vehicle. Ignores all messages except disconnections.</summary>
    private void HandleLocally(ClientPlayerMessage message)
    {
        // Checking _isConnected makes a repeated disconnection harmless: the event is raised once
        // and the hero answers once.
        if (message.ClientPlayerMessageType != (byte)NetworkClientPlayerMessageType.Disconnection || !_isConnected)
            return;
        Disconnect();
        if (IsHero)
        {
            // Goes through SendMessage directly, because IsSending is already false after
            // Disconnect.
            SendMessage(
                new ClientPlayerMessage(
                    message.ClientPlayerMessageType,
                    Id,
                    isReliable: true,
                    isTemporary: true,
                    ClientPlayerMessage.DataBufferSize
                )
            );
        }
        RaiseEvent(message);
    }

    /// <summary>
    /// Each message is read into the reused instance of its type, so its values last until the next
    /// message of that type.
    /// </summary>
    private void HandleRemotely(Dynamics dynamics, ClientPlayerMessage message)
    {
        switch ((NetworkClientPlayerMessageType)message.ClientPlayerMessageType)
        {
            case NetworkClientPlayerMessageType.Disconnection:
                HandOverToAi(dynamics, message);
                break;
            case NetworkClientPlayerMessageType.LockedMotion:
                _lockedMotionMessage.Set(message);
                // Locked motions come before the start. Each one locks the vehicle again, and the
                // first Motion message releases it in HandleMotion.
                LockMotion(dynamics, true);
                _steeringControlVisualAngle = _lockedMotionMessage.SteeringControlAngle;
                dynamics.IsHonking = _lockedMotionMessage.IsHonking;
                break;
            case NetworkClientPlayerMessageType.Motion:
                _motionMessage.Set(message);
                HandleMotion(dynamics);
                break;
            case NetworkClientPlayerMessageType.MotionReinitialized:
                _motionReinitializedMessage.Set(message);
                PlaceAt(dynamics, _motionReinitializedMessage.LiteMotion);
                // The damper has to follow the jump. Otherwise the next estimate would still rest
                // on motions from the old place.
                _motionDamper?.MoveTo(_motionReinitializedMessage.LiteMotion);
                StopIgnoringCollision(dynamics);
                break;
            case NetworkClientPlayerMessageType.BackOnTrack:
                _backOnTrackMessage.Set(message);
                dynamics.DisableOpponentCollision();
                dynamics.BackOnTrack(_backOnTrackMessage.LiteMotion);
                _motionDamper?.MoveTo(_backOnTrackMessage.LiteMotion);
                dynamics.BackOnTrackContext.TryActivateAtOnce();
                break;
            case NetworkClientPlayerMessageType.TargetCommand:
                _targetCommandMessage.Set(message);
                HandleTargetCommand(dynamics);
                break;
            case NetworkClientPlayerMessageType.BrokenPart:
                // Forces the brake on this device. The message has no content beyond its type and
                // ID.
                dynamics.IsBrakingControlForced = true;
                break;
            case NetworkClientPlayerMessageType.RaceFinished:
                _raceFinishedMessage.Set(message);
                HandleRaceFinished(dynamics);
                break;
        }
    }

    /// <summary>Lets the AI take over the vehicle of a player who has left.</summary>
    private void HandOverToAi(Dynamics dynamics, ClientPlayerMessage message)
    {
        if (!_isConnected)
            return;
        // TrySetSimulationLocally makes this device simulate the vehicle, with IsAutomatic already
        // set so that the AI drives it. After Disconnect, Update returns early and no longer calls
        // UpdateIgnoredCollision, so the collision exclusion is ended here by hand.
        dynamics.IsAutomatic = true;
        TrySetSimulationLocally(true);
        Disconnect();
        StopIgnoringCollision(dynamics);
        RaiseEvent(message);
    }

    private void Disconnect()
    {
        _isConnected = false;
        RemoveClock();
        // The player who left may have been the one the game was slowing down for. The next motion
        // from another player sets the scale anew.
        DynamicsManager.Instance.TimeScale = 1f;
    }

    private void HandleMotion(Dynamics dynamics)
    {
        // Order matters: the motion is unlocked first, then the clocks are compared, which may
        // make the local game catch up with the sender. The check for messages that are far ahead
        // comes after that and reads the clock as it is then.
        LockMotion(dynamics, false);
        NetworkClientPlayerMotionMessage message = _motionMessage;
        SynchronizeTimeline(dynamics, message.Time, message.LagTimeWithServer);
        if (_motionDamper is not { } damper || IsFarAhead(message.Time))
            return;
        float interval;
        // Holds the lock so that the simulation can't run between these assignments. PlaceAt takes
        // the same lock again, which is allowed on the same thread.
        using (dynamics.LockUpdates())
        {
            // With an empty damper there is nothing to blend from, so the vehicle is put straight
            // at the first received motion.
            if (damper.IsEmpty)
                PlaceAt(dynamics, message.LiteMotion);
            // If the damper refuses the motion, the controls and limits of this message are
            // skipped as well, and no interval is recorded.
            if (!damper.TryAddMotion(message.Acceleration, message.LiteMotion, message.Time, out interval))
                return;
            _steeringControlVisualAngle = message.SteeringControlAngle;
            dynamics.ForceGround(message.AverageGroundNormal, message.AverageGroundDistance);
            dynamics.MaxLateralAcceleration = message.MaxLateralAcceleration;
            dynamics.MinLongitudinalAcceleration = message.MinLongitudinalAcceleration;
            dynamics.MaxLongitudinalAcceleration = message.MaxLongitudinalAcceleration;
            dynamics.Engine.Velocity = message.EngineVelocity;
            dynamics.GearBox.RatioId = message.GearBoxRatioId;
            dynamics.BrakingControl.Position = message.IsBrakingControlActive ? 1f : 0f;
            // Stored as a request. UpdateIgnoredCollision applies it at the end of the next
            // Update.
            _nextDynamicsIdIgnoreCollision = message.DynamicsIdIgnoreCollision;
        }
        RecordInterval(interval);
    }

    /// <summary>Returns whether a message is too far in the future. Such a message would make all later messages look outdated.</summary>
    private bool IsFarAhead(float time) =>
        time - ClockOwner._dynamics!.Time >= _dynamicsMultiplayerSettings.MaxDeltaTimeBeforeStoppingMotionExtrapolation;

    private void HandleTargetCommand(Dynamics dynamics)
    {
        // Must be computed before the time is overwritten. The first command, and one that follows
        // an invalid command, has no usable predecessor, so its interval isn't recorded.
        float interval = _targetCommandMessage.Time - _targetCommandTime;
        bool hadTargetCommand = _hasTargetCommand;
        _hasTargetCommand = _targetCommandMessage.IsValid;
        _targetCommandTime = _targetCommandMessage.Time;
        dynamics.AiBehaviour?.OnReceiveTargetCommandMessage(_targetCommandMessage);
        if (hadTargetCommand)
            RecordInterval(interval);
    }

    private void HandleRaceFinished(Dynamics dynamics)
    {
        NetworkClientPlayerRaceFinishedMessage message = _raceFinishedMessage;
        Logger.Log(
            LogTag,
            FormattableString.Invariant(
                $"NetworkClientPlayer: {dynamics.Name} receive race finished message, UnscaledTime {message.UnscaledTime:0.000}, "
            ) + FormattableString.Invariant($"Time {message.Time:0.000}, ClientId {message.Id}, RaceTime {message.RaceTime:0.000}")
        );
        // Listeners receive the reused instance, whose values change with the next such message.
        RaiseEvent(message);
        StopIgnoringCollision(dynamics);
    }

    /// <summary>
    /// With a sending interval of 0.1 s the limit is 0.15 s: a gap of 0.14 s is just recorded,
    /// while one of 0.2 s also raises the lost packet event. That event stays on this device, as
    /// the message isn't sent.
    /// </summary>
    private void RecordInterval(float interval)
    {
        if (interval > LostPacketIntervals * MessageSentTimeInterval)
        {
            _lostPacketMessage.TimeIntervalBetweenPackets = interval;
            RaiseEvent(_lostPacketMessage);
        }
        _timeIntervalBetweenPacketsRecorder.AddValue(interval);
    }

    private static void LockMotion(Dynamics dynamics, bool isLocked)
    {
        using (dynamics.LockUpdates())
            dynamics.TryLockMotion(isLocked);
    }

    /// <summary>
    /// Sets the motion and forces the transform to follow under one lock, so that no simulation
    /// step sees one without the other.
    /// </summary>
    private static void PlaceAt(Dynamics dynamics, LiteMotion motion)
    {
        using Lock.Scope hold = dynamics.LockUpdates();
        dynamics.SetLiteMotion(motion);
        dynamics.UpdateRigidBodyMotion(forceTransform: true);
    }
}
