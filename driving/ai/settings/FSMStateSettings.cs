using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>The settings of one state of a driver. The class determines the state.</summary>
public abstract class FSMStateSettings(int uniqueID) : IUniqueAiSettings
{
    /// <summary>The id by which other states refer to this state as a possible successor.</summary>
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>The name that authors see.</summary>
    [DtdSerializeField]
    internal string _workName = "";

    /// <summary>
    /// The state's priority while the state is needed. Normal driving, overtaking and blocking have a priority of their own instead, and add this
    /// value to it while they are active.
    /// </summary>
    [DtdSerializeField]
    internal int _activeStatePriority;

    public virtual int UniqueID => _uniqueID;
    public string WorkName => _workName;
    public int ActiveStatePriority => _activeStatePriority;

    /// <summary>Called before the settings are stored. States with curves convert them here.</summary>
    public virtual void OnPreSerialize(GeneralAiSettingsContainer container, object? data) { }

    public virtual void OnPostDeserialize(GeneralAiSettingsContainer container, object? data) { }
}
