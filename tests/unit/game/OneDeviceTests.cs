using MessageBoard;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Missions.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>A player's whole path with one device alone: terms, menu, race, pause, result, another race, and home.</summary>
public sealed class OneDeviceTests : ShippedGameTest
{
    [Theory]
    [InlineData("pad")]
    [InlineData("keys")]
    [InlineData("mouse")]
    [InlineData("finger")]
    public void RaceCanBePlayedWithKeysGamepadMouseOrTouchAlone(string device)
    {
        Launch();
        Learner.SkipTutorials();
        OneDevice hand = new(device);
        hand.PlugIn();
        AwaitMode(DunvikGameModes.EULA);
        StepFrames(30);
        if (!hand.IsPointer)
            ReadTheTerms(hand);
        hand.Choose("Accept");
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(90);
        if (hand.IsPointer)
            OpenAndLeaveTheSettings(hand);
        SingleRaceMode race = StartRace(hand);
        AnswerAQuestionDuringAPause(hand);
        Finish(race, hand);
        hand.Choose("Race again");
        Await(() => race.IsRaceStarted && !race.IsFinished, "the next start");
        StepFrames(60);
        if (!hand.IsPointer)
        {
            Finish(race, hand);
            hand.GoBack();
        }
        else
        {
            hand.Pause();
            hand.Choose("Retire");
        }
        AwaitMode(DunvikGameModes.MainMenu);
        CollectMission(hand);
    }

    /// <summary>Checks that repeated presses open the terms instead of accepting them.</summary>
    private static void ReadTheTerms(OneDevice hand)
    {
        for (int i = 0; i < 3; i++)
            hand.Press(pause: 56);
        hand.Choose("Privacy");
        hand.GoTo(static control => OneDevice.Describe(control) == "Back", "the Back button");
        hand.Press(pause: 12);
        hand.Press();
        Assert.False(EULAPanel.IsAccepted, "a double press of the Back button has accepted the terms");
    }

    private static void OpenAndLeaveTheSettings(OneDevice hand)
    {
        hand.Choose("Settings");
        Assert.True(Scenes.FindComponent<SettingsMenuPanel>()!.SceneObject.ActiveInHierarchy);
        hand.GoBack();
        Assert.False(Scenes.FindComponent<QuitGamePopup>()!._root.ActiveSelf, "one press closes one thing");
    }

    /// <summary>Starts a single race from the menu and accelerates.</summary>
    private SingleRaceMode StartRace(OneDevice hand)
    {
        hand.Choose("Single race");
        StepFrames(60);
        // The first press shows a page, the second one enters it.
        if (!hand.IsPointer)
            hand.Press(pause: 30);
        hand.Choose("Race");
        AwaitMode(DunvikGameModes.Single);
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        hand.Accelerate(true);
        StepFrames(180);
        float speed = race.MainRacer!.Actor!.Dynamics.LongitudinalVelocity;
        Assert.True(speed > 15f, $"{speed} m/s");
        hand.Accelerate(false);
        return race;
    }

    /// <summary>Answers a question that opens above the settings of a paused race, and returns to the race.</summary>
    private void AnswerAQuestionDuringAPause(OneDevice hand)
    {
        hand.Pause();
        Assert.True(Manager.IsPaused());
        UIPauseMenu pause = Scenes.FindComponent<UIPauseMenu>()!;
        hand.Choose("Settings");
        AssertTop("Game parameters");
        bool isAnswered = false;
        ConfirmDialogManager.Instance.QueueDialog("RETURN_TITLE_SCREEN", _ => isAnswered = true, true, false, true);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        StepFrames(40);
        AssertTop(Scenes.FindComponent<UIMessageBoard>()!.Name);
        hand.Choose("Cancel");
        Assert.True(isAnswered);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is null, "the question to go");
        AssertTop("Game parameters");
        hand.GoBack();
        AssertTop(pause.Name);
        hand.Choose("Resume");
        Await(() => !Manager.IsPaused(), "the race to go on");
        StepFrames(120);
    }

    private static void Finish(SingleRaceMode race, OneDevice hand)
    {
        IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
        race.Sequencer!.PushSequence(finish);
        Await(static () => Scenes.FindComponent<SingleModeEndRacePanel>() is { _panelParent.ActiveInHierarchy: true }, "the result");
        // This press is meant for the race that has ended. It must not start the next race.
        if (!hand.IsPointer)
            hand.Press();
        StepFrames(80);
    }

    /// <summary>Collects the reward for a completed mission, and checks that the player still has it after a restart.</summary>
    private void CollectMission(OneDevice hand)
    {
        StepFrames(90);
        SceneObject badge = MainMenuNavigator.Instance.GetButton(MainMenuPage.Challenges)._notifyNumberObject!;
        Assert.True(badge.ActiveSelf);
        hand.Choose("Missions");
        StepFrames(60);
        if (!hand.IsPointer)
            hand.Press();
        MissionItemUI[] cards = [.. Scenes.FindComponent<MissionsMenuPanel>()!._missionItems.OfType<MissionItemUI>().Take(4)];
        Assert.All(cards, static card => Assert.NotNull(card.Mission));
        MissionItemUI done = Array.Find(cards, static card => card.Mission!.IsFinished())!;
        int mission = done.Mission!.UniqueID;
        WalletProfile wallet = KivoPlayerProfile.Current!.WalletProfile;
        float points = wallet.ResourcePoints;
        hand.Choose(done._collectRewardsButton);
        Await(() => wallet.ResourcePoints > points, "the reward");
        Assert.NotEqual(mission, done.Mission!.UniqueID);
        points = wallet.ResourcePoints;
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.True(KivoPlayerProfile.Current.WalletProfile.ResourcePoints >= points);
        Assert.DoesNotContain(KivoMissionsManager.Instance!.CurrentMissions, each => each?.UniqueID == mission);
    }

    /// <summary>Checks which screen receives input, and that the selected control belongs to it.</summary>
    private static void AssertTop(string screen)
    {
        MenuContext top = MenuContext.MenuContextManager.GetLastContext()!;
        Assert.StartsWith(screen, top.Handler!.Name, StringComparison.Ordinal);
        Assert.True(
            EventSystem.Current!.Selected!.Transform.IsChildOf(top.Handler.Transform),
            $"{OneDevice.Describe(OneDevice.Selected)} lies elsewhere"
        );
    }
}
