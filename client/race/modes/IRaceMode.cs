using Analytics;
using RaceData;
using Vehicle;
using Zorvik.Ai;
using Zorvik.Catalogs;
using Zorvik.Graphics;
using Zorvik.Race.UI;
using Zorvik.Races;

/// <summary>The base of all race modes. Contains the racers, their ranking, and the sequences from the intro cinematic to the finish.</summary>
public abstract partial class IRaceMode : IGameMode
{
    public const int DefaultOpponentCount = 7;

    [Authored]
    internal Actor? _vehicleTemplate;

    [Authored]
    internal Actor? _aiTemplate;

    [Authored]
    internal RacerViewSettings? _viewSettings;

    [Authored]
    internal bool _alwaysUpdateGhost; // Stored; nothing reads it.

    [Authored]
    internal Camera? _cameraRewind;

    /// <summary>Seconds of the transition back from the camera that shows a rewind.</summary>
    [Authored]
    internal float _rewindTransitionDuration = 0.2f;

    [Authored]
    internal float _startMinigameInputTransitionDuration = 1f;

    [Authored]
    internal IntroCameraLibrary? _introCameraLibrary;

    /// <summary>Index of the library's camera for the intro cinematic; negative for the default one.</summary>
    [Authored]
    internal int _customCameraIndex = -1;

    [Authored]
    internal SoundGroup? _audioMixerGroupCar;

    // Stored, but nothing reads it.
    [Authored]
    internal SoundGroup? _audioMixerGroupCarReplay;

    [Authored]
    internal SoundGroup? _leaderboardMusicMixerGroup;

    [Authored]
    internal SoundGroup? _raceIntroMixerGroup;

    [Authored]
    internal SoundClip? _musicStartLine;

    [Authored]
    internal List<SoundClip> _leaderboardMusics = [];

    [Authored]
    internal SceneObject? _raceModeUITemplate;

    private IRaceModeSequence?[]? _sequences = new IRaceModeSequence?[(int)RaceModeSequence._Count];
    private List<Racer> _racers = [];
    private RaceModeGameStatus _gameStatus;
    private bool _isInCinematic;

    public abstract RaceModeType RaceType { get; }

    /// <summary>The name of this kind of race in analytics.</summary>
    public abstract RaceSegment Mission { get; }
    public abstract OpponentsMode Opponents { get; }

    public Actor? VehicleTemplate => _vehicleTemplate;
    public RacerViewSettings? ViewSettings => _viewSettings;
    public bool AlwaysUpdateGhost => _alwaysUpdateGhost;

    /// <summary>The camera that shows the race during a rewind.</summary>
    public Camera? CameraRewind
    {
        get => _cameraRewind;
        set => _cameraRewind = value;
    }

    /// <summary>Seconds after the countdown during which the brake is blocked if the car accelerates automatically.</summary>
    public float StartMinigameInputTransitionDuration
    {
        get => _startMinigameInputTransitionDuration;
        set => _startMinigameInputTransitionDuration = value;
    }

    public SoundGroup? AudioMixerGroupCar => _audioMixerGroupCar;
    public SoundGroup? AudioMixerGroupCarReplay => _audioMixerGroupCarReplay;
    public SoundGroup? LeaderboardMusicMixerGroup => _leaderboardMusicMixerGroup;
    public SoundGroup? RaceIntroMixerGroup => _raceIntroMixerGroup;
    public SoundClip? MusicStartLine => _musicStartLine;
    public List<SoundClip> LeaderboardMusics => _leaderboardMusics;

    public Sequencer? Sequencer { get; private set; }
    public List<Racer> Racers => _racers;
    public int RacersCount => _racers.Count;

    /// <summary>The racer that the cameras, the HUD and the ranking follow. Null until all cars have been created.</summary>
    public Racer? MainRacer { get; protected internal set; }

    /// <summary>Whether the race has ended and the results are shown.</summary>
    public bool IsFinished { get; set; }

    /// <summary>Whether the player's result is final. In a duel, this may be the case before the race has ended.</summary>
    internal virtual bool IsOver => IsFinished;

    /// <summary>Whether the race is running, from the end of the countdown to the finish.</summary>
    public bool IsRaceStarted { get; private protected set; }
    public bool AreRacersGenerated { get; private set; }
    public FinishState FinishState { get; set; }

    /// <summary>Whether the intro cinematic is playing.</summary>
    public bool IsInCinematic
    {
        get => _isInCinematic;
        set
        {
            _isInCinematic = value;
            _cinematicStartedEvent.Alive?.Invoke(value);
        }
    }

    public virtual LiveRanking? Ranking { get; private set; }
    public DynamicsLODSwitcher? DynamicsLODSwitcher { get; private set; }
    public VehiclePlacer? StartingPlacer { get; protected set; }
    public RaceGraphicsInitializer? RaceGraphicsInitializer { get; private set; }
    public Zorvik.Race.NextRace? NextRace { get; private set; }
    public IRaceModeUI? RaceModeUI { get; private set; }

    /// <summary>Controls the rivals; null in races whose rivals need no manager.</summary>
    public IAiManager? AiManager { get; protected internal set; }

    public RaceModeData? RaceModeData => Data as RaceModeData;
    public IRaceModeSettings? RaceModeSettings => ModeSettings as IRaceModeSettings;

    /// <summary>Whether several players share this screen.</summary>
    public bool IsLocalMultiplayer => Data is { } data && data.GetMultiPlayerMode() != MultiPlayerMode.SinglePlayer;
    public virtual MultiplayerType MultiplayerType => IsLocalMultiplayer ? MultiplayerType.Local : MultiplayerType.None;
    public RaceModeNetworkState NetworkState { get; protected set; } = RaceModeNetworkState.None;
    public GhostsRequestMode GhostRequestMode { get; protected set; } = GhostsRequestMode.AroundMe;

    /// <summary>The highest level of assistance that the player had in this race, from 0 to 1.</summary>
    public float MaxAssistancesLevel { get; private set; }
    public int OpponentCount { get; protected set; } = DefaultOpponentCount;

    /// <summary>Whether the cars are already driving when the race begins.</summary>
    public bool RollingStartEnabled { get; protected set; }

    /// <summary>Whether the quality of the start depends on when the player releases the clutch.</summary>
    public bool StartMiniGameEnabled { get; protected set; }
    public int EventId { get; private set; }
    public int RaceId { get; private set; }
    public string Instance { get; private set; } = "";
    public bool IsMultiplayer { get; private set; } = true;
    public bool AllowShowFinalMenu { get; set; } = true;
    public bool UsePauseMenuOnPause { get; set; } = true;
    public bool ReadLocalGhost { get; private set; }

    public virtual bool SuspendInputsOnPause => true;

    /// <summary>Whether a countdown leads from a pause back into the race.</summary>
    public virtual bool UseResumeLogic => true;

    /// <summary>The player's driving time in seconds; 0 before the start.</summary>
    public float RaceTime => VehicleManager.Instance.TryGetPlayerTotalTime(0, out float time) ? time : 0f;

    // The rewind data of cameras, animations and particles. Created once for each race.
    internal CameraRewindUserData? CameraRewindUserData { get; set; }
    internal AnimationRewindUserData[]? AnimationRewindUserData { get; set; }
    internal AnimatorRewindUserData[]? AnimatorRewindUserData { get; set; }
    internal ParticleSystemRewindUserData[]? ParticleSystemRewindUserData { get; set; }

    /// <summary>Whether the player's car continues while a menu is open.</summary>
    internal static bool RunsBehindMenu =>
        IsGamePaused && GameManager.Instance.CurrentGameMode is IRaceMode { SuspendInputsOnPause: false, IsFinished: false };

    private protected static bool IsGamePaused => GameManager.TryGetInstance is { } game && game.IsPaused();
    private static Zorvik.Common.Player.ISettingsProfile? PlayerSettings => GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile;

    /// <summary>Returns false, because there are no replays after a race.</summary>
    public static bool IsReplayAllowed() => false;

    /// <summary>Returns whether the start line can also be the finish, as on a closed course.</summary>
    public abstract bool AllowEndAsStart();

    /// <summary>Returns what the player may do in this race; null allows everything.</summary>
    public abstract Zorvik.Race.IRacePermissions? GetPermissions();

    /// <summary>Returns whether the race still has to wait for the agreed start time.</summary>
    public virtual bool IsWaitingForSync() => false;

    /// <summary>Returns the agreed start time; <see cref="DateTime.MinValue"/> if there is none.</summary>
    public virtual DateTime GetStartRaceTime() => DateTime.MinValue;

    /// <summary>Returns whether races of this mode are recorded for rewinds.</summary>
    public virtual bool IsRewindAllowed() => true;

    /// <summary>Whether the player can rewind this race.</summary>
    public bool CanRewind => IsRewindAllowed() && RaceModeData?.GetParameterState(RaceData.RaceModeDataParameters.NoRewind) != true;

    public virtual bool IsPlayerWinning() => Ranking?.IsPlayerWinning() == true;

    public IRaceModeSequence? GetSequence(RaceModeSequence sequence) => _sequences?[(int)sequence];

    public List<Racer> RetrieveRacers(ActorType type) => _racers.FindAll(racer => racer.Type == type);

    public List<Actor> RetrieveRacingActors() => [.. _racers.Select(static racer => racer.Actor).OfType<Actor>()];

    public List<Actor> RetrieveRacingActors(ActorType type) => [.. RetrieveRacers(type).Select(static racer => racer.Actor!)];

    public virtual void EnableUIRace(bool enabled) => _enableUI.Alive?.Invoke(enabled);

    protected virtual void CreateAiManager() { }

    /// <summary>Called when a sequence changes. Modes begin the race when the run sequence starts.</summary>
    protected virtual void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType) { }

    protected virtual void StartRaceReplay() { }

    protected virtual void RetrieveInfoForAnalytics() { }

    protected virtual void HandleClientPlayerMessage(Zorvik.Network.ClientPlayerMessage message) { }
}
