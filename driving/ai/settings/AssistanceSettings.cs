using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>The settings of a human player's assistance.</summary>
public sealed class AssistanceSettings(int uniqueID) : IUniqueAiSettings
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>The name that authors see.</summary>
    [DtdSerializeField]
    internal string _workName = "";

    /// <summary>Whether the assistance adapts the speed to the other cars.</summary>
    [DtdSerializeField]
    internal bool _useAvoidanceForVelocity;

    [DtdSerializeField]
    internal float _autoSteeringControlMaxVelocityCoef = 1f;

    public string WorkName => _workName;
    public bool UseAvoidanceForVelocity => _useAvoidanceForVelocity;
    public float AutoSteeringControlMaxVelocityCoef => _autoSteeringControlMaxVelocityCoef;

    public int UniqueID => _uniqueID;

    public override string ToString() => $"{_workName} (id = {_uniqueID})";
}
