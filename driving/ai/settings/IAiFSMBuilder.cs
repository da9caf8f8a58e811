using Zorvik.Vehicle;

namespace Zorvik.Ai.Settings;

/// <summary>Creates a separate state machine for each driver.</summary>
public interface IAiFSMBuilder
{
    /// <summary>Creates the builder for the state machines of all drivers. Returns null if this implementation defines no states.</summary>
    IAiStateMachineBuilder? CreateStateMachineBuilder();

    /// <summary>Returns a machine that is neither initialised nor started, or null if <see cref="CreateStateMachineBuilder"/> returns null.</summary>
    FiniteStateMachine? BuildFSM(AiStateMachineDescription stateMachineDesc, IAiBehaviour aiBehaviour);
}
