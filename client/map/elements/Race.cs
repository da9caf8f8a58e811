/*
 * Describes a race by its stored settings and works out its game mode, road type and reward.
 * Events can lay overrides over it at run time; they live in a dictionary on the race itself,
 * apart from the stored fields. As the catalog hands out the same instance each time, overrides
 * stay visible to all its users until RemoveOverrides is called.
 */
using RaceData;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs;

/// <summary>A race that starts from the world map.</summary>
public class Race : Element
{
    /// <summary>What an event may change.</summary>
    [Flags]
    public enum OverrideTarget
    {
        None = 0,
        IPRequirement = 1,
        LapCount = 2,
        OpponentCount = 4,
        DerbyMinIP = 8,
        DerbyMaxIP = 16,
        DifficultyUID = 32,
        Rewards = 64,
        AiSetup = 128,
        All = -1,
    }

    /// <summary>
    /// Marks an unset number and is unrelated to OverrideTarget.None, which is 0.
    /// </summary>
    private const int None = -1;

    [DtdSerializeField] internal List<int> _neededRacesToUnlock = [];

    [DtdSerializeField] internal float _scoreMin, _scoreMax;

    [DtdSerializeField] internal int _trackId = None, _suggestedIPOverride = None;
    [DtdSerializeField] internal RewardBase? _instantReward;

    /// <summary>
    /// Looked up by the exact key, not bit by bit: a value set for LapCount and OpponentCount
    /// combined, 6, isn't found under LapCount, 2.
    /// </summary>
    private readonly Dictionary<OverrideTarget, object?> _currentOverrides = [];

    public int TrackUID => _trackId;

    /// <summary>A performance index; -1 for that of the championship.</summary>
    public int SuggestedIPOverride => _suggestedIPOverride;

    /// <summary>One of them has to be won first.</summary>
    public List<int> NeededRacesToUnlock => _neededRacesToUnlock;

    /// <summary>
    /// Also empty if there is no catalog or the needed races are hidden, so an empty list doesn't
    /// prove that nothing is needed.
    /// </summary>
    public List<Race> GetVisibleNeededRacesToUnlock() => MapElementCatalog.Current?.FindVisibleRaces(_neededRacesToUnlock) ?? [];

    /// <summary>
    /// Playing against friends overrules the type. Otherwise a type without a mode of its own
    /// throws.
    /// </summary>
    public GameManager.DunvikGameModes GetGameMode(RaceModeModifier modifier) => modifier == RaceModeModifier.VsFriends
        ? GameManager.DunvikGameModes.TimeAttack
        : Type switch
        {
            MapElementType.RaceTimeAttack => GameManager.DunvikGameModes.TimeAttack,
            MapElementType.RaceCheckpoint => GameManager.DunvikGameModes.Checkpoint,
            MapElementType.RaceDerby => GameManager.DunvikGameModes.Derby,
            MapElementType.SegmentQualifying => GameManager.DunvikGameModes.SegmentQualifying,
            MapElementType.Duel => GameManager.DunvikGameModes.Duel,
            _ => throw new NotSupportedException($"No game mode for {Type}"),
        };

    public RoadType GetRoadType()
    {
        // An unset track, -1, normally ends in the fallback too. If a catalog exists, FindTrack
        // logs an error before the warning here.
        if (MapElementCatalog.Current?.FindTrack(_trackId) is { } track) return track.RoadType;
        Logger.LogWarning(GetType().Name, "The track id associated with this race does lead to valid track. Return the normal road type.");
        return RoadType.Normal;
    }

    /// <summary>What the race brings as soon as it is over. An event may change it.</summary>
    public RewardBase? GetInstantReward() =>
        _currentOverrides.TryGetValue(OverrideTarget.Rewards, out object? rewards) ? rewards as RewardBase : _instantReward;

    // In seconds: how fast the ghosts are that one meets.
    public float ScoreMin => _scoreMin;
    public float ScoreMax => _scoreMax;

    /// <summary>
    /// Null is a value too: set for Rewards, it makes GetInstantReward return null instead of the
    /// stored reward. Setting a target again replaces its value.
    /// </summary>
    public void SetOverride(OverrideTarget overrideTarget, object? value) => _currentOverrides[overrideTarget] = value;
    public bool TryGetOverride(OverrideTarget overrideTarget, out object? value) => _currentOverrides.TryGetValue(overrideTarget, out value);
    public void RemoveOverrides() => _currentOverrides.Clear();
}
