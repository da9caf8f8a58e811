/*
 * Starts timing on construction and logs the message with the elapsed whole milliseconds on
 * disposal, so a using statement measures its scope.
 */
using System.Diagnostics;

namespace Zorvik.Common;

/// <summary>Logs the duration of a scope.</summary>
public sealed class SLPerfTimer(string message) : IDisposable
{
    private readonly Stopwatch _stopwatch = Stopwatch.StartNew();
    private readonly string _message = message;

    public void Dispose()
    {
        _stopwatch.Stop();
        Logger.Log("[PROFILING]", $"{_message} : {_stopwatch.ElapsedMilliseconds} ms");
    }
}
