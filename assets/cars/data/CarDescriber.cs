using Zorvik.Vehicle;

namespace Zorvik.Assets.Cars;

using Engine = Zorvik.Vehicle.Engine;

/// <summary>
/// Describes a modern single-seater. The simulation has no load transfer. To compensate, the rear tyres have extra traction, and under full braking
/// the rear wheels slip less than the front ones.
/// </summary>
internal static class CarDescriber
{
    /// <summary>Radius of the loaded tyre in metres.</summary>
    private const float WheelRadius = CarShape.TyreRadius * 0.99f;

    private const float IdleRpm = 4000f;
    private const float RedLineRpm = 12000f;
    private const float MaxRpm = 12600f;

    /// <summary>Revs at which the engine reaches its maximum power.</summary>
    private const float BestRpm = 11000f;

    /// <summary>Speed of each gear at the red line, as a fraction of the highest gear's.</summary>
    private static readonly float[] _gearSteps = [0.3f, 0.4f, 0.495f, 0.59f, 0.685f, 0.785f, 0.89f, 1f];

    private const float FinalRatio = 3f;

    public static void Describe(CarDynamics car, CarNumbers numbers)
    {
        DescribeBody(car, numbers);
        DescribeEngine(car, numbers);
        DescribeGears(car, numbers);
        DescribeControls(car);
        DescribeChassis(car.FourWheelElement, numbers);
        DescribeSituations(car);
    }

    private static void DescribeBody(CarDynamics car, CarNumbers numbers)
    {
        car.StartMass = numbers.Mass.Start;
        car.EndMass = numbers.Mass.End;
        // The size of a solid box with the same moments of inertia as the car.
        car.StartInertiaTensorSize = new Vector3(1.7f, 0.9f, 3.9f);
        car.EndInertiaTensorSize = new Vector3(1.7f, 0.9f, 3.75f);
        car.MinVelocityInKmph = -60f;
        car.EndMaxVelocityInKmph = 375f;
        car.StartMaxVelocityInKmph = 375f;
        car.AntiPitchCoefficient = 0.4f;
        car.AntiRollCoefficient = 0.75f;
        // A standing car becomes inactive immediately. A gradual deactivation would continue even if the driver accelerated.
        car.ActivationTime = car.DeactivationTime = 0f;
        car.StabilityAssistanceMaxPenaltyCoefficient = 0f;
        car.AutoSteeringControlMaxPenaltyCoefficient = 0.1f;
    }

    private static void DescribeEngine(CarDynamics car, CarNumbers numbers)
    {
        Engine engine = car.Engine;
        float torque = numbers.Power.Bare / Constants.WattToHp / (BestRpm / Constants.RpsToRpm);
        float ownTorque = torque * (1f - numbers.TurboShare);
        float turboTorque = torque * numbers.TurboShare;
        engine.DescribedIdleVelocity = IdleRpm / Constants.RpsToRpm;
        engine.DescribedRedLine = RedLineRpm / Constants.RpsToRpm;
        engine.DescribedMaxVelocity = MaxRpm / Constants.RpsToRpm;
        engine._torqueCurve = Shape(
            ownTorque,
            (3000f, 0.7f),
            (6000f, 0.92f),
            (9000f, 1.06f),
            (BestRpm, 1f),
            (RedLineRpm, 0.92f),
            (MaxRpm, 0.8f)
        );
        engine._highRpmTorqueCurve = Shape(turboTorque, (4000f, 0.2f), (7000f, 0.85f), (9000f, 1.05f), (BestRpm, 1f), (MaxRpm, 0.85f));
        engine._lowRpmTorqueCurve = Shape(torque, (3000f, 0.05f), (6000f, 0.06f), (9000f, 0.02f), (BestRpm, 0f));
        engine._startLowRpmTorqueCurveScale = 0f;
        engine._endLowRpmTorqueCurveScale = 1f;
        // Gains from research come from the turbo.
        engine._startHighRpmTorqueCurveScale = 1f + (numbers.Power.Start / numbers.Power.Bare - 1f) / numbers.TurboShare;
        engine._endHighRpmTorqueCurveScale = 1f + (numbers.Power.End / numbers.Power.Bare - 1f) / numbers.TurboShare;
        engine._noThrottleTorqueCurve = AnimationCurve.Linear((0f, 0f), (3000f, -35f), (MaxRpm, -95f));
        engine._starterTorqueCurve = AnimationCurve.Constant(60f);
        engine._acceleration = 5200f;
        engine._deceleration = -2400f;
        engine._startingTime = 0.8f;
        engine._stallingTime = 0.6f;
        engine._limiterTime = 0.05f;
        // With keys, the throttle opens gradually. Otherwise, the wheels would spin at low speeds.
        engine._pedalPressingTimeCurve = AnimationCurve.Linear((0f, 0.3f), (120f, 0.22f), (250f, 0.12f));
        engine.DriveShaftAnchor.Inertia = 0.08f;

        engine.HasTurboCompressor = true;
        TurboCompressor turbo = engine.TurboCompressor;
        turbo._lowPressureCoefficient = 0.5f;
        turbo._highPressureCoefficient = 1.15f;
        turbo._normalToHighPressureTime = 0.05f;
        turbo._highToLowPressureTime = 0.5f;
        turbo._lowToNormalPressureTime = numbers.TurboLag;
    }

    private static void DescribeGears(CarDynamics car, CarNumbers numbers)
    {
        car.Clutch.EngagingTime = 0.05f;
        car.Clutch.DisengagingTime = 0.02f;
        car.Clutch.SetInertia(ClutchGear.Input, 0.005f);
        car.Clutch.SetInertia(ClutchGear.Output, 0.005f);

        GearBox gearBox = car.GearBox;
        gearBox.Type = GearBoxType.Automatic;
        gearBox._startEfficiency = 0.95f;
        gearBox._endEfficiency = 0.965f;
        gearBox._startShiftTimeUp = 0.03f;
        gearBox._endShiftTimeUp = 0.01f;
        gearBox._startShiftTimeDown = 0.05f;
        gearBox._endShiftTimeDown = 0.03f;
        gearBox._reverseTime = 0.4f;
        gearBox._autoShiftDownCoefficient = 0.78f;
        gearBox._autoShiftUpCoefficient = 0.9f;
        gearBox.MinRatioId = GearBoxRatio.Reverse;
        gearBox.MaxRatioId = GearBoxRatio.Eighth;
        foreach (GearBoxGear gear in new[] { GearBoxGear.Input, GearBoxGear.Idler, GearBoxGear.Output })
            gearBox.SetGearInertia(gear, 0.004f);

        // Engine revolutions per wheel revolution in the highest gear. The car reaches its top speed at the red line.
        float highest = FindHighest(numbers.TopGearVelocity.Start);
        float highestAtBest = FindHighest(numbers.TopGearVelocity.End);
        gearBox.SetRatioRange(GearBoxRatio.Final, FinalRatio, FinalRatio);
        gearBox.SetRatioRange(GearBoxRatio.Reverse, -highest / 0.25f / FinalRatio, -highest / 0.25f / FinalRatio);
        for (int i = 0; i < _gearSteps.Length; i++)
        {
            float divider = _gearSteps[i] * FinalRatio;
            gearBox.SetRatioRange(GearBoxRatio.First + i, highest / divider, highestAtBest / divider);
        }

        static float FindHighest(float velocityInKmph) =>
            RedLineRpm / Constants.RpsToRpm * WheelRadius / (velocityInKmph * Constants.KmphToMps);
    }

    private static void DescribeControls(CarDynamics car)
    {
        BrakingControl brakes = car.BrakingControl;
        brakes.IsAbsControlEnabled = true;
        brakes.IsTractionControlEnabled = true;
        brakes._absControlVelocityActivation = 5f;
        brakes._absControlSlipRatioCurve = AnimationCurve.Constant(-0.1f);
        brakes._tractionControlVelocityActivation = 1f;
        brakes._startTractionControlSlipRatioCurve = AnimationCurve.Linear(
            (0f, 3f),
            (8f, 1f),
            (20f, 0.25f),
            (50f, 0.08f),
            (150f, 0.065f),
            (300f, 0.05f)
        );
        brakes._endTractionControlSlipRatioCurve = AnimationCurve.Linear(
            (0f, 2f),
            (8f, 0.7f),
            (20f, 0.2f),
            (50f, 0.07f),
            (150f, 0.055f),
            (300f, 0.045f)
        );
        brakes._handBrakeSlipRatioCurve = AnimationCurve.Constant(-1f);
        brakes._handBrakeDampingCoefficient = 8f;

        // At each speed, the full lock slightly exceeds the angle that the front tyres can use.
        SteeringControl steering = car.SteeringControl;
        steering._maxAngleInDegCurve = AnimationCurve.Smooth(
            (0f, 24f),
            (50f, 17f),
            (80f, 11.5f),
            (120f, 8f),
            (160f, 6.3f),
            (200f, 5.2f),
            (250f, 4.4f),
            (340f, 3.6f)
        );
        steering._maxVelocityCurve = AnimationCurve.Linear((0f, 3.5f), (100f, 3f), (300f, 2.2f));
        steering._convergenceTimeCurve = AnimationCurve.Constant(0f);
    }

    private static void DescribeChassis(FourWheelElement chassis, CarNumbers numbers)
    {
        chassis._wheelBase = CarShape.FrontAxle - CarShape.RearAxle;
        chassis._loadDistribution = numbers.FrontWeight;
        chassis._centerOfMassLocalOffsetY = 0.27f;

        chassis._startAeroDampingInKgCurve = BySquare(numbers.Drag.Start);
        chassis._endAeroDampingInKgCurve = BySquare(numbers.Drag.End);
        chassis._aeroLateralDampingInKgCurve = BySquare(40f);
        chassis._endAeroLateralDampingScale = 1.1f;
        // Half of the downforce only acts while the car is on the ground.
        chassis._aeroLoadInKgCurve = BySquare(numbers.Downforce.Bare * 0.5f);
        chassis._aeroGroundLoadInKgCurve = BySquare(numbers.Downforce.Bare * 0.5f);
        chassis._startAeroLoadScale = chassis._startAeroGroundLoadScale = numbers.Downforce.Start / numbers.Downforce.Bare;
        chassis._endAeroLoadScale = chassis._endAeroGroundLoadScale = numbers.Downforce.End / numbers.Downforce.Bare;
        chassis._aeroLoadBalance = numbers.FrontDownforce;
        // The slipstream, by the longitudinal and the lateral distance to the car ahead in metres.
        chassis._draftingEffectFrontCoefficientCurve = AnimationCurve.Smooth((0f, 0.35f), (15f, 0.3f), (60f, 0f));
        chassis._draftingEffectLateralCoefficientCurve = AnimationCurve.Smooth((0f, 1f), (1f, 0.8f), (2.5f, 0f));
        chassis._resistantTorqueCoefficientAgainstAbsSlipRatioCurve = AnimationCurve.Constant(1f);
        chassis._resistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve = AnimationCurve.Constant(1f);

        DescribeAxle(
            chassis.FrontAxle,
            CarShape.FrontAxle,
            CarShape.FrontHalfTrack,
            numbers.FrontGrip,
            numbers.RollingGrip,
            bestAngle: 5.5f
        );
        DescribeAxle(chassis.RearAxle, CarShape.RearAxle, CarShape.RearHalfTrack, numbers.RearGrip, numbers.RollingGrip, bestAngle: 5f);
        // Longitudinal grip. The difference between the axles makes up for the missing load transfer.
        chassis.FrontAxle._longitudinalFrictionCurve = RollingGrip(1.55f);
        chassis.RearAxle._longitudinalFrictionCurve = RollingGrip(2.15f);
        chassis.RearAxle.IsTractionControlEnabled = true;
        chassis.RearAxle._brakingSlipRatioCurve = AnimationCurve.Constant(-0.03f);
        foreach (Hub hub in new Hub[] { chassis.RearAxle, chassis.RearAxle.LeftWheel, chassis.RearAxle.RightWheel })
            hub.IsHandBrakeEnabled = true;
    }

    private static void DescribeAxle(Axle axle, float position, float halfTrack, Tuned grip, Tuned rollingGrip, float bestAngle)
    {
        DescribeHub(axle);
        axle.LocalPosition = position;
        axle.Width = 2f * halfTrack;
        // Grip increases with the slip angle up to a peak and decreases slowly, so that a slide can be caught.
        axle._lateralFrictionCurve = AnimationCurve.Smooth(
            (0f, 0.35f * grip.Bare),
            (0.45f * bestAngle, 0.8f * grip.Bare),
            (bestAngle, grip.Bare),
            (2f * bestAngle, 0.96f * grip.Bare),
            (25f, 0.86f * grip.Bare),
            (90f, 0.72f * grip.Bare)
        );
        axle._startLateralFrictionScale = grip.Start / grip.Bare;
        axle._endLateralFrictionScale = grip.End / grip.Bare;
        axle._startLongitudinalFrictionScale = rollingGrip.Start;
        axle._endLongitudinalFrictionScale = rollingGrip.End;
        axle._frictionScaleAgainstVelocityInKmphCurve = AnimationCurve.Constant(1f);
        axle._brakingSlipRatioCurve = AnimationCurve.Constant(-0.05f);
        axle._startBrakingSlipRatioScale = 0.9f;
        axle._endBrakingSlipRatioScale = 1f;
        DescribeWheel(axle.LeftWheel, new Vector3(-halfTrack, WheelRadius, position));
        DescribeWheel(axle.RightWheel, new Vector3(halfTrack, WheelRadius, position));
    }

    private static void DescribeWheel(Wheel wheel, Vector3 place)
    {
        DescribeHub(wheel);
        wheel.HotSpotLocalPosition = place;
        wheel.SpringStiffnessAtRest = 30000f;
        wheel.SpringStiffnessBias = 1f;
        wheel.BumpDamping = 2800f;
        wheel.ReboundDamping = 4000f;
        wheel.LowerStop = -0.08f;
        // The unloaded length of the spring is only computed correctly for 1. With other values, the car would stand too high or too low.
        wheel.UpperStop = 1f;
        wheel.MaxNormalVelocity = 12f;
        wheel.MaxDamperForce = 100000f;
        wheel.MinAngularVelocityToSlip = 10f;
        wheel.MinDriftCoefficientToSlipLaterally = 0.09f;
        wheel.MinSlipRatioToSlipLongitudinally = 0.3f;
    }

    private static void DescribeHub(Hub hub)
    {
        hub.SetDirection(isPositive: true);
        hub.Mass = hub is Axle ? 90f : 45f;
        hub.Radius = WheelRadius;
        hub.IsBrakingControlEnabled = true;
        hub.IsAbsControlEnabled = true;
    }

    private static void DescribeSituations(CarDynamics car)
    {
        // The wings also create downforce in the air.
        car.AirContext.ExtraGravityCoefficientCurve = AnimationCurve.Smooth((0f, 0.2f), (100f, 0.4f), (250f, 1.4f), (340f, 2f));
        car.NormalContext.StabilityAssistanceCoefficientAgainstVelocityInKmphCurve = AnimationCurve.Linear(
            (0f, 0f),
            (30f, 10f),
            (120f, 6f),
            (300f, 8f)
        );
        car.NormalContext.StabilityAssistanceCoefficientAgainstAbsSteeringControlPositionCurve = AnimationCurve.Constant(1f);

        // Seconds that the player has to return to the track, then seconds in which the car fades in after a reset.
        car.BackOnTrackContext.ActivationTime = 3f;
        car.BackOnTrackContext.DeactivationTime = 1.5f;
        // After a reset, the car stands still. Otherwise, it would roll on in neutral.
        car.BackOnTrackContext.InitialLongitudinalVelocity = 0f;

        // During a contact and shortly afterwards, opponents have more grip, so that a light touch doesn't end their race.
        car.CollisionInvolvingHeroContext.DeactivationTime = car.CollisionInvolvingOpponentsContext.DeactivationTime = 0.5f;
        car.CollisionInvolvingHeroContext.OpponentExtraFrictionScale = 0.2f;
        car.CollisionInvolvingOpponentsContext.ExtraFrictionScale = 0.2f;

        DriftContext drift = car.DriftContext;
        drift.ActivationTime = 0.1f;
        drift.DeactivationTime = 0.3f;
        drift.MinDriftCoefficient = 0.07f;
        drift.UseRearAxleSlipAngle = true;
        drift.CounterSteeringAssistanceCoefficientAgainstVelocityInKmphCurve = AnimationCurve.Linear((0f, 0f), (40f, 3f), (150f, 5f));
        drift.CounterSteeringAssistanceCoefficientAgainstAbsSteeringControlPositionCurve = AnimationCurve.Linear((0f, 0f), (0.3f, 1f));
        drift.AngleOffsetCoefficientAgainstVelocityInKmphCurve = AnimationCurve.Linear((0f, 0f), (30f, 0.6f), (80f, 1f));
        drift.AngleOffsetAgainstSlipAngleInDegCurve = AnimationCurve.Smooth((4f, 0f), (10f, 7f), (20f, 18f), (45f, 40f));

        // Transitions between the different simulations of a car.
        car.RemoteControlLostContext.ActivationTime = 0.3f;
        car.FakeSimulationContext.DeactivationTime = 0.2f;
    }

    private static AnimationCurve RollingGrip(float grip) =>
        AnimationCurve.Smooth(
            (0f, 0.25f * grip),
            (0.025f, 0.8f * grip),
            (0.05f, grip),
            (0.12f, grip),
            (0.3f, 0.94f * grip),
            (1f, 0.82f * grip),
            (5f, 0.76f * grip)
        );

    /// <summary>Creates a curve over the engine's rpm. Each point contains a fraction of <paramref name="value"/>.</summary>
    private static AnimationCurve Shape(float value, params ReadOnlySpan<(float Rpm, float Share)> points)
    {
        var keys = new (float, float)[points.Length];
        for (int i = 0; i < points.Length; i++)
            keys[i] = (points[i].Rpm, points[i].Share * value);
        return AnimationCurve.Smooth(keys);
    }

    /// <summary>Creates a curve that grows with the square of the speed in km/h.</summary>
    private static AnimationCurve BySquare(float valueAt100Kmph)
    {
        const float last = 400f;
        float lastValue = valueAt100Kmph * (last / 100f).Square();
        return new AnimationCurve(new Keyframe(0f, 0f), new Keyframe(last, lastValue, 2f * lastValue / last, 0f));
    }
}
