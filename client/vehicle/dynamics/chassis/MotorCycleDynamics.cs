/*
 * Runs a two-wheeled vehicle by extending the steps of Dynamics: each extended step calls the base
 * first and then passes the work to one TwoWheelElement. That element exists from
 * InstantiateComponents until Destroy, and the ground queries need it. Within a simulation step
 * the wheels come first, then the engine, then the impulses that stop the tyres sliding sideways.
 * The resulting state is saved as the current motion after simulating, and also when a motion is
 * set from outside.
 */
namespace Zorvik.Vehicle;

/// <summary>
/// A motorcycle: a vehicle on two wheels in line. Its lean isn't left to the tyres; each step turns it towards the lean that belongs to the
/// bend (<c>MotorCycleDynamics.Lean.cs</c>). The engine drives the rear wheel.
/// </summary>
public partial class MotorCycleDynamics : Dynamics
{
    /// <summary>Both wheels hold the same body, so what one does is felt by the other: they take turns.</summary>
    private const int ContactPasses = 8;

    /// <summary>
    /// SaveMotion takes this by reference and may put another object here, so read Motion afresh
    /// instead of keeping it.
    /// </summary>
    private BaseMotion _motion = new();
    private JointConstraint _frontContact = null!, _rearContact = null!;

    public TwoWheelElement TwoWheelElement { get; private set; } = null!;

    // How firmly the tyres hold sideways, as multiples of the wheel's load.
    internal float FrontFriction { get; set; } = 100f;
    internal float RearFriction { get; set; } = 100f;

    public override BaseMotion? Motion => _motion;
    public override BaseMotion? CreateMotionInstance() => new BaseMotion();
    public override bool IsOnGround => TwoWheelElement.IsOnGround;
    public override bool IsOnAir => TwoWheelElement.IsOnAir;
    public override bool IsGroundForced { get => TwoWheelElement.IsGroundForced; set => TwoWheelElement.IsGroundForced = value; }
    public override int GetWheelCount() => TwoWheelElement.GetWheelCount();
    public override int GetWheelOnGroundCount() => TwoWheelElement.GetWheelOnGroundCount();
    public override bool AllDrivenWheelsOnGround() => TwoWheelElement.AllDrivenWheelsOnGround();
    public override int GetWheelFarFromGroundCount() => TwoWheelElement.GetWheelFarFromGroundCount();
    public override bool AllWheelsFarFromGround() => TwoWheelElement.AllWheelsFarFromGround();
    public override bool NoWheelFarFromGround() => TwoWheelElement.NoWheelFarFromGround();

    public override void InstantiateComponents(bool isHero)
    {
        base.InstantiateComponents(isHero);
        TwoWheelElement = new TwoWheelElement(this);
        TwoWheelElement.RearWheel.DrivenCoefficient = 1f;
        // The gearbox must exist by now, as its output shaft is what turns the rear wheel.
        TwoWheelElement.RearWheel.SetInputShaft(GearBox.OutputShaft);
        // There is no second body, since the wheel is held against the ground. Both constraints
        // are reused, and Hold sets their inputs anew each time.
        _frontContact = new JointConstraint(this, null);
        _rearContact = new JointConstraint(this, null);
    }

    public override Dictionary<Collider, LiteDynamics>? Initialize(bool isColliderSimplified, string[]? damageablePartNames)
    {
        Dictionary<Collider, LiteDynamics>? parts = base.Initialize(isColliderSimplified, damageablePartNames);
        // A failure shows only in IsInitialized; the parts are returned all the same. A failure of
        // the base is never turned back into success here.
        if (!TwoWheelElement.Initialize()) IsInitialized = false;
        return parts;
    }

    public override void Destroy()
    {
        base.Destroy();
        // Lets Destroy be called twice, or before InstantiateComponents.
        if (TwoWheelElement is null) return;
        TwoWheelElement.Destroy();
        TwoWheelElement = null!;
    }

    public override void UpdateGround(float deltaTime)
    {
        base.UpdateGround(deltaTime);
        TwoWheelElement.UpdateGround(deltaTime, SimulationMode);
    }

    public override void ForceGround(Vector3 normal, float distance)
    {
        base.ForceGround(normal, distance);
        TwoWheelElement.ForceGround(normal, distance);
    }

    public override void UpdateWeightImpulse()
    {
        base.UpdateWeightImpulse();
        // The weight may change while there is no TwoWheelElement, hence the null check.
        TwoWheelElement?.UpdateSpringForceAtRest();
    }

    public override void PostSetMotion()
    {
        base.PostSetMotion();
        // The wheels are placed before the motion is saved and checked.
        TwoWheelElement.UpdateTransform();
        RememberMotion();
    }

    protected override void _Start()
    {
        base._Start();
        TwoWheelElement.Start();
        // Raised after the wheels have started, so that listeners find them ready.
        TryRaiseEvent(EventType.Start, true);
    }

    protected override void _Restart()
    {
        base._Restart();
        TwoWheelElement.Start();
        TryRaiseEvent(EventType.Restart, true);
    }

    protected override void _PreSimulationUpdate()
    {
        base._PreSimulationUpdate();
        TwoWheelElement.PreSimulationUpdate();
    }

    protected override void PreSimulate(float deltaTime)
    {
        base.PreSimulate(deltaTime);
        TwoWheelElement.PreSimulate(deltaTime);
    }

    protected override void SimulateStep(float timeStep)
    {
        base.SimulateStep(timeStep);
        // Decided once, so that both halves of the step agree even if the engine or the wheels
        // change the state in between.
        bool isRiding = !IsOnAir && !IsDeactivated;
        if (isRiding)
        {
            SimulateEmpirically();
            TwoWheelElement.Simulate(timeStep);
        }
        // The engine runs on in the air and while deactivated; only the wheels' part is left out.
        Engine.Update(timeStep);
        Engine.Simulate(timeStep);
        // Last, so that it works against the sideways speed left by the wheels and the engine.
        if (isRiding) ApplyWheelsContactImpulse(timeStep);
    }

    protected override void PostSimulate(float deltaTime)
    {
        base.PostSimulate(deltaTime);
        RememberMotion();
    }

    protected override void UpdateTransform()
    {
        base.UpdateTransform();
        TwoWheelElement.UpdateTransform();
    }

    /// <summary>Keeps the wheels from sliding sideways. How far the vehicle leans is not theirs to change.</summary>
    private void ApplyWheelsContactImpulse(float deltaTime)
    {
        // Each pass gets an eighth of the step's friction, so changing the number of passes
        // doesn't change the total grip.
        for (int i = 0; i < ContactPasses; i++)
        {
            Hold(TwoWheelElement.FrontWheel, _frontContact, FrontFriction * deltaTime / ContactPasses);
            Hold(TwoWheelElement.RearWheel, _rearContact, RearFriction * deltaTime / ContactPasses);
        }
    }

    /// <summary>
    /// Sets up the constraint from the wheel's present contact and applies it. A wheel in the air
    /// holds nothing.
    /// </summary>
    private void Hold(Wheel wheel, JointConstraint contact, float frictionTime)
    {
        if (!wheel.IsOnGround) return;
        contact.FirstAnchor = GetVector(wheel.ContactLocalAnchor);
        contact.Vector = GetVector(wheel.ContactLocalLateral);
        // Asks for the opposite of the present sideways speed: a slide of 2 gives -2. It is
        // measured in each pass, because the other wheel has moved the body since.
        contact.VelocityOffset = -Vector3.Dot(GetVelocityAtAnchor(contact.FirstAnchor), contact.Vector);
        // The limit follows the load at rest, not the present one. With friction 100, a step of
        // 0.01 and a load of 1000, a pass may give 100 * 0.01 / 8 * 1000 = 125, and all eight
        // together 1000. Beyond that the tyre slides.
        contact.MaxImpulse = frictionTime * wheel.SpringForceAtRest;
        if (contact.TryCompute()) ApplyConstraint(contact, out _, antiPitchCoefficient: 0f, antiRollCoefficient: 1f);
    }

    private void RememberMotion()
    {
        SaveMotion(ref _motion);
        CheckMotion();
    }
}
