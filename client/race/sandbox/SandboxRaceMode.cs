/*
 * Runs one race of a sandbox session and leaves its decisions to the rules in the
 * ISandboxSessionsContainer of its race data. OnGameModePreStart clears the end flag and asks for
 * the number of opponents, StartRace has the AI racers set up, and OnFrame then polls the end
 * conditions until it can report the end to the SandboxPlayer. The rules receive this object in
 * their callbacks and steer the race through its public setters and wrappers.
 */
using Analytics;
using Vehicle;
using Zorvik.Brenik.Race;

namespace Zorvik.Race.Sandbox;

/// <summary>A race whose opponents, grid and end are determined by the rules of its session.</summary>
public sealed class SandboxRaceMode : IRaceMode
{
    /// <summary>
    /// True once the end of the current race has been reported; it concerns this one race, not the
    /// whole session.
    /// </summary>
    private bool _isSessionFinished;

    public override RaceModeType RaceType => RaceModeType.Sandbox;
    public override OpponentsMode Opponents => OpponentsMode.AI;
    public override RaceSegment Mission => RaceSegment.Overtaking;
    public Actor? AiTemplate => _aiTemplate;

    /// <summary>
    /// Throws if Data has another type, so code that may run without sandbox data uses
    /// GetSessionsContainer, which gives null then.
    /// </summary>
    private SandboxRaceData SandboxData => (SandboxRaceData)Data!;

    public override bool AllowEndAsStart() => true;

    public override IRacePermissions? GetPermissions() => RacePermissions.AllFree();

    public ISandboxSessionsContainer? GetSessionsContainer() => (Data as SandboxRaceData)?.SessionContainer;

    // Called by the session's rules.

    public void SetRollingStartEnabled(bool enabled) => RollingStartEnabled = enabled;

    public void SetStartMiniGameEnabled(bool enabled) => StartMiniGameEnabled = enabled;

    public void SetAiManager(Ai.IAiManager? manager) => AiManager = manager;

    /// <summary>
    /// Leads through CreateAiManager to the AiManagerCreator, so a creator that called this would
    /// recurse without end. It can hand over its manager with SetAiManager.
    /// </summary>
    public void MakeAiManager() => CreateAiManager();

    public void PlaceVehicles(RoutineEx? placement) => StartVehiclePlacement(placement);

    public RacerViewType GetViewType(ActorType actorType, int index) => ComputeViewType(actorType, index);

    public override void StartRace()
    {
        base.StartRace();
        // The argument is evaluated only if a setup computer was found, so the cast in SandboxData
        // can't fail here.
        GetSessionsContainer()?.AiSetupComputer?.SetupAiRacers(this, SandboxData.SessionStep);
    }

    public override void OnRetry()
    {
        base.OnRetry();
        if (GetSessionsContainer()?.GameModeRetryListener is { } listener)
        {
            // The listener takes the place of Retry, so restarting the race is up to it.
            listener.OnRetry(this);
            return;
        }
        Logger.LogWarning(nameof(SandboxRaceMode), "No Retry listener, using default implementation");
        Retry();
    }

    public override void OnQuit()
    {
        base.OnQuit();
        GetSessionsContainer()?.GameModeQuitListener?.OnQuit(this);
    }

    /// <summary>Does nothing, because a sandbox race doesn't count.</summary>
    protected override void SaveRecords() { }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        // Without this reset, a further run of the same object would never report its end.
        _isSessionFinished = false;
        ISandboxSessionsContainer rules = SandboxData.SessionContainer;
        if (SandboxData.Player.BeginsSession)
            foreach (ISandboxSessionStartListener listener in rules.SessionStartListeners)
                listener.OnSessionStarted(this);
        // Set before the pre-start listener is called, so that rules which create cars can read
        // the count for this step.
        if (rules.OpponentsCountComputer is { } computer)
            OpponentCount = computer.GetOpponentsCount(this, SandboxData.SessionStep);
        rules.GameModePreStartListener?.OnGameModePreStartPreBase(this, gameModeRequiredOperations);
        base.OnGameModePreStart(gameModeRequiredOperations);
        rules.GameModePreStartListener?.OnGameModePreStartPostBase(this, gameModeRequiredOperations);
    }

    protected override void CreateAiManager()
    {
        if (GetSessionsContainer()?.AiManagerCreator is { } creator)
            creator.CreateAiManager(this);
        else
            Logger.LogWarning(nameof(SandboxRaceMode), "No Ai Manager Creator");
    }

    protected override void PlaceVehiclesOnGrid(int seed) => GetSessionsContainer()?.VehiclesPlacer?.PlaceVehiclesOnGrid(this, seed);

    protected override Racer? SelectMainRacer()
    {
        Racer? racer = base.SelectMainRacer();
        GetSessionsContainer()?.MainRacerSelector?.OnMainRacerSelected(this, racer);
        return racer;
    }

    protected override void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        base.OnSequenceChanged(sequence, eventType);
        GetSessionsContainer()?.GameModeSequenceChangedListener?.OnSequenceChanged(this, sequence, eventType);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_isSessionFinished || CurrentState != State.Active || Data is not SandboxRaceData data)
            return;
        // Stops at the first unmet condition, so later ones aren't asked in that frame and can't
        // rely on a call per frame. Without conditions, the race ends in its first active frame.
        foreach (ISandboxRaceFinishCondition condition in data.SessionContainer.RaceEndConditions)
            if (!condition.IsRaceFinished(this))
                return;
        // Set before the call, so that the player is told only once per run.
        _isSessionFinished = true;
        data.Player.OnRaceFinished(this);
    }
}
