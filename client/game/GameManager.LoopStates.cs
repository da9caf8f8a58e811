using Zorvik.Vehicle;

// The states of the game loop. They only change at the end of a frame, at most once per frame.
public sealed partial class GameManager
{
    public enum GameLoopState
    {
        PreStart = 0,
        LevelLoading = 1,

        /// <summary>Only used as the wanted state. Becomes running or paused.</summary>
        InGame = 2,
        Running = 3,
        Paused = 4,

        /// <summary>No state.</summary>
        Count = 5,
    }

    private const float SecondsToResume = 0.1f;
    private const float MinTimeScale = 0.01f;

    private bool _canPause = true;
    private GameLoopState _currentGameLoopState = GameLoopState.PreStart;
    private GameLoopState _wantedGameLoopState = GameLoopState.PreStart;
    private GameLoopState _lastValidIngameLoopState = GameLoopState.Count;
    private int _pauseCount;

    // The timer and the duration are in real seconds.
    private float _timeScaleChangeTimer;
    private float _timeScaleChangeDuration;
    private float _timeScaleStartValue;
    private float _timeScaleEndValue;

    private Listeners<Action<GameLoopState, GameLoopState>> _loopStateChangedEvent;
    private Listeners<Action> _gameStartRequested;
    private Listeners<Action> _gameStarted;
    private Listeners<Action<bool>> _gamePausedEvent;

    /// <summary>Raised with the old and the new state.</summary>
    public event Action<GameLoopState, GameLoopState> LoopStateChangedEvent
    {
        add => _loopStateChangedEvent.Add(value);
        remove => _loopStateChangedEvent.Remove(value);
    }

    /// <summary>Raised before the first mode is pushed.</summary>
    public event Action GameStartAsked
    {
        add => _gameStartRequested.Add(value);
        remove => _gameStartRequested.Remove(value);
    }

    /// <summary>Raised when the loop leaves <see cref="GameLoopState.PreStart"/>.</summary>
    public event Action GameStarted
    {
        add => _gameStarted.Add(value);
        remove => _gameStarted.Remove(value);
    }

    /// <summary>Raised with whether the game is now paused.</summary>
    public event Action<bool> GamePausedEvent
    {
        add => _gamePausedEvent.Add(value);
        remove => _gamePausedEvent.Remove(value);
    }

    public GameLoopState CurrentGameLoopState => _currentGameLoopState;

    /// <summary>Whether the game has been started. Stays true if an error returns the player to the start of the game.</summary>
    public bool HasBegun =>
        _currentGameLoopState != GameLoopState.PreStart || _wantedGameLoopState != GameLoopState.PreStart || _stackedGameModes.Count > 0;

    /// <summary>Whether new pauses are accepted.</summary>
    public bool CanPause
    {
        get => _canPause;
        set => _canPause = value;
    }

    public bool IsPaused() => _pauseCount > 0;

    /// <summary>Pauses the game. Each pause needs its own resume.</summary>
    public void PauseGame()
    {
        if (!_canPause)
            return;
        _pauseCount++;
        if (_pauseCount > 0 && _wantedGameLoopState == GameLoopState.Running)
            _wantedGameLoopState = GameLoopState.Paused;
    }

    public void ResumeGame()
    {
        _pauseCount = Math.Max(0, _pauseCount - 1);
        if (_pauseCount == 0 && _wantedGameLoopState == GameLoopState.Paused)
            _wantedGameLoopState = GameLoopState.Running;
    }

    /// <summary>Changes the game's time scale gradually. The duration is in real seconds.</summary>
    public void ScaleTime(float duration, float startValue, float endValue)
    {
        _timeScaleChangeTimer = 0f;
        _timeScaleChangeDuration = duration;
        _timeScaleStartValue = startValue;
        _timeScaleEndValue = endValue;
    }

    /// <summary>Starts the game. Can only be called once.</summary>
    public void StartGame()
    {
        if (HasBegun)
        {
            Log.Error("[GameManager] Cannot Start Game, as it appears already started ! Current Loop State : " + _currentGameLoopState);
            return;
        }
        _wantedGameLoopState = GameLoopState.InGame;
        Utils.InvokeEach(_gameStartRequested.Alive, static handler => handler());
        PushCorrectGameMode();
    }

    protected override void OnLateFrame()
    {
        if (_wantedGameLoopState == _currentGameLoopState)
            return;
        // All modes were removed while a level was loading. The loop can only return to the start when the load has finished.
        if (_wantedGameLoopState == GameLoopState.PreStart && _currentGameLoopState == GameLoopState.LevelLoading)
        {
            if (IsLoadingGameMode)
                return;
            ChangeLoopState(GameLoopState.InGame);
            _wantedGameLoopState = GameLoopState.PreStart;
            return;
        }
        ChangeLoopState(_wantedGameLoopState);
    }

    private bool ChangeLoopState(GameLoopState state)
    {
        GameLoopState old = _currentGameLoopState;
        bool isInGame = old is GameLoopState.Running or GameLoopState.Paused;
        bool isAccepted = state switch
        {
            GameLoopState.PreStart => isInGame,
            GameLoopState.LevelLoading => true,
            GameLoopState.InGame => !isInGame,
            GameLoopState.Running => old == GameLoopState.Paused,
            GameLoopState.Paused => old == GameLoopState.Running,
            _ => false,
        };
        if (!isAccepted)
        {
            Log.Warning(
                "[GameManager] ChangeLoopState was called, but failed. Check why you could not change from " + old + " to " + state
            );
            _wantedGameLoopState = old;
            return false;
        }
        if (state == GameLoopState.PreStart)
            PushStartContext();
        if (state == GameLoopState.InGame)
            state = _pauseCount < 1 ? GameLoopState.Running : GameLoopState.Paused;
        _currentGameLoopState = state;
        _wantedGameLoopState = state;
        if (old == GameLoopState.PreStart)
            Utils.InvokeEach(_gameStarted.Alive, static handler => handler());
        RaisePauseEvents(old, state);
        Utils.InvokeEach(_loopStateChangedEvent.Alive, handler => handler(old, state));
        return true;
    }

    private void RaisePauseEvents(GameLoopState old, GameLoopState now)
    {
        if (old is GameLoopState.Running or GameLoopState.Paused)
            _lastValidIngameLoopState = old;
        // A game that begins paused needs no pause event. A game that was paused before a level change needs a resume event when it runs again.
        bool pauses = now == GameLoopState.Paused && old == GameLoopState.Running;
        bool resumes = now == GameLoopState.Running && _lastValidIngameLoopState == GameLoopState.Paused;
        if (!pauses && !resumes)
            return;
        if (resumes)
            ScaleTime(SecondsToResume, 0f, 1f);
        Utils.InvokeEach(_gamePausedEvent.Alive, handler => handler(pauses));
        if (pauses)
            PauseManager.Instance.PauseGame();
        else
            PauseManager.Instance.ResumeGame();
        _lastValidIngameLoopState = GameLoopState.Count;
    }

    /// <summary>Updates the time scale during a gradual change.</summary>
    private void UpdateTimeScale()
    {
        if (_timeScaleChangeDuration == 0f)
            return;
        if (_timeScaleChangeDuration < _timeScaleChangeTimer)
        {
            ScaleTime(0f, 0f, 0f);
            return;
        }
        _timeScaleChangeTimer += Clock.UnscaledFrameTime;
        float scale = Maths.Lerp(_timeScaleStartValue, _timeScaleEndValue, _timeScaleChangeTimer / _timeScaleChangeDuration);
        DynamicsManager.Instance.TimeScale = MathF.Max(scale, MinTimeScale);
    }
}
