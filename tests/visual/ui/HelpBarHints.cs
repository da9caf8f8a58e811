/*
 * Shows the assist settings together with the shipped help bar, to check the button hints for a
 * gamepad. Prepare opens the settings page; Begin adds the bar, sets its type and presses the
 * north button.
 */
using Zorvik.Assets.Screens;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;
using static HelpBarSettings;

namespace Zorvik.Visual;

internal sealed class HelpBarHints : GamepadScreen
{
    public override string Shows => "hints and tabs with the buttons of the connected gamepad";

    protected override void Prepare()
    {
        SettingsMenuPanel settings = SettingsPages.Make(null!, out _);
        settings.Transform.SetParent(Place, keepWorldPlace: false);
        settings.SceneObject.SetActive(true);
        settings.ShowPanel(SettingsMenuCategory.AssistTab);
    }

    protected override void Begin()
    {
        // The shipped bar is looked up by its path in lower case.
        UIHelpBar bar = EngineObject
            .Clone(LoadShipped<SceneObject>(BundlePaths.HelpBar.ToLowerInvariant()), Place)
            .GetComponent<UIHelpBar>()!;
        bar.SetHelpBarType(HelpBarType.LeagueMyLeaguePanel);
        InputDriver.Press(1, SDL.SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH);
    }
}
