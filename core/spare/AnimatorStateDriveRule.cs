namespace Zorvik.Animation;

/// <summary>A pair of states that a master animator and a slave animator play at the same time.</summary>
[Storable]
public sealed class AnimatorStateDriveRule
{
    [Authored]
    internal string _masterStateName = "Master";

    [Authored]
    internal string _slaveStateName = "Slave";

    public string MasterStateName => _masterStateName;
    public string SlaveStateName => _slaveStateName;
}
