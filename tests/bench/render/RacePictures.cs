/*
 * Measures the drawing of single moments in two races on different circuits. The game runs on a
 * recording device while it loads and drives, and the real device is put in place only around each
 * measurement. WholeRace.Begin starts each race, and the race must be left for the menu before the
 * next one begins.
 */
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.Race;
using static GameManager;

namespace Zorvik.Benchmarks.Render;

/// <summary>Measures the processor time for an image of a race with eight cars. Without a graphics card, this includes the drawing itself.</summary>
public sealed class RacePictures : ILongMeasurement
{
    private const int Cars = 8;
    private const int Frames = 30;

    /// <summary>The races and moments to measure. Each moment is in seconds after the previous one.</summary>
    private static readonly (string Circuit, KivoWeather Weather, (string Name, int After)[] Moments)[] _races =
    [
        ("Larkmoor", KivoWeather.None, [("as the race starts", 1), ("on the way", 20)]),
        ("PortLanterne", KivoWeather.HalloweenEvent, [("on a wet night, as the race starts", 1), ("on a wet night, on the way", 60)]),
    ];

    public IEnumerable<Figure> Measure()
    {
        // The data folder is taken over from the running loop, so that the new loop with a window
        // uses the same one.
        string folder = GameLoop.Options.DataFolder!;
        GameLoop.Stop();
        try
        {
            GameLoop.Start(
                new GameOptions
                {
                    HasWindow = true,
                    Width = 1280,
                    Height = 720,
                    FullScreen = false,
                    DataFolder = folder,
                }
            );
        }
        catch (InvalidOperationException)
        {
            yield break;
        }
        // Draw only the frames that are measured.
        GraphicsDevice card = GraphicsDevice.Current;
        GraphicsDevice none = new RecordingDevice();
        GraphicsDevice.Current = none;
        using var game = new ShippedGame();
        foreach ((string circuit, KivoWeather weather, (string, int)[] moments) in _races)
        {
            SingleRaceMode race = WholeRace.Begin(Cars, circuit, weather);
            race.MainRacer!.Actor!.IsAutomatic = true;
            foreach ((string name, int seconds) in moments)
            {
                // Moments add up: the second one of the first race comes 20 seconds after the
                // first, about 21 seconds into the drive.
                for (int i = 0; i < seconds * Clock.StepsPerSecond; i++)
                    GameLoop.Step();
                GraphicsDevice.Current = card;
                Camera.IsScreenCovered = false;
                // One full step runs with the real device and an uncovered screen before timing
                // starts.
                GameLoop.Step();
                // Only the drawing stage is repeated, so the race stands still and its simulation
                // isn't counted.
                yield return new Figure(
                    $"Race image of 1280 x 720, {name}",
                    Measuring.ProcessorMilliseconds(static () => DrawingStage.Run(), Frames),
                    "ms"
                );
                GraphicsDevice.Current = none;
                Camera.IsScreenCovered = true;
            }
            race.OnQuit();
            // Begin waits for any started single race, so a race that is still closing could
            // satisfy that wait too early.
            ShippedGame.Await(static () =>
                GameManager.Instance is { CurrentGameMode: MainMenu, CurrentGameLoopState: GameLoopState.Running }
            );
        }
        GraphicsDevice.Current = card;
    }
}
