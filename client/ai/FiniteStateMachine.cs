/*
 * Registers states by id, each with a fixed number of places for the states that may follow it.
 * AddState comes first, since it creates the array that AddTransition fills; linking by two ids
 * needs both states registered. Mistakes with ids are logged and leave the machine unchanged.
 */
namespace Zorvik.Ai;

/// <summary>The states of one driver, and which may follow which.</summary>
/// <param name="maxStates">How many to make room for.</param>
public sealed class FiniteStateMachine(int maxStates)
{
    private readonly Dictionary<int, FSMState> _states = new(maxStates);

    /// <summary>By the state that they may replace. Places that were never filled are empty.</summary>
    private readonly Dictionary<int, FSMState?[]> _transitions = new(maxStates);

    public int StatesCount => _states.Count;

    public void AddState(int stateId, FSMState state, int transitionsCount)
    {
        // TryAdd already creates the array of transitions, so it may only run once the id is known
        // to be free.
        if (_states.ContainsKey(stateId)) LogError("Can't add state, a state with the same id already exists : ", stateId);
        else if (!_transitions.TryAdd(stateId, new FSMState?[transitionsCount]))
            LogError("Can't add state, transitions for this id already exist : ", stateId);
        else _states.Add(stateId, state);
    }

    public void AddTransition(int stateId, FSMState transition, int transitionIndex)
    {
        // The index has to be below the count given to AddState: a count of 2 allows 0 and 1, and
        // 2 throws.
        if (TryGetTransitions(stateId) is { } transitions) transitions[transitionIndex] = transition;
        else LogError("Could not find transitions for this id : ", stateId);
    }

    public void AddTransition(int fromStateId, int toStateId, int transitionIndex)
    {
        if (_states.TryGetValue(toStateId, out FSMState? next)) AddTransition(fromStateId, next, transitionIndex);
        else LogError("Could not find transition state for this id : ", toStateId);
    }

    /// <summary>
    /// Returns the array itself, so writing to it changes the machine.
    /// </summary>
    public FSMState?[]? TryGetTransitions(int stateId) => _transitions.GetValueOrDefault(stateId);

    private static void LogError(string message, int stateId) => Logger.LogError(nameof(FiniteStateMachine), $"{message}{stateId}");
}
