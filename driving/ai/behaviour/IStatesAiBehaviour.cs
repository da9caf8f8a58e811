using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>The driver of one car. Drives the car if no human does, and otherwise assists the player.</summary>
public abstract partial class IStatesAiBehaviour : IAiBehaviour
{
    // How many lateral distances are stored, and over how many seconds they are evaluated.
    private const int SavedLateralDistances = 10;
    private const float LateralDistancesPeriod = 0.1f;

    private AiBehaviourDescription? _aiBehaviourDescription;
    private AiBehaviourData? _aiData;
    private FiniteStateMachine? _fsm;
    private AiDebugSteeringData? _debugSteeringData;
    private AiDebugData? _debugData;
    private bool _useFullAiInFakedPhysics;
    private bool _isRollingStartRace;
    private bool _isInRollingStart;
    private float _defaultExtraAcceleration;
    private float _defaultExtraDampingCoefficient;

    protected IStatesAiBehaviour(Dynamics dynamics)
    {
        Dynamics = dynamics;
        DynamicsAnalyzer = dynamics.Analyzer;
        dynamics.EventHandler += HandleDynamicsEvent;
        // The driver evaluates the other cars itself.
        DynamicsAnalyzer.AreOpponentRaceDataUpdated = false;
    }

    public Dynamics Dynamics { get; }
    public DynamicsAnalyzer DynamicsAnalyzer { get; }
    public RacingLineAnalyzer? RacingLineAnalyzer { get; private set; }

    // Null until the race is initialised, and after the car is destroyed.

    public AvoidanceSystem? AvoidanceSystem { get; private set; }
    public RacePathfinder? Pathfinder { get; private set; }
    public FiniteStateMachine? FSM => _fsm;
    public AiBehaviourData? AiData => _aiData;
    public AiSteeringData? AiSteeringData { get; private set; }
    public AiAvoidanceData? AiAvoidanceData { get; private set; }
    public AiNetworkSynchronizationData? AiNetworkSynchronizationData { get; private set; }
    public FSMState? CurrentFsmState => _fsm?.ActiveState;

    // The record of the driver's decisions. Only set with IAiManager.DebugAI.
    public AiDebugData? DebugData => _debugData;
    public AiDebugSteeringData? DebugSteeringData => _debugSteeringData;

    /// <summary>Whether the driver uses all its abilities even while the car runs the simplest simulation.</summary>
    public bool UseFullAiInFakedPhysics
    {
        get => _useFullAiInFakedPhysics;
        set => _useFullAiInFakedPhysics = value;
    }

    public bool IsRollingStartRace
    {
        get => _isRollingStartRace;
        set => _isRollingStartRace = value;
    }

    public bool IsInRollingStart
    {
        get => _isInRollingStart;
        set => _isInRollingStart = value;
    }

    /// <summary>Whether the AI drives the car. After the finish it also drives the player's.</summary>
    public bool IsControlledByAi => Dynamics.IsAutomatic || Dynamics.IsRaceFinished;

    /// <summary>The car's strongest braking in m/s²; negative.</summary>
    public float MaxBrakingDeceleration => DynamicsAnalyzer.MaxBrakingDeceleration;

    /// <summary>The driver's clock, in seconds. It stops while the car is locked. A restart resets it.</summary>
    public float DynamicsTime => Dynamics.FrameCount * DynamicsManager.Instance.FixedDeltaTime;
    public float ScaledDynamicsTime => Dynamics.FrameCount * DynamicsManager.Instance.ScaledFixedDeltaTime;

    /// <summary>Returns whether the driver has data about the other cars.</summary>
    public bool IsReady() => AvoidanceSystem is { } system && system.IsReady();

    public void IgnoreAvoidanceWith(Dynamics dynamics) => AvoidanceSystem?.AddDynamicsToIgnoreAvoidanceList(dynamics);

    public void StopIgnoringAvoidanceWith(Dynamics dynamics) => AvoidanceSystem?.RemoveDynamicsToIgnoreAvoidanceList(dynamics);

    /// <summary>Creates the driver from the settings. Without settings, an AI car doesn't move.</summary>
    protected virtual void InitBehaviour()
    {
        if (GetAiSettingsContainer()?.GetAiBehaviourDescription(null) is not { } description)
            return;
        _aiBehaviourDescription = description;
        CheckRollingStartState();
        _aiData = CreateAiBehaviourData(description);
        AiSteeringData = new AiSteeringData(description.PathfollowingSettings!.SteeringFilterOrder);
        AiAvoidanceData = new AiAvoidanceData(SavedLateralDistances, LateralDistancesPeriod);
        AiNetworkSynchronizationData = new AiNetworkSynchronizationData(this);
        AvoidanceSystem = new AvoidanceSystem(this, description.RaceAvoidanceSettings!, description.AvoidanceMapSettings!);
        Pathfinder = new RacePathfinder(this, description.PathfindingSettings!, description.PathfollowingSettings);
        _fsm = BuildFSM(description);
        if (IAiManager.DebugAI)
            CreateDebugData();
        AvoidanceSystem.Start();
        Pathfinder.Start();
        _fsm?.Start(GetStartingState(), DynamicsTime);
        _lastAiUpdateFrameCount = float.MinValue;
    }

    protected virtual AiBehaviourData CreateAiBehaviourData(AiBehaviourDescription description) => new(Dynamics.MaxVelocity);

    /// <summary>Builds the driver's state machine, initialised but not started.</summary>
    protected abstract FiniteStateMachine? BuildFSM(AiBehaviourDescription description);

    protected virtual int GetStartingState() => _aiBehaviourDescription?.StateMachineDescription?.DefaultStateIndex ?? 0;

    protected abstract IAiSettingsProvider? GetAiSettingsContainer();
    protected abstract IAiFSMBuilder? GetAiFSMBuilder();

    /// <summary>Finds out whether the race has a rolling start.</summary>
    protected abstract void CheckRollingStartState();

    public abstract bool TryGetStandingStartStateId(out int stateId);
    public abstract bool TryGetRollingStartStateId(out int stateId);

    /// <summary>Releases the car. The driver can't be used afterwards.</summary>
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
        _fsm = null;
        Pathfinder = null;
        AvoidanceSystem = null;
        _aiData = null;
        AiSteeringData = null;
        AiAvoidanceData = null;
        AiNetworkSynchronizationData = null;
        _aiBehaviourDescription = null;
        _debugData?.Delete();
        _debugData = null;
        _debugSteeringData = null;
    }

    private void CreateDebugData()
    {
        _debugData = new AiDebugData(this);
        _debugSteeringData = new AiDebugSteeringData();
        if (_fsm is { } machine)
            machine.OnStateChangedDebug += _debugData.AddFsmStateChangedEvent;
    }

    private void UnregisterToDynamicsEvents() => Dynamics.EventHandler -= HandleDynamicsEvent;
}
