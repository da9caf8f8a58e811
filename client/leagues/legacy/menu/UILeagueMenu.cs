/*
 * Runs one current panel behind tabs, and two covers, the list of all leagues and the event, that
 * hide tabs and panel while open. SwitchToPanel turns on a tab, whose bound handler calls
 * DisplayPanel, or calls it directly. DisplayPanel closes the covers, activates one panel and
 * tells listeners through PanelChangedEvent. WantedPanel and WantedEventId are set before opening;
 * Init uses them once and clears them.
 */
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>The league of the world map: panels behind tabs, and two more that take the place of both while they are open.</summary>
public sealed class UILeagueMenu : IMenu
{
    /// <summary>
    /// Says that no event is wanted; Init treats zero and every negative id the same way.
    /// </summary>
    private const int None = -1;

    /// <summary>The menu has panels for some of them.</summary>
    public enum PanelType
    {
        MyLeague = 0,
        TopPlayers = 1,
        Friends = 2,
        Season = 3,
        Debug = 4,

        /// <summary>None of them.</summary>
        Count = 5,
    }

    [Authored] internal PanelType _startingPanel;

    // By type.
    [Authored(Optional = true)] internal MainLeaguePanel?[] _panels = new MainLeaguePanel?[(int)PanelType.Count];
    [Authored(Optional = true)] internal Toggle?[] _tabs = new Toggle?[(int)PanelType.Count];
    [Authored] internal SceneObject _tabsGroup = null!;
    [Authored] internal AllLeaguesPanel _allLeaguesPanel = null!;
    [Authored] internal EventLeaguePanel _eventPanel = null!;

    private PanelType _currentPanel = PanelType.Count;
    private Listeners<Action> _panelChangedEvent;

    /// <summary>Another panel is seen now.</summary>
    public event Action PanelChangedEvent { add => _panelChangedEvent.Add(value); remove => _panelChangedEvent.Remove(value); }

    public PanelType CurrentPanel => _currentPanel;
    public bool AllLeaguesPanelActive => _allLeaguesPanel.SceneObject.ActiveSelf;
    public bool EventPanelActive => _eventPanel.SceneObject.ActiveSelf;
    public EventLeaguePanel EventPanel => _eventPanel;

    // For the next opening.
    public PanelType WantedPanel { get; set; } = PanelType.Count;
    public int WantedEventId { get; set; } = None;

    private static QuorLeagueProfile? League => QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile;

    public void Init(QuorLeagueProfile? leagueProfile)
    {
        if (leagueProfile is null) return;
        ResetMenu();
        SwitchToPanel(WantedPanel == PanelType.Count ? _startingPanel : WantedPanel);
        WantedPanel = PanelType.Count;
        if (WantedEventId <= 0) return;
        // Comes after the panel switch, because DisplayPanel closes the event panel.
        DisplayEventPanel(WantedEventId);
        WantedEventId = None;
    }

    public void ResetMenu()
    {
        // Count means that no panel is current. Without this, opening again on the same panel
        // would end at the first check of DisplayPanel and leave the panel as ResetPanel made it.
        _currentPanel = PanelType.Count;
        foreach (MainLeaguePanel? panel in _panels)
            if (panel != null) panel!.ResetPanel();
    }

    /// <summary>
    /// Gives null for a type outside the array, such as Count (5) with the default five slots, and
    /// for an empty slot.
    /// </summary>
    public MainLeaguePanel? GetPanel(PanelType type) => _panels.ElementAtOrDefault((int)type) is { } panel && panel != null ? panel : null;

    public void SwitchToPanel(PanelType panel)
    {
        // Setting IsOn leaves the display to the tab's handler. A tab that is on already has
        // nothing to change, so the panel is displayed directly, as it is when there is no tab.
        if (_tabs.ElementAtOrDefault((int)panel) is { IsOn: false } tab && tab != null) tab.IsOn = true;
        else DisplayPanel(panel);
    }

    public void NextPanel() => SwitchToNeighbour(1);
    public void PreviousPanel() => SwitchToNeighbour(-1);

    public void DisplayPanel(PanelType panel)
    {
        // Asking for the current panel again does nothing, so an open cover stays open.
        if (panel == _currentPanel || League is not { } league) return;
        // The covers close while _currentPanel still names the old panel, so Cover may switch that
        // one on again; the loop below then leaves only the new one active.
        HideEventPanel();
        HideAllLeaguesPanel();
        if (GetPanel(panel) is { } shown)
        {
            _currentPanel = panel;
            foreach (MainLeaguePanel? each in _panels)
                if (each != null) each!.SceneObject.SetActive(ReferenceEquals(each, shown));
            // An initialised panel skips this, so going back to it only calls DisplayPanel.
            if (!shown.IsInitialized) shown.Init(league, this);
            shown.DisplayPanel();
        }
        else Logger.LogWarning(GetType().FullName!, $"The panel could not be found : {panel}");
        // Told even when no panel was found; _currentPanel then keeps its former value.
        TellChange();
    }

    // Bound to buttons.

    public void DisplayAllLeaguesPanel()
    {
        if (AllLeaguesPanelActive) return;
        _allLeaguesPanel.Init(League);
        Cover(_allLeaguesPanel, isOpen: true);
    }

    public void HideAllLeaguesPanel() => Cover(_allLeaguesPanel, isOpen: false);

    public void DisplayEventPanel(int eventId)
    {
        if (EventPanelActive || League is not { } league) return;
        Cover(_eventPanel, isOpen: true);
        _eventPanel.Init(league, this, eventId);
        // Cover has refreshed the selection already, but before Init filled the panel.
        RefreshSelection();
    }

    public void HideEventPanel() => Cover(_eventPanel, isOpen: false);
    public void OnCloseButtonPressed() => OnCancel(null);

    // Bound to the tabs.

    public void OnMyLeagueTabValueChanged(bool isOn) => OnTabChanged(PanelType.MyLeague, isOn);
    public void OnTopPlayersTabValueChanged(bool isOn) => OnTabChanged(PanelType.TopPlayers, isOn);
    public void OnFriendsTabValueChanged(bool isOn) => OnTabChanged(PanelType.Friends, isOn);
    public void OnSeasonTabValueChanged(bool isOn) => OnTabChanged(PanelType.Season, isOn);

    /// <summary>
    /// Asks whatever is on top. The list of all leagues offers nothing of its own, so there, as
    /// after a null answer, the base class decides.
    /// </summary>
    public override SceneObject? GetFirstSelectable() =>
        (EventPanelActive ? _eventPanel.GetFirstSelectable() : AllLeaguesPanelActive ? null : GetPanel(_currentPanel)?.GetFirstSelectable()) ?? base.GetFirstSelectable();

    protected override void OnDestroy()
    {
        _panelChangedEvent = default;
        base.OnDestroy();
    }

    private void OnTabChanged(PanelType panel, bool isOn)
    {
        if (isOn) DisplayPanel(panel);
    }

    private void SwitchToNeighbour(int step)
    {
        // Missing and hidden tabs are passed over, and the ends don't wrap. From TopPlayers (1)
        // without a Friends tab, a step of 1 passes 2 and lands on Season (3). From Count (5), a
        // step of -1 begins at 4, while 1 finds nothing.
        for (int i = (int)_currentPanel + step; i >= 0 && i < (int)PanelType.Count; i += step)
        {
            if (_tabs.ElementAtOrDefault(i) is not { } tab || tab == null || !tab.SceneObject.ActiveInHierarchy) continue;
            SwitchToPanel((PanelType)i);
            return;
        }
    }

    /// <summary>Opens or closes one of those that take the place of tabs and panel.</summary>
    private void Cover(ILeagueUIBehaviour cover, bool isOpen)
    {
        // DisplayPanel hides both covers each time; without this check, a cover that is closed
        // anyway would still tell listeners of a change.
        if (cover.SceneObject.ActiveSelf == isOpen) return;
        cover.SceneObject.SetActive(isOpen);
        // Read after SetActive and from both covers, so tabs and panel return only when neither is
        // open.
        bool isCovered = AllLeaguesPanelActive || EventPanelActive;
        _tabsGroup.SetActive(!isCovered);
        GetPanel(_currentPanel)?.SceneObject.SetActive(!isCovered);
        TellChange();
    }

    private void TellChange()
    {
        RefreshSelection();
        _panelChangedEvent.Alive?.Invoke();
    }
}
