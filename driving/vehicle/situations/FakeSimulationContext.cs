using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Replaces the full simulation of a car that is far away from the player. Moves the car along the racing line.</summary>
public class FakeSimulationContext : BaseContext
{
    /// <summary>Time in which a car returns to the line, in seconds.</summary>
    private const float LateralDeviationDuration = 3f;

    /// <summary>Maximum distance that a car covers between two updates, in metres.</summary>
    private const float MaxStepLength = 500f;

    // Created once, so that posting them doesn't allocate.
    private readonly Action _initialize;
    private readonly Action _releaseGround;

    // Whether the fake simulation works for this car. After a failure, the full simulation is used.
    private bool _isValid = true;
    private float _initialLateralDeviationCoefficient = RacingLineItem.NotGiven;
    private float _lateralDeviationTimer;

    public FakeSimulationContext(Dynamics dynamics)
        : base(dynamics)
    {
        _initialize = Initialize;
        _releaseGround = ReleaseGround;
    }

    private bool ShouldBeActive =>
        _isValid
        && _dynamics.IsFakeSimulationEnabled
        && !DynamicsManager.Instance.IsFakeSimulationDisabled
        && !_dynamics.HasDataExtracted
        && !_dynamics.IsControlledRemotely
        && !_dynamics.IsMotionLocked;

    public override bool IsActivatable() => base.IsActivatable() && ShouldBeActive;

    public override bool IsDeactivatable() => base.IsDeactivatable() && (IsDeactivationForced || !ShouldBeActive);

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state))
            return false;
        switch (state)
        {
            case ContextState.Activation:
                _dynamics.PostBetweenUpdates(_initialize);
                break;
            case ContextState.Deactivation:
                // Let the wheels detect the ground again, but not in the middle of an update.
                _dynamics.PostBetweenUpdates(_releaseGround);
                break;
            case ContextState.Disabled:
                _initialLateralDeviationCoefficient = RacingLineItem.NotGiven;
                break;
        }
        return true;
    }

    public void Initialize()
    {
        if (!IsActivating && !IsActivated)
            return;
        _dynamics.HasRigidBodyCollision = _dynamics.HasCollision;
        _dynamics.AngularVelocity = Vector3.Zero;
        _dynamics.IsGroundForced = true;
    }

    protected override void Release()
    {
        ReleaseGround();
        _initialLateralDeviationCoefficient = RacingLineItem.NotGiven;
    }

    public override void ClearVelocity() { }

    protected override void SimulateActivationState(float deltaTime) { }

    protected override void SimulateActivatedState(float deltaTime) => _isValid = TrySimulate(deltaTime);

    /// <summary>Places the car on the ground, because its wheels are simulated again.</summary>
    protected override void SimulateDeactivationState(float deltaTime)
    {
        Plane ground = _dynamics.Ground;
        Vector3 forward = Vector3.ProjectOnPlane(_dynamics.ForwardVector, ground.Normal).Normalized;
        _dynamics.SetTransform(
            _dynamics.GetPositionOnGround(_dynamics.Position),
            Quaternion.LookRotation(forward, ground.Normal),
            Vector3.Zero
        );
    }

    /// <summary>Moves the car. Returns false if this isn't possible, for example at the end of the racing line.</summary>
    public bool TrySimulate(float deltaTime)
    {
        DynamicsAnalyzer analyzer = _dynamics.Analyzer;
        if (
            _dynamics.RacingLineAnalyzer is not { } line
            || !analyzer.TryUpdateVelocityControls(deltaTime, forceBrakingVelocityCommand: false, deltaTime)
        )
            return false;

        float deviation = UpdateLateralDeviation(line, deltaTime);
        float velocity = _dynamics.LongitudinalVelocity + analyzer.EstimateLongitudinalAcceleration() * deltaTime;
        float advance = GetLead(line, deviation) + velocity * deltaTime;
        float lerpCoefficient = line.NearestPositionLerpCoefficient;
        bool hasPosition = line.TryGetData(
            extrapolationTime: 0f,
            ref advance,
            RacingLineItem.NotGiven,
            deviation,
            out Vector3 position,
            out RacingLineItem? item,
            ref lerpCoefficient,
            out _
        );
        if (!hasPosition)
            return false;
        line.TryUpdate(position, stayOnItemSeries: true, isGoingBackInTime: false, MaxStepLength);
        bool hasTransform = RacingLineAnalyzer.TryGetInterpolatedTransform(
            item!,
            RacingLineItem.NotGiven,
            deviation,
            lerpCoefficient,
            out position,
            out Vector3 up,
            out Vector3 forward
        );
        if (!hasTransform)
            return false;

        velocity *= Vector3.Dot(_dynamics.ForwardVector, forward);
        _dynamics.Velocity = forward * velocity;
        _dynamics.ForceGround(new Plane(up, position));
        _dynamics.SetTransform(position, Quaternion.LookRotation(forward, _dynamics.Ground.Normal), Vector3.Zero);
        _dynamics.TryApplyExtraDampingCoefficientToOneTon(deltaTime);
        _dynamics.Distance += velocity * deltaTime;
        _dynamics.SaveLiteMotion();
        return true;
    }

    /// <summary>
    /// Returns how far the car is ahead of the point where its next step starts, in metres. A step starts at the nearest point of the racing line,
    /// moved across the road by the car's deviation. Where the line runs diagonally across the road, this point can be behind the car. The caller
    /// adds the returned distance to the step, because the car could stop otherwise.
    /// </summary>
    private float GetLead(RacingLineAnalyzer line, float deviation)
    {
        RacingLineItem item = line.NearestItem!;
        if (item.NextItem is not { } next)
            return 0f;
        Vector3 from = item.GetPosition(RacingLineItem.NotGiven, deviation);
        Vector3 to = next.GetPosition(RacingLineItem.NotGiven, deviation);
        return Vector3.Dot(_dynamics.Position - Vector3.Lerp(from, to, line.NearestPositionLerpCoefficient), (to - from).Normalized);
    }

    private float UpdateLateralDeviation(RacingLineAnalyzer line, float deltaTime)
    {
        if (_initialLateralDeviationCoefficient == RacingLineItem.NotGiven)
        {
            _initialLateralDeviationCoefficient = line.LateralDeviationCoefficient;
            _lateralDeviationTimer = 0f;
        }
        if (_lateralDeviationTimer >= LateralDeviationDuration)
            return 0f;
        _lateralDeviationTimer += deltaTime;
        return Utils.ClampedIntervalLerp(_lateralDeviationTimer, 0f, LateralDeviationDuration, _initialLateralDeviationCoefficient, 0f);
    }

    /// <summary>Lets the wheels detect the ground again, except during a measurement of the car.</summary>
    private void ReleaseGround() => _dynamics.IsGroundForced = _dynamics.HasDataExtracted;

    public override void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start FakeSimulationContext -----");
        base.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End FakeSimulationContext ------");
    }
}
