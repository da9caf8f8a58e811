/*
 * Maps each stat to the tuning settings it affects and to a ratio that tells how much one point
 * adds. TryGetValue, AddValue and RemoveValue work on single pairs in _bindings, while
 * GetBindingRatio reads only the ratios and the global scale. The two dictionaries are
 * independent, so a stat can have a ratio without any bound setting.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Determines which tuning settings each stat affects, and by how much.</summary>
public sealed class PerformanceStatsBindings : StoredRecord
{
    private const float DefaultRatio = 0.001f;

    [DtdSerializeField]
    internal string _id = "";

    [DtdSerializeField]
    internal Dictionary<RnDPerformanceStat, List<DynamicSettingsLevelType>> _bindings = [];

    /// <summary>
    /// Multiplies each stat's ratio before the clamp: 0.001 with a scale of 500 gives 0.5, and with
    /// a scale of 2000 it gives 1, not 2.
    /// </summary>
    [DtdSerializeField]
    internal float _globalScale = 1f;

    /// <summary>
    /// Needs an entry for each stat that is queried, because GetBindingRatio uses the indexer,
    /// which throws for a missing key.
    /// </summary>
    [DtdSerializeField]
    internal Dictionary<RnDPerformanceStat, float> _bindingRatios = Enum.GetValues<RnDPerformanceStat>()
        .ToDictionary(static stat => stat, static _ => DefaultRatio);

    public string ID => _id;

    /// <summary>Returns what one point adds to a tuning setting.</summary>
    public float GetBindingRatio(RnDPerformanceStat stat) => Maths.Clamp01(_bindingRatios[stat] * _globalScale);

    /// <summary>Returns the tuning settings that a stat affects, or null if there are none.</summary>
    public IReadOnlyList<DynamicSettingsLevelType>? GetSettings(RnDPerformanceStat stat) => _bindings.GetValueOrDefault(stat);

    public bool TryGetValue(RnDPerformanceStat stat, DynamicSettingsLevelType setting)
    {
        if (!_bindings.TryGetValue(stat, out List<DynamicSettingsLevelType>? settings))
            return false;
        if (settings.Contains(setting))
            return true;
        Logger.LogWarning(nameof(PerformanceStatsBindings), $"No bindings found for stat {stat}");
        return false;
    }

    /// <summary>
    /// Creates the list for a stat's first setting. Duplicates are ignored, so a single Remove is
    /// enough to unbind a setting.
    /// </summary>
    public void AddValue(RnDPerformanceStat stat, DynamicSettingsLevelType setting)
    {
        if (!_bindings.TryGetValue(stat, out List<DynamicSettingsLevelType>? settings))
        {
            settings = [];
            _bindings[stat] = settings;
        }
        if (!settings.Contains(setting))
            settings.Add(setting);
    }

    /// <summary>
    /// Does nothing if the stat has no entry. The list stays in the dictionary even when its last
    /// setting is removed.
    /// </summary>
    public void RemoveValue(RnDPerformanceStat stat, DynamicSettingsLevelType setting) =>
        _bindings.GetValueOrDefault(stat)?.Remove(setting);
}
