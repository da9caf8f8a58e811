/*
 * Adds gravity, roll correction and rotation damping to a vehicle in the air, and records on it
 * whether it is jumping or landing. The base class drives the states: its Simulate method reaches
 * SimulateState during activation and while activated, then tests IsDeactivatable, so ground
 * contact ends the effect after that step. The results are written to the shared Dynamics object.
 * TrySetState therefore takes them back on a normal ending, and Release does so on a restart or
 * stop.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Active while the vehicle isn't on the ground. Increases gravity, and turns the vehicle so that it lands on its wheels.</summary>
public class AirContext(Dynamics dynamics) : BaseContext(dynamics)
{
    /// <summary>Roll angle with the fastest correction, in radians above the minimum angle.</summary>
    private const float FullExcessAngle = 1.57f;

    /// <summary>
    /// Limits for the vertical component of the car's up vector. An upright car's rotation isn't damped. A tilted car's rotation is damped
    /// completely.
    /// </summary>
    private const float UprightUp = 1f;
    private const float TiltedUp = 0.8f;

    private AnimationCurve _extraGravityCoefficientCurve = new();
    private float _extraGravityCoefficient;
    private float _extraGravityCoefficientWhenCollidingWall = 3f;
    private float _opponentExtraGravityCoefficient;
    /// <summary>
    /// Damping at or below TiltedUp. It falls to 0 at UprightUp, so an up component of 0.9 gives
    /// half of it.
    /// </summary>
    private float _angularDamping = 1000000f;
    /// <summary>
    /// Roll angles up to this many radians aren't corrected.
    /// </summary>
    private float _minAngleToGroundToActivateRestore = 0.5f;
    private float _minRotationSpeedToRestoreRoll = 0.8f;
    private float _maxRotationSpeedToRestoreRoll = 1.6f;

    /// <summary>Additional gravity in the air, depending on the speed in km/h.</summary>
    public AnimationCurve ExtraGravityCoefficientCurve
    {
        set => _extraGravityCoefficientCurve = value;
    }

    /// <summary>Additional gravity while the car touches a wall, so that it doesn't climb the wall.</summary>
    public float ExtraGravityCoefficientWhenCollidingWall
    {
        get => _extraGravityCoefficientWhenCollidingWall;
        set => _extraGravityCoefficientWhenCollidingWall = MathF.Max(0f, value);
    }

    public float OpponentExtraGravityCoefficient
    {
        get => _opponentExtraGravityCoefficient;
        set => _opponentExtraGravityCoefficient = MathF.Max(0f, value);
    }

    private bool IsUnavailable => _dynamics.HasDataExtracted || _dynamics.IsControlledRemotely;

    public override void Start()
    {
        base.Start();
        // The base class calls Release only for an active context, so the value is also cleared
        // here for a disabled or new one.
        _dynamics.ExtraGravityCoefficient = 0f;
    }

    /// <summary>
    /// The base class also allows this during the deactivation, so a car that bounces off the
    /// ground becomes active again without being disabled first.
    /// </summary>
    public override bool IsActivatable() => base.IsActivatable() && !IsUnavailable && !_dynamics.IsOnGround;

    public override bool IsDeactivatable() => base.IsDeactivatable() && (IsDeactivationForced || IsUnavailable || _dynamics.IsOnGround);

    public override bool TrySetState(ContextState state)
    {
        // Repeating a state must not run the code below: a second Deactivation would clear
        // IsLanding, because IsJumping is already false by then.
        if (!base.TrySetState(state))
            return false;
        if (state == ContextState.Deactivation)
        {
            // Must be read before IsJumping is cleared. Only a car that was far from the ground
            // counts as landing, not one after a small hop.
            _dynamics.IsLanding = _dynamics.IsJumping;
            _dynamics.IsJumping = false;
            _dynamics.ExtraGravityCoefficient = 0f;
            _dynamics.RollVelocity = 0f;
        }
        else if (state == ContextState.Disabled)
        {
            _dynamics.IsLanding = false;
            // Undoes the body's ground collision that SimulateState may have enabled. It stays
            // enabled during the deactivation, while the car lands.
            _dynamics.DisableGroundCollision(true);
            _dynamics.RollVelocity = 0f;
        }
        return true;
    }

    /// <summary>
    /// The base class then sets the disabled state directly, without TrySetState, so the clean-up
    /// there doesn't run.
    /// </summary>
    protected override void Release()
    {
        _dynamics.IsLanding = false;
        _dynamics.IsJumping = false;
        _dynamics.ExtraGravityCoefficient = 0f;
        _dynamics.DisableGroundCollision(true);
    }

    /// <summary>
    /// Uses the curve's value at standstill, which needn't be 0.
    /// </summary>
    public override void ClearVelocity() => UpdateExtraGravityCoefficient(0f);

    protected override void SimulateActivationState(float deltaTime) => SimulateState(deltaTime);

    protected override void SimulateActivatedState(float deltaTime) => SimulateState(deltaTime);

    /// <summary>
    /// The effects were already cleared on entering this state. Only the base class's timer still
    /// runs, and IsLanding keeps its value until it expires.
    /// </summary>
    protected override void SimulateDeactivationState(float deltaTime) { }

    private void SimulateState(float deltaTime)
    {
        // A car that is far from the ground may land on its body, so let the body collide with the ground.
        if (_dynamics.IsFarFromGround)
        {
            if (_dynamics.IsGroundCollisionIgnored)
                _dynamics.DisableGroundCollision(false);
            _dynamics.IsJumping = true;
        }
        UpdateExtraGravityCoefficient(MathF.Abs(_dynamics.LongitudinalVelocity) * Constants.MpsToKmph);
        // Assigned anew in each step, so that the parts don't accumulate. With 1 from the curve, a
        // hero car touching a wall gets 1 + 3 = 4 by default.
        _dynamics.ExtraGravityCoefficient =
            _extraGravityCoefficient
            + (_dynamics.Collider.IsCollidingWall ? _extraGravityCoefficientWhenCollidingWall : 0f)
            + (_dynamics.IsHero ? 0f : _opponentExtraGravityCoefficient);
        _dynamics.RollVelocity = GetRestoringRollVelocity(_dynamics.GetRollAngleRelativeToGround(), deltaTime);
        float damping = Utils.ClampedIntervalLerp(_dynamics.UpVector.Y, TiltedUp, UprightUp, _angularDamping, 0f);
        _dynamics.ApplyAngularDampingImpulse(damping, deltaTime, 1f);
    }

    /// <summary>Returns the speed at which a roll angle is corrected, in radians per second.</summary>
    internal float GetRestoringRollVelocity(float rollAngle, float deltaTime)
    {
        // With the defaults, a roll of 1 rad has an excess of 0.5, which gives a rate of about 0.8
        // + 0.8 * 0.5 / 1.57 = 1.05 rad/s.
        float excess = MathF.Abs(rollAngle) - _minAngleToGroundToActivateRestore;
        if (excess <= 0f)
            return 0f;
        float rate = Utils.ClampedIntervalLerp(excess, 0f, FullExcessAngle, _minRotationSpeedToRestoreRoll, _maxRotationSpeedToRestoreRoll);
        // The first limit prevents overshooting the minimum angle: an excess of 0.005 in a step of
        // 0.01 s gives 0.5 rad/s instead of 0.8. The sign turns the car against its roll.
        return -MathF.Min(excess / deltaTime, rate) * Maths.Sign(rollAngle);
    }

    private void UpdateExtraGravityCoefficient(float absVelocityInKmph) =>
        _extraGravityCoefficient = MathF.Max(0f, _extraGravityCoefficientCurve.Evaluate(absVelocityInKmph));

    public override void SerializeDescription(SerializationWriter writer)
    {
        base.SerializeDescription(writer);
        // DeserializeDescription must read the values in this same order, after those of the base
        // class.
        writer.WriteObject(_extraGravityCoefficientCurve);
        writer.Write(_angularDamping);
        writer.Write(_minAngleToGroundToActivateRestore);
        writer.Write(_minRotationSpeedToRestoreRoll);
        writer.Write(_maxRotationSpeedToRestoreRoll);
    }

    public override void DeserializeDescription(SerializationReader reader)
    {
        base.DeserializeDescription(reader);
        _extraGravityCoefficientCurve = reader.ReadCurve();
        _angularDamping = reader.ReadFinite();
        _minAngleToGroundToActivateRestore = MathF.Max(0f, reader.ReadFinite());
        // A negative speed would reverse the correction and increase the roll.
        _minRotationSpeedToRestoreRoll = MathF.Max(0f, reader.ReadFinite());
        _maxRotationSpeedToRestoreRoll = MathF.Max(0f, reader.ReadFinite());
    }

    public override void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start AirContext -----");
        base.WriteDescriptionFile(fileWriter);
        Utils.Write(fileWriter, "ExtraGravityCoefficientCurve", _extraGravityCoefficientCurve);
        Utils.Write(fileWriter, "AngularDamping", _angularDamping);
        fileWriter.WriteLine("------ End AirContext ------");
    }

    public override void SerializeVariables(SerializationWriter writer)
    {
        base.SerializeVariables(writer);
        // Only the part that depends on the speed is stored. SimulateState adds those for walls
        // and opponents again in each step.
        writer.Write(_extraGravityCoefficient);
    }

    public override void DeserializeVariables(SerializationReader reader)
    {
        base.DeserializeVariables(reader);
        _extraGravityCoefficient = reader.ReadSingle();
    }
}
