using Zorvik.Inputs;
using Zorvik.UI;
using static HelpBarSettings;

namespace Zorvik.Visual;

internal sealed class HelpBarHints : GamepadScreen
{
    public override string Shows => "The hints at a corner of the screen, with the buttons of the gamepad in use";

    protected override void Begin()
    {
        UIHelpBar bar = EngineObject.Clone(LoadShipped<SceneObject>(BundlePaths.HelpBar.ToLowerInvariant()), Place).GetComponent<UIHelpBar>()!;
        bar.SetHelpBarType(HelpBarType.LeagueMyLeaguePanel);
        InputDriver.Press(1, SDL.SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH);
    }
}
