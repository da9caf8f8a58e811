/*
 * Holds the driving values of one rival, apart from the profiles they came from. Lerp blends two
 * profiles property by property into an existing object, so a caller can reuse one instance for
 * repeated blends. The copy constructor is the same blend with both ends equal. Other classes can
 * only read the values, as the setters are private. A property added here must also be added to
 * Lerp, or copies and blends keep its default or earlier value.
 */
namespace Zorvik.AI;

/// <summary>A rival's driving profile in the running race, often interpolated between two stored ones.</summary>
public sealed class RuntimeAiProfile : IAiProfile
{
    /// <summary>
    /// Keeps the initial values below, which last until the first Lerp into this object.
    /// </summary>
    public RuntimeAiProfile() { }

    /// <summary>
    /// Both ends are the same profile, so each value comes out unchanged whatever the factor: a
    /// Ratio of 0.8 is blended from 0.8 to 0.8.
    /// </summary>
    public RuntimeAiProfile(IAiProfile profile) => Lerp(profile, profile, 0f, this);

    public float Ratio { get; private set; } = 1f;
    public float AnticipationTime { get; private set; } = 2f;
    public float MaxLateralDeviationCoefficient { get; private set; } = 0.6f;
    public float MaxRandomLateralDeviationCoefficient { get; private set; } = 0.2f;
    public float RandomLateralDeviationCoefficientRangeSize { get; private set; } = 0.1f;
    public float RandomLateralDeviationUpdatePeriod { get; private set; } = 1f;
    /// <summary>
    /// Has no initial value, so it starts at 0, like the lateral distance to opponents, the damping
    /// and the two frictions below.
    /// </summary>
    public float AdditionalDynamicSettingsLevel { get; private set; }
    public float StabilityAssistanceCoefficient { get; private set; } = 0.5f;
    public float VelocityCautionCoefficient { get; private set; } = 0.5f;
    public float JumpCautionCoefficient { get; private set; } = 1f;
    public float LateralCautionDistanceAgainstHero { get; private set; } = 1f;
    public float FrontCautionDistanceAgainstHero { get; private set; } = 20f;
    public float LateralCautionDistanceAgainstOpponent { get; private set; }
    public float FrontCautionDistanceAgainstOpponent { get; private set; } = 10f;
    public float ExtraAccelerationCoefficient { get; private set; } = 0.5f;
    public float ExtraDampingCoefficient { get; private set; }
    public float ExtraLateralFriction { get; private set; }
    public float ExtraLongitudinalFriction { get; private set; }

    /// <summary>Interpolates between two profiles, and writes the result into a third.</summary>
    public static void Lerp(IAiProfile p1, IAiProfile p2, float t, RuntimeAiProfile result)
    {
        // Each statement reads one property of both inputs before it writes the same property, so
        // `result` may be the same object as `p1` or `p2`. A null input throws here, before
        // `result` changes. This method passes `t` on without limiting it.
        result.Ratio = Maths.Lerp(p1.Ratio, p2.Ratio, t);
        result.AnticipationTime = Maths.Lerp(p1.AnticipationTime, p2.AnticipationTime, t);
        result.MaxLateralDeviationCoefficient = Maths.Lerp(p1.MaxLateralDeviationCoefficient, p2.MaxLateralDeviationCoefficient, t);
        result.MaxRandomLateralDeviationCoefficient = Maths.Lerp(
            p1.MaxRandomLateralDeviationCoefficient,
            p2.MaxRandomLateralDeviationCoefficient,
            t
        );
        result.RandomLateralDeviationCoefficientRangeSize = Maths.Lerp(
            p1.RandomLateralDeviationCoefficientRangeSize,
            p2.RandomLateralDeviationCoefficientRangeSize,
            t
        );
        result.RandomLateralDeviationUpdatePeriod = Maths.Lerp(
            p1.RandomLateralDeviationUpdatePeriod,
            p2.RandomLateralDeviationUpdatePeriod,
            t
        );
        // The level is a float and isn't rounded here: levels 1 and 2 at a `t` of 0.5 give 1.5.
        result.AdditionalDynamicSettingsLevel = Maths.Lerp(p1.AdditionalDynamicSettingsLevel, p2.AdditionalDynamicSettingsLevel, t);
        result.StabilityAssistanceCoefficient = Maths.Lerp(p1.StabilityAssistanceCoefficient, p2.StabilityAssistanceCoefficient, t);
        result.VelocityCautionCoefficient = Maths.Lerp(p1.VelocityCautionCoefficient, p2.VelocityCautionCoefficient, t);
        result.JumpCautionCoefficient = Maths.Lerp(p1.JumpCautionCoefficient, p2.JumpCautionCoefficient, t);
        result.LateralCautionDistanceAgainstHero = Maths.Lerp(
            p1.LateralCautionDistanceAgainstHero,
            p2.LateralCautionDistanceAgainstHero,
            t
        );
        // For example, distances of 20 and 10 at a `t` of 0.25 give 17.5.
        result.FrontCautionDistanceAgainstHero = Maths.Lerp(p1.FrontCautionDistanceAgainstHero, p2.FrontCautionDistanceAgainstHero, t);
        result.LateralCautionDistanceAgainstOpponent = Maths.Lerp(
            p1.LateralCautionDistanceAgainstOpponent,
            p2.LateralCautionDistanceAgainstOpponent,
            t
        );
        result.FrontCautionDistanceAgainstOpponent = Maths.Lerp(
            p1.FrontCautionDistanceAgainstOpponent,
            p2.FrontCautionDistanceAgainstOpponent,
            t
        );
        result.ExtraAccelerationCoefficient = Maths.Lerp(p1.ExtraAccelerationCoefficient, p2.ExtraAccelerationCoefficient, t);
        result.ExtraDampingCoefficient = Maths.Lerp(p1.ExtraDampingCoefficient, p2.ExtraDampingCoefficient, t);
        result.ExtraLateralFriction = Maths.Lerp(p1.ExtraLateralFriction, p2.ExtraLateralFriction, t);
        result.ExtraLongitudinalFriction = Maths.Lerp(p1.ExtraLongitudinalFriction, p2.ExtraLongitudinalFriction, t);
    }
}
