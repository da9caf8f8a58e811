/*
 * Adds up what the parts of a deck give the car. Ordinary parts add their own stats through Sum,
 * while a legendary part adds percentages of the ordinary ones through ComputeLegendary. The two
 * results are separate, so a caller that wants the full car must add both, as
 * ComputePerformanceStats does for a list of slots.
 */
namespace Zorvik.Kivo.ResearchAndDevelopment;

// Computes the car's stats with the parts of a deck.
public partial class RnDProfile
{
    /// <summary>
    /// All zero while the catalog isn't available.
    /// </summary>
    public RuntimePerformanceStats RetrieveBasePerformanceStats() =>
        RnDHelpers.Catalog?.Description?.GeneralSettings.BaseCarStats ?? default(RuntimePerformanceStats);

    /// <summary>
    /// Base car plus ordinary parts, without the legendary bonus.
    /// </summary>
    public virtual RuntimePerformanceStats ComputeTotalPerformanceStats(int deckIndex) =>
        Sum(RetrieveBasePerformanceStats(), FindDeck(deckIndex));

    /// <summary>
    /// Starts from zero instead of the base car, so it shows only what the ordinary parts
    /// contribute.
    /// </summary>
    public RuntimePerformanceStats ComputeBonusPerformanceStats(int deckIndex) => Sum(default, FindDeck(deckIndex));

    public RuntimePerformanceStats ComputeCategoryBonusPerformanceStats(PartCategory category, int deckIndex) =>
        Sum(default, GetPerfSlots(category, deckIndex));

    public virtual RuntimePerformanceStats ComputeLegendariesPerformanceStats(int deckIndex) => SumLegendaries(FindDeck(deckIndex));

    /// <summary>Returns the car's stats with the parts in these slots, including legendary ones.</summary>
    public RuntimePerformanceStats ComputePerformanceStats(List<PerformanceSlot> slots) =>
        Sum(RetrieveBasePerformanceStats(), slots) + SumLegendaries(slots);

    /// <summary>Returns what a legendary part adds to a deck. Legendary parts don't improve each other.</summary>
    public RuntimePerformanceStats ComputeLegendaryPerformanceStats(PerformancePart? part, int deckIndex) =>
        ComputeLegendary(part, FindDeck(deckIndex));

    /// <summary>
    /// Each bonus is computed from the plain stats of the ordinary parts and not from the growing
    /// sum, so the order of slots doesn't matter.
    /// </summary>
    private static RuntimePerformanceStats SumLegendaries(List<PerformanceSlot> slots)
    {
        RuntimePerformanceStats sum = default;
        foreach (PerformanceSlot slot in slots)
            sum += ComputeLegendary(slot.Part, slots);
        return sum;
    }

    /// <summary>
    /// The part needn't be in the slots, so a bonus can be computed before it is equipped. Null or
    /// an ordinary part gives zero.
    /// </summary>
    private static RuntimePerformanceStats ComputeLegendary(PerformancePart? part, List<PerformanceSlot> slots)
    {
        RuntimePerformanceStats sum = default;
        if (part is not { IsLegendary: true })
            return sum;
        foreach (PerformanceSlot slot in slots)
            if (slot.Part is { Description.IsLegendary: false } other)
                sum += PerformanceStatsInternals.ComputePercentage(other.CurrentStats, part.CurrentStats);
        return sum;
    }

    /// <summary>
    /// Skips locked and empty slots, legendary parts and parts without a description. The stats are
    /// a struct passed by value, so the caller's own start value doesn't change.
    /// </summary>
    private static RuntimePerformanceStats Sum(RuntimePerformanceStats stats, List<PerformanceSlot> slots)
    {
        foreach (PerformanceSlot slot in slots)
            if (slot is { IsLocked: false, Part: { Description.IsLegendary: false } part })
                stats += part.CurrentStats;
        return stats;
    }
}
