using System.Diagnostics;
using System.Globalization;
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Single.UI;
using static GameManager;

namespace Zorvik.Benchmarks;

/// <summary>
/// How long a player waits for the game's name, for the menu and for the grid of a race: this program again, without the drawing. A frame
/// counts as long as processors work on it, so others on the machine hardly change the figure.
/// </summary>
public sealed class WholeStart : IMeasurement
{
    public const string Argument = "--whole-start";

    private static double _waited;

    public IEnumerable<Figure> Measure()
    {
        GameLoop.Stop();
        string folder = Directory.CreateTempSubdirectory("kivo-start-").FullName;
        // The first start makes what later ones find.
        Start(folder);
        double[][] starts = [.. Enumerable.Range(0, 3).Select(_ => Start(folder))];
        Directory.Delete(folder, recursive: true);
        string[] moments = ["from the program's start to the game's name", "from there to the menu", "from the button to the grid", "from the button to the next grid"];
        for (int i = 0; i < moments.Length; i++)
            yield return new Figure($"Whole start: {moments[i]}", starts.Select(start => start[i]).Order().ElementAt(1), "s");
    }

    /// <summary>What the started program does.</summary>
    public static void Play(string folder)
    {
        _waited = Environment.CpuUsage.TotalTime.TotalSeconds;
        TimeSpan before = Environment.CpuUsage.TotalTime;
        GameLoop.Start(new GameOptions { DataFolder = folder });
        using var game = new ShippedGame(awaitsMenu: false);
        _waited += (Environment.CpuUsage.TotalTime - before).TotalSeconds;
        Tell(static () => Scenes.FindObject("Title") is not null);
        Tell(static () => IsIn<MainMenu>());
        for (int i = 0; i < 2; i++)
        {
            Await(static () => Scenes.FindComponent<MainMenuPlayerGarage>() is { CurrentActor: not null });
            Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Single);
            for (int frame = 0; frame < 60; frame++) Step();
            _waited = 0.0;
            Scenes.FindComponent<SinglePlayerMenuPanel>()!.OnPlayButtonClicked();
            Tell(static () => IsIn<IRaceMode>());
            ((IRaceMode)GameManager.Instance.CurrentGameMode!).OnQuit();
            Await(static () => IsIn<MainMenu>());
        }
        GameLoop.Stop();
    }

    private static bool IsIn<T>() where T : IGameMode => GameManager.HasInstance
        && GameManager.Instance is { CurrentGameMode: T, CurrentGameLoopState: GameLoopState.Running } && !Transitions.TransitionManager.Instance.IsInTransition;

    private static void Tell(Func<bool> isThere)
    {
        Await(isThere);
        Console.WriteLine($"{Argument} {_waited.ToString(CultureInfo.InvariantCulture)}");
        _waited = 0.0;
    }

    private static void Await(Func<bool> isTrue)
    {
        while (!isTrue()) Step();
    }

    /// <summary>Files and services work beside the frames, in real time. While a level loads, more frames go by.</summary>
    private static void Step()
    {
        double shortest = 1.0 / (Clock.TargetFrameRate > 0 ? Clock.TargetFrameRate : Clock.StepsPerSecond);
        TimeSpan before = Environment.CpuUsage.TotalTime;
        long start = Stopwatch.GetTimestamp();
        GameLoop.Step(shortest);
        double rest = shortest - Stopwatch.GetElapsedTime(start).TotalSeconds;
        if (rest > 0.0) Thread.Sleep(TimeSpan.FromSeconds(rest));
        _waited += Math.Max(shortest, (Environment.CpuUsage.TotalTime - before).TotalSeconds);
    }

    private static double[] Start(string folder)
    {
        using Process started = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [Argument, folder]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        started.ErrorDataReceived += static (_, _) => { };
        started.BeginErrorReadLine();
        string[] lines = started.StandardOutput.ReadToEnd().Split('\n');
        started.WaitForExit();
        return [.. lines.Where(static line => line.StartsWith(Argument, StringComparison.Ordinal))
            .Select(static line => double.Parse(line.AsSpan(Argument.Length), CultureInfo.InvariantCulture))];
    }
}
