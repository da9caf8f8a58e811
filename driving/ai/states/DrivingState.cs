using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// Base class of the states that drive a car. Plans the path, chooses the speed, and sets the pedals and the steering. In metres, seconds and metres
/// per second. Sides and radii are positive to the right.
/// </summary>
public abstract partial class DrivingState<T>(IAiBehaviour aiBehaviour, T stateSettings, int stateId) : FSMState(stateId)
    where T : DrivingStateSettings
{
    /// <summary>The time of the driver's clock at which the car starts.</summary>
    protected const float START_TIME = 0f;

    protected const float StraightRadius = RacePathfinderHelper.StraightRadius;

    private AiStateBrakingPointData _brakingPointData = new(1f, 1f);

    public IStatesAiBehaviour AiBehaviour { get; } = (IStatesAiBehaviour)aiBehaviour;
    public T StateSettings { get; } = stateSettings;

    // Shared by all states of a driver.

    public Dynamics Dynamics => AiBehaviour.Dynamics;
    public RacingLineAnalyzer RacingLineAnalyzer => AiBehaviour.RacingLineAnalyzer!;
    public RacePathfinder PathFinder => AiBehaviour.Pathfinder!;
    public AvoidanceSystem AvoidanceSystem => AiBehaviour.AvoidanceSystem!;
    public AiBehaviourData AiData => AiBehaviour.AiData!;
    public AiSteeringData AiSteeringData => AiBehaviour.AiSteeringData!;
    public AiAvoidanceData AiAvoidanceData => AiBehaviour.AiAvoidanceData!;

    /// <summary>The state's factors for the radius of bends and for the speed in them.</summary>
    public AiStateBrakingPointData BrakingPointData
    {
        get => _brakingPointData;
        set => _brakingPointData = value;
    }

    protected DrivingSettings DrivingSettings => StateSettings.DrivingSettings!;

    /// <summary>Whether the car is far from the player and uses the simplest simulation. Its driver then does less.</summary>
    protected bool IsFaked => Dynamics.IsFakeSimulationEnabled && !AiBehaviour.UseFullAiInFakedPhysics;

    public override void Delete() { }

    public override void Init() => _brakingPointData.UpdateBaseCurvatureRadiusCoef(StateSettings.BrakingPointsCurvatureRadiusCoef);

    public override void OnStart() { }

    public override void OnStop() { }

    public override void OnEnterState() => AvoidanceSystem.TryPrepareAvoidanceData();

    public override void OnExitState() { }

    /// <summary>Not supported, because drivers are updated with the physics.</summary>
    public override void OnUpdate(float deltaTime) => throw new NotImplementedException();

    public override void OnFixedUpdate(float deltaTime) { }

    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate) => 0f;

    protected bool IsInStartRaceContext(float time) => !AiBehaviour.IsRollingStartRace && time < START_TIME;

    /// <summary>Returns whether this state drives the car in the other player's game.</summary>
    protected bool IsNetworkCurrentState() =>
        AiBehaviour.AiNetworkSynchronizationData is { HasUsableData: true } data && data.BestMessageData._stateId == StateId;

    protected bool MustUseSynchonizedData() => AiBehaviour.MustSynchronizeNetworkData;

    /// <param name="clr">The speed at which the distance is covered.</param>
    protected static float EstimateTimeToCrossDistance(float clr, float distanceToCross) => distanceToCross / clr;
}
