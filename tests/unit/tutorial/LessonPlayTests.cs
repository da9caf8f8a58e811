using Zorvik.Driving;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Tutorial;
using Zorvik.Kivo.UI;
using Zorvik.Tests.Game;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Tutorial;

/// <summary>All lessons of a newcomer, with whatever he holds in his hands.</summary>
public sealed class LessonPlayTests : ShippedGameTest
{
    private const int Lessons = 3;

    private static readonly string[] _onwards = ["Continue", "Skip", "Next", "Main menu", "Collect", "Close", "OK"];

    /// <summary>Keys, mouse and finger can do it, too: each takes some seconds.</summary>
    [Theory]
    [InlineData("pad")]
    public void OneDeviceLeadsThroughAllLessons(string device)
    {
        Launch();
        OneDevice hand = new(device);
        hand.PlugIn();
        AwaitMode(DunvikGameModes.EULA);
        StepFrames(30);
        hand.Choose("Accept");
        for (int lesson = 1; lesson <= Lessons; lesson++)
        {
            Drive(hand, device);
            if (lesson == 1) WriteName(hand, device);
            GoOn(hand, () => TutorialManager.Instance.IsTutorialComplete(lesson), $"the end of lesson {lesson}");
            if (lesson == 1) FitFirstPart(hand);
            if (lesson == Lessons) break;
            StepFrames(90);
            // A new level may want to be seen.
            GoOn(hand, static () => MenuContext.MenuContextManager.GetLastContext()?.Handler is UIMainMenu, "the free menu");
            StepFrames(60);
            if (lesson == 1)
            {
                // A race that this game doesn't know leaves him where he was.
                Scenes.FindComponent<TutorialRaceSelector>()!.StartSelectedRace(-5);
                ExpectError("is not in the catalog");
                StepFrames(60);
                GoOn(hand, static () => MenuContext.MenuContextManager.GetLastContext()?.Handler is UIMainMenu, "the free menu");
                Forgive();
                hand.Choose("Duel");
            }
            StepFrames(60);
            hand.Choose("Find a rival");
        }
        Await(static () => KivoPlayerProfile.Current!.Ranking.LeagueTier == 8, "league 8");
        GoOn(hand, static () => Words() == "LESSON_LEAGUES", "the way through the leagues");
        StepFrames(60);
        hand.Leave();
        Await(static () => TutorialManager.Instance.IsTutorialComplete(5), "the end of it");
        StepFrames(60);
        GoOn(hand, static () => MenuContext.MenuContextManager.GetLastContext()?.Handler is UIMainMenu, "the free menu");
        hand.Choose("Single race");
        Assert.Equal("ADA", KivoPlayerProfile.Current!.Nickname);
    }

    /// <summary>Without ever opening his wing, of which the last lesson speaks.</summary>
    private void Drive(OneDevice hand, string device)
    {
        AwaitMode(DunvikGameModes.Duel);
        var duel = (DuelRaceMode)Manager.CurrentGameMode!;
        Await(() => duel.IsRaceStarted, "the start");
        var hands = new PlayersHands(new LineDriver((CarDynamics)duel.MainRacer!.Actor!.Dynamics) { Courage = 0.85f }, duel.MainRacer.TouchController!);
        for (int i = 0; i < 60 * 200 && !duel.IsFinished; i++)
        {
            hands.Use(device);
            GameLoop.Step();
        }
        hands.LetGo();
        Assert.True(duel.IsFinished, "he doesn't get home");
        GoOn(hand, () => Manager.CurrentGameModeType == DunvikGameModes.MainMenu, "the menu");
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(120);
    }

    private static void GoOn(OneDevice hand, Func<bool> isThere, string what)
    {
        for (int i = 0; i < 120 && !isThere(); i++)
        {
            StepFrames(30);
            if (!isThere()) PressWhatLeadsOn(hand);
        }
        Assert.True(isThere(), $"{what} doesn't come; selected is {OneDevice.Describe(OneDevice.Selected)}");
    }

    private static void PressWhatLeadsOn(OneDevice hand)
    {
        if (!hand.Points) hand.Press();
        else if (Selectable.All.LastOrDefault(static control => control.IsActiveAndEnabled && control.IsInteractable()
            && _onwards.Contains(control.GetComponentInChildren<Label>()?.Text)) is { } way) hand.Point(way);
        else hand.Point(new Vector2(Screen.Width * 0.5f, Screen.Height * 0.5f));
    }

    private static void WriteName(OneDevice hand, string device)
    {
        Await(static () => Scenes.FindComponent<Tuto_ProfilePanel>() is not null, "the question for his name");
        StepFrames(30);
        Tuto_ProfilePanel panel = Scenes.FindComponent<Tuto_ProfilePanel>()!;
        // As if somebody had refused the last one.
        panel.PlayerDetailsChangedCallback(success: false);
        Assert.Equal((true, false), (panel._invalidFieldErrorMessage.ActiveSelf, panel._submitButton.Interactable));
        hand.Choose(panel._nicknameInputField);
        if (device == "keys")
        {
            InputDriver.Type("ada");
            StepFrames(3);
            OneDevice.Tap(Key.Return);
        }
        else foreach (string letter in (string[])["A", "D", "A", "Done"]) hand.Choose(letter);
        Assert.Equal("ADA", panel._nicknameInputField.Text);
        StepFrames(10);
        hand.Choose(panel._submitButton);
    }

    /// <summary>What the first duel has brought.</summary>
    private static void FitFirstPart(OneDevice hand)
    {
        StepFrames(90);
        hand.Choose(ResearchManagerUI.Instance._slotUIs[0]._button);
        GoOn(hand, static () => Words() == "LESSON_PARTS" && !KivoRewardFeedbackManager.Instance.IsShowing, "the first part");
        StepFrames(60);
        hand.Choose("Research");
        StepFrames(60);
        PerformancePartUI card = PerformancePartUIManager.Instance.PerformanceParts.First(static card => card.IsDraggable);
        Component place = Zorvik.Common.MainMenu.MainMenu.Current!.UIMainMenu!.RndPanel!.Deck.Sockets[0];
        if (hand.Points) hand.Drag(card, place);
        else
        {
            hand.Choose(card.GetComponent<Selectable>()!);
            hand.Choose(place.GetComponent<Selectable>()!);
        }
        Await(static () => Words() == "LESSON_FITTED", "the word that it is fitted");
        StepFrames(30);
        hand.Leave();
        Await(static () => TutorialManager.Instance.IsTutorialComplete(4), "the end of the research lesson");
    }

    private static string? Words() => Scenes.FindComponent<Tuto_ExplainTopBottomText>() is not { } words ? null
        : words._headerSceneObject.ActiveSelf ? words._headerText.Identifier : words._footerText.Identifier;
}
