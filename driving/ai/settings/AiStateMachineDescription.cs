using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>The states of an AI driver. The state machine identifies a state by its index in the list, not by the id of its settings.</summary>
public sealed class AiStateMachineDescription(int uniqueID) : IUniqueAiSettings
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>The name that authors see.</summary>
    [DtdSerializeField]
    internal string _workName = "";

    [DtdSerializeField]
    internal List<AiStateDescription> _stateDescriptions = [];

    [DtdSerializeField]
    internal int _defaultStateIndex;

    public int UniqueID => _uniqueID;
    public string WorkName => _workName;
    public List<AiStateDescription> StateDescriptions => _stateDescriptions;
    public int DefaultStateIndex => _defaultStateIndex;

    public void AddStateDescription() => _stateDescriptions.Add(new AiStateDescription());

    public void RemoveStateDescription(AiStateDescription stateDescription) => _stateDescriptions.Remove(stateDescription);

    /// <summary>Returns the index of the last state whose settings have this id; -1 if there is none.</summary>
    public int GetStateIndex(int stateId) => _stateDescriptions.FindLastIndex(state => state.StateSettings?.UniqueID == stateId);

    /// <summary>Returns the last settings of this type in the list; null if there are none.</summary>
    public T? GetFirstStateSettingsOfType<T>()
        where T : FSMStateSettings
    {
        return _stateDescriptions.FindLast(static state => state.StateSettings is T)?.StateSettings as T;
    }
}

/// <summary>One state, and those that may follow it.</summary>
public sealed class AiStateDescription
{
    [DtdSerializeField]
    internal string _workName = "";

    [DtdSerializeField]
    internal FSMStateSettings? _stateSettings;

    /// <summary>
    /// The states that may follow, by the ids of their settings. The driver changes to the state with the highest priority. If several have the same
    /// priority, the last one in this list wins.
    /// </summary>
    [DtdSerializeField]
    internal List<int> _transitionStatesIds = [];

    public string WorkName
    {
        get => _workName;
        set => _workName = value;
    }

    public FSMStateSettings? StateSettings
    {
        get => _stateSettings;
        set => _stateSettings = value;
    }

    public List<int> TransitionStatesIds
    {
        get => _transitionStatesIds;
        set => _transitionStatesIds = value;
    }
}
