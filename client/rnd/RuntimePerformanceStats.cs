namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>What a car can do, in whole points.</summary>
public readonly record struct RuntimePerformanceStats(int Power, int Aero, int Lightweight, int Brakes, int Handling, int Starter)
{
    private const int Lowest = -1000, Highest = 1000;

    /// <summary>Spreads an index over all but the start. Points that are left over go to any of them.</summary>
    public static RuntimePerformanceStats FromPI(int pi)
    {
        const int spread = 5;
        Span<int> points = stackalloc int[spread];
        points.Fill(pi / spread);
        var extras = new Common.ShuffleBag<int>(Enumerable.Range(0, spread));
        for (int left = pi % spread; left > 0; left--) points[extras.GetNext()]++;
        return new RuntimePerformanceStats(points[0], points[1], points[2], points[3], points[4], 0);
    }

    /// <summary>The performance index, by which cars are compared.</summary>
    public int VehiclePI => Power + Aero + Lightweight + Brakes + Handling + Starter;

    public static RuntimePerformanceStats operator +(RuntimePerformanceStats a, RuntimePerformanceStats b) =>
        new(Add(a.Power, b.Power), Add(a.Aero, b.Aero), Add(a.Lightweight, b.Lightweight), Add(a.Brakes, b.Brakes),
            Add(a.Handling, b.Handling), Add(a.Starter, b.Starter));

    private static int Add(int a, int b) => Math.Clamp(a + b, Lowest, Highest);
}
