using Zorvik.Assets.Screens;

namespace Zorvik.Visual;

internal sealed class HelpScreen : GameScreen
{
    public override string Shows => "the help that players read within the game";

    protected override void Show() => HelpWindow.Add(Place).OpenGeneral();
}
