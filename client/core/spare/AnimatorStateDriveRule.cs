namespace Zorvik.Animation;

/// <summary>Names a state of one animator and the state that another one shows meanwhile.</summary>
[Storable]
public sealed class AnimatorStateDriveRule
{
    [Authored] internal string _masterStateName = "Master";
    [Authored] internal string _slaveStateName = "Slave";

    public string MasterStateName => _masterStateName;
    public string SlaveStateName => _slaveStateName;
}
