using MessageBoard;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Kivo.ResearchAndDevelopment;

// The research points, which limit the cost of a deck, and the prices and rewards for parts.
public static partial class RnDHelpers
{
    private const string DecksEmptiedDialog = "RND_DECKUPDATE";

    public static int GetResearchPointsForLevel(int playerLevel)
    {
        if (KivoExperienceHelpers.Desc is not null)
            return KivoExperienceHelpers.GetRnDPoints(playerLevel);
        Logger.LogError(nameof(RnDHelpers), "KivoExperienceCatalog isn't available, r&d points / level won't be accurate.");
        return 0;
    }

    /// <summary>Returns the maximum total cost of a deck's parts.</summary>
    public static int GetCurrentMaxResearchPoints() => GetResearchPointsForLevel(KivoExperienceHelpers.GetCurrentPlayerLevel());

    /// <summary>Returns the research points at the last level.</summary>
    public static int GetMaxResearchPoints() => GetResearchPointsForLevel((KivoExperienceHelpers.Desc?.Levels.Count ?? 0) - 1);

    public static int ComputeUsedResearchPoints() => Sum(GetRnDProfile()?.Deck);

    public static int ComputeUsedResearchPoints(int deckIndex)
    {
        if (GetRnDProfile()?.Decks is { } decks && deckIndex >= 0 && deckIndex < decks.Count)
            return Sum(decks[deckIndex]);
        Logger.LogError(nameof(RnDHelpers), $"Provided deck index {deckIndex} is not valid.");
        return 0;
    }

    public static bool CanEquipPart(PerformancePart part) => FitsResearchPoints(part, leaving: null);

    public static bool CanSwapParts(PerformancePart deckPart, PerformancePart inventoryPart) => FitsResearchPoints(inventoryPart, deckPart);

    /// <summary>
    /// Returns whether the player has enough research points for a change of the current deck. Changes that don't raise its cost are always allowed.
    /// </summary>
    /// <param name="coming">The added part. Null if a part is only removed.</param>
    /// <param name="leaving">The removed part. Null if the slot is empty.</param>
    public static bool FitsResearchPoints(PerformancePart? coming, PerformancePart? leaving)
    {
        int change = GetCost(coming) - GetCost(leaving);
        return change <= 0 || ComputeUsedResearchPoints() + change <= GetCurrentMaxResearchPoints();
    }

    /// <summary>Empties decks whose cost has risen above the maximum, and informs the player.</summary>
    public static void CheckResearchPoints()
    {
        if (KivoPlayerProfile.Current is not { } player || KivoExperienceHelpers.Desc is null)
            return;
        int most = GetCurrentMaxResearchPoints();
        bool hasEmptied = false;
        for (int i = 0; i < player.RndProfile.Decks.Count; i++)
        {
            if (Sum(player.RndProfile.Decks[i]) <= most)
                continue;
            player.RndProfile.EmptyDeck(i);
            hasEmptied = true;
        }
        if (!hasEmptied)
            return;
        Logger.Log(nameof(RnDHelpers), "Profile research points exceed maximum, resetting deck.");
        UpdateDeck(player, OnProfileUpdated);
    }

    public static int GetUpgradePrice(PerformancePart part) => GetUpgradePrice(part, part.Level);

    /// <summary>Returns the price of the next upgrade in resource points, or 0 at the last level.</summary>
    public static int GetUpgradePrice(PerformancePart part, int level) =>
        Catalog?.Description?.ManufactureLevels.ElementAtOrDefault(level)?.GetResourcePoints(part.Rarity) ?? 0;

    public static bool CanBuyUpgrade(PerformancePart part) =>
        KivoPlayerProfile.Current?.WalletProfile.ResourcePoints >= GetUpgradePrice(part);

    public static int GetMaxUpgradeLevel(PartRarity rarity)
    {
        IReadOnlyList<PerformancePartUpgradeLevel> levels = Catalog?.Description?.UpgradeLevels ?? [];
        int last = levels.Count - 1;
        while (last >= 0 && levels[last].GetPartCount(rarity) < 0)
            last--;
        return last + 1;
    }

    /// <summary>Returns the experience points for an upgrade.</summary>
    public static int GetUpgradeXP(PerformancePart part) => Catalog?.Description?.UpgradeXpRewards.GetValueOrDefault(part.Rarity) ?? 0;

    // Prices in tickets: for all copies of a part, for a given number of copies, and for one copy.
    public static int GetRecyclePrice(PerformancePart part) => GetRecyclePrice(part.PartCount, part.Rarity);

    public static int GetRecyclePrice(int partsCount, PartRarity rarity) => ResearchPrices.Recycle(partsCount, GetRecyclePrice(rarity));

    public static float GetRecyclePrice(PartRarity rarity) => Catalog?.Description?.RecycleCreditsCosts.GetValueOrDefault(rarity) ?? 0f;

    public static bool CanBuyRecycle(PerformancePart part) => KivoPlayerProfile.Current?.WalletProfile.KivoTickets >= GetRecyclePrice(part);

    public static int GetRecycleResourcePoints(PerformancePart part) => GetRecycleResourcePoints(part.PartCount, part.Rarity);

    public static int GetRecycleResourcePoints(int partsCount, PartRarity rarity) =>
        ResearchPrices.Recycle(partsCount, GetRecycleResourcePoints(rarity));

    public static float GetRecycleResourcePoints(PartRarity rarity) =>
        Catalog?.Description?.RecycleResourcePointsRewards.GetValueOrDefault(rarity) ?? 0f;

    /// <summary>Returns the tickets for finishing the research now, or -1 if none is running.</summary>
    public static int ComputeFastTrackCost(ResearchSlot slot)
    {
        if (!slot.IsResearchStarted())
            return -1;
        float pricePerMinute = Catalog?.Description?.ResearchFastTrackSettings.FastTrackPricePerMinute ?? 0f;
        return ResearchPrices.FastTrack(slot.ComputeTimeLeft(), pricePerMinute);
    }

    /// <summary>Limits the bonus so that no stat exceeds the maximum of a car.</summary>
    public static void ClampStatsBonus(RuntimePerformanceStats baseStats, ref RuntimePerformanceStats bonusStats)
    {
        foreach (RnDPerformanceStat stat in _stats)
            bonusStats[stat] = Math.Min(bonusStats[stat], PerformanceStatsInternals.MAX_STAT_VALUE - baseStats[stat]);
    }

    private static int Sum(List<PerformanceSlot>? deck) => deck?.Sum(static slot => GetCost(slot.Part)) ?? 0;

    private static int GetCost(PerformancePart? part) => part?.Description?.Cost ?? 0;

    private static void OnProfileUpdated(bool success, RnDProfile? profile)
    {
        if (success)
            ConfirmDialogManager.TryGetInstance?.QueueDialog(DecksEmptiedDialog, null, false, false, true);
    }
}
