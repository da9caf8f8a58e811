using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// A state drives: it plans a path, chooses a speed for it, and sets pedals and steering. Derived states put the steps together in their
/// own way. Metres, seconds, metres per second; sides and radii are above 0 on the right.
/// </summary>
public abstract partial class DrivingState<T>(IAiBehaviour aiBehaviour, T stateSettings, int stateId) : FSMState(stateId)
    where T : DrivingStateSettings
{
    /// <summary>Until this time of the driver's clock cars stand on the grid.</summary>
    protected const float START_TIME = 0f;

    protected const float StraightRadius = RacePathfinderHelper.StraightRadius;

    private AiStateBrakingPointData _brakingPointData = new(1f, 1f);

    public IStatesAiBehaviour AiBehaviour { get; } = (IStatesAiBehaviour)aiBehaviour;
    public T StateSettings { get; } = stateSettings;

    // All states of a driver share what follows.

    public Dynamics Dynamics => AiBehaviour.Dynamics;
    public RacingLineAnalyzer RacingLineAnalyzer => AiBehaviour.RacingLineAnalyzer!;
    public RacePathfinder PathFinder => AiBehaviour.Pathfinder!;
    public AvoidanceSystem AvoidanceSystem => AiBehaviour.AvoidanceSystem!;
    public AiBehaviourData AiData => AiBehaviour.AiData!;
    public AiSteeringData AiSteeringData => AiBehaviour.AiSteeringData!;
    public AiAvoidanceData AiAvoidanceData => AiBehaviour.AiAvoidanceData!;

    /// <summary>How the state takes bends.</summary>
    public AiStateBrakingPointData BrakingPointData { get => _brakingPointData; set => _brakingPointData = value; }

    protected DrivingSettings DrivingSettings => StateSettings.DrivingSettings!;

    /// <summary>The car is simulated simply, far from the player, and its driver takes less care.</summary>
    protected bool IsFaked => Dynamics.IsFakeSimulationEnabled && !AiBehaviour.UseFullAiInFakedPhysics;

    public override void Delete()
    {
    }

    public override void Init() => _brakingPointData.UpdateBaseCurvatureRadiusCoef(StateSettings.BrakingPointsCurvatureRadiusCoef);

    public override void OnStart()
    {
    }

    public override void OnStop()
    {
    }

    public override void OnEnterState() => AvoidanceSystem.TryPrepareAvoidanceData();

    public override void OnExitState()
    {
    }

    /// <summary>Drivers think with the physics.</summary>
    public override void OnUpdate(float deltaTime) => throw new NotImplementedException();

    public override void OnFixedUpdate(float deltaTime)
    {
    }

    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate) => 0f;

    protected bool IsInStartRaceContext(float time) => !AiBehaviour.IsRollingStartRace && time < START_TIME;

    /// <summary>Whether the other player's game says that his car is in this state.</summary>
    protected bool IsNetworkCurrentState() => AiBehaviour.AiNetworkSynchronizationData is { HasUsableData: true } data
        && data.BestMessageData._stateId == StateId;

    protected bool MustUseSynchonizedData() => AiBehaviour.MustSynchronizeNetworkData;

    /// <param name="clr">How fast the distance is covered.</param>
    protected static float EstimateTimeToCrossDistance(float clr, float distanceToCross) => distanceToCross / clr;
}
