/*
 * Adds the help window to the scene and opens its general help.
 */
using Zorvik.Assets.Screens;

namespace Zorvik.Visual;

internal sealed class HelpScreen : GameScreen
{
    public override string Shows => "the help pages of the game";

    protected override void Show() => HelpWindow.Add(Place).OpenGeneral();
}
