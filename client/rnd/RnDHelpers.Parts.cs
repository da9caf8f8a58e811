using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment;

// The player's parts and slots, and the leagues that unlock them.
public static partial class RnDHelpers
{
    private const int Unknown = -1;

    /// <summary>Returns the number of parts in the current deck.</summary>
    public static int ComputeUsedSlots(IRnDProfile? profile) => profile?.Deck.Count(static slot => slot.Part is { UniqueID: not 0 }) ?? 0;

    public static int ComputePartsCount(IRnDProfile? profile) => PartsOf(profile).Count();

    public static int ComputeNewPartsCount(IRnDProfile? profile) => PartsOf(profile).Count(static part => part.IsNew);

    /// <summary>Returns the number of parts with enough copies for their next level.</summary>
    public static int ComputeUpgradeCount(IRnDProfile? profile) => PartsOf(profile).Count(static part => part.IsUpgradable());

    /// <summary>Returns the parts that the player has looked at, from the deck and the inventory.</summary>
    public static List<int> GetNoLongerNewPartUIDs(IRnDProfile profile) =>
        [.. AllPartsOf(profile).Where(static part => !part.IsNew).Select(static part => part.PartDescUID)];

    /// <summary>Returns the number of copies of the part, including those used for upgrades.</summary>
    public static int ComputeTotalPartsCount(PerformancePart part) => part.PartCount + SumCopies(part, firstLevel: 0);

    // The next three methods follow the rules of the first research system (V1), which didn't count the copies for level 1.

    public static int ComputeTotalPartCount(PerformancePart part) => part.PartCount + SumCopies(part, firstLevel: 1);

    public static int ComputeV1PartsValue(IRnDProfile profile)
    {
        float value = AllPartsOf(profile).Sum(ValueOf);
        return (int)MathF.Ceiling(value);

        static float ValueOf(PerformancePart part) =>
            ComputeTotalPartCount(part) * Catalog!.Description!.GeneralSettings.GetV1PartValue(part.Rarity);
    }

    /// <summary>Returns the value of the player's upgrades in resource points.</summary>
    public static int ComputeV1UpgradesValue(IRnDProfile profile) =>
        AllPartsOf(profile).Sum(static part => Enumerable.Range(1, Math.Max(0, part.Level - 1)).Sum(level => GetUpgradePrice(part, level)));

    /// <summary>Returns the parts that can be found in a league, including those of lower leagues.</summary>
    /// <param name="leagueIndex">0 for the best league.</param>
    /// <param name="rarity">Null for any.</param>
    /// <param name="category">Null for any.</param>
    public static List<PerformancePartDescription> GeneratePartDescsList(
        int leagueIndex,
        PartRarity? rarity = null,
        PartCategory? category = null
    )
    {
        if (Catalog?.Description is not { } description)
            return [];
        IEnumerable<PerformancePartDescription> parts = description
            .BlueprintDropsSettings.BlueprintPools.Where(pool => pool.LeagueTier >= leagueIndex)
            .SelectMany(static pool => pool.PartDescUIDs)
            .Select(static part => Catalog!.FindPerformancePartDesc(part))
            .OfType<PerformancePartDescription>();
        return [.. parts.Where(part => (rarity is null || part.Rarity == rarity) && (category is null || part.Category == category))];
    }

    /// <param name="total">Number of parts of the category that can be found in the league.</param>
    public static void ComputeCategoryProgression(IRnDProfile profile, int leagueTier, PartCategory category, out int owned, out int total)
    {
        List<PerformancePartDescription> parts = GeneratePartDescsList(leagueTier, rarity: null, category);
        HashSet<int> ownedIds = [.. profile.GenerateOwnedPartsList(category).Select(static part => part.PartDescUID)];
        owned = parts.Count(part => ownedIds.Contains(part.UniqueID));
        total = parts.Count;
    }

    public static string GetCategoryProgression(IRnDProfile profile, int leagueTier, PartCategory category)
    {
        ComputeCategoryProgression(profile, leagueTier, category, out int owned, out int total);
        return $"({owned}/{total})";
    }

    /// <summary>Returns the first league in which a part can be found, or -1.</summary>
    public static int GetUnlockLeagueTier(PerformancePartDescription desc) =>
        Catalog
            ?.Description?.BlueprintDropsSettings.BlueprintPools.FirstOrDefault(pool => pool.PartDescUIDs.Contains(desc.UniqueID))
            ?.LeagueTier
        ?? Unknown;

    /// <summary>Returns the league that unlocks a slot of the deck, or -1.</summary>
    public static int GetUnlockLeagueTier(int slotIndex)
    {
        int last = -1;
        foreach (RnDSlotUnlock unlock in Catalog?.Description?.SocketsUnlockingSettings.DeckUnlocks ?? [])
        {
            last += unlock.UnlockedSlotsNb;
            if (last >= slotIndex)
                return unlock.LeagueTier;
        }
        return Unknown;
    }

    /// <summary>Finds a slot's index in the current deck. Returns false if the slot isn't in that deck.</summary>
    public static bool TryGetPerformanceSlotIndexAndCategory(PerformanceSlot slot, IRnDProfile profile, ref int index)
    {
        int found = profile.Deck.IndexOf(slot);
        if (found >= 0)
            index = found;
        return found >= 0;
    }

    /// <summary>Unlocks the slots of a league and of all lower leagues in the profile, without waiting for the backend.</summary>
    public static void UnlockSlots(IRnDProfile profile, int newLeagueTier)
    {
        int open = Catalog?.Description?.SocketsUnlockingSettings.ComputeUnlockedSlotsNb(newLeagueTier) ?? 0;
        foreach (PerformanceSlot slot in profile.Deck.Take(open))
            slot.Unlock();
    }

    /// <summary>Shows the number of new parts in the main menu. If no part is new, shows the number of possible upgrades.</summary>
    public static void RefreshMainMenuPartNotifications()
    {
        if (MainMenuNavigator.TryGetInstance is not { } menu || !menu.HasPage(MainMenuPage.RnD))
            return;
        MainMenuNavigatorButton button = menu.GetButton(MainMenuPage.RnD);
        RnDProfile? profile = GetRnDProfile();
        int newParts = ComputeNewPartsCount(profile);
        int upgrades = newParts > 0 ? 0 : ComputeUpgradeCount(profile);
        if (upgrades > 0)
            button.ShowNumberedNotification(upgrades, menu.NotificationColors.Green);
        else
            button.ShowNumberedNotification(newParts);
    }

    private static int SumCopies(PerformancePart part, int firstLevel) =>
        Catalog?.Description?.UpgradeLevels.Take(part.Level).Skip(firstLevel).Sum(step => step.GetPartCount(part.Rarity)) ?? 0;

    private static IEnumerable<PerformancePart> PartsOf(IRnDProfile? profile) =>
        AllPartsOf(profile).Where(static part => part.UniqueID != 0);

    private static IEnumerable<PerformancePart> AllPartsOf(IRnDProfile? profile) =>
        profile is null ? [] : profile.Deck.Concat(profile.Inventory).Select(static slot => slot.Part).OfType<PerformancePart>();
}
