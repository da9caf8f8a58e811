using Zorvik.Vehicle;

namespace Zorvik.Ai.Settings;

/// <summary>Chooses the states of computer-driven cars.</summary>
public abstract class IAiStateMachineBuilder
{
    /// <summary>The state that the settings are for. Null for settings of a kind that it doesn't know.</summary>
    public abstract FSMState? CreateState(FSMStateSettings? stateSettings, IAiBehaviour aiBehaviour, int stateId);
}
