namespace Zorvik.Vehicle;

public abstract partial class Dynamics
{
    private DynamicsState _state = DynamicsState.Count;

    public DynamicsState State { get => _state; set => _state = value; }
    public bool IsActive => _state != DynamicsState.Deactivated;
    public bool IsActivated => _state == DynamicsState.Activated;
    public bool IsDeactivated => _state == DynamicsState.Deactivated;
    public DynamicsSimulationMode SimulationMode { get; set; }
    public bool IsSimulationModeNormal => SimulationMode == DynamicsSimulationMode.Normal;
    public bool IsSimulationModeSimplified => SimulationMode == DynamicsSimulationMode.Simplified;
    public DynamicsMode Mode { get; set; }
    public bool IsNormalMode => Mode == DynamicsMode.Normal;

    public BaseStartContext? StartContext { get; set; }
    public NormalContext NormalContext { get; private set; } = null!;
    public AirContext AirContext { get; private set; } = null!;
    public RoadSideContext RoadSideContext { get; private set; } = null!;
    public CollisionInvolvingHeroContext CollisionInvolvingHeroContext { get; private set; } = null!;
    public CollisionInvolvingOpponentsContext CollisionInvolvingOpponentsContext { get; private set; } = null!;
    public DriftContext DriftContext { get; private set; } = null!;
    public BackOnTrackContext BackOnTrackContext { get; private set; } = null!;
    public RemoteControlLostContext RemoteControlLostContext { get; private set; } = null!;
    public FakeSimulationContext FakeSimulationContext { get; private set; } = null!;
    public RollingStartContext? RollingStartContext { get; private set; }
    public BaseBehaviourAnalyzer? BehaviourAnalyzer { get; set; }
    public bool HasStartContext => StartContext is not null;
    public bool IsStartContextActive => StartContext is { IsActive: true };
}
