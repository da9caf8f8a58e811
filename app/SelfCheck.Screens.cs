using MessageBoard;
using Purchase;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Single.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Transition.UI;
using Zorvik.Localization;
using Zorvik.UI;
using static GameManager;

namespace Kivo;

// Checks the menus: from a race to the main menu, and back into a race.
internal static partial class SelfCheck
{
    private static void VisitScreens()
    {
        Try("the pause menu leads to the settings", () =>
        {
            InputDriver.Tap(Key.Escape);
            Await("the pause menu", () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled());
            Press("PAUSE_PARAMETERS");
            Await("the settings", () => Find("OPTIONS_SPEED_UNIT") is not null);
            InputDriver.Tap(Key.DownArrow);
            RunFor(0.5);
            SaveScreenshot("settings");
        });
        Try("a click and keys switch to full screen, and clicks still hit the buttons", FillScreen);
        Try("the language changes immediately", () =>
        {
            DropDown languages = Scenes.FindComponent<LanguageChoice>()!.GetComponent<DropDown>()!;
            languages.Value = 2;
            SaveScreenshot("german");
            languages.Value = 0;
        });
        Try("a key can be reassigned, and drives the car", ChangeKeys);
        Try("the main menu shows the circuits", () =>
        {
            Press("PAUSE_MAIN_MENU");
            AwaitMode(DunvikGameModes.MainMenu);
            Await("the player's car", () => Scenes.FindComponent<MainMenuPlayerGarage>() is { CurrentActor: not null });
            RunFor(1.2);
            SaveScreenshot("main-menu");
            Press("COMMON_GAME_MODE_SINGLE");
            RunFor(0.3);
            while (!Scenes.FindComponents<Label>().Exists(static label => label.Text == "Port Lanterne"))
                Scenes.FindComponent<SinglePlayerMenuPanel>()!.TracksToggle.ActivateNextState(1);
            RunFor(0.5);
            LanguageManager.Instance.ChangeLanguage("ger", save: false);
            SaveScreenshot("main-menu-german");
            Press("PAUSE_PARAMETERS");
            RunFor(0.3);
            SaveScreenshot("main-menu-settings");
            InputDriver.Tap(Key.Escape);
            Await("the circuits again", () => Scenes.FindComponent<SinglePlayerMenuPanel>() is not null);
        });
        Try("Escape in the main menu asks whether to quit", () =>
        {
            QuitGamePopup question = Scenes.FindComponent<QuitGamePopup>()!;
            // Move the player out of the tutorial league, because the Escape key doesn't open the question there.
            KivoPlayerProfile.Current!.Ranking.LeagueTier = KivoConstants.TUTORIAL_LEAGUE - 1;
            InputDriver.Tap(Key.Escape);
            Await("the question", () => question.IsOpen);
            RunFor(0.3);
            SaveScreenshot("quit");
            InputDriver.Tap(Key.Escape);
            Await("its end", () => !question.IsOpen);
        });
        Try("every dialog about purchases is readable", () =>
        {
            (string, string)[] replacements =
            [
                ("%%price%%", "1200"),
                ("%%count%%", "1"),
                ("%%jobName%%", "Rear wing"),
                ("%%details%%", "Rear wing"),
                ("%%currencyType%%", ""),
            ];
            foreach (string name in PurchaseHelper.ConfirmDialogNames.Values)
            {
                ConfirmDialogData question = ConfirmDialogManager.Instance.QueueDialog(
                    name,
                    null,
                    removeCloseButton: false,
                    removeDefaultButton: false,
                    shouldCloseMessageBoardAfterClick: true
                )!;
                foreach (DialogTextPart part in Enum.GetValues<DialogTextPart>())
                {
                    foreach ((string gap, string text) in replacements)
                        question.AddReplacementString(part, gap, text);
                }
                Await("the question", static () => Scenes.FindComponent<UIMessageBoard>() is not null);
                RunFor(0.3);
                SaveScreenshot(name.ToLowerInvariant().Replace('_', '-'));
                ConfirmDialogManager.Instance.DiscardDialog(question.Dialog);
                Await("its end", static () =>
                    !ConfirmDialogManager.Instance.HaveCurrentMessage && Scenes.FindComponent<UIMessageBoard>() is null
                );
            }
        });
        Try("the loading screen shows the race", () =>
        {
            Press("MENU_RACE");
            Await("the image of the race", () =>
                Scenes.FindComponent<KivoSingleTransitionContent>() is not null && Scenes.FindObject("Cover") is null
            );
            SaveScreenshot("race-loading");
            AwaitMode(DunvikGameModes.Single);
            LanguageManager.Instance.ChangeLanguage("eng", save: false);
        });
        Try("the race is on the selected circuit", () =>
        {
            if (Scenes.FindObject("PortLanterne") is null)
                throw new InvalidOperationException("The wrong circuit was loaded");
        });
        Race();
        bool isClosed = false;
        Try("giving up leads back to the menu", () =>
        {
            // The message must wait until the race is over.
            FullscreenMessageManager.Instance.DisplayMessage(
                new UserMessage(
                    FullscreenMessageManager.MessageType.UserMessage,
                    new UserMessageContainer("MESSAGE_TITLE", "MESSAGE_BODY", "", "MESSAGE_OPEN", "https://www.kivo.invalid/news"),
                    null
                ),
                () => isClosed = true
            );
            InputDriver.Tap(Key.Escape);
            Await("the pause menu", () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled());
            if (Scenes.FindComponent<UserMessageContent>() is not null)
                throw new InvalidOperationException("A message covers the race");
            Press("PAUSE_GIVE_UP");
            AwaitMode(DunvikGameModes.MainMenu);
        });
        Try("a message covers the screen until it is closed", () =>
        {
            Await("the message", () => Scenes.FindComponent<UserMessageContent>() is not null);
            RunFor(0.5);
            SaveScreenshot("message");
            InputDriver.Tap(Key.Escape);
            Await("its end", () => isClosed);
        });
    }

    private static void ChangeKeys()
    {
        Press("CONTROLS_TITLE");
        Await("the controls", () => Scenes.FindComponent<ControlCell>() is not null);
        RunFor(0.3);
        ControlCell throttle = Scenes.FindComponents<ControlCell>().Find(static cell => cell.Action == InputActionType.Accel)!;
        Press(throttle.SceneObject);
        Step();
        Step();
        SaveScreenshot("controls");
        InputDriver.Tap(Key.Z);
        Step();
        if (ControlBindings.GetKey(InputActionType.Accel, 0) != Key.Z)
            throw new InvalidOperationException("The key wasn't assigned");
        Step();
        InputDriver.Tap(Key.Escape);
        Await("the settings again", () => Find("OPTIONS_SPEED_UNIT") is not null);
        InputDriver.Tap(Key.Escape);
        Await("the pause menu again", () => Find("PAUSE_MAIN_MENU") is not null);
        InputDriver.Tap(Key.Escape);
        Await("the race", IsDriving);
        Zorvik.Vehicle.Dynamics car = ((IRaceMode)GameManager.Instance.CurrentGameMode!).MainRacer!.Actor!.Dynamics;
        float speed = car.LongitudinalVelocity;
        InputDriver.Press(Key.Z);
        Await("more speed", () => car.LongitudinalVelocity > speed + 1f);
        InputDriver.Release(Key.Z);
        ControlBindings.Reset();
        InputDriver.Tap(Key.Escape);
        Await("the pause menu", () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled());
    }

    /// <summary>Waits for the button with this text key and clicks it.</summary>
    private static void Press(string text)
    {
        Await(text, () => Find(text) is not null);
        Press(Find(text)!.GetComponentInParent<Button>()!.SceneObject);
    }

    private static LocalizedRichText? Find(string text) =>
        Scenes.FindComponents<LocalizedRichText>().Find(label => label.Identifier == text);
}
