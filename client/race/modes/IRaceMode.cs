using Analytics;
using RaceData;
using Vehicle;
using Zorvik.Ai;
using Zorvik.Catalogs;
using Zorvik.Graphics;
using Zorvik.Race.UI;
using Zorvik.Races;

/// <summary>
/// A mode in which cars are raced. It owns the racers, the sequences from the flight over the grid to the finish, and the running order.
/// </summary>
public abstract partial class IRaceMode : IGameMode
{
    public const int DefaultOpponentCount = 7;

    [Authored(Optional = true)] internal Actor? _vehicleTemplate;
    [Authored(Optional = true)] internal Actor? _aiTemplate;
    [Authored(Optional = true)] internal RacerViewSettings? _viewSettings;
    [Authored] internal bool _alwaysUpdateGhost; // Stored; nothing reads it.
    [Authored(Optional = true)] internal Camera? _cameraRewind;

    /// <summary>Seconds that the view takes to come back from the camera that films a rewind.</summary>
    [Authored] internal float _rewindTransitionDuration = 0.2f;
    [Authored] internal float _startMinigameInputTransitionDuration = 1f;
    [Authored(Optional = true)] internal IntroCameraLibrary? _introCameraLibrary;

    /// <summary>The library's camera that films the grid; below 0, its default one.</summary>
    [Authored] internal int _customCameraIndex = -1;
    [Authored(Optional = true)] internal SoundGroup? _audioMixerGroupCar, _audioMixerGroupCarReplay; // Stored; nothing reads _audioMixerGroupCarReplay.
    [Authored(Optional = true)] internal SoundGroup? _leaderboardMusicMixerGroup, _raceIntroMixerGroup;
    [Authored(Optional = true)] internal SoundClip? _musicStartLine;
    [Authored(Optional = true)] internal List<SoundClip> _leaderboardMusics = [];
    [Authored(Optional = true)] internal SceneObject? _raceModeUITemplate;

    private IRaceModeSequence?[]? _sequences = new IRaceModeSequence?[(int)RaceModeSequence._Count];
    private List<Racer> _racers = [];
    private RaceModeGameStatus _gameStatus;
    private bool _isInCinematic;

    public abstract RaceModeType RaceType { get; }

    /// <summary>What statistics call this kind of race.</summary>
    public abstract RaceSegment Mission { get; }
    public abstract OpponentsMode Opponents { get; }

    public Actor? VehicleTemplate => _vehicleTemplate;
    public RacerViewSettings? ViewSettings => _viewSettings;
    public bool AlwaysUpdateGhost => _alwaysUpdateGhost;

    /// <summary>Shows the race while it goes back in time.</summary>
    public Camera? CameraRewind { get => _cameraRewind; set => _cameraRewind = value; }

    /// <summary>Seconds after the countdown in which the brake is held back.</summary>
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

    /// <summary>The racer that cameras, display and ranking follow. None before the cars are on the track.</summary>
    public Racer? MainRacer { get; protected internal set; }

    /// <summary>The last lap is driven; the results are shown.</summary>
    public bool IsFinished { get; set; }

    /// <summary>Nothing more can happen to the player, though he may still look at his wreck.</summary>
    internal virtual bool IsOver => IsFinished;

    /// <summary>The cars may go to the finish, or have gone.</summary>
    public bool IsRaceStarted { get; private protected set; }
    public bool AreRacersGenerated { get; private set; }
    public FinishState FinishState { get; set; }

    /// <summary>The grid is being filmed.</summary>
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

    /// <summary>What drives the rivals; none in races whose rivals drive themselves.</summary>
    public IAiManager? AiManager { get; protected internal set; }

    public RaceModeData? RaceModeData => Data as RaceModeData;
    public IRaceModeSettings? RaceModeSettings => ModeSettings as IRaceModeSettings;

    /// <summary>Several players share this screen.</summary>
    public bool IsLocalMultiplayer => Data is { } data && data.GetMultiPlayerMode() != MultiPlayerMode.SinglePlayer;
    public virtual MultiplayerType MultiplayerType => IsLocalMultiplayer ? MultiplayerType.Local : MultiplayerType.None;
    public RaceModeNetworkState NetworkState { get; protected set; } = RaceModeNetworkState.None;
    public GhostsRequestMode GhostRequestMode { get; protected set; } = GhostsRequestMode.AroundMe;

    /// <summary>The most help that the player had in this race, from 0 to 1.</summary>
    public float MaxAssistancesLevel { get; private set; }
    public int OpponentCount { get; protected set; } = DefaultOpponentCount;

    /// <summary>The cars are driving already when the race begins.</summary>
    public bool RollingStartEnabled { get; protected set; }

    /// <summary>Players warm their engines up during the countdown.</summary>
    public bool StartMiniGameEnabled { get; protected set; }
    public int EventId { get; private set; }
    public int RaceId { get; private set; }
    public string Instance { get; private set; } = "";
    public bool IsMultiplayer { get; private set; } = true;
    public bool AllowShowFinalMenu { get; set; } = true;
    public bool UsePauseMenuOnPause { get; set; } = true;
    public bool ReadLocalGhost { get; private set; }

    public virtual bool SuspendInputsOnPause => true;

    /// <summary>A countdown leads from a pause back into the race.</summary>
    public virtual bool UseResumeLogic => true;

    /// <summary>Seconds that the player drives; 0 before he does.</summary>
    public float RaceTime => VehicleManager.Instance.TryGetPlayerTotalTime(0, out float time) ? time : 0f;

    // The cameras' part in a rewind: it goes back in time with the cars. Made once for each race.
    internal CameraRewindUserData? CameraRewindUserData { get; set; }
    internal AnimationRewindUserData[]? AnimationRewindUserData { get; set; }
    internal AnimatorRewindUserData[]? AnimatorRewindUserData { get; set; }
    internal ParticleSystemRewindUserData[]? ParticleSystemRewindUserData { get; set; }

    /// <summary>The player is in a menu, but his car drives on.</summary>
    internal static bool RunsBehindMenu => IsGamePaused && GameManager.Instance.CurrentGameMode is IRaceMode { SuspendInputsOnPause: false, IsFinished: false };

    private protected static bool IsGamePaused => GameManager.TryGetInstance is { } game && game.IsPaused();
    private static Zorvik.Common.Player.ISettingsProfile? PlayerSettings => GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile;

    /// <summary>Nobody watches a race again after it.</summary>
    public static bool IsReplayAllowed() => false;

    /// <summary>Whether the start is the end, as on a closed course.</summary>
    public abstract bool AllowEndAsStart();

    /// <summary>What the player may do in this race; none allows all.</summary>
    public abstract Zorvik.Race.IRacePermissions? GetPermissions();

    /// <summary>The race begins only when all machines are ready.</summary>
    public virtual bool IsWaitingForSync() => false;

    /// <summary>The earliest date when no moment was agreed on.</summary>
    public virtual DateTime GetStartRaceTime() => DateTime.MinValue;
    public virtual bool IsRewindAllowed() => true;
    public virtual bool IsPlayerWinning() => Ranking?.IsPlayerWinning() == true;

    public IRaceModeSequence? GetSequence(RaceModeSequence sequence) => _sequences?[(int)sequence];

    public List<Racer> RetrieveRacers(ActorType type) => _racers.FindAll(racer => racer.Type == type);
    public List<Actor> RetrieveRacingActors() => [.. _racers.Select(static racer => racer.Actor).OfType<Actor>()];
    public List<Actor> RetrieveRacingActors(ActorType type) => [.. RetrieveRacers(type).Select(static racer => racer.Actor!)];

    public virtual void EnableUIRace(bool enabled) => _enableUI.Alive?.Invoke(enabled);

    protected virtual void CreateAiManager()
    {
    }

    /// <summary>The modes begin the race when its run starts.</summary>
    protected virtual void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
    }

    protected virtual void StartRaceReplay()
    {
    }

    protected virtual void RetrieveInfoForAnalytics()
    {
    }

    protected virtual void HandleClientPlayerMessage(Zorvik.Network.ClientPlayerMessage message)
    {
    }
}
