/*
 * Holds six whole-number stats as a value type, with arithmetic, comparison and JSON conversion.
 * The operators and Scale leave the calculation to PerformanceStatsInternals; the methods that
 * take an IPerformanceStats first copy it into this struct and then use the same operators.
 * Arithmetic returns new values, but the setters, the indexer, SetStat, Reset and LoadFromJSON
 * change the variable they are called on. As assignment copies the struct, such a change doesn't
 * reach other copies.
 */
using Zorvik.Common;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Stats of a car or a part, in whole points.</summary>
public struct RuntimePerformanceStats(int power, int aero, int lightweight, int brakes, int handling, int starter)
    : IPerformanceStats,
        IEquatable<RuntimePerformanceStats>
{
    /// <summary>All stats except the start.</summary>
    private static readonly RnDPerformanceStat[] STATS =
    [
        RnDPerformanceStat.Aero,
        RnDPerformanceStat.Brakes,
        RnDPerformanceStat.Handling,
        RnDPerformanceStat.Lightweight,
        RnDPerformanceStat.Power,
    ];

    /// <summary>
    /// The constructor takes six ints in the order of RnDPerformanceStat. The compiler can't notice
    /// swapped arguments, so name them when the order differs. No range is enforced.
    /// </summary>
    public int Power { readonly get; set; } = power;
    public int Aero { readonly get; set; } = aero;
    public int Lightweight { readonly get; set; } = lightweight;
    public int Brakes { readonly get; set; } = brakes;
    public int Handling { readonly get; set; } = handling;
    public int Starter { readonly get; set; } = starter;

    public RuntimePerformanceStats(IPerformanceStats stats)
        : this(stats.Power, stats.Aero, stats.Lightweight, stats.Brakes, stats.Handling, stats.Starter) { }

    /// <summary>Divides a performance index between all stats except the start. The remainder is distributed randomly.</summary>
    public RuntimePerformanceStats(int pi)
        : this(pi / STATS.Length, pi / STATS.Length, pi / STATS.Length, pi / STATS.Length, pi / STATS.Length, 0)
    {
        // For 1003, each of the five stats starts with 200 and 3 points are left to hand out, so
        // the total is 1003 again. For 3, all start at zero. A negative index leaves a remainder
        // of zero or less, and nothing is handed out.
        int left = pi % STATS.Length;
        if (left <= 0)
            return;
        // Drawing from a bag decides which stats get a point, so the remainder doesn't favour the
        // first ones in the table.
        var extras = new ShuffleBag<RnDPerformanceStat>(STATS);
        for (; left > 0; left--)
            this[extras.GetNext()]++;
    }

    /// <summary>
    /// Includes the start, although the constructor that divides an index leaves that stat at zero.
    /// </summary>
    public readonly int VehiclePI => Power + Aero + Lightweight + Brakes + Handling + Starter;

    /// <summary>
    /// Lets code loop over stats instead of naming each property. A new stat needs a case in both
    /// accessors, or using it throws, and also a place in the sum, the comparison, the hash and the
    /// JSON.
    /// </summary>
    public int this[RnDPerformanceStat stat]
    {
        readonly get =>
            stat switch
            {
                RnDPerformanceStat.Power => Power,
                RnDPerformanceStat.Aero => Aero,
                RnDPerformanceStat.Lightweight => Lightweight,
                RnDPerformanceStat.Brakes => Brakes,
                RnDPerformanceStat.Handling => Handling,
                RnDPerformanceStat.Starter => Starter,
                _ => throw new NotImplementedException($"Unknown stat: {stat}"),
            };
        set
        {
            switch (stat)
            {
                case RnDPerformanceStat.Power:
                    Power = value;
                    break;
                case RnDPerformanceStat.Aero:
                    Aero = value;
                    break;
                case RnDPerformanceStat.Lightweight:
                    Lightweight = value;
                    break;
                case RnDPerformanceStat.Brakes:
                    Brakes = value;
                    break;
                case RnDPerformanceStat.Handling:
                    Handling = value;
                    break;
                case RnDPerformanceStat.Starter:
                    Starter = value;
                    break;
                default:
                    throw new NotImplementedException($"Unknown stat: {stat}");
            }
        }
    }

    public static RuntimePerformanceStats Zero() => default;

    /// <param name="max">Exclusive.</param>
    public static RuntimePerformanceStats GenerateRandomStats(int min, int max) =>
        new(
            SharedRandom.Range(min, max),
            SharedRandom.Range(min, max),
            SharedRandom.Range(min, max),
            SharedRandom.Range(min, max),
            SharedRandom.Range(min, max),
            SharedRandom.Range(min, max)
        );

    /// <summary>
    /// Blends stat by stat from a to b, with t as the position between them.
    /// </summary>
    public static RuntimePerformanceStats Lerp(RuntimePerformanceStats a, RuntimePerformanceStats b, float t) =>
        PerformanceStatsInternals.Lerp(a, b, t);

    public readonly int GetStat(RnDPerformanceStat stat) => this[stat];

    /// <summary>
    /// Changes this variable only. Called on a value that a property or method has just returned,
    /// it alters a temporary copy and the change is lost.
    /// </summary>
    public void SetStat(RnDPerformanceStat stat, int value) => this[stat] = value;

    public void Reset() => this = default;

    /// <summary>
    /// Counts stats above zero, from 0 to 5, and ignores the start: Power 10 and Starter 5 give 1.
    /// </summary>
    public readonly int GetStatCount()
    {
        int count = 0;
        foreach (RnDPerformanceStat stat in STATS)
            if (this[stat] > 0)
                count++;
        return count;
    }

    /// <summary>
    /// The copy lets any implementation of the interface be used with the operators. It reads each
    /// property, so null throws.
    /// </summary>
    public readonly RuntimePerformanceStats Add(IPerformanceStats other) => this + new RuntimePerformanceStats(other);

    public readonly RuntimePerformanceStats Subtract(IPerformanceStats other) => this - new RuntimePerformanceStats(other);

    public readonly RuntimePerformanceStats Multiply(IPerformanceStats other) => this * new RuntimePerformanceStats(other);

    public readonly RuntimePerformanceStats Divide(IPerformanceStats other) => this / new RuntimePerformanceStats(other);

    public readonly RuntimePerformanceStats Scale(float factor) => PerformanceStatsInternals.Scale(this, factor);

    /// <summary>Multiplies all stats by a factor. Unlike <see cref="Scale"/>, doesn't limit the results.</summary>
    public readonly RuntimePerformanceStats Multiply(float factor)
    {
        // Each stat is rounded by itself, so the total can miss the scaled total. Five stats of 4
        // times 0.3 are 1.2 each, or 6 together, but five equal whole numbers can't add up to 6.
        return new RuntimePerformanceStats(Of(Power), Of(Aero), Of(Lightweight), Of(Brakes), Of(Handling), Of(Starter));

        int Of(int points) => PerformanceStatsInternals.Round(points * factor);
    }

    /// <summary>
    /// This value holds the percentages and the argument is what they are taken of, hence the
    /// swapped order in the call.
    /// </summary>
    public readonly RuntimePerformanceStats ComputeStatAsBonusPercentage(IPerformanceStats baseStat) =>
        PerformanceStatsInternals.ComputePercentage(new RuntimePerformanceStats(baseStat), this);

    public static RuntimePerformanceStats operator +(RuntimePerformanceStats a, RuntimePerformanceStats b) =>
        PerformanceStatsInternals.Add(a, b);

    public static RuntimePerformanceStats operator -(RuntimePerformanceStats a, RuntimePerformanceStats b) =>
        PerformanceStatsInternals.Subtract(a, b);

    public static RuntimePerformanceStats operator *(RuntimePerformanceStats a, RuntimePerformanceStats b) =>
        PerformanceStatsInternals.Multiply(a, b);

    public static RuntimePerformanceStats operator /(RuntimePerformanceStats a, RuntimePerformanceStats b) =>
        PerformanceStatsInternals.Divide(a, b);

    /// <summary>
    /// Goes through Scale, so the results are limited. Code that needs them unlimited must call
    /// Multiply with a factor.
    /// </summary>
    public static RuntimePerformanceStats operator *(RuntimePerformanceStats stats, float factor) => stats.Scale(factor);

    public static bool operator ==(RuntimePerformanceStats a, RuntimePerformanceStats b) => a.Equals(b);

    public static bool operator !=(RuntimePerformanceStats a, RuntimePerformanceStats b) => !a.Equals(b);

    /// <summary>
    /// Compares all six stats, the start included; two cars with the same VehiclePI can still
    /// differ.
    /// </summary>
    public readonly bool Equals(RuntimePerformanceStats other) =>
        (Power, Aero, Lightweight, Brakes, Handling, Starter)
        == (other.Power, other.Aero, other.Lightweight, other.Brakes, other.Handling, other.Starter);

    public override readonly bool Equals(object? obj) => PerformanceStatsInternals.Equals(this, obj);

    /// <summary>
    /// Uses the same six stats as Equals, so equal values get equal hashes. The stats can be
    /// changed, so don't alter a value while it serves as a key. The hash differs between runs of
    /// the program and mustn't be stored.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(Power, Aero, Lightweight, Brakes, Handling, Starter);

    public override readonly string ToString() =>
        $"PerformanceStats - P: {Power}, A: {Aero}, L: {Lightweight}, B: {Brakes}, H: {Handling}, S: {Starter}";

    /// <summary>
    /// Returning the struct as an object boxes a copy, so no further copying is needed.
    /// </summary>
    public readonly object Clone() => this;

    /// <summary>
    /// The keys must match those in LoadFromJSON, or saved stats can't be read back. The parameter
    /// isn't used.
    /// </summary>
    public readonly JSONNode SaveToJSON(Savegame.Savegame.Param? param) =>
        new JSONClass
        {
            ["_power"] = JSONNode.Text(Power),
            ["_aero"] = JSONNode.Text(Aero),
            ["_lightweight"] = JSONNode.Text(Lightweight),
            ["_brakes"] = JSONNode.Text(Brakes),
            ["_handling"] = JSONNode.Text(Handling),
            ["_starter"] = JSONNode.Text(Starter),
        };

    public bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        // Null leaves the current stats as they were and returns false; callers can keep using the
        // old values.
        if (json is null)
        {
            Logger.LogError(nameof(RuntimePerformanceStats), "Error while loading : there are no points");
            return false;
        }
        // Replaces all six stats at once, so nothing of the previous value remains.
        this = new RuntimePerformanceStats(
            json["_power"].AsInt,
            json["_aero"].AsInt,
            json["_lightweight"].AsInt,
            json["_brakes"].AsInt,
            json["_handling"].AsInt,
            json["_starter"].AsInt
        );
        return true;
    }
}
