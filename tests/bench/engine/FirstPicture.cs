using System.Diagnostics;

namespace Zorvik.Benchmarks;

/// <summary>Measures the time from the start of a program to its first image with light and shadows.</summary>
public sealed class FirstPicture : ILongMeasurement
{
    public const string Argument = "--first-picture";

    public IEnumerable<Figure> Measure()
    {
        GameLoop.Stop();
        // Keep a connection to the screen open. A virtual screen restarts when its last program ends, and the next program might start too early.
        SDL.SDL3.SDL_InitSubSystem(SDL.SDL_InitFlags.SDL_INIT_VIDEO);
        double[] taken = [.. Enumerable.Range(0, 5).Select(_ => Start()).Order()];
        if (taken[0] > 0)
            yield return new Figure("from the program's start to its first image", taken[taken.Length / 2], "s");
    }

    /// <summary>Shows the first image and prints the seconds since the process started. Runs in a process of its own.</summary>
    public static void Show()
    {
        GameLoop.Start(new GameOptions { HasWindow = true });
        Daylight.Create();
        var eye = new SceneObject("Eye", typeof(Camera), typeof(SunShadows));
        eye.Transform.Position = new Vector3(0f, 1f, -5f);
        var box = new SceneObject("Box", typeof(MeshFilter), typeof(MeshRenderer));
        box.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Box();
        box.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(BuiltInShaders.Surface);
        GameLoop.Step();
        Console.WriteLine((DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds);
    }

    private static double Start()
    {
        using Process started = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, Argument) { RedirectStandardOutput = true, RedirectStandardError = true }
        )!;
        string answer = started.StandardOutput.ReadToEnd();
        started.WaitForExit();
        return started.ExitCode == 0 && double.TryParse(answer, out double seconds) ? seconds : 0;
    }
}
