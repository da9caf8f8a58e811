/*
 * Looks up AI states and state machines by id, and builds running machines through one shared
 * builder. The builder is created on demand, by OnPostDeserialize or the first BuildFSM, and is
 * reused until Clear drops it. The serialization hooks pass the call on to the settings of each
 * state.
 */
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Ai.Settings;

/// <summary>The settings of all states, and the state machines that consist of them.</summary>
public sealed class AiStateMachineSettings
{
    [DtdSerializeField]
    internal List<FSMStateSettings?> _stateSettings = [];

    [DtdSerializeField]
    internal List<AiStateMachineDescription?> _stateMachineDescs = [];

    /// <summary>Creates the state machines of all cars.</summary>
    private IAiStateMachineBuilder? _stateMachineBuilder;

    public List<FSMStateSettings?> StateSettings => _stateSettings;
    public List<AiStateMachineDescription?> StateMachineDescs => _stateMachineDescs;

    /// <summary>
    /// Returns the first match, or null. Empty entries are skipped, because a null id never equals
    /// an int.
    /// </summary>
    public FSMStateSettings? GetStateSettings(int settingsId) => _stateSettings.Find(each => each?.UniqueID == settingsId);

    public AiStateMachineDescription? GetAiStateMachineDescription(int descId) => _stateMachineDescs.Find(each => each?.UniqueID == descId);

    /// <summary>
    /// Once a builder is cached, `fsmBuilder` is ignored. The result is null if
    /// `CreateStateMachineBuilder` returned null; the next call then tries again.
    /// </summary>
    public FiniteStateMachine? BuildFSM(AiStateMachineDescription stateMachineDesc, IAiBehaviour aiBehaviour, IAiFSMBuilder fsmBuilder)
    {
        _stateMachineBuilder ??= fsmBuilder.CreateStateMachineBuilder();
        return _stateMachineBuilder?.BuildFSM(stateMachineDesc, aiBehaviour);
    }

    /// <summary>
    /// Both lists stay as they are.
    /// </summary>
    public void Clear() => _stateMachineBuilder = null;

    public void OnPreSerialize(GeneralAiSettingsContainer container, object? data)
    {
        foreach (FSMStateSettings? settings in _stateSettings)
            settings?.OnPreSerialize(container, data);
    }

    public void OnPostDeserialize(GeneralAiSettingsContainer container, IAiFSMBuilder fmsBuilder, object? data)
    {
        foreach (FSMStateSettings? settings in _stateSettings)
            settings?.OnPostDeserialize(container, data);
        _stateMachineBuilder ??= fmsBuilder.CreateStateMachineBuilder();
    }
}
