/*
 * Runs one race per difficulty and compares the rivals' mean lap with that of a player steered by
 * a LineDriver. Race starts the race from the menu, steps driver and game together until all
 * racers have a final time or the limit is reached, reads the times and returns to the menu for
 * the next difficulty.
 */
using Database;
using RaceData;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.Race;
using Zorvik.Network;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Measures lap times at each difficulty: of the rivals, and of a player who makes no mistakes.</summary>
public sealed class RivalsPace : ILongMeasurement
{
    private const int Laps = 1;
    private const float MaxRaceSeconds = 300f;

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        foreach (GameDifficulty difficulty in Enum.GetValues<GameDifficulty>())
        {
            (double player, double rivals) = Race(difficulty);
            yield return new Figure($"Rivals' pace: mean lap, {difficulty}", rivals, "s");
            yield return new Figure($"Rivals' pace: the player's lap, {difficulty}", player, "s");
        }
    }

    private static (double Player, double Rivals) Race(GameDifficulty difficulty)
    {
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        int track = catalog.FindTrack("Larkmoor")!.UniqueID;
        KivoRace chosen = catalog.Races.Values.First(race => race.GameMode == GameManager.DunvikGameModes.Single && race.TrackUID == track);
        MainMenuRaceSelector.Instance.StartSinglePlayerMode(chosen.UniqueID, SegmentType.RaceStart, Laps, difficulty);
        ShippedGame.Await(static () => GameManager.Instance.CurrentGameMode is SingleRaceMode { IsRaceStarted: true });
        // Some requests stay open until a race ends, and steps that waited for them would hold it
        // up.
        WebTransfers.StepsWait = false;
        var race = (SingleRaceMode)GameManager.Instance.CurrentGameMode!;
        var car = (CarDynamics)race.MainRacer!.Actor!.Dynamics;
        var driver = new LineDriver(car);
        // From here on the car takes its inputs from the driver instead of the player's controls.
        car.Inputs = driver;
        // At 60 steps per second the limit is 18000 steps.
        for (int i = 0; i < MaxRaceSeconds * 60f && !race.Racers.TrueForAll(HasFinished); i++)
        {
            // Comes before the step, so the game moves the car with inputs that fit its present
            // position.
            driver.UpdateInputs();
            GameLoop.Step();
        }
        double player = race.MainRacer.Progression!.FinalTimeInSeconds / Laps;
        // Leaves out the player, whose lap is a figure of its own.
        double rivals =
            race.Racers.Where(racer => racer != race.MainRacer).Average(static racer => racer.Progression!.FinalTimeInSeconds) / Laps;
        race.OnQuit();
        ShippedGame.Await(static () =>
            GameManager.Instance is { CurrentGameMode: Common.MainMenu.MainMenu, CurrentGameLoopState: GameManager.GameLoopState.Running }
        );
        return (player, rivals);

        static bool HasFinished(Racer racer) => racer.Progression!.FinalTimeInSeconds < float.MaxValue;
    }
}
