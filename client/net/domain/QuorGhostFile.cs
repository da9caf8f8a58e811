namespace Network;

/// <summary>A ghost that was fetched from the server or found on the device.</summary>
public sealed class QuorGhostFile(IFile? file, GhostServerInfo? info)
{
    public IFile? File { get; } = file;
    public GhostServerInfo? Info { get; } = info;
}

/// <summary>What the server tells about a ghost's file.</summary>
public sealed class GhostServerInfo(string fileName, int fileVersion, string publicLink)
{
    public string FileName { get; } = fileName;
    public int FileVersion { get; } = fileVersion;
    public string PublicLink { get; } = publicLink;

    /// <summary>The public id of the player who drove it.</summary>
    public string Login { get; set; } = "";
}

/// <summary>What became of an uploaded ghost.</summary>
public enum QuorGhostUploadResult
{
    Success = 0,
    Failed = 1,
    EventTerminated = 2,
}
