/*
 * Damps the yaw of a drifting car and sets its extra gravity on each simulated step. Activation,
 * activated and deactivation states all run the same SimulateState, so the effect isn't faded in
 * or out here. A step first refreshes the shared assistance coefficient from two curves, then
 * scales the damping impulse with it. The curves come from the setters or from
 * DeserializeDescription.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Active while the vehicle is on the ground. Sets the additional gravity, and stabilises a drifting car.</summary>
public class NormalContext(Dynamics dynamics) : BaseContext(dynamics)
{
    /// <summary>
    /// Converts the product of the three coefficients to damping: 0.5 * 0.8 * 1 = 0.4 gives 400.
    /// </summary>
    private const float DampingPerCoefficient = 1000f;
    private const float MaxDampingScale = 1.5f;

    private AnimationCurve _stabilityAssistanceCoefficientAgainstVelocityInKmphCurve = new();
    private AnimationCurve _stabilityAssistanceCoefficientAgainstAbsSteeringControlPositionCurve = new();
    /// <summary>
    /// Product of both curves, at least 0. It keeps its last value while the assistance is switched
    /// off.
    /// </summary>
    private float _stabilityAssistanceCoefficient;
    private float _extraGravityCoefficient;

    public AnimationCurve StabilityAssistanceCoefficientAgainstVelocityInKmphCurve
    {
        set => _stabilityAssistanceCoefficientAgainstVelocityInKmphCurve = value;
    }

    public AnimationCurve StabilityAssistanceCoefficientAgainstAbsSteeringControlPositionCurve
    {
        set => _stabilityAssistanceCoefficientAgainstAbsSteeringControlPositionCurve = value;
    }

    /// <summary>Additional gravity on the ground, as a fraction of the normal one.</summary>
    public float ExtraGravityCoefficient
    {
        get => _extraGravityCoefficient;
        // Negative values become 0, so this setting can't reduce gravity.
        set => _extraGravityCoefficient = MathF.Max(0f, value);
    }

    public override bool IsActivatable() => base.IsActivatable() && !_dynamics.IsTimeLocked && !_dynamics.IsOnAir;

    /// <summary>
    /// Mirrors IsActivatable: taking off or locking the time ends the context, and a forced
    /// deactivation also ends it on the ground.
    /// </summary>
    public override bool IsDeactivatable() =>
        base.IsDeactivatable() && (IsDeactivationForced || _dynamics.IsTimeLocked || _dynamics.IsOnAir);

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state))
            return false;
        // Runs only after the base accepted the change, so a refused activation leaves the ground
        // collision setting untouched.
        if (state == ContextState.Activation)
            _dynamics.DisableGroundCollision(true);
        return true;
    }

    /// <summary>
    /// Evaluates the curves for a standing car with straight steering, so that no coefficient from
    /// the previous drive remains. The car's own velocity isn't changed here.
    /// </summary>
    public override void ClearVelocity() => UpdateStabilityAssistanceCoefficient(0f, 0f);

    protected override void SimulateActivationState(float deltaTime) => SimulateState(deltaTime);

    protected override void SimulateActivatedState(float deltaTime) => SimulateState(deltaTime);

    protected override void SimulateDeactivationState(float deltaTime) => SimulateState(deltaTime);

    private void SimulateState(float deltaTime)
    {
        // The result is ignored on purpose, because the extra gravity must be set even if no
        // impulse was applied.
        TryApplyStabilityImpulse(deltaTime);
        _dynamics.ExtraGravityCoefficient = _extraGravityCoefficient;
    }

    /// <summary>Reduces the yaw velocity of a drifting car. Returns whether it was changed.</summary>
    public bool TryApplyStabilityImpulse(float deltaTime)
    {
        if (!_dynamics.HasStabilityAssistance)
            return false;
        // The speed keeps its sign, so reversing evaluates the curve at a negative value: -10 m/s
        // becomes -36 km/h. The steering position is absolute, so left and right count the same.
        UpdateStabilityAssistanceCoefficient(
            _dynamics.LongitudinalVelocity * Constants.MpsToKmph,
            MathF.Abs(_dynamics.SteeringControl.Position)
        );
        // A factor of 0 is enough to cancel the impulse, for example when the drift context's
        // activation coefficient is 0.
        float coefficient =
            _dynamics.DriftContext.ActivationCoefficient * _stabilityAssistanceCoefficient * _dynamics.StabilityAssistanceCoefficient;
        if (coefficient == 0f)
            return false;
        _dynamics.ApplyAngularDampingImpulse(coefficient * DampingPerCoefficient, Vector3.Up, deltaTime, MaxDampingScale);
        return true;
    }

    /// <summary>
    /// The product is limited, not the single curve values: 1.2 * -0.5 = -0.6 becomes 0.
    /// </summary>
    private void UpdateStabilityAssistanceCoefficient(float velocityInKmph, float absSteeringControlPosition) =>
        _stabilityAssistanceCoefficient = MathF.Max(
            0f,
            _stabilityAssistanceCoefficientAgainstVelocityInKmphCurve.Evaluate(velocityInKmph)
                * _stabilityAssistanceCoefficientAgainstAbsSteeringControlPositionCurve.Evaluate(absSteeringControlPosition)
        );

    public override void SerializeDescription(SerializationWriter writer)
    {
        base.SerializeDescription(writer);
        // DeserializeDescription must read the curves in this order. Both have the same type, so a
        // swap would go unnoticed.
        writer.WriteObject(_stabilityAssistanceCoefficientAgainstVelocityInKmphCurve);
        writer.WriteObject(_stabilityAssistanceCoefficientAgainstAbsSteeringControlPositionCurve);
    }

    public override void DeserializeDescription(SerializationReader reader)
    {
        base.DeserializeDescription(reader);
        _stabilityAssistanceCoefficientAgainstVelocityInKmphCurve = reader.ReadCurve();
        _stabilityAssistanceCoefficientAgainstAbsSteeringControlPositionCurve = reader.ReadCurve();
    }

    public override void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start NormalContext -----");
        base.WriteDescriptionFile(fileWriter);
        Utils.Write(
            fileWriter,
            "StabilityAssistanceCoefficientAgainstVelocityInKmphCurve",
            _stabilityAssistanceCoefficientAgainstVelocityInKmphCurve
        );
        Utils.Write(
            fileWriter,
            "StabilityAssistanceCoefficientAgainstAbsSteeringControlPositionCurve",
            _stabilityAssistanceCoefficientAgainstAbsSteeringControlPositionCurve
        );
        fileWriter.WriteLine("------ End NormalContext ------");
    }

    public override void SerializeVariables(SerializationWriter writer)
    {
        base.SerializeVariables(writer);
        writer.Write(_stabilityAssistanceCoefficient);
    }

    public override void DeserializeVariables(SerializationReader reader)
    {
        // The base part comes first, as in SerializeVariables. Otherwise, the reader would take
        // the wrong bytes for the coefficient.
        base.DeserializeVariables(reader);
        _stabilityAssistanceCoefficient = reader.ReadSingle();
    }
}
