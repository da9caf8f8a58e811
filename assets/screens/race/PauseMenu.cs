using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The menu above a paused race.</summary>
internal sealed class PauseMenu : ContentPiece, IScreenTexts
{
    public static GameText[] Texts =>
        [
            new("PAUSE_QUIT_GAME", "Quit game", "Quitter le jeu", "Spiel beenden", "Salir del juego", "Esci dal gioco"),
            new(
                "PAUSE_RACE_GOES_ON",
                "The race goes on!",
                "La course continue !",
                "Das Rennen läuft weiter!",
                "¡La carrera sigue!",
                "La gara continua!"
            ),
            new("PAUSE_DEALER", "Car dealer", "Concessionnaire", "Autohändler", "Concesionario", "Concessionario"),
            new("PAUSE_GIVE_UP", "Retire", "Abandonner", "Aufgeben", "Abandonar", "Abbandona"),
            new(
                "PAUSE_COMPETE",
                "Compete: %%price%%",
                "Concourir : %%price%%",
                "Antreten: %%price%%",
                "Competir: %%price%%",
                "Gareggia: %%price%%"
            ),
        ];

    public override void Build(ContentOutput content)
    {
        UIResumeLogic countdown = Countdown();
        IUIAssistancesMenu aids = AidsPage.MakeScreen();
        UIGameParametersMenu parameters = SettingsMenu.Make(aids, content);
        UIPauseMenu menu = Menu();
        menu._resumeLogicTemplate = countdown;
        menu._gameParametersMenuTemplate = parameters;
        menu._assistancesMenuTemplate = aids;
        content.Bundle(BundlePaths.PauseMenu, menu.SceneObject, countdown.SceneObject, parameters.SceneObject, aids.SceneObject);
    }

    private static UIPauseMenu Menu()
    {
        var menu = UiKit.Root<UIPauseMenu>("Pause");
        menu._controlsMenu = ControlsMenu.AddLoader(menu);
        var side = new SideFrame(menu, "PAUSE_TITLE");
        menu._raceContinuesText = UiKit
            .Text(side.Column, UiStyle.Heading, "", UiStyle.Gold)
            .Sized(SideFrame.Width, 60f)
            .WithText("PAUSE_RACE_GOES_ON")
            .SceneObject;
        menu._buttonResume = side.Button("PAUSE_RESUME", menu.Resume, isMain: true);
        menu._buttonRetry = side.Button("PAUSE_RETRY", menu.ConfirmRetry);
        menu._buttonCompete = side.Button("PAUSE_COMPETE", menu.Compete);
        menu._buttonControls = side.Button("CONTROLS_TITLE", menu.ShowControlsMenu);
        menu._buttonAssistances = side.Button("OPTIONS_AIDS", menu.ShowAssistancesMenu);
        menu._buttonParameters = side.Button("PAUSE_PARAMETERS", menu.ShowGameParametersMenu);
        menu._buttonGiveUp = side.Button("PAUSE_GIVE_UP", menu.ConfirmGiveUp);
        menu._buttonMainMenu = side.Button("PAUSE_MAIN_MENU", menu.GoToMainMenu);
        menu._buttonTitleScreen = side.Button("PAUSE_MAIN_MENU", menu.GoToTitleScreen);
        side.Button("PAUSE_QUIT_GAME", menu.QuitGame);
        return menu;
    }

    /// <summary>
    /// Creates the countdown before a paused race resumes. It shows how the player held the pedals and the device before the pause.
    /// </summary>
    private static UIResumeLogic Countdown()
    {
        UiRect root = UiKit.Root("Countdown");
        var countdown = root.SceneObject.AddComponent<UIResumeLogic>();
        countdown._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        countdown._contextLess = true;
        countdown._steeringHelper = Tilt(root);
        countdown._counter = UiKit
            .Text(root, new TypeStyle(UiStyle.Display, 300f), "", UiStyle.Text, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 40f, 500f, 340f);
        countdown._counter.SceneObject.AddComponent<Shadow>().EffectDistance = new Vector2(8f, -8f);
        countdown._centerBrakeIcon = Pedal(root, UiAnchor.BottomCenter, 0f, "Brake");
        countdown._leftBrakeIcon = Pedal(root, UiAnchor.BottomLeft, 240f, "Left brake");
        countdown._acceleratorIcon = Pedal(root, UiAnchor.BottomRight, -240f, "Accelerator");
        return countdown;
    }

    /// <summary>Adds a frame that is upright while the device has the same tilt as before the pause.</summary>
    private static UISteeringPositionHelper Tilt(Component root)
    {
        UiRect turning = UiKit.Box(root, "Tilt").At(UiAnchor.MiddleCenter, 0f, 40f, 900f, 480f);
        var helper = turning.SceneObject.AddComponent<UISteeringPositionHelper>();
        helper._frame = UiKit.Shape(turning, UiShapes.Outline, Color.White, "Frame").Fill();
        return helper;
    }

    private static Image Pedal(Component root, UiAnchor anchor, float x, string name) =>
        UiKit.Shape(root, UiShapes.Pedal, Color.White, name).At(anchor, x, 90f, 130f, 180f);
}
