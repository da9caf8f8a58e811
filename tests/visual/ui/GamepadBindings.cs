using Zorvik.Assets.Screens;
using Zorvik.Kivo.Tools;

namespace Zorvik.Visual;

internal sealed class GamepadBindings : GamepadScreen
{
    public override string Shows => "What the buttons of a gamepad do, as a race shows it beside the road";

    protected override void Prepare() => GamepadPanel.AddTo(Place);

    protected override void Begin()
    {
        GamepadConnectionUI.Instance.ShowBindings();
        GamepadConnectionUI.Instance.Container.SetActive(true);
        GamepadConnectionUI.Instance.DisconnectedGamepagGo.SetActive(false);
    }
}
