namespace Zorvik.Network;

/// <summary>One attempt at sending a request. "In" is received, "out" is sent, and "saved" is what compression has saved.</summary>
public sealed record HttpRequestStats(
    string Name,
    float InBytes,
    float OutBytes,
    float InSavedBytes,
    float OutSavedBytes,
    TimeSpan Duration,
    bool IsSuccess
);

/// <summary>Counts the transferred data.</summary>
public sealed class HttpStats
{
    public float TotalInBytes { get; set; }
    public float TotalOutBytes { get; set; }
    public float TotalInSavedBytes { get; set; }
    public float TotalOutSavedBytes { get; set; }
    public float AverageOutBytes { get; set; }
    public float AverageInBytes { get; set; }
    public float AverageOutSavedBytes { get; set; }
    public float AverageInSavedBytes { get; set; }
    public uint TotalRequestCount { get; set; }
    public uint SuccessRequestCount { get; set; }
    public uint FailedRequestCount { get; set; }

    /// <summary>Progress of all waiting and current requests, from 0 to 1.</summary>
    public float Progress { get; set; }

    /// <summary>The attempts so far, the oldest first.</summary>
    public List<HttpRequestStats> RequestStats { get; } = [];

    public void AddRequest(HttpRequest request, TimeSpan duration, float inSizeBytes, float outSizeBytes)
    {
        if (request.IgnoreStats)
            return;
        TotalInBytes += inSizeBytes;
        TotalOutBytes += outSizeBytes;
        TotalInSavedBytes += request.BytesInSaved;
        TotalOutSavedBytes += request.BytesOutSaved;
        TotalRequestCount++;
        AverageInBytes = TotalInBytes / TotalRequestCount;
        AverageOutBytes = TotalOutBytes / TotalRequestCount;
        AverageInSavedBytes = TotalInSavedBytes / TotalRequestCount;
        AverageOutSavedBytes = TotalOutSavedBytes / TotalRequestCount;
        if (request.Response.IsFailed())
            FailedRequestCount++;
        else
            SuccessRequestCount++;
        RequestStats.Add(
            new HttpRequestStats(
                request.GetType().Name,
                inSizeBytes,
                outSizeBytes,
                request.BytesInSaved,
                request.BytesOutSaved,
                duration,
                request.Response.IsSuccess()
            )
        );
    }

    public override string ToString() =>
        $"TotalRequestCount = {TotalRequestCount}\n\nTotalInBytes = {TotalInBytes}\nTotalOutBytes = {TotalOutBytes}"
        + $"\nTotalInSavedBytes = {TotalInSavedBytes} ({TotalInSavedBytes * 100f / (TotalInSavedBytes + TotalInBytes)}%) "
        + $"\nTotalOutSavedBytes = {TotalOutSavedBytes} ({TotalOutSavedBytes * 100f / (TotalOutSavedBytes + TotalOutBytes)}%) "
        + $"\n\nAverageInBytes = {AverageInBytes}\nAverageOutBytes = {AverageOutBytes}"
        + $"\nAverageInSavedBytes = {AverageInSavedBytes}\nAverageOutSavedBytes = {AverageOutSavedBytes}"
        + $"\n\nSuccessRequestCount = {SuccessRequestCount}\nFailedRequestCount = {FailedRequestCount}\nProgress = {Progress}\n";
}
