using Zorvik.Savegame;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Stats of a car or a part, in whole points. The operations return new values.</summary>
public interface IPerformanceStats : ICloneable, ISavable
{
    int Power { get; }
    int Aero { get; }
    int Lightweight { get; }
    int Brakes { get; }
    int Handling { get; }

    /// <summary>How well a car starts from the grid.</summary>
    int Starter { get; }

    /// <summary>The performance index, by which cars are compared: the sum of all points.</summary>
    int VehiclePI { get; }

    /// <summary>Returns the number of stats above 0, not counting <see cref="Starter"/>.</summary>
    int GetStatCount();
    int GetStat(RnDPerformanceStat stat);
    RuntimePerformanceStats Add(IPerformanceStats other);
    RuntimePerformanceStats Subtract(IPerformanceStats other);
    RuntimePerformanceStats Multiply(IPerformanceStats other);
    RuntimePerformanceStats Divide(IPerformanceStats other);
    RuntimePerformanceStats Scale(float factor);

    /// <summary>Returns a percentage of each base stat. The stats of this object are the percentages.</summary>
    RuntimePerformanceStats ComputeStatAsBonusPercentage(IPerformanceStats baseStat);
}
