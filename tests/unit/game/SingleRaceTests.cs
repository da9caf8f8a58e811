using Database;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>From the main menu into a race and over its finish.</summary>
public sealed class SingleRaceTests : ShippedGameTest
{
    [Fact]
    public void TheChosenCircuitIsRacedToTheEnd()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        KivoTrack track = catalog.FindTrack("PortLanterne")!;
        var menu = Scenes.FindComponent<SinglePlayerMenuPanel>()!;
        for (int i = 0; i < catalog.Tracks.Count && menu.Chosen?.TrackUID != track.UniqueID; i++) menu.ShowNext();
        menu.Chosen!.LapCount = 1;
        menu.Race();
        AwaitMode(DunvikGameModes.TimeAttack);

        var drive = Scenes.FindComponent<TestDrive>()!;
        Assert.Equal(menu.Chosen.OpponentCount, drive.RivalCount);
        // Open questions to the services would hold up each frame.
        WebTransfers.StepsWait = false;
        drive.Begin();
        var driver = new LineDriver(drive.Car!.Dynamics);
        drive.Car.Dynamics.Inputs = driver;
        for (int i = 0; i < 60 * 150 && !drive.IsFinished; i++)
        {
            driver.Think();
            GameLoop.Step();
        }
        Assert.True(drive.IsFinished);
        // The player may let go: the car finds its way, past others too, and nothing counts any more.
        for (int i = 0; i < 60 * 12; i++) GameLoop.Step();
        Assert.True(driver.Aside < 8f && drive.Car.Dynamics.LongitudinalVelocity > 10f);
        Assert.Equal(drive.Laps!.LastTime, drive.Laps.Time);
        var result = Scenes.FindComponent<RaceResult>()!;
        Assert.True(result._screen.ActiveSelf);
        Assert.Equal((int)MathF.Round(drive.Laps!.BestTime * 1000f), KivoPlayerStats.GetTrackRecords(track.UniqueID)!.LapTimeMS);
        Assert.Single(catalog.Tracks.Values, other => KivoPlayerStats.ContainsTrackRecords(other.UniqueID));
        ((Button)result._screen.GetComponent<FocusKeeper>()!._main).Clicked.Invoke();
        Assert.False(drive.IsFinished || result._screen.ActiveSelf);
    }
}
