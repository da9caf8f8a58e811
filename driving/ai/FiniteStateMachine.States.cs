/*
 * Fills and searches the machine's two tables: the states by id, and for each id an array of
 * possible successors. AddState creates both entries, so it must run before AddTransition for that
 * id, and the overload taking two ids also needs the target state to be added. Unknown or
 * duplicate ids are logged and change nothing.
 */
namespace Zorvik.Ai;

/// <summary>Adds and finds states and transitions.</summary>
public sealed partial class FiniteStateMachine
{
    /// <summary>
    /// The count fixes the length of the successor array, so with 3 the valid transition indices
    /// are 0 to 2; others throw.
    /// </summary>
    public void AddState(int stateId, FSMState state, int transitionsCount)
    {
        if (_states.ContainsKey(stateId))
            LogError($"Can't add state, a state with the same id already exists : {stateId}");
        else if (!_transitions.TryAdd(stateId, new FSMState?[transitionsCount]))
            LogError($"Can't add state, transitions for this id already exist : {stateId}");
        else
            _states.Add(stateId, state);
    }

    public void AddTransition(int stateId, FSMState transition, int transitionIndex)
    {
        if (TryGetTransitions(stateId) is { } transitions)
            transitions[transitionIndex] = transition;
        else
            LogError($"Could not find transitions for this id : {stateId}");
    }

    public void AddTransition(int fromStateId, int toStateId, int transitionIndex)
    {
        if (_states.TryGetValue(toStateId, out FSMState? next))
            AddTransition(fromStateId, next, transitionIndex);
        else
            LogError($"Could not find transition state for this id : {toStateId}");
    }

    /// <summary>
    /// A missing id also logs an error, because the lookup goes through TryGetState.
    /// </summary>
    public bool HasState(int stateId) => TryGetState(stateId) is not null;

    public FSMState? TryGetState(int stateId)
    {
        if (_states.TryGetValue(stateId, out FSMState? state))
            return state;
        LogError($"Can't find a state with id : {stateId}");
        return null;
    }

    /// <summary>
    /// Returns the stored array itself, so a change to it also affects the active state's choices.
    /// </summary>
    public FSMState?[]? TryGetTransitions(int stateId) => _transitions.GetValueOrDefault(stateId);

    public bool TryGetFirstStateId<T>(out int stateId)
        where T : FSMState
    {
        foreach (FSMState state in _states.Values)
        {
            if (state is not T)
                continue;
            stateId = state.StateId;
            return true;
        }
        // 0 can be a real id, so callers must check the returned bool.
        stateId = 0;
        return false;
    }
}
