using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Points as game data keeps them: of a car without parts, or of a part.</summary>
public sealed class PerformanceStats : StoredRecord
{
    [DtdSerializeField] internal int _power, _aero, _lightweight, _brakes, _handling, _starter;

    public static implicit operator RuntimePerformanceStats(PerformanceStats stats) =>
        new(stats._power, stats._aero, stats._lightweight, stats._brakes, stats._handling, stats._starter);

    public static implicit operator PerformanceStats(RuntimePerformanceStats stats) => new()
    {
        _power = stats.Power, _aero = stats.Aero, _lightweight = stats.Lightweight,
        _brakes = stats.Brakes, _handling = stats.Handling, _starter = stats.Starter,
    };
}
