/*
 * Routes a press of the settings button to the settings panel's own Show, and only logs a warning
 * when the panel reference yields null.
 */
namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Opens the settings, which replace the rest of the menu.</summary>
public sealed class MainMenuOptions : Component
{
    [Authored]
    internal SettingsMenuPanel? _settingsMenuPanel;

    [Authored]
    internal SceneObject _settingsButtonObject = null!;

    public SettingsMenuPanel? SettingsMenuPanel => _settingsMenuPanel.Alive;

    // Bound to the button.
    public void OnSettingsButtonPressed() => ShowSettingsPanel();

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void ShowSettingsPanel()
    {
        if (SettingsMenuPanel is { } settings)
            settings.Show();
        else
            Logger.LogWarning(nameof(MainMenuOptions), "Settings Menu Panel reference missing, Abort!");
    }

    /// <summary>
    /// Activates the button from code, so it doesn't matter whether its object was left inactive
    /// beforehand.
    /// </summary>
    protected override void OnFirstFrame() => _settingsButtonObject.SetActive(true);
}
