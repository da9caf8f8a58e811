using System.Diagnostics;

/// <summary>Logs the duration of something that begins and ends in different places.</summary>
public sealed class PerfTimer
{
    private readonly Stopwatch _stopwatch = new();
    private string _message = "";
    private bool _started;

    public void Start(string message)
    {
        _message = message;
        _started = true;
        _stopwatch.Restart();
    }

    /// <summary>Ends the measurement. Further calls do nothing until the next start.</summary>
    public void Stop()
    {
        if (!_started)
            return;
        _stopwatch.Stop();
        Logger.Log("[PROFILING]", $"{_message} : {_stopwatch.ElapsedMilliseconds} ms");
        _started = false;
    }
}
