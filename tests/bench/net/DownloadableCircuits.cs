using System.Diagnostics;
using Database;
using RaceData;
using Vehicle;
using Zorvik.DownloadableData;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Benchmarks;

/// <summary>Measures the download of a circuit and the start of a race on it. The services run in the same process.</summary>
public sealed class DownloadableCircuits : ILongMeasurement
{
    private const string Later = "Skarfjall";
    private const string Shipped = "Valdoro";
    private const int Times = 5;
    private const double Megabyte = 1e6;

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame(hasAllCircuits: false);
        // Wait until the automatic download has finished.
        ShippedGame.Await(static () => Scenes.FindComponent<MainMenuPlayerGarage>() is { CurrentActor: not null });
        for (int i = 0; i < 600; i++)
            GameLoop.Step();
        WebTransfers.StepsWait = false;
        DownloadableDataManager data = DownloadableDataManager.Instance!;
        DownloadableDataTag tag = data.Tags.Find(static tag => tag.Path.EndsWith(Later, StringComparison.OrdinalIgnoreCase))!;
        var (seconds, longest, memory) = (new List<double>(), new List<double>(), new List<double>());
        for (int i = 0; i < Times; i++)
        {
            if (data.IsCached(tag))
                BundleCache.Clear(tag.ComputeDownloadUrl(), data.GetHash128(tag));
            GC.Collect();
            long before = Process.GetCurrentProcess().WorkingSet64;
            long most = before;
            long start = Stopwatch.GetTimestamp();
            double frame = 0.0;
            RoutineEx fetch = RoutineManager.Start(data.LoadDownloadableData(tag, silent: true, canCancel: true));
            while (!fetch.IsDone)
            {
                long begin = Stopwatch.GetTimestamp();
                GameLoop.Step();
                frame = Math.Max(frame, Stopwatch.GetElapsedTime(begin).TotalMilliseconds);
                Thread.Sleep(2);
                most = Math.Max(most, Process.GetCurrentProcess().WorkingSet64);
            }
            seconds.Add(Stopwatch.GetElapsedTime(start).TotalSeconds);
            longest.Add(frame);
            memory.Add((most - before) / Megabyte);
        }
        yield return new Figure("Later circuits: download from the services", Middle(seconds), "s");
        yield return new Figure("Later circuits: longest frame during a download", Middle(longest), "ms");
        yield return new Figure("Later circuits: additional memory during a download", Middle(memory), "MB");

        var grids = new Dictionary<string, List<double>> { [Shipped] = [], [Later] = [] };
        for (int i = 0; i < 3; i++)
        {
            foreach ((string circuit, List<double> taken) in grids)
                taken.Add(Race(circuit));
        }
        yield return new Figure("Later circuits: from the button to the grid, shipped circuit", Middle(grids[Shipped]), "s");
        yield return new Figure("Later circuits: from the button to the grid, downloaded circuit", Middle(grids[Later]), "s");
    }

    private static double Middle(List<double> values) => values.Order().ElementAt(values.Count / 2);

    private static double Race(string circuit)
    {
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        KivoTrack track = catalog.FindTrack(circuit)!;
        KivoRace race = catalog.Races.Values.First(race => race.GameMode == DunvikGameModes.Single && race.TrackUID == track.UniqueID);
        long start = Stopwatch.GetTimestamp();
        GameManager.Instance.PushGameMode(
            track.LevelName,
            DunvikGameModes.Single,
            new RaceModeData(null, race, playerVehicles: new PlayerVehicleData(new VehicleProfileGeneratorSettings().GenerateProfile()))
        );
        ShippedGame.Await(static () =>
            GameManager.Instance is { CurrentGameMode: SingleRaceMode, CurrentGameLoopState: GameLoopState.Running }
        );
        double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        GameManager.Instance.PushGameMode(SceneNames.MainMenu, DunvikGameModes.MainMenu, null);
        ShippedGame.Await(static () =>
            GameManager.Instance is { CurrentGameMode: Common.MainMenu.MainMenu, CurrentGameLoopState: GameLoopState.Running }
        );
        return seconds;
    }
}
