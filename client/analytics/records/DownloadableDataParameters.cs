using Zorvik.DownloadableData;
using static GameManager;

namespace Analytics;

/// <summary>The game mode for which data is being downloaded.</summary>
public sealed class DownloadableDataInterfaceParameters
{
    public DunvikGameModes GameModeType;
    public bool BackgroundDownload;
}

public sealed class DownloadableDataStartDownloadingDataTagParameters
{
    public DownloadableDataTag? DataTag;

    /// <summary>Whether the download runs in the background, so that the player doesn't wait for it.</summary>
    public bool BackgroundDownload;
}

public sealed class DownloadableDataCancelDownloadParameters
{
    /// <summary>The cancelled downloads.</summary>
    public List<DownloadableDataTag>? DataTags;
}
