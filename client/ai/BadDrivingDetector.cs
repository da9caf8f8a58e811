using Zorvik.Graphics;
using Zorvik.Vehicle;

/// <summary>Detects collisions and wrong-way driving that cost the player speed.</summary>
public sealed class BadDrivingDetector : Engine.Component
{
    private const float Never = float.MinValue;

    /// <summary>In seconds of real time.</summary>
    [Authored]
    internal float _timeBetweenDetections = 7f;

    /// <summary>A mistake has to cost this fraction of the speed within `_detectVelocityDuration` seconds.</summary>
    [Authored]
    internal float _speedLoseCoef = 0.15f;

    [Authored]
    internal float _detectVelocityDuration = 0.15f;

    /// <summary>Collisions below this speed, in m/s, are ignored.</summary>
    [Authored]
    internal float _minVehicleVelocity = 10f;

    private IRaceMode? _raceMode;
    private RacerView? _view;
    private Dynamics? _dynamics;
    private Listeners<Action> _errorDetectedEvent;

    /// <summary>
    /// The real time, in seconds, at which the last test began. After a possible mistake, a test checks whether the car loses speed.
    /// </summary>
    private float _lastDetectionDate = Never;

    // Speeds in m/s, now and when the test began. The timer counts down in seconds.
    private float _lastVehicleVelocity;
    private float _velocityTestLoopBaseVelocity;
    private float _velocityTestLoopTimer;

    private bool _velocityTestLoopEnabled;

    public event Action ErrorDetected
    {
        add => _errorDetectedEvent.Add(value);
        remove => _errorDetectedEvent.Remove(value);
    }

    /// <summary>Lets the next mistake count immediately.</summary>
    public void Reset()
    {
        _velocityTestLoopEnabled = false;
        _lastDetectionDate = Never;
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        if (game.CurrentGameMode is { CurrentState: IGameMode.State.Active } running)
            Init(running);
        else
            game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnFrame()
    {
        if (!_velocityTestLoopEnabled)
            return;
        _velocityTestLoopTimer -= Clock.FrameTime;
        if (_velocityTestLoopTimer <= 0f)
            Reset();
        else if (_dynamics!.Velocity.Length <= _velocityTestLoopBaseVelocity * (1f - _speedLoseCoef))
        {
            _velocityTestLoopEnabled = false;
            _errorDetectedEvent.Alive?.Invoke();
        }
    }

    protected override void OnDestroy()
    {
        Unsubscribe();
        _errorDetectedEvent = default;
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted -= OnGameModeStarted;
        game.GameModeStopped -= OnGameModeStopped;
    }

    /// <summary>Starts to observe the player's car. Does nothing if several players share the screen.</summary>
    internal void Init(IGameMode mode)
    {
        if (mode is not IRaceMode { MainRacer: { Actor: { HasDynamics: true } car } racer } race)
            return;
        if (mode.Data is { } data && data.GetMultiPlayerMode() != MultiPlayerMode.SinglePlayer)
            return;
        Reset();
        _raceMode = race;
        _view = racer.View;
        _dynamics = car.Dynamics;
        _dynamics.FxEventHandler += OnFx;
        if (_view is not null)
            _view.WrongWay += OnWrongWay;
        race.RestartRaceEvent += Reset;
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped += OnGameModeStopped;
    }

    internal void OnFx(object? sender, BaseEventArgs args)
    {
        if (_raceMode is not { GameStatus: not RaceModeGameStatus.Replay })
            return;
        if (args.Type == EventType.Engine)
            _lastVehicleVelocity = _dynamics!.Velocity.Length;
        else if (
            args is CollisionEventArgs { GroundMaterialData: null, CollisionType: CollisionType.Impact or CollisionType.Friction }
            && _lastVehicleVelocity > _minVehicleVelocity
        )
            ManageDetect();
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        GameManager.Instance.GameModeStarted -= OnGameModeStarted;
        Init(mode);
    }

    private void OnGameModeStopped(IGameMode mode) => Unsubscribe();

    private void OnWrongWay(bool isOnWrongWay) => ManageDetect();

    private void Unsubscribe()
    {
        if (_dynamics is not null)
            _dynamics.FxEventHandler -= OnFx;
        if (_view is not null)
            _view.WrongWay -= OnWrongWay;
        if (_raceMode is not null)
            _raceMode.RestartRaceEvent -= Reset;
        _raceMode = null;
        _view = null;
        _dynamics = null;
        _velocityTestLoopEnabled = false;
    }

    private void ManageDetect()
    {
        if (_raceMode!.IsFinished || _velocityTestLoopEnabled || Clock.RealTime - _lastDetectionDate < _timeBetweenDetections)
            return;
        _velocityTestLoopEnabled = true;
        _lastDetectionDate = Clock.RealTime;
        _velocityTestLoopTimer = _detectVelocityDuration;
        _velocityTestLoopBaseVelocity = _lastVehicleVelocity;
    }
}
