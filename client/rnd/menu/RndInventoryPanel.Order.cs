namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

// Sorts the parts. Those that the player can use come first.
public sealed partial class RndInventoryPanel
{
    /// <summary>Sorts common parts first.</summary>
    public static int RaritySort(PerformancePartDescription a, PerformancePartDescription b) => a.Rarity.CompareTo(b.Rarity);

    private void SortParts()
    {
        _sockets.Sort(Compare);
        for (int i = 0; i < _sockets.Count; i++)
            _sockets[i].Transform.SiblingIndex = i;
        _needsLayout = true;
    }

    /// <summary>Compares two slots for sorting. Empty slots come last.</summary>
    private int Compare(PerformancePartSocketUI a, PerformancePartSocketUI b)
    {
        if (a.PartUI is not { PartDesc: { } first } card || b.PartUI is not { PartDesc: { } second } other)
            return (a.PartUI?.PartDesc is null).CompareTo(b.PartUI?.PartDesc is null);
        int order = card.State.CompareTo(other.State);
        if (order != 0)
            return order;
        if (card.Part is null || other.Part is null)
        {
            order = RnDHelpers.GetUnlockLeagueTier(second).CompareTo(RnDHelpers.GetUnlockLeagueTier(first));
            if (order == 0)
                order = RaritySort(first, second);
        }
        else
            order = Compare(card, card.Part, other, other.Part);
        return order != 0 ? order : string.CompareOrdinal(first.WorkName, second.WorkName);
    }

    private int Compare(PerformancePartUI a, PerformancePart first, PerformancePartUI b, PerformancePart second)
    {
        if (FilterToStat(_currentFilter) is { } stat)
            return GetPoints(b, second, stat).CompareTo(GetPoints(a, first, stat));
        switch (_currentFilter)
        {
            case RnDInventoryFilter.Cost:
                return first.Description!.Cost.CompareTo(second.Description!.Cost);
            case RnDInventoryFilter.None:
                int order = second.IsNew.CompareTo(first.IsNew);
                return order != 0 ? order : second.IsUpgradable().CompareTo(first.IsUpgradable());
            default:
                throw new NotImplementedException($"Unknown filter: {_currentFilter}");
        }
    }

    /// <summary>
    /// Returns the points by which a card is sorted. For a legendary part, these are the points that it would add to the parts in the current deck.
    /// </summary>
    private static int GetPoints(PerformancePartUI card, PerformancePart part, RnDPerformanceStat stat) =>
        (part.IsLegendary ? card.BonusStat : part.CurrentStats)[stat];
}
