using Zorvik.Ai.Settings;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.AiSettings;

// Units are metres, seconds and metres per second. Values missing from stored settings are 0, not the defaults here.

/// <summary>Settings for how AI drivers defend their position. They have no effect, because the game's AI drivers never do this.</summary>
public class KivoBlockingStateSettings(int uniqueID) : BlockingStateSettings(uniqueID)
{
    [DtdSerializeField]
    internal float _minTimeBetweenLaneChange = 4f;

    [DtdSerializeField]
    internal float _additionnalTimeToTriggerLane = 0.2f;

    [DtdSerializeField]
    internal float _minNoseToTailToTriggerBlocking = 5f;

    public float MinTimeBetweenLaneChange => _minTimeBetweenLaneChange;
    public float AdditionnalTimeToTriggerLane => _additionnalTimeToTriggerLane;
    public float MinNoseToTailToTriggerBlocking => _minNoseToTailToTriggerBlocking;
}

/// <summary>Settings for how AI drivers overtake. DRS raises the priority of overtaking.</summary>
public class KivoOvertakingStateSettings(int uniqueID) : OvertakingStateSettings(uniqueID)
{
    [DtdSerializeField]
    internal float _availableDrsPriorityBonus = 15f;

    [DtdSerializeField]
    internal float _engagedDrsPriorityBonus = 15f;

    public float AvailableDrsPriorityBonus => _availableDrsPriorityBonus;
    public float EngagedDrsPriorityBonus => _engagedDrsPriorityBonus;
}

public class KivoRecoveryStateSettings(int uniqueID) : RecoveryStateSettings(uniqueID);

public class KivoStandingStartStateSettings(int uniqueID) : StandingStartStateSettings(uniqueID);

/// <summary>Settings for the speed of cars in a rolling start, and for the formation of the two cars of a duel.</summary>
public class KivoRollingStartStateSettings(int uniqueID) : RollingStartStateSettings(uniqueID)
{
    /// <summary>The speed from which `_rollingStartVelocityCoef` is applied.</summary>
    [DtdSerializeField]
    internal float _minRollingStartVelocity = 30f;

    [DtdSerializeField]
    internal float _rollingStartVelocityCoef = 0.8f;

    [DtdSerializeField]
    internal float _aiVelocityExtrapolationTime = 0.2f;

    [DtdSerializeField]
    internal float _pathMinDistanceFromBorder = 0.9f;

    [DtdSerializeField]
    internal float _additionalLateralCautionDistance = 0.8f;

    // In a duel, the two cars drive in formation. A car that is ahead of its position slows down: the further ahead, the more. Distances are measured
    // forwards from that position. The ranges are factors for the speed.
    [DtdSerializeField]
    internal float _farOpponentDistance = 3f;

    [DtdSerializeField]
    internal float _maxSlowdownDistance = 6f;

    [DtdSerializeField]
    internal Vector2 _farOpponentSlowDownRange = new(0.9f, 0.8f);

    [DtdSerializeField]
    internal Vector2 _closeOpponentSlowDownRange = new(1f, 0.8f);

    [DtdSerializeField]
    internal float _deltaDistanceExtrapolationTime = 0.2f;

    [DtdSerializeField]
    internal float _minWaitingVelocity = 20f;

    [DtdSerializeField]
    internal float _lateVehicleDistance = -2f;

    public float MinRollingStartVelocity => _minRollingStartVelocity;
    public float RollingStartVelocityCoef => _rollingStartVelocityCoef;
    public float AiVelocityExtrapolationTime => _aiVelocityExtrapolationTime;
    public float PathMinDistanceFromBorder => _pathMinDistanceFromBorder;
    public float AdditionalLateralCautionDistance => _additionalLateralCautionDistance;
    public float FarOpponentDistance => _farOpponentDistance;
    public float MaxSlowdownDistance => _maxSlowdownDistance;
    public Vector2 FarOpponentSlowDownRange => _farOpponentSlowDownRange;
    public Vector2 CloseOpponentSlowDownRange => _closeOpponentSlowDownRange;
    public float DeltaDistanceExtrapolationTime => _deltaDistanceExtrapolationTime;
    public float MinWaitingVelocity => _minWaitingVelocity;
    public float LateVehicleDistance => _lateVehicleDistance;
}
