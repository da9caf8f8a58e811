using Zorvik.Vehicle;

namespace Zorvik.Ai.Settings;

/// <summary>Creates a separate state machine for each driver.</summary>
public interface IAiFSMBuilder
{
    /// <summary>Creates the builder for the drivers' states; null if the class has no states.</summary>
    IAiStateMachineBuilder? CreateStateMachineBuilder();

    /// <summary>Returns a machine that is neither initialised nor started; null without a builder.</summary>
    FiniteStateMachine? BuildFSM(AiStateMachineDescription stateMachineDesc, IAiBehaviour aiBehaviour);
}
