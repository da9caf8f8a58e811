/*
 * Keeps one slot with a card for each listed part, sorts the slots by the chosen filter and
 * updates them after drags, upgrades and changes of the profile. Refresh creates missing cards,
 * computes bonuses and sorts; PlaceCards then lays out the slots and moves the cards onto them.
 * Event handlers mostly just set flags, and OnLateFrame does the work once per frame in that
 * order. Slots are reused through _availableSockets. Init must run before the component is
 * enabled, because OnEnable subscribes to the profile's events only if there is a profile.
 */
using Zorvik.Inputs;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>The sort orders of the inventory.</summary>
public enum RnDInventoryFilter
{
    /// <summary>
    /// The five stat orders put cards with more points first, but only among cards of the same
    /// state, which is compared before the filter matters.
    /// </summary>
    Power = 0,
    Aero = 1,
    Lightweight = 2,
    Handling = 3,
    Braking = 4,

    /// <summary>By research points.</summary>
    Cost = 5,
    /// <summary>
    /// Puts new parts first, then parts that can be upgraded.
    /// </summary>
    None = 6,
}

/// <summary>
/// Lists the parts outside the deck, including parts that the player can still find. Players drag cards between this list and the deck.
/// </summary>
public sealed partial class RndInventoryPanel : Component
{
    private const int SOCKET_INSTANTIATION_CHUNK_SIZE = 4;
    private const int PERFORMANCE_PARTS_COUNT_LARGER_POWER_OF_TWO = 64;

    [Authored]
    internal PerformancePartSocketUI _socketTemplate = null!;

    [Authored]
    internal StatsPanel _stats = null!;

    /// <summary>Parent of the slots.</summary>
    [Authored]
    internal UiRect _inventoryContentAnchor = null!;

    [Authored]
    internal RnDInventoryDeck _deck = null!;

    [Authored]
    internal ScrollView _scrollRect = null!;

    [Authored]
    internal RnDUnequipZoneUI _unequipZone = null!;

    [Authored]
    internal RnDResearchPointsPanel _researchPointsPanel = null!;

    /// <summary>Explains how to equip a part.</summary>
    [Authored]
    internal LocalizedRichText _hintText = null!;

    [Authored]
    internal LocalizedString _dragHint = new();

    [Authored]
    internal LocalizedString _pressHint = new();

    /// <summary>
    /// Slots in use, including the hidden slot of a card that is being dragged. SortParts makes the
    /// order of this list the order on screen.
    /// </summary>
    private readonly List<PerformancePartSocketUI> _sockets = new(PERFORMANCE_PARTS_COUNT_LARGER_POWER_OF_TWO);
    /// <summary>
    /// Inactive slots that wait for reuse. A slot must be either here or in _sockets, never in
    /// both.
    /// </summary>
    private readonly List<PerformancePartSocketUI> _availableSockets = [];
    private List<PerformancePartDescription> _partsDescriptions = [];

    /// <summary>The parts for which the cards were created. Cleared when a slot changes, because the cards are then outdated.</summary>
    private List<ListedPart> _listed = [];

    /// <summary>The language of the cards' texts.</summary>
    private string? _language;
    private VisibleRange _window = new(margin: 240f);
    private RnDProfile? _profile;
    /// <summary>
    /// The inventory slot that the dragged card has left. Null when there is no drag, or when the
    /// card came from the deck.
    /// </summary>
    private PerformancePartSocketUI? _draggedPartSocket;
    private RnDInventoryFilter _currentFilter = RnDInventoryFilter.Cost;
    private bool _isBuilt;
    /// <summary>
    /// Slots were sorted, shown or hidden, so PlaceCards must run.
    /// </summary>
    private bool _needsLayout;
    /// <summary>
    /// Bonuses and order are outdated. Stays set while no cards are built, until Refresh or
    /// DestroyAllParts clears it.
    /// </summary>
    private bool _needsRefresh;
    /// <summary>
    /// Set by PlaceCards, so that visibility is checked again even if the list wasn't scrolled.
    /// </summary>
    private bool _haveCardsMoved;
    private int _socketCounter;
    private Listeners<Action<PerformanceSlot>> _deckChangedEvent;
    private Listeners<Action> _filterChangedEvent;
    private Listeners<Action<RuntimePerformanceStats>> _deckPreviewEvent;

    public event Action<PerformanceSlot> DeckChangedEvent
    {
        add => _deckChangedEvent.Add(value);
        remove => _deckChangedEvent.Remove(value);
    }

    public event Action FilterChangedEvent
    {
        add => _filterChangedEvent.Add(value);
        remove => _filterChangedEvent.Remove(value);
    }

    /// <summary>Raised when the previewed stats of the car have changed.</summary>
    public event Action<RuntimePerformanceStats> DeckPreviewEvent
    {
        add => _deckPreviewEvent.Add(value);
        remove => _deckPreviewEvent.Remove(value);
    }

    public RnDInventoryFilter CurrentFilter => _currentFilter;
    public IReadOnlyList<PerformancePartSocketUI> Sockets => _sockets;

    private List<PerformancePartUI> Cards => [.. _sockets.Select(static socket => socket.PartUI).OfType<PerformancePartUI>()];

    /// <summary>
    /// Returns null for Cost and None, which don't sort by a stat. Callers then hide the stat
    /// indicators or compare in another way.
    /// </summary>
    public static RnDPerformanceStat? FilterToStat(RnDInventoryFilter filter) =>
        filter switch
        {
            RnDInventoryFilter.Power => RnDPerformanceStat.Power,
            RnDInventoryFilter.Aero => RnDPerformanceStat.Aero,
            RnDInventoryFilter.Lightweight => RnDPerformanceStat.Lightweight,
            RnDInventoryFilter.Handling => RnDPerformanceStat.Handling,
            RnDInventoryFilter.Braking => RnDPerformanceStat.Brakes,
            _ => null,
        };

    public void Init(RnDProfile profile)
    {
        _profile = profile;
        _stats.Init();
        _stats.ApplyBaseStats(ComputeDeckStats(), duration: 0f);
        _scrollRect.Enabled = true;
        // Without a catalog the list is empty, and FindParts then finds nothing.
        _partsDescriptions = [.. RnDHelpers.Catalog?.Description?.PerformancePartDescs.Values ?? []];
    }

    /// <summary>Sorts the list and scrolls to its start.</summary>
    public void ApplyFilter(RnDInventoryFilter filter)
    {
        // Must be set before Refresh, because the comparison reads it while sorting.
        _currentFilter = filter;
        Refresh();
        // Place the cards now. When the inventory opens, the menu selects the first card next, and scrolls to its position.
        PlaceCards();
        _scrollRect.NormalizedPosition = Vector2.Zero;
        _filterChangedEvent.Alive?.Invoke();
        RnDBigCardPanel.TryGetInstance?.DisableBigCard();
        if (FilterToStat(filter) is { } stat)
            PerformancePartUIManager.TryGetInstance?.ShowStatsPointIndicator(stat);
        else
            PerformancePartUIManager.TryGetInstance?.HideStatsPointsIndicator();
    }

    /// <summary>Marks the new parts as seen. The cards are kept for the next visit.</summary>
    public void Close()
    {
        // OnDragStarted empties the slot of a dragged card, and Cards skips empty slots. The drag
        // therefore ends before the loop, so that this card can be marked as well.
        EndDrag();
        foreach (PerformancePartUI card in Cards)
            card.Part?.RemoveIsNewFlag();
        _deck.OnInventoryClosed();
        PerformancePartUIManager.TryGetInstance?.HideStatsPointsIndicator();
    }

    /// <summary>Updates the cards. Called when slots may contain different parts.</summary>
    public void Rebuild()
    {
        // The drag must end before slots are released. Otherwise a later OnDragFinished could
        // release the same slot again and put it into _availableSockets twice.
        EndDrag();
        RemoveOutdatedCards();
        Refresh();
    }

    /// <summary>Creates the cards before the inventory is first opened.</summary>
    internal void Prepare()
    {
        if (!_isBuilt)
            Refresh();
        RemoveOutdatedCards();
    }

    /// <summary>Removes all cards if the parts or the language have changed. Called before the list is shown again.</summary>
    internal void RemoveOutdatedCards()
    {
        // FindParts follows the order of the catalog, not the sorted order on screen, so a new
        // filter alone doesn't make the cards outdated. The cards are only destroyed here; the
        // next Refresh creates them again.
        if (_isBuilt && (_language != LanguageManager.TryGetInstance?.SelectedLanguageCode || !_listed.SequenceEqual(FindParts())))
            DestroyAllParts();
    }

    /// <summary>Adds a slot at the start of the list for a part that leaves the deck.</summary>
    public PerformancePartSocketUI CreateNewEmptySocket(PerformanceSlot slot)
    {
        // AcquireSocket appends the slot to _sockets, so the first place on screen lasts only
        // until the next SortParts. By then the slot needs a card, since empty slots are sorted
        // last.
        PerformancePartSocketUI socket = AcquireSocket();
        socket.Transform.SetAsFirstSibling();
        socket.Init(SlotType.Inventory, slot, category: null);
        return socket;
    }

    public void ShowSocket(PerformancePartSocketUI socket) => ShowSocket(socket, true);

    public void HideSocket(PerformancePartSocketUI socket) => ShowSocket(socket, false);

    /// <summary>
    /// Looks at the cards in the deck's slots, not at the profile, and compares the UniqueID, so
    /// two objects for the same part match.
    /// </summary>
    public bool IsPartInDeck(PerformancePart part) => _deck.Sockets.Any(socket => socket.PartUI?.Part?.UniqueID == part.UniqueID);

    /// <summary>Marks the part as seen in the inventories of all decks.</summary>
    public void RemoveNewFlagFromPart(PerformancePart part)
    {
        foreach (PerformanceSlot slot in _profile?.Inventories.SelectMany(static slots => slots) ?? [])
            if (slot.Part is { } other && other.UniqueID == part.UniqueID)
                other.RemoveIsNewFlag();
    }

    /// <param name="index">Index of the slot in the deck.</param>
    public void OpenUpgradePartPanel(int index)
    {
        // An index outside the deck is ignored silently, while an empty slot logs a warning.
        if (index < 0 || index >= _deck.Sockets.Count)
            return;
        if (_deck.Sockets[index].PartUI is { } card)
            card.HandleUpgrade();
        else
            Logger.LogWarning(nameof(RndInventoryPanel), $"Try to access part in socket {index} but no part found");
    }

    /// <summary>
    /// Stops only the scrolling; the cards and their events are left as they are.
    /// </summary>
    public void LockPanel() => _scrollRect.Enabled = false;

    public void UnlockPanel() => _scrollRect.Enabled = true;

    protected override void OnEnable()
    {
        if (_profile is { } profile)
        {
            profile.SlotChangedEvent += OnSlotChanged;
            profile.DeckChangedEvent += OnDeckChanged;
        }
        _deck.PartHoverEvent += OnPartHoverDeck;
        _unequipZone.PartHoverEvent += OnPartHoverInventory;
        RnDRecycleMenu.PartRecycledEvent += OnPartChanged;
        RnDUpgradeMenu.PartUpgradedEvent += OnPartChanged;
        InputManager.PointingChanged += ShowHint;
        // PointingChanged reports only later changes, so the first hint is set here.
        ShowHint(InputManager.IsPointing);
        if (PerformancePartUIManager.TryGetInstance is not { } manager)
            return;
        manager.PartDragStartedEvent += OnDragStarted;
        manager.PartDragFinishedEvent += OnDragFinished;
    }

    /// <summary>
    /// Mirrors OnEnable. The events of the menus and of InputManager are static and would keep
    /// calling a disabled panel, so each new subscription needs its counterpart here.
    /// </summary>
    protected override void OnDisable()
    {
        if (_profile is { } profile)
        {
            profile.SlotChangedEvent -= OnSlotChanged;
            profile.DeckChangedEvent -= OnDeckChanged;
        }
        _deck.PartHoverEvent -= OnPartHoverDeck;
        _unequipZone.PartHoverEvent -= OnPartHoverInventory;
        RnDRecycleMenu.PartRecycledEvent -= OnPartChanged;
        RnDUpgradeMenu.PartUpgradedEvent -= OnPartChanged;
        InputManager.PointingChanged -= ShowHint;
        if (PerformancePartUIManager.TryGetInstance is not { } manager)
            return;
        manager.PartDragStartedEvent -= OnDragStarted;
        manager.PartDragFinishedEvent -= OnDragFinished;
    }

    /// <summary>Updates the list after changes. Moving a card changes several slots, but one update per frame is enough.</summary>
    protected override void OnLateFrame()
    {
        // Without the check of _isBuilt, a changed slot would create all cards again right after
        // they were destroyed. Refresh sets _needsLayout through SortParts, so it has to come
        // before the layout step to take effect in the same frame.
        if (_needsRefresh && _isBuilt)
            Refresh();
        if (_needsLayout)
        {
            PlaceCards();
            // New cards must show the points of this stat, too.
            if (FilterToStat(_currentFilter) is { } stat)
                PerformancePartUIManager.TryGetInstance?.ShowStatsPointIndicator(stat);
        }
        // The window is refreshed first, so that it is up to date even when moved cards alone
        // would require the loop.
        if (!_window.Refresh(_scrollRect) && !_haveCardsMoved)
            return;
        _haveCardsMoved = false;
        foreach (PerformancePartSocketUI socket in _sockets)
            if (socket.PartUI is { } card)
                card.IsVisibleInList = _window.IsVisible((UiRect)card.Transform);
    }

    protected override void OnDestroy()
    {
        _sockets.Clear();
        _availableSockets.Clear();
        // OnDisable needs the profile to unsubscribe, so it is only cleared here.
        _profile = null;
        _draggedPartSocket = null;
    }

    private void ShowHint(bool isPointing) => _hintText.SetUniqueId((isPointing ? _dragHint : _pressHint).Identifier);

    private void Refresh()
    {
        _needsRefresh = false;
        if (!_isBuilt)
            InstantiateAllParts();
        // Must come before SortParts, because legendary parts are sorted by the BonusStat that is
        // set here.
        foreach (PerformancePartUI card in Cards)
            ShowLegendaryBonus(card);
        _deck.RefreshBonuses();
        SortParts();
    }

    private void PlaceCards()
    {
        _needsLayout = false;
        _haveCardsMoved = true;
        // The cards are not children of their slots, so they don't follow the layout. The slots
        // need their final positions before the cards snap to them.
        UiLayout.RebuildNow(_inventoryContentAnchor);
        foreach (PerformancePartSocketUI socket in _sockets)
            socket.PartUI?.SnapOnCurrentSocket();
    }

    private void InstantiateAllParts()
    {
        _isBuilt = true;
        if (PerformancePartUIManager.TryGetInstance is not { } manager)
            return;
        // Records what the cards are built from, so that RemoveOutdatedCards can compare it later.
        _listed = FindParts();
        _language = LanguageManager.TryGetInstance?.SelectedLanguageCode;
        foreach (ListedPart part in _listed)
        {
            PerformancePartSocketUI socket = AcquireSocket();
            if (part.Slot is { } slot)
            {
                socket.Init(SlotType.Inventory, slot, category: null);
                manager.InstantiatePart(socket, manager.InventoryPartsAnchor);
            }
            else
            {
                // An entry without a slot is a part that the player doesn't own, so its card is
                // made from the description alone.
                socket.Init(SlotType.Inventory, category: null);
                manager.InstantiateUnfoundPart(socket, part.Description!, manager.InventoryPartsAnchor);
            }
        }
    }

    /// <summary>Returns the parts outside the deck, and those that can still be found.</summary>
    private List<ListedPart> FindParts()
    {
        // Each description gives at most one entry, so the capacity suffices. Of 10 descriptions
        // with 3 equipped, 5 in the inventory, one of tier 2 and one of tier -1, 6 are listed.
        List<ListedPart> found = new(_partsDescriptions.Count);
        if (_profile is not { } profile)
            return found;
        foreach (PerformancePartDescription description in _partsDescriptions)
        {
            if (profile.FindEquippedSlot(description) is not null)
                continue;
            if (profile.FindSlotInInventory(description) is { } slot)
            {
                found.Add(ListedPart.In(slot));
            }
            else if (RnDHelpers.GetUnlockLeagueTier(description) >= 0)
            {
                found.Add(
                    ListedPart.NotFound(
                        description,
                        PerformancePartUI.FindState(description, isOwned: false) == PerformancePartState.Locked
                    )
                );
            }
        }
        return found;
    }

    private void DestroyAllParts()
    {
        // Runs backwards because ReleaseSocket removes the slot from _sockets.
        for (int i = _sockets.Count - 1; i >= 0; i--)
            ReleaseSocket(_sockets[i]);
        _isBuilt = false;
        _needsRefresh = false;
    }

    private PerformancePartSocketUI AcquireSocket()
    {
        // Makes several slots at once when none is left: 4 are created, one is returned and 3 stay
        // inactive for the next calls.
        if (_availableSockets.Count == 0)
        {
            for (int i = 0; i < SOCKET_INSTANTIATION_CHUNK_SIZE; i++)
            {
                PerformancePartSocketUI made = Clone(_socketTemplate, _inventoryContentAnchor);
                made.SceneObject.SetActive(false);
                made.Name = $"Part Socket #{_socketCounter++}";
                // Subscribed once when the slot is made, not on each reuse, or one hover would be
                // handled several times.
                made.PartHoverEvent += OnPartHoverInventory;
                _availableSockets.Add(made);
            }
        }
        PerformancePartSocketUI socket = _availableSockets[0];
        _availableSockets.RemoveAt(0);
        socket.SceneObject.SetActive(true);
        _sockets.Add(socket);
        return socket;
    }

    /// <summary>
    /// Destroys the card that is still in the slot. A card that should survive must have been taken
    /// out before.
    /// </summary>
    private void ReleaseSocket(PerformancePartSocketUI socket)
    {
        socket.DestroyPart();
        socket.Reset();
        _sockets.Remove(socket);
        _availableSockets.Add(socket);
        socket.SceneObject.SetActive(false);
    }

    private void ShowSocket(PerformancePartSocketUI socket, bool isShown)
    {
        socket.SceneObject.SetActive(isShown);
        _needsLayout = true;
    }

    /// <summary>Hides the empty slot, so that the other cards close the gap.</summary>
    private void OnDragStarted(PerformancePartUI card)
    {
        // Cards from the deck don't leave a gap in this list.
        if (card.CurrentSocket is not { Type: SlotType.Inventory } socket)
            return;
        _draggedPartSocket = socket;
        // With no card, the slot is skipped by Cards and sorted last if a refresh happens during
        // the drag.
        socket.PartUI = null;
        HideSocket(socket);
    }

    private void OnDragFinished(PerformancePartUI card)
    {
        PerformancePartSocketUI? left = _draggedPartSocket;
        _draggedPartSocket = null;
        if (left is not null)
        {
            // The card came back to its old slot, which was emptied when the drag started.
            if (ReferenceEquals(card.CurrentSocket, left))
                left.PartUI = card;
            // Another card may have taken the slot.
            if (left.PartUI is null)
                ReleaseSocket(left);
            else
                ShowSocket(left);
        }
        // Also needed after a drag from the deck, where no slot was remembered but the drop may
        // have added a card here.
        _needsLayout = true;
        _needsRefresh = true;
    }

    private void OnSlotChanged(PerformanceSlot slot)
    {
        _stats.ApplyBaseStats(ComputeDeckStats(), StatsPanel.ANIM_DURATION);
        _deckChangedEvent.Alive?.Invoke(slot);
        _needsRefresh = true;
        // The update in this frame only sorts the existing cards again. The emptied list makes the
        // next RemoveOutdatedCards destroy them, unless there is nothing to list.
        _listed.Clear();
    }

    private void OnDeckChanged(List<PerformanceSlot> slots) => Rebuild();

    /// <summary>
    /// An upgrade or recycling can change points and whether a part is upgradable, so bonuses and
    /// order are computed again with the same slots.
    /// </summary>
    private void OnPartChanged(PerformancePart part, int count) => _needsRefresh = true;

    private void EndDrag()
    {
        // Hidden directly instead of waiting for a drag event. This also works while the zone is
        // inactive, because Hide then jumps to the end position without a routine.
        _unequipZone.Hide();
        PerformancePartUIManager.TryGetInstance?.ReleaseDraggedPart();
        PerformancePartUI.ReleaseDraggedPart();
    }
}
