namespace Zorvik.Vehicle;

/// <summary>The vehicle's contexts. Each one handles a situation, such as driving on the ground, a jump or a drift.</summary>
public abstract partial class Dynamics
{
    /// <summary>The contexts that each step simulates, in this order. A deactivated vehicle skips them.</summary>
    private BaseContext[] _activeStateContexts = [];

    /// <summary>Whether the vehicle is settling after it was placed. Contexts of the race, such as the start, are skipped.</summary>
    private bool _isSettling;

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

    /// <summary>Controls the car during a rolling start. Null before the first rolling start.</summary>
    public RollingStartContext? RollingStartContext { get; private set; }

    public BaseBehaviourAnalyzer? BehaviourAnalyzer { get; set; }
    public bool HasStartContext => StartContext is not null;
    public bool IsStartContextActive => StartContext is { IsActive: true };

    /// <summary>The contexts that store data in the vehicle's description. Stored data depends on their order.</summary>
    private BaseContext[] DescribedContexts =>
        [.. _activeStateContexts, BackOnTrackContext, RemoteControlLostContext, FakeSimulationContext];

    private void InstantiateContexts(DynamicsManager manager, bool isHero)
    {
        if (manager.StartContextType is { } startContextType && (isHero || !manager.StartContextOnlyOnHero))
            StartContext = Create<BaseStartContext>(startContextType);
        NormalContext = new NormalContext(this);
        AirContext = new AirContext(this);
        RoadSideContext = new RoadSideContext(this);
        CollisionInvolvingHeroContext = new CollisionInvolvingHeroContext(this);
        CollisionInvolvingOpponentsContext = new CollisionInvolvingOpponentsContext(this);
        DriftContext = new DriftContext(this);
        _activeStateContexts =
        [
            NormalContext,
            AirContext,
            RoadSideContext,
            CollisionInvolvingHeroContext,
            CollisionInvolvingOpponentsContext,
            DriftContext,
        ];
        BackOnTrackContext = new BackOnTrackContext(this);
        RemoteControlLostContext = new RemoteControlLostContext(this);
        FakeSimulationContext = new FakeSimulationContext(this);
        if (manager.BehaviourAnalyzerType is { } analyzerType && (isHero || !manager.BehaviourAnalyzerOnlyOnHero))
            BehaviourAnalyzer = Create<BaseBehaviourAnalyzer>(analyzerType);
    }

    /// <summary>
    /// Creates an object whose constructor takes this vehicle. The vehicle is passed in an array, because it would otherwise be converted to bool,
    /// which selects another overload.
    /// </summary>
    private T Create<T>(Type type)
        where T : class
    {
        return (T)Activator.CreateInstance(type, new object[] { this })!;
    }

    private void StartContexts()
    {
        StartContext?.Start();
        foreach (BaseContext context in _activeStateContexts)
            context.Start();
        BackOnTrackContext.Start();
        RemoteControlLostContext.Start();
        FakeSimulationContext.Start();
        IsFakeSimulationEnabled = false;
    }

    private void SimulateContexts(float timeStep)
    {
        if (!_isSettling)
            Simulate(StartContext, timeStep);
        if (_state != DynamicsState.Deactivated)
            foreach (BaseContext context in _activeStateContexts)
                Simulate(context, timeStep);
        if (_isSettling)
            return;
        Simulate(BackOnTrackContext, timeStep);
        Simulate(RemoteControlLostContext, timeStep);
        Simulate(RollingStartContext, timeStep);
        if (!HasDataExtracted)
            BehaviourAnalyzer?.Update(timeStep);
    }

    private static void Simulate(BaseContext? context, float deltaTime)
    {
        if (context is not null && context.HasToBeSimulated())
            context.Simulate(deltaTime);
    }

    private void DestroyContexts()
    {
        StartContext?.Destroy();
        StartContext = null;
        foreach (BaseContext context in _activeStateContexts)
            context.Destroy();
        _activeStateContexts = [];
        BackOnTrackContext.Destroy();
        RemoteControlLostContext.Destroy();
        FakeSimulationContext.Destroy();
        RollingStartContext?.Destroy();
        RollingStartContext = null;
        BehaviourAnalyzer?.Destroy();
        BehaviourAnalyzer = null;
    }
}
