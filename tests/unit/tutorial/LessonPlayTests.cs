using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tutorial;
using Zorvik.Tests.Game;
using static GameManager;

namespace Zorvik.Tests.Tutorial;

/// <summary>All lessons of a new player, with any input device.</summary>
public sealed class LessonPlayTests : NewcomerTest
{
    /// <summary>Keys and mouse would work, too, but each device takes some seconds.</summary>
    [Theory]
    [InlineData("pad")]
    [InlineData("finger")]
    public void LessonsCanBeFinishedWithASingleDevice(string device)
    {
        Begin(device);
        FinishLessons();
        Hand.Choose("Single race");
        Assert.Equal("ADA", KivoPlayerProfile.Current!.Nickname);
    }

    /// <summary>
    /// The player opens the first blueprint only after the second duel. The lessons about fitting and upgrading its part must then follow one after
    /// the other.
    /// </summary>
    [Fact]
    public void ResearchLessonsFollowALateFirstBlueprint()
    {
        Begin("keys");
        FinishLessons(research: 2);
    }

    /// <summary>The game is killed while the rival is still far behind.</summary>
    [Fact]
    public void LessonStaysCompletedIfTheGameIsKilledAfterTheFinish()
    {
        Begin("keys");
        AwaitServiceMessage(() => Manager.CurrentGameModeType == DunvikGameModes.Duel, "a rival");
        AwaitMode(DunvikGameModes.Duel);
        int cups = KivoPlayerProfile.Current!.Ranking.CupsPoints;
        ((DuelRaceMode)Manager.CurrentGameMode!).RivalRacer!.Actor!.Dynamics.IsAiBehaviourDisabled = true;
        Drive(courage: 1f, isSteady: true);
        StepFrames(30);
        Kill();
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.True(TutorialManager.Instance.IsTutorialComplete(1), "the lesson begins again");
        Assert.True(KivoPlayerProfile.Current!.Ranking.CupsPoints > cups, "the player isn't paid");
    }
}
