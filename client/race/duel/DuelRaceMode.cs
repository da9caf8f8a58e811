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
/// The player races one rival on one stretch of a track, another player or one whom the duel's server makes up. Cars that nobody plays fill the
/// grid. Both games start at one moment and tell the server how it goes; it decides what the duel has earned.
/// </summary>
public sealed partial class DuelRaceMode : IKivoRaceMode
{
    /// <summary>In seconds, from the cars on their grid until the player counts as ready.</summary>
    private const float TIME_TO_WAIT_BEFORE_RACE_START = 5f;

    /// <summary>In seconds from the agreed start, six before the lights go out: so late the duel's server may still tell who has left before.</summary>
    private const double LATEST_WORD_FROM_GRID = 12;

    private KivoSyncMultiplayerWrapper? _kivoSyncMultiplayerWrapper;
    private KivoPlayerProfile? _playerProfile;
    private KivoPublicPlayerProfile? _opponentPublicProfile;

    /// <summary>The earliest date until both games have agreed.</summary>
    private DateTime _startRaceTime = DateTime.MinValue;
    private Dictionary<Racer, RacerData> _networkPlayerDataByRacer = [];
    private bool _isOnboardingRace, _isOnGrid, _isOver, _isRated, _hasLostRival, _hasOutlastedRival;
    private CatchUpBoost? _catchUpBoost;
    private CollisionPreventionSystem? _collisionPrevention;
    private Listeners<Action<bool>> _waitingForSyncEvent, _collisionRemoved;
    private Listeners<Action> _duelResultsUpdated;

    /// <summary>Tells with true that the start is agreed on, with false that it is there.</summary>
    public override event Action<bool> WaitingForSyncEvent { add => _waitingForSyncEvent.Add(value); remove => _waitingForSyncEvent.Remove(value); }

    /// <summary>The two cars pass through each other, or with false no longer do.</summary>
    public event Action<bool> CollisionRemoved { add => _collisionRemoved.Add(value); remove => _collisionRemoved.Remove(value); }

    public event Action DuelResultsUpdated { add => _duelResultsUpdated.Add(value); remove => _duelResultsUpdated.Remove(value); }

    public override RaceModeType RaceType => RaceModeType.Duel;
    public override RaceSegment Mission => RaceSegment.Overtaking;
    public override MultiplayerType MultiplayerType => MultiplayerType.Online;
    public bool IsRivalHuman => _kivoSyncMultiplayerWrapper is { IsOpponentHuman: true };

    /// <summary>Only newcomers can hold a duel: the others' rival drives on.</summary>
    public override bool SuspendInputsOnPause => _isOnboardingRace;
    public override bool UseResumeLogic => _isOnboardingRace;

    public KivoSyncMultiplayerWrapper? SyncMultiplayerWrapper => _kivoSyncMultiplayerWrapper;
    public KivoPlayerProfile? PlayerProfile => _playerProfile;
    public KivoPublicPlayerProfile? OpponentPublicProfile => _opponentPublicProfile;
    public DuelRewardsHolder? DuelRewards => RewardsHolder as DuelRewardsHolder;

    /// <summary>This is one of a newcomer's first duels.</summary>
    public override bool IsOnboardingRace => _isOnboardingRace;

    /// <summary>The other player's game isn't ready yet.</summary>
    internal bool IsWaitingForStartTime => _kivoSyncMultiplayerWrapper is not null && _startRaceTime == DateTime.MinValue;

    /// <summary>The player sits in his car, but the race can't begin yet.</summary>
    internal bool IsWaitingOnGrid => _isOnGrid && (IsWaitingForStartTime || IsWaitingForSync());

    /// <summary>He has left or broken down, and gets no time. His car may drive on.</summary>
    internal bool IsRivalOut => DuelRewards is { OpponentChronoTicks: < 0 };

    /// <summary>Another player has left or was out first. A made-up rival who breaks down saves nobody.</summary>
    internal bool CannotLose => _hasOutlastedRival || _kivoSyncMultiplayerWrapper is { CannotLose: true };

    /// <summary>Whoever leaves now has lost nothing, and has no result.</summary>
    internal bool IsBeforeLights => !IsRaceStarted && !_isOver;

    internal override bool IsOver => _isOver || base.IsOver;

    /// <summary>The two games hear each other no more. Both race on, and here his car drives by itself.</summary>
    internal bool IsRivalUnheard => _hasLostRival && IsRivalHuman && !IsRivalOut;

    internal override Racer? TimedRival => IsRivalOut || IsRivalUnheard ? null : RivalRacer;

    private static KivoGameSettingsDescription? SeriesSettings =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description;

    private bool IsQualifying => RaceModeData?.SegmentType == SegmentType.Qualifying;

    /// <summary>Two newcomers who race against each other race like all others: neither can hold the other, and both need the same grid.</summary>
    private bool IsForNewcomers => !IsRivalHuman && TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague();

    public override bool AllowEndAsStart() => true;
    public override bool IsWaitingForSync() => ZorvikTime.UtcNow < _startRaceTime;
    public override DateTime GetStartRaceTime() => _startRaceTime;
    public override void OnDeckSelected(int deckIndex) => _kivoSyncMultiplayerWrapper?.SendDeckSelection(deckIndex);

    public static string GetGameModeDescription(SegmentType segment) => LocalizationTools.GetText(segment switch
    {
        SegmentType.Qualifying => "COMMON_GAME_MODE_QUALIFYING",
        SegmentType.RaceStart => "COMMON_GAME_MODE_RACESTART",
        SegmentType.Overtaking => "COMMON_GAME_MODE_OVERTAKING",
        SegmentType.PitStop => "COMMON_GAME_MODE_PITSTOP",
        SegmentType.RaceFinish => "COMMON_GAME_MODE_RACEFINISH",
        _ => "COMMON_GAME_MODE_DUEL",
    });

    /// <summary>What the player has to do in a segment; empty where winning says it all.</summary>
    public static string GetGameModeObjective(SegmentType segment) => segment switch
    {
        SegmentType.Qualifying => LocalizationTools.GetText("RACE_OBJECTIVE_QUALIFYING"),
        SegmentType.RaceStart => LocalizationTools.GetText("RACE_OBJECTIVE_RACESTART"),
        SegmentType.Overtaking => LocalizationTools.GetText("RACE_OBJECTIVE_OVERTAKING"),
        _ => "",
    };

    /// <summary>What the player may do in a duel, which is driven once.</summary>
    public override IRacePermissions? GetPermissions()
    {
        var permissions = RacePermissions.AllForFree();
        permissions.RemoveFlag(RaceModePermissions.CanRetryPauseMenu);
        if (_isOnboardingRace) permissions.RemoveFlag(RaceModePermissions.CanGiveUp);
        return permissions;
    }

    /// <summary>All cars drive at these speeds when the race begins.</summary>
    public void StartVehicleRollingStartContext(float duration, float startVelocityInKmph, float endVelocityInKmph)
    {
        foreach (Racer racer in Racers)
            if (racer.Actor is { HasDynamics: true } car) car.Dynamics.SetRollingStartContext(duration, startVelocityInKmph, endVelocityInKmph);
    }

    public override void BeginRace()
    {
        base.BeginRace();
        if (RivalRacer?.Actor is { HasDynamics: true } rival) rival.Dynamics.EventHandler += HandleOpponentDynamicsEvent;
        _catchUpBoost = new CatchUpBoost();
        _catchUpBoost.Initialize(this);
        _collisionPrevention?.SetForceDeactivateCollisionDuration(
            SeriesSettings?.KivoDuelSettings.GetDurationdurationInactivateCollisionAtBeginOfRace(RaceModeData?.SegmentType ?? SegmentType.RaceStart) ?? 0f);
    }

    public override void StartRace()
    {
        base.StartRace();
        if (!IsQualifying && RivalRacer?.Actor is { } rival) GhostRenderManager.TryGetInstance?.FadeActor(rival.Transform, 1f);
    }

    /// <summary>The film is over. The race begins when both games have agreed on the moment, and it is there.</summary>
    internal IEnumerator AwaitStart()
    {
        _isOnGrid = true;
        while (IsWaitingForStartTime) yield return null;
        WaitForSync();
    }

    /// <summary>Ends the race once: whoever breaks down is out at that moment, and only sees the end later.</summary>
    public override void FinishRace(FinishState state)
    {
        if (_isOver) return;
        _isOver = true;
        base.FinishRace(state);
        if (state != FinishState.RaceComplete) UpdateSafetyRating(state);
    }

    /// <summary>The car can still be driven, but buttons belong to the menu.</summary>
    public override void OnGamePaused()
    {
        base.OnGamePaused();
        MainRacer?.AddPreventerInputCamera(this);
    }

    public override void OnRetry()
    {
        base.OnRetry();
        _isOver = _isRated = false;
        Retry();
        _catchUpBoost?.DisengageCatchUpBoost();
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        // Cars take their analysers when they are made.
        DynamicsManager.Instance.BehaviourAnalyzerOnlyOnHero = false;
        base.OnGameModePreStart(gameModeRequiredOperations);
        // Both players race on one time, from start to end.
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
        _isOnboardingRace = IsForNewcomers;
        base.OnGameModeStart();
        SetBreakingSpeeds();
        if (!IsQualifying) StartCollisionPrevention();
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
        DynamicsManager vehicles = DynamicsManager.Instance;
        (vehicles.IsTimeScaleLocked, vehicles.TimeScale) = (false, 1f);
        if (RivalRacer?.Actor is { HasDynamics: true } rival) rival.Dynamics.EventHandler -= HandleOpponentDynamicsEvent;
        LeaveSession();
        _catchUpBoost?.Delete();
        _catchUpBoost = null;
        if (GhostRenderManager.TryGetInstance is { } ghosts) ghosts.OnPreloadComplete -= ShowOpponent;
        base.OnGameModeStop();
    }

    protected override void UndoPreparation()
    {
        LeaveSession();
        base.UndoPreparation();
        ZorvikTime.TryGetInstance?.AllowServerTimeUpdate(true);
        // The next race has rules of its own.
        DynamicsManager vehicles = DynamicsManager.Instance;
        (vehicles.BehaviourAnalyzerOnlyOnHero, vehicles.IsBackOnTrackDisabled, vehicles.IsFakeSimulationDisabled) = (true, false, false);
        vehicles.IsSimulationPauseDisabled = vehicles.OnlySynchronizeVillainRemotely = false;
    }

    private void LeaveSession()
    {
        ClearSyncMultiplayerWrapper();
        if (_opponentPublicProfile is { } opponent) opponent.DeckSelected -= TuneRival;
        (_networkPlayerDataByRacer, _opponentPublicProfile, _playerProfile, _startRaceTime) = ([], null, null, DateTime.MinValue);
    }

    /// <summary>The rival is solid as long as the cars can touch.</summary>
    protected override Transform? InitializeGraphics()
    {
        Transform? player = base.InitializeGraphics();
        if (player is null) return null;
        if (IsQualifying && GhostRenderManager.TryGetInstance is { } ghosts) ghosts.OnPreloadComplete += ShowOpponent;
        if (IsQualifying || RivalRacer?.Actor is not { } rival) return player;
        RaceGraphicsInitializer!.InitializeGhostRendererForOpponentOnly(player, rival);
        rival.DisableGhostitudeUpdate = true;
        GhostRenderManager.TryGetInstance?.FadeActor(rival.Transform, 1f);
        return player;
    }

    /// <summary>Shows the rival; in a qualifying, as soon as all ghosts have been drawn once.</summary>
    protected override void ShowOpponent()
    {
        base.ShowOpponent();
        if (GhostRenderManager.TryGetInstance is { } ghosts) ghosts.OnPreloadComplete -= ShowOpponent;
    }

    protected override void InitPause() =>
        DynamicsManager.Instance.IsSimulationPauseDisabled = !IsForNewcomers;

    protected override void InitRanking() => Ranking!.Init(RetrieveRacingActors(), MainRacer?.Actor, RivalRacer?.Actor);

    protected override void OnFrame()
    {
        base.OnFrame();
        if (CurrentState != State.Active) return;
        if (IsRaceStarted) _catchUpBoost?.UpdateCatchUpBoost();
        DynamicsManager vehicles = DynamicsManager.Instance;
        vehicles.IsBackOnTrackDisabled = !_isOnboardingRace;
        vehicles.OnlySynchronizeVillainRemotely = DunvikDebugManager.Instance.DebugSettings.OnlySynchronizeRivalInDuelMode;
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        _collisionPrevention?.Update(Clock.FrameTime);
    }

    // While the game rests the duel goes on; the session tells the other player.

    protected override void OnAppPause(bool paused)
    {
    }

    protected override void OnAppFocus(bool focused)
    {
    }

    protected override void OnAppQuit()
    {
        base.OnAppQuit();
        if (CurrentState == State.Active && !IsBeforeLights) UpdateSafetyRating(FinishState.PlayerGaveUp);
    }

    /// <summary>The league says how hard the rival has to hit the player's car until it breaks.</summary>
    private void SetBreakingSpeeds()
    {
        if (MainRacer?.Actor?.VehicleFx is not { Enabled: true } effects) return;
        if (_playerProfile?.Ranking.GetLeagueElement() is { } league)
            (effects.MinVelocityWithImportantOpponentToBreakPartInKmph, effects.MinVelocityWithVeryImportantOpponentToBreakPartInKmph) =
                (league.MinVelocityWithImportantOpponentToBreakPartInKmph, league.MinVelocityWithVeryImportantOpponentToBreakPartInKmph);
        if (RivalRacer?.Actor is not { HasDynamics: true } rival) return;
        if (IsRivalHuman) effects.AddVeryImportantOpponent(rival.Dynamics);
        else effects.AddImportantOpponent(rival.Dynamics);
    }

    /// <summary>Lets cars pass through each other from some league on. Leagues count down to the best one.</summary>
    private void StartCollisionPrevention()
    {
        if (SeriesSettings?.KivoDuelSettings is not { } settings || Track is not { } track) return;
        if (MainRacer?.Actor is not { HasDynamics: true } player || RivalRacer?.Actor is not { HasDynamics: true } rival) return;
        int tier = Math.Max(_opponentPublicProfile?.Ranking.LeagueTier ?? 0, 0);
        if (Math.Max(tier, _playerProfile?.Ranking.LeagueTier ?? 0) > settings.MininumLeagueTierToRemoveCollision) return;
        _collisionPrevention = new CollisionPreventionSystem(
            settings.DiffLongitudinalVelocityToRemoveCollision * track.CollisionPreventionSystemLongitudinalSpeedCoefficient,
            settings.DiffLateralVelocityToRemoveCollision * track.CollisionPreventionSystemLateralSpeedCoefficient,
            settings.DurationOfContactToBeContinuous, settings.MinCurvatureRadiusScale, settings.MaxCurvatureRadiusScale,
            settings.DurationToReactivateCollision);
        _collisionPrevention.OnIgnoreCollisionsStateChangedHandler += OnIgnoreCollisionsStateChanged;
        _collisionPrevention.AddDynamics(player.Dynamics);
        _collisionPrevention.AddDynamics(rival.Dynamics);
    }

    /// <summary>Whoever can drive through the rival sees it.</summary>
    internal void OnIgnoreCollisionsStateChanged(bool areIgnored, BaseCollider first, BaseCollider second)
    {
        if (RivalRacer?.Actor is { } rival && GhostRenderManager.TryGetInstance is { } ghosts)
        {
            if (areIgnored) ghosts.ShowActor(rival.Transform);
            else ghosts.FadeActor(rival.Transform, 1f);
        }
        _collisionRemoved.Alive?.Invoke(areIgnored);
    }
}
