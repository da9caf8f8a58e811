using Zorvik.Vehicle;

namespace Zorvik.Ai.Settings;

/// <summary>Creates the state machines of AI cars. Derived classes define which settings belong to which state.</summary>
public abstract class IAiStateMachineBuilder
{
    /// <summary>Builds a state machine, in which a state's id is its index in the description. States with unknown settings are left out.</summary>
    public FiniteStateMachine BuildFSM(AiStateMachineDescription stateMachineDesc, IAiBehaviour aiBehaviour)
    {
        List<AiStateDescription> states = stateMachineDesc.StateDescriptions;
        var machine = new FiniteStateMachine(states.Count);
        for (int i = 0; i < states.Count; i++)
            if (CreateState(states[i].StateSettings, aiBehaviour, i) is { } state)
                machine.AddState(i, state, states[i].TransitionStatesIds.Count);
        for (int i = 0; i < states.Count; i++)
        {
            if (machine.TryGetTransitions(i) is null)
                continue;
            List<int> next = states[i].TransitionStatesIds;
            for (int j = 0; j < next.Count; j++)
                machine.AddTransition(i, stateMachineDesc.GetStateIndex(next[j]), j);
        }
        return machine;
    }

    /// <summary>Creates the state for these settings; null for unknown types.</summary>
    public abstract FSMState? CreateState(FSMStateSettings? stateSettings, IAiBehaviour aiBehaviour, int stateId);
}
