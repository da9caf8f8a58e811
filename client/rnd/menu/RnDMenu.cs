/*
 * Runs a visit to the research page. OnWake finds the profile and sets up the panels, OnEnable and
 * OnDisable add and remove the event handlers, and Show and Hide begin and end the visit. Changes
 * to parts, decks or the profile reach private handlers, which call UpdateStats for values
 * computed from the deck and Refresh for the badges of new parts. The flags for shown and entered
 * are separate: the first guards the clean-up in Hide, the second guards dragging and the saving
 * of decks.
 */
using System.Collections;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Network;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>The research page with the current deck, the car's stats and the inventory. It is only a preview until the player enters it.</summary>
public sealed partial class RnDMenu : MainMenuPanel, IBackButtonUser
{
    public enum Mode
    {
        Main = 0,
        Inventory = 1,
    }

    /// <summary>
    /// Takes the place of a deck index in ShowDeckCategory. Deck indices start at 0, so a negative
    /// value can't collide with one.
    /// </summary>
    private const int CurrentDeck = -1;

    /// <summary>The content that is hidden while the inventory is open.</summary>
    [Authored]
    internal SceneObject _mainPanel = null!;

    [Authored]
    internal RndInventoryPanel _inventoryPanel = null!;

    [Authored]
    internal StatsPanel _stats = null!;

    /// <summary>One for each category.</summary>
    [Authored]
    internal List<RnDNotification> _notifications = [];

    [Authored]
    internal RnDInventoryDeck _deck = null!;

    [Authored]
    internal RnDResearchPointsPanel _researchPointsPanel = null!;

    [Authored]
    internal RnDDeckSelector _deckSelector = null!;

    [Authored]
    internal Label? _deckSelectedIndexText;

    /// <summary>Objects for tutorials to highlight.</summary>
    [Authored]
    internal List<SceneObject> _tutoHighlights = []; // Stored; nothing reads it.

    /// <summary>
    /// A list is created for each enum value up front, so a lookup fails only for a category
    /// outside the enum or one whose list was set to null.
    /// </summary>
    private readonly Dictionary<PartCategory, List<PerformancePartSocketUI>> _sockets = Enum.GetValues<PartCategory>()
        .ToDictionary(static category => category, static _ => new List<PerformancePartSocketUI>());
    /// <summary>
    /// Hide clears this object instead of replacing it, because the handlers added in OnEnable are
    /// bound to this instance and OnDisable must remove the same ones.
    /// </summary>
    private readonly VisitRnDData _analyticsData = new();
    /// <summary>
    /// Null until OnWake finds a profile, and again after OnDestroy. Methods that need it return
    /// early or skip that step.
    /// </summary>
    private RnDProfile? _profile;
    private Mode _currentMode;
    /// <summary>
    /// While this is true, Exit has to go back to the preview, and OnDisable or OnAppQuit has to
    /// take care of the decks.
    /// </summary>
    private bool _isEntered;
    private bool _isShown;
    private bool _sendAnalytics;
    /// <summary>
    /// The stats that UpdateStats displayed last. Show compares them with freshly computed ones to
    /// skip a needless update.
    /// </summary>
    private RuntimePerformanceStats _shownStats;
    private Listeners<Action<RnDInventoryFilter>> _inventoryTabOpenedEvent;
    private Listeners<Action> _inventoryTabClosedEvent;

    public event Action<RnDInventoryFilter> InventoryTabOpenedEvent
    {
        add => _inventoryTabOpenedEvent.Add(value);
        remove => _inventoryTabOpenedEvent.Remove(value);
    }

    public event Action InventoryTabClosedEvent
    {
        add => _inventoryTabClosedEvent.Add(value);
        remove => _inventoryTabClosedEvent.Remove(value);
    }

    public RndInventoryPanel InventoryPanel => _inventoryPanel;
    public RnDInventoryDeck Deck => _deck;
    public RnDResearchPointsPanel ResearchPointsPanel => _researchPointsPanel;
    public IReadOnlyList<SceneObject> TutoHighlights => _tutoHighlights;

    /// <summary>Whether cards may be moved. False during a research request, because the response would interrupt the drag.</summary>
    public bool IsDragAuthorized => _isEntered && GSManager.TryGetInstance?.IsWaitingFor<GSResearchRequest>() != true;
    public Mode CurrentMode => _currentMode;

    // Slots for parts of one category. Unused at present.
    public List<PerformancePartSocketUI> GetPerfSockets(PartCategory category) =>
        _sockets.GetValueOrDefault(category) ?? throw new NotImplementedException($"Unknown part category: {category}");

    public void SetPerfSockets(PartCategory category, List<PerformancePartSocketUI> sockets)
    {
        // The lookup is made for its exception: it throws for an unknown category, so the
        // assignment below replaces a list and never adds a key.
        _ = GetPerfSockets(category);
        _sockets[category] = sockets;
    }

    /// <summary>Prepares the page and the inventory. The inventory updates its cards when it opens.</summary>
    public override IEnumerator Prepare()
    {
        // OnWake is what sets the profile, so the profile is checked only after this activation
        // and the yield that follows it.
        ActivateBriefly(SceneObject);
        yield return null;
        if (_profile is not { } profile)
            yield break;
        ActivateBriefly(SceneObject, () =>
        {
            _deck.Init(profile);
            _deck.Refresh();
        });
        yield return null;
        // The activations are nested so that both the page and the inventory inside it are active
        // while the inventory prepares itself.
        ActivateBriefly(SceneObject, () => ActivateBriefly(_inventoryPanel.SceneObject, _inventoryPanel.Prepare));
    }

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        parentMenu.SetCameraRnDPosition(instant: false);
    }

    public override void Show()
    {
        base.Show();
        ParentMenu?.ShowResearchSlots();
        if (_profile is not { } profile)
            return;
        // From here on, OnProfileRead reacts to new profile data and Hide does its clean-up.
        _isShown = true;
        _deck.Init(profile);
        _deck.Refresh();
        ShowDeckIndex(profile.GetSelectedDeckIndex());
        // The parts may have changed while another page was open.
        if (_shownStats != profile.ComputePerformanceStats(profile.Deck))
            UpdateStats();
        // UpdateStats does this too, but it is skipped above when the stats are unchanged.
        _deckSelector.InitDeckTypeIcons();
    }

    /// <summary>Hides the page. May be called before the page was shown.</summary>
    public override void Hide()
    {
        if (_isShown)
        {
            // Exit comes first so that the inventory is closed and the page is back in preview
            // before the deck closes and the visit is reported.
            Exit();
            _deck.Close();
            ParentMenu?.HideResearchSlots();
            if (_sendAnalytics)
                ResearchAnalytics.Visit(_analyticsData);
            // Cleared even if nothing was sent, so that the actions of this visit aren't counted
            // in the next one. It has to follow the report, which uses the same object.
            _analyticsData.Clear();
            _sendAnalytics = false;
        }
        _isShown = false;
        base.Hide();
    }

    /// <summary>Closes the inventory, or returns to the preview of the page.</summary>
    public void OnBackButtonClicked()
    {
        if (_currentMode == Mode.Inventory)
            CloseInventory();
        else
            EnterPreviewMode();
    }

    /// <summary>Returns the first card of the inventory if it is open.</summary>
    public override SceneObject? GetFirstSelectable()
    {
        if (_currentMode != Mode.Inventory)
            return base.GetFirstSelectable();
        // Sockets without a card are skipped. If all of them are empty, the default selection of
        // the base class is used.
        PerformancePartUI? card = _inventoryPanel.Sockets.FirstOrDefault(static socket => socket.PartUI is not null)?.PartUI;
        return card is null ? base.GetFirstSelectable() : card.SceneObject;
    }

    /// <summary>
    /// Recounts the badges from the profile, which replaces counts that OnNewFlagRemoved lowered
    /// one by one. The car's stats are not touched; UpdateStats handles those.
    /// </summary>
    public void Refresh()
    {
        foreach (RnDNotification badge in _notifications)
            badge.Refresh();
        RnDHelpers.RefreshMainMenuPartNotifications();
        _researchPointsPanel.Refresh();
    }

    /// <summary>
    /// Recomputes everything that depends on the parts in the current deck. It doesn't recount the
    /// badges, so callers that may have gained new parts call Refresh as well.
    /// </summary>
    public void UpdateStats()
    {
        if (_profile is not { } profile)
            return;
        RuntimePerformanceStats stats = profile.ComputePerformanceStats(profile.Deck);
        _shownStats = stats;
        _stats.ApplyBaseStats(stats, duration: 0f);
        // The base stats change at once, while a bonus of zero is applied with an animation so
        // that no earlier bonus remains on display.
        _stats.ApplyBonusStats(RuntimePerformanceStats.Zero(), additive: false, StatsPanel.ANIM_DURATION);
        _researchPointsPanel.Refresh();
        // The categories are computed before the icons are set up, so that the icons can follow
        // the changed deck.
        RnDHelpers.ComputeProfileDeckCategories(profile);
        _deckSelector.InitDeckTypeIcons();
    }

    /// <summary>Closes the inventory and returns to the preview, which uploads the decks if they were changed.</summary>
    public void Exit()
    {
        // Runs in either mode, so CloseInventory must cope with an inventory that is already
        // closed.
        CloseInventory();
        if (_isEntered)
            EnterPreviewMode();
    }

    protected override void OnWake()
    {
        base.OnWake();
        if (RnDHelpers.GetRnDProfile() is not { } profile)
            return;
        // Must be set before UpdateStats is called below, which returns at once without a profile.
        _profile = profile;
        _stats.Init();
        ShowDeckIndex(profile.GetSelectedDeckIndex());
        _inventoryPanel.Init(profile);
        // Stays subscribed while the page is disabled; OnDestroy removes it, not OnDisable.
        _inventoryPanel.DeckPreviewEvent += ShowDeckCategory;
        _mainPanel.SetActive(true);
        foreach (RnDNotification badge in _notifications)
            badge.Init(profile);
        UpdateStats();
    }

    /// <summary>
    /// Each handler added here needs its counterpart in OnDisable. Several of the events are
    /// static, so a forgotten one would keep calling this page, and keep it in memory, after it is
    /// gone.
    /// </summary>
    protected override void OnEnable()
    {
        _deckSelector.DeckSelected += OnDeckSelected;
        if (_profile is { } profile)
            profile.ProfileReadEvent += OnProfileRead;
        if (PerformancePartUIManager.TryGetInstance is { } manager)
        {
            manager.PartClickedEvent += OnPartClicked;
            manager.SocketClickedEvent += OnSocketClicked;
        }
        if (ResearchManagerUI.TryGetInstance is { } research)
            research.ResearchFinishedEvent += OnResearchFinished;
        RnDUpgradeMenu.PartUpgradedEvent += OnPartUpgraded;
        RnDRecycleMenu.PartRecycledEvent += OnPartRecycled;
        PerformancePartUI.PartUpgradedEvent += _analyticsData.OnUpgraded;
        PerformancePart.PartSnappedEvent += _analyticsData.OnSnapped;
        PerformancePart.IsNewFlagRemovedEvent += OnNewFlagRemoved;
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LeagueChangedEvent += OnLeagueChanged;
        // Catches up on changes whose events were missed while the page was disabled.
        Refresh();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // The comparison covers a selector that was destroyed before this page.
        if (_deckSelector != null)
            _deckSelector.DeckSelected -= OnDeckSelected;
        if (_profile is { } profile)
            profile.ProfileReadEvent -= OnProfileRead;
        if (PerformancePartUIManager.TryGetInstance is { } manager)
        {
            manager.PartClickedEvent -= OnPartClicked;
            manager.SocketClickedEvent -= OnSocketClicked;
        }
        if (ResearchManagerUI.TryGetInstance is { } research)
            research.ResearchFinishedEvent -= OnResearchFinished;
        RnDUpgradeMenu.PartUpgradedEvent -= OnPartUpgraded;
        RnDRecycleMenu.PartRecycledEvent -= OnPartRecycled;
        PerformancePartUI.PartUpgradedEvent -= _analyticsData.OnUpgraded;
        PerformancePart.PartSnappedEvent -= _analyticsData.OnSnapped;
        PerformancePart.IsNewFlagRemovedEvent -= OnNewFlagRemoved;
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LeagueChangedEvent -= OnLeagueChanged;
        // The menu was closed directly from this page, so changed decks aren't uploaded yet. When the game quits, OnAppQuit stores them instead.
        if (_isEntered && !GameLoop.IsQuitting)
            UploadDecks(isAnswered: false);
    }

    /// <summary>Stores changed decks on this device, because there is no time to upload them.</summary>
    protected override void OnAppQuit()
    {
        // Without changes, or if the page was only previewed, there is nothing to store.
        if (_isEntered && _profile is { IsDirty: true } && KivoPlayerProfile.Current is { } player)
            UnsentDecks.Store(player);
    }

    protected override void OnDestroy()
    {
        if (_inventoryPanel != null)
            _inventoryPanel.DeckPreviewEvent -= ShowDeckCategory;
        _profile = null;
        base.OnDestroy();
    }

    /// <summary>
    /// Players see deck numbers that start at 1, so index 0 is shown as "1". The label is optional.
    /// </summary>
    private void ShowDeckIndex(int index)
    {
        if (_deckSelectedIndexText != null)
            _deckSelectedIndexText.Text = $"{index + 1}";
    }

    private void OnProfileRead()
    {
        // A hidden page can ignore the new data, because Show refreshes the deck and compares the
        // stats anyway.
        if (!_isShown)
            return;
        // The big card and a dragged card may still refer to parts from before the read, so both
        // are let go before the cards are refreshed.
        RnDBigCardPanel.TryGetInstance?.DisableBigCard();
        PerformancePartUIManager.TryGetInstance?.ReleaseDraggedPart();
        _deck.Refresh();
        // A closed inventory needs no rebuild, as it updates its cards when it opens.
        if (_currentMode == Mode.Inventory)
            _inventoryPanel.Rebuild();
        UpdateStats();
        Refresh();
        ParentMenu?.KeepSelection();
    }

    /// <summary>
    /// UpdateStats reads the profile's current deck and not this index, so the profile must have
    /// switched decks before the selector raises its event.
    /// </summary>
    private void OnDeckSelected(int index)
    {
        ShowDeckIndex(index);
        UpdateStats();
    }

    private void OnResearchFinished()
    {
        UpdateStats();
        Refresh();
    }

    /// <summary>
    /// The badge isn't changed here. OnNewFlagRemoved lowers it when the event for the removed flag
    /// is raised. Cards without a part are ignored.
    /// </summary>
    private void OnPartClicked(PerformancePartUI card)
    {
        if (card.Part is { } part)
            _inventoryPanel.RemoveNewFlagFromPart(part);
    }

    /// <summary>Opens the inventory to choose a part for an empty slot.</summary>
    private void OnSocketClicked(PerformancePartSocketUI socket)
    {
        // The socket isn't passed on, so the inventory opens without a filter whichever slot was
        // clicked. If it is already open, only the selection is refreshed.
        if (_currentMode == Mode.Main)
            OpenNoFilterInventory();
        else
            ParentMenu?.RefreshSelection();
    }

    private void OnPartUpgraded(PerformancePart part, int count)
    {
        ResearchAnalytics.ReportPartUpgraded(part);
        TutorialManager.TryGetInstance?.TrackDiscovery(OnboardingStepTracking.RnDLevelUpPart);
        UpdateStats();
        // UpdateStats covers the panels around the deck but not the bonuses on it, so these are
        // refreshed separately.
        _deck.RefreshBonuses();
    }

    private void OnPartRecycled(PerformancePart part, int count)
    {
        ResearchAnalytics.Recycle(part, count);
        UpdateStats();
    }

    /// <summary>
    /// Lowers the badge by one instead of counting the whole profile again. The badge itself stops
    /// at zero.
    /// </summary>
    private void OnNewFlagRemoved(PerformancePart part, PartCategory category)
    {
        foreach (RnDNotification badge in _notifications)
            if (badge.Category == category)
                badge.Decrement();
    }

    private void OnLeagueChanged(int previous, int now, bool isHighest) => Refresh();

    /// <summary>Shows the category that the deck would have with these stats.</summary>
    private void ShowDeckCategory(RuntimePerformanceStats stats) =>
        _deckSelector.OnDeckCategoryChanged(
            RnDHelpers.DeckCategoryIndexToSprite.ElementAtOrDefault(RnDHelpers.ComputeDeckCategoryIndex(stats)),
            CurrentDeck
        );
}
