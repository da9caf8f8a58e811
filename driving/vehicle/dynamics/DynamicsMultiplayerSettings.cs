using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Settings for synchronising the vehicles of remote players. Stored in the game's settings. Times are in seconds.</summary>
public class DynamicsMultiplayerSettings
{
    [DtdSerializeField]
    internal float _motionMessageSentTimeInterval = 0.1f;

    [DtdSerializeField]
    internal float _targetCommandMessageSentTimeInterval = 0.1f;

    [DtdSerializeField]
    internal int _motionDamperOrder = 1;

    [DtdSerializeField]
    internal float _minTimeScale = 0.5f;

    [DtdSerializeField]
    internal float _minTimeOffset = -2f;

    [DtdSerializeField]
    internal float _maxTimeOffset = 2f;

    [DtdSerializeField]
    internal float _maxDeltaTimeBeforeStoppingMotionExtrapolation = 1f;

    [DtdSerializeField]
    internal float _maxDeltaTimeToRestartMotionExtrapolation = 0.5f;

    [DtdSerializeField]
    internal float _maxTimeMotionExtrapolationFailureBeforeError = 5f;

    [DtdSerializeField]
    internal bool _disableWallCollisionForRemoteVehicle = true;

    /// <summary>Minimum time between two messages of the same type.</summary>
    public float MotionMessageSentTimeInterval => _motionMessageSentTimeInterval;
    public float TargetCommandMessageSentTimeInterval => _targetCommandMessageSentTimeInterval;

    public int MotionDamperOrder => _motionDamperOrder;

    /// <summary>The time scale when this game is ahead of the other players by <see cref="MaxTimeOffset"/>.</summary>
    public float MinTimeScale => _minTimeScale;

    /// <summary>How far this game may be behind the other players before it jumps forward. Stored as a negative value.</summary>
    public float MinTimeOffset => _minTimeOffset;
    public float MaxTimeOffset => _maxTimeOffset;

    /// <summary>Maximum average age of the last messages. If they are older, the vehicle is simulated locally.</summary>
    public float MaxDeltaTimeBeforeStoppingMotionExtrapolation => _maxDeltaTimeBeforeStoppingMotionExtrapolation;

    /// <summary>When the average age of the last messages falls below this value, the vehicle follows its player again.</summary>
    public float MaxDeltaTimeToRestartMotionExtrapolation => _maxDeltaTimeToRestartMotionExtrapolation;

    /// <summary>Maximum time without current motion data for another player's car. After this time, the game ends the connection.</summary>
    public float MaxTimeMotionExtrapolationFailureBeforeError => _maxTimeMotionExtrapolationFailureBeforeError;
    public bool DisableWallCollisionForRemoteVehicle => _disableWallCollisionForRemoteVehicle;

    public override bool Equals(object? obj) =>
        obj is DynamicsMultiplayerSettings other && other.GetType() == GetType() && Values.Equals(other.Values);

    /// <summary>Uses the object's identity, because the settings can change.</summary>
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    private (float, float, int, float, float, float, float, float, float, bool) Values =>
        (
            _motionMessageSentTimeInterval,
            _targetCommandMessageSentTimeInterval,
            _motionDamperOrder,
            _minTimeScale,
            _minTimeOffset,
            _maxTimeOffset,
            _maxDeltaTimeBeforeStoppingMotionExtrapolation,
            _maxDeltaTimeToRestartMotionExtrapolation,
            _maxTimeMotionExtrapolationFailureBeforeError,
            _disableWallCollisionForRemoteVehicle
        );
}
