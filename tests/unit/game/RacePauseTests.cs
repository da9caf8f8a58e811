using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>A race that waits goes on exactly as it stood.</summary>
public sealed class RacePauseTests : ShippedGameTest
{
    [Fact]
    public void HeldKeysAndTheChosenViewOutlivePauseAndRestart()
    {
        SingleRaceMode race = StartRace();
        var display = (UIKivoHUD)race.MainRacer!.View!.RaceHud!.SpecializedHud!;
        UIKivoSpecialCommand command = display.SpecialCommand!;
        race.MainRacer.View.ChooseCamera(RaceModeCameraType.Internal);
        Assert.False(display.Speedometer!.SceneObject.ActiveSelf);
        Pause().Resume();
        Await(() => display.IsEnabled() && !Manager.IsPaused(), "the display");
        Assert.False(display.Speedometer.SceneObject.ActiveSelf);

        InputDriver.Press(Key.F);
        StepFrames(3);
        Pause().Retry();
        Await(() => !race.IsRaceStarted && !Manager.IsPaused() && race.Sequencer!.CurrentSequence is IIntroSequence, "the grid");
        StepFrames(3);
        Assert.False(command.IsClutchEngaged);
        Await(() => race.IsRaceStarted, "the next start");
        StepFrames(3);
        command.ShowAvailableDRS();
        StepFrames(2);
        Assert.True(command.IsDRSEngaged);
    }

    private SingleRaceMode StartRace()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Scenes.FindComponent<SinglePlayerMenuPanel>()!.Race();
        AwaitMode(DunvikGameModes.Single);
        WebTransfers.StepsWait = false;
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        StepFrames(30);
        return race;
    }

    private UIPauseMenu Pause()
    {
        Manager.PauseGame();
        Await(() => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");
        return Scenes.FindComponent<UIPauseMenu>()!;
    }
}
