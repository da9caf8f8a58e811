using Zorvik.DownloadableData;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The panel with which the menu opens.</summary>
public enum InitialPanelType
{
    Default = 0,
    Single = 1,
    Duel = 2,
    Event = 3,
    Missions = 4,
}

// Handles the pages on the navigation bar and the actions that they start.
public sealed partial class UIMainMenu
{
    /// <summary>Distance passed to <see cref="ForcePlayerGarageAwayEvent"/>. No listener uses it.</summary>
    private const float DuelCarOffset = 0.2f;

    /// <summary>The panel with which the menu opens. Static, because the menu is created anew after each race.</summary>
    private static InitialPanelType _initialPanelType;

    private static MainMenuPage? _nextPage;

    static UIMainMenu() =>
        GameLoop.Ended += static () =>
        {
            _initialPanelType = InitialPanelType.Default;
            _nextPage = null;
        };

    public InitialPanelType CurrentInitialPanelType => _initialPanelType;

    public static void SetInitialPanelToDisplay(InitialPanelType type) => _initialPanelType = type;

    /// <summary>Selects the page with which the menu opens next time. For pages that <see cref="InitialPanelType"/> doesn't contain.</summary>
    public static void ReturnTo(MainMenuPage page) => _nextPage = page;

    /// <summary>Shows the first panel. Called when the menu starts.</summary>
    public void ShowInitialPanel()
    {
        BackgroundSwitcher?.ShowDefaultBackground();
        if (_pages.Length == 0)
        {
            _pages = [.. _navigator.Pages];
            foreach (MainMenuPanel panel in _pages)
                panel.OnMenuStart();
        }
        // Otherwise the research slots would be visible until the home page has been opened.
        HideResearchSlots();
        ShowMenuPanel(ChooseInitialPanel());
        ShowCurrentlySelectedPreview(_navigator.FocusedButton);
        EnableCarCam();
        if (_nextPage is { } page && _initialPanelType == InitialPanelType.Default)
            _navigator.SwapNavigatorFocus(page);
        _initialPanelType = InitialPanelType.Default;
        _nextPage = null;
        if (MenuContext is null)
            MenuContext.MenuContextManager.PushContext(new MainMenuUIMenuContext(this));
        StartRoutine(PreparePages());
    }

    public void ShowCurrentlySelectedPreview(MainMenuNavigatorButton? button)
    {
        ShowHeader();
        ShowNavigator();
        if (button != null)
            ShowMenuPanel(button.PreviewPanel);
    }

    /// <summary>Shows the home page and the navigation bar, which some screens hide.</summary>
    public void ShowHome()
    {
        ShowDefaultWidgets();
        ShowMenuPanel(Focus(MainMenuPage.Duel, _initialPanel));
    }

    /// <summary>Opens a page of the navigation bar. If the page is open already, triggers its main action.</summary>
    public void OpenPage(MainMenuPage page) => _navigator.SwapNavigatorFocus(_navigator.GetButton(page));

    /// <summary>Opens the next or previous page. Used by keys and gamepads.</summary>
    public void MoveToPage(bool next)
    {
        if (!_navigator.SceneObject.ActiveInHierarchy || _navigator.FindNeighbour(next) is not { } button)
            return;
        _navigator.SwapNavigatorFocus(button);
        RefreshSelection();
    }

    // Bound to the open page's button. Moves the selection of keys and gamepads into the panel.
    public void EnterPage() => RefreshSelection();

    // Bound to the button of the research page. Called if the page is already open.
    public void StartRnD() => (CurrentPanel as RnDMenu)?.LeavePreviewMode();

    /// <summary>Downloads everything that duels need, then searches for an opponent.</summary>
    public void StartDuel() =>
        KivoDownloadableDataProgressionManager.LoadDownloadableDataTagsDuelHelper(downloadCanceled =>
        {
            if (downloadCanceled || _matchMakerPanel is not MainMenuMatchMakerPanel search)
                return;
            search.InitMatchMakingEvents();
            ShowMenuPanel(search);
            HideNavigator();
            ShowVehicle();
            MatchMaker.Instance.SearchOpponent();
            _forcePlayerGarageAwayEvent.Alive?.Invoke(true, DuelCarOffset);
        });

    private MainMenuPanel? ChooseInitialPanel()
    {
        switch (_initialPanelType)
        {
            case InitialPanelType.Default:
                return _initialPanel;
            case InitialPanelType.Single:
                return Focus(MainMenuPage.Single, _singlePlayerPreviewPanel);
            case InitialPanelType.Duel:
                return Focus(MainMenuPage.Duel, _initialPanel);
            case InitialPanelType.Event:
                return Focus(MainMenuPage.Event, _gpEventPanel.Alive ?? _initialPanel);
            case InitialPanelType.Missions:
                return Focus(MainMenuPage.Challenges, _initialPanel);
            default:
                LogError($"Unmanaged panel type : {_initialPanelType}");
                return _initialPanel;
        }
    }

    private MainMenuPanel? Focus(MainMenuPage page, MainMenuPanel? panel)
    {
        if (_navigator.FocusedButton?.Page != page)
            _navigator.SwapNavigatorFocus(page);
        return panel;
    }

    private void OnNavigatorFocusChanged(MainMenuNavigatorButton? button)
    {
        // The navigation bar is activated before the menu starts.
        if (button == null || _panelStack.Count == 0)
            return;
        ShowCurrentlySelectedPreview(button);
        _navigatorFocusChangedEvent.Alive?.Invoke(button);
    }
}
