using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Lies over a race that waits.</summary>
internal sealed class PauseMenu : ContentPiece, IScreenTexts
{
    public static GameText[] Texts => [new("PAUSE_GIVE_UP", "Give up", "Abandonner", "Aufgeben", "Abandonar", "Abbandona")];

    public override void Build(ContentOutput content)
    {
        UIResumeLogic countdown = Countdown();
        UIGameParametersMenu parameters = SettingsMenu.Make();
        UIPauseMenu menu = Menu();
        (menu._resumeLogicTemplate, menu._gameParametersMenuTemplate) = (countdown, parameters);
        content.Bundle(BundlePaths.PauseMenu, menu.SceneObject, countdown.SceneObject, parameters.SceneObject);
    }

    private static UIPauseMenu Menu()
    {
        var menu = UiKit.Root<UIPauseMenu>("Pause");
        menu._controlsMenu = ControlsMenu.AddLoader(menu);
        var side = new SideFrame(menu, "PAUSE_TITLE");
        side.Button("PAUSE_RESUME", menu.Resume, isMain: true);
        menu._buttonRetry = side.Button("PAUSE_RETRY", menu.Retry);
        side.Button("CONTROLS_TITLE", menu.ShowControls);
        side.Button("PAUSE_PARAMETERS", menu.ShowGameParameters);
        menu._buttonGiveUp = side.Button("PAUSE_GIVE_UP", menu.GiveUp);
        menu._buttonTitleScreen = side.Button("PAUSE_MAIN_MENU", menu.GoToMainMenu);
        side.Button("COMMON_QUIT", menu.QuitGame);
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
