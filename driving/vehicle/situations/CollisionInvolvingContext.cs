namespace Zorvik.Vehicle;

/// <summary>Base of the contexts for a vehicle's contact with another vehicle or a wall.</summary>
public abstract class CollisionInvolvingContext(Dynamics dynamics) : BaseContext(dynamics)
{
    /// <summary>Factor for the inertia of a vehicle during a contact.</summary>
    protected const float RaisedInertia = 100f;

    /// <summary>Whether the vehicle has a contact for which this context is responsible.</summary>
    protected abstract bool IsTouching { get; }

    private bool IsInvolved => !_dynamics.HasDataExtracted && !_dynamics.IsControlledRemotely && IsTouching;

    public override bool IsActivatable() => base.IsActivatable() && IsInvolved;

    public override bool IsDeactivatable() => base.IsDeactivatable() && !IsInvolved;

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state))
            return false;
        if (state == ContextState.Deactivation)
            SetInertia(1f);
        else if (state == ContextState.Disabled)
            SetExtraLateralFrictionScale(0f);
        return true;
    }

    protected override void Release()
    {
        SetInertia(1f);
        SetExtraLateralFrictionScale(0f);
    }

    public override void ClearVelocity() { }

    protected void SetInertia(float coefficient)
    {
        if (_dynamics.RigidBodyInertiaTensorCoefficients.X != coefficient)
            _dynamics.RigidBodyInertiaTensorCoefficients = Vector3.One * coefficient;
    }

    /// <summary>Changes the lateral friction of the tyres for this step only.</summary>
    protected void SetExtraLateralFrictionScale(float scale)
    {
        if (_dynamics is not CarDynamics { FourWheelElement: { } chassis })
            return;
        chassis.RearAxle.OneStepExtraLateralFrictionScale = scale;
        chassis.FrontAxle.OneStepExtraLateralFrictionScale = scale;
    }
}
