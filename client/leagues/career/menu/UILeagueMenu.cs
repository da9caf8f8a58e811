/*
 * Runs the league menu: tab panels of which one is active at a time, and the all-leagues and event
 * panels that cover them. A switch goes through SwitchToPanel, which turns on the tab; the tab's
 * callback then reaches DisplayPanel, which closes the covers, activates the panel, initializes it
 * if needed and raises PanelChangedEvent. Opening a cover hides the current panel and the tabs,
 * and closing it shows them again. _currentPanel and the two cover flags tell GetFirstSelectable
 * which panel provides the selection, so they are updated before RefreshSelection.
 */
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>The menu of the league on the world map. It has one panel for each tab, and two panels that cover the tabs.</summary>
public sealed class UILeagueMenu : IMenu
{
    private const int None = -1;

    /// <summary>The types of <see cref="MainLeaguePanel"/>.</summary>
    public enum PanelType
    {
        /// <summary>
        /// The numbers are positions in _panels and _tabs, and NextPanel and PreviousPanel follow
        /// their order. Changing them requires the authored arrays to change too.
        /// </summary>
        MyLeague = 0,
        TopPlayers = 1,
        Friends = 2,
        Season = 3,
        Debug = 4,

        /// <summary>Number of types. Also means that no panel is shown.</summary>
        Count = 5,
    }

    [Authored]
    internal PanelType _startingPanel;

    // Indexed by type.
    [Authored]
    internal MainLeaguePanel?[] _panels = new MainLeaguePanel?[(int)PanelType.Count];

    [Authored(isOptional: true)]
    internal Toggle?[] _tabs = new Toggle?[(int)PanelType.Count];

    [Authored]
    internal SceneObject? _tabsGroup;

    [Authored]
    internal AllLeaguesPanel? _allLeaguesPanel;

    [Authored]
    internal EventLeaguePanel? _eventPanel;

    private PanelType _currentPanel = PanelType.Count;
    private bool _allLeaguesPanelActive;
    private bool _eventPanelActive;
    private Listeners<Action<MainLeaguePanel>> _panelChangedEvent;
    private Listeners<Action<bool>> _allLeaguesPanelChangedEvent;
    private Listeners<Action<bool>> _eventPanelChangedEvent;

    public event Action<MainLeaguePanel> PanelChangedEvent
    {
        add => _panelChangedEvent.Add(value);
        remove => _panelChangedEvent.Remove(value);
    }

    // Raised with true when the panel has been opened, and with false when it has been closed.
    public event Action<bool> AllLeaguesPanelChanged
    {
        add => _allLeaguesPanelChangedEvent.Add(value);
        remove => _allLeaguesPanelChangedEvent.Remove(value);
    }

    public event Action<bool> EventPanelChanged
    {
        add => _eventPanelChangedEvent.Add(value);
        remove => _eventPanelChangedEvent.Remove(value);
    }

    public PanelType CurrentPanel => _currentPanel;
    public PanelType StartingPanel
    {
        get => _startingPanel;
        set => _startingPanel = value;
    }

    public Toggle?[] Tabs => _tabs;
    public AllLeaguesPanel? AllLeaguesPanel => _allLeaguesPanel.Alive;
    public bool AllLeaguesPanelActive => _allLeaguesPanelActive;
    public EventLeaguePanel? EventPanel => _eventPanel.Alive;
    public bool EventPanelActive => _eventPanelActive;

    // The panel and the competition that the menu shows the next time it opens.
    public PanelType WantedPanel { get; set; } = PanelType.Count;
    public int WantedEventId { get; set; } = None;

    /// <summary>
    /// Looked up at each use, so panels that are opened later get the profile of that moment.
    /// </summary>
    private static QuorLeagueProfile? League => QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile;

    public void Init(QuorLeagueProfile? leagueProfile)
    {
        if (leagueProfile is null)
            return;
        // Hide the friends' tab if the game can't use any social network.
        GetTab(PanelType.Friends)?.SceneObject.SetActive(UIFriendLeaderboard.CanShow);
        // Sets _currentPanel back to Count; otherwise DisplayPanel would return early if the
        // wanted panel is the one shown last.
        ResetMenu();
        SwitchToPanel(WantedPanel == PanelType.Count ? _startingPanel : WantedPanel);
        // The wanted panel applies to one opening. The event id below is cleared in the same way.
        WantedPanel = PanelType.Count;
        if (WantedEventId <= 0)
            return;
        // Comes after the switch of panels, because DisplayPanel closes the event panel.
        DisplayEventPanel(WantedEventId);
        WantedEventId = None;
    }

    /// <summary>
    /// Resets the panels' contents but doesn't hide them; the next DisplayPanel decides which one
    /// is active.
    /// </summary>
    public void ResetMenu()
    {
        _currentPanel = PanelType.Count;
        foreach (MainLeaguePanel? panel in _panels)
            if (panel != null)
                panel.ResetPanel();
    }

    /// <summary>
    /// Returns null for a type outside the array, so Count can be passed when no panel is shown.
    /// </summary>
    public MainLeaguePanel? GetPanel(PanelType type) => _panels.ElementAtOrDefault((int)type) is { } panel && panel != null ? panel : null;

    public Toggle? GetTab(PanelType type) => _tabs.ElementAtOrDefault((int)type) is { } tab && tab != null ? tab : null;

    /// <summary>Shows a panel and selects its tab.</summary>
    public void SwitchToPanel(PanelType panel)
    {
        // Turning the tab on leads to DisplayPanel through its callback. A tab that is already on
        // wouldn't report a change, so the panel is then displayed directly, as it is when there
        // is no tab.
        if (GetPanel(panel)?.PanelTab?.GetComponent<Toggle>() is { IsOn: false } tab)
            tab.IsOn = true;
        else
            DisplayPanel(panel);
    }

    public void NextPanel() => SwitchToNeighbour(1);

    public void PreviousPanel() => SwitchToNeighbour(-1);

    public void DisplayPanel(PanelType panel)
    {
        // Choosing the current panel again does nothing and leaves an open cover open.
        if (League is not { } league || panel == _currentPanel)
            return;
        // Closing a cover reactivates the panel in _currentPanel, still the old one here. The loop
        // below then turns that panel off, so the covers must be closed before it.
        HideEventPanel();
        HideAllLeaguesPanel();
        if (GetPanel(panel) is { } shown)
        {
            _currentPanel = panel;
            foreach (MainLeaguePanel? each in _panels)
                if (each != null)
                    each.SceneObject.SetActive(ReferenceEquals(each, shown));
            // Init comes after activation and before DisplayPanel, which relies on the panel's
            // contents. Later visits go straight to DisplayPanel.
            if (!shown.IsInitialized)
                shown.Init(league, this);
            shown.DisplayPanel();
            _panelChangedEvent.Alive?.Invoke(shown);
        }
        else
            Logger.LogWarning(GetType().FullName, $"The panel could not be found : {panel}");
        RefreshSelection();
    }

    public void HideMainPanel() => ShowMainPanel(isShown: false);

    public void ShowMainPanel() => ShowMainPanel(isShown: true);

    // Some of these methods are bound to buttons.

    public void DisplayAllLeaguesPanel()
    {
        // An open panel is left alone, so its changed event isn't raised twice for one opening.
        if (AllLeaguesPanel is not { } panel || panel.SceneObject.ActiveSelf)
            return;
        panel.SceneObject.SetActive(true);
        if (!panel.IsInitialized && League is { } league)
            panel.Init(league);
        HideMainPanel();
        _allLeaguesPanelActive = true;
        RefreshSelection();
        _allLeaguesPanelChangedEvent.Alive?.Invoke(true);
    }

    public void HideAllLeaguesPanel()
    {
        if (AllLeaguesPanel is not { SceneObject.ActiveSelf: true } panel)
            return;
        panel.SceneObject.SetActive(false);
        ShowMainPanel();
        // Cleared before the selection is refreshed; while it is set, GetFirstSelectable still
        // asks the covering panel.
        _allLeaguesPanelActive = false;
        RefreshSelection();
        _allLeaguesPanelChangedEvent.Alive?.Invoke(false);
    }

    public void DisplayEventPanel(int eventId)
    {
        if (EventPanel is not { } panel || panel.SceneObject.ActiveSelf || League is not { } league)
            return;
        panel.SceneObject.SetActive(true);
        _eventPanelActive = true;
        // Runs at each opening, unlike the other panels' Init, because the event id can differ
        // from the last one.
        panel.Init(league, this, eventId);
        HideMainPanel();
        RefreshSelection();
        _eventPanelChangedEvent.Alive?.Invoke(true);
    }

    public void HideEventPanel()
    {
        if (EventPanel is not { SceneObject.ActiveSelf: true } panel)
            return;
        panel.SceneObject.SetActive(false);
        ShowMainPanel();
        _eventPanelActive = false;
        RefreshSelection();
        _eventPanelChangedEvent.Alive?.Invoke(false);
    }

    public void OnCloseButtonPressed() => OnCancel(null);

    // Bound to the tabs.

    public void OnMyLeagueTabValueChanged(bool isOn) => OnTabChanged(PanelType.MyLeague, isOn);

    public void OnTopPlayersTabValueChanged(bool isOn) => OnTabChanged(PanelType.TopPlayers, isOn);

    public void OnFriendsTabValueChanged(bool isOn) => OnTabChanged(PanelType.Friends, isOn);

    public void OnSeasonTabValueChanged(bool isOn) => OnTabChanged(PanelType.Season, isOn);

    public void OnDebugTabValueChanged(bool isOn) => OnTabChanged(PanelType.Debug, isOn);

    public override SceneObject? GetFirstSelectable()
    {
        // The all-leagues panel takes precedence over the event panel, and both over the current
        // tab. If the chosen panel has nothing to select, the base class decides.
        SceneObject? first =
            _allLeaguesPanelActive ? AllLeaguesPanel?.GetFirstSelectable()
            : _eventPanelActive ? EventPanel?.GetFirstSelectable()
            : GetPanel(_currentPanel)?.GetFirstSelectable();
        return first ?? base.GetFirstSelectable();
    }

    protected override void OnDestroy()
    {
        _panelChangedEvent = default;
        _allLeaguesPanelChangedEvent = default;
        _eventPanelChangedEvent = default;
        base.OnDestroy();
    }

    private void OnTabChanged(PanelType panel, bool isOn)
    {
        // Tabs also report being turned off; that is ignored, since the tab that turns on causes
        // the switch.
        if (isOn)
            DisplayPanel(panel);
    }

    private void SwitchToNeighbour(int step)
    {
        // Skips missing and hidden tabs and stops at either end without wrapping. From Friends (2)
        // with Season (3) hidden, a step of 1 reaches Debug (4). With no panel shown the walk
        // starts at 5, so a step of -1 begins at Debug and a step of 1 finds nothing.
        for (int i = (int)_currentPanel + step; i >= 0 && i < (int)PanelType.Count; i += step)
        {
            if (GetTab((PanelType)i) is not { SceneObject.ActiveInHierarchy: true })
                continue;
            SwitchToPanel((PanelType)i);
            return;
        }
    }

    private void ShowMainPanel(bool isShown)
    {
        // Before any panel has been displayed, the starting panel takes the place of the current
        // one.
        GetPanel(_currentPanel == PanelType.Count ? _startingPanel : _currentPanel)?.SceneObject.SetActive(isShown);
        if (_tabsGroup != null)
            _tabsGroup.SetActive(isShown);
    }
}
