using System.Diagnostics;
using System.Globalization;
using Kivo;
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Single.UI;
using Zorvik.Kivo.Tools;
using static GameManager;

namespace Zorvik.Benchmarks;

/// <summary>
/// Measures in real time how long players wait for the first image, for the menu and for a race. Only the first image is drawn, because drawing is
/// slow without a graphics card.
/// </summary>
public sealed class WholeStart : ILongMeasurement
{
    public const string Argument = "--whole-start";
    public const string FirstFrameArgument = "--start-picture";
    public const string LessonArgument = "--start-lesson";

    private static DateTime _since;
    private static double _frame = 1.0 / Clock.StepsPerSecond;

    public IEnumerable<Figure> Measure()
    {
        GameLoop.Stop();
        // Keep a connection to the screen open. A virtual screen restarts when its last program ends, and the next program might start too early.
        SDL.SDL3.SDL_InitSubSystem(SDL.SDL_InitFlags.SDL_INIT_VIDEO);
        string folder = Directory.CreateTempSubdirectory("kivo-start-").FullName;
        // The first start generates files that later ones reuse.
        Start(folder, Argument);
        double[][] starts =
        [
            .. Enumerable.Range(0, 3).Select(_ => (double[])[.. Start(folder, FirstFrameArgument), .. Start(folder, Argument)]),
        ];
        Directory.Delete(folder, recursive: true);
        double[] lessons =
        [
            .. Enumerable
                .Range(0, 3)
                .SelectMany(static _ =>
                {
                    string newcomer = Directory.CreateTempSubdirectory("kivo-lesson-").FullName;
                    double[] seconds = Start(newcomer, LessonArgument);
                    Directory.Delete(newcomer, recursive: true);
                    return seconds;
                })
                .Order(),
        ];
        if (lessons.Length > 0)
            yield return new Figure("Whole start: from the terms of use to the first tutorial race", lessons[lessons.Length / 2], "s");
        (string Name, string Unit)[] figures =
        [
            ("from the program's start to the first image", "s"),
            ("from the program's start to the menu", "s"),
            ("from the button to the grid", "s"),
            ("from the button to the next grid", "s"),
            ("peak memory", "MB"),
        ];
        for (int i = 0; i < figures.Length; i++)
            if (starts.All(start => start.Length > i))
            {
                yield return new Figure(
                    $"Whole start: {figures[i].Name}",
                    starts.Select(start => start[i]).Order().ElementAt(starts.Length / 2),
                    figures[i].Unit
                );
            }
    }

    /// <summary>Measures the time until the first image. Runs in a process of its own.</summary>
    public static void ShowPicture(string folder)
    {
        Begin(folder, hasWindow: true);
        Step();
        PrintFigure();
        GameLoop.Stop();
    }

    /// <summary>Measures how long the menu and two races take to appear, and the peak memory. Runs in a process of its own.</summary>
    public static void StartRaces(string folder)
    {
        Begin(folder, hasWindow: false);
        Await(IsIn<MainMenu>);
        PrintFigure();
        for (int i = 0; i < 2; i++)
        {
            Await(static () => Scenes.FindComponent<MainMenuPlayerGarage>() is { CurrentActor: not null });
            Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Single);
            for (int frame = 0; frame < 60; frame++)
                Step();
            _since = DateTime.Now;
            Scenes.FindComponent<SinglePlayerMenuPanel>()!.OnPlayButtonClicked();
            Await(IsIn<IRaceMode>);
            PrintFigure();
            ((IRaceMode)GameManager.Instance.CurrentGameMode!).OnQuit();
            Await(IsIn<MainMenu>);
        }
        PrintFigure(Process.GetCurrentProcess().PeakWorkingSet64 / 1e6);
        GameLoop.Stop();
    }

    /// <summary>Measures the time from the terms of use to the first tutorial race, for a new player. Runs in a process of its own.</summary>
    public static void StartTutorial(string folder)
    {
        Begin(folder, hasWindow: false, knowsAll: false);
        Await(static () => Scenes.FindComponent<EULAPanel>() is { _panel.ActiveSelf: true });
        for (int frame = 0; frame < 60; frame++)
            Step();
        _since = DateTime.Now;
        Scenes.FindComponent<EULAPanel>()!.AcceptTermAndConditions();
        Await(IsIn<IRaceMode>);
        PrintFigure();
        GameLoop.Stop();
    }

    private static void Begin(string folder, bool hasWindow, bool knowsAll = true)
    {
        _since = Process.GetCurrentProcess().StartTime;
        Game.Start(new GameOptions { HasWindow = hasWindow, DataFolder = folder });
        if (knowsAll)
            Learner.SkipTermsAndTutorials();
        // Downloads don't block frames, as in a game with a window.
        WebTransfers.StepsWait = false;
    }

    private static bool IsIn<T>()
        where T : IGameMode =>
        GameManager.HasInstance
        && GameManager.Instance is { CurrentGameMode: T, CurrentGameLoopState: GameLoopState.Running }
        && !Transitions.TransitionManager.Instance.IsInTransition;

    private static void PrintFigure() => PrintFigure((DateTime.Now - _since).TotalSeconds);

    private static void PrintFigure(double figure) => Console.WriteLine($"{Argument} {figure.ToString(CultureInfo.InvariantCulture)}");

    private static void Await(Func<bool> isTrue)
    {
        while (!isTrue())
            Step();
    }

    /// <summary>Runs a frame in real time. The frame rate is higher while a level loads.</summary>
    private static void Step()
    {
        long start = Stopwatch.GetTimestamp();
        GameLoop.Step(_frame);
        double shortest = 1.0 / (Clock.TargetFrameRate > 0 ? Clock.TargetFrameRate : Clock.StepsPerSecond);
        double rest = shortest - Stopwatch.GetElapsedTime(start).TotalSeconds;
        if (rest > 0.0)
            Thread.Sleep(TimeSpan.FromSeconds(rest));
        _frame = Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static double[] Start(string folder, string argument)
    {
        using Process started = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, [argument, folder])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;
        started.ErrorDataReceived += static (_, _) => { };
        started.BeginErrorReadLine();
        string[] lines = started.StandardOutput.ReadToEnd().Split('\n');
        started.WaitForExit();
        return
        [
            .. lines
                .Where(static line => line.StartsWith(Argument, StringComparison.Ordinal))
                .Select(static line => double.Parse(line.AsSpan(Argument.Length), CultureInfo.InvariantCulture)),
        ];
    }
}
