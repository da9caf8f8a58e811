/*
 * Ties a player of the duel to a vehicle and decides whether this device sends its state or
 * follows received state. The constructor subscribes to the vehicle's events, and from then on
 * HandleDynamicsEvent drives everything: MotionInitialized creates the damper,
 * ValidSimulationUpdate runs Update, and the other events send single messages. Update sends for a
 * local vehicle and follows for a remote one, unless target commands let the remote vehicle
 * simulate itself. ApplySimulationSide sets the vehicle up for its side and runs again when the
 * side changes. Dispose undoes the subscriptions and clears the vehicle, which turns later calls
 * into no-ops.
 */
using Zorvik.Network;

namespace Zorvik.Vehicle;

/// <summary>Synchronises a vehicle between the devices of a duel. One device controls the vehicle and sends its state to the other devices.</summary>
public sealed partial class NetworkClientPlayer : ClientPlayer
{
    /// <summary>Number of packets whose intervals are recorded.</summary>
    private const int IntervalCount = 10;

    private readonly DynamicsMultiplayerSettings _dynamicsMultiplayerSettings;
    /// <summary>
    /// One instance per message type is kept and refilled for sending or receiving. A new one must
    /// also be added to Messages, or it will miss ID changes and disposal.
    /// </summary>
    private readonly ClientPlayerMessage _brokenPartMessage;
    private readonly NetworkClientPlayerLockedMotionMessage _lockedMotionMessage;
    private readonly NetworkClientPlayerMotionMessage _motionMessage;
    private readonly NetworkClientPlayerMotionReinitializedMessage _motionReinitializedMessage;
    private readonly NetworkClientPlayerBackOnTrackMessage _backOnTrackMessage;
    private readonly NetworkClientPlayerTargetCommandMessage _targetCommandMessage;
    private readonly NetworkClientPlayerRaceFinishedMessage _raceFinishedMessage;
    private readonly NetworkClientPlayerLostPacketMessage _lostPacketMessage;
    private readonly ValueRecorder _timeIntervalBetweenPacketsRecorder = new(IntervalCount);

    /// <summary>
    /// Null marks a disposed instance. Event handlers, received messages and posted errors test it
    /// before they do anything.
    /// </summary>
    private Dynamics? _dynamics;
    /// <summary>
    /// Starts as true and is cleared by a disconnection or by Dispose. Nothing here sets it again.
    /// </summary>
    private bool _isConnected = true;
    private bool _useTargetCommandToSynchronizeRemotely;
    /// <summary>
    /// Frame of the last completed Update, with which ShouldSendMessage detects that the simulation
    /// hasn't advanced.
    /// </summary>
    private int _frameCount;

    public NetworkClientPlayer(
        int id,
        bool isHero,
        bool isLocal,
        Dynamics dynamics,
        DynamicsMultiplayerSettings? dynamicsMultiplayerSettings
    )
        : base(id, isHero, isLocal)
    {
        // Missing settings are logged but not fatal. The default settings keep the field non-null
        // for all later reads.
        if (dynamicsMultiplayerSettings is null)
            Logger.LogError(nameof(NetworkClientPlayer), $"_dynamicsMultiplayerSettings not set for NetworkClientPlayer:{id}");
        _dynamicsMultiplayerSettings = dynamicsMultiplayerSettings ?? new DynamicsMultiplayerSettings();
        _dynamics = dynamics;
        _brokenPartMessage = new ClientPlayerMessage(
            (byte)NetworkClientPlayerMessageType.BrokenPart,
            id,
            isReliable: true,
            isTemporary: false,
            ClientPlayerMessage.DataBufferSize
        );
        _lockedMotionMessage = new NetworkClientPlayerLockedMotionMessage(id);
        _motionMessage = new NetworkClientPlayerMotionMessage(id);
        _motionReinitializedMessage = new NetworkClientPlayerMotionReinitializedMessage(id);
        _backOnTrackMessage = new NetworkClientPlayerBackOnTrackMessage(id);
        _targetCommandMessage = new NetworkClientPlayerTargetCommandMessage(id, dynamics);
        _raceFinishedMessage = new NetworkClientPlayerRaceFinishedMessage(id, isTemporary: false);
        _lostPacketMessage = new NetworkClientPlayerLostPacketMessage(id, isTemporary: false);
        dynamics.EventHandler += HandleDynamicsEvent;
        dynamics.CheckpointCrossedEventHandler += HandleCheckpointCrossed;
        ApplySimulationSide(dynamics);
        // If the motion is already initialised, the constructor can't wait for the
        // MotionInitialized event and does its work directly. Otherwise _motionDamper stays null
        // until that event, and Follow and HandleMotion skip their work.
        if (dynamics.IsMotionInitialized)
            Initialize(dynamics);
        // Registered last, so that others who look up this player through the manager find it
        // fully set up.
        DynamicsManager.Instance.TryAddNetworkClientPlayer(this);
    }

    /// <summary>The player's vehicle. Null after the race.</summary>
    public Dynamics? Dynamics => _dynamics;

    /// <summary>
    /// Whether to send only the target of the vehicle's AI, not the vehicle's motion. The other devices then simulate the vehicle themselves.
    /// </summary>
    public bool UseTargetCommandToSynchronizeRemotely
    {
        get => _useTargetCommandToSynchronizeRemotely;
        set
        {
            _useTargetCommandToSynchronizeRemotely = value;
            // Same rule as in ApplySimulationSide: a remote vehicle is simulated here if it gets
            // target commands, and its simulation is off if it gets motions. Both places must
            // change together.
            if (_dynamics is not null)
                _dynamics.IsSimulationDisabled = IsControlledRemotely && !value;
        }
    }

    /// <summary>Interval at which the vehicle's state is sent, in seconds.</summary>
    public float MessageSentTimeInterval =>
        _useTargetCommandToSynchronizeRemotely
            ? _dynamicsMultiplayerSettings.TargetCommandMessageSentTimeInterval
            : _dynamicsMultiplayerSettings.MotionMessageSentTimeInterval;

    /// <summary>ID of the player whose vehicle can't collide with this vehicle, or -1. Set on the device that controls this vehicle.</summary>
    public sbyte DynamicsIdIgnoreCollision
    {
        get => _dynamicsIdIgnoreCollision;
        // Takes effect for the other devices with the next motion message. The setter itself
        // doesn't change collisions on this device.
        set => _dynamicsIdIgnoreCollision = value;
    }

    private ClientPlayerMessage[] Messages =>
        [
            _brokenPartMessage,
            _lockedMotionMessage,
            _motionMessage,
            _motionReinitializedMessage,
            _backOnTrackMessage,
            _targetCommandMessage,
            _raceFinishedMessage,
            _lostPacketMessage,
        ];

    public override void SetId(int id)
    {
        base.SetId(id);
        // The messages store the player's ID themselves, so without this loop they would still be
        // sent under the old one.
        foreach (ClientPlayerMessage message in Messages)
            message.SetId(id);
    }

    public override bool TrySetSimulationLocally(bool isSimulatedLocally)
    {
        // If the base class refuses the change, the vehicle keeps its current setup.
        if (!base.TrySetSimulationLocally(isSimulatedLocally))
            return false;
        if (_dynamics is not null)
            ApplySimulationSide(_dynamics);
        return true;
    }

    protected override void Dispose(bool disposing)
    {
        // Makes a second call do nothing, since the first one ends by clearing the field.
        if (_dynamics is not { } dynamics)
            return;
        // Must come while _dynamicsIdIgnoreCollision is still set. Otherwise the other vehicle,
        // which stays in the race, would keep the exclusion.
        StopIgnoringCollision(dynamics);
        DynamicsManager.Instance.TryRemoveNetworkClientPlayer(this);
        // The synchronisation with the other devices may have slowed down the game.
        DynamicsManager.Instance.TimeScale = 1f;
        dynamics.EventHandler -= HandleDynamicsEvent;
        dynamics.CheckpointCrossedEventHandler -= HandleCheckpointCrossed;
        foreach (ClientPlayerMessage message in Messages)
            message.Dispose();
        _lagTimesById.Clear();
        _remotelyPlayerTimeOffsetsById.Clear();
        _motionDamper = null;
        _isConnected = false;
        // Also changes the clock in use: if this is the hero, ClockOwner no longer accepts it and
        // each other player falls back to its own instance.
        _dynamics = null;
    }

    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (_dynamics is not { } dynamics)
            return;
        switch (eventType)
        {
            case EventType.MotionInitialized:
                Initialize(dynamics);
                break;
            case EventType.ValidSimulationUpdate:
                Update(dynamics);
                break;
            // The IsSending conditions keep a remote vehicle that is repositioned by a received
            // message from sending that placement back.
            case EventType.MotionReinitialized when IsSending:
                SendPlacement(dynamics, _motionReinitializedMessage);
                break;
            case EventType.BackOnTrack when IsSending:
                SendPlacement(dynamics, _backOnTrackMessage);
                break;
            case EventType.BrokenPart when IsSending:
                SendMessage(_brokenPartMessage);
                break;
        }
    }

    private void Initialize(Dynamics dynamics)
    {
        // Vehicles other than the hero's are driven automatically and simulated in the simplified
        // mode, whichever device controls them.
        if (!IsHero)
        {
            dynamics.IsAutomatic = true;
            dynamics.ForceSimulationMode(DynamicsSimulationMode.Simplified);
        }
        // The damper is created with the vehicle's current motion. A repeated MotionInitialized
        // event replaces the damper, and with it the motions collected so far.
        LiteMotion motion = _motionMessage.LiteMotion;
        dynamics.SaveLiteMotion(ref motion);
        _motionDamper = new MotionDamper(_dynamicsMultiplayerSettings.MotionDamperOrder, motion);
        DynamicsManager manager = DynamicsManager.Instance;
        // Assigned through the properties, so the manager's values are limited to their valid
        // ranges.
        MotionDamperPositionLerpCoefficient = manager.MotionDamperPositionLerpCoefficient;
        MotionDamperRotationLerpCoefficient = manager.MotionDamperRotationLerpCoefficient;
        MotionDamperCorrectionDeltaTime = manager.MotionDamperCorrectionDeltaTime;
    }

    /// <summary>Sends the state of a local vehicle, or moves a remote vehicle. Called after each simulation update, on the same thread.</summary>
    private void Update(Dynamics dynamics)
    {
        // After a disconnection the vehicle keeps running, but nothing is sent, followed or
        // measured any more.
        if (!_isConnected)
            return;
        if (IsSimulatedLocally)
            SendState(dynamics);
        else if (!_useTargetCommandToSynchronizeRemotely)
            Follow(dynamics);
        // Must come after SendState, which compares the current frame with the previous one. Set
        // earlier, the two would be equal and no motion or target command would be sent.
        _frameCount = (int)dynamics.FrameCount;
        UpdateMessageSizes(dynamics.Time);
        // On the controlling device the ID in force comes from the property. Running this there
        // would replace it with the unset request.
        if (IsControlledRemotely)
            UpdateIgnoredCollision(dynamics);
    }

    /// <summary>
    /// Resets what the previous side may have left behind, such as a lost remote control. When the
    /// AI takes over a vehicle, this turns its simulation back on and ends the wall setting for
    /// remote vehicles.
    /// </summary>
    private void ApplySimulationSide(Dynamics dynamics)
    {
        dynamics.IsControlledRemotely = IsControlledRemotely;
        dynamics.IsRemoteControlLost = false;
        dynamics.IsSimulationDisabled = IsControlledRemotely && !_useTargetCommandToSynchronizeRemotely;
        // A remote vehicle starts with a straight wheel, and Follow then sets the angle in its
        // updates.
        dynamics.SteeringControl.VisualAngle = IsControlledRemotely ? 0f : float.MaxValue;
        dynamics.DisableWallCollision(IsControlledRemotely && _dynamicsMultiplayerSettings.DisableWallCollisionForRemoteVehicle);
    }
}
