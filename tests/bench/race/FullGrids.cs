/*
 * Runs one race per circuit in the game itself and turns its incidents into averages per lap.
 * Measure picks the circuits and the lap count, gives each race its own RaceMonitor and adds that
 * to a total, from which the figures are computed at the end. Race steps the game with a
 * LineDriver at the player's wheel and returns only once the main menu is back, from where the
 * next race starts.
 */
using System.Globalization;
using Database;
using RaceData;
using Zorvik.Assets.Series;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Network;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Benchmarks;

/// <summary>
/// Races nineteen AI drivers and a slightly slower player on every circuit, and counts incidents. To print each incident of five laps on one circuit,
/// set FULL_GRIDS="Larkmoor 5".
/// </summary>
public sealed class FullGrids : ILongMeasurement
{
    private const int Cars = 20;
    /// <summary>
    /// Limits simulated time, not real time: a race of two laps ends after at most 2 * 200 * 60 =
    /// 24,000 steps, even if some cars haven't finished.
    /// </summary>
    private const float MaxLapSeconds = 200f;
    private const float PlayerSpeedShare = 0.93f;

    public IEnumerable<Figure> Measure()
    {
        // The first word holds circuit names separated by commas, or "all", and the second the
        // number of laps. Since spaces separate the words, circuit names are compared without
        // theirs.
        string[] chosen = (Environment.GetEnvironmentVariable("FULL_GRIDS") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        int laps = chosen.Length > 1 ? int.Parse(chosen[1], CultureInfo.InvariantCulture) : 2;
        using var game = new ShippedGame();
        var total = new RaceMonitor(isTelling: false);
        foreach (CircuitPlan plan in SeriesCircuits.All)
        {
            if (chosen.Length > 0 && chosen[0] != "all" && !chosen[0].Split(',').Contains(plan.Name.Replace(" ", "")))
                continue;
            var watch = new RaceMonitor(chosen.Length > 0);
            Race(plan.LevelName, laps, watch);
            if (chosen.Length > 0)
                Console.WriteLine($"{plan.Name, -14} {watch}");
            total.Add(watch);
        }
        // Laps counts the laps of all cars, but each race has one player, hence the factor. Three
        // hits in a race of two laps give 3 / 40 * 20 = 1.5 a lap.
        yield return new Figure("Full grids: player hit from behind", total.HitsOnPlayer / total.Laps * Cars, "a lap");
        yield return new Figure("Full grids: AI drivers hit from behind", total.Hits / total.Laps, "a lap");
        yield return new Figure("Full grids: hits above 20 km/h", total.HardHits / total.Laps, "a lap");
        yield return new Figure("Full grids: off the road", total.SecondsOff / total.Laps, "s a lap");
        yield return new Figure("Full grids: spins", total.Spins / total.Laps, "a lap");
        yield return new Figure("Full grids: stuck for three seconds", total.Stuck / total.Laps, "a lap");
        yield return new Figure("Full grids: put back onto the road", total.Resets / total.Laps, "a lap");
        yield return new Figure("Full grids: overtakes", total.Passes / total.Laps, "a lap");
        yield return new Figure("Full grids: mean lap", total.LapTime, "s");
    }

    private static void Race(string level, int laps, RaceMonitor watch)
    {
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        KivoTrack track = catalog.FindTrack(level)!;
        KivoRace race = catalog.Races.Values.First(race => race.GameMode == DunvikGameModes.Single && race.TrackUID == track.UniqueID);
        race._SetOpponentCount(Cars - 1);
        race.LapCount = laps;
        // Use the same cars and drivers in each run.
        SharedRandom.Seed(track.UniqueID);
        GameManager.Instance.PushGameMode(
            track.LevelName,
            DunvikGameModes.Single,
            new RaceModeData(null, race, playerVehicles: new PlayerVehicleData(new VehicleProfileGeneratorSettings().GenerateProfile()))
        );
        ShippedGame.Await(static () => GameManager.Instance.CurrentGameMode is SingleRaceMode { IsRaceStarted: true });
        WebTransfers.StepsWait = false;
        var mode = (SingleRaceMode)GameManager.Instance.CurrentGameMode!;
        var player = (CarDynamics)mode.MainRacer!.Actor!.Dynamics;
        var driver = new LineDriver(player) { SpeedShare = PlayerSpeedShare };
        player.Inputs = driver;
        watch.Begin(mode);
        for (int i = 0; i < laps * MaxLapSeconds * 60f && !watch.IsOver; i++)
        {
            // Set again before each step, so that a change made during the previous step doesn't
            // persist.
            foreach (Dynamics car in DynamicsManager.Instance.DynamicsList)
                car.IsFakeSimulationEnabled = false;
            DynamicsManager.Instance.IsFakeSimulationDisabled = true;
            // The inputs must be set before the step that uses them. The monitor needs exactly one
            // update per step, as each advances its clock by 1/60 s.
            driver.UpdateInputs();
            GameLoop.Step();
            watch.Update();
        }
        // Reads the racers' final times, so it comes before the race is closed.
        watch.End();
        mode.OnQuit();
        ShippedGame.Await(static () =>
            GameManager.Instance is { CurrentGameMode: Common.MainMenu.MainMenu, CurrentGameLoopState: GameManager.GameLoopState.Running }
        );
    }
}
