/*
 * Sends the state of a vehicle that this device simulates. Update calls SendState, which picks
 * target commands, locked motions or normal motions, and each of these paths limits its own rate.
 * Placements, broken parts and the end of the race are sent at once when their events occur.
 * Everything goes through SendMessage, which counts the bytes that UpdateMessageSizes turns into a
 * figure per second.
 */
using Zorvik.Network;

namespace Zorvik.Vehicle;

// Sends the state of local vehicles to other devices.
public sealed partial class NetworkClientPlayer
{
    // Bytes in the current second and in the last complete one.
    private int _messagesSentSize;
    private int _messagesSentLastSecondSize;
    private int _messagesReceivedSize;
    private int _messagesReceivedLastSecondSize;

    /// <summary>
    /// Start of the second being measured, on the vehicle's clock.
    /// </summary>
    private float _messageSizeMeasuringTime;

    /// <summary>Time of the last message during the race, on the vehicle's clock.</summary>
    private float _messageSentTime;

    /// <summary>Time of the last message before the start, in real time.</summary>
    private float _lockedMessageSentTime;

    public int MessagesSentLastSecondSize => _messagesSentLastSecondSize;
    public int MessagesReceivedLastSecondSize => _messagesReceivedLastSecondSize;

    /// <summary>
    /// Guards the messages that are triggered by events. After a disconnection or on a remote
    /// vehicle, these events send nothing.
    /// </summary>
    private bool IsSending => _isConnected && IsSimulatedLocally;

    public override void SendMessage(ClientPlayerMessage message)
    {
        _messagesSentSize += message.Size;
        base.SendMessage(message);
    }

    /// <summary>
    /// The order of the cases matters. Target commands are sent even if the motion is locked or
    /// synchronisation is restricted to the villain. With that restriction, both kinds of motion
    /// are sent for the hero's vehicle alone, and Follow applies the matching restriction on the
    /// receiving side.
    /// </summary>
    private void SendState(Dynamics dynamics)
    {
        if (_useTargetCommandToSynchronizeRemotely)
            TrySendTargetCommand(dynamics);
        else if (DynamicsManager.Instance.OnlySynchronizeVillainRemotely && !dynamics.IsHero)
            return;
        else if (dynamics.IsMotionLocked)
            TrySendLockedMotion(dynamics);
        else
            TrySendMotion(dynamics);
    }

    private void TrySendMotion(Dynamics dynamics)
    {
        if (!ShouldSendMessage(dynamics))
            return;
        // HandleMotion reads the same instance for received motions. The two uses don't collide,
        // because motions are sent for local vehicles and read for remote ones.
        NetworkClientPlayerMotionMessage message = _motionMessage;
        message.UnscaledTime = dynamics.UnscaledTime;
        // ShouldSendMessage has just set this to the vehicle's current time, so it must be called
        // first.
        message.Time = _messageSentTime;
        // The receiver adds its own latency to estimate the age of the message. A negative value
        // makes it skip the clock comparison.
        message.LagTimeWithServer = LagTimeWithServer;
        message.SteeringControlAngle = dynamics.SteeringControl.Angle;
        message.AverageGroundNormal = dynamics.Ground.Normal;
        message.AverageGroundDistance = dynamics.Ground.Distance;
        message.Acceleration = dynamics.Acceleration;
        message.MaxLateralAcceleration = dynamics.MaxLateralAcceleration;
        message.MinLongitudinalAcceleration = dynamics.MinLongitudinalAcceleration;
        message.MaxLongitudinalAcceleration = dynamics.MaxLongitudinalAcceleration;
        message.EngineVelocity = dynamics.Engine.Velocity;
        message.GearBoxRatioId = dynamics.GearBox.RatioId;
        message.IsBrakingControlActive = dynamics.BrakingControl.IsActive;
        LiteMotion motion = message.LiteMotion;
        dynamics.SaveLiteMotion(ref motion);
        message.DynamicsIdIgnoreCollision = _dynamicsIdIgnoreCollision;
        SendMessage(message);
    }

    /// <summary>Sends the driver's controls before the start. The vehicle's clock doesn't run yet, so the messages are timed in real time.</summary>
    private void TrySendLockedMotion(Dynamics dynamics)
    {
        float now = Clock.RealTime;
        LockedMotion motion = _lockedMotionMessage.LockedMotion;
        if (now - _lockedMessageSentTime < _dynamicsMultiplayerSettings.MotionMessageSentTimeInterval)
            return;
        // The sending time is stored after this check, so a failed attempt is repeated in the next
        // update and not after a whole interval.
        if (!dynamics.TrySaveLockedMotion(ref motion))
            return;
        _lockedMessageSentTime = now;
        _lockedMotionMessage.UnscaledTime = dynamics.UnscaledTime;
        if (dynamics.StartContext is { } start)
            _lockedMotionMessage.CountDownTime = start.CountDownTime;
        _lockedMotionMessage.SteeringControlAngle = dynamics.SteeringControl.Angle;
        _lockedMotionMessage.IsHonking = dynamics.IsHonking;
        SendMessage(_lockedMotionMessage);
    }

    private void TrySendTargetCommand(Dynamics dynamics)
    {
        // The AI is checked first, so that a vehicle without one doesn't use up the sending time.
        if (dynamics.AiBehaviour is not { } driver || !ShouldSendMessage(dynamics))
            return;
        driver.UpdateTargetCommandMessage(_targetCommandMessage);
        _targetCommandMessage.Time = _messageSentTime;
        SendMessage(_targetCommandMessage);
    }

    /// <summary>Returns whether a message is due. Also returns true after a restart, which resets the clock.</summary>
    private bool ShouldSendMessage(Dynamics dynamics)
    {
        float now = dynamics.Time;
        // With an interval of 0.1 s and a last message at 2.00, nothing is sent at 2.08, but a
        // message is due at 2.12 and the next one from about 2.22. A restart from 90 to 0 gives a
        // distance of 90 and is due at once. The frame check prevents a second message for a frame
        // that Update has already handled.
        if (MathF.Abs(now - _messageSentTime) < MessageSentTimeInterval || (int)dynamics.FrameCount == _frameCount)
            return false;
        _messageSentTime = now;
        return true;
    }

    private void SendPlacement(Dynamics dynamics, NetworkClientPlayerPlacementMessage message)
    {
        LiteMotion motion = message.LiteMotion;
        dynamics.SaveLiteMotion(ref motion);
        SendMessage(message);
    }

    private void HandleCheckpointCrossed(object? sender, CheckpointCrossedEventArgs crossing)
    {
        // Other checkpoints aren't sent. The crossing time becomes the race time of the message.
        if (IsSending && crossing.IsRaceFinished)
            SendMessage(new NetworkClientPlayerRaceFinishedMessage(Id, crossing.Time, isTemporary: true));
    }

    private void UpdateMessageSizes(float time)
    {
        // A restart resets the clock.
        if (time < _messageSizeMeasuringTime)
            _messageSizeMeasuringTime = time;
        if (time < _messageSizeMeasuringTime + 1f)
            return;
        // Advances by exactly one second instead of taking the current time, so late updates don't
        // add up. A second begun at 3.0 and closed at 4.02 is followed by one that begins at 4.0.
        _messageSizeMeasuringTime += 1f;
        _messagesSentLastSecondSize = _messagesSentSize;
        _messagesReceivedLastSecondSize = _messagesReceivedSize;
        _messagesSentSize = 0;
        _messagesReceivedSize = 0;
    }
}
