using System.Collections;
using Support;
using WhatsNew;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The pages of the settings, in order.</summary>
public enum SettingsMenuCategory
{
    ControlTab = 0,
    AssistTab = 1,
    PreferencesTab = 2,
    LanguageTab = 3,
}

/// <summary>The settings, which hide the rest of the main menu while they're open.</summary>
public sealed class SettingsMenuPanel : MainMenuPanel
{
    [Authored]
    internal UIMainMenu _mainMenu = null!;

    // Indexed by page.
    [Authored]
    internal SceneObject[] _panels = [];

    [Authored]
    internal UIElementSwapableColor[] _buttons = [];

    // _club joins or leaves the host's club, whose members are friends of each other. _clubLink leads to _club from the other pages.
    [Authored]
    internal Button _clubLink = null!;

    [Authored]
    internal Button _club = null!;

    private SettingsMenuCategory _lastPanel;

    public UIMainMenu MainMenu => _mainMenu;

    /// <summary>The open page, or the one that opens next time.</summary>
    public SettingsMenuCategory LastPanel => _lastPanel;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        foreach (UIElementSwapableColor button in _buttons)
            button.Selected(false);
        Hide();
    }

    /// <summary>Prepares the settings and the page that opens first.</summary>
    public override IEnumerator Prepare()
    {
        ActivateBriefly(SceneObject, () => ActivateBriefly(_panels[(int)_lastPanel]));
        yield return null;
    }

    public override void Show()
    {
        if (SceneObject.ActiveSelf)
            return;
        // Close the leagues. Otherwise, both the leagues and the page behind them would be visible after the settings are closed.
        _mainMenu.LeagueInfosPanel?.Hide();
        base.Show();
        ShowPanel(_lastPanel);
        // Push the context before hiding the menu, so that the menu can store its selection.
        if (MenuContext is null)
            MenuContext.MenuContextManager.PushContext(new SettingsMenuContext(this, _mainMenu.MenuContext));
        _mainMenu.HideHeader();
        _mainMenu.HideNavigator();
        _mainMenu.HideCurrentPanel();
        _mainMenu.CarCamera?.DisableAttractMode(true);
    }

    public override void Hide()
    {
        bool wasShown = SceneObject.ActiveSelf;
        base.Hide();
        if (!wasShown || _mainMenu == null)
        {
            MenuContext?.Leave();
            return;
        }
        _mainMenu.ShowHeader();
        _mainMenu.ShowNavigator();
        _mainMenu.ShowCurrentPanel();
        _mainMenu.CheckAttractMode(_mainMenu.CurrentPanel);
        // Leave the context last. This restores the menu's selection, which only works while the menu is active.
        MenuContext?.Leave();
    }

    public void ShowPanel(SettingsMenuCategory category)
    {
        _panels[(int)_lastPanel].SetActive(false);
        _buttons[(int)_lastPanel].Selected(false);
        _panels[(int)category].SetActive(true);
        _buttons[(int)category].Selected(true);
        _lastPanel = category;
        _clubLink.SceneObject.SetActive(global::Social.Club.Invitation is not null && category != SettingsMenuCategory.PreferencesTab);
    }

    // Bound to the buttons.

    public void ShowControlPanel() => ShowPanel(SettingsMenuCategory.ControlTab);

    public void ShowAssistPanel() => ShowPanel(SettingsMenuCategory.AssistTab);

    public void ShowPreferencesPanel() => ShowPanel(SettingsMenuCategory.PreferencesTab);

    public void ShowLanguagePanel() => ShowPanel(SettingsMenuCategory.LanguageTab);

    public void ShowClub()
    {
        ShowPanel(SettingsMenuCategory.PreferencesTab);
        SetCurrentSelectable(_club.SceneObject);
    }

    public void ShowHelpShift()
    {
        if (SupportManager.TryGetInstance is { } support)
            support.ShowFAQ(showInBrowser: false);
        else
            Logger.LogError(nameof(SettingsMenuPanel), "No support manager found.");
    }

    /// <summary>Shows the news. Closes the settings first, because the news is shown in a window of the menu.</summary>
    public void ShowNews()
    {
        Hide();
        WhatsNewManager.TryGetInstance?.ForceDisplayNewContent();
    }

    public void ShowTermsOfService() => OpenHelpSection(HelpDeskSection.TermsOfService);

    public void ShowPrivacyPolicy() => OpenHelpSection(HelpDeskSection.PrivacyPolicy);

    public void ShowLegalCredits() => OpenHelpSection(HelpDeskSection.Credits);

    public void OnBackButtonClicked() => Hide();

    /// <summary>Opens the next or previous page, if there is one. Used by keys and gamepads.</summary>
    public void MoveToPage(bool next)
    {
        int page = (int)_lastPanel + (next ? 1 : -1);
        if (page < 0 || page >= _panels.Length)
            return;
        ShowPanel((SettingsMenuCategory)page);
        SetCurrentSelectable(_buttons[page].SceneObject);
    }

    /// <summary>Returns the tab of the open page, from which keys can move into the page.</summary>
    public override SceneObject? GetFirstSelectable() => _buttons[(int)_lastPanel].SceneObject;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _panels = [];
        _buttons = [];
    }

    private static void OpenHelpSection(HelpDeskSection section)
    {
        if (SupportManager.TryGetInstance is { } support)
            support.ShowSingleFAQ(section, showInBrowser: true);
        else
            Logger.LogError(nameof(SettingsMenuPanel), $"No support manager found (section : {section})");
    }
}

/// <summary>The context of the settings: going back closes them, shoulder buttons change the page.</summary>
public sealed class SettingsMenuContext(SettingsMenuPanel panel, MenuContext? ownerContext)
    : MenuContext(panel, ownerContext, DEFAULT_FLAGS | ContextFlags.UseTab)
{
    private int _lastTabMove = -2;

    public override void SetupHelpBar() =>
        Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => panel.OnBackButtonClicked();

    /// <summary>Changes the page once per press. Called every frame while the button is held.</summary>
    protected override void _OnTabMove(AxisEventData data)
    {
        bool isHeld = Clock.FrameCount - _lastTabMove <= 1;
        _lastTabMove = Clock.FrameCount;
        data.Use();
        if (!isHeld)
            panel.MoveToPage(next: data.Direction == MoveDirection.Right);
    }
}
