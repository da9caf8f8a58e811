using Zorvik.Kivo.VIP;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>A player's parts and blueprints. Each deck contains some of the parts; its inventory contains the others.</summary>
/// <param name="isOwn">Whether this is the current player's own profile.</param>
public partial class RnDProfile(bool isOwn = false) : IRnDProfile
{
    private const string CurrentDeckKey = "currentDeckInventoryIndex";

    private readonly List<List<PerformanceSlot>> _decks = [];
    private readonly List<List<PerformanceSlot>> _inventories = [];
    private readonly List<ResearchSlot> _researchSlots = [];
    private readonly List<VIPPartsChoice> _vipPartsChoices = [];
    private readonly int[] _deckCategoriesIndex = new int[RnDHelpers.MAX_DECK_INDEX + 1];
    private Dictionary<int, int> _tracksDecksDictionary = [];
    private int _currentDeckInventoryIndex;
    private bool _hasUnsentMoves;
    private Listeners<Action<List<PerformanceSlot>>> _deckChangedEvent;
    private Listeners<Action<PerformanceSlot>> _slotChangedEvent;
    private Listeners<Action> _profileReadEvent;

    public event Action<List<PerformanceSlot>> DeckChangedEvent
    {
        add => _deckChangedEvent.Add(value);
        remove => _deckChangedEvent.Remove(value);
    }

    public event Action<PerformanceSlot> SlotChangedEvent
    {
        add => _slotChangedEvent.Add(value);
        remove => _slotChangedEvent.Remove(value);
    }

    /// <summary>Raised when the player's own profile has been read from the backend. Parts may be in other slots now.</summary>
    public event Action ProfileReadEvent
    {
        add => _profileReadEvent.Add(value);
        remove => _profileReadEvent.Remove(value);
    }

    public IReadOnlyList<List<PerformanceSlot>> Decks => _decks;
    public IReadOnlyList<List<PerformanceSlot>> Inventories => _inventories;
    public IReadOnlyList<ResearchSlot> ResearchSlots => _researchSlots;
    public IReadOnlyList<VIPPartsChoice> VIPPartsChoices => _vipPartsChoices;
    public List<PerformanceSlot> Deck => _decks.ElementAtOrDefault(_currentDeckInventoryIndex) ?? [];
    public List<PerformanceSlot> Inventory => _inventories.ElementAtOrDefault(_currentDeckInventoryIndex) ?? [];
    public bool HasMigrated => false;
    public bool IsDirty { get; private set; }

    public void Init() { }

    public int GetSelectedDeckIndex() => _currentDeckInventoryIndex;

    public void SelectDeck(int deckIndex)
    {
        if (deckIndex == _currentDeckInventoryIndex || GetDeck(deckIndex) is null)
            return;
        _currentDeckInventoryIndex = deckIndex;
        if (isOwn)
            StoredPrefsHelper.SetInt(CurrentDeckKey, deckIndex);
        _deckChangedEvent.Alive?.Invoke(Deck);
    }

    /// <summary>Returns the deck with this index, or null. Unlike in other methods, -1 isn't the current deck.</summary>
    public List<PerformanceSlot>? GetDeck(int deckIndex)
    {
        if (deckIndex >= 0 && deckIndex < _decks.Count)
            return _decks[deckIndex];
        Logger.LogError(nameof(RnDProfile), $"Provided deck index ({deckIndex}) is not valid !");
        return null;
    }

    public bool HasDeckForTrack(int trackUID) => _tracksDecksDictionary.ContainsKey(trackUID);

    /// <summary>Returns the index of the deck that was chosen for a track, or 0 if none was chosen.</summary>
    public int GetDeckForTrack(int trackUID)
    {
        if (_tracksDecksDictionary.TryGetValue(trackUID, out int deck))
            return deck;
        Logger.Log(nameof(RnDProfile), $"No deck assign to track with UID : {trackUID}");
        return 0;
    }

    public void SetDeckCategory(int deckIndex, int categoryIndex)
    {
        if (categoryIndex < 0 || categoryIndex >= RnDHelpers.DeckCategories.Count)
            Logger.LogError(nameof(RnDProfile), $"Deck category index out of range: {categoryIndex}");
        else if (HasCategory(deckIndex))
            _deckCategoriesIndex[deckIndex] = categoryIndex;
    }

    public int GetDeckCategoryIndex(int deckIndex) => HasCategory(deckIndex) ? _deckCategoriesIndex[deckIndex] : 0;

    public void OnPartChanged(PerformanceSlot slot)
    {
        _hasUnsentMoves = true;
        SetDirty();
        _slotChangedEvent.Alive?.Invoke(slot);
    }

    /// <summary>Marks the decks as changed. The mark is never removed, so each later visit to the parts menu uploads the decks.</summary>
    public void SetDirty() => IsDirty = true;

    /// <summary>Sets whether all moves of parts have been sent to the backend.</summary>
    public void SetMovesSent(bool areSent) => _hasUnsentMoves = !areSent;

    public void Clear()
    {
        _hasUnsentMoves = false;
        _decks.Clear();
        _inventories.Clear();
        _researchSlots.Clear();
        _vipPartsChoices.Clear();
    }

    private bool HasCategory(int deckIndex)
    {
        if ((uint)deckIndex < (uint)_deckCategoriesIndex.Length)
            return true;
        Logger.LogError(nameof(RnDProfile), $"Deck index out of range: {deckIndex}");
        return false;
    }

    /// <param name="deckIndex">-1 for the current deck.</param>
    private List<PerformanceSlot> FindDeck(int deckIndex) => deckIndex < 0 ? Deck : _decks.ElementAtOrDefault(deckIndex) ?? [];
}
