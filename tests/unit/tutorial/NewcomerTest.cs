using Transitions;
using Zorvik.Driving;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.TargetingMessage.UI;
using Zorvik.Kivo.Tutorial;
using Zorvik.Kivo.UI;
using Zorvik.Tests.Game;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Tutorial;

/// <summary>The base of tests in which a new player plays the game with one input device.</summary>
public abstract class NewcomerTest : ShippedGameTest
{
    private const int Lessons = 3;

    private static readonly string[] _continueTexts = ["Continue", "Skip", "Next", "Main menu", "Collect", "Close", "OK"];

    private string _device = "";

    /// <summary>Whether the player presses Enter once a second after each race, until the menu is shown.</summary>
    private bool _pressesConstantly;

    protected OneDevice Hand { get; private set; } = null!;

    /// <summary>Starts the game and accepts the terms of use.</summary>
    /// <param name="device">The input device. "twice" and "always" mean keys that are pressed twice or constantly.</param>
    protected void Begin(string device)
    {
        _pressesConstantly = device == "always";
        _device = device is "twice" or "always" ? "keys" : device;
        Hand = new(_device) { DoublesPresses = device == "twice" };
        Launch();
        Hand.PlugIn();
        AwaitMode(DunvikGameModes.EULA);
        StepFrames(30);
        Hand.Choose("Accept");
    }

    /// <summary>Starts the game again, with everything that the player has.</summary>
    protected void Resume()
    {
        Launch();
        Hand.PlugIn();
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(120);
        ContinueToMenu();
    }

    /// <summary>Plays all lessons. Afterwards, the menu is shown and the player has left the beginners' league.</summary>
    /// <param name="research">The lesson after which the first blueprint is opened.</param>
    protected void FinishLessons(int research = 1)
    {
        for (int lesson = 1; lesson <= Lessons; lesson++)
        {
            string? words = null;
            // The last lesson explains how to open the rear wing (DRS). Its text must disappear even if the player never opens the wing.
            Duel(courage: 0.85f, () =>
            {
                words = Words() ?? (words is "LESSON_WING" or "none" ? "none" : null);
                return false;
            });
            if (lesson == Lessons)
                Assert.Equal("none", words);
            if (lesson == 1)
                WriteName();
            ContinueUntil(() => TutorialManager.Instance.IsTutorialComplete(lesson), $"the end of lesson {lesson}");
            if (lesson == research)
                FitFirstPart();
            if (lesson == Lessons)
                break;
            StepFrames(90);
            if (lesson == 2)
                ImproveFirstPart();
            // A window with the player's new level may be shown first.
            ContinueToMenu();
            StepFrames(60);
            if (lesson == 1)
                Hand.Choose("Duel");
            StepFrames(60);
            Hand.Choose("Find a rival");
            Await(
                static () =>
                    Scenes.FindComponent<UITransitionMenu>() is { SceneObject.ActiveInHierarchy: true }
                    && FadeManager.Instance._fullScreenQuad.Color.A == 0f,
                "the loading screen"
            );
        }
        Await(static () => KivoPlayerProfile.Current!.Ranking.LeagueTier == 8, "league 8");
        ContinueUntil(static () => Words() == "LESSON_LEAGUES", "the league lesson");
        StepFrames(60);
        Hand.GoBack();
        Await(static () => TutorialManager.Instance.IsTutorialComplete(5), "the end of it");
        StepFrames(60);
        ContinueToMenu();
    }

    /// <summary>Plays a duel, from the search for a rival until the return to the menu.</summary>
    protected void Duel(float courage, Func<bool>? isEnough = null)
    {
        AwaitServiceMessage(() => Manager.CurrentGameModeType == DunvikGameModes.Duel, "a rival");
        AwaitMode(DunvikGameModes.Duel);
        Drive(courage, isEnough: isEnough);
        ContinueUntil(() => Manager.CurrentGameModeType == DunvikGameModes.MainMenu, "the menu");
        ReturnToMenu();
    }

    /// <summary>Returns from a race to the menu. Checks that no search for a rival has started there.</summary>
    protected void ReturnToMenu()
    {
        if (_pressesConstantly)
            AssertNothingPaid(PressConstantly);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(120);
        Assert.IsNotType<MainMenuMatchMakerPanel>(Scenes.FindComponent<UIMainMenu>()!.CurrentPanel);
    }

    /// <summary>Drives to the end of the loaded race.</summary>
    /// <param name="isSteady">Whether to drive without the inaccuracies of a device.</param>
    /// <param name="isEnough">Ends the drive earlier when it returns true.</param>
    protected void Drive(float courage, bool isSteady = false, Func<bool>? isEnough = null)
    {
        var race = (IRaceMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        var car = (CarDynamics)race.MainRacer!.Actor!.Dynamics;
        var driver = new LineDriver(car) { SpeedShare = courage };
        var hands = new PlayersHands(driver, race.MainRacer.TouchController!);
        if (isSteady)
            car.Inputs = driver;
        bool IsOver() => race.IsFinished || isEnough?.Invoke() == true;
        for (int i = 0; i < 60 * 300 && !IsOver(); i++)
        {
            if (isSteady)
                driver.UpdateInputs();
            else
                hands.Use(_device);
            GameLoop.Step();
        }
        hands.ReleaseAll();
        Assert.True(IsOver(), "the race doesn't lead back to the menu");
    }

    /// <summary>Closes all windows that open by themselves, up to the menu. This must cost nothing.</summary>
    protected void ContinueToMenu() =>
        AssertNothingPaid(() =>
            ContinueUntil(static () => MenuContext.MenuContextManager.GetLastContext()?.Handler is UIMainMenu, "the free menu")
        );

    /// <summary>Presses buttons such as "Continue" until the condition holds. Fails after 120 attempts.</summary>
    protected void ContinueUntil(Func<bool> isThere, string what)
    {
        for (int i = 0; i < 120 && !isThere(); i++)
        {
            StepFrames(30);
            // The player can't follow a lesson while a window is open, so the lesson's text must not cover the window.
            Assert.False(
                Manager.CurrentGameModeType == DunvikGameModes.MainMenu
                    && MenuContext.MenuContextManager.GetLastContext()?.Handler is not UIMainMenu
                    && Scenes.FindComponent<Tuto_ExplainTopBottomText>() is { _group.Alpha: > 0f },
                "a lesson lies over a window"
            );
            if (!isThere())
                PressContinue();
        }
        Assert.True(isThere(), $"{what} doesn't come; selected is {OneDevice.Describe(OneDevice.Selected)}");
    }

    private static void AssertNothingPaid(Action way)
    {
        KivoPlayerProfile player = KivoPlayerProfile.Current!;
        float points = player.WalletProfile.ResourcePoints;
        float tickets = player.WalletProfile.KivoTickets;
        int cups = player.Ranking.CupsPoints;
        way();
        Assert.True(
            player.WalletProfile.ResourcePoints >= points
                && player.WalletProfile.KivoTickets >= tickets
                && player.Ranking.CupsPoints >= cups,
            "the player has paid"
        );
    }

    /// <summary>Presses Enter once a second until the menu is shown. If this starts a race or a search for a rival, the player leaves it.</summary>
    private void PressConstantly()
    {
        for (int seen = 0; seen < 2; seen += Transitions.TransitionManager.Instance.IsInTransition ? 0 : 1)
            Hand.Press(pause: 56);
        if (Manager.CurrentGameMode is IRaceMode race)
        {
            Await(() => race.IsRaceStarted, "the start");
            Hand.Pause();
            Hand.Choose(static control => OneDevice.Describe(control) is "Retire" or "Main menu", "the button that leaves the race");
        }
        else if (Scenes.FindComponent<UIMainMenu>()!.CurrentPanel is MainMenuMatchMakerPanel)
            Hand.Press();
    }

    private void PressContinue()
    {
        // Suggestions of the game are postponed.
        if (TargetingMessagePopup.TryGetInstance is { _popup.IsOpen: true })
        {
            Decline("Later");
            return;
        }
        if (FullscreenMessageManager.TryGetInstance is { CurrentMessage: not null })
        {
            Decline("Close");
            return;
        }
        if (!Hand.IsPointer)
            Hand.Press();
        else if (Selectable.All.LastOrDefault(IsWayOn) is { } way)
            Hand.Point(way);
        else
            Hand.Point(new Vector2(Screen.Width * 0.5f, Screen.Height * 0.5f));

        static bool IsWayOn(Selectable control) =>
            control.IsActiveAndEnabled
            && control.IsInteractable()
            && _continueTexts.Contains(control.GetComponentInChildren<Label>()?.Text);
    }

    private void Decline(string answer)
    {
        if (Hand.IsPointer)
            Hand.Choose(answer);
        else
            Hand.GoBack();
    }

    private void WriteName()
    {
        Await(static () => Scenes.FindComponent<Tuto_ProfilePanel>() is not null, "the name dialog");
        StepFrames(30);
        Tuto_ProfilePanel panel = Scenes.FindComponent<Tuto_ProfilePanel>()!;
        if (_device == "keys")
        {
            if (!panel._nicknameInputField.IsEditing)
                Hand.ChooseOnce(panel._nicknameInputField);
            InputDriver.Type("ada");
            StepFrames(3);
            OneDevice.Tap(Key.Return);
        }
        else
        {
            Hand.Choose(panel._nicknameInputField);
            foreach (string letter in new[] { "A", "D", "A", "Done" })
                Hand.Choose(letter);
        }
        Assert.Equal("ADA", panel._nicknameInputField.Text);
        StepFrames(10);
        Hand.Choose(panel._submitButton);
        if (_device != "finger")
            return;
        Await(static () => Scenes.FindComponent<Tuto_ChooseControls>() is not null, "the choice of touch controls");
        StepFrames(30);
        Hand.Choose("Arrows");
        Assert.Equal(ControllerMode.Buttons, KivoPlayerProfile.Current!.SettingsProfile.ControllerMode);
    }

    /// <summary>Fits the part that the first duel has brought.</summary>
    private void FitFirstPart()
    {
        StepFrames(90);
        // A window with the player's new level may be shown first.
        ContinueToMenu();
        // The lesson points at the blueprint. One press too many may have opened it already.
        ResearchSlotUI blueprint = ResearchManagerUI.Instance._slotUIs[0];
        if (blueprint.State != ResearchSlotState.Empty)
            Hand.Choose(blueprint._button);
        ContinueUntil(static () => Words() == "LESSON_PARTS" && !KivoRewardFeedbackManager.Instance.IsShowing, "the first part");
        StepFrames(60);
        Hand.Choose("Research");
        StepFrames(60);
        PerformancePartUI card = PerformancePartUIManager.Instance.PerformanceParts.First(static card => card.IsDraggable);
        Component place = Zorvik.Common.MainMenu.MainMenu.Current!.UIMainMenu!.RndPanel!.Deck.Sockets[0];
        if (Hand.IsPointer)
            Hand.Drag(card, place);
        else
        {
            Hand.ChooseOnce(card.GetComponent<Selectable>()!);
            Hand.ChooseOnce(place.GetComponent<Selectable>()!);
        }
        Await(static () => Words() == "LESSON_FITTED", "the message that the part is fitted");
        StepFrames(30);
        Hand.GoBack();
        Await(static () => TutorialManager.Instance.IsTutorialComplete(4), "the end of the research lesson");
    }

    /// <summary>Upgrades the first part with the copies that the second duel has brought.</summary>
    private void ImproveFirstPart()
    {
        ContinueUntil(static () => Scenes.FindComponent<Tuto_HighlightDialog>() is not null, "the lesson about copies");
        StepFrames(60);
        Hand.Choose("Next");
        Await(static () => KivoPlayerProfile.Current!.RndProfile.Deck[0].Part!.Level == 2, "a better part");
        StepFrames(60);
        if (RnDUpgradeMenu.Instance.GetComponentInChildren<ButtonClassic>() is { } back)
            Hand.Choose(back);
        Await(static () => TutorialManager.Instance.IsTutorialComplete(7), "the end of the lesson about copies");
        StepFrames(60);
    }

    private static string? Words()
    {
        if (Scenes.FindComponent<Tuto_ExplainTopBottomText>() is not { } words)
            return null;
        return words._headerSceneObject.ActiveSelf ? words._headerText.Identifier : words._footerText.Identifier;
    }
}
