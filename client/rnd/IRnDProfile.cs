namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>
/// A player's research: the parts, and the decks made from them. <see cref="GetPerfSlots"/> and the methods for stats accept -1 for the current deck.
/// </summary>
public interface IRnDProfile
{
    List<PerformanceSlot> Deck { get; }
    IReadOnlyList<List<PerformanceSlot>> Decks { get; }

    /// <summary>The parts that aren't in the deck.</summary>
    List<PerformanceSlot> Inventory { get; }
    IReadOnlyList<List<PerformanceSlot>> Inventories { get; }
    IReadOnlyList<ResearchSlot> ResearchSlots { get; }
    bool HasMigrated { get; }

    /// <summary>Whether anything has changed since the profile was first loaded. Sending the changes doesn't reset this.</summary>
    bool IsDirty { get; }

    /// <summary>Raised when another deck is selected.</summary>
    event Action<List<PerformanceSlot>> DeckChangedEvent;
    event Action<PerformanceSlot> SlotChangedEvent;

    void Init();
    void SelectDeck(int deckIndex);
    int GetSelectedDeckIndex();
    List<PerformanceSlot>? GetDeck(int deckIndex);
    List<PerformanceSlot> GetPerfSlots(PartCategory category, int deckIndex);

    /// <summary>Returns an empty slot of the inventory. Adds one if all are taken.</summary>
    PerformanceSlot FindEmptySlotInInventory();
    PerformanceSlot? FindSlotInInventory(int descUID);

    /// <summary>Returns the slot with this part in the current deck, or null.</summary>
    PerformanceSlot? FindEquippedSlot(int descUID);
    PerformanceSlot? FindSlot(PerformancePartDescription desc);
    PerformancePart? FindPartByDesc(int descUID);
    bool IsPartOwned(PerformancePartDescription desc);

    /// <summary>Returns the stats of a car without parts.</summary>
    RuntimePerformanceStats RetrieveBasePerformanceStats();

    /// <summary>Returns the stats of the car with the deck's parts, except legendary ones.</summary>
    RuntimePerformanceStats ComputeTotalPerformanceStats(int deckIndex);

    /// <summary>Returns the stats that the deck's parts add to the car. Legendary parts don't count.</summary>
    RuntimePerformanceStats ComputeBonusPerformanceStats(int deckIndex);
    RuntimePerformanceStats ComputeCategoryBonusPerformanceStats(PartCategory category, int deckIndex);

    /// <summary>Returns what the deck's legendary parts add.</summary>
    RuntimePerformanceStats ComputeLegendariesPerformanceStats(int deckIndex);
    RuntimePerformanceStats ComputeLegendaryPerformanceStats(PerformancePart? part, int deckIndex);

    /// <summary>Returns the first empty slot for a blueprint.</summary>
    ResearchSlot? FindAvailableResearchSlot();
    List<PerformancePart> GenerateOwnedPartsList();
    List<PerformancePart> GenerateOwnedPartsList(PartCategory category);

    /// <summary>Called by a slot when its part has changed.</summary>
    void OnPartChanged(PerformanceSlot slot);
    void SetDirty();
    void SetDeckCategory(int deckIndex, int categoryIndex);
    int GetDeckCategoryIndex(int deckIndex);
}
