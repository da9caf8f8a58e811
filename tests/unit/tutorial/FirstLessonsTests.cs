using Zorvik.Driving;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tutorial;
using Zorvik.Tests.Game;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Tutorial;

/// <summary>A newcomer's way from the terms of use into the menu.</summary>
public sealed class FirstLessonsTests : ShippedGameTest
{
    [Fact]
    public void TheFirstDuelTeachesAndThenTheMenuAsksForAName()
    {
        Launch();
        AwaitMode(DunvikGameModes.EULA);
        int own = KivoPlayerProfile.Current!.Car.ModelDescriptionUID;
        Scenes.FindComponent<EULAPanel>()!.AcceptTermAndConditions();
        AwaitMode(DunvikGameModes.Duel);
        var duel = (DuelRaceMode)Manager.CurrentGameMode!;
        Await(() => Scenes.FindComponent<Tuto_ExplainTopBottomText>() is not null, "the first words");
        Await(() => duel.IsRaceStarted, "the start");
        var car = (CarDynamics)duel.MainRacer!.Actor!.Dynamics;
        var driver = new LineDriver(car);
        car.Inputs = driver;
        HashSet<string> read = ["LESSON_CLUTCH"];
        for (int i = 0; i < 60 * 200 && !duel.IsFinished; i++)
        {
            driver.Think();
            GameLoop.Step();
            if (Scenes.FindComponent<Tuto_ExplainTopBottomText>() is { } words) read.Add(words._headerText.Identifier);
        }
        Assert.Equal(["LESSON_BRAKE", "LESSON_CLUTCH", "LESSON_PLACE", "LESSON_STEER"], read.Order());
        Await(() => TutorialManager.Instance.GetDynamicTutorial(1)!.TutorialSequence.Count(static step => !step.IsStepValidated()) == 1, "all but the name to be done");
        duel.OnGoToMainMenu();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(() => Scenes.FindComponent<Tuto_ProfilePanel>() is not null, "the question for his name");
        Tuto_ProfilePanel name = Scenes.FindComponent<Tuto_ProfilePanel>()!;
        name._nicknameInputField.Text = "ada";
        Assert.Equal("ADA", name._shortnameInputField.Text);
        name.OnSubmit();
        Await(() => TutorialManager.Instance.IsTutorialComplete(1), "the lesson to end");
        Assert.Equal(("ADA", own), (KivoPlayerProfile.Current.Nickname, KivoPlayerProfile.Current.Car.ModelDescriptionUID));
        Assert.True(TutorialManager.Instance.IsOnboardingInProgress());
    }
}
