namespace Zorvik.Animation;

/// <summary>Maps a state of one animator to the state that another animator plays at the same time.</summary>
[Storable]
public sealed class AnimatorStateDriveRule
{
    [Authored] internal string _masterStateName = "Master";
    [Authored] internal string _slaveStateName = "Slave";

    public string MasterStateName => _masterStateName;
    public string SlaveStateName => _slaveStateName;
}
