namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>A player's research: parts, and the decks that are made of them. Deck -1 is the one in use.</summary>
public interface IRnDProfile
{
    List<PerformanceSlot> Deck { get; }
    IReadOnlyList<List<PerformanceSlot>> Decks { get; }

    /// <summary>What the deck leaves over.</summary>
    List<PerformanceSlot> Inventory { get; }
    IReadOnlyList<List<PerformanceSlot>> Inventories { get; }
    IReadOnlyList<ResearchSlot> ResearchSlots { get; }
    bool HasMigrated { get; }

    /// <summary>Something has changed since the start, and the services may not know of it.</summary>
    bool IsDirty { get; }

    /// <summary>Another deck is in use.</summary>
    event Action<List<PerformanceSlot>> DeckChangedEvent;
    event Action<PerformanceSlot> SlotChangedEvent;

    void Init();
    void SelectDeck(int deckIndex);
    int GetSelectedDeckIndex();
    List<PerformanceSlot>? GetDeck(int deckIndex);
    List<PerformanceSlot> GetPerfSlots(PartCategory category, int deckIndex);

    /// <summary>A new place when all are taken.</summary>
    PerformanceSlot FindEmptySlotInInventory();
    PerformanceSlot? FindSlotInInventory(int descUID);

    /// <summary>Looks in the deck in use.</summary>
    PerformanceSlot? FindEquippedSlot(int descUID);
    PerformanceSlot? FindSlot(PerformancePartDescription desc);
    PerformancePart? FindPartByDesc(int descUID);
    bool IsPartOwned(PerformancePartDescription desc);

    /// <summary>Points of a car without parts.</summary>
    RuntimePerformanceStats RetrieveBasePerformanceStats();

    /// <summary>The car with the deck's parts, but for the legendary ones.</summary>
    RuntimePerformanceStats ComputeTotalPerformanceStats(int deckIndex);

    /// <summary>Points of a deck without the car.</summary>
    RuntimePerformanceStats ComputeBonusPerformanceStats(int deckIndex);
    RuntimePerformanceStats ComputeCategoryBonusPerformanceStats(PartCategory category, int deckIndex);

    /// <summary>What the deck's legendary parts add.</summary>
    RuntimePerformanceStats ComputeLegendariesPerformanceStats(int deckIndex);
    RuntimePerformanceStats ComputeLegendaryPerformanceStats(PerformancePart? part, int deckIndex);

    /// <summary>The first empty place for a blueprint.</summary>
    ResearchSlot? FindAvailableResearchSlot();
    List<PerformancePart> GenerateOwnedPartsList();
    List<PerformancePart> GenerateOwnedPartsList(PartCategory category);

    /// <summary>For places, when their part is another one.</summary>
    void OnPartChanged(PerformanceSlot slot);
    void SetDirty();
    void SetDeckCategory(int deckIndex, int categoryIndex);
    int GetDeckCategoryIndex(int deckIndex);
}
