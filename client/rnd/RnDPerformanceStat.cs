namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>What a car can do.</summary>
public enum RnDPerformanceStat
{
    Power = 0,
    Aero = 1,
    Lightweight = 2,
    Brakes = 3,
    Handling = 4,

    /// <summary>How well it gets away from the grid.</summary>
    Starter = 5,
}
