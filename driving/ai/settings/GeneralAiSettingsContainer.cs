/*
 * Holds six lists of settings that are looked up by id, plus one set of state machine settings for
 * building each driver's machine. Lookups go through one generic search, while the add and remove
 * methods change the same lists directly. After loading, OnPostDeserialize has to run before
 * curves are evaluated, and OnPreSerialize has to run before storing, or edits to curves don't
 * reach the stored data. Both walk the lists that have such hooks first and the state machine
 * settings last.
 */
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Ai.Settings;

/// <summary>The settings of all drivers. All cars of all races share them, so they don't change during a race.</summary>
public sealed class GeneralAiSettingsContainer
{
    /// <summary>
    /// Starts empty, like the other lists, so each lookup returns null until settings are loaded or
    /// added.
    /// </summary>
    [DtdSerializeField]
    internal List<DrivingSettings> _drivingSettings = [];

    [DtdSerializeField]
    internal List<AssistanceSettings> _assistanceSettings = [];

    [DtdSerializeField]
    internal List<PathfindingSettings> _pathfindingSettings = [];

    [DtdSerializeField]
    internal List<PathfollowingSettings> _pathfollowingSettings = [];

    [DtdSerializeField]
    internal List<RaceAvoidanceSettings> _raceAvoidanceSettings = [];

    [DtdSerializeField]
    internal List<AvoidanceMapSettings> _avoidanceMapSettings = [];

    /// <summary>
    /// A single object instead of a list, so it has no lookup by id.
    /// </summary>
    [DtdSerializeField]
    internal AiStateMachineSettings _aiStateMachineSettings = new();

    /// <summary>
    /// This is the live list, not a copy. Changes that callers make to it affect later lookups, and
    /// adding or removing during one of the loops below makes that loop throw.
    /// </summary>
    public List<DrivingSettings> DrivingSettings => _drivingSettings;
    public List<AssistanceSettings> AssistanceSettings => _assistanceSettings;
    public List<PathfindingSettings> PathfindingSettings => _pathfindingSettings;
    public List<PathfollowingSettings> PathfollowingSettings => _pathfollowingSettings;
    public List<RaceAvoidanceSettings> RaceAvoidanceSettings => _raceAvoidanceSettings;
    public List<AvoidanceMapSettings> AvoidanceMapSettings => _avoidanceMapSettings;
    public AiStateMachineSettings AiStateMachineSettings => _aiStateMachineSettings;

    // Return the first settings with this id; null if there are none.
    public DrivingSettings? GetDrivingSettings(int id) => Find(_drivingSettings, id);

    public AssistanceSettings? GetAssistanceSettings(int id) => Find(_assistanceSettings, id);

    public PathfindingSettings? GetPathfindingSettings(int id) => Find(_pathfindingSettings, id);

    public PathfollowingSettings? GetPathfollowingSettings(int id) => Find(_pathfollowingSettings, id);

    public RaceAvoidanceSettings? GetRaceAvoidanceSettings(int id) => Find(_raceAvoidanceSettings, id);

    public AvoidanceMapSettings? GetAvoidanceMapSettings(int id) => Find(_avoidanceMapSettings, id);

    // For content authors. The game itself doesn't add or remove settings.
    public void AddDrivingSettings(int id) => _drivingSettings.Add(new DrivingSettings(id));

    /// <summary>
    /// Ids aren't checked for duplicates. A second entry with the same id is stored, but lookups
    /// keep returning the earlier one.
    /// </summary>
    public void AddAssistanceSettings(int id) => _assistanceSettings.Add(new AssistanceSettings(id));

    public void AddPathFindingSettings(int id) => _pathfindingSettings.Add(new PathfindingSettings(id));

    public void AddPathFollowingSettings(int id) => _pathfollowingSettings.Add(new PathfollowingSettings(id));

    public void AddRaceAvoidanceSettings(int id) => _raceAvoidanceSettings.Add(new RaceAvoidanceSettings(id));

    public void AddAvoidanceMapSettings(int id) => _avoidanceMapSettings.Add(new AvoidanceMapSettings(id));

    /// <summary>
    /// Does nothing if the object isn't in the list. This doesn't clear references held elsewhere,
    /// such as the driving settings that a DrivingStateSettings points to.
    /// </summary>
    public void RemoveDrivingSettings(DrivingSettings settings) => _drivingSettings.Remove(settings);

    public void RemoveAssistanceSettings(AssistanceSettings settings) => _assistanceSettings.Remove(settings);

    public void RemovePathFindingSettings(PathfindingSettings settings) => _pathfindingSettings.Remove(settings);

    public void RemovePathFollowingSettings(PathfollowingSettings settings) => _pathfollowingSettings.Remove(settings);

    public void RemoveRaceAvoidanceSettings(RaceAvoidanceSettings settings) => _raceAvoidanceSettings.Remove(settings);

    public void RemoveAvoidanceMapSettings(AvoidanceMapSettings settings) => _avoidanceMapSettings.Remove(settings);

    /// <summary>
    /// The result can be null, for example when the builder defines no states, so callers have to
    /// check it.
    /// </summary>
    public FiniteStateMachine? BuildFSM(AiStateMachineDescription stateMachineDesc, IAiBehaviour aiBehaviour, IAiFSMBuilder fsmBuilder) =>
        _aiStateMachineSettings.BuildFSM(stateMachineDesc, aiBehaviour, fsmBuilder);

    /// <summary>Releases the builder of the state machines. The settings stay.</summary>
    public void Clear() => _aiStateMachineSettings.Clear();

    /// <summary>Converts all curves to their stored form.</summary>
    public void OnPreSerialize(IAiSettingsProvider aiSettingsProvider)
    {
        foreach (PathfollowingSettings settings in _pathfollowingSettings)
            settings.OnPreSerialize(this, aiSettingsProvider);
        foreach (AvoidanceMapSettings settings in _avoidanceMapSettings)
            settings.OnPreSerialize(this, aiSettingsProvider);
        foreach (DrivingSettings settings in _drivingSettings)
            settings.OnPreSerialize(this, aiSettingsProvider);
        // Gets null instead of the provider, so code behind this call has to rely on the
        // container.
        _aiStateMachineSettings.OnPreSerialize(this, data: null);
    }

    /// <summary>Converts stored data to curves.</summary>
    public void OnPostDeserialize(object? data, IAiFSMBuilder fsmBuilder)
    {
        foreach (PathfollowingSettings settings in _pathfollowingSettings)
            settings.OnPostDeserialize(this, data);
        foreach (AvoidanceMapSettings settings in _avoidanceMapSettings)
            settings.OnPostDeserialize(this, data);
        foreach (DrivingSettings settings in _drivingSettings)
            settings.OnPostDeserialize(this, data);
        // Unlike the lists, this also needs the builder, and it doesn't receive the caller's data.
        _aiStateMachineSettings.OnPostDeserialize(this, fsmBuilder, data: null);
    }

    /// <summary>
    /// The class constraint makes "not found" a null reference, and the interface supplies the id
    /// to compare.
    /// </summary>
    private static T? Find<T>(List<T> settings, int id)
        where T : class, IUniqueAiSettings
    {
        // Searches from the start in list order. With ids 3, 5, 5, a search for 5 returns the
        // entry at index 1, and the one at index 2 is reached only after that one is removed.
        return settings.Find(each => each.UniqueID == id);
    }
}
