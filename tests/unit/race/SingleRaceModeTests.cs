/*
 * Plays a one-lap race through the real game: it launches to the main menu, pushes a single race
 * from the catalog and waits for the countdown and the start. A LineDriver then takes over the
 * player's car until the mode reports the finish.
 */
using Database;
using RaceData;
using Vehicle;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Tests.Game;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Race;

/// <summary>A race of the season as the menu starts it, from the film of the grid to the finish and again.</summary>
public sealed class SingleRaceModeTests : ShippedGameTest
{
    [Fact]
    public void ARaceRunsFromTheGridToTheFinishAndAgain()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        KivoTrack track = catalog.FindTrack("PortLanterne")!;
        KivoRace race = catalog.Races.Values.First(race => race.TrackUID == track.UniqueID && race.GameMode == DunvikGameModes.Single);
        var player = new PlayerVehicleData(new VehicleProfileGeneratorSettings().GenerateProfile());
        Manager.PushGameMode(track.LevelName, DunvikGameModes.Single, new RaceModeData(null, race, playerVehicles: player));
        AwaitMode(DunvikGameModes.Single);
        WebTransfers.StepsWait = false;

        var mode = (SingleRaceMode)Manager.CurrentGameMode!;
        mode.RaceModeSettings!.LapCount = 1;
        // The player's car comes on top of the race's opponents.
        Assert.Equal(race.OpponentCount + 1, mode.RacersCount);
        Assert.Equal(ActorType.RacePlayer, mode.MainRacer!.Type);
        Await(() => mode.Sequencer!.CurrentSequence is IIntroSequence, "the countdown");
        Await(() => mode.IsRaceStarted, "the start");
        var driver = new LineDriver((CarDynamics)mode.MainRacer.Actor!.Dynamics);
        mode.MainRacer.Actor.Dynamics.Inputs = driver;
        // The limit of 9000 steps ends the loop if the car never finishes, so the test fails below
        // and does not hang.
        for (int i = 0; i < 60 * 150 && !mode.IsFinished; i++)
        {
            // The driver decides before the step, so that the step uses inputs for the car's
            // present position.
            driver.Think();
            GameLoop.Step();
        }
        Assert.True(mode.IsFinished);
    }
}
