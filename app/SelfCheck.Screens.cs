using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Transition.UI;
using Zorvik.Localization;
using Zorvik.UI;
using static GameManager;

namespace Kivo;

// From the car into the menus, and back into a race.
internal static partial class SelfCheck
{
    private static void VisitScreens()
    {
        Try("the settings lie in the pause menu", () =>
        {
            InputDriver.Tap(Key.Escape);
            Await("the pause menu", () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled());
            Press("PAUSE_PARAMETERS");
            Await("the settings", () => Find("OPTIONS_SPEED_UNIT") is not null);
            RunFor(0.5);
            Keep("settings");
            InputDriver.Tap(Key.Escape);
            Await("the pause menu again", () => Find("PAUSE_MAIN_MENU") is not null);
        });
        Try("the main menu shows the circuits", () =>
        {
            Press("PAUSE_MAIN_MENU");
            AwaitMode(DunvikGameModes.MainMenu);
            Keep("main-menu");
            Scenes.FindComponent<SinglePlayerMenuPanel>()!.ShowNext();
            RunFor(0.5);
            LanguageManager.Instance.ChangeLanguage("ger", save: false);
            Keep("main-menu-german");
        });
        Try("the race that loads is shown", () =>
        {
            Press("MENU_RACE");
            Await("the race's picture", () => Scenes.FindComponent<KivoSingleTransitionContent>() is not null
                && Scenes.FindObject("Cover") is null);
            Keep("race-loading");
            AwaitMode(DunvikGameModes.RaceDebug);
            LanguageManager.Instance.ChangeLanguage("eng", save: false);
        });
        Try("a message covers the screen until it is closed", () =>
        {
            bool isClosed = false;
            FullscreenMessageManager.Instance.DisplayMessage(new UserMessage(FullscreenMessageManager.MessageType.UserMessage,
                new UserMessageContainer("MESSAGE_TITLE", "MESSAGE_BODY", "", "MESSAGE_OPEN", "https://www.kivo.invalid/news"), null),
                () => isClosed = true);
            Await("the message", () => Scenes.FindComponent<UserMessageContent>() is not null);
            RunFor(0.5);
            Keep("message");
            InputDriver.Tap(Key.Escape);
            Await("its end", () => isClosed);
        });
    }

    /// <summary>Clicks the button that says this text.</summary>
    private static void Press(string text) => Press(Find(text)!.GetComponentInParent<Button>()!.SceneObject);

    private static LocalizedLabel? Find(string text) => Scenes.FindComponents<LocalizedLabel>().Find(label => label.Identifier == text);
}
