namespace Zorvik.Ai;

/// <summary>Which state drives.</summary>
public sealed partial class FiniteStateMachine
{
    /// <summary>The state that is left, how much it wanted to drive, and what it is; then the same of the one that follows.</summary>
    public delegate void OnStateChangedDelegate(
        int fromState, float fromPriority, Type fromStateType, int toState, float toPriority, Type toStateType);

    private Listeners<OnStateChangedDelegate> _onStateChangedDebug;

    /// <summary>The active state has changed. Only with <see cref="IAiManager.DebugAI"/>, and not for the first state. Raised on workers.</summary>
    public event OnStateChangedDelegate OnStateChangedDebug
    {
        add => _onStateChangedDebug.Add(value);
        remove => _onStateChangedDebug.Remove(value);
    }

    /// <summary>Lets the states compete. True when another one drives from now on.</summary>
    /// <param name="forceUpdate">Also before it is time.</param>
    public bool TryUpdateActiveState(float time, bool forceUpdate)
    {
        if (!_isRunning) return false;
        // The race may have been taken back to before the last time.
        if (!forceUpdate && time >= _lastStateCheckingTime && time - _lastStateCheckingTime < _stateCheckingPeriod) return false;
        bool isChanged = UpdateActiveState(forceUpdate);
        _lastStateCheckingTime = time;
        return isChanged;
    }

    /// <param name="forceChange">Also leaves a state and enters it again.</param>
    public bool TryChangeState(int stateId, bool forceChange)
    {
        if (TryGetState(stateId) is not { } next) return false;
        FSMState? previous = _activeState;
        if (previous is not null)
        {
            if (previous.StateId == stateId && !forceChange) return false;
            previous.OnExitState();
            if (IAiManager.DebugAI)
                _onStateChangedDebug.All?.Invoke(previous.StateId, previous.LastPriorityCoef, previous.GetType(),
                    stateId, next.LastPriorityCoef, next.GetType());
        }
        _activeState = next;
        _activeStateTransitions = _transitions.GetValueOrDefault(stateId);
        next.OnEnterState();
        return true;
    }

    /// <summary>Among equal states the active one stays, and of those that may follow it the last one wins.</summary>
    private bool UpdateActiveState(bool forceUpdate)
    {
        if (_activeState is not { } active) return false;
        float best = active.UpdatePriorityCoef(isActive: true, forceUpdate);
        if (_activeStateTransitions is not { } transitions) return false;
        FSMState? winner = null;
        for (int i = transitions.Length - 1; i >= 0; i--)
        {
            if (transitions[i] is not { } candidate) continue;
            float priority = candidate.UpdatePriorityCoef(isActive: false, forceUpdate);
            if (priority > best) (best, winner) = (priority, candidate);
        }
        return winner is not null && TryChangeState(winner.StateId, forceChange: false);
    }
}
