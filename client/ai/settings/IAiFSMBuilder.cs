using Zorvik.Vehicle;

namespace Zorvik.Ai.Settings;

/// <summary>Gives each driver a state machine of its own.</summary>
public interface IAiFSMBuilder
{
    /// <summary>What builds the drivers' states; none where no series says which there are.</summary>
    IAiStateMachineBuilder? CreateStateMachineBuilder();

    /// <summary>Neither initialised nor started. None without a builder.</summary>
    FiniteStateMachine? BuildFSM(AiStateMachineDescription stateMachineDesc, IAiBehaviour aiBehaviour);
}
