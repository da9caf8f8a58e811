namespace Engine;

public enum LogLevel
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

/// <summary>The engine's log. Listeners are called on the thread that writes the line.</summary>
public static partial class Log
{
    public delegate void LineHandler(string message, string stackTrace, LogLevel level);

    [ThreadStatic]
    private static bool _isRaising;

    /// <summary>Raised on the thread that logs. A line that a listener writes doesn't raise the event again.</summary>
    public static event LineHandler? Written;

    /// <summary>Whether lines also go to the standard output and error streams.</summary>
    public static bool ToConsole { get; set; } = true;

    public static void Info(object? message, EngineObject? about = null) => Write(message, LogLevel.Log, about);

    public static void Warning(object? message, EngineObject? about = null) => Write(message, LogLevel.Warning, about);

    public static void Warning(object? message, Exception cause) => Write(message, LogLevel.Warning, cause: cause);

    public static void Error(object? message, EngineObject? about = null) => Write(message, LogLevel.Error, about);

    public static void Error(object? message, Exception cause) => Write(message, LogLevel.Error, cause: cause);

    public static void Exception(Exception error, EngineObject? about = null) =>
        Write($"{error.GetType().Name}: {error.Message}", LogLevel.Exception, about, error);

    /// <summary>Writes a line to the terminal, but not to the log.</summary>
    public static void Print(string line, bool isError = false)
    {
        try
        {
            (isError ? Console.Error : Console.Out).WriteLine(line);
        }
        catch (Exception)
        {
            // There is no other place for the line.
        }
    }

    private static void Write(object? message, LogLevel level, EngineObject? about = null, Exception? cause = null)
    {
        string text = message?.ToString() ?? "null";
        string line = text;
        string details = cause?.ToString() ?? (level is LogLevel.Error ? Environment.StackTrace : "");
        if (level is not LogLevel.Log)
        {
            string source = about is null || about.IsDestroyed ? "" : $" [{about.Name}]";
            line = $"{level}: {text}{source}";
        }
        if (cause is not null)
            line += $"\n{details}";
        WriteToFile(line);
        if (ToConsole)
            Print(line, isError: level is not LogLevel.Log);
        if (_isRaising)
            return;
        _isRaising = true;
        try
        {
            Written?.Invoke(text, details, level);
        }
        catch (Exception error)
        {
            // This error isn't passed to the listeners.
            Error("A listener of the log failed", error);
        }
        finally
        {
            _isRaising = false;
        }
    }
}
