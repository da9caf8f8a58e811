using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tutorial;
using Zorvik.Race;
using Zorvik.UI;
using static GameManager;

namespace Kivo;

// Drives the car in the first duel, in a test drive and in a race.
internal static partial class SelfCheck
{
    /// <summary>Plays a new player's first duel, which explains how to drive.</summary>
    private static void PlayLesson()
    {
        Try("the first duel explains how to drive", () =>
        {
            AwaitMode(DunvikGameModes.Duel);
            Await("the first explanation", () => Scenes.FindComponent<Tuto_ExplainTopBottomText>() is not null);
            InputDriver.Press(Key.F);
            InputDriver.Press(Key.UpArrow);
            RunFor(0.5);
            SaveScreenshot("lesson");
            var duel = (DuelRaceMode)GameManager.Instance.CurrentGameMode!;
            Await("the start", () => duel.IsRaceStarted);
            InputDriver.Release(Key.F);
            Await("speed", () => duel.MainRacer!.Actor!.Dynamics.LongitudinalVelocity > 20f);
            InputDriver.Release(Key.UpArrow);
            SaveScreenshot("lesson-driving");
            // Mark this duel as over. Otherwise, the game would open a tutorial duel instead of the main menu when it starts again.
            TutorialManager.Instance.SetOutRaceState();
        });
    }

    private static void Drive()
    {
        var drive = (TimeAttackMode)GameManager.Instance.CurrentGameMode!;
        Try("the race starts after the lights", () => Await("the start", () => drive.IsRaceStarted));
        Try("the car accelerates and shifts up", () =>
        {
            const float kmph = 130f;
            InputDriver.Press(Key.UpArrow);
            Await($"{kmph} km/h", () => drive.MainRacer!.Actor!.Dynamics.LongitudinalVelocity * 3.6f > kmph);
            SaveScreenshot("speed");
            InputDriver.Release(Key.UpArrow);
            if (drive.MainRacer!.Actor!.Dynamics.GetWheelOnGroundCount() != 4)
                throw new InvalidOperationException("The car has left the ground");
        });
    }

    private static void Race()
    {
        var race = (SingleRaceMode)GameManager.Instance.CurrentGameMode!;
        Try("a key skips the intro", () =>
        {
            RunFor(1);
            SaveScreenshot("grid-film");
            InputDriver.Tap(Key.Return);
            Await("the countdown", () => race.Sequencer!.CurrentSequence is IIntroSequence);
        });
        Try("the clutch starts the car when the lights go out", () =>
        {
            InputDriver.Press(Key.F);
            Await("the last second", () => ((IIntroSequence)race.Sequencer!.CurrentSequence!).CurrentCountDownValue < 0.3f);
            SaveScreenshot("grid");
            InputDriver.Release(Key.F);
            Await("the start", () => race.IsRaceStarted);
            InputDriver.Press(Key.UpArrow);
            Await("speed", () => race.MainRacer!.Actor!.Dynamics.LongitudinalVelocity > 20f);
            SaveScreenshot("race");
            InputDriver.Release(Key.UpArrow);
        });
        Try("a key pauses the race, which continues after a countdown", () =>
        {
            Zorvik.UI.RaceHUD.IUIRaceHud display = race.MainRacer!.View!.RaceHud!;
            UseDevices("key Escape");
            Await("the pause menu", () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled());
            RunFor(0.4);
            SaveScreenshot("race-pause");
            float time = race.MainRacer.Progression!.TotalTimeInSeconds;
            UseDevices("key Escape");
            Await("the countdown", () => Scenes.FindComponent<UIPauseMenu>()?.ResumeLogic is { } countdown && countdown.IsEnabled());
            SaveScreenshot("race-countdown");
            if (race.MainRacer.Progression.TotalTimeInSeconds != time)
                throw new InvalidOperationException("The race wasn't paused");
            Await("the race", () => !GameManager.Instance.IsPaused() && display.IsEnabled());
            RunFor(0.3);
            SaveScreenshot("race-resumed");
        });
    }
}
