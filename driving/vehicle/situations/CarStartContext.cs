namespace Zorvik.Vehicle;

/// <summary>The start of a car. Applies the bonus or penalty for the start to the engine's torque and to the grip of the driven axles.</summary>
public class CarStartContext(Dynamics dynamics) : BaseStartContext(dynamics)
{
    public override void ApplyExtraScaleValues()
    {
        _dynamics.Engine.OneStepExtraTorqueScale = EngineExtraTorqueScale;
        Apply(CarDynamics.FourWheelElement.FrontAxle);
        Apply(CarDynamics.FourWheelElement.RearAxle);
    }

    protected override void SimulateActivationState(float deltaTime) { }

    protected override void SimulateActivatedState(float deltaTime) { }

    protected override void SimulateDeactivationState(float deltaTime) { }

    private void Apply(Axle axle)
    {
        if (!axle.IsDriven)
            return;
        axle.OneStepExtraLateralFrictionScale += ExtraFrictionScale;
        axle.OneStepExtraLongitudinalFrictionScale += ExtraFrictionScale;
    }
}
