namespace Zorvik.AI;

/// <summary>Describes how a rival drives, and how much its car is assisted.</summary>
public interface IAiProfile
{
    /// <summary>The driver's skill, by which the profile is found. Higher is faster.</summary>
    float Ratio { get; }

    /// <summary>In seconds. Has no effect.</summary>
    float AnticipationTime { get; }

    // Deviation from the racing line. These values have no effect.
    float MaxLateralDeviationCoefficient { get; }
    float MaxRandomLateralDeviationCoefficient { get; }
    float RandomLateralDeviationCoefficientRangeSize { get; }

    /// <summary>In seconds. Has no effect.</summary>
    float RandomLateralDeviationUpdatePeriod { get; }

    float AdditionalDynamicSettingsLevel { get; }
    float StabilityAssistanceCoefficient { get; }
    float VelocityCautionCoefficient { get; }

    /// <summary>Has no effect.</summary>
    float JumpCautionCoefficient { get; }

    // Distances from the player and from other rivals, in metres. These values have no effect.
    float LateralCautionDistanceAgainstHero { get; }
    float FrontCautionDistanceAgainstHero { get; }
    float LateralCautionDistanceAgainstOpponent { get; }
    float FrontCautionDistanceAgainstOpponent { get; }

    float ExtraAccelerationCoefficient { get; }
    float ExtraDampingCoefficient { get; }
    float ExtraLateralFriction { get; }
    float ExtraLongitudinalFriction { get; }
}
