using System.Collections;

namespace Zorvik.DownloadableData;

/// <summary>Breaks off a transfer whose server says nothing more. A slow one goes on.</summary>
internal sealed class TransferWatch
{
    public const double MostSilence = 10.0;

    /// <summary>Whoever sends fewer bytes in that time only holds the line. The slowest one brings more.</summary>
    private const int FewBytes = 100;

    private long _bytes;

    /// <summary>On the real clock: when it began, or when enough had last come.</summary>
    public double LastNews { get; private set; } = Clock.RealTimeExact;

    public bool IsSilent(long bytes)
    {
        if (bytes - _bytes >= FewBytes) (_bytes, LastNews) = (bytes, Clock.RealTimeExact);
        return Clock.RealTimeExact - LastNews > MostSilence;
    }

    public static IEnumerator Await(WebTransfer transfer)
    {
        var watch = new TransferWatch();
        while (!transfer.IsDone)
        {
            if (watch.IsSilent(transfer.DownloadedBytes)) transfer.Abort();
            yield return null;
        }
    }
}
