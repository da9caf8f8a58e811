using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A page's name on the bar. Up from there leads to what waits for the player on the open page, wherever it lies.</summary>
public sealed class MainMenuTab : ButtonClassic
{
    public override Selectable? FindSelectableOnUp() => Common.MainMenu.MainMenu.Current?.UIMainMenu?.CurrentPanel?.PreferredSelection ?? base.FindSelectableOnUp();
}
