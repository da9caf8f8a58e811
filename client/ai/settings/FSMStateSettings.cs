using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>How a driver behaves in one state. The class decides which state that is.</summary>
public abstract class FSMStateSettings(int uniqueID) : IUniqueAiSettings
{
    /// <summary>States name by it those that may follow them.</summary>
    [DtdSerializeField] internal int _uniqueID = uniqueID;

    /// <summary>The name that authors see.</summary>
    [DtdSerializeField] internal string _workName = "";

    /// <summary>How much the state wants to drive. Each kind of state has its own rule for it.</summary>
    [DtdSerializeField] internal int _activeStatePriority;

    public virtual int UniqueID => _uniqueID;
    public string WorkName => _workName;
    public int ActiveStatePriority => _activeStatePriority;

    /// <summary>States whose settings hold curves store them here.</summary>
    public virtual void OnPreSerialize(GeneralAiSettingsContainer container, object? data)
    {
    }

    public virtual void OnPostDeserialize(GeneralAiSettingsContainer container, object? data)
    {
    }
}
