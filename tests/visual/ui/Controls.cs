/*
 * Clones the shipped desktop controls menu into the scene and opens it with null as the argument
 * of Show.
 */
using Zorvik.UI;

namespace Zorvik.Visual;

internal sealed class Controls : GameScreen
{
    public override string Shows => "the keys and gamepad buttons, which can be changed";

    protected override void Show()
    {
        SceneObject menu = EngineObject.Clone(LoadShipped<SceneObject>("gui/templates/common/controls/controlsmenudesktop"), Place);
        menu.GetComponent<UIControlsMenu_desktop>()!.Show(null);
    }
}
