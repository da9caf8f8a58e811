namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>The abilities of a car.</summary>
public enum RnDPerformanceStat
{
    Power = 0,
    Aero = 1,
    Lightweight = 2,
    Brakes = 3,
    Handling = 4,

    /// <summary>How well the car starts from the grid.</summary>
    Starter = 5,
}
