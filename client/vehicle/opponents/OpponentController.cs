/*
 * Holds the race context of one opponent and decides when its performance is recalculated. Init
 * supplies the actors and the race, and chooses a behaviour for the difficulty. OnEnable
 * subscribes to the game and race events, and the start event opens the gate through which OnFrame
 * calls Evaluate periodically. Ratios passed in from outside are only stored, and Evaluate
 * combines them with those it computes. Pausing suspends the evaluations, and the end of the race
 * stops them.
 */
using RaceSettings;
using Vehicle;
using Zorvik.AI;
using Zorvik.Catalogs;

public enum AiState
{
    /// <summary>
    /// The distance has no influence in this state: the behaviour ratio is 1.
    /// </summary>
    Normal = 0,

    /// <summary>The opponent tries to catch up with the player.</summary>
    Pursuit = 1,

    /// <summary>The opponent waits for the player.</summary>
    Wait = 2,
}

/// <summary>Controls the performance of an opponent, depending on its grid position and its distance to the player.</summary>
public sealed partial class OpponentController : Engine.Component
{
    /// <summary>Seconds between two updates.</summary>
    private const float Period = 0.1f;

    /// <summary>Value of <see cref="BaseAiRatio"/> for races without a racing behaviour.</summary>
    private const float RatioWithoutBehaviour = 1.5f;

    private readonly RaceCompletion _raceCompletion = new();
    private Actor? _player;
    private Actor? _opponent;
    private AiSetup? _aiSetup;
    private GameDifficulty? _overrideDifficulty;
    /// <summary>
    /// While this is null, Evaluate keeps the state at Normal.
    /// </summary>
    private RacingBehaviourProfile? _racingBehaviour;
    private ExhaustionProfileSet? _exhaustionProfileSet;
    /// <summary>
    /// Used in all race modes, despite its type: Reset loads it without checking the mode.
    /// </summary>
    private RaceModesGlobalSettings.DerbySettings? _startBoost;
    private RuntimeAiProfile? _aiProfile = new();
    private IRaceMode? _raceMode;
    /// <summary>
    /// Seconds collected since the last evaluation.
    /// </summary>
    private float _period;
    private float _completion;
    private float _lastCompletion;
    /// <summary>
    /// Last result of the exhaustion profiles, reused while the completion stays the same.
    /// </summary>
    private float _exhaustionOffset;
    private float _gridPosition;
    private float _autoLevelRatio = 1f;
    private float _beginnerRatio = 1f;
    private bool _raceStarted;
    private bool _isPaused;

    public Actor? Actor => _opponent;
    public AiState State { get; private set; }

    /// <summary>
    /// The opponent's lead in metres; negative if behind. Includes <see cref="ExhaustionOffset"/> and <see cref="GetStartOffset"/>.
    /// </summary>
    public float DistanceToPlayer { get; private set; }
    public float RaceCompletion => _completion;

    // The current ratio is the product of the other ratios, including the one for beginners.
    public float CurrentAiRatio { get; private set; } = 1f;
    /// <summary>
    /// Set through ApplyAiRatio, but a race that starts without a behaviour replaces it with
    /// RatioWithoutBehaviour.
    /// </summary>
    public float BaseAiRatio { get; private set; } = 1f;
    public float RacingBehaviourRatio { get; private set; } = 1f;
    public float AssistancesRatio { get; private set; } = 1f;
    public float AutoLevelRatio => _autoLevelRatio;

    /// <summary>Added to the distance to the player, in metres. A greater offset makes the opponent slower.</summary>
    public float ExhaustionOffset
    {
        get
        {
            // Reading the property refreshes the stored offset, but only if the completion changed
            // in the last evaluation. Otherwise, or without a profile set, it returns the stored
            // value, which is 0 at first.
            if (_completion != _lastCompletion && _exhaustionProfileSet is { } set)
                _exhaustionOffset = set.Evaluate(_gridPosition, _completion);
            return _exhaustionOffset;
        }
    }

    private static AISettingsDescription? Settings =>
        DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description?.AiSettingsDescription;

    /// <summary>
    /// The race's override comes first, then the player's setting, then Medium if there is no
    /// profile.
    /// </summary>
    private GameDifficulty Difficulty =>
        _overrideDifficulty ?? GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.GameDifficulty ?? GameDifficulty.Medium;

    /// <summary>
    /// A factor of 1 changes nothing. For example, 1.2 * 0.9 * 0.95 * 1 * 1 = 1.026.
    /// </summary>
    public static float ComputeRatio(float baseRatio, float racingBehaviour, float assistances, float autoLevel, float beginner) =>
        baseRatio * racingBehaviour * assistances * autoLevel * beginner;

    /// <param name="overrideDifficulty">Difficulty of the race. Null uses the player's.</param>
    public void Init(Actor player, Actor opponent, IRace race, GameDifficulty? overrideDifficulty)
    {
        _player = player;
        _opponent = opponent;
        _aiSetup = race.AiSetup;
        _overrideDifficulty = overrideDifficulty;
        // One RaceCompletion object serves repeated calls of Init, so it is deleted before it is
        // initialized again.
        _raceCompletion.Delete();
        _raceCompletion.Init(race, opponent);
        // Reads the setup and the override, so both must be assigned before this call.
        ChooseBehaviour(Difficulty);
        Reset();
    }

    /// <summary>
    /// Like the two methods below, this only stores the factor. The car changes at the next
    /// evaluation.
    /// </summary>
    public void ApplyAiRatio(float ratio) => BaseAiRatio = ratio;

    public void ApplyAutoLevelRatio(float ratio) => _autoLevelRatio = ratio;

    public void ApplyBeginnerRatio(float ratio) => _beginnerRatio = ratio;

    /// <param name="gridPosition">From 0 for the first opponent to 1 for the last one.</param>
    public void SetGridPosition(float gridPosition) => _gridPosition = gridPosition;

    protected override void OnEnable()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GamePausedEvent += OnGamePaused;
        if (game.PlayerProfile is { } profile)
            profile.SettingsProfile.GameDifficultyChangedEvent += OnGameDifficultyChanged;
        // Kept in a field so that OnDisable unsubscribes from this same mode, even if the game has
        // switched to another one by then.
        _raceMode = game.CurrentGameMode as IRaceMode;
        if (_raceMode is null)
            return;
        _raceMode.RaceStartedEvent += OnRaceStarted;
        _raceMode.RaceFinishedEvent += OnRaceFinished;
    }

    protected override void OnDisable()
    {
        // Comes before the check of the GameManager, so the race events are released even if the
        // manager no longer exists.
        if (_raceMode is not null)
        {
            _raceMode.RaceStartedEvent -= OnRaceStarted;
            _raceMode.RaceFinishedEvent -= OnRaceFinished;
            _raceMode = null;
        }
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GamePausedEvent -= OnGamePaused;
        if (game.PlayerProfile is { } profile)
            profile.SettingsProfile.GameDifficultyChangedEvent -= OnGameDifficultyChanged;
    }

    protected override void OnDestroy()
    {
        _raceCompletion.Delete();
        _player = null;
        _opponent = null;
    }

    protected override void OnFrame()
    {
        if (!_raceStarted || _isPaused || _player == null || _opponent == null)
            return;
        _period += Clock.FrameTime;
        if (_period <= Period)
            return;
        // The excess is dropped, not carried over. With frames of 0.04 s, the sum passes 0.1 at
        // 0.12, so every third frame evaluates.
        _period = 0f;
        Evaluate();
    }

    private void OnGamePaused(bool isPaused) => _isPaused = isPaused;

    /// <summary>
    /// Uses the property instead of the argument, so a difficulty set for the race still wins over
    /// the player's new choice.
    /// </summary>
    private void OnGameDifficultyChanged(GameDifficulty difficulty) => ChooseBehaviour(Difficulty);

    private void OnRaceFinished(FinishState state) => _raceStarted = false;

    private void OnRaceStarted()
    {
        if (_racingBehaviour is null)
        {
            // Replaces a ratio that was applied before the start; one applied later takes effect
            // again.
            BaseAiRatio = RatioWithoutBehaviour;
            Logger.LogWarning(nameof(OpponentController), "No Racing Behaviour has been set on this race.");
        }
        // A race that starts again without a new Init would otherwise begin in the last state of
        // the previous one.
        Reset();
        _raceStarted = true;
    }

    /// <summary>
    /// Leaves the ratios, the grid position and the completion as they are.
    /// </summary>
    private void Reset()
    {
        _startBoost = DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description?.RaceModesGlobalSettings.Derby;
        State = AiState.Normal;
    }

    private void ChooseBehaviour(GameDifficulty difficulty)
    {
        if (_aiSetup is null)
        {
            Logger.LogWarning(nameof(OpponentController), "No AiSetup was provided, use simple behavior for opponent.");
            return;
        }
        if (Settings is not { } settings)
            return;
        // Without settings for this difficulty both offsets are 0, so the lookups get the setup's
        // own UIDs unshifted.
        GameDifficultySettings? own = settings.FindDifficultySettings(difficulty);
        _racingBehaviour = settings.FindRacingBehaviour(_aiSetup.RacingBehaviourUID, own?.RacingBehaviourOffset ?? 0);
        _exhaustionProfileSet = settings.FindExhaustionProfileSet(_aiSetup.ExhaustionProfileSetUID, own?.ExhaustionOffset ?? 0);
    }
}
