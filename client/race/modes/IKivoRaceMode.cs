using System.Collections;
using Analytics;
using RaceSettings;
using Vehicle;
using Zorvik.Ai;
using Zorvik.Brenik.Race;
using Zorvik.GameManagement;
using Zorvik.Inputs;
using Zorvik.Kivo.Ai;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Network;
using Zorvik.Race;
using Zorvik.Rendering;
using Zorvik.Vehicle;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Kivo.Race;

/// <summary>
/// The base of duels, grand prix races and single races. The race's segment, for example qualifying, determines how the cars start.
/// </summary>
public abstract partial class IKivoRaceMode : IRaceMode
{
    /// <summary>How the cars are placed at the start.</summary>
    protected enum StartingPlacement
    {
        Staggered = 0,
        Stacked = 1,
        Rolling = 2,
        StackedRolling = 3,
        Count = 4,
    }

    private const int NoDRS = int.MaxValue;

    private static IErrorGameContext? ErrorContext => GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>();

    /// <summary>Real seconds between a crash and the end of the race, so that the player sees the lost wheel.</summary>
    private const float _secondsToWaitAfterCrash = 5f;

    private StartingPlacement _startingPlacement;
    private Routine? _delayedGiveUpAfterBreak;
    private Listeners<Action> _onRacersSorted;

    /// <summary>Raised when the order of the grid is known.</summary>
    public event Action OnRacersSorted
    {
        add => _onRacersSorted.Add(value);
        remove => _onRacersSorted.Remove(value);
    }

    public KivoRace? Race { get; private set; }
    public KivoTrack? Track { get; internal set; }
    public KivoDataCatalog? DataCatalog { get; private set; }

    /// <summary>Lets the player choose a deck of parts while the race is loading. Null after loading.</summary>
    public DeckSelectionAsyncOperation? DeckSelectionOperation { get; protected internal set; }

    /// <summary>The racer against whom the player drives.</summary>
    public Racer? RivalRacer { get; protected internal set; }

    /// <summary>
    /// The rival, or null once the rival is out of the race or disconnected. The position and times of the rival's car then no longer count.
    /// </summary>
    internal virtual Racer? ActiveRival => RivalRacer;
    public KivoRacerPilot? MainRacerPilot { get; private set; }
    public KivoRacerPilot? RivalRacerPilot { get; private set; }
    public IRewardsHolder? RewardsHolder { get; private set; }
    public bool WereRacersSorted { get; private set; }

    /// <summary>Number of laps that a car must complete before it may use DRS. Negative if DRS is always allowed.</summary>
    public int MinLapForDRS { get; private set; } = NoDRS;
    public bool AllowedDRS => MinLapForDRS != NoDRS;
    public bool IsDRSAlwaysOn =>
        MinLapForDRS < 0
        || RaceModeData?.SegmentType == SegmentType.Qualifying
        || (IsOnboardingRace && RaceModeData?.SegmentType == SegmentType.Overtaking);

    /// <summary>Whether this is one of the tutorial's races.</summary>
    public virtual bool IsOnboardingRace => false;
    public bool HasCrossedStartingLine { get; set; }
    public virtual bool RivalEnabled => RivalRacer is not null;
    public override OpponentsMode Opponents => OpponentsMode.AI;

    /// <summary>Whether the player's car has lost a wheel. The race ends a few seconds later.</summary>
    protected bool IsGivingUp => _delayedGiveUpAfterBreak is not null;

    protected StartingPlacement Placement
    {
        get => _startingPlacement;
        set => _startingPlacement = value;
    }

    public static string GetGameModeDescription(GameManager.DunvikGameModes mode, SegmentType segment) =>
        mode switch
        {
            GameManager.DunvikGameModes.Duel => DuelRaceMode.GetGameModeDescription(segment),
            GameManager.DunvikGameModes.GrandPrix => segment switch
            {
                SegmentType.Qualifying => GPEventHelper.GetSerieTypeNameLocalized(GPEventSerieType.Qualification),
                SegmentType.RaceStart or SegmentType.Overtaking or SegmentType.RaceFinish => GPEventHelper.GetSerieTypeNameLocalized(
                    GPEventSerieType.Race
                ),
                _ => "",
            },
            _ => $"{segment} {mode}",
        };

    /// <summary>Called when the player has chosen another deck of parts, or the time to choose is over.</summary>
    public abstract void OnDeckSelected(int deckIndex);

    /// <summary>Saves the deck as the player's choice for this track.</summary>
    protected void SaveDeckForTrack(int deckIndex)
    {
        if (deckIndex < 0)
            return;
        if (RnDHelpers.GetRnDProfile() is not { } research)
            Logger.LogWarning(GetType().Name, "Can not save deck for track as RnD profile is null");
        else if (
            Track is { UniqueID: >= 0 } track
            && (!research.HasDeckForTrack(track.UniqueID) || research.GetDeckForTrack(track.UniqueID) != deckIndex)
        )
            GSManager.TryGetInstance?.AddRequest(new GSSaveDeckForTrackRequest(deckIndex, track.UniqueID, null));
    }

    public override IRacePermissions? GetPermissions() => RacePermissions.AllFree();

    public override bool IsRewindAllowed() => false;

    public virtual bool IsRivalEnabled() => RivalEnabled;

    public override void BeginRace()
    {
        base.BeginRace();
        WatchPlayer(true);
        StartReports();
        if (MainRacer?.Actor is { HasDynamics: true } car)
            car.Dynamics.EventHandler += HandleDynamicsEvent;
    }

    /// <summary>Ends the race. If the player has finished, the AI drives their car while they read the results.</summary>
    public override void FinishRace(FinishState state)
    {
        // Report first, because a listener may leave the race immediately.
        ReportFinish(state);
        base.FinishRace(state);
        if (state == FinishState.RaceComplete && MainRacer is { Actor: { } player })
            player.IsAutomatic = true;
    }

    public override void OnRetry()
    {
        base.OnRetry();
        SaveRecords();
        _hasRetry = true;
        if (MainRacer?.Actor is { } player)
            player.IsAutomatic = false;
        CancelGiveUp();
        HasCrossedStartingLine = false;
        RewardsHolder?.Clear();
    }

    public override void OnQuit()
    {
        base.OnQuit();
        SaveRecords();
        ReturnToMainMenu();
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        // The player chooses a deck of parts while everything is loading.
        float choiceDuration = 0f;
        if (KivoExperienceHelpers.GetCurrentDeckCount() > 1)
            choiceDuration = RnDHelpers.Catalog?.Description?.GeneralSettings.DeckChooseDuration ?? 0f;
        var choice = new DeckSelectionAsyncOperation(choiceDuration);
        DeckSelectionOperation = choice;
        if (choice.Duration > 0f)
            choice.Execute();
        CreateAiManager();
        DynamicsManager vehicles = DynamicsManager.Instance;
        vehicles.StartContextType = StartContextType;
        vehicles.BehaviourAnalyzerType = typeof(SafetyRating);
        DunvikDebugManager.Instance.DebugSettings.ApplyTo(vehicles);
        base.OnGameModePreStart(gameModeRequiredOperations);
        vehicles.IsRewindModeEnabled = IsRewindAllowed();
        Race = GetRace() as KivoRace;
        DataCatalog = DatabaseManager.Instance.GetCatalog<KivoDataCatalog>();
        Track = Race is null ? null : DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()?.FindTrack(Race.TrackUID) as KivoTrack;
        // The circuit is still inactive. This weather is applied when the circuit is activated.
        RenderSettingsSelector.SetSelectedRenderSettingsOption((int)(Race?.Weather ?? KivoWeather.None));
        InitSegment(RaceModeData?.SegmentType ?? SegmentType.RaceStart);
        GenerateRacerPilots();
        PrepareOpponentsCreation(gameModeRequiredOperations);
        if (choice.Duration > 0f)
            gameModeRequiredOperations.AddOperation(new IAsyncOperation(choice.Wait(), DeckSelectionAsyncOperation.OPERATION_NAME));
    }

    protected override void OnPreStartOperationsComplete(IAsyncOperation operation)
    {
        DeckSelectionOperation = null;
        ReadCupPoints();
        base.OnPreStartOperationsComplete(operation);
        foreach (Racer racer in Racers)
            AddDriverModel(racer);
    }

    protected override void OnGameModeStart()
    {
        base.OnGameModeStart();
        InitRivalRacer(RivalRacer);
        HasCrossedStartingLine = false;
        if (ErrorContext is { } errors)
            errors.ErrorEvent += HandleHeavyError;
        if (Race is not null || !GameManager.HasInstance)
            return;
        Logger.LogError(GetType().Name, "The race isn't in the career, so the menu opens again");
        MainThread.Post(ReturnToMainMenu);
    }

    protected override void OnGameModeStop()
    {
        SendRaceCompletedAnalytics();
        if (ErrorContext is { } errors)
            errors.ErrorEvent -= HandleHeavyError;
        WatchPlayer(false);
        if (MainRacer?.Actor is { HasDynamics: true } car)
            car.Dynamics.EventHandler -= HandleDynamicsEvent;
        base.OnGameModeStop();
        DataCatalog = null;
        Track = null;
        Race = null;
        VehicleManager.Instance.Clear();
        CancelGiveUp();
        DynamicsManager.Instance.IsTimeScaleLocked = false;
        DynamicsManager.Instance.TimeScale = 1f;
        RacerProgression.StartLineCrossedEvent -= OnStartLineCrossed;
    }

    protected override void UndoPreparation()
    {
        base.UndoPreparation();
        DynamicsManager vehicles = DynamicsManager.Instance;
        if (vehicles.StartContextType == StartContextType)
            vehicles.StartContextType = null;
        vehicles.BehaviourAnalyzerType = null;
        ClearPilots();
        RewardsHolder?.Delete();
        RewardsHolder = null;
        ReturnLentCar();
    }

    /// <summary>Initialises the graphics. In qualifying, the other cars are drawn as ghosts.</summary>
    protected override Transform? InitializeGraphics()
    {
        Transform? player = base.InitializeGraphics();
        if (player is not null && RaceModeData?.SegmentType == SegmentType.Qualifying)
            RaceGraphicsInitializer!.InitializeGhostRenderer(player);
        return player;
    }

    protected override void CreateAiManager()
    {
        AiManager = new KivoAiManager();
        AiManager.Initialize();
    }

    protected override Racer? SelectMainRacer()
    {
        Racer? main = base.SelectMainRacer();
        InitMainRacer(main);
        return main;
    }

    protected override void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        base.OnSequenceChanged(sequence, eventType);
        if (eventType != Sequencer.SequenceEventType.Started)
            return;
        bool isQualifying = RaceModeData?.SegmentType == SegmentType.Qualifying;
        if (sequence is IIntroSequence && RollingStartEnabled)
        {
            if (MainRacer?.Actor is { } player)
                player.IsAutomatic = true;
            foreach (Racer racer in Racers)
            {
                if (racer.Actor is not { HasDynamics: true } car)
                    continue;
                car.IsMotionLocked = false;
                car.Dynamics.PauseSimulation(false);
            }
            AiManager?.RaiseEvent((int)IAiManager.EventType.RollingStartBegin, null);
            if (isQualifying)
                RacerProgression.StartLineCrossedEvent += OnStartLineCrossed;
        }
        if (sequence is not IRunSequence)
            return;
        BeginRace();
        if (isQualifying)
            return;
        float start = MainRacer?.Actor is { HasDynamics: true } main ? main.Dynamics.Time : 0f;
        foreach (Racer racer in Racers)
            racer.Progression?.SetRaceZeroTime(start);
        if (!RollingStartEnabled)
            return;
        // A rewind mustn't lead back into the rolling start, in which the cars drive by themselves.
        foreach (Racer racer in Racers)
            if (racer.Actor is { HasDynamics: true } car)
                car.Dynamics.ClearRewindHistory();
        AiManager?.RaiseEvent((int)IAiManager.EventType.RollingStartEnd, null);
    }

    protected virtual Type? StartContextType => typeof(KivoStartContext);

    protected internal void SetRewardsHolder(IRewardsHolder? holder) => RewardsHolder = holder;

    protected virtual void SetupRival() { }

    // The segment determines the start: whether cars collide, whether they stand or roll, and from which lap on they may use DRS.

    protected virtual void InitSegment(SegmentType segment)
    {
        switch (segment)
        {
            case SegmentType.Qualifying:
                InitQualifyingSegment();
                break;
            case SegmentType.RaceStart:
                InitRaceStartSegment();
                break;
            case SegmentType.Overtaking:
                InitOvertakingSegment();
                break;
            case SegmentType.PitStop:
                Logger.LogWarning(GetType().Name, "Pit Stop use Overtaking setting");
                InitOvertakingSegment();
                break;
            case SegmentType.RaceFinish:
                Logger.LogWarning(GetType().Name, "Race Finish use Overtaking setting");
                InitOvertakingSegment();
                break;
            default:
                Logger.LogWarning(GetType().Name, "No segment was selected, use Race Start segment as default.");
                InitRaceStartSegment();
                break;
        }
    }

    protected virtual void InitQualifyingSegment() => SetSegment(false, StartingPlacement.StackedRolling, true, false, -1);

    protected virtual void InitRaceStartSegment() => SetSegment(true, StartingPlacement.Staggered, false, true, 2);

    protected virtual void InitPitStopSegment() => SetSegment(true, StartingPlacement.Staggered, true, false, 0);

    protected virtual void InitOvertakingSegment() => SetSegment(true, StartingPlacement.Rolling, true, false, 0);

    protected virtual void InitRaceFinishSegment() => SetSegment(true, StartingPlacement.Staggered, true, false, 0);

    protected virtual void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.BrokenWheel)
            _delayedGiveUpAfterBreak ??= StartRoutine(DelayedGiveUpAfterBreak());
    }

    private void SetSegment(bool haveCollisions, StartingPlacement placement, bool isRolling, bool hasMiniGame, int minLapForDRS)
    {
        DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = haveCollisions;
        _startingPlacement = placement;
        RollingStartEnabled = isRolling;
        StartMiniGameEnabled = hasMiniGame;
        MinLapForDRS = minLapForDRS;
    }

    private IEnumerator DelayedGiveUpAfterBreak()
    {
        bool hasRewound = false;
        float time = 0f;
        while (time < _secondsToWaitAfterCrash)
        {
            yield return null;
            if (Rewind.TryGetInstance is { IsActive: true })
                hasRewound = true;
            // The player has rewound the race to before the crash and continues.
            else if (hasRewound && MainRacer?.Actor is { HasDynamics: true, Dynamics.HasBrokenPart: false })
            {
                _delayedGiveUpAfterBreak = null;
                yield break;
            }
            // The pause menu stops this countdown, except in duels, which continue behind the menu.
            else if (!SuspendInputsOnPause || !IsGamePaused)
                time += Clock.UnscaledFrameTime;
        }
        if (Sequencer is not { CurrentSequence: IRunSequence } || GetSequence(RaceModeSequence.Finish) is not { } finish)
            yield break;
        ((IFinishSequence)finish).Initialize(FinishState.CarBroken);
        Sequencer.PushSequence(finish);
    }

    private void CancelGiveUp()
    {
        if (_delayedGiveUpAfterBreak is not null)
            StopRoutine(_delayedGiveUpAfterBreak);
        _delayedGiveUpAfterBreak = null;
    }

    /// <summary>Stops the cars after a heavy network error, whose dialog leads out of the race.</summary>
    private void HandleHeavyError(NetworkErrorWeight weight, NetworkErrorType type)
    {
        if (weight == NetworkErrorWeight.Heavy)
            PauseSimulation();
        ResetSimulationPauseCounter();
    }

    /// <summary>Restores the player's own car and the current season after an event that lent the player a car.</summary>
    internal static void ReturnLentCar()
    {
        if (KivoPlayerProfile.Current is { } player)
            player.Car.CancelOverriddenCar();
        KivoPlayerInfoManager.TryGetInstance?.CancelYearOverride();
        RnDHelpers.CustomPerformanceStatsBindingID = null;
    }

    private void OnStartLineCrossed(Racer racer)
    {
        if (racer == MainRacer)
            HasCrossedStartingLine = true;
        if (racer.Actor is { HasDynamics: true, Dynamics.AiBehaviour: IStatesAiBehaviour behaviour })
            behaviour.OnRollingStartEnd();
    }
}
