namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>The deck in use, as a row of places with cards in them.</summary>
public sealed class RnDInventoryDeck : RnDUIComponent
{
    private const int CurrentDeck = -1;

    /// <summary>Further ones are copies of it.</summary>
    [Authored] internal PerformancePartSocketUI _baseSocket = null!;

    /// <summary>On which the places lie. It rises when the list of all parts needs the room below.</summary>
    [Authored(Optional = true)] internal UiRect? _socketRow;
    [Authored] internal float _socketRowOffset;

    private readonly List<PerformancePartSocketUI> _sockets = [];

    /// <summary>What the cards were made for. Empty once the player has moved one.</summary>
    private List<ListedPart> _shown = [];
    private IRnDProfile? _profile;
    private PartHoverDelegate? _partHoverEvent;
    private bool _hasChanged;

    /// <summary>A card is carried over a place of the deck.</summary>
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
        if (_profile is not { } profile || PerformancePartUIManager.TryGetInstance is not { } manager) return;
        List<PerformanceSlot> slots = profile.Deck;
        List<ListedPart> shown = slots.ConvertAll(ListedPart.In);
        // Mostly the services tell what is known.
        if (_shown.Count > 0 && _shown.SequenceEqual(shown))
        {
            RefreshBonuses();
            return;
        }
        while (_sockets.Count < slots.Count) AddSocket();
        ReleaseCards();
        _shown = shown;
        for (int i = 0; i < _sockets.Count; i++)
        {
            _sockets[i].SceneObject.SetActive(i < slots.Count);
            if (i >= slots.Count) continue;
            _sockets[i].Init(SlotType.Deck, slots[i], category: null);
            if (slots[i].Part is { Description: not null }) manager.InstantiatePart(_sockets[i], anchor: null);
        }
        _hasChanged = true;
        RefreshBonuses();
    }

    /// <summary>The player has seen what is new.</summary>
    public void Close()
    {
        foreach (PerformancePartUI card in Parts) card.Part?.RemoveIsNewFlag();
        ReleaseCards();
    }

    public void OnInventoryOpened() => MoveSocketRow(_socketRowOffset);

    public void OnInventoryClosed()
    {
        MoveSocketRow(0f);
        foreach (PerformancePartSocketUI socket in _sockets) socket.RemoveHighlight();
    }

    /// <summary>Each legendary card says what it brings to this deck.</summary>
    public void RefreshBonuses()
    {
        if (_profile is not { } profile) return;
        foreach (PerformancePartUI card in Parts)
        {
            if (card.Part is not { IsLegendary: true } part) continue;
            card.BonusStat = profile.ComputeLegendaryPerformanceStats(part, CurrentDeck);
            card.UpdateLegendaryPartBonusStat();
        }
    }

    /// <summary>What percentages give to those cards together.</summary>
    /// <param name="updateStandardParts">Each shows what it gets.</param>
    public static RuntimePerformanceStats ComputeLegendaryPartBonusStats(List<PerformancePartUI> performanceParts, IPerformanceStats percentageStats, bool updateStandardParts)
    {
        RuntimePerformanceStats sum = default;
        foreach (PerformancePartUI card in performanceParts)
        {
            RuntimePerformanceStats bonus = ComputeStandardPartBonusStats(card.Part, percentageStats);
            sum += bonus;
            if (updateStandardParts && card.Part is { IsLegendary: false }) card.UpdateStandardPartBonusStat(bonus);
        }
        return sum;
    }

    /// <summary>Nothing for legendary parts.</summary>
    public static RuntimePerformanceStats ComputeStandardPartBonusStats(PerformancePart? part, IPerformanceStats percentageStats) =>
        part is { Description.IsLegendary: false } ? new RuntimePerformanceStats(percentageStats).ComputeStatAsBonusPercentage(part.CurrentStats) : default;

    protected override void OnEnable()
    {
        if (RnDHelpers.GetRnDProfile() is { } own) own.DeckChangedEvent += OnDeckChanged;
        if (_profile is { } profile) profile.SlotChangedEvent += OnSlotChanged;
    }

    protected override void OnDisable()
    {
        if (RnDHelpers.GetRnDProfile() is { } own) own.DeckChangedEvent -= OnDeckChanged;
        if (_profile is { } profile) profile.SlotChangedEvent -= OnSlotChanged;
    }

    /// <summary>The row has found its places by then.</summary>
    protected override void OnLateFrame()
    {
        if (!_hasChanged) return;
        _hasChanged = false;
        UiLayout.RebuildNow((UiRect)_baseSocket.Transform.Parent!);
        foreach (PerformancePartUI card in Parts) card.SnapOnCurrentSocket();
    }

    protected override void OnDestroy()
    {
        _sockets.Clear();
        (_profile, _partHoverEvent) = (null, null);
    }

    private void MoveSocketRow(float up)
    {
        if (_socketRow == null) return;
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
        foreach (PerformancePartSocketUI socket in _sockets) socket.DestroyPart();
    }

    private void OnPartHover(bool hover, PerformancePartUI hoveringPart, PerformancePartUI? currentPart, PartSnapAuthorization authorization) =>
        _partHoverEvent?.Invoke(hover, hoveringPart, currentPart, authorization);

    private void OnDeckChanged(List<PerformanceSlot> slots) => Refresh();

    private void OnSlotChanged(PerformanceSlot slot)
    {
        _shown = [];
        RefreshBonuses();
    }
}
