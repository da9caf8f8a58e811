using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Opens the settings, in the place of everything else.</summary>
public sealed class MainMenuOptions : Component
{
    [Authored(Optional = true)] internal UIGameParametersMenu? _settingsMenuPanel;
    [Authored] internal UIMainMenu _mainMenu = null!;
    [Authored] internal SceneObject _settingsButtonObject = null!;

    public UIGameParametersMenu? SettingsMenuPanel => _settingsMenuPanel != null ? _settingsMenuPanel : null;

    // Bound to the button.
    public void OnSettingsButtonPressed() => ShowSettingsPanel();

    public void Show() => SceneObject.SetActive(true);
    public void Hide() => SceneObject.SetActive(false);

    public void ShowSettingsPanel()
    {
        if (SettingsMenuPanel is not { } settings)
        {
            Logger.LogWarning(nameof(MainMenuOptions), "Settings Menu Panel reference missing, Abort!");
            return;
        }
        ShowMenu(false);
        settings.SubMenuHid += OnSettingsClosed;
        settings.Show(null);
        MenuContext.MenuContextManager.PushContext(new GameParametersUIMenuContext(settings, _mainMenu.MenuContext));
    }

    protected override void OnFirstFrame() => _settingsButtonObject.SetActive(true);

    private void OnSettingsClosed(ISubMenu settings)
    {
        settings.SubMenuHid -= OnSettingsClosed;
        if (_mainMenu != null) ShowMenu(true);
    }

    /// <summary>Out of sight everything stays as it is.</summary>
    private void ShowMenu(bool isShown)
    {
        if (_mainMenu.CanvasGroup is { } group) (group.Alpha, group.BlocksRays) = (isShown ? 1f : 0f, isShown);
    }
}
