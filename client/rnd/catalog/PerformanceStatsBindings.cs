using Zorvik.Catalogs;
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Which points tune what of a car, and how much each of them counts.</summary>
public sealed class PerformanceStatsBindings : StoredRecord
{
    private const float UsualRatio = 0.001f;

    [DtdSerializeField] internal string _id = "";
    [DtdSerializeField] internal Dictionary<RnDPerformanceStat, List<DynamicSettingsLevelType>> _bindings = [];
    [DtdSerializeField] internal float _globalScale = 1f;
    [DtdSerializeField] internal Dictionary<RnDPerformanceStat, float> _bindingRatios =
        Enum.GetValues<RnDPerformanceStat>().ToDictionary(static stat => stat, static _ => UsualRatio);

    public string ID => _id;

    /// <summary>What a point adds to a tuning level.</summary>
    public float GetBindingRatio(RnDPerformanceStat stat) => Maths.Clamp01(_bindingRatios[stat] * _globalScale);

    /// <summary>None for points that tune nothing.</summary>
    public IReadOnlyList<DynamicSettingsLevelType>? GetSettings(RnDPerformanceStat stat) => _bindings.GetValueOrDefault(stat);
}
