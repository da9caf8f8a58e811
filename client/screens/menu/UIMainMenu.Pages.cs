using Zorvik.DownloadableData;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Where the menu opens.</summary>
public enum InitialPanelType
{
    Default = 0,
    Single = 1,
    Duel = 2,
    Event = 3,
    Missions = 4,
}

// The pages on the bar, and what they start.
public sealed partial class UIMainMenu
{
    /// <summary>How far the player's car goes to make room for the rival's.</summary>
    private const float DuelCarOffset = 0.2f;

    /// <summary>Outlives the menu, so that a race leads back to where it was started.</summary>
    private static InitialPanelType _initialPanelType;

    private static MainMenuPage? _nextPage;

    static UIMainMenu() => GameLoop.Ended += static () => (_initialPanelType, _nextPage) = (InitialPanelType.Default, null);

    public InitialPanelType CurrentInitialPanelType => _initialPanelType;

    public static void SetInitialPanelToDisplay(InitialPanelType type) => _initialPanelType = type;

    /// <summary>For pages without a panel type: the menu opens there once, when it begins again.</summary>
    public static void ReturnTo(MainMenuPage page) => _nextPage = page;

    /// <summary>The menu begins.</summary>
    public void ShowInitialPanel()
    {
        BackgroundSwitcher?.ShowDefaultBackground();
        if (_pages.Length == 0)
        {
            _pages = [.. _navigator.Pages];
            foreach (MainMenuPanel panel in _pages) panel.OnMenuStart();
        }
        // Home takes them away only after it has been open.
        HideResearchSlots();
        ShowMenuPanel(ChooseInitialPanel());
        ShowCurrentlySelectedPreview(_navigator.FocusedButton);
        EnableCarCam();
        if (_nextPage is { } page && _initialPanelType == InitialPanelType.Default) _navigator.SwapNavigatorFocus(page);
        (_initialPanelType, _nextPage) = (InitialPanelType.Default, null);
        if (MenuContext is null) MenuContext.MenuContextManager.PushContext(new MainMenuUIMenuContext(this));
        StartRoutine(PreparePages());
    }

    public void ShowCurrentlySelectedPreview(MainMenuNavigatorButton? button)
    {
        ShowHeader();
        ShowNavigator();
        if (button != null) ShowMenuPanel(button.PreviewPanel);
    }

    /// <summary>With the bar, which leads everywhere: some screens have hidden it.</summary>
    public void ShowHome()
    {
        ShowDefaultWidgets();
        ShowMenuPanel(Focus(MainMenuPage.Duel, _initialPanel));
    }

    /// <summary>The page has to be on the bar. One that is open already does what its button does.</summary>
    public void OpenPage(MainMenuPage page) => _navigator.SwapNavigatorFocus(_navigator.GetButton(page));

    /// <summary>The next page to one side, for keys and gamepads.</summary>
    public void MoveToPage(bool next)
    {
        if (!_navigator.SceneObject.ActiveInHierarchy || _navigator.FindNeighbour(next) is not { } button) return;
        _navigator.SwapNavigatorFocus(button);
        RefreshSelection();
    }

    // Bound to the open page's button: keys and gamepads go on in the panel.
    public void EnterPage() => RefreshSelection();

    // Bound to the button of the research page, once that is open.
    public void StartRnD() => (CurrentPanel as RnDMenu)?.LeavePreviewMode();

    /// <summary>Looks for a rival, once everything that a duel needs is there.</summary>
    public void StartDuel() => KivoDownloadableDataProgressionManager.LoadDownloadableDataTagsDuelHelper(downloadCanceled =>
    {
        if (downloadCanceled || _matchMakerPanel is not MainMenuMatchMakerPanel search) return;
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
            case InitialPanelType.Default: return _initialPanel;
            case InitialPanelType.Single: return Focus(MainMenuPage.Single, _singlePlayerPreviewPanel);
            case InitialPanelType.Duel: return Focus(MainMenuPage.Duel, _initialPanel);
            case InitialPanelType.Event: return Focus(MainMenuPage.Event, _gpEventPanel != null ? _gpEventPanel : _initialPanel);
            case InitialPanelType.Missions: return Focus(MainMenuPage.Challenges, _initialPanel);
            default:
                LogError($"Unmanaged panel type : {_initialPanelType}");
                return _initialPanel;
        }
    }

    private MainMenuPanel? Focus(MainMenuPage page, MainMenuPanel? panel)
    {
        if (_navigator.FocusedButton?.Page != page) _navigator.SwapNavigatorFocus(page);
        return panel;
    }

    private void OnNavigatorFocusChanged(MainMenuNavigatorButton? button)
    {
        // The bar wakes before the menu begins.
        if (button == null || _panelStack.Count == 0) return;
        ShowCurrentlySelectedPreview(button);
        _navigatorFocusChangedEvent.Alive?.Invoke(button);
    }
}
