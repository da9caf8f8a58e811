namespace Zorvik.AI;

/// <summary>How one rival drives, and how much its car is helped.</summary>
public interface IAiProfile
{
    /// <summary>How good the driver is, which is also how the profile is found: the higher, the faster.</summary>
    float Ratio { get; }

    /// <summary>Seconds.</summary>
    float AnticipationTime { get; }

    // How far off the racing line the rival drives.
    float MaxLateralDeviationCoefficient { get; }
    float MaxRandomLateralDeviationCoefficient { get; }
    float RandomLateralDeviationCoefficientRangeSize { get; }

    /// <summary>Seconds.</summary>
    float RandomLateralDeviationUpdatePeriod { get; }

    float AdditionalDynamicSettingsLevel { get; }
    float StabilityAssistanceCoefficient { get; }
    float VelocityCautionCoefficient { get; }
    float JumpCautionCoefficient { get; }

    // Metres that it keeps from the player and from other rivals.
    float LateralCautionDistanceAgainstHero { get; }
    float FrontCautionDistanceAgainstHero { get; }
    float LateralCautionDistanceAgainstOpponent { get; }
    float FrontCautionDistanceAgainstOpponent { get; }

    float ExtraAccelerationCoefficient { get; }
    float ExtraDampingCoefficient { get; }
    float ExtraLateralFriction { get; }
    float ExtraLongitudinalFriction { get; }
}
