/*
 * Supports the driver during a drift in two ways, both tuned by curves over speed. While the
 * driver countersteers, an impulse moves the front axle's lateral velocity towards that of the
 * rear axle. In addition, an angle offset that depends on the slip angle is passed to the steering
 * control. SimulateState does both in each active phase, including deactivation, and the offset is
 * set back to zero when the context is disabled or released. The tuning values are part of the
 * description, while the last assistance coefficient is saved with the variables.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Active while the vehicle drifts. Helps with countersteering.</summary>
public class DriftContext(Dynamics dynamics) : BaseContext(dynamics)
{
    /// <summary>
    /// Limit for the share of the axles' velocity difference that is requested in one step, which
    /// matters for long steps or high coefficients.
    /// </summary>
    private const float MaxCounterSteering = 3f;

    private float _minDriftCoefficient = 0.05f;
    private bool _useRearAxleSlipAngle = true;
    private AnimationCurve _counterSteeringAssistanceCoefficientAgainstVelocityInKmphCurve = new();
    private AnimationCurve _counterSteeringAssistanceCoefficientAgainstAbsSteeringControlPositionCurve = new();
    /// <summary>
    /// Result of the last evaluation of the two curves above. It keeps its value in steps without
    /// countersteering.
    /// </summary>
    private float _counterSteeringAssistanceCoefficient;
    private AnimationCurve _angleOffsetCoefficientAgainstVelocityInKmphCurve = new();
    private AnimationCurve _angleOffsetAgainstSlipAngleInDegCurve = new();
    /// <summary>
    /// Kept in degrees, as the curves give it. The steering control gets radians through
    /// AngleOffset.
    /// </summary>
    private float _angleOffsetInDeg;

    /// <summary>Minimum drift for the context to be active. 1 means that the vehicle slides sideways.</summary>
    public float MinDriftCoefficient
    {
        get => _minDriftCoefficient;
        set => _minDriftCoefficient = value;
    }

    /// <summary>Whether to use the slip angle of the rear axle instead of the whole car's.</summary>
    public bool UseRearAxleSlipAngle
    {
        get => _useRearAxleSlipAngle;
        set => _useRearAxleSlipAngle = value;
    }

    public AnimationCurve CounterSteeringAssistanceCoefficientAgainstVelocityInKmphCurve
    {
        set => _counterSteeringAssistanceCoefficientAgainstVelocityInKmphCurve = value;
    }

    public AnimationCurve CounterSteeringAssistanceCoefficientAgainstAbsSteeringControlPositionCurve
    {
        set => _counterSteeringAssistanceCoefficientAgainstAbsSteeringControlPositionCurve = value;
    }

    public AnimationCurve AngleOffsetCoefficientAgainstVelocityInKmphCurve
    {
        set => _angleOffsetCoefficientAgainstVelocityInKmphCurve = value;
    }

    public AnimationCurve AngleOffsetAgainstSlipAngleInDegCurve
    {
        set => _angleOffsetAgainstSlipAngleInDegCurve = value;
    }

    /// <summary>Additional steering angle during a drift, in radians.</summary>
    public float AngleOffset => _angleOffsetInDeg * Constants.DegToRad;

    /// <summary>
    /// The absolute value makes drifts to both sides count. With the default of 0.05, coefficients
    /// of 0.06 and -0.06 are slides and 0.03 is not. Vehicles that are controlled remotely or have
    /// extracted data are excluded.
    /// </summary>
    private bool IsSliding =>
        !_dynamics.HasDataExtracted && !_dynamics.IsControlledRemotely && MathF.Abs(_dynamics.DriftCoefficient) >= _minDriftCoefficient;

    public override bool IsActivatable() => base.IsActivatable() && IsSliding;

    /// <summary>
    /// The same threshold ends the drift, unless the deactivation is forced, which works even while
    /// the car still slides.
    /// </summary>
    public override bool IsDeactivatable() => base.IsDeactivatable() && (IsDeactivationForced || !IsSliding);

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state))
            return false;
        // The steering control holds the last offset it was given. Without this reset, the wheels
        // would stay turned after the drift.
        if (state == ContextState.Disabled)
            SetAngleOffset(0f);
        return true;
    }

    protected override void Release() => SetAngleOffset(0f);

    /// <summary>
    /// Evaluates the curves for a standing car with centred steering, so that no coefficient from
    /// the earlier speed remains.
    /// </summary>
    public override void ClearVelocity() => UpdateCounterSteeringAssistanceCoefficient(0f, 0f);

    protected override void SimulateActivationState(float deltaTime) => SimulateState(deltaTime);

    protected override void SimulateActivatedState(float deltaTime) => SimulateState(deltaTime);

    protected override void SimulateDeactivationState(float deltaTime) => SimulateState(deltaTime);

    private void SimulateState(float deltaTime)
    {
        // Longitudinal speed keeps its sign, so the curves get negative values when the car moves
        // backwards.
        float velocityInKmph = _dynamics.LongitudinalVelocity * Constants.MpsToKmph;
        // The outcome doesn't matter here: the angle offset below is updated with or without an
        // impulse.
        if (_dynamics.SteeringControl.IsCounterSteering)
            TryApplyCounterSteeringImpulse(deltaTime, velocityInKmph);

        float slipAngleInDeg = _useRearAxleSlipAngle ? CarDynamics.FourWheelElement.RearAxle.SlipAngleInDeg : _dynamics.SlipAngleInDeg;
        // The curve gets the absolute slip angle and the sign is multiplied back in, so one curve
        // serves both sides. A slip angle of -20 degrees, a speed coefficient of 0.5 and a curve
        // value of 8 give -4 degrees.
        SetAngleOffset(
            Maths.Sign(slipAngleInDeg)
                * _angleOffsetCoefficientAgainstVelocityInKmphCurve.Evaluate(velocityInKmph)
                * _angleOffsetAgainstSlipAngleInDegCurve.Evaluate(MathF.Abs(slipAngleInDeg))
        );
    }

    /// <summary>Pushes the front axle in the direction in which the rear axle slides.</summary>
    private bool TryApplyCounterSteeringImpulse(float deltaTime, float velocityInKmph)
    {
        Axle front = CarDynamics.FourWheelElement.FrontAxle;
        Axle rear = CarDynamics.FourWheelElement.RearAxle;
        // Helps only if the rear slides at least as fast as the front. This also ensures that the
        // difference below has the sign of the rear velocity: -5 at the rear and 2 at the front
        // give -7.
        if (MathF.Abs(rear.LateralVelocity) < MathF.Abs(front.LateralVelocity))
            return false;
        UpdateCounterSteeringAssistanceCoefficient(velocityInKmph, MathF.Abs(_dynamics.SteeringControl.Position));
        if (_counterSteeringAssistanceCoefficient == 0f)
            return false;
        // Multiplying by the step's duration makes the help largely independent of the step rate.
        // A coefficient of 20 and a step of 0.02 s give a share of 0.4, so a difference of 3 m/s
        // requests a change of 1.2 m/s.
        float share = MathF.Min(MaxCounterSteering, _counterSteeringAssistanceCoefficient * deltaTime);
        return front.TryApplyLateralConstraint(share * (rear.LateralVelocity - front.LateralVelocity), true, out _, out _, -1f, 1f);
    }

    private void SetAngleOffset(float angleOffsetInDeg)
    {
        // The field must be set first, as AngleOffset converts it to radians for the next line.
        _angleOffsetInDeg = angleOffsetInDeg;
        _dynamics.SteeringControl.AngleOffset = AngleOffset;
    }

    private void UpdateCounterSteeringAssistanceCoefficient(float velocityInKmph, float absSteeringControlPosition) =>
        _counterSteeringAssistanceCoefficient = MathF.Max(
            0f,
            _counterSteeringAssistanceCoefficientAgainstVelocityInKmphCurve.Evaluate(velocityInKmph)
                * _counterSteeringAssistanceCoefficientAgainstAbsSteeringControlPositionCurve.Evaluate(absSteeringControlPosition)
        );

    public override void SerializeDescription(SerializationWriter writer)
    {
        base.SerializeDescription(writer);
        // The order of these values is the format. DeserializeDescription must read them in the
        // same order, so a new value has to be added at the same place in both methods.
        writer.Write(_minDriftCoefficient);
        writer.Write(_useRearAxleSlipAngle);
        writer.WriteObject(_counterSteeringAssistanceCoefficientAgainstVelocityInKmphCurve);
        writer.WriteObject(_counterSteeringAssistanceCoefficientAgainstAbsSteeringControlPositionCurve);
        writer.WriteObject(_angleOffsetCoefficientAgainstVelocityInKmphCurve);
        writer.WriteObject(_angleOffsetAgainstSlipAngleInDegCurve);
    }

    public override void DeserializeDescription(SerializationReader reader)
    {
        base.DeserializeDescription(reader);
        _minDriftCoefficient = reader.ReadFinite();
        _useRearAxleSlipAngle = reader.ReadBoolean();
        // Replaces the curve objects, so a curve that was assigned through a setter before loading
        // is no longer used.
        _counterSteeringAssistanceCoefficientAgainstVelocityInKmphCurve = reader.ReadCurve();
        _counterSteeringAssistanceCoefficientAgainstAbsSteeringControlPositionCurve = reader.ReadCurve();
        _angleOffsetCoefficientAgainstVelocityInKmphCurve = reader.ReadCurve();
        _angleOffsetAgainstSlipAngleInDegCurve = reader.ReadCurve();
    }

    public override void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start DriftContext -----");
        base.WriteDescriptionFile(fileWriter);
        Utils.Write(fileWriter, "MinDriftCoefficient", _minDriftCoefficient);
        Utils.Write(fileWriter, "UseRearAxleSlipAngle", _useRearAxleSlipAngle);
        Utils.Write(
            fileWriter,
            "CounterSteeringAssistanceCoefficientAgainstVelocityInKmphCurve",
            _counterSteeringAssistanceCoefficientAgainstVelocityInKmphCurve
        );
        Utils.Write(
            fileWriter,
            "CounterSteeringAssistanceCoefficientAgainstAbsSteeringControlPositionCurve",
            _counterSteeringAssistanceCoefficientAgainstAbsSteeringControlPositionCurve
        );
        Utils.Write(fileWriter, "AngleOffsetCoefficientAgainstVelocityInKmphCurve", _angleOffsetCoefficientAgainstVelocityInKmphCurve);
        Utils.Write(fileWriter, "AngleOffsetAgainstSlipAngleInDegCurve", _angleOffsetAgainstSlipAngleInDegCurve);
        fileWriter.WriteLine("------ End DriftContext ------");
    }

    public override void SerializeVariables(SerializationWriter writer)
    {
        base.SerializeVariables(writer);
        // Saved as running state, because it is recalculated only while the driver countersteers
        // and can't be derived from the description alone.
        writer.Write(_counterSteeringAssistanceCoefficient);
    }

    public override void DeserializeVariables(SerializationReader reader)
    {
        base.DeserializeVariables(reader);
        _counterSteeringAssistanceCoefficient = reader.ReadSingle();
    }
}
