namespace Zorvik.Ai;

/// <summary>Selects the state of an AI driver by priority.</summary>
/// <param name="maxStates">The capacity.</param>
public sealed partial class FiniteStateMachine(int maxStates)
{
    public const int INVALID_STATE_ID = -1;

    /// <summary>By state id, in the order in which they were added. The ids may have gaps.</summary>
    private readonly OrderedDictionary<int, FSMState> _states = new(maxStates);

    /// <summary>The states that may follow each state. Entries that were never set are null.</summary>
    private readonly Dictionary<int, FSMState?[]> _transitions = new(maxStates);

    private FSMState? _activeState;
    private FSMState?[]? _activeStateTransitions;

    /// <summary>The state to enter at the next update, regardless of the priorities.</summary>
    private int _nextStateId = INVALID_STATE_ID;
    private bool _isRunning;

    // In seconds of the driver's clock.
    private float _stateCheckingPeriod = -1f;
    private float _lastStateCheckingTime = -1f;

    public FSMState? ActiveState => _activeState;
    public int StatesCount => _states.Count;

    /// <summary>Seconds between two checks of the state priorities. With 0 or less, every update checks them.</summary>
    public float StateCheckingPeriod
    {
        get => _stateCheckingPeriod;
        set => _stateCheckingPeriod = value;
    }

    public void Init()
    {
        foreach (FSMState state in _states.Values)
            state.Init();
    }

    /// <param name="time">In seconds of the driver's clock, as in all updates.</param>
    public void Start(int stateId, float time)
    {
        if (_isRunning)
            LogError("Can't start the FSM because it is already running");
        else
            Begin(stateId, time);
    }

    public void Restart(int stateId, float time)
    {
        if (!_isRunning)
        {
            LogError("Can't restart the FSM because it is not running");
            return;
        }
        Stop();
        Begin(stateId, time);
    }

    public void Stop()
    {
        _isRunning = false;
        _activeState = null;
        _activeStateTransitions = null;
        _nextStateId = INVALID_STATE_ID;
        foreach (FSMState state in _states.Values)
            state.OnStop();
    }

    /// <summary>Releases all states. The machine can't be used afterwards.</summary>
    public void Delete()
    {
        foreach (FSMState state in _states.Values)
            state.Delete();
        _states.Clear();
        _transitions.Clear();
        _activeState = null;
        _activeStateTransitions = null;
        _isRunning = false;
    }

    public void OnFixedUpdate(float time, float deltaTime)
    {
        if (!_isRunning)
            return;
        ChooseState(time);
        _activeState?.OnFixedUpdate(deltaTime);
    }

    public void OnUpdate(float time, float deltaTime)
    {
        if (!_isRunning)
            return;
        ChooseState(time);
        _activeState?.OnUpdate(deltaTime);
    }

    /// <summary>
    /// Activates a state at the next update. Also changes <see cref="StateCheckingPeriod"/> so that every later update checks the priorities.
    /// </summary>
    public void SetNextState(int stateId)
    {
        _nextStateId = stateId;
        _stateCheckingPeriod = float.MinValue;
    }

    private void Begin(int stateId, float time)
    {
        if (HasState(stateId))
        {
            _nextStateId = stateId;
            _lastStateCheckingTime = time;
            _isRunning = true;
        }
        foreach (FSMState state in _states.Values)
            state.OnStart();
    }

    private void ChooseState(float time)
    {
        if (_nextStateId == INVALID_STATE_ID)
        {
            TryUpdateActiveState(time, forceUpdate: false);
            return;
        }
        TryChangeState(_nextStateId, forceChange: false);
        _nextStateId = INVALID_STATE_ID;
    }

    private static void LogError(string message) => Logger.LogError(nameof(FiniteStateMachine), message);
}
