using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// The driver of one car. It drives when no person does, and otherwise helps the player. A state machine decides what it is busy with; the
/// active state plans path and speed, and sets pedals and steering, which the car reads.
/// </summary>
public abstract partial class IStatesAiBehaviour : IAiBehaviour
{
    // Clearances to the sides are kept for so many steps of that many seconds.
    private const int SavedLateralDistances = 10;
    private const float LateralDistancesPeriod = 0.1f;

    private AiBehaviourDescription? _aiBehaviourDescription;
    private AiBehaviourData? _aiData;
    private FiniteStateMachine? _fsm;
    private AiDebugSteeringData? _debugSteeringData;
    private AiDebugData? _debugData;
    private bool _useFullAiInFakedPhysics, _isRollingStartRace, _isInRollingStart;
    private float _defaultExtraAcceleration, _defaultExtraDampingCoefficient;

    protected IStatesAiBehaviour(Dynamics dynamics)
    {
        Dynamics = dynamics;
        DynamicsAnalyzer = dynamics.Analyzer;
        dynamics.EventHandler += HandleDynamicsEvent;
        // The driver looks for himself.
        DynamicsAnalyzer.AreOpponentRaceDataUpdated = false;
    }

    public Dynamics Dynamics { get; }
    public DynamicsAnalyzer DynamicsAnalyzer { get; }
    public RacingLineAnalyzer? RacingLineAnalyzer { get; private set; }

    // The parts of a driver. All are there from the race's initialisation to the end of the car, unless there are no settings.

    public AvoidanceSystem? AvoidanceSystem { get; private set; }
    public RacePathfinder? Pathfinder { get; private set; }
    public FiniteStateMachine? FSM => _fsm;
    public AiBehaviourData? AiData => _aiData;
    public AiSteeringData? AiSteeringData { get; private set; }
    public AiAvoidanceData? AiAvoidanceData { get; private set; }
    public AiNetworkSynchronizationData? AiNetworkSynchronizationData { get; private set; }
    public FSMState? CurrentFsmState => _fsm?.ActiveState;

    // The record of what the driver decides; only with <see cref="IAiManager.DebugAI"/>.
    public AiDebugData? DebugData => _debugData;
    public AiDebugSteeringData? DebugSteeringData => _debugSteeringData;

    /// <summary>Drives with all care also while the car runs its simplest simulation.</summary>
    public bool UseFullAiInFakedPhysics { get => _useFullAiInFakedPhysics; set => _useFullAiInFakedPhysics = value; }
    public bool IsRollingStartRace { get => _isRollingStartRace; set => _isRollingStartRace = value; }
    public bool IsInRollingStart { get => _isInRollingStart; set => _isInRollingStart = value; }

    /// <summary>This driver drives the car; after the finish also the player's.</summary>
    public bool IsControlledByAi => Dynamics.IsAutomatic || Dynamics.IsRaceFinished;

    /// <summary>How hard the car can brake, in m/s², below zero.</summary>
    public float MaxBrakingDeceleration => DynamicsAnalyzer.MaxBrakingDeceleration;

    /// <summary>The clock of all drivers, in seconds: that of the car. It stands while the car is locked, and goes back with a restart.</summary>
    public float DynamicsTime => Dynamics.FrameCount * DynamicsManager.Instance.FixedDeltaTime;
    public float ScaledDynamicsTime => Dynamics.FrameCount * DynamicsManager.Instance.ScaledFixedDeltaTime;

    /// <summary>Whether the driver sees the other cars.</summary>
    public bool IsReady() => AvoidanceSystem is { } system && system.IsReady();

    public void IgnoreAvoidanceWith(Dynamics dynamics) => AvoidanceSystem?.AddDynamicsToIgnoreAvoidanceList(dynamics);
    public void StopIgnoringAvoidanceWith(Dynamics dynamics) => AvoidanceSystem?.RemoveDynamicsToIgnoreAvoidanceList(dynamics);

    /// <summary>Builds the driver from the settings. Without settings there is none, and the car stands.</summary>
    protected virtual void InitBehaviour()
    {
        if (GetAiSettingsContainer()?.GetAiBehaviourDescription(null) is not { } description) return;
        _aiBehaviourDescription = description;
        CheckRollingStartState();
        _aiData = CreateAiBehaviourData(description);
        AiSteeringData = new AiSteeringData(description.PathfollowingSettings!.SteeringFilterOrder);
        AiAvoidanceData = new AiAvoidanceData(SavedLateralDistances, LateralDistancesPeriod);
        AiNetworkSynchronizationData = new AiNetworkSynchronizationData(this);
        AvoidanceSystem = new AvoidanceSystem(this, description.RaceAvoidanceSettings!, description.AvoidanceMapSettings!);
        Pathfinder = new RacePathfinder(this, description.PathfindingSettings!, description.PathfollowingSettings);
        _fsm = BuildFSM(description);
        if (IAiManager.DebugAI) CreateDebugData();
        AvoidanceSystem.Start();
        Pathfinder.Start();
        _fsm?.Start(GetStartingState(), DynamicsTime);
        _lastAiUpdateFrameCount = float.MinValue;
    }

    protected virtual AiBehaviourData CreateAiBehaviourData(AiBehaviourDescription description) => new(Dynamics.MaxVelocity);

    /// <summary>Initialised, but not started.</summary>
    protected abstract FiniteStateMachine? BuildFSM(AiBehaviourDescription description);

    protected virtual int GetStartingState() => _aiBehaviourDescription?.StateMachineDescription?.DefaultStateIndex ?? 0;

    protected abstract IAiSettingsProvider? GetAiSettingsContainer();
    protected abstract IAiFSMBuilder? GetAiFSMBuilder();

    /// <summary>Asks the race how it starts.</summary>
    protected abstract void CheckRollingStartState();

    public abstract bool TryGetStandingStartStateId(out int stateId);
    public abstract bool TryGetRollingStartStateId(out int stateId);

    /// <summary>Gives the car back. The driver is of no use afterwards.</summary>
    public virtual void Destroy()
    {
        if (ReferenceEquals(Dynamics.AiBehaviour, this))
        {
            Dynamics.IsAiBehaviourDisabled = true;
            Dynamics.AiBehaviour = null;
        }
        UnregisterToDynamicsEvents();
        _fsm?.Stop();
        _fsm?.Delete();
        Pathfinder?.Delete();
        AvoidanceSystem?.Delete();
        AiSteeringData?.Delete();
        AiAvoidanceData?.Delete();
        (_fsm, Pathfinder, AvoidanceSystem) = (null, null, null);
        (_aiData, AiSteeringData, AiAvoidanceData, AiNetworkSynchronizationData) = (null, null, null, null);
        _aiBehaviourDescription = null;
        _debugData?.Delete();
        (_debugData, _debugSteeringData) = (null, null);
    }

    private void CreateDebugData()
    {
        (_debugData, _debugSteeringData) = (new AiDebugData(this), new AiDebugSteeringData());
        if (_fsm is { } machine) machine.OnStateChangedDebug += _debugData.AddFsmStateChangedEvent;
    }

    private void UnregisterToDynamicsEvents() => Dynamics.EventHandler -= HandleDynamicsEvent;
}
