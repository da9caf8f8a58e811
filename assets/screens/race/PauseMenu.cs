using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Lies over a race that waits.</summary>
internal sealed class PauseMenu : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        UIResumeLogic countdown = Countdown();
        UIGameParametersMenu parameters = SettingsMenu.Make();
        UIPauseMenu menu = Menu();
        (menu._resumeLogicTemplate, menu._gameParametersMenuTemplate) = (countdown, parameters);
        content.Bundle("GUI/Templates/Common/Pause/PauseMenuBundle", menu.SceneObject, countdown.SceneObject, parameters.SceneObject);
    }

    private static UIPauseMenu Menu()
    {
        UIPauseMenu menu = SideMenu.Make<UIPauseMenu>("Pause", "PAUSE_TITLE", 340f);
        menu._controlsMenu = ControlsMenu.AddLoader(menu);
        VerticalLayout column = SideMenu.AddColumn(menu);
        SideMenu.AddButton(column, "PAUSE_RESUME", menu.Resume, isMain: true);
        SideMenu.AddButton(column, "PAUSE_RETRY", menu.Retry);
        SideMenu.AddButton(column, "CONTROLS_TITLE", menu.ShowControls);
        SideMenu.AddButton(column, "PAUSE_PARAMETERS", menu.ShowGameParameters);
        SideMenu.AddButton(column, "PAUSE_MAIN_MENU", menu.GoToMainMenu);
        SideMenu.AddButton(column, "COMMON_QUIT", menu.QuitGame);
        return menu;
    }

    /// <summary>A large number in the middle, over the waiting race.</summary>
    private static UIResumeLogic Countdown()
    {
        UiRect root = UiKit.Root("Countdown");
        var countdown = root.SceneObject.AddComponent<UIResumeLogic>();
        (countdown._defaultBehaviourOnEnable, countdown._contextLess) = (MenuEnableBehaviour.Hide, true);
        countdown._counter = UiKit.Text(root, new TypeStyle(UiStyle.Display, 300f), "", UiStyle.Text, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 40f, 500f, 340f);
        countdown._counter.SceneObject.AddComponent<Shadow>().EffectDistance = new Vector2(8f, -8f);
        return countdown;
    }
}
