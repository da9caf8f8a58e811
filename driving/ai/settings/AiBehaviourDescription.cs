using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>All settings of an AI driver: for finding and following a path, for avoiding other cars, and for the state machine.</summary>
public sealed class AiBehaviourDescription(int uniqueID) : IUniqueAiSettings
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>The name that authors see.</summary>
    [DtdSerializeField]
    internal string _workName = "";

    [DtdSerializeField]
    internal PathfindingSettings? _pathfindingSettings;

    [DtdSerializeField]
    internal PathfollowingSettings? _pathfollowingSettings;

    [DtdSerializeField]
    internal RaceAvoidanceSettings? _raceAvoidanceSettings;

    [DtdSerializeField]
    internal AvoidanceMapSettings? _avoidanceMapSettings;

    [DtdSerializeField]
    internal AiStateMachineDescription? _stateMachineDescription;

    public int UniqueID => _uniqueID;
    public string WorkName => _workName;
    public PathfindingSettings? PathfindingSettings => _pathfindingSettings;
    public PathfollowingSettings? PathfollowingSettings => _pathfollowingSettings;
    public RaceAvoidanceSettings? RaceAvoidanceSettings => _raceAvoidanceSettings;
    public AvoidanceMapSettings? AvoidanceMapSettings => _avoidanceMapSettings;
    public AiStateMachineDescription? StateMachineDescription => _stateMachineDescription;
}
