namespace Zorvik.Vehicle;

/// <summary>Updates the chassis in each stage of a car's simulation.</summary>
public partial class CarDynamics
{
    // Damping of a car with simplified simulation, which keeps it firmly on the road.
    private const float VerticalDamping = 10000f;
    private const float PitchDamping = 20000f;

    /// <summary>Distance from the camera beyond which the wheels aren't moved, in metres.</summary>
    private const float MaxWheelDistanceFromCamera = 50f;

    public override void UpdateGround(float deltaTime)
    {
        if (IsSimulationModeNormal)
        {
            FourWheelElement.UpdateGround(deltaTime, SimulationMode);
            Plane ground = FourWheelElement.GetAverageGround();
            base.ForceGround(ground.Normal, ground.Distance);
            return;
        }
        // During a measurement, keep the plane that was set with `ForceGround`.
        if (!HasDataExtracted || !IsGroundForced)
            base.UpdateGround(deltaTime);
        FourWheelElement.ForceGround(Ground.Normal, Ground.Distance);
    }

    public override void ForceGround(Vector3 normal, float distance)
    {
        base.ForceGround(normal, distance);
        FourWheelElement.ForceGround(Ground.Normal, Ground.Distance);
    }

    /// <summary>Updates the impulse of the weight, and the springs, which carry the weight.</summary>
    public override void UpdateWeightImpulse()
    {
        base.UpdateWeightImpulse();
        FourWheelElement?.UpdateSpringForcesAtRest();
    }

    protected override void _PreSimulationUpdate()
    {
        base._PreSimulationUpdate();
        FourWheelElement.PreSimulationUpdate();
    }

    protected override void PreSimulate(float deltaTime)
    {
        base.PreSimulate(deltaTime);
        FourWheelElement.PreSimulate(deltaTime);
    }

    protected override void PreSimulateStep(float timeStep)
    {
        base.PreSimulateStep(timeStep);
        FourWheelElement.UpdateSteeringAngles();
    }

    protected override void SimulateStep(float timeStep)
    {
        base.SimulateStep(timeStep);
        if (IsActive)
        {
            FourWheelElement.Simulate(timeStep);
            if (IsSimulationModeSimplified && IsOnGround)
                SimulateSimplified(timeStep);
        }
        else
        {
            FourWheelElement.ClearVelocity();
        }
        if (IsSimulationModeNormal)
            Engine.Simulate(timeStep);
    }

    protected override void PostSimulate(float deltaTime)
    {
        base.PostSimulate(deltaTime);
        FourWheelElement.PostSimulate(deltaTime);
        RecordMotion();
    }

    protected override void UpdatePosition()
    {
        base.UpdatePosition();
        FourWheelElement.UpdatePosition();
    }

    protected override void UpdateRotation()
    {
        base.UpdateRotation();
        FourWheelElement.UpdateRotation();
    }

    protected override void UpdateTransform()
    {
        base.UpdateTransform();
        FourWheelElement.UpdateTransform();
    }

    protected override void OnTransformComponentUpdated()
    {
        base.OnTransformComponentUpdated();
        if (IsVisible && DistanceFromCamera.IsContained(-LocalBounds.Extents.Z, MaxWheelDistanceFromCamera))
            FourWheelElement.UpdateSceneObjectsTransform(VisibleSide);
    }

    /// <summary>Moves the car without simulating the engine and the tyres. The acceleration comes from earlier measurements of the car.</summary>
    private void SimulateSimplified(float timeStep)
    {
        if (IsBrakingControlForced || (HasObstacleAhead && BrakingControl.PedalPosition == 0f))
        {
            LongitudinalVelocity = 0f;
            return;
        }
        float acceleration = HasDataExtracted
            ? Analyzer.EstimateLongitudinalAcceleration(Engine.PedalPosition, BrakingControl.PedalPosition)
            : Analyzer.EstimateLongitudinalAcceleration();
        LongitudinalVelocity += acceleration * timeStep;
        TryApplyAnisotropicDampingImpulse(VerticalDamping, timeStep, UpVector, 0f, Vector3.Zero, 0f, 1f);
        ApplyAngularDampingImpulse(PitchDamping, Vector3.Right, timeStep, 1f);
    }
}
