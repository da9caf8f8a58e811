/// <summary>A mode of the game, such as a race, the main menu or a shop. Each mode is a component in its own scene.</summary>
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

    [Authored]
    internal List<SoundClip> _gameModeMusics = [];

    [Authored]
    internal IGameModeSettings? _settings;

    private State _currentState;
    private GameModeRuntimeData? _runtimeData;
    private float _gameModeStartTime = float.MinValue;
    private Listeners<Action<State>> _gameModeStateChanged;

    /// <summary>Raised by <see cref="OnGameModeStart"/> and the similar methods when the mode's state has changed.</summary>
    public event Action<State> GameModeStateChanged
    {
        add => _gameModeStateChanged.Add(value);
        remove => _gameModeStateChanged.Remove(value);
    }

    /// <summary>Seconds spent in each mode since the table was last emptied.</summary>
    public static Dictionary<GameManager.DunvikGameModes, float> GameModeSessionDurations => _gameModeSessionDurations;

    /// <summary>The music that plays while the mode runs.</summary>
    public List<SoundClip> GameModeMusics
    {
        get => _gameModeMusics;
        set => _gameModeMusics = value;
    }

    public State CurrentState => _currentState;
    public GameModeRuntimeData? RuntimeData => _runtimeData;

    /// <summary>The request with which the mode was started, for example the race to run.</summary>
    public IGameModeData? Data { get; set; }

    public IGameModeSettings? ModeSettings
    {
        get => _settings;
        set => _settings = value;
    }

    /// <summary>Seconds since the start of the mode, without the time that the app spent in the background.</summary>
    public float CurrentElapsedTimeSinceStart =>
        ZorvikTime.HasInstance ? ZorvikTime.RealtimeSinceStartupMinusPause - _gameModeStartTime : Clock.RealTime;

    /// <summary>Collects the work that must be done before the mode can start. The caller has to run this work.</summary>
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
        if (ZorvikTime.HasInstance)
            _gameModeStartTime = ZorvikTime.RealtimeSinceStartupMinusPause;
        Logger.Log("Game Loop", $"Starting GameMode : {GetType().Name.ToUpperInvariant()}");
    }

    public void StopGameMode()
    {
        Logger.Log("Game Loop", $"Stopping GameMode : {GetType().Name.ToUpperInvariant()}");
        _currentState = State.Stopped;
        OnGameModeStop();
        UndoPreparation();
        if (_runtimeData is null)
            return;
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

    /// <summary>Discards a mode that was prepared but never started.</summary>
    public void AbandonGameMode()
    {
        _currentState = State.None;
        OnGameModeAbandoned();
        SetRuntimeData(null);
    }

    /// <summary>Called before the start. Modes that need time to prepare add the work to the queue.</summary>
    protected virtual void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations) => RaiseStateChanged();

    /// <summary>Called when the preparation is done. Not called if there was nothing to prepare.</summary>
    protected virtual void OnPreStartOperationsComplete(IAsyncOperation operation) { }

    protected virtual void OnGameModeStart()
    {
        if (_runtimeData?.ModeType != GameManager.DunvikGameModes.MainMenu)
            StoredPrefsHelper.Save();
        RaiseStateChanged();
    }

    protected virtual void OnGameModeStop() => RaiseStateChanged();

    protected virtual void OnGameModePostStop() => RaiseStateChanged();

    protected virtual void OnGameModeAbandoned() => UndoPreparation();

    /// <summary>Called when the mode has stopped or will never start. Undoes what the preparation has changed outside of the mode.</summary>
    protected virtual void UndoPreparation() { }

    /// <summary>Returns the sound group in which the mode's music is played; null for the music's own group.</summary>
    public virtual SoundGroup? GetMusicAudioMixerGroup() => null;

    public virtual void OnGamePaused() { }

    public virtual void OnGameResumed() { }

    protected override void OnFirstFrame() => PauseManager.Instance.RegisterPausable(this);

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
        if (_currentState == State.Active)
            StopGameMode();
        if (_currentState == State.Stopped)
            PostStopGameMode();
    }

    private void SetRuntimeData(GameModeRuntimeData? runtimeData)
    {
        if (ReferenceEquals(_runtimeData, runtimeData))
            return;
        _runtimeData = runtimeData;
        Data = runtimeData?.RuntimeData;
        _settings = runtimeData?.RuntimeSettings;
    }

    private void RaiseStateChanged()
    {
        _gameModeStateChanged.Alive?.Invoke(_currentState);
    }
}
