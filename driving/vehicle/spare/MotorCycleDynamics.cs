/*
 * Runs a two-wheeled vehicle by passing each phase of the base simulation to one TwoWheelElement,
 * which owns the wheels. InstantiateComponents must come first and Initialize next, because nearly
 * all members use that element without a null check. Within a step, the steering and wheels are
 * simulated, then the engine, and last the sideways slip is countered at each wheel that touches
 * the ground. The overridden phases call the base version before the element. The resulting motion
 * is saved in _motion after a simulation and after a motion is set from outside.
 */
namespace Zorvik.Vehicle;

/// <summary>
/// A motorcycle, driven by the rear wheel. The lean follows from the steering and the rider's position, not from the forces of the tyres.
/// </summary>
public partial class MotorCycleDynamics : Dynamics
{
    /// <summary>Number of passes per step. Several are needed, because an impulse on one wheel also moves the other wheel.</summary>
    private const int ContactPasses = 8;

    private BaseMotion _motion = new();
    private JointConstraint _frontContact = null!;
    private JointConstraint _rearContact = null!;
    private TwoWheelElement _twoWheelElement = null!;

    public TwoWheelElement TwoWheelElement => _twoWheelElement;

    // Lateral friction of the tyres, as multiples of the wheel's load.
    internal float _frontFriction = 100f;
    internal float _rearFriction = 100f;

    public override BaseMotion? Motion => _motion;

    public override BaseMotion? CreateMotionInstance() => new BaseMotion();

    /// <summary>
    /// Needs both wheels down, whereas IsOnAir needs both up. With one wheel down both are false,
    /// and SimulateStep still simulates the wheels.
    /// </summary>
    public override bool IsOnGround => _twoWheelElement.IsOnGround;
    public override bool IsOnAir => _twoWheelElement.IsOnAir;
    public override bool IsGroundForced
    {
        get => _twoWheelElement.IsGroundForced;
        set => _twoWheelElement.IsGroundForced = value;
    }

    public override int GetWheelCount() => _twoWheelElement.GetWheelCount();

    public override int GetWheelOnGroundCount() => _twoWheelElement.GetWheelOnGroundCount();

    public override bool AllDrivenWheelsOnGround() => _twoWheelElement.AllDrivenWheelsOnGround();

    public override int GetWheelFarFromGroundCount() => _twoWheelElement.GetWheelFarFromGroundCount();

    public override bool AllWheelsFarFromGround() => _twoWheelElement.AllWheelsFarFromGround();

    public override bool NoWheelFarFromGround() => _twoWheelElement.NoWheelFarFromGround();

    public override void InstantiateComponents(bool isHero)
    {
        base.InstantiateComponents(isHero);
        _twoWheelElement = new TwoWheelElement(this);
        _twoWheelElement.RearWheel.DrivenCoefficient = 1f;
        // GearBox must exist by now, so the base call comes first. Only the rear wheel is coupled
        // to it.
        _twoWheelElement.RearWheel.SetInputShaft(GearBox.OutputShaft);
        // One constraint per wheel is kept and refilled by Hold in each pass, so a step doesn't
        // create new ones.
        _frontContact = new JointConstraint(this, null);
        _rearContact = new JointConstraint(this, null);
    }

    public override Dictionary<Collider, LiteDynamics>? Initialize(bool isColliderSimplified, string[]? damageablePartNames)
    {
        Dictionary<Collider, LiteDynamics>? parts = base.Initialize(isColliderSimplified, damageablePartNames);
        // A failure only clears IsInitialized. The parts from the base are still returned, so a
        // non-null result doesn't mean success.
        if (!_twoWheelElement.Initialize())
            IsInitialized = false;
        return parts;
    }

    public override void Destroy()
    {
        base.Destroy();
        // The element is null before InstantiateComponents and after an earlier Destroy, so a
        // repeated call stops here.
        if (_twoWheelElement is null)
            return;
        _twoWheelElement.Destroy();
        _twoWheelElement = null!;
    }

    public override void UpdateGround(float deltaTime)
    {
        base.UpdateGround(deltaTime);
        _twoWheelElement.UpdateGround(deltaTime, SimulationMode);
    }

    public override void ForceGround(Vector3 normal, float distance)
    {
        base.ForceGround(normal, distance);
        _twoWheelElement.ForceGround(normal, distance);
    }

    public override void UpdateWeightImpulse()
    {
        base.UpdateWeightImpulse();
        // The loads at rest also limit the sideways impulse in Hold, so they must follow the
        // weight.
        _twoWheelElement?.UpdateSpringForceAtRest();
    }

    public override void PostSetMotion()
    {
        base.PostSetMotion();
        _twoWheelElement.UpdateTransform();
        RecordMotion();
    }

    protected override void _Start()
    {
        base._Start();
        _twoWheelElement.Start();
        // Raised after the wheels have started, so that handlers don't see the state of a previous
        // run.
        TryRaiseEvent(EventType.Start, true);
    }

    protected override void _Restart()
    {
        base._Restart();
        _twoWheelElement.Start();
        TryRaiseEvent(EventType.Restart, true);
    }

    protected override void _PreSimulationUpdate()
    {
        base._PreSimulationUpdate();
        _twoWheelElement.PreSimulationUpdate();
    }

    protected override void PreSimulate(float deltaTime)
    {
        base.PreSimulate(deltaTime);
        _twoWheelElement.PreSimulate(deltaTime);
    }

    protected override void SimulateStep(float timeStep)
    {
        base.SimulateStep(timeStep);
        // Evaluated once, so that both halves of the step take the same branch. The engine is
        // simulated either way, even in the air.
        bool isRiding = !IsOnAir && !IsDeactivated;
        if (isRiding)
        {
            SimulateEmpirically();
            _twoWheelElement.Simulate(timeStep);
        }
        Engine.Update(timeStep);
        Engine.Simulate(timeStep);
        if (isRiding)
            ApplyWheelsContactImpulse(timeStep);
    }

    protected override void PostSimulate(float deltaTime)
    {
        base.PostSimulate(deltaTime);
        RecordMotion();
    }

    protected override void UpdateTransform()
    {
        base.UpdateTransform();
        _twoWheelElement.UpdateTransform();
    }

    /// <summary>Prevents the wheels from sliding sideways, without changing the vehicle's lean.</summary>
    private void ApplyWheelsContactImpulse(float deltaTime)
    {
        for (int i = 0; i < ContactPasses; i++)
        {
            // The friction of the step is split over the passes, so their number doesn't change
            // the total limit. With a friction of 100 and a step of 0.01 s, each pass gets 100 *
            // 0.01 / 8 = 0.125, and all eight together get 1.
            Hold(_twoWheelElement.FrontWheel, _frontContact, _frontFriction * deltaTime / ContactPasses);
            Hold(_twoWheelElement.RearWheel, _rearContact, _rearFriction * deltaTime / ContactPasses);
        }
    }

    private void Hold(Wheel wheel, JointConstraint contact, float frictionTime)
    {
        if (!wheel.IsOnGround)
            return;
        contact.FirstAnchor = GetVector(wheel.ContactLocalAnchor);
        contact.Vector = GetVector(wheel.ContactLocalLateral);
        // Cancels the present sideways speed at the contact: 0.3 m/s gives -0.3. It is measured
        // again on each call, so a pass sees what the other wheel's impulse has changed.
        contact.VelocityOffset = -Vector3.Dot(GetVelocityAtAnchor(contact.FirstAnchor), contact.Vector);
        // Uses the load at rest, so the limit doesn't vary with the movement of the suspension.
        // With 0.125 and a load of 1000 N, one pass can apply up to 125 N s.
        contact.MaxImpulse = frictionTime * wheel.SpringForceAtRest;
        if (contact.TryCompute())
            ApplyConstraint(contact, out _, antiPitchCoefficient: 0f, antiRollCoefficient: 1f);
    }

    private void RecordMotion()
    {
        // Passed by ref, so SaveMotion may replace the object. Read Motion again instead of
        // keeping a reference.
        SaveMotion(ref _motion);
        CheckMotion();
    }
}
