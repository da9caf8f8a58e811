namespace Zorvik.Vehicle;

public abstract partial class Dynamics
{
    public virtual void InstantiateComponents(bool isHero)
    {
        _transform = Transform;
        _rigidbody = GetComponent<RigidBody>();
        _collider = new BaseCollider(this, BaseCollider.NB_PREVENTER_DEFAULT);
        _engine = new Engine(this);
        _clutch = new Clutch(this);
        _gearBox = new GearBox(this);
        _analyzer = new DynamicsAnalyzer(this);
        _brakingControl = new BrakingControl(this);
        _steeringControl = new SteeringControl(this);
    }

    public virtual Dictionary<Collider, LiteDynamics>? Initialize(bool isColliderSimplified, string[]? damageablePartNames) => null;
    public bool TryStart() => false;
    public void Restart() { }
    public void Stop() { }
    public virtual void Destroy() { }
    public void PauseSimulation(bool isSimulationPaused) { }
    public void OnGamePaused() { }
    public void OnGameResumed() { }

    protected virtual void _Start() { }
    protected virtual void _Restart() { }
    protected virtual void _Stop() { }

    private void HasHeroStateChanged() { }
    private void CopyManagerCoefficients() { }
}
