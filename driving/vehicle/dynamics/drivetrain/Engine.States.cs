/*
 * Runs the engine's state machine and lets the starter push it from one state to another. Update
 * advances _stateTimer, then the current state decides whether it has lasted long enough or
 * whether the velocity calls for a change. The changes go through TrySetState, which restarts the
 * timer, so each timed state measures its own duration. GetTorque and Simulate read the resulting
 * state to choose the torque and the throttle.
 */
namespace Zorvik.Vehicle;

/// <summary>States of the engine and its starter.</summary>
public sealed partial class Engine
{
    private EngineState _state = EngineState.Count;
    private EngineStarterState _starterState = EngineStarterState.Count;
    private float _stateTimer;
    internal float _limiterTime;

    public EngineState State => _state;
    public EngineStarterState StarterState => _starterState;
    public bool IsStarting => _state == EngineState.Starting;
    public bool IsStarted => _state == EngineState.Started;
    public bool IsLimited => _state == EngineState.Limited;
    public bool IsStalling => _state == EngineState.Stalling;
    public bool IsStopped => _state == EngineState.Stopped;
    /// <summary>
    /// Stalling still counts, so the velocity stays clamped until Stopped is reached, unless
    /// IsStallingStateEnabled is set. Starting does not count.
    /// </summary>
    public bool IsRunning => _state is EngineState.Started or EngineState.Limited or EngineState.Stalling;
    public bool IsStateLocked => _flags.GetBit(StateLocked);

    /// <summary>Whether an engine stalls when it falls to its idle velocity.</summary>
    public bool IsStallingStateEnabled
    {
        get => _flags.GetBit(StallingStateEnabled);
        set => _flags.SetBit(StallingStateEnabled, value);
    }

    // How long the limiter cuts the engine, in seconds. With 0 there is no limiter.
    public float LimiterTime => _limiterTime;
    internal float _startingTime;
    internal float _stallingTime;

    /// <summary>Updates gearbox, turbo and engine. Called once per simulation step. The gearbox is first, because it sets the throttle.</summary>
    public void Update(float deltaTime)
    {
        _stateTimer += deltaTime;
        _gearBox.Update(deltaTime);
        if (HasTurboCompressor)
            _turboCompressor.Update(deltaTime);
        switch (_state)
        {
            case EngineState.Starting:
                if (_stateTimer > _startingTime)
                    TrySetState(EngineState.Started);
                break;
            case EngineState.Started:
                UpdateStartedState(deltaTime);
                break;
            case EngineState.Limited:
                // The timer is 0 in the step that sets the state, and the comparison is strict.
                // With a limiter time of 0.25 s and steps of 0.125 s, the cut ends in the third
                // step after it began.
                if (_stateTimer > _limiterTime)
                    TrySetState(EngineState.Started);
                break;
            case EngineState.Stalling:
                if (_stateTimer > _stallingTime)
                    TrySetState(EngineState.Stopped);
                break;
            default:
                // Leaves before the rumble update, which only applies to an engine that is
                // starting or running.
                return;
        }
        _rumble.UpdateState(deltaTime);
    }

    public bool TrySetState(EngineState state)
    {
        // Repeating the current state must not restart the timer, or a timed state requested in
        // each step would never end.
        if (IsStateLocked || _state == state)
            return false;
        _state = state;
        _stateTimer = 0f;
        return true;
    }

    /// <summary>
    /// Stores the starter state even if the engine's state is locked or no case matches. On brings
    /// a stalling engine back without a new Starting phase, and Idle breaks off Starting but leaves
    /// a started engine running.
    /// </summary>
    public void SetStarterState(EngineStarterState starterState)
    {
        _starterState = starterState;
        switch (starterState)
        {
            case EngineStarterState.Off when _state is EngineState.Started or EngineState.Limited:
                TrySetState(EngineState.Stalling);
                break;
            case EngineStarterState.Idle when _state == EngineState.Starting:
                TrySetState(EngineState.Stopped);
                break;
            case EngineStarterState.On when _state == EngineState.Stopped:
                TrySetState(EngineState.Starting);
                break;
            case EngineStarterState.On when _state == EngineState.Stalling:
                TrySetState(EngineState.Started);
                break;
        }
    }

    private void UpdateStartedState(float deltaTime)
    {
        _idleOscillator.UpdateState(deltaTime);
        if (IsAtIdleVelocity)
        {
            // Has to follow the gearbox update, which may have set a throttle below the idle
            // position.
            ClampPosition();
            if (IsStallingStateEnabled)
                SetStarterState(EngineStarterState.Off);
        }
        else if (_limiterTime > 0f && IsAtMaxVelocity)
        {
            TrySetState(EngineState.Limited);
        }
    }
}
