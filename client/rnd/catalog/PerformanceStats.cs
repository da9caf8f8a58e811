/*
 * Stores six integer stats as serialized fields and leaves the arithmetic on them to
 * RuntimePerformanceStats. Most methods and operators convert the record to that type through the
 * private Runtime property, call its matching method and return the result, so the record itself
 * stays unchanged. Results are runtime values; assigning one to a PerformanceStats creates a new
 * record through the implicit conversion. LoadFromJSON is the one method here that overwrites the
 * fields of an existing record.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Stored stats of a part, or of a car without parts.</summary>
public sealed class PerformanceStats : StoredRecord, IPerformanceStats
{
    [DtdSerializeField]
    internal int _power;

    [DtdSerializeField]
    internal int _aero;

    [DtdSerializeField]
    internal int _lightweight;

    [DtdSerializeField]
    internal int _brakes;

    [DtdSerializeField]
    internal int _handling;

    [DtdSerializeField]
    internal int _starter;

    public int Power => _power;
    public int Aero => _aero;
    public int Lightweight => _lightweight;
    public int Brakes => _brakes;
    public int Handling => _handling;
    public int Starter => _starter;
    public int VehiclePI => Runtime.VehiclePI;

    /// <summary>
    /// The declared type triggers the implicit conversion below, so each access builds a new
    /// runtime value from the current fields. Changes made to that value don't reach this record.
    /// </summary>
    private RuntimePerformanceStats Runtime => this;

    /// <summary>
    /// The cast selects the constructor that takes an IPerformanceStats. That constructor must not
    /// read VehiclePI, because VehiclePI goes through Runtime and would run this conversion again
    /// without end.
    /// </summary>
    public static implicit operator RuntimePerformanceStats(PerformanceStats stats) => new((IPerformanceStats)stats);

    /// <summary>
    /// VehiclePI isn't copied because it has no field: the new record derives it from the six stats
    /// when asked.
    /// </summary>
    public static implicit operator PerformanceStats(RuntimePerformanceStats stats) =>
        new()
        {
            _power = stats.Power,
            _aero = stats.Aero,
            _lightweight = stats.Lightweight,
            _brakes = stats.Brakes,
            _handling = stats.Handling,
            _starter = stats.Starter,
        };

    public static RuntimePerformanceStats operator +(PerformanceStats a, RuntimePerformanceStats b) => a.Add(b);

    public static RuntimePerformanceStats operator -(PerformanceStats a, RuntimePerformanceStats b) => a.Subtract(b);

    public static RuntimePerformanceStats operator *(PerformanceStats a, RuntimePerformanceStats b) => a.Multiply(b);

    public static RuntimePerformanceStats operator /(PerformanceStats a, RuntimePerformanceStats b) => a.Divide(b);

    public static RuntimePerformanceStats operator *(PerformanceStats stats, float factor) => stats.Scale(factor);

    public static RuntimePerformanceStats Lerp(PerformanceStats a, PerformanceStats b, float t) => PerformanceStatsInternals.Lerp(a, b, t);

    public int GetStatCount() => Runtime.GetStatCount();

    public int GetStat(RnDPerformanceStat stat) => Runtime[stat];

    public RuntimePerformanceStats Add(IPerformanceStats other) => Runtime.Add(other);

    public RuntimePerformanceStats Subtract(IPerformanceStats other) => Runtime.Subtract(other);

    public RuntimePerformanceStats Multiply(IPerformanceStats other) => Runtime.Multiply(other);

    public RuntimePerformanceStats Divide(IPerformanceStats other) => Runtime.Divide(other);

    public RuntimePerformanceStats Scale(float factor) => Runtime.Scale(factor);

    public RuntimePerformanceStats ComputeStatAsBonusPercentage(IPerformanceStats baseStat) =>
        Runtime.ComputeStatAsBonusPercentage(baseStat);

    /// <summary>
    /// The cast converts to a runtime value and back, which yields a separate record with the same
    /// six stats.
    /// </summary>
    public object Clone() => (PerformanceStats)Runtime;

    /// <summary>Compares the values, regardless of the type that holds them.</summary>
    private protected override bool IsSame(object other) => PerformanceStatsInternals.Equals(this, other);

    public JSONNode SaveToJSON(Savegame.Savegame.Param? param) => Runtime.SaveToJSON(param);

    public bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        // Reads into a temporary value first, so that a failed load returns false and leaves the
        // fields as they were.
        RuntimePerformanceStats read = default;
        if (!read.LoadFromJSON(json, param))
            return false;
        _power = read.Power;
        _aero = read.Aero;
        _lightweight = read.Lightweight;
        _brakes = read.Brakes;
        _handling = read.Handling;
        _starter = read.Starter;
        return true;
    }
}
