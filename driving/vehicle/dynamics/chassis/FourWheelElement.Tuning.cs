/*
 * Connects the tuning levels with the axles and the aerodynamics. SetDynamicSettings hands the
 * settings to both axles and stores the four aerodynamic levels. UpdateLevelingDataRange works
 * independently of it and fills a range object with pairs of start and end values. Each pair comes
 * from one base value, read from a curve, which Scale multiplies by a start and an end factor.
 */
namespace Zorvik.Vehicle;

/// <summary>Applies the levels of the car's settings to the chassis, and computes the physical values at the lowest and the highest level.</summary>
public sealed partial class FourWheelElement
{
    /// <summary>
    /// Speed at which the curves are read for the range. It has to stay at 100, because the members
    /// of LevelingDataRange carry this speed in their names.
    /// </summary>
    private const float ReferenceVelocityInKmph = 100f;

    /// <summary>
    /// The axles pick their own levels from the same settings object. Only the levels of the
    /// aerodynamics are read here.
    /// </summary>
    public void SetDynamicSettings(DynamicSettings settings)
    {
        FrontAxle.SetDynamicSettings(settings);
        RearAxle.SetDynamicSettings(settings);
        AeroDampingLevel = settings[DynamicSettingsLevelType.AeroDamping];
        AeroLateralDampingScaleLevel = settings[DynamicSettingsLevelType.AeroLateralDamping];
        AeroLoadScaleLevel = settings[DynamicSettingsLevelType.AeroLoad];
        AeroGroundLoadScaleLevel = settings[DynamicSettingsLevelType.AeroGroundLoad];
    }

    /// <summary>
    /// Overwrites the pairs in the given object and returns nothing. The friction pairs use the
    /// maximum of a curve, while the braking and aerodynamic pairs use the value at the reference
    /// speed.
    /// </summary>
    public void UpdateLevelingDataRange(LevelingDataRange range)
    {
        Axle front = FrontAxle;
        Axle rear = RearAxle;
        (range.StartFrontAxleMaxLateralFriction, range.EndFrontAxleMaxLateralFriction) = GetLateralFrictionRange(front);
        (range.StartFrontAxleMaxLongitudinalFriction, range.EndFrontAxleMaxLongitudinalFriction) = GetLongitudinalFrictionRange(front);
        (range.StartRearAxleMaxLateralFriction, range.EndRearAxleMaxLateralFriction) = GetLateralFrictionRange(rear);
        (range.StartRearAxleMaxLongitudinalFriction, range.EndRearAxleMaxLongitudinalFriction) = GetLongitudinalFrictionRange(rear);
        (range.StartFrontAxleBrakingSlipRatioAt100Kmph, range.EndFrontAxleBrakingSlipRatioAt100Kmph) = GetBrakingRange(front);
        (range.StartRearAxleBrakingSlipRatioAt100Kmph, range.EndRearAxleBrakingSlipRatioAt100Kmph) = GetBrakingRange(rear);

        (range.StartAeroDampingInKgAt100Kmph, range.EndAeroDampingInKgAt100Kmph) = Scale(
            GetAeroDampingInKgFromCurve(ReferenceVelocityInKmph),
            _startAeroDampingScale,
            _endAeroDampingScale
        );
        (range.StartAeroLateralDampingInKgAt100Kmph, range.EndAeroLateralDampingInKgAt100Kmph) = Scale(
            GetAeroLateralDampingInKgFromCurve(ReferenceVelocityInKmph),
            _startAeroLateralDampingScale,
            _endAeroLateralDampingScale
        );
        (range.StartAeroLoadInKgAt100Kmph, range.EndAeroLoadInKgAt100Kmph) = Scale(
            GetAeroLoadInKgFromCurve(ReferenceVelocityInKmph),
            _startAeroLoadScale,
            _endAeroLoadScale
        );
        (range.StartAeroGroundLoadInKgAt100Kmph, range.EndAeroGroundLoadInKgAt100Kmph) = Scale(
            GetAeroGroundLoadInKgFromCurve(ReferenceVelocityInKmph),
            _startAeroGroundLoadScale,
            _endAeroGroundLoadScale
        );
    }

    /// <summary>
    /// Uses the peak of the curve, so the result is the highest friction that the axle can reach at
    /// each end, not the friction at a certain speed.
    /// </summary>
    private static (float Start, float End) GetLateralFrictionRange(Axle axle) =>
        Scale(axle.LateralFrictionCurve.GetMaxValue(), axle.StartLateralFrictionScale, axle.EndLateralFrictionScale);

    private static (float Start, float End) GetLongitudinalFrictionRange(Axle axle) =>
        Scale(axle.LongitudinalFrictionCurve.GetMaxValue(), axle.StartLongitudinalFrictionScale, axle.EndLongitudinalFrictionScale);

    /// <summary>
    /// The braking slip ratio is looked up by speed, so it needs the reference speed instead of a
    /// maximum.
    /// </summary>
    private static (float Start, float End) GetBrakingRange(Axle axle) =>
        Scale(axle.GetBrakingSlipRatioFromCurve(ReferenceVelocityInKmph), axle.StartBrakingSlipRatioScale, axle.EndBrakingSlipRatioScale);

    /// <summary>
    /// For example, a value of 50 with the factors 0.8 and 1.2 gives (40, 60). The results aren't
    /// sorted, so Start is the larger one if its factor is larger and the value is positive.
    /// </summary>
    private static (float Start, float End) Scale(float value, float start, float end) => (value * start, value * end);
}
