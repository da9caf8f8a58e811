using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace SeasonalContent;

/// <summary>Changes a race of the map for as long as an event runs on it.</summary>
public sealed class RaceOverrider : StoredRecord
{
    [DtdSerializeField] internal MapRace.OverrideTarget _overrideFlags;
    [DtdSerializeField] internal float _requestedIP = -1f;
    [DtdSerializeField] internal int _lapCount = -1;
    [DtdSerializeField] internal int _opponentCount = -1;
    [DtdSerializeField] internal int _derbyMinIP = -1;
    [DtdSerializeField] internal int _derbyMaxIP = -1;
    [DtdSerializeField] internal RewardPool? _rewards;
    [DtdSerializeField] internal AiSetup? _aiSetup;

    private (MapRace.OverrideTarget Target, object? Value)[] Values =>
    [
        (MapRace.OverrideTarget.IPRequirement, _requestedIP), (MapRace.OverrideTarget.LapCount, _lapCount),
        (MapRace.OverrideTarget.OpponentCount, _opponentCount), (MapRace.OverrideTarget.DerbyMinIP, _derbyMinIP),
        (MapRace.OverrideTarget.DerbyMaxIP, _derbyMaxIP), (MapRace.OverrideTarget.Rewards, _rewards),
        (MapRace.OverrideTarget.AiSetup, _aiSetup),
    ];

    public bool OverridesTarget(MapRace.OverrideTarget overrideTarget) => (_overrideFlags & overrideTarget) == overrideTarget;

    /// <summary>What holds in the event, also while the race isn't driven.</summary>
    public int GetLapCount(MapRace race) => OverridesTarget(MapRace.OverrideTarget.LapCount) ? _lapCount : race.LapCount;

    public void ApplyOverrides(MapRace race)
    {
        foreach ((MapRace.OverrideTarget target, object? value) in Values)
            if (OverridesTarget(target)) race.SetOverride(target, value);
    }

    /// <summary>The race is as its catalog says again, whoever changed it.</summary>
    public void RemoveOverrides(MapRace race)
    {
        foreach (MapRace.OverrideTarget target in Enum.GetValues<MapRace.OverrideTarget>()) race.RemoveOverride(target);
    }
}
