using System.Diagnostics;

namespace Engine;

/// <summary>Keeps the open transfers in step with the frames.</summary>
public static class WebTransfers
{
    private static readonly List<WebTransfer> _open = [];
    private static readonly object _ended = new();

    /// <summary>How long frames wait, in seconds. A busy machine may need longer than a frame to read a file; whoever doesn't answer at all costs this once.</summary>
    private const double MaxWaitSeconds = 1.5;

    /// <summary>
    /// Frames stepped by hand pass faster than real time, and a time-out of some seconds would be over before any server could answer. So
    /// while transfers are open such a frame lasts as long as it says, or until all have ended, and waits longer for those that have just
    /// begun. Switch it off where nothing will answer.
    /// </summary>
    public static bool StepsWait { get; set; } = true;

    /// <summary>Steps wait for open questions too, and so run in real time.</summary>
    public static bool StepsWaitForAll { get; set; }

    internal static void Add(WebTransfer transfer) => _open.Add(transfer);

    internal static void NotifyEnded()
    {
        lock (_ended) Monitor.PulseAll(_ended);
    }

    /// <summary>Lets the game see at the start of a frame what has come since the last one.</summary>
    internal static void Report(double frameSeconds)
    {
        if (_open.Count == 0) return;
        if (StepsWait && !GameLoop.Options.HasWindow) Wait(frameSeconds);
        int kept = 0;
        for (int i = 0; i < _open.Count; i++)
        {
            WebTransfer transfer = _open[i];
            transfer.Report();
            if (!transfer.IsDone) _open[kept++] = transfer;
        }
        _open.RemoveRange(kept, _open.Count - kept);
    }

    internal static void Clear()
    {
        foreach (WebTransfer transfer in _open) transfer.Abort();
        _open.Clear();
        (StepsWait, StepsWaitForAll) = (true, false);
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
                    if (transfer.IsDone || transfer.HasEnded || transfer.IsLongPoll && !StepsWaitForAll) continue;
                    youngest = Math.Min(youngest ?? double.MaxValue, transfer.IsLongPoll ? MaxWaitSeconds : transfer.Age);
                }
                if (youngest is not { } age) return;
                double left = Math.Max(seconds - Stopwatch.GetElapsedTime(start).TotalSeconds, MaxWaitSeconds - age);
                if (left <= 0 || !Monitor.Wait(_ended, TimeSpan.FromSeconds(left))) return;
            }
        }
    }
}
