using Network;

namespace Zorvik.Network;

/// <summary>The game data files on the backend. The game can only download them.</summary>
public static class GSNFIsTools
{
    /// <summary>Downloads a file by its ID, and saves it.</summary>
    public static void DownloadNFI(IFile file, bool unloadAfterward, bool isFileCreation, FileProcessAsyncCallback? callback)
    {
        if (GSManager.TryGetInstance is { } backend)
            backend.AddRequest(new GSGetNFIRequest(file, unloadAfterward, isFileCreation, callback));
        else
            callback?.Call(null, false, isFileCreation);
    }

    public static void UploadNFI(IFile file, bool updateVersionNumber, bool unloadAfterward, FileProcessAsyncCallback? callback) =>
        LogUnexpectedCall("upload");

    public static void DeleteNFI(int uniqueId, FileProcessAsyncCallback? callback) => LogUnexpectedCall("deletion");

    private static void LogUnexpectedCall(string what) =>
        Logger.LogError(nameof(GSNFIsTools), $"NFIs {what} is not supposed to happened at runtime : something wrong happened !");
}
