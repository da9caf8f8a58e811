using System.Collections;
using Analytics;
using Zorvik.Brenik.Race;
using Zorvik.Kivo.Catalogs.DuelSettings;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.Race;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>
/// The player races one rival: another player, or an AI driver supplied by the duel server. The server receives the progress of both and decides the
/// rewards.
/// </summary>
public sealed partial class DuelRaceMode : IKivoRaceMode
{
    /// <summary>Seconds between placing the cars on the grid and reporting the player as ready.</summary>
    private const float TIME_TO_WAIT_BEFORE_RACE_START = 5f;

    /// <summary>Up to this many seconds after the start time, a rival who leaves counts as having left before the race.</summary>
    private const double MAX_GRID_MESSAGE_DELAY = 12;

    /// <summary>Maximum seconds from the rival's finish until their time arrives here.</summary>
    private const float MaxFinishMessageDelay = 1f;

    private KivoSyncMultiplayerWrapper? _kivoSyncMultiplayerWrapper;
    private KivoPlayerProfile? _playerProfile;
    private KivoPublicPlayerProfile? _opponentPublicProfile;

    /// <summary>The start time that the server has set; <see cref="DateTime.MinValue"/> until it arrives.</summary>
    private DateTime _startRaceTime = DateTime.MinValue;
    private Dictionary<Racer, RacerData> _networkPlayerDataByRacer = [];
    private bool _isOnboardingRace;
    private bool _isOnGrid;
    private bool _isOver;
    private bool _isRated;
    private bool _hasLostRival;
    private bool _hasOutlastedRival;
    private bool _hasLeftAsWinner;
    private CatchUpBoost? _catchUpBoost;
    private CollisionPreventionSystem? _collisionPrevention;
    private Listeners<Action<bool>> _waitingForSyncEvent;
    private Listeners<Action<bool>> _collisionRemoved;
    private Listeners<Action> _duelResultsUpdated;

    /// <summary>Raised with true when the start time is known, with false when it has come.</summary>
    public override event Action<bool> WaitingForSyncEvent
    {
        add => _waitingForSyncEvent.Add(value);
        remove => _waitingForSyncEvent.Remove(value);
    }

    /// <summary>Raised when collisions between the two cars are switched off (true) or on again (false).</summary>
    public event Action<bool> CollisionRemoved
    {
        add => _collisionRemoved.Add(value);
        remove => _collisionRemoved.Remove(value);
    }

    public event Action DuelResultsUpdated
    {
        add => _duelResultsUpdated.Add(value);
        remove => _duelResultsUpdated.Remove(value);
    }

    public override RaceModeType RaceType => RaceModeType.Duel;
    public override RaceSegment Mission => RaceSegment.Overtaking;
    public override MultiplayerType MultiplayerType => MultiplayerType.Online;
    public bool IsRivalHuman => _kivoSyncMultiplayerWrapper is { IsOpponentHuman: true };

    /// <summary>Whether a pause stops the race. Only tutorial duels can be stopped.</summary>
    public override bool SuspendInputsOnPause => _isOnboardingRace;
    public override bool UseResumeLogic => _isOnboardingRace;

    public KivoSyncMultiplayerWrapper? SyncMultiplayerWrapper => _kivoSyncMultiplayerWrapper;
    public KivoPlayerProfile? PlayerProfile => _playerProfile;
    public KivoPublicPlayerProfile? OpponentPublicProfile => _opponentPublicProfile;
    public DuelRewardsHolder? DuelRewards => RewardsHolder as DuelRewardsHolder;

    /// <summary>Whether this duel belongs to the tutorial.</summary>
    public override bool IsOnboardingRace => _isOnboardingRace;

    /// <summary>Whether the server hasn't sent the start time yet.</summary>
    internal bool IsWaitingForStartTime => _kivoSyncMultiplayerWrapper is not null && _startRaceTime == DateTime.MinValue;

    /// <summary>Whether the intro is over, but the race can't start yet.</summary>
    internal bool IsWaitingOnGrid => _isOnGrid && (IsWaitingForStartTime || IsWaitingForSync());

    /// <summary>Whether the rival has left or broken down. Their car may keep driving.</summary>
    internal bool IsRivalOut => DuelRewards is { OpponentChronoTicks: < 0 };

    /// <summary>Whether a human rival was out first, so the player can't lose.</summary>
    internal bool CannotLose => _hasOutlastedRival || _kivoSyncMultiplayerWrapper is { CannotLose: true };

    /// <summary>Whether the winner is known: the server has sent the result, or the player has left as the certain winner.</summary>
    internal bool IsDecided => _hasLeftAsWinner || DuelRewards is { ShouldDisplayEndRacePanel: true };

    /// <summary>Seconds since the start of the race, even if the player has finished.</summary>
    internal float SecondsSinceStart =>
        MainRacer is { Actor: { HasDynamics: true } car, Progression: { } progression } ? car.Dynamics.Time - progression.RaceZeroTime : 0f;

    /// <summary>Whether the race hasn't begun yet. Until then, the player can leave without losing.</summary>
    internal bool IsBeforeLights => !IsRaceStarted && !_isOver;

    internal override bool IsOver => _isOver || base.IsOver;

    /// <summary>Whether the connection to a human rival is lost. The AI then drives the rival's car in this game.</summary>
    internal bool IsRivalDisconnected => _hasLostRival && IsRivalHuman && !IsRivalOut;

    internal override Racer? ActiveRival => IsRivalOut || IsRivalDisconnected ? null : RivalRacer;

    private static KivoGameSettingsDescription? SeriesSettings =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description;

    private bool IsQualifying => RaceModeData?.SegmentType == SegmentType.Qualifying;

    /// <summary>Whether a player in the tutorial races an AI rival. Two players in the tutorial race under the normal rules.</summary>
    private bool IsForTutorialPlayers => !IsRivalHuman && TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague();

    public override bool AllowEndAsStart() => true;

    public override bool IsWaitingForSync() => ZorvikTime.UtcNow < _startRaceTime;

    public override DateTime GetStartRaceTime() => _startRaceTime;

    public override void OnDeckSelected(int deckIndex) => _kivoSyncMultiplayerWrapper?.SendDeckSelection(deckIndex);

    public static string GetGameModeDescription(SegmentType segment) =>
        LocalizationTools.GetText(
            segment switch
            {
                SegmentType.Qualifying => "COMMON_GAME_MODE_QUALIFYING",
                SegmentType.RaceStart => "COMMON_GAME_MODE_RACESTART",
                SegmentType.Overtaking => "COMMON_GAME_MODE_OVERTAKING",
                SegmentType.PitStop => "COMMON_GAME_MODE_PITSTOP",
                SegmentType.RaceFinish => "COMMON_GAME_MODE_RACEFINISH",
                _ => "COMMON_GAME_MODE_DUEL",
            }
        );

    /// <summary>Returns the objective to show for a segment; empty if it is just to win.</summary>
    public static string GetGameModeObjective(SegmentType segment) =>
        segment switch
        {
            SegmentType.Qualifying => LocalizationTools.GetText("RACE_OBJECTIVE_QUALIFYING"),
            SegmentType.RaceStart => LocalizationTools.GetText("RACE_OBJECTIVE_RACESTART"),
            SegmentType.Overtaking => LocalizationTools.GetText("RACE_OBJECTIVE_OVERTAKING"),
            _ => "",
        };

    /// <summary>Returns what the player may do. A duel can't be restarted, and a tutorial duel can't be given up either.</summary>
    public override IRacePermissions? GetPermissions()
    {
        var permissions = RacePermissions.AllFree();
        permissions.RemoveFlag(RaceModePermissions.CanRetryPauseMenu);
        if (_isOnboardingRace)
            permissions.RemoveFlag(RaceModePermissions.CanGiveUp);
        return permissions;
    }

    /// <summary>Sets the speeds of all cars during the rolling start.</summary>
    public void StartVehicleRollingStartContext(float duration, float startVelocityInKmph, float endVelocityInKmph)
    {
        foreach (Racer racer in Racers)
            if (racer.Actor is { HasDynamics: true } car)
                car.Dynamics.SetRollingStartContext(duration, startVelocityInKmph, endVelocityInKmph);
    }

    public override void BeginRace()
    {
        base.BeginRace();
        if (RivalRacer?.Actor is { HasDynamics: true } rival)
            rival.Dynamics.EventHandler += HandleOpponentDynamicsEvent;
        _catchUpBoost = new CatchUpBoost();
        _catchUpBoost.Initialize(this);
        SegmentType segment = RaceModeData?.SegmentType ?? SegmentType.RaceStart;
        _collisionPrevention?.SetForceDeactivateCollisionDuration(
            SeriesSettings?.KivoDuelSettings.GetDurationdurationInactivateCollisionAtBeginOfRace(segment) ?? 0f
        );
    }

    public override void StartRace()
    {
        base.StartRace();
        if (!IsQualifying && RivalRacer?.Actor is { } rival)
            GhostRenderManager.TryGetInstance?.FadeActor(rival.Transform, 1f);
    }

    /// <summary>Waits after the intro until the start time is known, and then starts the race at that time.</summary>
    internal IEnumerator WaitForStart()
    {
        _isOnGrid = true;
        while (IsWaitingForStartTime)
            yield return null;
        WaitForSync();
    }

    /// <summary>Ends the race. After a breakdown, the finish sequence calls this method a second time, which has no effect.</summary>
    public override void FinishRace(FinishState state)
    {
        if (_isOver)
            return;
        _isOver = true;
        base.FinishRace(state);
        if (state != FinishState.RaceComplete)
            UpdateSafetyRating(state);
    }

    /// <summary>Blocks the inputs for the camera, because the pause menu uses them.</summary>
    public override void OnGamePaused()
    {
        base.OnGamePaused();
        MainRacer?.AddPreventerInputCamera(this);
    }

    public override void OnRetry()
    {
        base.OnRetry();
        _isOver = false;
        _isRated = false;
        Retry();
        _catchUpBoost?.DisengageCatchUpBoost();
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        // Cars get their behaviour analysers when they are created, so this must be set first.
        DynamicsManager.Instance.BehaviourAnalyzerOnlyOnHero = false;
        base.OnGameModePreStart(gameModeRequiredOperations);
        // The clock that both players share mustn't be adjusted during the race.
        ZorvikTime.TryGetInstance?.AllowServerTimeUpdate(false);
        SetRewardsHolder(_kivoSyncMultiplayerWrapper?.DuelRewardsHolder);
    }

    protected override void OnPreStartOperationsComplete(IAsyncOperation operation)
    {
        base.OnPreStartOperationsComplete(operation);
        DynamicsManager.Instance.IsBackOnTrackDisabled = true;
        DynamicsManager.Instance.IsFakeSimulationDisabled = DunvikDebugManager.Instance.DebugSettings.NoFakeSimulation;
    }

    protected override void OnGameModeStart()
    {
        RacerProgression.CheckpointEvent += CheckpointCrossed;
        RacerProgression.NewLapEvent += EndLineCrossed;
        _isOnboardingRace = IsForTutorialPlayers;
        base.OnGameModeStart();
        SetBreakingSpeeds();
        if (!IsQualifying)
            StartCollisionPrevention();
    }

    protected override void OnGameModeStop()
    {
        RacerProgression.CheckpointEvent -= CheckpointCrossed;
        RacerProgression.NewLapEvent -= EndLineCrossed;
        if (_collisionPrevention is { } prevention)
        {
            prevention.OnIgnoreCollisionsStateChangedHandler -= OnIgnoreCollisionsStateChanged;
            prevention.Dispose();
        }
        _collisionPrevention = null;
        if (MainRacer?.Actor?.VehicleFx is { } effects)
        {
            effects.ClearVeryImportantOpponents();
            effects.ClearImportantOpponents();
        }
        EndFakedFinish();
        ReportEarlyVictory();
        DynamicsManager vehicles = DynamicsManager.Instance;
        vehicles.IsTimeScaleLocked = false;
        vehicles.TimeScale = 1f;
        if (RivalRacer?.Actor is { HasDynamics: true } rival)
            rival.Dynamics.EventHandler -= HandleOpponentDynamicsEvent;
        LeaveSession();
        _catchUpBoost?.Delete();
        _catchUpBoost = null;
        if (GhostRenderManager.TryGetInstance is { } ghosts)
            ghosts.OnPreloadComplete -= ShowOpponent;
        base.OnGameModeStop();
    }

    protected override void UndoPreparation()
    {
        LeaveSession();
        base.UndoPreparation();
        ZorvikTime.TryGetInstance?.AllowServerTimeUpdate(true);
        // Restore the defaults for the next race.
        DynamicsManager vehicles = DynamicsManager.Instance;
        vehicles.BehaviourAnalyzerOnlyOnHero = true;
        vehicles.IsBackOnTrackDisabled = false;
        vehicles.IsFakeSimulationDisabled = false;
        vehicles.OnlySynchronizeVillainRemotely = false;
        vehicles.IsSimulationPauseDisabled = false;
    }

    private void LeaveSession()
    {
        ClearSyncMultiplayerWrapper();
        if (_opponentPublicProfile is { } opponent)
            opponent.DeckSelected -= AdjustRival;
        _networkPlayerDataByRacer = [];
        _opponentPublicProfile = null;
        _playerProfile = null;
        _startRaceTime = DateTime.MinValue;
    }

    /// <summary>Initialises the graphics, and draws the rival solid as long as the cars can collide.</summary>
    protected override Transform? InitializeGraphics()
    {
        Transform? player = base.InitializeGraphics();
        if (player is null)
            return null;
        if (IsQualifying && GhostRenderManager.TryGetInstance is { } ghosts)
            ghosts.OnPreloadComplete += ShowOpponent;
        if (IsQualifying || RivalRacer?.Actor is not { } rival)
            return player;
        RaceGraphicsInitializer!.InitializeGhostRendererForOpponentOnly(player, rival);
        rival.DisableGhostitudeUpdate = true;
        GhostRenderManager.TryGetInstance?.FadeActor(rival.Transform, 1f);
        return player;
    }

    /// <summary>Shows the rival. In qualifying, this happens after the ghosts have been preloaded.</summary>
    protected override void ShowOpponent()
    {
        base.ShowOpponent();
        if (GhostRenderManager.TryGetInstance is { } ghosts)
            ghosts.OnPreloadComplete -= ShowOpponent;
    }

    protected override void InitPause() => DynamicsManager.Instance.IsSimulationPauseDisabled = !IsForTutorialPlayers;

    protected override void InitRanking() => Ranking!.Init(RetrieveRacingActors(), MainRacer?.Actor, RivalRacer?.Actor);

    protected override void OnFrame()
    {
        base.OnFrame();
        if (CurrentState != State.Active)
            return;
        if (IsRaceStarted)
            _catchUpBoost?.UpdateCatchUpBoost();
        DynamicsManager vehicles = DynamicsManager.Instance;
        vehicles.IsBackOnTrackDisabled = !_isOnboardingRace;
        vehicles.OnlySynchronizeVillainRemotely = DunvikDebugManager.Instance.DebugSettings.OnlySynchronizeRivalInDuelMode;
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        _collisionPrevention?.Update(Clock.FrameTime);
    }

    // A duel isn't paused when the app goes to the background. GSRTManager decides whether the player leaves the duel.

    protected override void OnAppPause(bool paused) { }

    protected override void OnAppFocus(bool focused) { }

    protected override void OnAppQuit()
    {
        base.OnAppQuit();
        if (CurrentState != State.Active)
            return;
        if (!IsBeforeLights)
            UpdateSafetyRating(FinishState.PlayerGaveUp);
        ReportEarlyVictory();
    }

    /// <summary>Sets how hard the rival must hit the player's car to break a part. The league defines it.</summary>
    private void SetBreakingSpeeds()
    {
        if (MainRacer?.Actor?.VehicleFx is not { Enabled: true } effects)
            return;
        if (_playerProfile?.Ranking.GetLeagueElement() is { } league)
        {
            effects.MinVelocityWithImportantOpponentToBreakPartInKmph = league.MinVelocityWithImportantOpponentToBreakPartInKmph;
            effects.MinVelocityWithVeryImportantOpponentToBreakPartInKmph = league.MinVelocityWithVeryImportantOpponentToBreakPartInKmph;
        }
        if (RivalRacer?.Actor is not { HasDynamics: true } rival)
            return;
        if (IsRivalHuman)
            effects.AddVeryImportantOpponent(rival.Dynamics);
        else
            effects.AddImportantOpponent(rival.Dynamics);
    }

    /// <summary>
    /// Disables collisions in dangerous situations if both players are in a high enough league. The best league has the lowest number.
    /// </summary>
    private void StartCollisionPrevention()
    {
        if (SeriesSettings?.KivoDuelSettings is not { } settings || Track is not { } track)
            return;
        if (MainRacer?.Actor is not { HasDynamics: true } player || RivalRacer?.Actor is not { HasDynamics: true } rival)
            return;
        int tier = Math.Max(_opponentPublicProfile?.Ranking.LeagueTier ?? 0, 0);
        if (Math.Max(tier, _playerProfile?.Ranking.LeagueTier ?? 0) > settings.MininumLeagueTierToRemoveCollision)
            return;
        _collisionPrevention = new CollisionPreventionSystem(
            settings.DiffLongitudinalVelocityToRemoveCollision * track.CollisionPreventionSystemLongitudinalSpeedCoefficient,
            settings.DiffLateralVelocityToRemoveCollision * track.CollisionPreventionSystemLateralSpeedCoefficient,
            settings.DurationOfContactToBeContinuous,
            settings.MinCurvatureRadiusScale,
            settings.MaxCurvatureRadiusScale,
            settings.DurationToReactivateCollision
        );
        _collisionPrevention.OnIgnoreCollisionsStateChangedHandler += OnIgnoreCollisionsStateChanged;
        _collisionPrevention.AddDynamics(player.Dynamics);
        _collisionPrevention.AddDynamics(rival.Dynamics);
    }

    /// <summary>Lets the rival's car become transparent while the player can drive through it.</summary>
    internal void OnIgnoreCollisionsStateChanged(bool areIgnored, BaseCollider first, BaseCollider second)
    {
        if (RivalRacer?.Actor is { } rival && GhostRenderManager.TryGetInstance is { } ghosts)
        {
            if (areIgnored)
                ghosts.ShowActor(rival.Transform);
            else
                ghosts.FadeActor(rival.Transform, 1f);
        }
        _collisionRemoved.Alive?.Invoke(areIgnored);
    }
}
