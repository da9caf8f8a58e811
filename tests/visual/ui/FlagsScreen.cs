/*
 * Adds the flags page to Place and fills it straight away.
 */
using Zorvik.Assets.Screens;
using Zorvik.UI;

namespace Zorvik.Visual;

internal sealed class FlagsScreen : GameScreen
{
    public override string Shows => "the countries by continent";

    protected override void Show() => FlagsPage.Add(Place).InitializePanel();
}
