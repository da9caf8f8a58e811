namespace Engine;

public enum LogLevel
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

/// <summary>The engine's log. Listeners hear each line on the thread that wrote it.</summary>
public static class Log
{
    public delegate void LineHandler(string message, string stackTrace, LogLevel level);

    [ThreadStatic] private static bool _isTelling;

    /// <summary>Raised on the thread that logs. Lines that a listener writes reach the console only.</summary>
    public static event LineHandler? Written;

    /// <summary>Whether lines also go to the standard output and error streams.</summary>
    public static bool ToConsole { get; set; } = true;

    public static void Info(object? message, EngineObject? about = null) => Write(message, "", LogLevel.Log, about);
    public static void Warning(object? message, EngineObject? about = null) => Write(message, "", LogLevel.Warning, about);
    public static void Error(object? message, EngineObject? about = null) => Write(message, Environment.StackTrace, LogLevel.Error, about);
    public static void Exception(Exception error, EngineObject? about = null) =>
        Write($"{error.GetType().Name}: {error.Message}", error.StackTrace ?? "", LogLevel.Exception, about);

    /// <summary>Reaches only whoever has started the game in a terminal. A file on a full disk may stand in its place, and that stops nobody.</summary>
    public static void Print(string line, bool isError = false)
    {
        try
        {
            (isError ? Console.Error : Console.Out).WriteLine(line);
        }
        catch (Exception)
        {
            // There is nobody left to tell.
        }
    }

    private static void Write(object? message, string stackTrace, LogLevel level, EngineObject? about)
    {
        string text = message?.ToString() ?? "null";
        if (ToConsole)
        {
            if (level is LogLevel.Log) Print(text);
            else Print($"{level}: {text}{(about is null || about.IsDestroyed ? "" : $" [{about.Name}]")}{(level is LogLevel.Exception ? $"\n{stackTrace}" : "")}", isError: true);
        }
        if (_isTelling) return;
        _isTelling = true;
        try
        {
            Written?.Invoke(text, stackTrace, level);
        }
        catch (Exception error)
        {
            // Whoever logs has troubles of its own, and logging this would come back here.
            Print($"A listener of the log failed: {error}", isError: true);
        }
        finally
        {
            _isTelling = false;
        }
    }
}
