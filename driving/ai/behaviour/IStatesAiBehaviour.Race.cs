using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Handles the events of the race and the car. Runs on the main thread, while no driver is being updated.</summary>
public abstract partial class IStatesAiBehaviour
{
    /// <summary>Time step in seconds for the decision that a driver makes when the car has been placed.</summary>
    private const float PlacementStep = 0.1f;

    public virtual void OnRaceInitialization(object? data)
    {
        OnDynamicsReady();
        AvoidanceSystem?.InitAvoidanceData(reset: false);
        _debugData?.OnRaceIntialization();
    }

    public virtual void OnRaceStopped(object? data) { }

    public virtual void OnRetry()
    {
        _debugData?.OnRetry();
        _debugSteeringData?.Reset();
    }

    public virtual void BeginRace() => Pathfinder?.ResetTargetPosition();

    /// <summary>Called when the car has been placed. Gives it a path.</summary>
    public void OnVehiclePlaced()
    {
        if (_isRollingStartRace)
            OnRollingStartPlacement();
        else
            OnStandingStartPlacement();
    }

    public void OnRollingStartBegin() => Pathfinder?.ResetTargetPosition();

    public void OnRollingStartEnd() => _isInRollingStart = false;

    public void OnStandingStartPlacement()
    {
        if (!IsControlledByAi)
            return;
        if (TryGetStandingStartStateId(out int stateId))
            _fsm!.SetNextState(stateId);
        UpdateAI(PlacementStep, forceUpdate: true);
    }

    /// <summary>Begins a rolling start. The AI also drives the player's car until the race begins.</summary>
    public void OnRollingStartPlacement()
    {
        if (TryGetRollingStartStateId(out int stateId))
            _fsm!.SetNextState(stateId);
        UpdateAI(PlacementStep, forceUpdate: true);
    }

    protected virtual void OnDynamicsReady()
    {
        if (Dynamics.HasDataExtracted)
            return;
        RacingLineAnalyzer = DynamicsAnalyzer.RacingLineAnalyzer;
        if (RacingLineAnalyzer is not null)
            InitBehaviour();
    }

    /// <summary>Resets everything, and applies the current settings.</summary>
    protected virtual void OnDynamicsRestart()
    {
        if (Dynamics.HasDataExtracted)
            return;
        RacingLineAnalyzer?.TryInitialize(
            isOnWrongWay: false,
            widthLimit: true,
            restart: true,
            initializeRaceData: true,
            racingLineAnalyzer: null
        );
        if (_fsm is not { } machine || GetAiSettingsContainer()?.GetAiBehaviourDescription(null) is not { } description)
            return;
        _aiBehaviourDescription = description;
        _isInRollingStart = _isRollingStartRace;
        _aiData!.Reset();
        AiSteeringData!.Reset(description.PathfollowingSettings!.SteeringFilterOrder);
        AiAvoidanceData!.Reset(SavedLateralDistances, LateralDistancesPeriod);
        AiNetworkSynchronizationData!.Reset();
        MustSynchronizeNetworkData = false;
        AvoidanceSystem!.Start();
        Pathfinder!.Start();
        machine.Restart(GetStartingState(), DynamicsTime);
        _lastAiUpdateFrameCount = float.MinValue;
    }

    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        switch (eventType)
        {
            case EventType.Restart:
                OnDynamicsRestart();
                break;
            case EventType.MotionReinitialized:
                OnRespawn();
                break;
        }
    }

    private void OnRespawn()
    {
        if (Pathfinder is not { } pathfinder)
            return;
        pathfinder.InvalidityType = RacePathfinder.PathInvalidityType.Teleportation;
        pathfinder.ResetTargetPosition();
    }
}
