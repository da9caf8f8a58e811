namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>What a car can do, in whole points.</summary>
public readonly record struct RuntimePerformanceStats(int Power, int Aero, int Lightweight, int Brakes, int Handling, int Starter)
{
    private const int Lowest = -1000, Highest = 1000;

    /// <summary>The performance index, by which cars are compared.</summary>
    public int VehiclePI => Power + Aero + Lightweight + Brakes + Handling + Starter;

    public static RuntimePerformanceStats operator +(RuntimePerformanceStats a, RuntimePerformanceStats b) =>
        new(Add(a.Power, b.Power), Add(a.Aero, b.Aero), Add(a.Lightweight, b.Lightweight), Add(a.Brakes, b.Brakes),
            Add(a.Handling, b.Handling), Add(a.Starter, b.Starter));

    private static int Add(int a, int b) => Math.Clamp(a + b, Lowest, Highest);
}
