using System.Globalization;
using System.Text;
using EngineLog = Engine.Log;

namespace Zorvik.Common;

/// <summary>Logs lines from any thread, tagged with the caller's class name, and manages the log files, one per launch.</summary>
public static class Logger
{
    private const string LOG_FILE_DIRECTORY = "Logs";
    private const string LOG_FILE_DATE_FORMAT = "yyyy-MM-dd_HH-mm-ss";
    private const string LOG_ENTRY_DATE_FORMAT = "yyyy/MM/dd HH:mm:ss.fff";

    private static readonly string _logFileName = $"Log_{DateTime.UtcNow.ToString(LOG_FILE_DATE_FORMAT, CultureInfo.InvariantCulture)}.txt";

    // The text of the current entry. Also serves as the lock of the file.
    private static readonly StringBuilder _stringBuilder = new();

    private static Thread? _mainThread;

    static Logger() => EngineLog.Written += WriteToFile;

    /// <summary>
    /// Whether log lines from the main thread are also written to a file. Enabled if the server requests the log files of the player who signs in.
    /// </summary>
    public static bool EnableFileLog { get; set; }

    private static string LogFolder => Path.Combine(Device.PersistentFolder, LOG_FILE_DIRECTORY);

    public static void Log(string? nameSpace, object? message, EngineObject? context = null) =>
        EngineLog.Info(Line(nameSpace, message), context);

    public static void LogWarning(string? nameSpace, object? message, EngineObject? context = null) =>
        EngineLog.Warning(Line(nameSpace, message), context);

    public static void LogWarning(string? nameSpace, object? message, Exception cause) =>
        EngineLog.Warning(Line(nameSpace, message), cause);

    public static void LogError(string? nameSpace, object? message, EngineObject? context = null) =>
        EngineLog.Error(Line(nameSpace, message), context);

    public static void LogError(string? nameSpace, object? message, Exception cause) => EngineLog.Error(Line(nameSpace, message), cause);

    public static void SetMainThread(Thread value) => _mainThread = value;

    public static bool IsOnMainThread() => _mainThread is not null && _mainThread == Thread.CurrentThread;

    /// <summary>Returns the total size of all log files in bytes.</summary>
    public static long ComputeLogFilesSize() => Files().Sum(SizeOf);

    /// <summary>Returns whether earlier launches have left log files.</summary>
    public static bool HasPendingLogFile() => EarlierFiles().Any();

    /// <summary>Returns the texts of earlier launches by file name.</summary>
    public static Dictionary<string, string> ReadLogFiles() =>
        EarlierFiles().ToDictionary(file => file.Name, file => File.ReadAllText(file.FullName));

    /// <summary>Deletes the log files of earlier launches.</summary>
    public static void DeleteLogFiles()
    {
        foreach (FileInfo file in EarlierFiles())
            TryDelete(file);
    }

    /// <summary>Deletes the oldest log files until the remaining ones have at most this many bytes.</summary>
    public static void DeleteLogFileUntilSize(long maxSize)
    {
        List<FileInfo> files = [.. Files().OrderBy(file => file.CreationTimeUtc)];
        long size = files.Sum(SizeOf);
        foreach (FileInfo file in files)
        {
            if (size <= maxSize)
                return;
            long fileSize = SizeOf(file);
            if (TryDelete(file))
                size -= fileSize;
        }
    }

    private static string? Line(string? tag, object? message) => string.IsNullOrEmpty(tag) ? message?.ToString() : $"[{tag}] {message}";

    private static FileInfo[] Files()
    {
        var folder = new DirectoryInfo(LogFolder);
        return folder.Exists ? folder.GetFiles() : [];
    }

    private static IEnumerable<FileInfo> EarlierFiles() => Files().Where(file => file.Name != _logFileName);

    /// <summary>Returns the size of a file in bytes, or 0 if it has been deleted in the meantime.</summary>
    private static long SizeOf(FileInfo file) => file.Exists ? file.Length : 0;

    private static bool TryDelete(FileInfo file)
    {
        try
        {
            file.Delete();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogWarning(nameof(Logger), $"Can't delete {file.Name}: {error.Message}", error);
            return false;
        }
    }

    private static void WriteToFile(string message, string stackTrace, LogLevel level)
    {
        if (!EnableFileLog || !IsOnMainThread())
            return;
        lock (_stringBuilder)
        {
            string colour = level switch
            {
                LogLevel.Error or LogLevel.Assert or LogLevel.Exception => "<color=red>",
                LogLevel.Warning => "<color=yellow>",
                _ => "<color=grey>",
            };
            string text = $"{message}\n\n{stackTrace}".Replace(colour, "").Replace("</color>", "");
            _stringBuilder
                .Clear()
                .Append('[')
                .Append(DateTime.UtcNow.ToString(LOG_ENTRY_DATE_FORMAT, CultureInfo.InvariantCulture))
                .Append(']')
                .Append(level.ToString().ToUpperInvariant())
                .Append(" : \n")
                .Append(LogSecrets.Mask(text))
                .Append('\n')
                .Append('-', 64)
                .Append("\n\n\n");
            try
            {
                Directory.CreateDirectory(LogFolder);
                File.AppendAllText(Path.Combine(LogFolder, _logFileName), _stringBuilder.ToString());
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Logging this here would recurse. The line is still in the engine's log.
            }
        }
    }
}
