using Zorvik.DownloadableData;
using static GameManager;

namespace Analytics;

/// <summary>Data is fetched before a game mode can begin.</summary>
public sealed class DownloadableDataInterfaceParameters
{
    public DunvikGameModes GameModeType;
    public bool BackgroundDownload;
}

public sealed class DownloadableDataStartDownloadingDataTagParameters
{
    public DownloadableDataTag? DataTag;

    /// <summary>The player doesn't wait for it.</summary>
    public bool BackgroundDownload;
}

public sealed class DownloadableDataCancelDownloadParameters
{
    /// <summary>What is no longer fetched.</summary>
    public List<DownloadableDataTag>? DataTags;
}
