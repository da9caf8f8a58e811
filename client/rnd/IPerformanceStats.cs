using Zorvik.Savegame;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>What a car or a part can do, in whole points. Sums and shares are new records; what they are made of stays as it is.</summary>
public interface IPerformanceStats : ICloneable, ISavable
{
    int Power { get; }
    int Aero { get; }
    int Lightweight { get; }
    int Brakes { get; }
    int Handling { get; }

    /// <summary>How well a car gets away from the grid.</summary>
    int Starter { get; }

    /// <summary>The performance index, by which cars are compared: all points together.</summary>
    int VehiclePI { get; }

    /// <summary>Kinds of points that there are more than none of. The start isn't counted.</summary>
    int GetStatCount();
    int GetStat(RnDPerformanceStat stat);
    RuntimePerformanceStats Add(IPerformanceStats other);
    RuntimePerformanceStats Subtract(IPerformanceStats other);
    RuntimePerformanceStats Multiply(IPerformanceStats other);
    RuntimePerformanceStats Divide(IPerformanceStats other);
    RuntimePerformanceStats Scale(float factor);

    /// <summary>These points taken as percentages of others.</summary>
    RuntimePerformanceStats ComputeStatAsBonusPercentage(IPerformanceStats baseStat);
}
