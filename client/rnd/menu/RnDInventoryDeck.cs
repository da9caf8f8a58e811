namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows the current deck as a row of slots with cards.</summary>
public sealed class RnDInventoryDeck : RnDUIComponent
{
    private const int CurrentDeck = -1;

    /// <summary>The first slot, which is also the template for the others.</summary>
    [Authored]
    internal PerformancePartSocketUI _baseSocket = null!;

    /// <summary>Parent of the slots. It moves up when the inventory needs the space below.</summary>
    [Authored]
    internal UiRect? _socketRow;

    [Authored]
    internal float _socketRowOffset;

    private readonly List<PerformancePartSocketUI> _sockets = [];

    /// <summary>The parts for which the cards were created. Cleared when a card is moved.</summary>
    private List<ListedPart> _shown = [];
    private IRnDProfile? _profile;
    private PartHoverDelegate? _partHoverEvent;
    private bool _hasChanged;

    /// <summary>Raised when a dragged card enters or leaves a slot of the deck.</summary>
    public event PartHoverDelegate PartHoverEvent
    {
        add => _partHoverEvent = (PartHoverDelegate?)Delegate.Combine(Delegate.Remove(_partHoverEvent, value), value);
        remove => _partHoverEvent = (PartHoverDelegate?)Delegate.Remove(_partHoverEvent, value);
    }

    public IReadOnlyList<PerformancePartSocketUI> Sockets => _sockets;
    public List<PerformancePartUI> Parts => [.. _sockets.Select(static socket => socket.PartUI).OfType<PerformancePartUI>()];

    public void Init(IRnDProfile profile) => _profile = profile;

    public void Refresh()
    {
        if (_profile is not { } profile || PerformancePartUIManager.TryGetInstance is not { } manager)
            return;
        List<PerformanceSlot> slots = profile.Deck;
        List<ListedPart> shown = slots.ConvertAll(ListedPart.In);
        // The backend usually sends what is already shown.
        if (_shown.Count > 0 && _shown.SequenceEqual(shown))
        {
            RefreshBonuses();
            return;
        }
        while (_sockets.Count < slots.Count)
            AddSocket();
        ReleaseCards();
        _shown = shown;
        for (int i = 0; i < _sockets.Count; i++)
        {
            _sockets[i].SceneObject.SetActive(i < slots.Count);
            if (i >= slots.Count)
                continue;
            _sockets[i].Init(SlotType.Deck, slots[i], category: null);
            if (slots[i].Part is { Description: not null })
                manager.InstantiatePart(_sockets[i], anchor: null);
        }
        _hasChanged = true;
        RefreshBonuses();
    }

    /// <summary>Marks the new parts as seen and removes the cards.</summary>
    public void Close()
    {
        foreach (PerformancePartUI card in Parts)
            card.Part?.RemoveIsNewFlag();
        ReleaseCards();
    }

    public void OnInventoryOpened() => MoveSocketRow(_socketRowOffset);

    public void OnInventoryClosed()
    {
        MoveSocketRow(0f);
        foreach (PerformancePartSocketUI socket in _sockets)
            socket.RemoveHighlight();
    }

    /// <summary>Updates the bonus that each legendary card adds to this deck.</summary>
    public void RefreshBonuses()
    {
        if (_profile is not { } profile)
            return;
        foreach (PerformancePartUI card in Parts)
        {
            if (card.Part is not { IsLegendary: true } part)
                continue;
            card.BonusStat = profile.ComputeLegendaryPerformanceStats(part, CurrentDeck);
            card.UpdateLegendaryPartBonusStat();
        }
    }

    /// <summary>Returns the total bonus that a legendary part adds to these cards.</summary>
    /// <param name="percentageStats">The stats of the legendary part, in percent.</param>
    /// <param name="updateStandardParts">Whether to show each card's bonus.</param>
    public static RuntimePerformanceStats ComputeLegendaryPartBonusStats(
        List<PerformancePartUI> performanceParts,
        IPerformanceStats percentageStats,
        bool updateStandardParts
    )
    {
        RuntimePerformanceStats sum = default;
        foreach (PerformancePartUI card in performanceParts)
        {
            RuntimePerformanceStats bonus = ComputeStandardPartBonusStats(card.Part, percentageStats);
            sum += bonus;
            if (updateStandardParts && card.Part is { IsLegendary: false })
                card.UpdateStandardPartBonusStat(bonus);
        }
        return sum;
    }

    /// <summary>Returns the bonus that a part gets from a legendary part. Legendary parts themselves get no bonus.</summary>
    /// <param name="percentageStats">The stats of the legendary part, in percent.</param>
    public static RuntimePerformanceStats ComputeStandardPartBonusStats(PerformancePart? part, IPerformanceStats percentageStats) =>
        part is { Description.IsLegendary: false }
            ? new RuntimePerformanceStats(percentageStats).ComputeStatAsBonusPercentage(part.CurrentStats)
            : default;

    protected override void OnEnable()
    {
        if (RnDHelpers.GetRnDProfile() is { } own)
            own.DeckChangedEvent += OnDeckChanged;
        if (_profile is { } profile)
            profile.SlotChangedEvent += OnSlotChanged;
    }

    protected override void OnDisable()
    {
        if (RnDHelpers.GetRnDProfile() is { } own)
            own.DeckChangedEvent -= OnDeckChanged;
        if (_profile is { } profile)
            profile.SlotChangedEvent -= OnSlotChanged;
    }

    /// <summary>Moves the cards to their slots after the row has changed.</summary>
    protected override void OnLateFrame()
    {
        if (!_hasChanged)
            return;
        _hasChanged = false;
        UiLayout.RebuildNow((UiRect)_baseSocket.Transform.Parent!);
        foreach (PerformancePartUI card in Parts)
            card.SnapOnCurrentSocket();
    }

    protected override void OnDestroy()
    {
        _sockets.Clear();
        _profile = null;
        _partHoverEvent = null;
    }

    private void MoveSocketRow(float up)
    {
        if (_socketRow == null)
            return;
        _socketRow!.AnchoredPosition = new Vector2(0f, up);
        _hasChanged = true;
    }

    private void AddSocket()
    {
        PerformancePartSocketUI socket = _sockets.Count == 0 ? _baseSocket : Clone(_baseSocket, _baseSocket.Transform.Parent);
        socket.PartHoverEvent += OnPartHover;
        _sockets.Add(socket);
    }

    private void ReleaseCards()
    {
        _shown = [];
        foreach (PerformancePartSocketUI socket in _sockets)
            socket.DestroyPart();
    }

    private void OnPartHover(
        bool hover,
        PerformancePartUI hoveringPart,
        PerformancePartUI? currentPart,
        PartSnapAuthorization authorization
    ) => _partHoverEvent?.Invoke(hover, hoveringPart, currentPart, authorization);

    private void OnDeckChanged(List<PerformanceSlot> slots) => Refresh();

    private void OnSlotChanged(PerformanceSlot slot)
    {
        _shown = [];
        RefreshBonuses();
    }
}
