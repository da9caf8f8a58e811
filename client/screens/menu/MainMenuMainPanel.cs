using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Home: the way into a duel.</summary>
public sealed class MainMenuMainPanel : MainMenuPanel
{
    [Authored] internal SceneObject _playDuelButton = null!;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        parentMenu.ShowDefaultWidgets();
        parentMenu.SetCameraInitialPosition(false);
    }

    public override void Show()
    {
        base.Show();
        ParentMenu?.ShowResearchSlots();
    }

    public override void Hide()
    {
        base.Hide();
        ParentMenu?.HideResearchSlots();
    }

    // Bound to the button.
    public void OnPlayDuelButtonPressed() => ParentMenu?.StartDuel();
}
