using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>How vehicles of other players are followed. Stored with the game's settings. Times are in seconds.</summary>
public class DynamicsMultiplayerSettings
{
    [DtdSerializeField] internal float _motionMessageSentTimeInterval = 0.1f;
    [DtdSerializeField] internal float _targetCommandMessageSentTimeInterval = 0.1f;
    [DtdSerializeField] internal int _motionDamperOrder = 1;
    [DtdSerializeField] internal float _minTimeScale = 0.5f;
    [DtdSerializeField] internal float _minTimeOffset = -2f;
    [DtdSerializeField] internal float _maxTimeOffset = 2f;
    [DtdSerializeField] internal float _maxDeltaTimeBeforeStoppingMotionExtrapolation = 1f;
    [DtdSerializeField] internal float _maxDeltaTimeToRestartMotionExtrapolation = 0.5f;
    [DtdSerializeField] internal float _maxTimeMotionExtrapolationFailureBeforeError = 5f;
    [DtdSerializeField] internal bool _disableWallCollisionForRemoteVehicle = true;

    /// <summary>The least time between two messages of the same kind.</summary>
    public float MotionMessageSentTimeInterval => _motionMessageSentTimeInterval;
    public float TargetCommandMessageSentTimeInterval => _targetCommandMessageSentTimeInterval;

    public int MotionDamperOrder => _motionDamperOrder;

    /// <summary>The time scale when this game leads the other players' by <see cref="MaxTimeOffset"/>.</summary>
    public float MinTimeScale => _minTimeScale;

    /// <summary>When this game is later than the others by more than that, it jumps forward.</summary>
    public float MinTimeOffset => _minTimeOffset;
    public float MaxTimeOffset => _maxTimeOffset;

    /// <summary>How long a vehicle goes on without news of its player.</summary>
    public float MaxDeltaTimeBeforeStoppingMotionExtrapolation => _maxDeltaTimeBeforeStoppingMotionExtrapolation;

    /// <summary>News as frequent as this bring a lost player back.</summary>
    public float MaxDeltaTimeToRestartMotionExtrapolation => _maxDeltaTimeToRestartMotionExtrapolation;

    /// <summary>After so long without a usable motion the connection counts as broken.</summary>
    public float MaxTimeMotionExtrapolationFailureBeforeError => _maxTimeMotionExtrapolationFailureBeforeError;
    public bool DisableWallCollisionForRemoteVehicle => _disableWallCollisionForRemoteVehicle;

    public override bool Equals(object? obj) =>
        obj is DynamicsMultiplayerSettings other && other.GetType() == GetType() && Values.Equals(other.Values);

    /// <summary>The settings can change, so the object itself counts.</summary>
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    private (float, float, int, float, float, float, float, float, float, bool) Values => (
        _motionMessageSentTimeInterval,
        _targetCommandMessageSentTimeInterval,
        _motionDamperOrder,
        _minTimeScale,
        _minTimeOffset,
        _maxTimeOffset,
        _maxDeltaTimeBeforeStoppingMotionExtrapolation,
        _maxDeltaTimeToRestartMotionExtrapolation,
        _maxTimeMotionExtrapolationFailureBeforeError,
        _disableWallCollisionForRemoteVehicle);
}
