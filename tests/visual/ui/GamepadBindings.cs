/*
 * Shows the gamepad panel with its button functions. Prepare adds the panel before the gamepad is
 * plugged in, and Begin later opens the bindings and hides the disconnected notice.
 */
using Zorvik.Assets.Screens;
using Zorvik.Kivo.Tools;

namespace Zorvik.Visual;

internal sealed class GamepadBindings : GamepadScreen
{
    public override string Shows => "the functions of the gamepad buttons, as shown during a race";

    protected override void Prepare() => GamepadPanel.AddTo(Place);

    protected override void Begin()
    {
        GamepadConnectionUI.Instance.ShowBindings();
        GamepadConnectionUI.Instance.Container.SetActive(true);
        GamepadConnectionUI.Instance.DisconnectedGamepagGo.SetActive(false);
    }
}
