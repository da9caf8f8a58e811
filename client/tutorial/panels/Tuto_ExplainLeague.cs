using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Explains what duels are for and what better leagues bring. Leads to the next duel.</summary>
public sealed class Tuto_ExplainLeague : TutorialCustomPanel
{
    [Authored]
    internal SceneObject explainDuelPanel = null!;

    [Authored]
    internal SceneObject newContentPanel = null!;

    private static UIMainMenu? Menu => Common.MainMenu.MainMenu.Current?.UIMainMenu;

    public override void Show()
    {
        base.Show();
        ShowPage(isFirst: true);
        Clear(Menu);
    }

    // Bound to the buttons.

    public void OnNextButtonPressed() => ShowPage(isFirst: false);

    public void OnValidateButtonPressed()
    {
        ValidateAction();
        Menu?.StartDuel();
    }

    /// <summary>Hides the parts of the main menu around the tutorial panel.</summary>
    internal static void Clear(UIMainMenu? menu)
    {
        if (menu is null)
            return;
        menu.HideHeader();
        menu.HideNavigator();
        menu.HideResearchSlots();
        menu.InitialPanel.SceneObject.SetActive(false);
    }

    private void ShowPage(bool isFirst)
    {
        explainDuelPanel.SetActive(isFirst);
        newContentPanel.SetActive(!isFirst);
    }
}
