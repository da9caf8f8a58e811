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

    public int GetStat(RnDPerformanceStat stat) => stat switch
    {
        RnDPerformanceStat.Power => Power,
        RnDPerformanceStat.Aero => Aero,
        RnDPerformanceStat.Lightweight => Lightweight,
        RnDPerformanceStat.Brakes => Brakes,
        RnDPerformanceStat.Handling => Handling,
        RnDPerformanceStat.Starter => Starter,
        _ => throw new NotImplementedException($"Nobody counts points for {stat}."),
    };

    /// <summary>These points taken as percentages of others. What isn't a whole percent gives nothing.</summary>
    public RuntimePerformanceStats ComputeStatAsBonusPercentage(RuntimePerformanceStats baseStats) => Combine(baseStats,
        static (percentage, points) => percentage < 1 ? 0 : Round(points * percentage / 100f));

    public static RuntimePerformanceStats operator +(RuntimePerformanceStats a, RuntimePerformanceStats b) =>
        a.Combine(b, static (own, other) => Clamp(own + other));

    public static RuntimePerformanceStats operator *(RuntimePerformanceStats stats, float scale)
    {
        return new RuntimePerformanceStats(
            Scale(stats.Power), Scale(stats.Aero), Scale(stats.Lightweight), Scale(stats.Brakes), Scale(stats.Handling), Scale(stats.Starter));

        int Scale(int points) => Clamp(Round(points * scale));
    }

    private static int Clamp(int points) => Math.Clamp(points, Lowest, Highest);
    private static int Round(float points) => (int)MathF.Round(points);

    private RuntimePerformanceStats Combine(RuntimePerformanceStats other, Func<int, int, int> combine) => new(
        combine(Power, other.Power), combine(Aero, other.Aero), combine(Lightweight, other.Lightweight), combine(Brakes, other.Brakes),
        combine(Handling, other.Handling), combine(Starter, other.Starter));
}
