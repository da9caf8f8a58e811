/*
 * Opens the settings menu at a given category, and the driving aids in the pause menu.
 * SettingsPage.Show prepares the language, makes the panel, moves it under Place and shows the
 * category from the constructor. It then calls Adjust, which subclasses override to change the
 * open page. AidsInARace goes another way and clones the pause menu from the shipped assets.
 */
using Zorvik.Assets.Screens;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>A page of the main menu's settings.</summary>
public abstract class SettingsPage(SettingsMenuCategory category) : GameScreen
{
    protected override void Show()
    {
        LanguageManager.Instance.PrepareLanguage();
        // The variable replaces the language for this run only, as nothing is saved. This happens
        // before the panel is made, so that its texts appear in the chosen language.
        if (Environment.GetEnvironmentVariable("LOOK_LANGUAGE") is { } language)
            LanguageManager.Instance.ChangeLanguage(language, save: false);
        SettingsMenuPanel panel = SettingsPages.Make(null!, out _);
        panel.Transform.SetParent(Place, keepWorldPlace: false);
        panel.SceneObject.SetActive(true);
        panel.ShowPanel(category);
        // Runs after ShowPanel, so that opening the page can't undo the changes.
        Adjust(panel);
    }

    protected virtual void Adjust(SettingsMenuPanel panel) { }
}

internal sealed class SettingsControls() : SettingsPage(SettingsMenuCategory.ControlTab)
{
    public override string Shows => "settings: keys and buttons";
}

internal sealed class SettingsTouch() : SettingsPage(SettingsMenuCategory.ControlTab)
{
    public override string Shows => "settings: touch controls";

    protected override void Adjust(SettingsMenuPanel panel)
    {
        var hands = panel.GetComponentInChildren<Inputs.TouchAvailableActivator>()!;
        // Reports touch input by calling the handler directly. The component is then disabled so
        // that it doesn't switch back to the device in use.
        hands.OnTouchActiveChanged(true);
        hands.Enabled = false;
    }
}

internal sealed class SettingsAids() : SettingsPage(SettingsMenuCategory.AssistTab)
{
    public override string Shows => "settings: driving aids, individually adjusted";

    /// <summary>
    /// Moving the common slider to 0 puts the page into the state with individual aids.
    /// </summary>
    protected override void Adjust(SettingsMenuPanel panel) =>
        panel.GetComponentInChildren<KivoUIAssistanceMenu>()!._unifiedAssistSlider!.Slider.Value = 0f;
}

internal sealed class SettingsPreferences() : SettingsPage(SettingsMenuCategory.PreferencesTab)
{
    public override string Shows => "settings: sound and graphics";
}

internal sealed class SettingsLanguages() : SettingsPage(SettingsMenuCategory.LanguageTab)
{
    public override string Shows => "settings: languages";
}

internal sealed class AidsInARace : GameScreen
{
    public override string Shows => "the driving aids in the pause menu";

    protected override void Show()
    {
        SceneObject pause = EngineObject.Clone(LoadShipped<SceneObject>("gui/templates/common/pause/pausemenubundle"), Place);
        // The page with the aids belongs to the pause menu, so the menu has to be open first.
        pause.GetComponent<UIPauseMenu>()!.Show();
        pause.GetComponent<UIPauseMenu>()!.ShowAssistancesMenu();
    }
}
