using System.Diagnostics;

namespace Engine;

/// <summary>Synchronises the open transfers with the frames.</summary>
public static class WebTransfers
{
    private static readonly List<WebTransfer> _open = [];
    private static readonly object _ended = new();

    /// <summary>
    /// Frames stop until a new transfer ends or reaches this age in seconds, because even reading a file can take longer than a frame on a busy
    /// machine. While only older transfers are open, frames run in real time.
    /// </summary>
    private const double MaxWaitSeconds = 1.5;

    /// <summary>
    /// Whether a game without a window waits for open transfers in each frame. Its frames are faster than real time, so transfers would time out
    /// otherwise.
    /// </summary>
    public static bool StepsWait { get; set; } = true;

    /// <summary>Whether <see cref="StepsWait"/> also applies to long polls. While a long poll is open, the frames then run in real time.</summary>
    public static bool StepsWaitForAll { get; set; }

    internal static void Add(WebTransfer transfer) => _open.Add(transfer);

    internal static void NotifyEnded()
    {
        lock (_ended)
            Monitor.PulseAll(_ended);
    }

    /// <summary>Updates the open transfers at the start of a frame.</summary>
    internal static void Report(double frameSeconds)
    {
        if (_open.Count == 0)
            return;
        if (StepsWait && !GameLoop.Options.HasWindow)
            Wait(frameSeconds);
        int openCount = 0;
        for (int i = 0; i < _open.Count; i++)
        {
            WebTransfer transfer = _open[i];
            transfer.Report();
            if (!transfer.IsDone)
                _open[openCount++] = transfer;
        }
        _open.RemoveRange(openCount, _open.Count - openCount);
    }

    internal static void Clear()
    {
        foreach (WebTransfer transfer in _open)
            transfer.Abort();
        _open.Clear();
        StepsWait = true;
        StepsWaitForAll = false;
    }

    private static void Wait(double seconds)
    {
        long start = Stopwatch.GetTimestamp();
        lock (_ended)
        {
            while (true)
            {
                double? youngest = null;
                foreach (WebTransfer transfer in _open)
                {
                    if (transfer.IsDone || transfer.HasEnded)
                        continue;
                    if (transfer.IsLongPoll && !StepsWaitForAll)
                        continue;
                    youngest = Math.Min(youngest ?? double.MaxValue, transfer.IsLongPoll ? MaxWaitSeconds : transfer.Age);
                }
                if (youngest is not { } age)
                    return;
                double left = Math.Max(seconds - Stopwatch.GetElapsedTime(start).TotalSeconds, MaxWaitSeconds - age);
                if (left <= 0 || !Monitor.Wait(_ended, TimeSpan.FromSeconds(left)))
                    return;
            }
        }
    }
}
