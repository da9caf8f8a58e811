namespace Zorvik.Ai;

/// <summary>Selects the active state.</summary>
public sealed partial class FiniteStateMachine
{
    /// <summary>Receives the previous state, then the next state.</summary>
    public delegate void OnStateChangedDelegate(
        int fromState,
        float fromPriority,
        Type fromStateType,
        int toState,
        float toPriority,
        Type toStateType
    );

    private Listeners<OnStateChangedDelegate> _onStateChangedDebug;

    /// <summary>Raised when the active state changes, if <see cref="IAiManager.DebugAI"/> is set. May be raised on a worker thread.</summary>
    public event OnStateChangedDelegate OnStateChangedDebug
    {
        add => _onStateChangedDebug.Add(value);
        remove => _onStateChangedDebug.Remove(value);
    }

    /// <summary>Activates the state with the highest priority. Returns whether the active state has changed.</summary>
    /// <param name="forceUpdate">Whether to ignore the checking period. Also passed to <see cref="FSMState.UpdatePriorityCoef"/>.</param>
    public bool TryUpdateActiveState(float time, bool forceUpdate)
    {
        if (!_isRunning)
            return false;
        // A rewind may have moved the time to before the last check.
        if (!forceUpdate && time >= _lastStateCheckingTime && time - _lastStateCheckingTime < _stateCheckingPeriod)
            return false;
        bool isChanged = UpdateActiveState(forceUpdate);
        _lastStateCheckingTime = time;
        return isChanged;
    }

    /// <param name="forceChange">Whether to leave and re-enter a state that is already active.</param>
    public bool TryChangeState(int stateId, bool forceChange)
    {
        if (TryGetState(stateId) is not { } next)
            return false;
        FSMState? previous = _activeState;
        if (previous is not null)
        {
            if (previous.StateId == stateId && !forceChange)
                return false;
            previous.OnExitState();
            if (IAiManager.DebugAI)
            {
                _onStateChangedDebug.All?.Invoke(
                    previous.StateId,
                    previous.LastPriorityCoef,
                    previous.GetType(),
                    stateId,
                    next.LastPriorityCoef,
                    next.GetType()
                );
            }
        }
        _activeState = next;
        _activeStateTransitions = _transitions.GetValueOrDefault(stateId);
        next.OnEnterState();
        return true;
    }

    /// <summary>
    /// Compares the active state with its possible successors, and changes to the one with the highest priority. In a tie, the active state stays.
    /// </summary>
    private bool UpdateActiveState(bool forceUpdate)
    {
        if (_activeState is not { } active)
            return false;
        float best = active.UpdatePriorityCoef(isActive: true, forceUpdate);
        if (_activeStateTransitions is not { } transitions)
            return false;
        FSMState? winner = null;
        for (int i = transitions.Length - 1; i >= 0; i--)
        {
            if (transitions[i] is not { } candidate)
                continue;
            float priority = candidate.UpdatePriorityCoef(isActive: false, forceUpdate);
            if (priority > best)
            {
                best = priority;
                winner = candidate;
            }
        }
        return winner is not null && TryChangeState(winner.StateId, forceChange: false);
    }
}
