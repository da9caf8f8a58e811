/*
 * Times one AI lap per circuit and level of research in a running game. Measure yields a figure
 * for each pair, and Drive does the work: it launches a test drive, replaces the car's settings
 * once the race has started, steps the game until the first lap has a time, and returns to the
 * menu.
 */
using Database;
using Vehicle;
using Zorvik.Assets.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Race;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Measures how much research improves the lap time of an AI driver.</summary>
public sealed class ResearchedLaps : ILongMeasurement
{
    /// <summary>
    /// Simulated seconds. At 60 steps each, Drive gives up after 14400 steps.
    /// </summary>
    private const float MaxLapSeconds = 240f;

    private static readonly string[] _circuits = ["Karsholm", "PortLanterne", "Larkmoor"];

    private static readonly (string Deck, int Index)[] _cars =
    [
        ("no parts", ResearchRecords.BaseIndex),
        ("the first three", 173),
        ("a good deck", 420),
        ("the best deck", 720),
    ];

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        foreach (string circuit in _circuits)
        {
            foreach ((string deck, int index) in _cars)
                yield return new Figure($"{circuit}: lap with {deck}", Drive(circuit, index), "s");
        }
    }

    private static double Drive(string circuit, int index)
    {
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        int track = catalog.FindTrack(circuit)!.UniqueID;
        TestDriveHelper.LaunchTestDrive(
            new VehicleProfileGeneratorSettings().GenerateProfile()!,
            catalog.Races.Values.First(race => race.TrackUID == track)
        );
        ShippedGame.Await(static () => GameManager.Instance.CurrentGameMode is TimeAttackMode { IsRaceStarted: true });
        var drive = (TimeAttackMode)GameManager.Instance.CurrentGameMode!;
        Actor car = drive.MainRacer!.Actor!;
        // The generated profile only gets the car onto the track. These settings, made from the
        // index, are what the lap measures.
        car.Dynamics.DynamicSettings = RnDHelpers.GenerateDynamicSettings(new RuntimePerformanceStats(index));
        car.Dynamics.ForceSimulationMode(DynamicsSimulationMode.Simplified);
        car.IsAutomatic = true;
        float time = 0f;
        // The lap time is asked for before each step, so stepping stops as soon as lap 0 has one.
        for (int i = 0; i < MaxLapSeconds * 60f && !drive.MainRacer.Progression!.GetLapTime(0, out time); i++)
            GameLoop.Step();
        drive.OnQuit();
        // The next drive is launched from the menu, so this one must be gone first.
        ShippedGame.Await(static () =>
            GameManager.Instance is { CurrentGameMode: Common.MainMenu.MainMenu, CurrentGameLoopState: GameManager.GameLoopState.Running }
        );
        return time;
    }
}
