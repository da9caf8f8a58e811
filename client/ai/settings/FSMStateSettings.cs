using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>How an AI driver behaves in one state. The class decides which state that is.</summary>
public abstract class FSMStateSettings(int uniqueID)
{
    /// <summary>States name by it those that may follow them.</summary>
    [DtdSerializeField] internal int _uniqueID = uniqueID;

    /// <summary>For authors.</summary>
    [DtdSerializeField] internal string _workName = "";
    [DtdSerializeField] internal int _activeStatePriority;

    public int UniqueID => _uniqueID;
    public string WorkName => _workName;
    public int ActiveStatePriority => _activeStatePriority;
}

/// <summary>Every state drives.</summary>
public class DrivingStateSettings(int uniqueID) : FSMStateSettings(uniqueID);

/// <summary>Helps a person who drives.</summary>
public class AssistanceStateSettings(int uniqueID) : DrivingStateSettings(uniqueID);

/// <summary>Follows what another device says of the car.</summary>
public class FollowNetworkTargetStateSettings(int uniqueID) : DrivingStateSettings(uniqueID);

public class OvertakingStateSettings(int uniqueID) : DrivingStateSettings(uniqueID);

public class BlockingStateSettings(int uniqueID) : DrivingStateSettings(uniqueID);

public class RecoveryStateSettings(int uniqueID) : DrivingStateSettings(uniqueID);

public class RollingStartStateSettings(int uniqueID) : DrivingStateSettings(uniqueID);

public class StandingStartStateSettings(int uniqueID) : DrivingStateSettings(uniqueID);
