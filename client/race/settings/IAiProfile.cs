namespace Zorvik.AI;

/// <summary>Describes how a rival drives, and how much its car is assisted.</summary>
public interface IAiProfile
{
    /// <summary>The driver's skill, by which the profile is found. Higher is faster.</summary>
    float Ratio { get; }

    /// <summary>Seconds.</summary>
    float AnticipationTime { get; }

    // How far beside the racing line the rival drives.
    float MaxLateralDeviationCoefficient { get; }
    float MaxRandomLateralDeviationCoefficient { get; }
    float RandomLateralDeviationCoefficientRangeSize { get; }

    /// <summary>Seconds.</summary>
    float RandomLateralDeviationUpdatePeriod { get; }

    float AdditionalDynamicSettingsLevel { get; }
    float StabilityAssistanceCoefficient { get; }
    float VelocityCautionCoefficient { get; }
    float JumpCautionCoefficient { get; }

    // Metres that the rival keeps from the player and from other rivals.
    float LateralCautionDistanceAgainstHero { get; }
    float FrontCautionDistanceAgainstHero { get; }
    float LateralCautionDistanceAgainstOpponent { get; }
    float FrontCautionDistanceAgainstOpponent { get; }

    float ExtraAccelerationCoefficient { get; }
    float ExtraDampingCoefficient { get; }
    float ExtraLateralFriction { get; }
    float ExtraLongitudinalFriction { get; }
}
