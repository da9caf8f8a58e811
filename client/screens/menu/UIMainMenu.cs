using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Single.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// The screen of the main menu, with a stack of panels. The menu behind “More races” has its own class of this name, in the folder `arcade`.
/// </summary>
public sealed partial class UIMainMenu : BaseUIHandler
{
    /// <summary>The home page.</summary>
    [Authored]
    internal MainMenuPanel _initialPanel = null!;

    [Authored]
    internal MainMenuPanel? _matchMakerPanel;

    [Authored]
    internal MainMenuPanel? _raceSelectorPanel;

    [Authored]
    internal MainMenuPanel? _singlePlayerPreviewPanel;

    [Authored]
    internal MainMenuPanel? _gpEventPanel;

    [Authored]
    internal MainMenuPanel? _shopPanel;

    [Authored]
    internal MainMenuBackgroundSwitcher? _backgroundSwitcher;

    [Authored]
    internal MainMenuHeader? _header;

    [Authored]
    internal MainMenuNavigator _navigator = null!;

    [Authored]
    internal MainMenuOptions? _menuOptionPanel;

    [Authored]
    internal MainMenuResearchSlots? _researchSlots;

    [Authored]
    internal LeagueInfosWidget? _leagueInfosPanel;

    [Authored]
    internal LeagueChangeWidget? _leagueChangeWidget;

    /// <summary>Contains each panel at most once.</summary>
    private readonly Stack<MainMenuPanel> _panelStack = [];
    private MainMenuPanel? _currentPanel;

    /// <summary>The pages on the navigation bar. Set when the menu starts.</summary>
    private MainMenuPanel[] _pages = [];
    private Listeners<Action<MainMenuPanel>> _onPanelChanged;
    private Listeners<Action<MainMenuNavigatorButton>> _navigatorFocusChangedEvent;
    private Listeners<Action<bool, float>> _forcePlayerGarageAwayEvent;

    public event Action<MainMenuPanel> OnPanelChanged
    {
        add => _onPanelChanged.Add(value);
        remove => _onPanelChanged.Remove(value);
    }

    public event Action<MainMenuNavigatorButton> NavigatorFocusChangedEvent
    {
        add => _navigatorFocusChangedEvent.Add(value);
        remove => _navigatorFocusChangedEvent.Remove(value);
    }

    /// <summary>
    /// Raised with true when the search for an opponent starts, and with false when the player goes back. The second argument is a distance that no
    /// listener uses.
    /// </summary>
    public event Action<bool, float> ForcePlayerGarageAwayEvent
    {
        add => _forcePlayerGarageAwayEvent.Add(value);
        remove => _forcePlayerGarageAwayEvent.Remove(value);
    }

    public MainMenuPanel InitialPanel
    {
        get => _initialPanel;
        set => _initialPanel = value;
    }

    public MainMenuPanel? CurrentPanel
    {
        get => _currentPanel.Alive;
        set => _currentPanel = value;
    }

    public MainMenuPanel? MatchMakerPanel => _matchMakerPanel;
    public MainMenuPanel? RaceSelectorPanel => _raceSelectorPanel;
    public MainMenuPanel? SinglePlayerPreviewPanel => _singlePlayerPreviewPanel;
    public GPEventMainMenuPanel? GPEventPanel => _gpEventPanel as GPEventMainMenuPanel;
    public ShopMenuPanel? ShopPanel => _shopPanel as ShopMenuPanel;
    public MainMenuBackgroundSwitcher? BackgroundSwitcher => _backgroundSwitcher.Alive;
    public MainMenuHeader? Header => _header;
    public MainMenuOptions? MenuOptionPanel => _menuOptionPanel;
    public MainMenuResearchSlots? ResearchSlots => _researchSlots;

    /// <summary>The research page, or null if the menu has none.</summary>
    public RnDMenu? RndPanel => _navigator.Pages.OfType<RnDMenu>().FirstOrDefault();
    public LeagueInfosWidget? LeagueInfosPanel => _leagueInfosPanel.Alive;
    public LeagueChangeWidget? LeagueChangeWidget => _leagueChangeWidget.Alive;

    /// <summary>Shows a panel instead of the current one. A panel that is already on the stack keeps its position.</summary>
    public void ShowMenuPanel(MainMenuPanel? panel)
    {
        if (panel == null)
            return;
        CarCamera?.StopAttractMode();
        if (CurrentPanel is null)
        {
            if (_initialPanel == null)
                return;
            _currentPanel = _initialPanel;
        }
        _currentPanel!.Hide();
        _currentPanel = panel;
        if (!_panelStack.Contains(panel))
            _panelStack.Push(panel);
        panel.InitializePanel(this);
        panel.Show();
        KeepSelection();
        _onPanelChanged.Alive?.Invoke(panel);
        CheckAttractMode(panel);
        HelpBarHelpers.RefreshHelpBar();
    }

    public void AddPanelToStack(MainMenuPanel panel)
    {
        if (!_panelStack.Contains(panel))
            _panelStack.Push(panel);
    }

    /// <summary>Closes the top panel and shows the one below it, which must exist.</summary>
    public MainMenuPanel PopPanel()
    {
        MainMenuPanel popped = _panelStack.Pop();
        ShowMenuPanel(_panelStack.Peek());
        // Leave the context last, so that the previous selection can be restored.
        LeaveContext(popped);
        return popped;
    }

    /// <summary>Returns to a panel by closing all panels above it.</summary>
    public void PopMenuPanelTo(MainMenuPanel panel)
    {
        if (!_panelStack.Contains(panel))
            return;
        while (!ReferenceEquals(_panelStack.Peek(), panel))
            PopPanel();
    }

    /// <summary>Closes all panels above the home page, then shows the page that has the focus on the navigation bar.</summary>
    public void PopMenuPanelToInitialPanel()
    {
        SceneObject? selected = EventSystem.Current?.Selected;
        BackgroundSwitcher?.ShowDefaultBackground();
        PopMenuPanelTo(_initialPanel);
        ShowCurrentlySelectedPreview(_navigator.FocusedButton);
        EnableCarCam();
        // Closing the panels may have moved the selection to the header. Check the control that was selected before.
        KeepSelection(selected);
    }

    /// <summary>Closes the top panel and returns to the panel from which it was opened.</summary>
    public void Back()
    {
        if (_panelStack.Count > 1)
        {
            MainMenuPanel left = _panelStack.Pop();
            MainMenuPanel below = _panelStack.Peek();
            bool isFromPage = !_pages.Contains(left) && _pages.Contains(below);
            MainMenuPanel target = below;
            if (isFromPage && _navigator.FocusedButton is { PreviewPanel: { } page })
                target = page;
            ShowMenuPanel(target);
            LeaveContext(left);
            _forcePlayerGarageAwayEvent.Alive?.Invoke(false, 0f);
        }
        if (_panelStack.Count == 0)
            PopMenuPanelToInitialPanel();
    }

    // Bound to a button.
    public void OnBackPressed() => Back();

    public void ShowDefaultWidgets()
    {
        ShowHeader();
        ShowNavigator();
        ShowResearchSlots();
    }

    public void ShowHeader() => _header?.Show();

    public void HideHeader() => _header?.Hide();

    public void ShowNavigator() => _navigator.Show();

    public void HideNavigator() => _navigator.Hide();

    public void ShowResearchSlots() => _researchSlots?.Show();

    public void HideResearchSlots() => _researchSlots?.Hide();

    public void ShowCurrentPanel() => CurrentPanel?.Show();

    public void HideCurrentPanel() => CurrentPanel?.Hide();

    public void ShowRaceSelectorPanel() => ShowMenuPanel(_raceSelectorPanel);

    /// <summary>Refreshes the selection if the selected control was hidden with its panel. Buttons of the navigation bar stay selected.</summary>
    public void KeepSelection() => KeepSelection(EventSystem.Current?.Selected);

    private void KeepSelection(SceneObject? selected)
    {
        if (MenuContext?.IsLastContext() == true && selected is not { ActiveInHierarchy: true })
            RefreshSelection();
    }

    public void Log(string text) => Logger.Log(GetType().FullName, text);

    public void LogWarning(string text) => Logger.LogWarning(GetType().FullName, text);

    public void LogError(string text) => Logger.LogError(GetType().FullName, text);

    public void AbortBecauseNull(string what, string why) => LogError($"Abort {what} because {why}");

    /// <summary>Returns the first control of the open panel.</summary>
    public override SceneObject? GetFirstSelectable()
    {
        SceneObject? selectable = null;
        if (LeagueInfosPanel is { IsShown: true } leagues)
            selectable = leagues.GetFirstSelectable();
        else if (CurrentPanel is { SceneObject.ActiveInHierarchy: true } panel)
            selectable = panel.GetFirstSelectable();
        return selectable ?? base.GetFirstSelectable();
    }

    protected override void OnWake()
    {
        base.OnWake();
        _navigator.ChangeFocusEvent += OnNavigatorFocusChanged;
        _singlePlayerPreviewPanel?.Hide();
        _matchMakerPanel?.Hide();
        (_singlePlayerPreviewPanel as SinglePlayerMenuPanel)?.OnMenuAwake();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        foreach (MainMenuPanel panel in _panelStack)
            LeaveContext(panel);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        foreach (MainMenuPanel page in _pages)
            page.OnMenuDestroyed();
        _pages = [];
        if (_navigator != null)
            _navigator.ChangeFocusEvent -= OnNavigatorFocusChanged;
        _panelStack.Clear();
        _currentPanel = null;
    }

    private static void LeaveContext(MainMenuPanel panel)
    {
        panel.MenuContext?.Leave();
        panel.MenuContext = null;
    }
}
