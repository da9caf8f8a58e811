using EngineLog = Engine.Log;

namespace Zorvik.Common;

/// <summary>Logs lines for all game code, tagged with the caller's class name. Any thread may log.</summary>
public static partial class Logger
{
    static Logger() => EngineLog.Written += WriteToFile;

    public static void Log(string? nameSpace, object? message, EngineObject? context = null) =>
        EngineLog.Info(Line(nameSpace, message), context);

    public static void LogWarning(string? nameSpace, object? message, EngineObject? context = null) =>
        EngineLog.Warning(Line(nameSpace, message), context);

    public static void LogWarning(string? nameSpace, object? message, Exception cause) =>
        EngineLog.Warning(Line(nameSpace, message), cause);

    public static void LogError(string? nameSpace, object? message, EngineObject? context = null) =>
        EngineLog.Error(Line(nameSpace, message), context);

    public static void LogError(string? nameSpace, object? message, Exception cause) => EngineLog.Error(Line(nameSpace, message), cause);

    private static string? Line(string? tag, object? message) => string.IsNullOrEmpty(tag) ? message?.ToString() : $"[{tag}] {message}";
}
