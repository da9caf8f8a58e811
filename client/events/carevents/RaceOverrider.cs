/*
 * Holds replacement values for a map race, with a flag for each target that decides whether its
 * value counts. ApplyOverrides writes the flagged values to the race object itself, so they stay
 * there until RemoveOverrides is called on it. GetOverriddenValue answers for one target without
 * changing the race, from the stored value if flagged and otherwise from the race. The table of
 * readers and the switch in Find must cover the same targets.
 */
using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace SeasonalContent;

/// <summary>Changes a race of the map while an event uses it.</summary>
public sealed class RaceOverrider : StoredRecord
{
    /// <summary>Functions that read the values from the race.</summary>
    private static readonly Dictionary<MapRace.OverrideTarget, Func<MapRace, object?>> _originalValues = new()
    {
        [MapRace.OverrideTarget.IPRequirement] = static race => race.IPRequirement,
        [MapRace.OverrideTarget.LapCount] = static race => race.LapCount,
        [MapRace.OverrideTarget.OpponentCount] = static race => race.OpponentCount,
        [MapRace.OverrideTarget.DerbyMinIP] = static race => race.OpponentsMinIP,
        [MapRace.OverrideTarget.DerbyMaxIP] = static race => race.OpponentsMaxIP,
        [MapRace.OverrideTarget.Rewards] = static race => race.GetInstantReward(),
        [MapRace.OverrideTarget.AiSetup] = static race => race.AiSetup,
    };

    [DtdSerializeField]
    internal MapRace.OverrideTarget _overrideFlags;

    /// <summary>
    /// The flag alone decides whether this and the following values are used: if it is set, even a
    /// -1 or null is passed on.
    /// </summary>
    [DtdSerializeField]
    internal float _requestedIP = -1f;

    [DtdSerializeField]
    internal int _lapCount = -1;

    [DtdSerializeField]
    internal int _opponentCount = -1;

    [DtdSerializeField]
    internal int _derbyMinIP = -1;

    [DtdSerializeField]
    internal int _derbyMaxIP = -1;

    [DtdSerializeField]
    internal RewardPool? _rewards;

    [DtdSerializeField]
    internal AiSetup? _aiSetup;

    public float RequestedIP => _requestedIP;
    public int LapCount => _lapCount;
    public int OpponentCount => _opponentCount;
    public int DerbyMinIP => _derbyMinIP;
    public int DerbyMaxIP => _derbyMaxIP;
    public RewardPool? Rewards => _rewards;
    public AiSetup? AiSetup => _aiSetup;

    /// <summary>
    /// Needs all bits of the argument: flags 5 contain target 4, but not target 6, because bit 2 is
    /// missing.
    /// </summary>
    public bool OverridesTarget(MapRace.OverrideTarget overrideTarget) => (_overrideFlags & overrideTarget) == overrideTarget;

    /// <summary>Returns a value of the race as it is in the event, whether or not the overrides are applied at the moment.</summary>
    /// <param name="overrideTarget">The value to return: a single flag, but not DifficultyUID.</param>
    public T? GetOverriddenValue<T>(MapRace race, MapRace.OverrideTarget overrideTarget)
    {
        if (!_originalValues.TryGetValue(overrideTarget, out Func<MapRace, object?>? own))
            throw new NotImplementedException($"{overrideTarget}");
        // The value is unboxed here, so T must be its exact type: an overridden IPRequirement is a
        // float, and asking for an int throws InvalidCastException.
        return (T?)(OverridesTarget(overrideTarget) ? Find(overrideTarget) : own(race));
    }

    public void ApplyOverrides(MapRace? race)
    {
        if (race is null)
            return;
        // Flagged targets without an entry in the table are skipped, so Find isn't called with a
        // target that it rejects.
        foreach (MapRace.OverrideTarget target in _originalValues.Keys)
            if (OverridesTarget(target))
                race.SetOverride(target, Find(target));
    }

    /// <summary>Restores the values from the race's catalog.</summary>
    public void RemoveOverrides(MapRace? race)
    {
        if (race is null)
            return;
        // Covers all declared targets, flagged or not, so the removal doesn't depend on the flags
        // or the table.
        foreach (MapRace.OverrideTarget target in Enum.GetValues<MapRace.OverrideTarget>())
            race.RemoveOverride(target);
    }

    private object? Find(MapRace.OverrideTarget target) =>
        target switch
        {
            MapRace.OverrideTarget.IPRequirement => _requestedIP,
            MapRace.OverrideTarget.LapCount => _lapCount,
            MapRace.OverrideTarget.OpponentCount => _opponentCount,
            MapRace.OverrideTarget.DerbyMinIP => _derbyMinIP,
            MapRace.OverrideTarget.DerbyMaxIP => _derbyMaxIP,
            MapRace.OverrideTarget.Rewards => _rewards,
            MapRace.OverrideTarget.AiSetup => _aiSetup,
            _ => throw new NotImplementedException($"{target}"),
        };
}
