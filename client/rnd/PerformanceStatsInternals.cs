/*
 * Calculates with the six stats of cars and parts, each on its own. The operations on two sets
 * pass a function to Combine, which applies it to each pair of equal stats and builds a new value.
 * Sums, differences, products, quotients, scaled and interpolated stats are limited to the range
 * below; percentages are only rounded.
 */
namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Arithmetic with stats. Results are rounded to whole points.</summary>
public static class PerformanceStatsInternals
{
    /// <summary>
    /// Results beyond these limits are cut off, not wrapped: 900 + 300 gives 1000.
    /// </summary>
    public const int MIN_STAT_VALUE = -1000;
    public const int MAX_STAT_VALUE = 1000;

    public static RuntimePerformanceStats Add(RuntimePerformanceStats a, RuntimePerformanceStats b) =>
        Combine(a, b, static (x, y) => Clamp(x + y));

    public static RuntimePerformanceStats Subtract(RuntimePerformanceStats a, RuntimePerformanceStats b) =>
        Combine(a, b, static (x, y) => Clamp(x - y));

    public static RuntimePerformanceStats Multiply(RuntimePerformanceStats a, RuntimePerformanceStats b) =>
        Combine(a, b, static (x, y) => Clamp(x * y));

    /// <summary>
    /// The cast keeps the fraction for rounding: 7 / 2 is 3.5 and gives 4, where whole-number
    /// division would give 3.
    /// </summary>
    public static RuntimePerformanceStats Divide(RuntimePerformanceStats a, RuntimePerformanceStats b) =>
        Combine(a, b, static (x, y) => Clamp(Round(x / (float)y)));

    public static RuntimePerformanceStats Scale(RuntimePerformanceStats stats, float scale)
    {
        RuntimePerformanceStats scaled = stats.Multiply(scale);
        Clamp(ref scaled);
        return scaled;
    }

    /// <param name="t">From 0 to 1.</param>
    public static RuntimePerformanceStats Lerp(RuntimePerformanceStats a, RuntimePerformanceStats b, float t)
    {
        // Keeps the result between both ends: a t of 1.5 returns the clamped b.
        t = Maths.Clamp01(t);
        return new RuntimePerformanceStats(
            Between(a.Power, b.Power),
            Between(a.Aero, b.Aero),
            Between(a.Lightweight, b.Lightweight),
            Between(a.Brakes, b.Brakes),
            Between(a.Handling, b.Handling),
            Between(a.Starter, b.Starter)
        );

        int Between(int from, int to) => Clamp(Round(from + (to - from) * t));
    }

    /// <summary>Returns the given percentage of each base stat, in points. For percentages below 1, the result is 0.</summary>
    public static RuntimePerformanceStats ComputePercentage(RuntimePerformanceStats baseStats, RuntimePerformanceStats percentageBonus) =>
        Combine(baseStats, percentageBonus, static (points, percentage) => percentage < 1 ? 0 : Round(points * percentage / 100f));

    public static void Clamp(ref RuntimePerformanceStats stats)
    {
        // Reaches only stats whose enum values lie from Power to Starter, so one added outside
        // them would stay unclamped.
        for (RnDPerformanceStat stat = RnDPerformanceStat.Power; stat <= RnDPerformanceStat.Starter; stat++)
            stats[stat] = Clamp(stats[stat]);
    }

    /// <summary>
    /// Compares points, not types, so two different implementations can be equal. Null is never
    /// equal.
    /// </summary>
    public static bool Equals(IPerformanceStats a, object? b) =>
        b is IPerformanceStats other
        && (a.Power, a.Aero, a.Brakes, a.Lightweight, a.Handling, a.Starter)
            == (other.Power, other.Aero, other.Brakes, other.Lightweight, other.Handling, other.Starter);

    /// <summary>
    /// Halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4.
    /// </summary>
    internal static int Round(float points) => (int)MathF.Round(points);

    private static int Clamp(int points) => Math.Clamp(points, MIN_STAT_VALUE, MAX_STAT_VALUE);

    /// <summary>
    /// The constructor takes plain numbers by position, so a changed order here would mix up stats
    /// without a compile error.
    /// </summary>
    private static RuntimePerformanceStats Combine(RuntimePerformanceStats a, RuntimePerformanceStats b, Func<int, int, int> combine) =>
        new(
            combine(a.Power, b.Power),
            combine(a.Aero, b.Aero),
            combine(a.Lightweight, b.Lightweight),
            combine(a.Brakes, b.Brakes),
            combine(a.Handling, b.Handling),
            combine(a.Starter, b.Starter)
        );
}
