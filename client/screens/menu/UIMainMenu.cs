using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The screen between the races. One of its panels is open at a time.</summary>
public sealed class UIMainMenu : BaseUIHandler
{
    [Authored] internal MainMenuPanel _initialPanel = null!;
    [Authored(Optional = true)] internal UIGameParametersMenu? _settings;

    private MainMenuPanel? _currentPanel;

    public void ShowInitialPanel() => ShowMenuPanel(_initialPanel);

    // Bound to the button.
    public void ShowSettings()
    {
        if (_currentPanel == null || _settings == null) return;
        _settings!.Show(_currentPanel);
        MenuContextContainer.Instance.MenuContextManager.PushContext(
            new GameParametersUIMenuContext(_settings, _currentPanel!.MenuContext));
    }

    public void ShowMenuPanel(MainMenuPanel panel)
    {
        if (_currentPanel != null) _currentPanel!.Hide();
        _currentPanel = panel;
        panel.InitializePanel(this);
        panel.Show();
        MenuContextContainer.Instance.MenuContextManager.PushContext(new MenuContext(panel, MenuContext, MenuContext.ContextFlags.None));
    }
}

/// <summary>One subject of the main menu.</summary>
public abstract class MainMenuPanel : BaseUIHandler
{
    public UIMainMenu? ParentMenu { get; set; }

    public virtual void InitializePanel(UIMainMenu parentMenu) => ParentMenu = parentMenu;

    public void Show() => SceneObject.SetActive(true);

    public void Hide()
    {
        MenuContext?.Leave();
        SceneObject.SetActive(false);
    }
}
