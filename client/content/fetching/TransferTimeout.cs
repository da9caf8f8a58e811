using System.Collections;

namespace Zorvik.DownloadableData;

/// <summary>Aborts a transfer if the server stops sending data. Slow transfers continue.</summary>
internal sealed class TransferTimeout
{
    public const double MaxIdleSeconds = 10.0;

    /// <summary>Number of bytes that must arrive within `MaxIdleSeconds`. Even very slow connections transfer more.</summary>
    private const int MinBytes = 100;

    private long _bytes;

    /// <summary>The time on the real clock when the transfer began, or when enough data had last arrived.</summary>
    public double LastProgressTime { get; private set; } = Clock.RealTimeExact;

    public bool HasTimedOut(long bytes)
    {
        if (bytes - _bytes >= MinBytes)
        {
            _bytes = bytes;
            LastProgressTime = Clock.RealTimeExact;
        }
        return Clock.RealTimeExact - LastProgressTime > MaxIdleSeconds;
    }

    public static IEnumerator WaitWithTimeout(WebTransfer transfer)
    {
        var watch = new TransferTimeout();
        while (!transfer.IsDone)
        {
            if (watch.HasTimedOut(transfer.DownloadedBytes))
                transfer.Abort();
            yield return null;
        }
    }
}
