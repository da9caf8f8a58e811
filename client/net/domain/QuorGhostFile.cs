namespace Network;

/// <summary>A ghost that was fetched from the server or found on the device.</summary>
public class QuorGhostFile;

/// <summary>What became of an uploaded ghost.</summary>
public enum QuorGhostUploadResult
{
    Success = 0,
    Failed = 1,
    EventTerminated = 2,
}
