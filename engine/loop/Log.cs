using System.Globalization;

namespace Engine;

public enum LogLevel
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

/// <summary>The engine's log, which goes to the terminal, to a file and to listeners.</summary>
public static class Log
{
    public delegate void LineHandler(string message, string stackTrace, LogLevel level);

    /// <summary>Maximum size of the log file. An error in every frame could otherwise fill the disk.</summary>
    private const int MaxFileBytes = 10_000_000;

    [ThreadStatic]
    private static bool _isRaising;

    private static readonly Lock _fileLock = new();
    private static StreamWriter? _file;

    /// <summary>Raised on the thread that logs. A line that a listener writes doesn't raise the event again.</summary>
    public static event LineHandler? Written;

    /// <summary>Whether lines also go to the standard output and error streams.</summary>
    public static bool ToConsole { get; set; } = true;

    /// <summary>The path of the log file, or <c>null</c> while there is none.</summary>
    public static string? FilePath { get; private set; }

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

    /// <summary>Writes all further lines to <c>log.txt</c> in the folder. The file of the previous start becomes <c>log-before.txt</c>.</summary>
    public static void OpenFile(string folder)
    {
        string path = Path.Combine(folder, "log.txt");
        try
        {
            lock (_fileLock)
            {
                _file?.Dispose();
                _file = null;
                FilePath = null;
                if (File.Exists(path))
                    SafeFile.Replace(path, Path.Combine(folder, "log-before.txt"));
                _file = new StreamWriter(path) { AutoFlush = true };
                FilePath = path;
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ToConsole = true;
            Warning($"The log can't be written to {path}: {error}");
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

    private static void WriteToFile(string line)
    {
        lock (_fileLock)
        {
            if (_file is null)
                return;
            try
            {
                if (_file.BaseStream.Position > MaxFileBytes)
                {
                    // Keep the start, which contains the first error, and replace the rest.
                    _file.BaseStream.SetLength(MaxFileBytes / 2);
                    _file.WriteLine("\n... The log was full. Some lines are missing here.");
                }
                _file.WriteLine($"{DateTime.Now.ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture)} {line}");
            }
            catch (IOException)
            {
                // The disk is full.
            }
        }
    }
}
