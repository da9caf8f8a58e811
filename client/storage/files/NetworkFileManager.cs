using Network;
using Zorvik.Network;

/// <summary>
/// Downloads game-data files from the servers. Uploads and deletions only log an error, because the game must not change the servers' files.
/// </summary>
public sealed class NetworkFileManager(FileManager fileManager)
{
    private readonly FileManager _fileManager = fileManager;

    private static QuorFileManagerService? Service
    {
        get
        {
            QuorFileManagerService? service = INetworkManager.HasInstance
                ? INetworkManager.GetNetworkService<QuorFileManagerService>()
                : null;
            if (service is null)
                Logger.LogError(nameof(NetworkFileManager), "The network manager has no file service");
            return service;
        }
    }

    /// <summary>Downloads a new or changed file. If the file is in memory, the existing object gets the new content.</summary>
    public void DownloadFileAsync(string fileName, IFileCategory fileCategory, FileProcessAsyncCallback? callback, int uniqueId)
    {
        if (_fileManager.TryGetFileInLoadedCache(fileName, out IFile? file))
            DownloadFileAsync(file!, false, false, callback);
        else
        {
            _fileManager.Local.GetOrCreateFileAsync(
                fileName,
                fileCategory,
                saveFile: false,
                new FileProcessAsyncCallback(OnDownloadFileLoaded, callback),
                uniqueId
            );
        }
    }

    public void DownloadFileAsync(
        IFile file,
        bool unloadAfterUpdate,
        bool isFileCreation,
        FileProcessAsyncCallback? fileDownloadedCallback
    ) =>
        GSNFIsTools.DownloadNFI(
            file,
            unloadAfterUpdate,
            isFileCreation,
            new FileProcessAsyncCallback(OnFileDownloaded, fileDownloadedCallback)
        );

    public void DownloadFilesAsync(
        IFile[] files,
        bool unloadAfterUpdate,
        bool isFileCreation,
        FilesProcessAsyncCallback? OnFilesDownloadedCallback
    )
    {
        var step = new FilesProcessAsyncCallback(OnFilesDownloaded, OnFilesDownloadedCallback);
        if (Service is { } service)
            service.PerformFilesDownload(files, unloadAfterUpdate, isFileCreation, step);
        else
            step.Call(files, false, isFileCreation);
    }

    /// <summary>Downloads a file from a public link. The callback receives the file even if it couldn't be downloaded.</summary>
    public void DownloadPublicFilesAsync(
        string publicLink,
        IFile file,
        bool unloadAfterUpdate,
        bool isFileCreation,
        bool raiseErrorIfNotFound,
        FileProcessAsyncCallback? OnFileDownloadedCallback
    )
    {
        var step = new FileProcessAsyncCallback(OnPublicFileDownloaded, OnFileDownloadedCallback);
        if (Service is { } service)
            service.PerformPublicFileDownload(publicLink, file, unloadAfterUpdate, isFileCreation, raiseErrorIfNotFound, step);
        else
            step.Call(file, false, isFileCreation);
    }

    public void UploadAndSaveFileAsync(string fileName, FileProcessAsyncCallback? callback)
    {
        if (_fileManager.TryGetFileInLoadedCache(fileName, out IFile? file))
            GetUniqueIDAndUploadFileAsync(file!, false, callback);
        else
            _fileManager.Local.GetFileAsync(fileName, new FileProcessAsyncCallback(OnUploadFileLoaded, callback));
    }

    /// <summary>
    /// Requests an id if the file has none, and calls the callback if this fails. In all other cases, only logs an error, because the game can't
    /// upload files.
    /// </summary>
    public void GetUniqueIDAndUploadFileAsync(IFile file, bool unloadAfterUpdate, FileProcessAsyncCallback? callback)
    {
        if (file.HasUniqueID())
            GSNFIsTools.UploadNFI(file, updateVersionNumber: true, unloadAfterUpdate, callback);
        else
            GetUniqueIDAsync(file, new FileProcessAsyncCallback(OnFileUniqueIDReceive, callback));
    }

    public void GetUniqueIDAsync(IFile file, FileProcessAsyncCallback? callback)
    {
        if (Service is { } service)
            service.PerformGetFileUniqueId(file, callback);
        else
            callback?.Call(file, false, isFileCreation: false);
    }

    public void GetListOfUniqueIDAsync(int numberOfIds, ListOfIDAsyncCallback? callback)
    {
        if (Service is { } service)
            service.PerformGetUniqueIds(numberOfIds, callback);
        else
            callback?.Call([], false);
    }

    public void DeleteFileAsync(IFile file, FileProcessAsyncCallback? callback) => DeleteFileAsync(file.Name, file.UniqueId, callback);

    /// <summary>Only logs an error, because the game can't delete files on the servers. The callback isn't called.</summary>
    public void DeleteFileAsync(string fileName, int uniqueId, FileProcessAsyncCallback? callback)
    {
        if (_fileManager.StandaloneFilesMap is { } map && map._IsFilePresent(fileName))
            uniqueId = map.GetUniqueId(fileName);
        GSNFIsTools.DeleteNFI(uniqueId, new FileProcessAsyncCallback(OnFileDeleted, callback, fileName));
    }

    private void OnDownloadFileLoaded(
        IFile? file,
        bool isSuccess,
        bool isFileCreation,
        FileProcessAsyncCallback? callback,
        object? customData
    )
    {
        if (file is not null && isSuccess)
            DownloadFileAsync(file, false, isFileCreation, callback);
        else
            callback?.Call(null, false, isFileCreation: false);
    }

    private void OnFileDownloaded(IFile? file, bool isSuccess, bool isFileCreation, FileProcessAsyncCallback? callback, object? customData)
    {
        Finish(file, isSuccess, isFileCreation);
        callback?.Call(isSuccess ? file : null, isSuccess, isFileCreation);
    }

    private void OnPublicFileDownloaded(
        IFile? file,
        bool isSuccess,
        bool isFileCreation,
        FileProcessAsyncCallback? callback,
        object? customData
    )
    {
        Finish(file, isSuccess, isFileCreation);
        callback?.Call(file, isSuccess, isFileCreation);
    }

    private void OnFilesDownloaded(
        IFile[]? files,
        bool isSuccess,
        bool isFileCreation,
        FilesProcessAsyncCallback? callback,
        object? customData
    )
    {
        foreach (IFile file in files ?? [])
            Finish(file, isSuccess, isFileCreation);
        callback?.Call(files, isSuccess, isFileCreation);
    }

    private void OnUploadFileLoaded(
        IFile? file,
        bool isSuccess,
        bool isFileCreation,
        FileProcessAsyncCallback? callback,
        object? customData
    )
    {
        if (file is not null)
        {
            GetUniqueIDAndUploadFileAsync(file, unloadAfterUpdate: true, callback);
            return;
        }
        Logger.LogError(nameof(NetworkFileManager), "Cannot retrieve file from disk.");
        callback?.Call(null, false, isFileCreation: false);
    }

    private void OnFileUniqueIDReceive(
        IFile? file,
        bool isSuccess,
        bool isFileCreation,
        FileProcessAsyncCallback? callback,
        object? customData
    )
    {
        if (file is null || !isSuccess || !file.HasUniqueID())
        {
            callback?.Call(file, false, isFileCreation);
            return;
        }
        _fileManager.StandaloneFilesMap?.UpdateUniqueId(file.Name, file.UniqueId);
        GSNFIsTools.UploadNFI(file, updateVersionNumber: true, unloadAfterward: false, callback);
    }

    private void OnFileDeleted(IFile? file, bool isSuccess, bool isFileCreation, FileProcessAsyncCallback? callback, object? customData)
    {
        if (isSuccess)
            _fileManager.Local.TryDeleteLocalFile((string)customData!);
        else
            Logger.LogWarning(nameof(NetworkFileManager), "Cannot delete locally the file as the server has failed to delete it.");
        callback?.Call(null, isSuccess, isFileCreation);
    }

    /// <summary>Ends a download. A new file that couldn't be downloaded is deleted.</summary>
    private void Finish(IFile? file, bool isSuccess, bool isFileCreation)
    {
        if (isSuccess)
            _fileManager.AddFileToLoadedCache(file);
        else if (file is not null && isFileCreation)
            _fileManager.Local.TryDeleteLocalFile(file);
    }
}
