namespace Zorvik.Vehicle;

/// <summary>On while vehicles touch each other. A knock turns them less, and their tyres may hold more or less than usual.</summary>
public abstract class CollisionInvolvingContext(Dynamics dynamics) : BaseContext(dynamics)
{
    /// <summary>How much harder than usual a touched vehicle is to turn.</summary>
    protected const float RaisedInertia = 100f;

    /// <summary>The vehicle touches, or is touched, in the way that this context is about.</summary>
    protected abstract bool IsTouching { get; }

    private bool IsInvolved => !_dynamics.HasDataExtracted && !_dynamics.IsControlledRemotely && IsTouching;

    public override bool IsActivatable() => base.IsActivatable() && IsInvolved;
    public override bool IsDeactivatable() => base.IsDeactivatable() && !IsInvolved;

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state)) return false;
        if (state == ContextState.Deactivation) SetInertia(1f);
        else if (state == ContextState.Disabled) SetExtraLateralFrictionScale(0f);
        return true;
    }

    protected override void Release()
    {
        SetInertia(1f);
        SetExtraLateralFrictionScale(0f);
    }

    public override void ClearVelocity()
    {
    }

    protected void SetInertia(float coefficient)
    {
        if (_dynamics.RigidBodyInertiaTensorCoefficients.X != coefficient)
            _dynamics.RigidBodyInertiaTensorCoefficients = Vector3.One * coefficient;
    }

    /// <summary>Changes the tyres' grip sideways for this step only. Vehicles without wheels have none.</summary>
    protected void SetExtraLateralFrictionScale(float scale)
    {
        if (_dynamics is not CarDynamics { FourWheelElement: { } chassis }) return;
        chassis.FrontAxle.OneStepExtraLateralFrictionScale = chassis.RearAxle.OneStepExtraLateralFrictionScale = scale;
    }
}
