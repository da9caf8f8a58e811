using Network;

/// <summary>Brings game-data files from the servers.</summary>
public sealed class NetworkFileManager(FileManager fileManager)
{
    private readonly FileManager _fileManager = fileManager;

    /// <summary>Fetches a file that has changed.</summary>
    public void DownloadFileAsync(string fileName, IFileCategory fileCategory, FileProcessAsyncCallback? callback, int uniqueId) =>
        callback?.Call(null, false, isFileCreation: false);
}
