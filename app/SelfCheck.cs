using System.Diagnostics;

namespace Kivo;

/// <summary>Plays the game by itself in its real window, as far as the game goes, and counts what went well.</summary>
internal static class SelfCheck
{
    private static readonly List<string> _errors = [];
    private static int _passed, _failed;

    public static int Run(string folder)
    {
        Directory.CreateDirectory(folder);
        Log.Written += Remember;
        var options = new GameOptions { HasWindow = true, ReportDrawingFaults = true, DataFolder = Path.Combine(folder, "data") };
        Try("the window opens", () => Game.Start(options));
        if (GameLoop.IsRunning)
        {
            Try("the first picture appears", () => Keep(Path.Combine(folder, "opening.png")));
            Try("frames run", () => RunFor(seconds: 2));
            Try("keys and clicks arrive", UseRealDevices);
            Try("the game ends", GameLoop.Stop);
        }
        Console.WriteLine($"{_passed} passed, {_failed} failed");
        return _failed == 0 ? 0 : 1;
    }

    /// <summary>A step fails when it throws or when anything logs an error meanwhile.</summary>
    private static void Try(string step, Action action)
    {
        long start = Stopwatch.GetTimestamp();
        try
        {
            action();
        }
        catch (Exception error)
        {
            _errors.Add(error.ToString());
        }
        lock (_errors)
        {
            string result = _errors.Count == 0 ? "ok    " : "FAILED";
            Console.WriteLine($"{result} {step} ({Stopwatch.GetElapsedTime(start).TotalSeconds:0.00} s)");
            foreach (string error in _errors) Console.WriteLine($"       {error}");
            if (_errors.Count == 0) _passed++;
            else _failed++;
            _errors.Clear();
        }
    }

    /// <summary>Saves what the player sees, which must be more than a single colour.</summary>
    private static void Keep(string file)
    {
        GameLoop.Step();
        Texture picture = Screen.Capture();
        File.WriteAllBytes(file, picture.EncodePng());
        Color32[] pixels = picture.GetPixels32();
        if (Array.TrueForAll(pixels, pixel => pixel.Equals(pixels[0])))
            throw new InvalidOperationException($"{Path.GetFileName(file)} is empty");
    }

    /// <summary>The one time that events come the long way, through the system; the rest is played by the input driver.</summary>
    private static void UseRealDevices()
    {
        // The window stands in the middle of the virtual screen.
        Use("mousemove 960 540 keydown a mousedown 1", "arrive", () => Keyboard.IsHeld(Key.A) && Touches.Count == 1);
        Use("keyup a mouseup 1", "end", () => !Keyboard.IsHeld(Key.A) && Touches.Count == 0);

        static void Use(string devices, string expected, Func<bool> isSeen)
        {
            using (Process tool = Process.Start("xdotool", devices)) tool.WaitForExit();
            long start = Stopwatch.GetTimestamp();
            while (!isSeen())
            {
                if (Stopwatch.GetElapsedTime(start).TotalSeconds > 5) throw new TimeoutException($"Key and click did not {expected}");
                GameLoop.Step();
            }
        }
    }

    private static void RunFor(double seconds)
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalSeconds < seconds) GameLoop.Step();
    }

    private static void Remember(string message, string stackTrace, LogLevel level)
    {
        if (level is not (LogLevel.Error or LogLevel.Exception or LogLevel.Assert)) return;
        lock (_errors) _errors.Add(message);
    }
}
