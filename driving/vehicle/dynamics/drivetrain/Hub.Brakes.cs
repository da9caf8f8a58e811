/*
 * Changes a hub's rotation through the engine's torque and the brakes. SimulateBrakingControl
 * picks a case by priority (handbrake, locked transmission, then brakes or free rolling) and lets
 * the driving aids correct the last one. The flag passed to SetAngularVelocity matters later:
 * TrySimulateLongitudinalFrictionImpulse keeps a held hub's rotation and lets the tyre's impulse
 * change a released one.
 */
namespace Zorvik.Vehicle;

/// <summary>Effect of the engine, the brakes and the driving aids on a hub's rotation.</summary>
public abstract partial class Hub
{
    public void SimulateEngine(float timeStep)
    {
        if (!IsDriven)
            return;
        float torque = _drivenCoefficient * AxleShaft!.Ratio * _dynamics.Engine.GetTorque();
        // 300 N m for 0.01 s on an inertia of 1.5 adds 2 rad/s.
        SetAngularVelocity(_angularVelocity + torque * timeStep * InvInertia, isAngularVelocityControlled: false);
    }

    public void SimulateBrakingControl()
    {
        BrakingControl brakes = _dynamics.BrakingControl;
        if (IsHandBrakeEnabled && brakes.IsHandBrakeActive)
        {
            SimulateHandBrake();
            return;
        }
        if (_dynamics.IsDeactivated || brakes.IsTransmissionLocked)
        {
            SetAngularVelocity(0f, isAngularVelocityControlled: true);
            return;
        }
        if (brakes.Position != 0f && IsBrakingControlEnabled)
        {
            // At 20 m/s and a radius of 0.5 m, a slip ratio of -0.1 gives 0.9 * 20 / 0.5 = 36
            // rad/s, where rolling needs 40.
            SetSlipRatio(brakes.Position * _brakingSlipRatio, isAngularVelocityControlled: true);
            if (IsAbsControlEnabled && brakes.IsAbsControlActive())
                SimulateAbsControl();
        }
        else if (IsFree)
        {
            // Hubs that aren't free keep their velocity here, so the engine's effect isn't
            // overwritten.
            SetSlipRatio(0f, isAngularVelocityControlled: false);
        }
        if (IsTractionControlEnabled && brakes.IsTractionControlActive())
            SimulateTractionControl();
    }

    /// <summary>Brakes the hub with the handbrake, which never reverses its rotation.</summary>
    public void SimulateHandBrake()
    {
        float target = GetAngularVelocityFromSlipRatio(_dynamics.BrakingControl.HandBrakeSlipRatio);
        // A target of 0 is accepted whatever the current direction, so the hub can lock.
        if (target == 0f || HasSameDirectionAs(target))
            SetAngularVelocity(target, isAngularVelocityControlled: true);
    }

    /// <summary>Releases a braked hub that turns too slowly.</summary>
    public void SimulateAbsControl()
    {
        float target = GetAngularVelocityFromSlipRatio(_dynamics.BrakingControl.AbsControlSlipRatio);
        // With a target of 36 rad/s, a hub at 32 is raised and released, and one at 38 stays as it
        // is.
        if (!HasSameDirectionAs(target) || MathF.Abs(target) <= MathF.Abs(_angularVelocity))
            return;
        _dynamics.BrakingControl.IsAbsControlApplied = true;
        SetAngularVelocity(target, isAngularVelocityControlled: false);
    }

    /// <summary>Slows down a spinning hub.</summary>
    public void SimulateTractionControl()
    {
        float target = GetAngularVelocityFromSlipRatio(_dynamics.BrakingControl.TractionControlSlipRatio);
        if (!HasSameDirectionAs(target) || MathF.Abs(target) >= MathF.Abs(_angularVelocity))
            return;
        _dynamics.BrakingControl.IsTractionControlApplied = true;
        SetAngularVelocity(target, isAngularVelocityControlled: false);
    }

    private bool HasSameDirectionAs(float angularVelocity) => Maths.Sign(angularVelocity) == Maths.Sign(_angularVelocity);
}
