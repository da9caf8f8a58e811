using Zorvik.AI;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Brenik.Catalogs;

// Values that events and race modes can override in a copy of the race.
public partial class Race
{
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

    private Dictionary<OverrideTarget, object?>? _currentOverrides;

    /// <summary>The performance index that a car needs, or -1.</summary>
    public float IPRequirement => Read(OverrideTarget.IPRequirement, _ipRequirement);
    public int LapCount
    {
        get => Read(OverrideTarget.LapCount, _lapCount);
        set => _lapCount = value;
    }

    public int OpponentCount
    {
        get => Read(OverrideTarget.OpponentCount, _opponentCount);
        set => _opponentCount = value;
    }

    public AiSetup? AiSetup
    {
        get => TryGetOverride(OverrideTarget.AiSetup, out object? other) ? other as AiSetup : _aiSetup;
        set => _aiSetup = value;
    }

    // Performance indices of the rivals: the race's own, or its event's.
    public int OpponentsMinIP => Read(OverrideTarget.DerbyMinIP, _derbyMinIP) is >= 0 and var own ? own : FindEvent()?.OpponentsMinIP ?? 0;
    public int OpponentsMaxIP =>
        Read(OverrideTarget.DerbyMaxIP, _derbyMaxIP) is >= 0 and var own ? own : FindEvent()?.OpponentsMaxIP ?? int.MaxValue;

    /// <summary>Returns the reward that is paid as soon as the race is over.</summary>
    public RewardBase? GetInstantReward() =>
        TryGetOverride(OverrideTarget.Rewards, out object? rewards) ? rewards as RewardBase : _instantReward;

    /// <param name="target">A single flag.</param>
    /// <param name="value">Must have the type of the overridden value.</param>
    public void SetOverride(OverrideTarget target, object? value) => (_currentOverrides ??= [])[target] = value;

    /// <summary>Removes an override. Returns whether there was one.</summary>
    public bool RemoveOverride(OverrideTarget target)
    {
        if (_currentOverrides?.Remove(target) != true)
            return false;
        if (_currentOverrides.Count == 0)
            _currentOverrides = null;
        return true;
    }

    /// <summary>Returns a copy that can be overridden without changing the race in the catalog. Both races share their lists.</summary>
    public Race Duplicate()
    {
        var copy = (Race)MemberwiseClone();
        if (_currentOverrides is not null)
            copy._currentOverrides = new(_currentOverrides);
        return copy;
    }

    private bool TryGetOverride(OverrideTarget target, out object? value)
    {
        value = null;
        return _currentOverrides?.TryGetValue(target, out value) == true;
    }

    private T Read<T>(OverrideTarget target, T own)
        where T : struct
    {
        return TryGetOverride(target, out object? value) ? (T)value! : own;
    }

    private Event? FindEvent() => MapElementCatalog.Current?.FindEventFromRace(_uniqueID, excludeDailyEvent: false);
}
