using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>All parts that there are, and what points mean for a car.</summary>
public sealed class KivoRnDDescription(int uniqueID = int.MaxValue) : StoredRecord, IUnique
{
    [DtdSerializeField] internal int _uniqueID = uniqueID;
    [DtdSerializeField] internal RnDGeneralSettings _generalSettings = new();
    [DtdSerializeField] internal Dictionary<int, PerformancePartDescription> _performancePartDescs = [];
    [DtdSerializeField] internal PerformanceStatsBindings _defaultPerformanceStatsBindings = new();
    [DtdSerializeField] internal List<PerformanceStatsBindings> _customPerformanceStatsBindings = [];

    public int UniqueID => _uniqueID;
    public RnDGeneralSettings GeneralSettings => _generalSettings;
    public IReadOnlyDictionary<int, PerformancePartDescription> PerformancePartDescs => _performancePartDescs;
    public PerformanceStatsBindings DefaultPerformanceStatsBindings => _defaultPerformanceStatsBindings;

    /// <summary>Cars of another season may have bindings of their own. Those of this one stand in for unknown ones.</summary>
    public PerformanceStatsBindings GetCustomPerformanceStatsBindings(string id)
    {
        if (_customPerformanceStatsBindings.Find(bindings => bindings.ID == id) is { } found) return found;
        Logger.LogWarning(nameof(KivoRnDDescription), $"No custom performance stats bindings with ID \"{id}\" found : returning default.");
        return _defaultPerformanceStatsBindings;
    }
}
