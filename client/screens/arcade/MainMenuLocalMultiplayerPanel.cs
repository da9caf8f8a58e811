namespace Zorvik.Brenik.UI;

/// <summary>Lets the players choose between a single race and a championship.</summary>
public sealed class MainMenuLocalMultiplayerPanel : MainMenuPanel
{
    [Authored]
    internal EngineEvent _onCategoryChosen = new();

    // Bound to the buttons.

    public void OnArcadeButtonPressed() => Choose(UIMainMenu.MultiplayerCategory.Arcade);

    public void OnChampionshipButtonPressed() => Choose(UIMainMenu.MultiplayerCategory.Championship);

    private void Choose(UIMainMenu.MultiplayerCategory category)
    {
        if (ParentMenu is not { } menu)
            return;
        menu.CurrentMultiplayerCategory = category;
        _onCategoryChosen.Invoke();
    }
}
