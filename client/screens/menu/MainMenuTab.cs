using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A page's button on the navigation bar. Moving up selects the preferred control of the open page.</summary>
public sealed class MainMenuTab : ButtonClassic
{
    public override Selectable? FindSelectableOnUp() =>
        Common.MainMenu.MainMenu.Current?.UIMainMenu?.CurrentPanel?.PreferredSelection ?? base.FindSelectableOnUp();
}
