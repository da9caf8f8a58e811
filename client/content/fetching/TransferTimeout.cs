using System.Collections;

namespace Zorvik.DownloadableData;

/// <summary>Breaks off a transfer whose server says nothing more. A slow one goes on.</summary>
internal sealed class TransferTimeout
{
    public const double MaxIdleSeconds = 10.0;

    /// <summary>Whoever sends fewer bytes in that time only holds the line. The slowest one brings more.</summary>
    private const int MinBytes = 100;

    private long _bytes;

    /// <summary>On the real clock: when it began, or when enough had last come.</summary>
    public double LastProgressTime { get; private set; } = Clock.RealTimeExact;

    public bool HasTimedOut(long bytes)
    {
        if (bytes - _bytes >= MinBytes) (_bytes, LastProgressTime) = (bytes, Clock.RealTimeExact);
        return Clock.RealTimeExact - LastProgressTime > MaxIdleSeconds;
    }

    public static IEnumerator WaitWithTimeout(WebTransfer transfer)
    {
        var watch = new TransferTimeout();
        while (!transfer.IsDone)
        {
            if (watch.HasTimedOut(transfer.DownloadedBytes)) transfer.Abort();
            yield return null;
        }
    }
}
