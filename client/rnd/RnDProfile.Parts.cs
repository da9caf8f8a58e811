/*
 * Looks up the parts of a profile and changes which slots hold them. Most lookups search the
 * current deck and inventory and compare description IDs, which name a kind of part, while a
 * part's own UniqueID is used for requests and for telling owned parts apart. Results from the
 * backend go through Update to UpdateCards, which replaces the part in all decks and inventories,
 * not just the current ones.
 */
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.ResearchAndDevelopment;

// Finds, moves and upgrades parts. Without an index, the current deck is used.
public partial class RnDProfile
{
    /// <summary>
    /// A negative index means the current deck, and an index past the last deck gives an empty
    /// list. Slots that are empty or whose part has no description are left out. The list is new,
    /// but its slots are those of the deck.
    /// </summary>
    public List<PerformanceSlot> GetPerfSlots(PartCategory category, int deckIndex) =>
        FindDeck(deckIndex).FindAll(slot => slot.Part is { Description: { } description } && description.Category == category);

    public PerformanceSlot? FindEquippedSlot(PerformancePartDescription desc) => FindEquippedSlot(desc.UniqueID);

    /// <summary>
    /// An empty slot yields null here, which equals no ID, so it is never found.
    /// </summary>
    public PerformanceSlot? FindEquippedSlot(int descUID) => Deck.Find(slot => slot.Part?.PartDescUID == descUID);

    public PerformanceSlot? FindSlotInInventory(PerformancePartDescription desc) => FindSlotInInventory(desc.UniqueID);

    public PerformanceSlot? FindSlotInInventory(int descUID) => Inventory.Find(slot => slot.Part?.PartDescUID == descUID);

    /// <summary>
    /// Searches the inventory first, whereas FindPartByDesc starts with the deck. The order decides
    /// the result if both hold such a part.
    /// </summary>
    public PerformanceSlot? FindSlot(PerformancePartDescription desc) => FindSlotInInventory(desc) ?? FindEquippedSlot(desc);

    public PerformancePart? FindPartByDesc(PerformancePartDescription desc) => FindPartByDesc(desc.UniqueID);

    public PerformancePart? FindPartByDesc(int descUID) => (FindEquippedSlot(descUID) ?? FindSlotInInventory(descUID))?.Part;

    public bool IsPartOwned(PerformancePartDescription desc) => FindSlot(desc) is not null;

    /// <summary>Returns the player's part for each description; null for parts that they don't have.</summary>
    public PerformancePart?[]? FindPartsByDescs(int[]? descsUIDs)
    {
        // Keeps length and order, so result i belongs to description i.
        if (descsUIDs is not null)
            return Array.ConvertAll(descsUIDs, FindPartByDesc);
        Logger.LogWarning(nameof(RnDProfile), "Provided descriptions UIDs array is null");
        return null;
    }

    /// <summary>
    /// Adds a slot if none is free, so callers always get one and the inventory may grow.
    /// </summary>
    public PerformanceSlot FindEmptySlotInInventory() => FindEmptySlotInInventory(Inventory);

    /// <summary>Moves all parts of a deck to its inventory.</summary>
    internal void EmptyDeck(int deckIndex)
    {
        // Falls back to the current inventory if the deck has none of its own.
        List<PerformanceSlot> inventory = _inventories.ElementAtOrDefault(deckIndex) ?? Inventory;
        // Indexes directly, so the deck must exist; -1 throws here instead of meaning the current
        // deck.
        foreach (PerformanceSlot slot in _decks[deckIndex])
        {
            if (slot.Part is not { } part)
                continue;
            slot.Part = null;
            // The inventory holds a kind of part only once. If it already has this one, the deck's
            // slot is just emptied.
            if (!inventory.Exists(other => other.Part?.PartDescUID == part.PartDescUID))
                FindEmptySlotInInventory(inventory).Part = part;
        }
    }

    private PerformanceSlot FindEmptySlotInInventory(List<PerformanceSlot> inventory)
    {
        if (inventory.Find(static slot => slot.Part is null) is { } empty)
            return empty;
        var slot = new PerformanceSlot(isLocked: false, part: null);
        slot.Init(this);
        inventory.Add(slot);
        return slot;
    }

    /// <summary>Returns all parts that the player has. Parts of the deck come first.</summary>
    public List<PerformancePart> GenerateOwnedPartsList() =>
        [.. Deck.Concat(Inventory).Select(static slot => slot.Part).OfType<PerformancePart>().DistinctBy(static part => part.UniqueID)];

    /// <summary>
    /// A part without a description belongs to no category, as null equals none.
    /// </summary>
    public List<PerformancePart> GenerateOwnedPartsList(PartCategory category) =>
        Deck.Concat(Inventory)
            .Select(static slot => slot.Part)
            .OfType<PerformancePart>()
            .Where(part => part.Description?.Category == category)
            .ToList();

    /// <summary>
    /// Compares the part's own ID, not that of its description.
    /// </summary>
    public static PerformancePart? FindPart(List<PerformancePart> partsList, int uniqueID) =>
        partsList.Find(part => part.UniqueID == uniqueID);

    public ResearchSlot? FindResearchSlot(int researchSlotUID) => _researchSlots.Find(slot => slot.UniqueID == researchSlotUID);

    /// <summary>
    /// The first one in list order, or null if none is available.
    /// </summary>
    public ResearchSlot? FindAvailableResearchSlot() => _researchSlots.Find(static slot => slot.IsAvailable());

    /// <summary>Replaces all parts with the same description by this one. Returns false if there are none.</summary>
    public bool UpdateCards(PerformancePart part)
    {
        // The same part can be in several decks, so the search goes on after the first match.
        // Afterwards all matching slots share the one object passed in.
        bool isFound = false;
        foreach (PerformanceSlot slot in _decks.Concat(_inventories).SelectMany(static slots => slots))
        {
            if (slot.Part?.PartDescUID != part.PartDescUID)
                continue;
            slot.Part = part;
            isFound = true;
        }
        return isFound;
    }

    public void UpdateUpgradedPart(PerformancePart? part) => Update(part, "OnPartUpgradedFinished", "upgraded");

    public void UpdateRecycledPart(PerformancePart? part) => Update(part, "OnPartRecycledFinished", "recycled");

    /// <summary>
    /// Does nothing without a current player. The reply is only checked for failure; the profile
    /// isn't changed here.
    /// </summary>
    public static void OnPartUpgradeStarted(PerformancePart part)
    {
        if (KivoPlayerProfile.Current is not { } player)
            return;
        RnDHelpers.UpgradePart(player, part.UniqueID, static (success, _, _) =>
        {
            if (!success)
                Logger.LogError(nameof(RnDProfile), "OnPartUpgradeFinished has failed");
        });
    }

    /// <summary>
    /// The replacement happens inside the second condition: UpdateCards does the work, and its
    /// false result means that no slot held such a part.
    /// </summary>
    private void Update(PerformancePart? part, string step, string change)
    {
        if (part is null)
            Logger.LogError(nameof(RnDProfile), $"::{step} : Part to upgrade is null.");
        else if (!UpdateCards(part))
            Logger.LogError(nameof(RnDProfile), $"::{step} : Part UID {part.UniqueID} was {change} but not found in RnD Profile.");
    }
}
