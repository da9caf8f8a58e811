/// <summary>
/// What the player is doing: a race, the main menu, a shop. Each mode is a component in a scene of its own, which the game manager finds
/// and drives from pre-start to post-stop.
/// </summary>
public abstract class IGameMode : Component, IPausable
{
    public enum State
    {
        None = 0,
        PreStart = 1,
        Active = 2,
        Stopped = 3,
        PostStop = 4,
    }

    private static readonly Dictionary<GameManager.DunvikGameModes, float> _gameModeSessionDurations = [];

    [Authored(Optional = true)] internal List<SoundClip> _gameModeMusics = [];
    [Authored(Optional = true)] internal IGameModeSettings? _settings;

    private State _currentState;
    private GameModeRuntimeData? _runtimeData;
    private float _gameModeStartTime = float.MinValue;
    private Listeners<Action<State>> _gameModeStateChanged;

    /// <summary>The mode's state has changed. Raised from within the hooks.</summary>
    public event Action<State> GameModeStateChanged
    {
        add => _gameModeStateChanged.Add(value);
        remove => _gameModeStateChanged.Remove(value);
    }

    /// <summary>Seconds spent in each mode since the table was last emptied.</summary>
    public static Dictionary<GameManager.DunvikGameModes, float> GameModeSessionDurations => _gameModeSessionDurations;

    /// <summary>Played while the mode runs.</summary>
    public List<SoundClip> GameModeMusics
    {
        get => _gameModeMusics;
        set => _gameModeMusics = value;
    }

    public State CurrentState => _currentState;
    public GameModeRuntimeData? RuntimeData => _runtimeData;

    /// <summary>What the mode was asked to do.</summary>
    public IGameModeData? Data { get; set; }

    public IGameModeSettings? ModeSettings
    {
        get => _settings;
        set => _settings = value;
    }

    /// <summary>Seconds, without those that the program was out of sight.</summary>
    public float CurrentElapsedTimeSinceStart =>
        ZorvikTime.HasInstance ? ZorvikTime.RealtimeSinceStartupMinusPause - _gameModeStartTime : Clock.RealTime;

    /// <summary>The mode adds the work that must be done before it can start. The caller runs it.</summary>
    public IAsyncOperationGroup PreStartGameMode(GameModeRuntimeData modeRuntimeData, ref QueuedAsyncOperations gameModeRequiredOperations)
    {
        SetRuntimeData(modeRuntimeData);
        _currentState = State.PreStart;
        OnGameModePreStart(gameModeRequiredOperations);
        gameModeRequiredOperations.Done += OnPreStartOperationsComplete;
        gameModeRequiredOperations.AllowSceneActivation = true;
        return gameModeRequiredOperations;
    }

    public void StartGameMode()
    {
        SceneObject.SetActive(true);
        _currentState = State.Active;
        OnGameModeStart();
        if (ZorvikTime.HasInstance) _gameModeStartTime = ZorvikTime.RealtimeSinceStartupMinusPause;
        Logger.Log("Game Loop", $"Starting GameMode : {GetType().Name.ToUpperInvariant()}");
    }

    public void StopGameMode()
    {
        Logger.Log("Game Loop", $"Stopping GameMode : {GetType().Name.ToUpperInvariant()}");
        _currentState = State.Stopped;
        OnGameModeStop();
        UndoPreparation();
        if (_runtimeData is null) return;
        _gameModeSessionDurations[_runtimeData.ModeType] =
            _gameModeSessionDurations.GetValueOrDefault(_runtimeData.ModeType) + CurrentElapsedTimeSinceStart;
    }

    public void PostStopGameMode()
    {
        _currentState = State.PostStop;
        OnGameModePostStop();
        SetRuntimeData(null);
        SceneObject.SetActive(false);
    }

    /// <summary>Drops a mode that was prepared and is no longer wanted. It has never run, so nobody hears that it stops.</summary>
    public void AbandonGameMode()
    {
        _currentState = State.None;
        OnGameModeAbandoned();
        SetRuntimeData(null);
    }

    /// <summary>Modes that need time before their start put the work into the queue.</summary>
    protected virtual void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations) => RaiseStateChanged();

    /// <summary>The preparation is done. Not called when there was nothing to prepare.</summary>
    protected virtual void OnPreStartOperationsComplete(IAsyncOperation operation)
    {
    }

    protected virtual void OnGameModeStart()
    {
        if (_runtimeData?.ModeType != GameManager.DunvikGameModes.MainMenu) StoredPrefsHelper.Save();
        RaiseStateChanged();
    }

    protected virtual void OnGameModeStop() => RaiseStateChanged();
    protected virtual void OnGameModePostStop() => RaiseStateChanged();

    protected virtual void OnGameModeAbandoned() => UndoPreparation();

    /// <summary>Undoes what the preparation has changed outside of the mode. Called when the mode has stopped, or will never start.</summary>
    protected virtual void UndoPreparation()
    {
    }

    /// <summary>Where the mode's music is played; none leaves it to the music's own group.</summary>
    public virtual SoundGroup? GetMusicAudioMixerGroup() => null;

    public virtual void OnGamePaused()
    {
    }

    public virtual void OnGameResumed()
    {
    }

    protected override void OnFirstFrame() => PauseManager.Instance.RegisterPausable(this);

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance) PauseManager.Instance.UnregisterPausable(this);
        if (_currentState == State.Active) StopGameMode();
        if (_currentState == State.Stopped) PostStopGameMode();
    }

    private void SetRuntimeData(GameModeRuntimeData? runtimeData)
    {
        if (ReferenceEquals(_runtimeData, runtimeData)) return;
        _runtimeData = runtimeData;
        Data = runtimeData?.RuntimeData;
        _settings = runtimeData?.RuntimeSettings;
    }

    private void RaiseStateChanged()
    {
        _gameModeStateChanged.Alive?.Invoke(_currentState);
    }
}
