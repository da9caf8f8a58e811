namespace Kivo;

/// <summary>Plays the game by itself, as far as it goes, and answers whether anything went wrong.</summary>
internal static class SelfCheck
{
    private const int Frames = 120;

    private static int _errors;

    public static int Run(string folder)
    {
        Log.Written += Count;
        GameLoop.Start(new GameOptions { DataFolder = Path.Combine(folder, "data") });
        for (int i = 0; i < Frames; i++) GameLoop.Step();
        GameLoop.Stop();
        Console.WriteLine(_errors == 0 ? "1 passed, 0 failed" : "0 passed, 1 failed");
        return _errors == 0 ? 0 : 1;
    }

    private static void Count(string message, string stackTrace, LogLevel level)
    {
        if (level is LogLevel.Error or LogLevel.Exception or LogLevel.Assert) Interlocked.Increment(ref _errors);
    }
}
