using Zorvik.Vehicle;

namespace Zorvik.Ai.Settings;

/// <summary>Makes the state machines of computer-driven cars. A series says which state settings stand for.</summary>
public abstract class IAiStateMachineBuilder
{
    /// <summary>
    /// The states are numbered by their place in the description. One without known settings is left out, and so is the way to it.
    /// </summary>
    public FiniteStateMachine BuildFSM(AiStateMachineDescription stateMachineDesc, IAiBehaviour aiBehaviour)
    {
        List<AiStateDescription> states = stateMachineDesc.StateDescriptions;
        var machine = new FiniteStateMachine(states.Count);
        for (int i = 0; i < states.Count; i++)
            if (CreateState(states[i].StateSettings, aiBehaviour, i) is { } state)
                machine.AddState(i, state, states[i].TransitionStatesIds.Count);
        for (int i = 0; i < states.Count; i++)
        {
            if (machine.TryGetTransitions(i) is null) continue;
            List<int> next = states[i].TransitionStatesIds;
            for (int j = 0; j < next.Count; j++)
                machine.AddTransition(i, stateMachineDesc.GetStateIndex(next[j]), j);
        }
        return machine;
    }

    /// <summary>The state that the settings are for. None for settings of a kind that it doesn't know.</summary>
    public abstract FSMState? CreateState(FSMStateSettings? stateSettings, IAiBehaviour aiBehaviour, int stateId);
}
